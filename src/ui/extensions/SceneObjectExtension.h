#pragma once

#include "design/Namespace.h"

#include <string_view>

namespace platform {
class SceneObject;
}

namespace game {

class SceneObjectExtension {
 public:
    SceneObjectExtension() = delete;

    /// Sets the layer of the object and all its descendants.
    static void ChangeLayers(SceneObject& sceneObject, int layer);
    static void ChangeLayers(SceneObject& sceneObject, std::string_view layerName);
};

}  // namespace game
