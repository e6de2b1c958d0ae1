/*
 * Reads the two optional minimap icons shared by the scene objects and initialises the icon
 * controllers found on them, skipping an absent icon or one without a controller.
 */
#include "location/scene/objects/LocationObjectContainer.h"

#include "location/scene/MinimapIconController.h"
#include "platform/scene/Fields.h"

namespace game {

void LocationObjectContainer::Read(Fields& fields) {
    fields.Get("miniMapIconLive", MiniMapIconLive);
    fields.Get("miniMapIconLoot", MiniMapIconLoot);
}

void LocationObjectContainer::InitMiniMapIcons() const {
    for (const SceneObject* icon : {MiniMapIconLive.Get(), MiniMapIconLoot.Get()}) {
        if (auto* controller = icon ? icon->Find<MinimapIconController>() : nullptr) controller->Init();
    }
}

}  // namespace game
