/*
 * Floats a row of context buttons over a structure, with a line of text above them. Init
 * subscribes to the builder's select and deselect events and hands one view model to the buttons;
 * Show then places the panel and passes the structure on through ButtonsState. Text takes a
 * detour: Show and Hide put a term into the view model, and its event brings control to
 * OnTooltipShow, which fills or hides the line.
 */
#include "builder/ui/BuildButtonsController.h"

#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/ui/BuildButtons.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/elements/Label.h"
#include "ui/follow/Followers.h"

namespace game {

void BuilderTooltipController::Read(Fields& fields) {
    fields.Need("label", TooltipLabel);
    fields.Need("hintColor", _hintColor);
    fields.Need("refusalColor", _refusalColor);
}

void BuilderTooltipController::Show(std::string_view text, bool isRefusal) {
    TooltipLabel->SetText(text);
    // Set on each call, because hints and refusals share the label and it would keep the colour of
    // the previous text.
    TooltipLabel->SetColor(isRefusal ? _refusalColor : _hintColor);
    Object()->SetActive(true);
}

void BuilderTooltipController::Hide() { Object()->SetActive(false); }

void BuildButtonsContainer::Read(Fields& fields) {
    fields.Need("root", RootGo);
    fields.Need("follow", FollowUi);
    fields.Need("tooltip", Tooltip);
    fields.Need("buttons", Buttons);
}

void BuildButtonsController::Init(GameManager& manager, BattleController& battleController) {
    BuilderController& builder = BuilderController::Of(battleController);
    _builder = &builder;
    for (const auto& button : Container.Buttons) button->Init(manager, builder, _viewModel);
    _subscriptions.Add<&BuildButtonsController::Show>(builder.StructureSelected, this);
    _subscriptions.Add<&BuildButtonsController::Hide>(builder.StructureDeselected, this);
    const BattleUiContainer& ui = battleController.BattleUiController->Container;
    Container.FollowUi->Init(*ui.MainCanvas, *ui.MainCamera);
    _subscriptions.Add<&BuildButtonsController::Hide>(_viewModel.OnHide, this);
    _subscriptions.Add<&BuildButtonsController::OnTooltipShow>(_viewModel.Tooltip.Selected, this);
}

void BuildButtonsController::Dispose() {
    for (const auto& button : Container.Buttons) button->Dispose();
    _subscriptions.Clear();
}

void BuildButtonsController::Show(BuilderStructureControllerBase& item, BuildButtons type) {
    Container.RootGo->SetActive(true);
    Container.FollowUi->Follow(item.Container->Transform());
    if (type == BuildButtons::BuildingEdit) {
        // An edited building names a requirement only when the floor holds it back, and then that
        // of the next view, not the present one.
        if (_builder->NeedsBetterFloor())
            _viewModel.Tooltip.SetItem({item.GetNextStructureView()->RequirementString()});
    } else if (type == BuildButtons::ItemPlace) {
        _viewModel.Tooltip.SetItem({_builder->PlacementHint(item.StructureView())});
    } else if (type != BuildButtons::ItemEdit) {
        _viewModel.Tooltip.SetItem({item.StructureView().RequirementString()});
    }
    // Comes last, so listeners run with the panel active, and a term they set is not overwritten
    // by the hint above.
    _viewModel.ButtonsState.SetItem({type, &item});
}

void BuildButtonsController::Hide() {
    Container.RootGo->SetActive(false);
    Container.FollowUi->Stop();
    // Show sets no term for ItemEdit, nor for BuildingEdit on a sufficient floor, so an old line
    // would reappear there if it were not cleared here.
    _viewModel.Tooltip.SetItem({});
}

void BuildButtonsController::OnTooltipShow() {
    const auto& [term, isRefusal] = _viewModel.Tooltip.Item();
    term.empty() ? Container.Tooltip->Hide()
                 : Container.Tooltip->Show(Localisation::Instance().Translate(term), isRefusal);
}

}  // namespace game
