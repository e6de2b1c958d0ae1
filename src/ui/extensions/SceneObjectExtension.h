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

    /// Puts the object and everything below it on a layer.
    static void ChangeLayers(SceneObject& sceneObject, int layer);
    static void ChangeLayers(SceneObject& sceneObject, std::string_view layerName);
};

}  // namespace game
