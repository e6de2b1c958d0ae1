#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

/// The template references that every generated object has. Its root is the object of its controller.
struct LocationObjectContainer {
    void Read(Fields& fields);
    void InitMiniMapIcons() const;

    // Optional: the minimap icon of the object, and of what is left when it is used up.
    Handle<SceneObject> MiniMapIconLive, MiniMapIconLoot;
};

}  // namespace game
