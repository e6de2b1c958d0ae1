#pragma once

#include "battle/BuilderControllerBase.h"
#include "builder/model/BuilderChecks.h"
#include "builder/scene/grids/BuilderGrid.h"
#include "platform/base/Event.h"
#include "platform/base/Subscriptions.h"

#include <memory>

namespace game {

class BattleController;
class BuilderModel;
class BuilderRoof;
class BuilderStructureContainer;
class GameManager;
class GradeableBuilding;
class LocationController;
class LocationModel;
struct TouchControllerGesture;
enum class StructureType;

/// The look of the buildings in one location, such as the black masonry of the keep. The rules stay those of
/// their grades.
struct BuilderStyle {
    struct Structure {
        void Read(Fields& fields);
        std::string View, Prefab;
    };
    void Read(Fields& fields);

    std::string Location;
    Handle<BuilderRoof> Roof;
    std::vector<Structure> Structures;  ///< templates that replace those of the structure views
};

/// The sets of buttons around a structure in build mode.
enum class BuildButtons {
    Build,         ///< a foundation or wall draft
    BuildingEdit,  ///< a placed foundation or wall
    ItemPlace,     ///< a new furniture draft
    ItemEdit,      ///< a placed furniture piece
    ItemMove,      ///< the draft of a piece that is being moved
};

struct BuilderContainer {
    void Read(Fields& fields);

    Handle<SceneObject> DraftsTransform;
    BuilderGridContainer Foundations, Walls, Furniture;
    Handle<BuilderRoof> Roof;
    std::vector<BuilderStyle> Styles;
    Handle<MeshRenderer> FoundationGridRenderer;  ///< the cell overlay of build mode: a unit quad
};

/// Shows the base of a location and lets the player edit it. In build mode it owns the camera focus, the taps
/// on the ground, the selection and the draft: the structure that is being placed or moved. The model decides
/// and pays; this translates cells and brings the scene in line. Template: "builder/Builder". See
/// docs/building.md.
class BuilderController final : public BuilderControllerBase {
 public:
    void Read(Fields& fields) override;
    /// The builder of a location scene.
    static BuilderController& Of(const game::BattleController& battleController);

    void Init(GameManager& manager, game::BattleController& battleController, LocationModel& location,
              LocationController& locationController) override;
    void Dispose() override;
    void OnFrame() override;

    game::BuilderContainer BuilderContainer;

    /// A structure was selected, or a draft begun, moved or turned: it needs these buttons.
    Event<BuilderStructureControllerBase&, BuildButtons> StructureSelected;
    Event<> StructureDeselected;

    GameManager& Manager() const { return *_manager; }
    game::BattleController& BattleController() const { return *_battleController; }
    LocationModel& Location() const { return *_locationModel; }
    bool IsHome() const;
    /// Throws for All and None.
    BuilderGrid& Grid(StructureType type) const;

    /// The scene cell of a foundation or furniture cell of the model, and of a wall cell.
    static BuilderCellCoords GetViewCoords(int x, int z) { return {x + 1, z + 1}; }
    static BuilderCellCoords GetWallViewCoords(int x, int z) { return {x + 2, z + 2}; }
    static BuilderCellCoords FurnitureViewCoordApplyCellOffset(BuilderCellCoords coords, int xOffset,
                                                               int zOffset) {
        return coords + BuilderCellCoords{xOffset, zOffset};
    }
    static BuilderCellCoords FurnitureViewCoordCancelCellOffset(BuilderCellCoords coords, int xOffset,
                                                                int zOffset) {
        return coords + BuilderCellCoords{-xOffset, -zOffset};
    }

    // Build mode. Callers set the HUD's UiState themselves.
    void ChangeBuilderMode(bool builderMode) override;
    bool BuilderMode() const { return _builderMode; }
    /// 0: foundations and walls can be selected; 1: furniture.
    void ChangeStructureCategory(int structureCategory, bool changeEnabled);

