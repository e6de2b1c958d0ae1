/*
 * Answers questions about a location on the player's current map: its caption, whether it can be
 * reached, and what is left there. The caption, reach and clearance checks go through
 * MapLocationView, which joins the location's id with the current map's id. IsCleared and IsLooted
 * both start from KeptPlace and then look ahead to ArrivalOnFoot, so they describe the place as
 * the player would find it, not as it is now. The functions keep no state of their own and work
 * everything out afresh on each call.
 */
#include "globalmap/scene/MapHelpers.h"

#include "actors/Characters.h"
#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/save/LocationsManager.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "inventory/Inventories.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "platform/base/text/FillText.h"
#include "platform/physics/Physics.h"
#include "platform/scene/World.h"
#include "rules/IRequirement.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportModels.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

/// The place of an event or a base, which stays as the player left it; null before the first visit.
const LocationModel* KeptPlace(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const GlobalMapLocationViewDescription& view = MapLocationView(manager, location);
    // A location whose view names neither an event nor a garrison has no kept place, so IsCleared
    // and IsLooted both answer false for it.
    if (view.Event().empty() && view.Garrison().empty()) return nullptr;
    return manager.LocationsManager->GlobalMap().TryGetLocation(location.Id(), 0);
}

// Uses the lowest speed, which gives the latest arrival: at time 1000, a distance of 100 at a
// minimum speed of 2 gives 1050.
double ArrivalOnFoot(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const GlobalMapMovement& movement = manager.Player()->GlobalMapMovement();
    return manager.TsNow().Now() +
           movement.GetStartDistance(location) / movement.GlobalMapDescription().MinSpeed();
}

}  // namespace

std::optional<float> GroundHeight(World& world, Vector2 position) {
    // The ray starts 10 units above the map plane, so ground higher than that is not found.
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
    // Opponents are keyed by location id, and an owner's name wins over the name in the view.
    if (const auto owner = opponents.find(location.Id()); owner != opponents.end()) {
        return FillText(TextHelper::Translate("ui_destination_players_base"), owner->second);
    }
    return TextHelper::Translate(MapLocationView(manager, location).Name());
}

bool IsReachable(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const Player* player = manager.Player();
    // A tier level above 1 rules the location out whatever its requirements say. Riding also needs
    // a current vehicle, while walking and running depend on their own requirement alone.
    return MapLocationView(manager, location).TierLevel() <= 1 &&
           (location.WalkRequirement().Check(player) || location.RunRequirement().Check(player) ||
            (location.RideRequirement().Check(player) && player->Transport().GetCurrent()));
}

bool IsCleared(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const LocationModel* place = KeptPlace(manager, location);
    const std::string& garrison = MapLocationView(manager, location).Garrison();
    // The amount of the resource named by the garrison is compared as a time. With an arrival at
    // 1050, an amount of 1040 means not cleared, while 1050 or more goes on to the check of the
    // characters.
    if (!place || (!garrison.empty() &&
                   manager.Player()->Resources()[garrison].Amount() < ArrivalOnFoot(manager, location)))
        return false;

    // Whoever has yet to come, as an ambush, has left no corpse.
    bool isCleared = !place->Description().Avatars().empty();
    // One character with health left settles the answer. Otherwise a body is needed as proof,
    // unless the description lists avatars, and a dead "player" does not count as one.
    for (const CharacterModel* character : place->Characters().Items()) {
        if (character->Stats()["health"].Amount() > 0) return false;
        isCleared = isCleared || character->AvatarId() != "player";
    }
    return isCleared;
}

bool IsLooted(const GameManager& manager, const GlobalMapLocationDescription& location) {
    const LocationModel* place = KeptPlace(manager, location);
    if (!place) return false;
    const double period = place->Description().BuilderUpdatePeriod();
    // Contents may be renewed before the player gets there: a last update at 100 with a period of
    // 60 gives 160, so an arrival at 170 counts as not looted. A period of zero or less skips this
    // test.
    if (period > 0 && place->LastUpdate() + period < ArrivalOnFoot(manager, location)) return false;

    const auto isEmpty = [](const auto* container) { return container->Inventories().IsEmpty(); };
    // A group with no containers passes, so a kept place that holds none at all counts as looted.
    return std::ranges::all_of(place->LootObjects().Items(), isEmpty) &&
           std::ranges::all_of(place->LocationTransports().Items(), isEmpty) &&
           std::ranges::all_of(place->BuilderModel().Furnitures().Get("container"), [&](const auto* chest) {
               return isEmpty(dynamic_cast<const ContainerFurnitureBuilding*>(chest));
           });
}

GlobalOverlayDialogsController& MapOverlayDialogs(GameManager& manager) {
    // The pointer cast gives null both for another kind of overlay set and for no set at all, so
    // either case ends in the exception.
    auto* dialogs =
        dynamic_cast<GlobalOverlayDialogsController*>(manager.ModelView.DialogsModel.OverlayDialogs());
    if (!dialogs) throw std::logic_error("the current overlay set is not the global map's");
    return *dialogs;
}

}  // namespace game
