#pragma once

#include "location/scene/LocationSlot.h"
#include "ui/ControllerBase.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace game {

class BuilderBlockedSlots;
class CharacterModel;
class GameManager;
class LocationActionBase;
class LocationActionSystem;
class LocationActionView;
class LocationChestController;
class LocationModel;
class LocationObjects;
class LocationResourceController;
class LocationTerrain;
class LocationViewDescription;
class ReflectionController;
class ResourceObjectModel;

struct LocationContainer {
    void Read(Fields& fields);

    /// Optional; the generator does not use it.
    Handle<SceneObject> LocationObject;
    /// The parent of everything that is generated.
    Handle<SceneObject> LocationTransform;
    /// On the view camera; optional.
    Handle<game::ReflectionController> ReflectionController;
};

/// Why `FindNearResource` found nothing.
enum class FindResourceResult : uint8_t { Ok, NoneLeft, NoTool, InventoryFull };

/// Builds the 3D world of a location from its descriptions and its saved seed, and owns it while the scene
/// lives. The scene root calls `Init` once and `Dispose` at the end. Template: "location/Location".
///
/// Positions are not saved: every placement is drawn from one random generator, seeded by the model, in the
/// fixed order of `GenerateLocation`. Any change to that order, or to the number of draws of a step, moves
/// the objects of every saved location; LocationLayoutTest pins it.
class LocationController : public ControllerBase {
 public:
    /// The side entrances lie this far inside the playable area.
    static constexpr float EntranceDepthShift = 1;

    LocationController();
    ~LocationController() override;
    void Read(Fields& fields) override { Container.Read(fields); }

    /// Generates the location and its navmesh, and writes the positions of its objects into their models.
    /// `actions` runs what `AddLocationAction` is given.
    void Init(GameManager& manager, LocationModel& location, LocationActionSystem& actions);
    void Dispose() override;

    LocationContainer Container;

    LocationModel& Location() const;
    const LocationViewDescription& ViewDescription() const { return *_viewDescription; }
    LocationTerrain& Terrain() const { return *_terrain; }
    const LocationObjects& Objects() const { return *_objects; }
    /// Side of the square that covers all chunks, the border included.
    float LocationSize() const;
    // Half the playable area, less the entrance shift.
    float LocationScaleX() const;
    float LocationScaleZ() const;

    /// The named entrances, except "player_spawn".
    const std::vector<LocationSlot>& EntranceSlots() const { return _entranceSlots; }
    const std::optional<LocationSlot>& PlayerSpawnSlot() const { return _playerSpawnSlot; }
    const std::vector<LocationSlot>& CharactersSlots() const { return _charactersSlots; }
    /// One entrance on each side (+z, +x, -z, -x), at a point that depends on the server time.
    std::vector<LocationSlot> GetSideEntranceSlots() const;
    /// A point beyond the edge, which every way out of the location reaches.
    Vector3 WayOut() const;
    /// The point itself, or the centre of the nearest cell, where the player stands clear of solid things and
    /// traps and can walk to `exit`.
    Vector3 FindFreeSpot(Vector3 point, Vector3 exit) const;

    /// Attach the view right after adding the action; it is disposed when the action completes.
    void AddLocationAction(std::shared_ptr<LocationActionBase> action);
    void AttachLocationActionView(LocationActionBase& action, Owned<LocationActionView> view);

    // For the builder.

    /// Lowers (`flex`) or raises again the grass in a rectangle of world (x, z).
    void FlexGrass(const Rect& flexZone, bool flex);
    /// Marks the builder cells under chests, decor and resources.
    void InitBuilderBlockedSlots(int cellSize, int gridSizeX, int gridSizeZ);
    bool CheckBuilderBlockedSlots(int x, int z) const;
    void RemoveResourceFromBlockedSlots(const LocationResourceController& resource);

    // Nearest-object queries; null when there is none.

    /// The nearest resource of these kinds that the character can gather now.
    LocationResourceController* FindNearResource(FindResourceResult& result,
                                                 std::span<const std::string> items, Vector3 position,
                                                 const CharacterModel& character,
                                                 std::span<ResourceObjectModel* const> ingnoreResource) const;
    LocationChestController* FindNearLoot(std::span<const std::string> items, Vector3 position) const;
    CharacterModel* FindNearEnemy(Vector3 position, float radiusOfView) const;

 private:
    void GenerateLocation();
    void GenerateEntranceSlots();
    void BuildNavMesh();
    void InitReflections();
    void OnActionComplete(LocationActionBase& action);

    GameManager* _manager = nullptr;
    Handle<LocationModel> _locationModel;
    const LocationViewDescription* _viewDescription = nullptr;
    LocationActionSystem* _actions = nullptr;

    std::unique_ptr<LocationTerrain> _terrain;
    std::unique_ptr<LocationObjects> _objects;
    std::unique_ptr<BuilderBlockedSlots> _blockedSlots;  // null until the builder is initialised
    std::vector<LocationSlot> _entranceSlots, _charactersSlots;
    std::optional<LocationSlot> _playerSpawnSlot;
    std::vector<std::pair<const LocationActionBase*, Owned<LocationActionView>>> _actionViews;
};

}  // namespace game
