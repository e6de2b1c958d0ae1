/*
 * Turns clicks on the build panel's context buttons into building, placing, moving, upgrading and
 * removing structures. Init must run first, since it stores the shared pointers and subscribes the
 * button to its click and to selection changes. Each selection then decides whether the button is
 * shown, and handlers read the current state and structure from the view model. Most actions first
 * try the change in the model and touch the scene only if that succeeds; a refusal usually ends in
 * a tooltip.
 */
#include "builder/ui/BuildButtons.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "builder/model/GradeableBuilding.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/ui/BuilderUiController.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr const char* NotEnoughMaterials = "build_button_not_enough_materials";
constexpr const char* BlockStr = "ui_destroy_build_button_block";

// Null also for a structure without a building, since dynamic_cast passes a null pointer through,
// and for a building that has no grades.
const GradeDescription* NextGrade(const BuilderStructureControllerBase& structure) {
    const auto* building = dynamic_cast<const GradeableBuilding*>(structure.Building());
    return building ? building->NextGradeDescription() : nullptr;
}

}  // namespace

// The three objects are not owned and must outlive the button. Its object must have a Button
// component, as the result of Find is used unchecked.
void BuildButtonControllerBase::Init(GameManager& manager, BuilderController& builderController,
                                     BuildButtonsViewModel& viewModel) {
    _manager = &manager;
    _builder = &builderController;
    _viewModel = &viewModel;
    _subscriptions.Add<&BuildButtonControllerBase::ButtonClick>(Object()->Find<Button>()->Clicked, this);
    _subscriptions.Add<&BuildButtonControllerBase::OnButtonsSelected>(viewModel.ButtonsState.Selected, this);
}

void BuildButtonControllerBase::UpdateState() {
    // The state is tested first, so Check runs only in the button's own states and may rely on
    // there being a structure.
    const bool shown = std::ranges::count(CompareStates, State()) > 0 && Check();
    Object()->SetActive(shown);
    // Runs at each selection that shows the button, not only the first, so OnAttach must set
    // everything anew.
    if (shown) OnAttach();
}

void BuildButtonControllerBase::ButtonClick() {
    // A second finger may release this button in the frame in which another one has dismissed the panel.
    if (Object()->IsActiveInHierarchy()) OnButtonClick();
}

BuilderStructureControllerBase& BuildButtonControllerBase::Structure() const {
    // Valid only while the selected item carries a structure; the pointer is not checked.
    return *_viewModel->ButtonsState.Item().StructureController;
}

void BuildButtonControllerBase::Refuse(const std::string& term) {
    ShowTooltip(term);
    PlayClick();
}

void BuildButtonControllerBase::PlayClick() const { PlayClickSound(*_manager); }

void BuildButtonControllerBase::PlayRandomSound(const std::vector<std::string>& sounds) const {
    // There is nothing to pick from an empty list, so such a structure stays silent.
    if (sounds.empty()) return;
    _manager->SoundManager->PlaySound(Random::Shared().Pick(sounds));
}

void BuildButtonControllerBase::ResetPanel(std::string_view reason) const {
    _builder->BattleController().BattleUiController->Container.BuilderUiController->Reset(reason);
}

void OkBuildButton::OnAttach() {
    constexpr float RefusedAlpha = 0.5f;
    Object()->Find<Group>()->SetAlpha(_builder->IsDraftAvailable() ? 1 : RefusedAlpha);
}

void OkBuildButton::OnButtonClick() {
    // Both values are read before any call on the builder, since those calls may replace the
    // structure they come from.
    const StructureView& view = Structure().StructureView();
    const int rotationIndex = Structure().Container->RotationIndex;
    switch (State()) {
        case BuildButtons::Build:
            return Build(view);
        case BuildButtons::ItemPlace:
            return Place(view, rotationIndex);
        case BuildButtons::ItemMove:
            return Move(view, rotationIndex);
        default:
            return;
    }
}

