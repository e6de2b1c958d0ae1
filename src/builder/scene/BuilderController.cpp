/*
 * Runs the building editor of a location scene: it puts the structures of the model on three
 * grids, for foundations, walls and furniture, and then turns touches into a selection or a draft.
 * Init has to come first, since it stores the controllers and creates the grids that the other
 * methods use. A tap becomes a cell through a raycast against structures or through the ground
 * plane; the cell then selects a structure or moves the draft, and each move asks the model again
 * whether the draft may stand there. Draft and selection share _selectCoords, the cell those
 * checks fall back on, so it must be set before they run. The camera focus is kept in
 * _followPosition, which OnFrame limits and passes on while build mode lasts.
 */
#include "builder/scene/BuilderController.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/actions/tasks/TimedActions.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/characters/CharacterController.h"
#include "battle/input/TouchController.h"
#include "battle/vehicles/LocationVehicles.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderRoof.h"
#include "builder/scene/grids/BuilderGridWall.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/StructureMotion.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/MiniMapRenderer.h"
#include "platform/base/Log.h"
#include "platform/base/math/Heading.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/Physics.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "ui/follow/FollowPointers.h"
#include "world/player/Player.h"

#include <limits>

namespace game {
namespace {

// The raycasts of taps look at this layer alone, so a structure outside it cannot be picked.
constexpr std::string_view SelectionLayer = "BuilderCollider";
constexpr Vector2 ScreenCenter{0.5f, 0.6f};  // where a new draft is aimed, in fractions of the screen
// Subtracted from a structure's position to get the camera focus: a structure at (10, 0, 10) puts
// the focus at (9.25, 0, 9.25).
constexpr Vector3 FocusOffset{0.75f, 0, 0.75f};
// OnFrame turns swipes by this angle. If the camera had another yaw, the ground would slide off at
// an angle to the finger.
constexpr float CameraYaw = 45;
constexpr float BuildPitch = 65, BuildDistance = 35, PlayPitch = 55;
constexpr float BlueprintCloseTime = 0.8f;  // seconds

}  // namespace

void BuilderStyle::Structure::Read(Fields& fields) {
    fields.Need("view", View);
    fields.Need("prefab", Prefab);
}

// The list of structures may be partial: GetPrefab falls back on the view's own template for
// whatever a style leaves out.
void BuilderStyle::Read(Fields& fields) {
    fields.Need("location", Location);
    fields.Need("roof", Roof);
    fields.Get("structures", Structures);
}

void BuilderContainer::Read(Fields& fields) {
    fields.Need("drafts", DraftsTransform);
    fields.Need("foundations", Foundations);
    fields.Need("walls", Walls);
    fields.Need("furniture", Furniture);
    fields.Need("roof", Roof);
    fields.Get("styles", Styles);
    fields.Need("gridOverlay", FoundationGridRenderer);
}

void BuilderController::Read(Fields& fields) {
    BuilderContainer.Read(fields);
    fields.Get("cameraScrollSpeed", CameraScrollSpeed);
}

// The cast is to a reference, so a battle with another kind of builder throws std::bad_cast
// instead of giving null. Call it only where the battle has a builder.
BuilderController& BuilderController::Of(const game::BattleController& battleController) {
    return dynamic_cast<BuilderController&>(*battleController.BuilderController);
}

// Keeps plain pointers to all four arguments and owns none of them, so they have to outlive the
// use of this controller. They are stored before InitStyle, which already reads the location
// model.
void BuilderController::Init(GameManager& manager, game::BattleController& battleController,
                             LocationModel& location, LocationController& locationController) {
    _manager = &manager;
    _battleController = &battleController;
    _locationModel = &location;
    _locationController = &locationController;
    InitStyle();

    // The foundation grid comes first because the wall and furniture grids are constructed with a
    // reference to it.
    _builderGridFoundation = std::make_unique<BuilderGridFoundation>(*this, BuilderContainer.Foundations);
    _builderGridWall =
        std::make_unique<BuilderGridWall>(*this, BuilderContainer.Walls, *_builderGridFoundation);
    _builderGridFurniture =
        std::make_unique<BuilderGridFurniture>(*this, BuilderContainer.Furniture, *_builderGridFoundation);
    InitFoundationGridOverlay();

    // Selection colliders serve raycasts only; their contacts would cost time.
    Physics& physics = GetWorld().Single<Physics>();
    // Covers all 32 bits of a layer mask, the selection layer itself included, so selection
    // colliders do not touch each other either.
    for (int layer = 0; layer < 32; ++layer)
        physics.SetLayersCollide(LayerByName(SelectionLayer), layer, false);

    // Needs the three grids and the style: each structure is looked up by grid, and its template
    // may come from the style.
    LoadBuilderSetup();
    const BuilderGrid& grid = *_builderGridFoundation;
    locationController.InitBuilderBlockedSlots(grid.CellSize(), grid.GridSizeX(), grid.GridSizeZ());
    BuilderContainer.Roof->InitRoofChunks(*_builderGridWall, IsHome());
    GetWorld().Single<Pathfinder>().Flush();  // or the first paths would lead through walls
}

// Picks the first style whose location id matches. Without a match _style stays null and the roof
// from the template is kept. This must run before any structure is made and before the roof chunks
// are set up, or both would use the wrong look.
void BuilderController::InitStyle() {
    const auto style = std::ranges::find(BuilderContainer.Styles, _locationModel->Description().Id(),
                                         &BuilderStyle::Location);
    if (style == BuilderContainer.Styles.end()) return;
    // Points into the Styles vector, so that vector must not grow or be reassigned while the
    // controller is in use.
    _style = &*style;
    BuilderContainer.Roof = style->Roof;
}

// Returns a reference into the style or the view, so it is valid only as long as they are.
const std::string& BuilderController::GetPrefab(const StructureView& structureView) const {
    if (!_style) return structureView.Prefab();
    const auto found =
        std::ranges::find(_style->Structures, structureView.Id(), &BuilderStyle::Structure::View);
    return found == _style->Structures.end() ? structureView.Prefab() : found->Prefab;
}

void BuilderController::InitFoundationGridOverlay() {
    const BuilderGrid& grid = *_builderGridFoundation;
    // Leaves out the border ring, one cell on each side: a grid of 22 by 22 cells has 20 by 20 to
    // build on. With a cell size of 3 the overlay is then 60 by 60 in world units.
    const Vector2 cells(grid.GridSizeX() - 2, grid.GridSizeZ() - 2);
    _gridScale = cells * static_cast<float>(grid.CellSize());
    MeshRenderer& overlay = *BuilderContainer.FoundationGridRenderer;
    overlay.SetEnabled(false);
    overlay.Object()->SetLocalScale({_gridScale.x, 1, _gridScale.y});
    // One repeat of the texture per cell, so the drawn lines fall on the cell borders. The
    // material is shared, so the scale also holds for anything else that uses it.
    overlay.SharedMaterial()->SetTextureScale(MainTexture, cells);
}

// Foundations are loaded first, then the walls and furniture, whose grids refer to the foundation
// grid. The model's Y is the scene's Z.
void BuilderController::LoadBuilderSetup() {
    const References& references = _manager->References();
    const auto gradeView = [&](const GradeableBuilding& it) -> const StructureView& {
        return references.GradesViews()[it.CurrentGradeDescription().Id()];
    };
    for (GradeableBuilding* it : Model().Foundaments().Values()) {
        LoadBuilding(*it, gradeView(*it), GetViewCoords(it->X(), it->Y()), 0);
    }
    // Walls have a wider offset than foundations: model cell (3, 4) becomes scene cell (5, 6) for
    // a wall, but (4, 5) for a foundation or furniture.
    for (GradeableBuilding* it : Model().Walls().Values()) {
        LoadBuilding(*it, gradeView(*it), GetWallViewCoords(it->X(), it->Y()), 0);
    }
    for (IFurnitureBuilding* it : Model().Furnitures().Values()) {
        LoadBuilding(*it, references.FurnitureViews()[it->Description().Id()],
                     GetViewCoords(it->X(), it->Y()), it->Rotation());
    }
}

void BuilderController::LoadBuilding(Building& model, const StructureView& structureView,
                                     BuilderCellCoords cell, int rotationIndex) {
    // The CompleteBuilding overload called below takes its cell from _selectCoords, so that is set
    // first. _startCoords is left at the last structure loaded.
    _startCoords = _selectCoords = cell;
    CompleteBuilding(model, structureView, rotationIndex,
                     true);  // each chunk is merged once, at the end of the frame
}

void BuilderController::Dispose() {
    // The furniture grid is the last one Init creates. If it is null, Init did not get that far
    // and there are no grids to take down.
    if (!_builderGridFurniture) return;
    // Comes before the grids are disposed, since a pending RecombineGrids would still use them at
    // the end of the frame.
    StopRoutines();
    RemoveListners();
    _builderMode = false;
    for (BuilderGrid* grid :
         {_builderGridFoundation.get(), _builderGridWall.get(), _builderGridFurniture.get()}) {
        grid->Dispose();
    }
    BuilderContainer.Roof->DisposeRoof();
}

BuilderModel& BuilderController::Model() const { return _locationModel->BuilderModel(); }

// Goes by where the player is on the global map, not by the location model this controller was
// given.
bool BuilderController::IsHome() const {
    return _manager->Player()->GlobalMapMovement().InsideHomeLocation();
}

BuilderGrid& BuilderController::Grid(StructureType type) const {
    switch (type) {
        case StructureType::Foundation:
            return *_builderGridFoundation;
        case StructureType::Wall:
            return *_builderGridWall;
        case StructureType::Furniture:
            return *_builderGridFurniture;
        default:
            throw std::invalid_argument("a structure view needs a \"structure_type\" that has a grid");
    }
}

BuilderStructureControllerBase* BuilderController::InstantiateStructure(const StructureView& structureView,
                                                                        SceneObject& parent) {
    SceneObject* object = Template::Make(GetWorld(), GetPrefab(structureView), &parent);
    // Covers two failures: no object could be made, or it has no structure controller. The
    // half-made object is destroyed in the second case, so callers have only the null result to
    // handle.
    auto* structure = object ? object->Find<BuilderStructureControllerBase>() : nullptr;
    if (!structure) {
        LogError("111" + structureView.Id() + ": its template has no structure controller");
        if (object) object->Destroy();
        return nullptr;
    }
    structure->Init(*_manager, structureView, *this);
    structure->Container->SelectorObject->SetActive(false);
    return structure;
}

// Marks the mesh as out of date at once but leaves the merging to one routine. Loading 40 walls
// marks 40 times and starts a single routine, because the later calls find it still waiting.
void BuilderController::RecombineGrid(BuilderGrid& grid, OptionalCell cell) {
    grid.InvalidateMesh(cell);
    if (_recombine.IsDone()) _recombine = StartRoutine(RecombineGrids());
}

// Merges foundations and walls only; a request for the furniture grid marks it, but nothing is
// merged for it here.
Routine BuilderController::RecombineGrids() {
    co_await EndOfFrame{};
    _builderGridFoundation->RecombineGridMesh();
    _builderGridWall->RecombineGridMesh();
}

void BuilderController::UpdateRoof() { BuilderContainer.Roof->UpdateRoof(); }

void BuilderController::ShowRoof(bool show) { BuilderContainer.Roof->ShowRoof(show); }

bool BuilderController::IsRootShow() const { return BuilderContainer.Roof->IsShown(); }

// Build mode.

void BuilderController::ChangeBuilderMode(bool builderMode) {
    _builderMode = builderMode;
    BattleUiControllerBase& ui = *_battleController->BattleUiController;
    ui.EnableUi(!builderMode);
    ui.Container.MiniMapRenderer->FollowCharacter = !builderMode;

    CameraSystemController& camera = *_battleController->CameraSystemController;
    camera.FollowCharacter = !builderMode;
    camera.PitchAngle = builderMode ? BuildPitch : PlayPitch;
    camera.CameraDistance = builderMode ? BuildDistance : CameraSystemController::CameraDistanceDefault;
    // The focus starts from where the camera is, not from the character, so entering the mode does
    // not jump back to them. OnFrame then brings it inside the buildable area.
    _followPosition = Flattened(camera.Transform()->Position());
    _swipeVector = {0, 0};  // a swipe that outlasts the mode never reports its end
    BuilderContainer.FoundationGridRenderer->SetEnabled(builderMode);

    // Ends whatever edit was under way, on entering as well as on leaving, so neither mode
    // inherits a draft, a move or a selection.
    CancelMoving();
    DestroyDraft();
    DeselectStructure();

    // Cleared in both directions, so that entering the mode twice in a row does not subscribe
    // twice and handle each touch double.
    RemoveListners();
    CharacterAnimatorController& animator = _battleController->PlayerView().AnimatorController();
    if (builderMode) {
        animator.Build();
        ChangeStructureCategory(0, true);
        AddListners();
    } else {
        MakeWay();  // a floor may have gone from under their feet
        CharacterModel& character = _battleController->Character();
        character.Actions().Add(MakeOwned<DelayAction>(character, BlueprintCloseTime, true, false));
        animator.StopActionStance();
        ChangeCategorySelectable(true, true);
    }
}

void BuilderController::MakeWay() {
    CharacterModel& character = _battleController->Character();
    if (!HasHealth(character)) return;  // a death ends the build mode too, and the dead lie where they fell
    const Vector3 position = character.Position();
    auto& pathfinder = GetWorld().Single<Pathfinder>();
    // The pathfinder has to take in the latest edits first, or the search would run on the floor
    // and walls as they were.
    pathfinder.Flush();
    // A path from the position to itself: its last point serves as the spot to stand on. With an
    // empty path the present position is the starting point for the search below.
    const std::vector<Vector3> path = pathfinder.FindPath(position, position);
    const Vector3 aside = path.empty() ? position : path.back();
    // Off stakes too, before they hurt. The height follows from the floor.
    character.SetPosition(_locationController->FindFreeSpot(aside, aside), true);
    _battleController->Vehicles().MakeWay();
}

// Does nothing unless changeEnabled is set. Category 0 makes foundations and walls selectable, 1
// furniture, and any other value nothing at all. The current move, selection and draft are
// dropped, as they may belong to the category being left.
void BuilderController::ChangeStructureCategory(int structureCategory, bool changeEnabled) {
    if (!changeEnabled) return;
    CancelMoving();
    ChangeCategorySelectable(structureCategory == 0, structureCategory == 1);
    DeselectStructure();
    DestroyDraft();
}

void BuilderController::ChangeCategorySelectable(bool structureSelectable, bool furnitureSelectable) {
    _builderGridFoundation->Selectable(structureSelectable);
    _builderGridWall->Selectable(structureSelectable);
    _builderGridFurniture->Selectable(furnitureSelectable);
}

// The camera focus and touches.

void BuilderController::OnFrame() {
    if (!_builderMode) return;
    // The last swipe keeps acting on every frame until OnSwipeEnd clears it. With the default
    // speed, a vertical swipe of 0.05 screen heights moves the focus by 0.5 units per frame.
    const Vector2 pan = _swipeVector * CameraScrollSpeed;
    // Subtracted, so the focus moves against the finger and the ground seems to be dragged along
    // with it.
    _followPosition -= FromEuler({0, CameraYaw, 0}) * Vector3(pan.x, 0, pan.y);
    // The buildable area is taken as centred on the world origin: a width of 60 allows -30 to 30.
    _followPosition.x = std::clamp(_followPosition.x, -_gridScale.x / 2, _gridScale.x / 2);
    _followPosition.z = std::clamp(_followPosition.z, -_gridScale.y / 2, _gridScale.y / 2);

    CameraSystemController& camera = *_battleController->CameraSystemController;
    camera.FollowPosition = _followPosition;
    _battleController->BattleUiController->Container.MiniMapRenderer->FollowPosition =
        camera.Transform()->Position();
}

// Does not limit the position; OnFrame does that before the camera gets it.
void BuilderController::SetFollowPosition(Vector3 position) { _followPosition = position - FocusOffset; }

void BuilderController::AddListners() {
    _touchSubscriptions.Add<&BuilderController::OnSwipe>(TouchController::OnSwipe, this);
    _touchSubscriptions.Add<&BuilderController::OnSwipeEnd>(TouchController::OnSwipeEnd, this);
    _touchSubscriptions.Add<&BuilderController::OnSimpleTap>(TouchController::OnSimpleTap, this);
}

void BuilderController::OnSwipe(const TouchControllerGesture& gesture) {
    // Only the start of the gesture counts, so a drag that began on the map may go on across the
    // menu.
    if (_battleController->BattleUiController->IsInBuilderMenu(gesture.StartPosition)) return;
    // Both axes are divided by the height, so equal drags in x and y stay equal on a wide screen:
    // 54 pixels on a height of 1080 give 0.05.
    _swipeVector =
        gesture.SwipeVector / _battleController->CameraSystemController->LocationCamera->PixelSize().y;
}

void BuilderController::OnSimpleTap(const TouchControllerGesture& gesture) {
    if (TouchController::IsFingerOverUIElement(gesture.FingerId)) return;
    // While there is a draft, structures are left out of the raycast, so a tap on one moves the
    // draft to the ground behind it. The selection type is read here because the deselection below
    // may reset it.
    const BuilderSelector selector = ScreenSelection(gesture.Position, GetSelectionType(),
                                                     HasDraft() ? StructureType::None : StructureType::All);
    const OptionalCell cell = selector.DirectCoords;
    if (selector.Type == StructureType::None) {
        DeselectStructure();
        if (!cell) return;
        // Remembered even without a draft: the next StartBuilding that is not a first one searches
        // from here. With neither draft nor selection there is no grid to ask, so no cell comes
        // back and the old start stays.
        _startCoords = cell;
        if (!HasDraft()) return;
        // Set before the move, because MoveDraft does not store the cell, yet the check it
        // triggers reads _selectCoords.
        _selectCoords = *cell;
        MoveDraft(*cell);
    } else if (cell) {
        const BuilderGrid& grid = Grid(selector.Type);
        SelectStructure(*cell, grid);
        SetFollowPosition(grid.GetGridCellPosition(*cell));
    }
}

/// Always searches for a free cell, even for callers that do not use it: that is how a tap steers the line of
/// walls.
BuilderController::BuilderSelector BuilderController::ScreenSelection(Vector2 screenPosition,
                                                                      StructureType gridType,
                                                                      StructureType raycastType) {
    const BuilderStructureControllerBase* structure = ScreenRaycast(screenPosition, raycastType);
    if (!structure) return ScreenToGroundPlane(screenPosition, gridType);
    const StructureType type = structure->StructureView().StructureType();
    BuilderGrid& grid = Grid(type);
    // Uses the structure's own position, not the point that was hit, so a tap on any part of it
    // gives the same cell.
    const BuilderCellCoords cell = grid.GetGridCellCoords(structure->Container->Transform()->Position());
    return {type, grid.GetDirectCellCoords(cell, false, std::nullopt), grid.GetFreeCellCoords(cell)};
}

// Returns the first hit of the wanted type and passes over structures of other types, so a wall
// does not block a search for foundations. Each collider on the selection layer needs a
// BuilderCollider that points to its controller.
BuilderStructureControllerBase* BuilderController::ScreenRaycast(Vector2 screenPosition,
                                                                 StructureType raycastType) const {
    if (raycastType == StructureType::None) return nullptr;
    const Camera& camera = *_battleController->CameraSystemController->LocationCamera;
    const LayerMask layers = 1u << LayerByName(SelectionLayer);
    for (const RaycastHit& hit : GetWorld().Single<Physics>().RaycastAll(
             camera.ScreenRay(screenPosition), camera.far, layers, Triggers::Include)) {
        BuilderStructureControllerBase* structure =
            hit.collider->Object()->Find<BuilderCollider>()->Controller.Get();
        if (raycastType == StructureType::All || structure->StructureView().StructureType() == raycastType)
            return structure;
    }
    return nullptr;
}

BuilderController::BuilderSelector BuilderController::ScreenToGroundPlane(Vector2 screenPosition,
                                                                          StructureType gridType) {
    const std::optional<Vector3> point = GetScreenPointOnGround(screenPosition);
    // Tested before Grid is called, which throws for None and All.
    if (!point || gridType == StructureType::None || gridType == StructureType::All)
        return {StructureType::None};
    BuilderGrid& grid = Grid(gridType);
    const BuilderCellCoords cell = grid.GetGridCellCoords(*point);
    // The type is None even when cells are found: that is how OnSimpleTap tells the ground from a
    // structure.
    return {StructureType::None, grid.GetDirectCellCoords(cell, true, _movedSourceCoords),
            grid.GetFreeCellCoords(cell)};
}

std::optional<Vector3> BuilderController::GetScreenPointOnGround(Vector2 screenPosition) const {
    const Ray ray = _battleController->CameraSystemController->LocationCamera->ScreenRay(screenPosition);
    float distance = 0;
    // The ground is the plane at height 0, whatever stands on it.
    if (!Plane::Through({0, 0, 0}, {0, 1, 0}).Raycast(ray, distance)) return std::nullopt;
    return ray.At(distance);
}

// The selection.

void BuilderController::SelectStructure(BuilderCellCoords cellCoords, const BuilderGrid& grid) {
    // Comes before the lookup, so choosing an empty cell clears the selection.
    DeselectStructure();
    BuilderStructureControllerBase* structure = grid.GetBuilderStructure(cellCoords);
    if (!structure) return;
    // The draft has to go before the new buttons are shown: DestroyDraft hides the buttons, and
    // GetSelectionType would answer for the draft instead of this structure.
    DestroyDraft();
    _selectCoords = cellCoords;
    _selectedStructureController = structure;
    structure->Container->SelectorObject->SetActive(true);
    const bool isFurniture = GetSelectionType() == StructureType::Furniture;
    ShowButtons(*structure, isFurniture ? BuildButtons::ItemEdit : BuildButtons::BuildingEdit);
}

void BuilderController::DeselectStructure() {
    // Without a selection no StructureDeselected is raised, so repeated calls cost nothing.
    if (!_selectedStructureController) return;
    // The event goes out while the handle is still set, so its listeners can still ask for
    // SelectedStructure.
    HideButtons();
    _selectedStructureController->Container->SelectorObject->SetActive(false);
    _selectedStructureController = nullptr;
}

StructureType BuilderController::GetSelectionType() const {
    const auto& structure =
        _draftStructureController ? _draftStructureController : _selectedStructureController;
    return structure ? structure->StructureView().StructureType() : StructureType::None;
}

// Raises StructureSelected on every call, also for a structure that already has its buttons, so
// listeners have to cope with repeats.
void BuilderController::ShowButtons(BuilderStructureControllerBase& structure, BuildButtons type) {
    _battleController->BattleUiController->Container.FollowPointer->Follow(structure.Container->Transform(),
                                                                           true);
    StructureSelected.Raise(structure, type);
}

void BuilderController::HideButtons() {
    _battleController->BattleUiController->Container.FollowPointer->Stop();
    StructureDeselected.Raise();
}

// The draft.

void BuilderController::StartBuilding(const StructureView& structureView, bool firstTime) {
    DeselectStructure();
    BuilderGrid& grid = Grid(structureView.StructureType());
    OptionalCell start = _startCoords;
    if (firstTime) {
        const Vector2 screen = _battleController->CameraSystemController->LocationCamera->PixelSize();
        // The fractions become pixels here: a screen of 1920 by 1080 aims at (960, 648).
        const std::optional<Vector3> point = GetScreenPointOnGround(screen * ScreenCenter);
        start = point ? OptionalCell(grid.GetGridCellCoords(*point)) : std::nullopt;
    }
    const OptionalCell free =
        start ? grid.GetDraftCellCoords(structureView, *start, firstTime) : std::nullopt;
    // A first attempt that finds no cell also clears the start, so later calls do nothing until a
    // start cell is set again.
    if (firstTime) _startCoords = free;
    if (!free) return;
    _selectCoords = *free;
    // Only now, after a cell was found: a search that fails leaves the old draft standing.
    DestroyDraft();
    CreateDraft(structureView, *free);
}

void BuilderController::CreateDraft(const StructureView& structureView, BuilderCellCoords cellCoords) {
    BuilderStructureControllerBase* draft =
        InstantiateStructure(structureView, *BuilderContainer.DraftsTransform);
    if (!draft) return;
    // Stored before the move, which returns at once without a draft and takes the grid from the
    // draft's type.
    _draftStructureController = draft;
    draft->Container->MakeDraft();
    MoveDraft(cellCoords);
}

void BuilderController::MoveDraft(BuilderCellCoords cellCoords) {
    if (!HasDraft()) return;
    const BuilderGrid& grid = Grid(GetSelectionType());
    BuilderStructureContainer& container = *_draftStructureController->Container;
    const Vector3 position = grid.GetGridCellPosition(cellCoords);
    container.Transform()->SetPosition(position);
    // The angle of the cell and the structure's own add up: 90 from the cell and 180 from the
    // structure make 270.
    container.RotatorController->SetRotation(
        grid.GetGridCellRotation(cellCoords) + GetStructureRotation(container), true);
    SetFollowPosition(position);
    ChangeDraftAvailable();
}

// Repeats the check for the cell in _selectCoords and changes nothing in the model, as each call
// passes checkOnly. Furniture has two cases: with _movedSourceCoords set the draft is a piece
// being moved, otherwise a new one.
void BuilderController::ChangeDraftAvailable() {
    if (!HasDraft()) return;
    const StructureView& view = _draftStructureController->StructureView();
    BuilderStructureContainer& container = *_draftStructureController->Container;
    Building* unused = nullptr;
    auto buttons = BuildButtons::Build;
    if (view.StructureType() != StructureType::Furniture) {
        _isDraftAvailable = TryCompleteBuildingInModel(view, unused, true) == ECheckBuilding::OK;
    } else if (_movedSourceCoords) {
        buttons = BuildButtons::ItemMove;
        _isDraftAvailable = TryCompleteFurnitureTranslateInModel(view, container.RotationIndex, true);
    } else {
        buttons = BuildButtons::ItemPlace;
        _isDraftAvailable = TryCompleteFurnitureBuildingInModel(view, container.RotationIndex, unused,
                                                                true) == ECheckPlaceFurnitureState::OK;
    }
    container.SetMaterial(_isDraftAvailable ? container.DraftAvailableMaterial
                                            : container.DraftUnavailableMaterial);
    ShowButtons(*_draftStructureController, buttons);  // again: they show whether the draft can stand here
}

// _isDraftAvailable keeps its last answer, so it means something only while HasDraft is true.
void BuilderController::DestroyDraft() {
    if (!HasDraft()) return;
    HideButtons();
    // The handle is emptied before the object is destroyed, so HasDraft is already false for any
    // code that runs during the destruction.
    std::exchange(_draftStructureController, nullptr)->DestroyObject(false);
}

float BuilderController::GetStructureRotation(const BuilderStructureContainer& structureContainer) {
    // A negative index becomes a huge unsigned number and fails the range test like one that is
    // too large. With rotations 0, 90, 180 and 270, index 2 gives 180, while -1 and 4 give 0.
    const auto index = static_cast<size_t>(structureContainer.RotationIndex);
    return index < structureContainer.Rotations.size()
               ? static_cast<float>(structureContainer.Rotations[index])
               : 0;
}

}  // namespace game