    // The roof.
    void UpdateRoof();
    void ShowRoof(bool show);
    /// Whether the roof is shown.
    bool IsRootShow() const;

    // The draft.
    /// Puts a draft on a cell that will do: near the middle of the screen the first time, else near the last
    /// one.
    void StartBuilding(const StructureView& structureView, bool firstTime);
    void CancelBuilding() { DestroyDraft(); }
    void DestroyDraft();
    bool HasDraft() const { return bool(_draftStructureController); }
    /// Whether the draft could be built, or the moved piece put down, where it is.
    bool IsDraftAvailable() const { return _isDraftAvailable; }

    // The selection.
    void SelectStructure(BuilderCellCoords cellCoords, const BuilderGrid& grid);
    void DeselectStructure();
    BuilderStructureControllerBase* SelectedStructure() const { return _selectedStructureController.Get(); }
    /// Of the draft, else of the selected structure, else None.
    StructureType GetSelectionType() const;

    // Changes of the model (BuilderEditing.cpp). With `checkOnly` they only answer. Cells are scene cells, by
    // default that of the draft or the selected structure. `building` receives the new or changed model.
    ECheckBuilding TryCompleteBuildingInModel(const StructureView& structureView, Building*& building,
                                              bool checkOnly, OptionalCell checkCoords = {});
    ECheckBuilding TryUpgradeBuildingInModel(StructureType type, bool checkOnly,
                                             OptionalCell checkCoords = {});
    /// Whether the selected wall's next grade needs a better floor, whatever it costs.
    bool NeedsBetterFloor() const;
    /// Whether walls fall with the selected floor.
    bool CarriesWalls() const;
    /// OK or ERROR. The walls that fall with a foundation also leave the scene.
    ECheckBuilding TryDestroyBuildingInModel(StructureType type, bool checkOnly,
                                             OptionalCell checkCoords = {});
    ECheckPlaceFurnitureState TryCompleteFurnitureBuildingInModel(const StructureView& structureView,
                                                                  int rotationIndex, Building*& building,
                                                                  bool checkOnly,
                                                                  OptionalCell checkCoords = {});
    /// The term that tells what a new structure needs, or that no place will do.
    const std::string& PlacementHint(const StructureView& structureView) const;
    bool TryCompleteFurnitureTranslateInModel(const StructureView& structureView, int rotationIndex,
                                              bool checkOnly, OptionalCell checkCoords = {});
    ECheckRemoveFurnitureState TryCompleteFurnitureRemoveInModel(bool checkOnly,
                                                                 OptionalCell checkCoords = {});
    /// Without check or reward. Takes a model cell, unlike the others.
    void FurnitureDestroyInModel(BuilderCellCoords modelCoords);
    void RotateFurniture(int rotationIndex, OptionalCell checkCoords = {});

    // The changes of the scene that follow them (BuilderEditing.cpp).
    void CompleteBuilding(Building& model, const StructureView& structureView, int rotationIndex,
                          bool recombine) {
        CompleteBuilding(model, structureView, _selectCoords, rotationIndex, recombine);
    }
    void CompleteBuilding(Building& model, const StructureView& structureView, BuilderCellCoords coords,
                          int rotationIndex, bool recombine);
    /// Replaces the selected structure's object by that of its new grade.
    void UpgradeBuilding();
    /// Removes the selected structure's object.
    void DestroyBuilding(bool useSfx);
    /// For a wall it also requests a roof update.
    void DestroyBuilding(const StructureView& structureView, BuilderCellCoords coords, bool useSfx);
    void DestroyWall(const GradeableBuilding& wall) override;
    /// Hides the selected piece behind a draft of it. The model keeps it at its source until the move is
    /// confirmed.
    void PrepareMoving();
    void CompleteMoving();
    void CancelMoving();
    /// Turns the selected structure or the draft to its next rotation.
    void RotateBuilding();
    static void RotateStructure(BuilderStructureContainer& structureContainer, int rotationIndex,
                                bool instant);