void OkBuildButton::Build(const StructureView& view) {
    Building* building = nullptr;
    switch (_builder->TryCompleteBuildingInModel(view, building, false)) {
        case ECheckBuilding::ERROR_PRICE:
            return Refuse(NotEnoughMaterials);
        case ECheckBuilding::ERROR_REQUIREMENT:
        case ECheckBuilding::ERROR:  // something of the location is in the way
            return Refuse(view.RequirementString());
        case ECheckBuilding::OK:
            break;
    }
    // The model has accepted the building and filled in the pointer, so the scene can now follow.
    _builder->CompleteBuilding(*building, view, 0, true);
    PlayRandomSound(view.BuildSound());
    // The cast is unchecked: whatever is built in this state must be a GradeableBuilding.
    const GradeDescription& grade = static_cast<GradeableBuilding&>(*building).CurrentGradeDescription();
    const bool canPay = grade.Price().Check(_manager->Player());
    // After a success the next draft of the same view begins at once, provided the player can pay
    // the same price again.
    if (canPay) _builder->StartBuilding(view, false);
    // Without a draft the panel is cleared with a reason. If the player could pay, StartBuilding
    // itself left no draft, so the requirement is named; otherwise it is the materials.
    if (!_builder->HasDraft()) ResetPanel(canPay ? view.RequirementString() : NotEnoughMaterials);
}

void OkBuildButton::Place(const StructureView& view, int rotationIndex) {
    using enum ECheckPlaceFurnitureState;
    Building* building = nullptr;
    if (_builder->TryCompleteFurnitureBuildingInModel(view, rotationIndex, building, false) != OK)
        return Refuse(_builder->PlacementHint(view));
    _builder->CompleteBuilding(*building, view, rotationIndex, true);
    // Only a lack of means ends the series. Any other result, even a refusal at this spot, starts
    // another draft of the same view. The new attempt reuses the pointer, so it must follow
    // CompleteBuilding.
    if (_builder->TryCompleteFurnitureBuildingInModel(view, rotationIndex, building, true) != ERROR_PRICE) {
        _builder->StartBuilding(view, false);
    }
    PlayRandomSound(view.BuildSound());
}

void OkBuildButton::Move(const StructureView& view, int rotationIndex) {
    // A refusal returns before CompleteMoving, so the move goes on and the player can try another
    // spot.
    if (!_builder->TryCompleteFurnitureTranslateInModel(view, rotationIndex, false))
        return Refuse(view.RequirementString());
    _builder->CompleteMoving();
    PlayRandomSound(view.BuildSound());
}

void CancelBuildButton::OnButtonClick() {
    PlayClick();
    // Cancelling a move leaves the panel's selection alone, whereas cancelling a draft also clears
    // it.
    if (State() == BuildButtons::ItemMove) return _builder->CancelMoving();
    _builder->CancelBuilding();
    ResetPanel();
}

void RotateBuildButton::OnButtonClick() {
    PlayClick();
    _builder->RotateBuilding();
    // A piece that already stands has no later confirmation, so its rotation is passed on here,
    // read after the turn. For a draft or a move OkBuildButton reads the index when it is
    // confirmed.
    if (State() == BuildButtons::ItemEdit) _builder->RotateFurniture(Structure().Container->RotationIndex);
}

void ReplaceBuildButton::OnButtonClick() {
    PlayClick();
    _builder->PrepareMoving();
}

void PickUpBuildButton::OnButtonClick() {
    using enum ECheckRemoveFurnitureState;
    PlayClick();
    switch (_builder->TryCompleteFurnitureRemoveInModel(false)) {
        case ERROR_NO_INVENTORY_PLACE:
            return ShowTooltip("ui_notify_inventory_is_full");
        case ERROR_NOT_PICKABLE:
            return ShowTooltip("builder_notify_not_pickable");
        case ERROR_SOMETHING_INSIDE:
            return ShowTooltip("builder_notify_not_empty");
        // With no fitting furniture there is nothing to tell the player, so only the click is
        // heard.
        case ERROR_NO_FURNITURE:
        case ERROR_WRONG_FURNITURE:
            return;
        case OK:
            break;
    }
    // Must precede DestroyBuilding, because Structure() reads the selection which that call may
    // replace.
    PlayRandomSound(Structure().StructureView().DestroySound());
    _builder->DestroyBuilding(false);
    ResetPanel();
}

