#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

#include <string>
#include <vector>

namespace game {

/// The template references that every generated object has. Its root is the object of its controller.
struct LocationObjectContainer {
    void Read(Fields& fields);
    void InitMiniMapIcons() const;

    // Optional: the minimap icon of the object, and of what is left when it is used up.
    Handle<SceneObject> MiniMapIconLive, MiniMapIconLoot;
};

// Template paths by object type. No shipped scene uses them: the view sections of the design data list
// prefabs.

struct ChestDescription {
    std::string Type;
    std::string Prefab;
};

struct ResourceTextureDescription {
    std::string Type;
    std::vector<std::string> Prefabs;
};

}  // namespace game
