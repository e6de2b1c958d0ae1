#pragma once

#include "platform/base/TypeName.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class World;

/// Registry of the component classes that templates can name. Each folder registers its own.
class ComponentTypes {
 public:
    struct Type {
        std::string name;
        std::unique_ptr<Component> (*make)();
        uint16_t callbacks;
        int frameOrder;
    };

    static ComponentTypes& All();

    /// Templates name each component as its class is named.
    template <class... T>
    void Add() {
        (Add({TypeName<T>(), [] { return std::unique_ptr<Component>(new T); }, CallbacksOf<T>(),
              T::FrameOrder}),
         ...);
    }
    const Type* Find(std::string_view name) const;

 private:
    void Add(Type type);
    std::vector<std::unique_ptr<Type>> _types;  // sorted by name
};

/// A prefab: a tree of scene objects with their components, in a JSON file.
///
///     { "name": "CloseDialog",
///       "RectTransform": { "size": [800, 400] },
///       "Image": { "sprite": "ui/panel" },
///       "children": [
///         { "template": "ui/Button", "name": "Yes", "Button": { "clicked": "CloseDialog:Quit" } } ] }
///
/// Keys that begin with a capital letter are components ("Image#2" is a second one of its class; "enabled":
/// false switches one off). The others are name, active, layer, tag, position, rotation, scale, template and
/// children. An object with a "template" takes over that file and changes what it names again: components by
/// class, children by name or path ("Root/Panel/Title"); null takes one away.
/// A child may be given another template.
class Template {
 public:
    /// Instantiates `content/templates/PATH.json`. References are resolved and OnCreate and OnEnable have run
    /// when it returns. A missing or malformed file logs an error and returns null.
    static SceneObject* Make(World& world, std::string_view path, SceneObject* parent = nullptr);
    /// The same for a scene file, `content/scenes/NAME.json`.
    static SceneObject* MakeScene(World& world, std::string_view name);

    /// Validates a file in a scratch world and returns all problems: unknown components, unresolved
    /// references, unread fields.
    static std::vector<std::string> Check(const std::string& file);

 private:
    struct Part;
    struct Plan;
    static std::shared_ptr<const Plan> Load(const std::string& file);
    enum class Mode { Play, Check };
    static SceneObject* MakeFile(World& world, const std::string& file, SceneObject* parent);
    static SceneObject* Build(World& world, const Plan& plan, SceneObject* parent, Mode mode,
                              std::vector<std::string>& problems);
};

}  // namespace platform