void DestroyBuildButton::Dispose() {
    // The dialog can outlive this button and must not call it once it is disposed.
    _dialogSubscription.Clear();
    BuildButtonControllerBase::Dispose();
}

// Used twice for one removal: with checkOnly before the question and without it after the answer.
// Any result but OK gives the same tooltip.
bool DestroyBuildButton::TryDestroy(bool checkOnly) {
    const StructureType type = Structure().StructureView().StructureType();
    if (_builder->TryDestroyBuildingInModel(type, checkOnly) == ECheckBuilding::OK) return true;
    ShowTooltip(BlockStr);
    return false;
}

void DestroyBuildButton::OnButtonClick() {
    PlayClick();
    if (!TryDestroy(true)) return;
    ConfirmDeleteDialog& dialog = *_manager->ModelView.DialogsModel.OverlayDialogs()->ConfirmDeleteDialog;
    // Remembers which structure the question is about, so that the answer cannot hit another one.
    _askedAbout = &Structure();
    // Drops the subscription of an earlier question; otherwise one answer would be handled twice.
    _dialogSubscription.Clear();
    _dialogSubscription.Add<&DestroyBuildButton::OnClose>(dialog.OnClose, this);
    dialog.Ask(_builder->CarriesWalls() ? "ui_confirm_delete_floor_text" : dialog.DefaultText);
}

void DestroyBuildButton::OnClose(bool confirmed) {
    _dialogSubscription.Clear();
    // Death or a need may have ended build mode behind the dialog.
    const bool isStillSelected = _askedAbout && _askedAbout.Get() == _builder->SelectedStructure();
    // The order matters: TryDestroy(false) changes the model, so it may run only after a yes and
    // only while the same structure is selected.
    if (!confirmed || !isStillSelected || !TryDestroy(false)) return;
    PlayRandomSound(Structure().StructureView().DestroySound());
    _builder->DestroyBuilding(true);
    ResetPanel();
}

void UpgradeBuildButton::Read(Fields& fields) {
    fields.Need("icon", Icon);
    fields.Need("activeColor", ActiveColor);
    fields.Need("inactiveColor", InActiveColor);
    fields.Need("priceItems", PriceItems);
}

// Hides the button at the highest grade. OnAttach depends on this, as it dereferences the next
// grade unchecked.
bool UpgradeBuildButton::Check() const { return NextGrade(Structure()) != nullptr; }

void UpgradeBuildButton::OnAttach() {
    constexpr Color InavailableColor{228 / 255.0f, 67 / 255.0f, 51 / 255.0f, 1};
    const StructureType type = Structure().StructureView().StructureType();
    // The icon only changes colour when an upgrade is refused; the button stays clickable so that
    // a press can give the reason.
    Icon->SetColor(_builder->TryUpgradeBuildingInModel(type, true) == ECheckBuilding::OK ? ActiveColor
                                                                                         : InActiveColor);
    for (size_t i = 0; i < PriceItems.size(); ++i)
        PriceItems[i]->Show(*_manager, *NextGrade(Structure()), i, InavailableColor);
}

void UpgradeBuildButton::OnButtonClick() {
    // This view belongs to the grade before the upgrade and also supplies the sound at the end,
    // when Structure() would already give the new object.
    const StructureView& view = Structure().StructureView();
    switch (_builder->TryUpgradeBuildingInModel(view.StructureType(), false)) {
        case ECheckBuilding::OK:
            break;
        case ECheckBuilding::ERROR_REQUIREMENT:
            // The requirement is that of the next grade, so its text comes from the next view and
            // not from the current one.
            return Refuse(Structure().GetNextStructureView()->RequirementString());
        default:
            return Refuse(NotEnoughMaterials);
    }
    _builder->UpgradeBuilding();  // selects the new object, which refreshes this button
    PlayRandomSound(view.UpgradeSound());
}

}  // namespace game
