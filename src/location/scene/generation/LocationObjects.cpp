/*
 * Fills a location with objects in steps that share the generator `layout`, so each draw shifts
 * what all later ones yield. `GenerateChunkPlaces` lists the chunks that chests and decor may
 * take, and `TakePlace` hands them out and strikes them off both lists. Resources and bushes go
 * through `Scatter`, which draws a placement per model and leaves the spawning to a callback. The
 * handles kept here serve the bounds queries, `Find` and `Dispose`.
 */
#include "location/scene/generation/LocationObjects.h"

#include "app/GameManager.h"
#include "design/References.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/generation/LocationDamage.h"
#include "location/scene/generation/LocationTerrain.h"
#include "location/scene/generation/ObjectSlots.h"
#include "location/scene/objects/LocationBushController.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationDecorController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/base/random/Random.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Template.h"

namespace game {
namespace {

struct Placement {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale{1, 1, 1};
};

template <class Controller>
Controller& Instantiate(const std::string& prefab, SceneObject& parent) {
    const SceneObject* object = Template::Make(parent.GetWorld(), prefab, &parent);
    // A template that could not be made and one without the controller end in the same exception,
    // so callers get a valid reference.
    if (auto* controller = object ? object->Find<Controller>() : nullptr) return *controller;
    throw std::invalid_argument("the template \"" + prefab + "\" has no " + TypeName<Controller>());
}

template <class View>
int DrawPrefab(const View& view, Random& layout) {
    if (view.Prefabs().empty())
        throw std::invalid_argument("the view of \"" + view.Id() + "\" has no prefabs");
    // The upper bound is exclusive, so the result is a valid index. The check above rules out an
    // empty range.
    return layout.Int(0, static_cast<int>(view.Prefabs().size()));
}

/// The fixed placement (x, yaw, z) of that index, or else a random one around the chunk's centre.
template <class View>
Placement PlaceInChunk(std::span<const Vector3> fixed, size_t index, const View& view,
                       const LocationChunk& chunk, Random& layout) {
    // The middle number is a yaw in degrees, not a height: (4, 90, -2) stands at x = 4, z = -2,
    // turned by 90. This path makes no draws, so adding a fixed place changes the random ones that
    // follow.
    if (index < fixed.size()) return {{fixed[index].x, 0, fixed[index].z}, FromEuler({0, fixed[index].y, 0})};
    const Vector3 direction = DirectionOf(layout.Float(0, 360));
    const float offset = layout.Float(0, 1) * view.TranslateRandom();
    const float yaw = layout.Float(view.RotationRandom().x, view.RotationRandom().y);
    return {chunk.Center() + direction * offset, FromEuler({0, yaw, 0})};
}

std::span<const Vector3> FixedChestPlaces(const LocationViewDescription& view, std::string_view lootId) {
    // The entries are searched by id, and a kind without one gets an empty span, which sends every
    // index to the random branch of `PlaceInChunk`.
    for (const auto& [id, places] : view.LootObjectsPlaces()) {
        if (id == lootId) return places;
    }
    return {};
}

/// Draws slot, placement and prefab for each model of one kind and calls `spawn` with them, then batches the
/// kind. The draws never depend on the state of a model, so felling one tree does not move the others.
template <class Model, class Spawn>
void Scatter(const ScatteredObjectView& view, const std::vector<Model*>& models, ObjectSlots& slots,
             LocationTerrain& terrain, Random& layout, Spawn spawn) {
    // Kinds without models leave before `BeginKind`, so they use up neither slots nor draws.
    if (models.empty()) return;
    slots.BeginKind(view.SetZoneA(), view.NeedsDryGround(), layout);
    for (Model* model : models) {
        const ObjectSlot& slot = slots.Take();
        // A slot in a border chunk is the sign that the playable ones have run out.
        if (slot.Chunk->IsBorder) throw std::invalid_argument("no slot is free for \"" + view.Id() + "\"");
        // Direction, offset, yaw, scale and prefab are drawn in this order for every model.
        // Swapping or skipping one would change the layout that a given generator state produces.
        const Vector3 direction = DirectionOf(layout.Float(0, 360));
        const float offset = layout.Float(view.Translate().x, view.Translate().y);
        const float yaw = layout.Float(view.Rotation().x, view.Rotation().y);
        const float scale = layout.Float(view.Scale().x, view.Scale().y);
        const std::string& prefab = view.Prefabs()[DrawPrefab(view, layout)];
        spawn(*model, *slot.Chunk, prefab,
              Placement{slot.Position + direction * offset, FromEuler({0, yaw, 0}), Vector3(scale)});
    }
    // Merging waits until all models are spawned, so each batch is built once. The batches are
    // keyed by the model's id and looked up by the view's, so the two have to be equal.
    for (const LocationChunk& chunk : terrain.Chunks()) chunk.CombineResourceChunk(view.Id());
}

template <class Controller>
void Place(Controller& controller, const Placement& placement) {
    // The object is moved first, then its minimap icons are set up.
    controller.SetPosition(placement.position, placement.rotation, placement.scale);
    controller.Container.InitMiniMapIcons();
}

/// Clears the items of the first bush of a batch; the others keep theirs.
void ClearFirstBushItems(const SceneObject& batch) {
    const auto* bush = batch.FindBelow<LocationBushController>();
    if (!bush || !bush->Container.Items) return;
    // The loop runs over a copy of the child list, since destroying an item may change the list
    // itself.
    for (SceneObject* item : std::vector(bush->Container.Items->Children())) item->Destroy();
}

}  // namespace

void LocationObjects::Dispose() {
    // Each list is swapped for an empty one before its objects are disposed, so a second call
    // finds nothing left to do.
    for (const auto& resource : std::exchange(_locationResources, {})) resource->Dispose();
    for (const auto& chest : std::exchange(_locationLoots, {})) chest->Dispose();
    for (const auto& decor : std::exchange(_locationDecors, {})) decor->Dispose();
    for (const auto& bush : std::exchange(_locationBushes, {})) bush->Dispose();
    _resourcesByModel.clear();
}

void LocationObjects::GenerateChunkPlaces() {
    LocationTerrain& terrain = _location.Terrain();
    const auto collect = [&](const SpawnZones& zones) {
        Places places;
        for (LocationChunk& chunk : terrain.Chunks()) {
            // A chunk counts by its centre alone: it has to be playable, outside the empty zones
            // and inside the wanted zone.
            if (!chunk.IsBorder && !terrain.EmptyZones.Contains(chunk.Center()) &&
                zones.Contains(chunk.Center())) {
                // These are pointers to the terrain's own chunks, so the places hold only as long
                // as the terrain keeps them.
                places.free.push_back(&chunk);
            }
        }
        // The first chunk is remembered now, because the free list shrinks later. It may well be
        // taken by the time it is needed.
        if (!places.free.empty()) places.fallback = places.free.front();
        return places;
    };
    _chestPlaces = collect(terrain.LootZones);
    _decorPlaces = collect(terrain.DecorZones);
}

LocationChunk* LocationObjects::TakePlace(const Places& places, Random& layout) {
    // Nothing is drawn here, so all latecomers share one chunk. Null comes back only if the zone
    // had no chunk from the start.
    if (places.free.empty()) return places.fallback;
    LocationChunk* chunk = layout.Pick(places.free);
    // `places` is one of these two lists. Erasing from both keeps a chest and a decor object out
    // of the same chunk where their zones overlap.
    std::erase(_chestPlaces.free, chunk);
    std::erase(_decorPlaces.free, chunk);
    return chunk;
}

void LocationObjects::GenerateChests(Random& layout) {
    LocationModel& location = _location.Location();
    for (const auto& [id, view] : _manager.References().LootObjectViews()) {
        const std::vector<LootObjectModel*> models = location.LootObjects()[id];
        for (size_t index = 0; index < models.size(); ++index) {
            const LocationChunk* chunk = TakePlace(_chestPlaces, layout);
            // Null means that there is no loot zone at all, so the remaining kinds could not be
            // placed either.
            if (!chunk) return;
            // A fixed placement still uses up the chunk drawn above, which becomes the parent even
            // if the position lies elsewhere.
            const Placement placement =
                PlaceInChunk(FixedChestPlaces(_location.ViewDescription(), id), index, *view, *chunk, layout);
            const int prefabIndex = DrawPrefab(*view, layout);
            auto& chest = Instantiate<LocationChestController>(view->Prefabs()[prefabIndex], *chunk->Obj);
            chest.Init(location, *models[index], prefabIndex);
            Place(chest, placement);
            models[index]->SetPosition(placement.position);
            _locationLoots.emplace_back(&chest);
        }
    }
}

void LocationObjects::GenerateDecorations(Random& layout) {
    for (const auto& [id, placeView] : _location.ViewDescription().DecorObjects()) {
        const LocationDecorObjectView& view = _manager.References().LocationDecorObjectViews()[id];
        for (int index = 0; index < placeView.Amount; ++index) {
            const LocationChunk* chunk = TakePlace(_decorPlaces, layout);
            // Leaves this kind only, but the next one meets the same empty zone and places nothing
            // either.
            if (!chunk) break;
            const Placement placement = PlaceInChunk(placeView.Places, index, view, *chunk, layout);
            auto& decor = Instantiate<LocationDecorController>(view.Prefab(), *chunk->Obj);
            Place(decor, placement);
            _locationDecors.emplace_back(&decor);
        }
    }
}

void LocationObjects::GenerateResources(ObjectSlots& slots, const LocationDamage& damage, Random& layout) {
    const auto spawn = [&](ResourceObjectModel& model, LocationChunk& chunk, const std::string& prefab,
                           const Placement& placement) {
        // `Scatter` has made its draws by now, so an exhausted resource keeps its slot and merely
        // gets no object. `Find` returns null for it.
        if (model.Amount() <= 0) return;
        MeshRenderer& batch = chunk.ResourcesChunk(model.Id(), "ShadowCasterDynamic");
        auto& resource = Instantiate<LocationResourceController>(prefab, *batch.Object());
        const bool isDamaged = damage.resources.contains(&model);
        // The amount is zeroed before `Init`, so the controller starts with an empty model. The
        // object is still created and listed, and is marked as gathered once it is in place.
        if (isDamaged) model.SetAmount(0);
        resource.Init(_manager, _location, chunk, model);
        Place(resource, placement);
        model.SetPosition(placement.position);
        if (isDamaged) resource.SetGathered(true, true);
        // The batch is created without a material and takes that of the first object spawned into
        // it.
        if (!batch.SharedMaterial()) batch.SetSharedMaterial(resource.Container.ResourceMaterial);
        _locationResources.emplace_back(&resource);
        _resourcesByModel.emplace(&model, &resource);
    };
    for (const auto& [id, view] : _manager.References().ResourceObjectViews()) {
        Scatter(*view, _location.Location().ResourceObjects()[id], slots, _location.Terrain(), layout, spawn);
    }
}

void LocationObjects::GenerateBushes(ObjectSlots& slots, Random& layout) {
    const auto spawn = [&](BushObjectModel& model, LocationChunk& chunk, const std::string& prefab,
                           const Placement& placement) {
        MeshRenderer& batch = chunk.ResourcesChunk(model.Id(), "Default");
        auto& bush = Instantiate<LocationBushController>(prefab, *batch.Object());
        bush.Init(chunk, model);
        Place(bush, placement);
        model.SetPosition(placement.position);
        if (!batch.SharedMaterial()) batch.SetSharedMaterial(bush.Container.ResourceMaterial);
        _locationBushes.emplace_back(&bush);
    };
    for (const auto& [id, view] : _manager.References().BushObjectViews()) {
        Scatter(*view, _location.Location().BushObjects()[id], slots, _location.Terrain(), layout, spawn);
        // Runs once `Scatter` has filled the batches, so each chunk that holds this kind has one
        // bush without items.
        for (const LocationChunk& chunk : _location.Terrain().Chunks()) {
            const auto batch = chunk.ResourcesChunks.find(id);
            if (batch != chunk.ResourcesChunks.end()) ClearFirstBushItems(*batch->second->Object());
        }
    }
}

std::vector<Box> LocationObjects::ResourceCheckerBounds() const {
    std::vector<Box> bounds;
    for (const auto& chest : _locationLoots) {
        if (chest->Container.ResourceChecker) bounds.push_back(chest->Container.ResourceChecker->Bounds());
    }
    for (const auto& decor : _locationDecors) {
        for (const auto& checker : decor->Container.ResourceCheckers) bounds.push_back(checker->Bounds());
    }
    return bounds;
}

std::vector<Box> LocationObjects::BodyBounds() const {
    std::vector<Box> bounds;
    for (const auto& chest : _locationLoots) bounds.push_back(chest->Collider()->Bounds());
    for (const auto& decor : _locationDecors) {
        for (const Collider* body : decor->Object()->FindAllBelow<Collider>()) {
            // Disabled colliders and triggers take up no room, so they are left out.
            if (body->IsEnabled() && !body->IsTrigger()) bounds.push_back(body->Bounds());
        }
    }
    return bounds;
}

LocationResourceController* LocationObjects::Find(const ResourceObjectModel& model) const {
    // The key is the address of the model, so an equal copy of it is not found.
    const auto entry = _resourcesByModel.find(&model);
    return entry == _resourcesByModel.end() ? nullptr : entry->second.Get();
}

}  // namespace game
