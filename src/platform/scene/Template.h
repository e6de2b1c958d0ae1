#pragma once

#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class World;

/// The component classes that files can name. Each folder adds its own in one plain list.
class ComponentTypes {
 public:
    struct Type {
        std::string name;
        std::unique_ptr<Component> (*make)();
        uint16_t callbacks;
        int frameOrder;
    };

    static ComponentTypes& All();

    template <class T>
    void Add(std::string name) {
        Add({std::move(name), [] { return std::unique_ptr<Component>(new T); }, CallbacksOf<T>(),
             T::FrameOrder});
    }
    const Type* Find(std::string_view name) const;

 private:
    void Add(Type type);
    std::vector<std::unique_ptr<Type>> _types;  // sorted by name
};

/// A tree of scene objects with their components, written down in a file of the content tree:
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
class Template {
 public:
    /// Makes the object tree of `content/templates/PATH.json`. References, OnCreate and OnEnable are done
    /// when it returns. A missing or broken file gives none and is logged with its name.
    static SceneObject* Make(World& world, std::string_view path, SceneObject* parent = nullptr);
    /// The same for a scene file, `content/scenes/NAME.json`.
    static SceneObject* MakeScene(World& world, std::string_view name);

    /// Makes every object of a file, below the content folder, in a world of its own and tells all that is
    /// wrong: unknown components, references that do not resolve, values that nobody reads.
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
