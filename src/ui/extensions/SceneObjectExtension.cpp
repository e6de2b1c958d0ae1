/*
 * Sets a layer on an object and then, depth first, on each object below it; a layer name is looked
 * up once, before the walk.
 */
#include "ui/extensions/SceneObjectExtension.h"

#include "platform/scene/Layers.h"
#include "platform/scene/SceneObject.h"

namespace game {

void SceneObjectExtension::ChangeLayers(SceneObject& sceneObject, int layer) {
    sceneObject.SetLayer(layer);
    for (SceneObject* child : sceneObject.Children()) ChangeLayers(*child, layer);
}

void SceneObjectExtension::ChangeLayers(SceneObject& sceneObject, std::string_view layerName) {
    ChangeLayers(sceneObject, LayerByName(layerName));
}

}  // namespace game