    // For the grids.
    /// Null, with an error in the log, when the view's template has no structure controller.
    BuilderStructureControllerBase* InstantiateStructure(const StructureView& structureView,
                                                         SceneObject& parent);
    /// Merges the cell's chunk, or all of the grid's, at the end of the frame: once, however often it is
    /// asked for.
    void RecombineGrid(BuilderGrid& grid, OptionalCell cell);

 private:
    struct BuilderSelector {
        StructureType Type;
        OptionalCell DirectCoords{}, FreeCoords{};
    };

    BuilderModel& Model() const;
    void InitStyle();
    const std::string& GetPrefab(const StructureView& structureView) const;
    void InitFoundationGridOverlay();
    void LoadBuilderSetup();
    void LoadBuilding(Building& model, const StructureView& structureView, BuilderCellCoords cell,
                      int rotationIndex);
    Routine RecombineGrids();
    void ChangeCategorySelectable(bool structureSelectable, bool furnitureSelectable);
    /// Moves the player and their vehicles off what was built on them.
    void MakeWay();

    /// The touch listeners of build mode.
    void AddListners();
    void RemoveListners() { _touchSubscriptions.Clear(); }
    void OnSwipe(const TouchControllerGesture& gesture);
    void OnSwipeEnd() { _swipeVector = {0, 0}; }
    void OnSimpleTap(const TouchControllerGesture& gesture);
    BuilderSelector ScreenSelection(Vector2 screenPosition, StructureType gridType,
                                    StructureType raycastType);
    BuilderStructureControllerBase* ScreenRaycast(Vector2 screenPosition, StructureType raycastType) const;
    BuilderSelector ScreenToGroundPlane(Vector2 screenPosition, StructureType gridType);
    /// None for a ray that passes above the horizon.
    std::optional<Vector3> GetScreenPointOnGround(Vector2 screenPosition) const;
    void SetFollowPosition(Vector3 position);

    void CreateDraft(const StructureView& structureView, BuilderCellCoords cellCoords);
    void MoveDraft(BuilderCellCoords cellCoords);
    void ChangeDraftAvailable();
    /// The build buttons and the off-screen pointer.
    void ShowButtons(BuilderStructureControllerBase& structure, BuildButtons type);
    void HideButtons();
    static float GetStructureRotation(const BuilderStructureContainer& structureContainer);

    void OnWallRemovedByFoundament(const GradeableBuilding& wall);
    std::vector<BuilderCellCoords> GetFootprint(const StructureView& structureView,
                                                BuilderCellCoords coords) const;
    bool CheckFurnitureBlockedSlots(const StructureView& structureView, BuilderCellCoords coords) const;
    void FlexGrass(const StructureView& structureView, BuilderCellCoords coords, bool flex);
    void FinishMoving();
    void RotateDraft(int rotationIndex);
    void TurnDraft();
    /// To its next rotation.
    static void TurnStructure(BuilderStructureContainer& structureContainer, bool instant);

    Vector2 CameraScrollSpeed{7, 10};
    bool _builderMode = false;
    GameManager* _manager = nullptr;
    game::BattleController* _battleController = nullptr;
    LocationModel* _locationModel = nullptr;
    LocationController* _locationController = nullptr;
    const BuilderStyle* _style = nullptr;  // null in most locations
    std::unique_ptr<BuilderGrid> _builderGridFoundation, _builderGridWall, _builderGridFurniture;
    RoutineHandle _recombine;
    Subscriptions _touchSubscriptions;

    Vector3 _followPosition{0, 0, 0};
    Vector2 _swipeVector{0, 0};  // in screen heights per frame
    Vector2 _gridScale{0, 0};    // world size of the buildable area

    OptionalCell _startCoords;        // where the search for the next free cell starts
    BuilderCellCoords _selectCoords;  // of the draft or the selected structure
    bool _isDraftAvailable = false;
    OptionalCell _movedSourceCoords;
    Handle<BuilderStructureControllerBase> _draftStructureController, _selectedStructureController,
        _movedSourceStructureController;
};

}  // namespace game
