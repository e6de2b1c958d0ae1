/*
 * Builds views for the vehicles that the location's design places and for the player's own, and
 * finds room for the latter. The constructor handles the placed ones first; at home it then parks
 * what is available and repeats that on resource changes, elsewhere it parks the one in use.
 * FindParkingSpot searches rings around a point, and MakeWay calls it again when an obstacle
 * overlaps one of the player's vehicles.
 */
#include "battle/vehicles/LocationVehicles.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/vehicles/TransportController.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/generation/ProceduralHelper.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/Physics.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/physics/colliders/MeshCollider.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

namespace game {

namespace {
constexpr std::string_view OwnTemplate = "Prefabs/LocationScreen/Vehicles/Bike/Bike";
constexpr std::string_view ParkedTemplate = "Prefabs/LocationScreen/Vehicles/Bike/Wreck";
constexpr float OwnHeading = 120;  // shows its side to the camera

/// Whatever is solid, and stakes, which are triggers. The bounds of the mesh collider around the location
/// overlap everything in it.
bool IsObstacle(const Collider* collider) {
    if (!collider->IsTrigger()) return !dynamic_cast<const MeshCollider*>(collider);
    // Among triggers, those on an object with a hazard area count; other triggers do not block.
    const auto* area = collider->Object()->Find<NavMeshObstacle>();
    return area && area->Area() == NavArea::Hazard;
}

}  // namespace

LocationVehicles::LocationVehicles(GameManager& manager, BattleController& battleController)
    : _manager(manager), _battleController(battleController) {
    const LocationModel& location = battleController.Location();
    for (TransportModel* vehicle : location.LocationTransports().Items()) {
        const LocationTransportDescription& placement = location.Description().Transports()[vehicle->Id()];
        Create(*vehicle, placement.Position(), placement.Rotation(), false);
    }

    const Player& player = Player::Of(manager.Player());
    if (battleController.IsHome()) {
        ParkOwnVehicles();
        _subscriptions.Add<&LocationVehicles::ParkOwnVehicles>(player.Resources().Changed, this);
    } else if (TransportModel* ridden = player.Transport().GetCurrent()) {
        Create(*ridden, FindParkingSpot(battleController.Character().Position()), OwnHeading, true);
    }
}

void LocationVehicles::Dispose() {
    // Goes first, so that a resource change during the disposal cannot create new views.
    _subscriptions.Clear();
    for (const Handle<TransportController>& view : std::exchange(_views, {})) view->Dispose();
}

void LocationVehicles::ParkOwnVehicles() {
    const Player& player = Player::Of(_manager.Player());
    for (const auto& [id, description] : _manager.References().Transport()) {
        TransportModel& vehicle = *player.Transport().Get<TransportModel>(id);
        // A vehicle is recognised by the address of its model, which keeps repeated calls from
        // parking it twice.
        const bool shown = std::ranges::any_of(
            _views, [&](const auto& view) { return &view->TransportModel() == &vehicle; });
        if (!shown && vehicle.Available(player))
            Create(vehicle, FindParkingSpot(_battleController.Character().Position()), OwnHeading, true);
    }
}

void LocationVehicles::MakeWay() {
    Physics& physics = _manager.GetWorld().Single<Physics>();
    for (const Handle<TransportController>& view : _views) {
        if (!view->IsSelf()) continue;
        SceneObject& vehicle = *view->Object();
        const Collider& body = *vehicle.FindBelow<BoxCollider>();
        Box space = body.Bounds();
        space.min.y += 0.1f;  // above the ground, but below the top of a floor
        const auto standsOnIt = [&](const Collider* it) {
            // The vehicle's own body and anyone with a CharacterMover are left out, so a character
            // touching the vehicle does not make it jump away.
            return it != &body && IsObstacle(it) && !it->Object()->FindAbove<CharacterMover>();
        };
        // Unlike this test, FindParkingSpot exempts neither characters nor the vehicle's own body,
        // so it looks for a box clear of both.
        if (std::ranges::any_of(physics.OverlapBox(space, AllLayers, Triggers::Include), standsOnIt))
            vehicle.SetPosition(FindParkingSpot(vehicle.Position()));
    }
}

void LocationVehicles::Create(TransportModel& model, Vector3 position, float heading, bool isSelf) {
    SceneObject* object =
        Template::Make(_manager.GetWorld(), isSelf ? OwnTemplate : ParkedTemplate,
                       _battleController.LocationController->Container.LocationTransform.Get());
    // When no object is made, _views gets no entry, so its users need not expect an empty one from
    // here.
    if (!object) return;
    // Position and heading have to be set before AnimateIncoming, which derives the end and the
    // direction of the slide from them.
    object->SetPosition(position);
    object->SetEuler({0, heading, 0});
    _views.emplace_back(object->FindBelow<TransportController>())
        ->Init(_manager, _battleController, model, isSelf);
}

Vector3 LocationVehicles::FindParkingSpot(Vector3 anchor) const {
    // The box starts above the ground but below the top of a floor, and leaves room to walk round the
    // vehicle, so that it never blocks a door.
    constexpr Vector3 ClearCenter{0, 0.6f, 0}, ClearSize{4.4f, 1, 4.4f};
    const LocationDescription& location = _battleController.Location().Description();
    Physics& physics = _manager.GetWorld().Single<Physics>();

    // Tries 12 directions, 30 degrees apart and starting at 135, on 20 rings with radii 2.5, 4,
    // 5.5 and so on up to 31. A ring is finished before the next wider one, so no free spot on a
    // nearer ring is passed over.
    for (int ring = 0; ring < 20; ++ring) {
        for (int step = 0; step < 12; ++step) {
            const Vector3 spot = anchor + DirectionOf(135 + 30.0f * static_cast<float>(step)) *
                                              (2.5f + 1.5f * static_cast<float>(ring));
            // The whole box has to fit: with a half size of 2.2, a spot at x = 10 needs a border
            // beyond 12.2. Spots outside are dropped before the physics query.
            const bool inside = std::abs(spot.x) + ClearSize.x / 2 < location.MaxBorderX() &&
                                std::abs(spot.z) + ClearSize.z / 2 < location.MaxBorderZ();
            if (inside && std::ranges::none_of(physics.OverlapBox(Box::Around(spot + ClearCenter, ClearSize),
                                                                  AllLayers, Triggers::Include),
                                               IsObstacle))
                return spot;
        }
    }
    // After 240 failed tries the place beside the character is taken without a test.
    return _battleController.Character().Position() + Vector3(2.5f, 0, 0);
}

}  // namespace game
