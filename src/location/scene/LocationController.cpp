#include "location/scene/LocationController.h"

#include "actors/Characters.h"
#include "actors/tools/ToolFinder.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/LocationActionView.h"
#include "location/scene/generation/BuilderBlockedSlots.h"
#include "location/scene/generation/LocationDamage.h"
#include "location/scene/generation/LocationObjects.h"
#include "location/scene/generation/LocationTerrain.h"
#include "location/scene/generation/ObjectSlots.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationDecorController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "location/scene/rendering/ReflectionController.h"
#include "platform/base/Log.h"
#include "platform/base/math/Heading.h"
#include "platform/base/random/Random.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"
#include "rules/IRequirement.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"
#include "world/systems/LocationActionSystem.h"

#include <algorithm>
#include <array>
#include <limits>

namespace game {
namespace {

/// Keeps the candidate with the smallest distance; the first one wins a tie.
template <class T>
struct Nearest {
    void Offer(T* candidate, Vector3 position) {
        const float distance = SqrDistance(position, origin);
        if (distance >= bestDistance) return;
        best = candidate;
        bestDistance = distance;
    }

    Vector3 origin;
    T* best = nullptr;
    float bestDistance = std::numeric_limits<float>::max();
};

/// The hidden state is saved with the character, but the bushes that justify it belong to a scene.
void RevealOutsideBushes(CharacterModel& character) {
    if (!character.BushState().Bushes().empty()) return;
    character.BushState().SetInBushVisibleState(false);
    constexpr std::string_view hidden = "in_bush_not_visible";
    if (character.States().Values().Contains(hidden)) character.States().Deactivate(hidden);
}

}  // namespace

void LocationContainer::Read(Fields& fields) {
    fields.Get("locationObject", LocationObject);
    fields.Need("locationTransform", LocationTransform);
    fields.Get("reflectionController", ReflectionController);
}

LocationController::LocationController() = default;
LocationController::~LocationController() = default;

void LocationController::Init(GameManager& manager, LocationModel& location, LocationActionSystem& actions) {
    _manager = &manager;
    _locationModel = &location;
    _actions = &actions;
    _viewDescription = &manager.References().LocationsView()[location.Id()];
    GenerateLocation();
    BuildNavMesh();
    InitReflections();

    RevealOutsideBushes(manager.Player()->Character());
    for (CharacterModel* character : location.Characters().Items()) RevealOutsideBushes(*character);
}

void LocationController::GenerateLocation() {
    Random unseeded;
    const LocationDamage damage = DamageLocation(Location(), unseeded);
    damage.ApplyToCharacters();

    Random layout(static_cast<uint64_t>(Location().Seed()));
    _terrain = std::make_unique<LocationTerrain>(Location(), ViewDescription(), *Container.LocationTransform);
    _terrain->GenerateGrass(layout);
    GenerateEntranceSlots();

    _objects = std::make_unique<LocationObjects>(*_manager, *this);
    _objects->GenerateChunkPlaces();
    _objects->GenerateChests(layout);
    _objects->GenerateDecorations(layout);

    ObjectSlots slots(*_terrain, _entranceSlots, _objects->ResourceCheckerBounds());
    slots.PrepareObjectsSlots(Location(), ViewDescription().ObjectsGridResolution());
    _objects->GenerateResources(slots, damage, layout);
    _objects->GenerateBushes(slots, layout);
    _charactersSlots = slots.GenerateCharactersSlots(1, layout);

    _terrain->CreateExitCollider();
}

void LocationController::GenerateEntranceSlots() {
    for (const auto& [name, placement] : ViewDescription().EntranceSlots()) {
        const LocationSlot slot(name, Flattened(placement), placement.y);
        if (name == "player_spawn") {
            _playerSpawnSlot = slot;
        } else {
            _entranceSlots.push_back(slot);
        }
    }
}

void LocationController::BuildNavMesh() {
    const Vector2 reach = _terrain->ExitWallExtent();
    GetWorld().Single<Pathfinder>().Build({.area = {{-reach.x, 0, -reach.y}, {reach.x, 0, reach.y}},
                                           .layers = 1u << LayerByName("Default"),
                                           .meshes = {},
                                           .agent = {}});
}

void LocationController::InitReflections() {
    // Only wet ground shows the mirror image, which costs a second pass over the scene.
    if (Container.ReflectionController && !ViewDescription().LayerWetTexPath().empty()) {
        Container.ReflectionController->Init(*_manager);
    }
}

void LocationController::Dispose() {
    if (Container.ReflectionController) Container.ReflectionController->Dispose();
    for (const auto& [action, view] : std::exchange(_actionViews, {})) view->Dispose();
    if (_objects) _objects->Dispose();
    if (_terrain) _terrain->Dispose();
    GetWorld().Single<Pathfinder>().Clear();
    _objects = nullptr;
    _terrain = nullptr;
    _blockedSlots = nullptr;
}

LocationModel& LocationController::Location() const { return *_locationModel; }

float LocationController::LocationSize() const {
    const LocationDescription& description = Location().Description();
    return static_cast<float>(std::max(description.ChunksCountX(), description.ChunksCountZ())) *
           description.ChunkScale();
}

float LocationController::LocationScaleX() const {
    return Location().Description().MaxBorderX() - EntranceDepthShift;
}
float LocationController::LocationScaleZ() const {
    return Location().Description().MaxBorderZ() - EntranceDepthShift;
}

std::vector<LocationSlot> LocationController::GetSideEntranceSlots() const {
    const float x = LocationScaleX(), z = LocationScaleZ();
    const std::array<Vector3, 4> corners{{{-x, 0, z}, {x, 0, z}, {x, 0, -z}, {-x, 0, -z}}};
    const auto seed = static_cast<uint64_t>(std::llrint(GameContext::Current().TsNow().Now()));
    const auto along = static_cast<float>(Random(seed).Fraction());
    const bool isRiding = _manager->Player()->Transport().GetCurrent() != nullptr;
    std::vector<LocationSlot> slots;
    for (size_t side = 0; side < corners.size(); ++side) {
        const Vector3 from = corners[side], to = corners[(side + 1) % corners.size()];
        const Vector3 position = from + (to - from) * along;
        slots.emplace_back("", position, Heading(isRiding ? -to : -position));
    }
    return slots;
}

Vector3 LocationController::WayOut() const {
    const LocationDescription& description = Location().Description();
    return {description.MaxBorderX() + description.LeaveBorder(), 0, 0};
}

Vector3 LocationController::FindFreeSpot(Vector3 point, Vector3 exit) const {
    auto& pathfinder = GetWorld().Single<Pathfinder>();
    if (pathfinder.CanStand(point, exit)) return point;
    constexpr float Cell = 2;
    const LocationDescription& description = Location().Description();
    std::vector<Vector3> cells;
    for (float x = Cell / 2 - description.MaxBorderX(); x < description.MaxBorderX(); x += Cell) {
        for (float z = Cell / 2 - description.MaxBorderZ(); z < description.MaxBorderZ(); z += Cell)
            cells.emplace_back(x, point.y, z);
    }
    std::ranges::stable_sort(cells, {}, [&](Vector3 cell) { return SqrDistance(cell, point); });
    const auto spot =
        std::ranges::find_if(cells, [&](Vector3 cell) { return pathfinder.CanStand(cell, exit); });
    return spot == cells.end() ? point : *spot;
}

void LocationController::AddLocationAction(std::shared_ptr<LocationActionBase> action) {
    _actions->Add(action);
    action->OnComplete.Add<&LocationController::OnActionComplete>(this);
}

void LocationController::AttachLocationActionView(LocationActionBase& action,
                                                  Owned<LocationActionView> view) {
    _actionViews.emplace_back(&action, std::move(view));
}

void LocationController::OnActionComplete(LocationActionBase& action) {
    action.OnComplete.Remove<&LocationController::OnActionComplete>(this);
    _actions->Remove(action);
    const auto entry = std::ranges::find(_actionViews, &action, [](const auto& it) { return it.first; });
    if (entry == _actionViews.end()) return;  // the scene was disposed first
    const Owned<LocationActionView> view = std::move(entry->second);
    _actionViews.erase(entry);
    view->Dispose();
}

void LocationController::FlexGrass(const Rect& flexZone, bool flex) {
    if (_terrain) _terrain->FlexGrass(flexZone, flex);
}

void LocationController::InitBuilderBlockedSlots(int cellSize, int gridSizeX, int gridSizeZ) {
    _blockedSlots = std::make_unique<BuilderBlockedSlots>(cellSize, gridSizeX, gridSizeZ);
    for (const Box& box : _objects->BodyBounds()) _blockedSlots->Add(box);
    for (const auto& resource : _objects->Resources()) {
        if (resource->IsBuilderObstacle() && resource->CheckUse()) {
            _blockedSlots->Add(resource->Container.Collider->Bounds());
        }
    }
}

bool LocationController::CheckBuilderBlockedSlots(int x, int z) const {
    return _blockedSlots && _blockedSlots->IsBlocked(x, z);
}

void LocationController::RemoveResourceFromBlockedSlots(const LocationResourceController& resource) {
    if (_blockedSlots && resource.IsBuilderObstacle()) _blockedSlots->Remove(resource.Collider()->Bounds());
}

LocationResourceController* LocationController::FindNearResource(
    FindResourceResult& result, std::span<const std::string> items, Vector3 position,
    const CharacterModel& character, std::span<ResourceObjectModel* const> ingnoreResource) const {
    Nearest<LocationResourceController> nearest{position};
    bool available = false, usable = false;
    try {
        for (const std::string& kind : items) {
            for (const ResourceObjectModel* model : Location().ResourceObjects()[kind]) {
                if (model->Amount() < 1 || std::ranges::count(ingnoreResource, model) > 0) continue;
                available = true;
                if (!model->ToolFinder().CheckTool(character)) continue;
                usable = true;
                LocationResourceController* controller = _objects->Find(*model);
                if (model->InventoryRequirement().Check(&character) && controller) {
                    nearest.Offer(controller, controller->Transform()->Position());
                }
            }
        }
        using enum FindResourceResult;
        result = !available ? NoneLeft : !usable ? NoTool : !nearest.best ? InventoryFull : Ok;
    } catch (const std::exception& error) {
        result = FindResourceResult::Ok;  // on purpose: no notice blames the player for our error
        _manager->Services().device->errorReports->Report("find_near_resource_error",
                                                          std::string("error = ") + error.what());
    }
    return nearest.best;
}

LocationChestController* LocationController::FindNearLoot(std::span<const std::string> items,
                                                          Vector3 position) const {
    Nearest<LocationChestController> nearest{position};
    for (const auto& chest : _objects->Chests()) {
        if (std::ranges::count(items, chest->LootModel()->Id()) > 0) {
            nearest.Offer(chest.Get(), chest->Object()->Position());
        }
    }
    if (nearest.best) Log("result = " + nearest.best->Object()->Name());
    return nearest.best;
}

CharacterModel* LocationController::FindNearEnemy(Vector3 position, float radiusOfView) const {
    Nearest<CharacterModel> nearest{position};
    for (CharacterModel* character : Location().Characters().Items()) {
        if (character->Stats()["health"].Amount() > 0 &&
            Distance(character->Position(), position) <= radiusOfView) {
            nearest.Offer(character, character->Position());
        }
    }
    if (nearest.best) Log("result = " + nearest.best->AvatarId());
    return nearest.best;
}

}  // namespace game
