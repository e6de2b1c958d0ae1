#include "globalmap/scene/MapHelpers.h"

#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "platform/base/text/FillText.h"
#include "platform/physics/Physics.h"
#include "platform/scene/World.h"
#include "rules/IRequirement.h"
#include "transport/TransportModels.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

std::optional<float> GroundHeight(World& world, Vector2 position) {
    constexpr float RayHeight = 10, RayLength = 67108864;
    RaycastHit hit;
    if (!world.Single<Physics>().Raycast({MapToWorld(position, RayHeight), {0, -1, 0}}, RayLength, hit))
        return {};
    return hit.point.y;
}

const GlobalMapLocationViewDescription& MapLocationView(const GameManager& manager,
                                                        const GlobalMapLocationDescription& location) {
    const std::string& mapId = manager.Player()->GlobalMapMovement().GlobalMapDescription().Id();
    return manager.References().GlobalMapsView()[mapId].Locations()[location.Id()];
}

std::string MapLocationCaption(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const auto& opponents = manager.Player()->OpponentNames();
    if (const auto owner = opponents.find(location.Id()); owner != opponents.end()) {
        return FillText(TextHelper::Translate("ui_destination_players_base"), owner->second);
    }
    return TextHelper::Translate(MapLocationView(manager, location).Name());
}

bool IsReachable(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const Player* player = manager.Player();
    return MapLocationView(manager, location).TierLevel() <= 1 &&
           (location.WalkRequirement().Check(player) || location.RunRequirement().Check(player) ||
            (location.RideRequirement().Check(player) && player->Transport().GetCurrent()));
}

GlobalOverlayDialogsController& MapOverlayDialogs(GameManager& manager) {
    auto* dialogs =
        dynamic_cast<GlobalOverlayDialogsController*>(manager.ModelView.DialogsModel.OverlayDialogs());
    if (!dialogs) throw std::logic_error("the current overlay set is not the global map's");
    return *dialogs;
}

}  // namespace game
