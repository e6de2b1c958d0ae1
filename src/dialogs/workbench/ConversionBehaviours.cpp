/*
 * Runs the workbench panel for one showing: it binds the cells, polls the workbench on a timer and
 * turns its state into progress, skip prices and a product preview. The base class holds the
 * common flow and calls OnUpdate after each poll and OnEnableCraft when work starts or stops; the
 * subclasses use these hooks to control the progress bar and the fuel gauge. Dispose undoes Init,
 * and both work through the one _subscriptions list that subclasses also add to.
 */
#include "dialogs/workbench/ConversionBehaviours.h"

#include "app/GameManager.h"
#include "app/services/AnalyticsManager.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/workbench/ConversionContainer.h"
#include "inventory/Inventories.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr double UpdatePeriod = 0.1;  // seconds

}  // namespace

ConversionBehaviourBase::ConversionBehaviourBase(GameManager& manager, game::InventoryViewModel& viewModel,
                                                 ConversionContainer& container, IWorkbench& workbench)
    : Manager(manager), InventoryViewModel(viewModel), Container(container), _workbench(workbench) {}

void ConversionBehaviourBase::Init() {
    // The cells are bound first because the subscriptions below take their events from the bound
    // Cell().
    Container.MaterialCell->Bind(Manager, InventoryViewModel, _workbench.InputInventories(), 0, 0);
    Container.ResultCell->Bind(Manager, InventoryViewModel, _workbench.OutputInventories(), 0, 0);
    Container.ConversionInfoController->Init(Manager, InventoryViewModel);

    _subscriptions.Add<&ConversionBehaviourBase::OnMaterialChenge>(Container.MaterialCell->Cell().StackAdded,
                                                                   this);
    _subscriptions.Add<&ConversionBehaviourBase::OnMaterialChenge>(
        Container.MaterialCell->Cell().StackRemoved, this);
    _subscriptions.Add<&ConversionBehaviourBase::OnResultChenge>(Container.ResultCell->Cell().StackAdded,
                                                                 this);
    _subscriptions.Add<&ConversionBehaviourBase::OnResultChenge>(Container.ResultCell->Cell().StackRemoved,
                                                                 this);
    // Draws the first state, since the events report only later changes. OnWorkingChanged reaches
    // the subclass's OnEnableCraft, which would not happen from the base constructor; this is why
    // the setup lives in Init.
    OnMaterialChenge();
    OnWorkingChanged();

    _subscriptions.Add<&ConversionBehaviourBase::OnSkipClick>(Container.SkipButton->Clicked, this);
    _subscriptions.Add<&ConversionBehaviourBase::OnSkipAllClick>(Container.SkipAllButton->Clicked, this);
    _subscriptions.Add<&ConversionBehaviourBase::OnWorkingChanged>(_workbench.Started, this);
    _subscriptions.Add<&ConversionBehaviourBase::OnWorkingChanged>(_workbench.Stoped, this);
    // The routine runs on the container, as the behaviour is no component itself.
    _updateRoutine = Container.StartRoutine(UpdateRoutine());
}

void ConversionBehaviourBase::Dispose() {
    _workbench.Detach();
    _subscriptions.Clear();
    // The container can outlive this behaviour, so a routine left running would call into a
    // destroyed object.
    _updateRoutine.Stop();
    Container.MaterialCell->Dispose();
    Container.ResultCell->Dispose();
    Container.ConversionInfoController->Dispose();
}

Routine ConversionBehaviourBase::UpdateRoutine() {
    while (true) {
        // Updating before drawing makes the widgets show the caught-up state, and waiting last
        // lets the first pass run without a delay.
        _workbench.Update();
        UpdateUi();
        co_await Seconds{UpdatePeriod};
    }
}

void ConversionBehaviourBase::UpdateUi() {
    Container.ProgressBar->SetFillAmount(static_cast<float>(_workbench.ClampProgress()));
    // The added 1 keeps a nearly finished period from showing nothing left: a remainder of 0.4 is
    // passed on as 1.4. Without progress the label is blank.
    Container.ProgressBarAmountLabel->SetText(
        _workbench.Progress() > 0 ? TextHelper::ParsTime(_workbench.InverseProgress() + 1) : "");
    Container.SkipAmountLabel->SetText(std::to_string(_workbench.SkipPriceAmount(Manager.Player())));
    Container.SkipAllAmountLabel->SetText(std::to_string(_workbench.SkipAllPriceAmount(Manager.Player())));
    OnUpdate();
}

// Turns the events, which carry no state, into the hook's argument by asking the workbench, so one
// handler serves both start and stop.
void ConversionBehaviourBase::OnWorkingChanged() { OnEnableCraft(_workbench.Working()); }

void ConversionBehaviourBase::OnEnableCraft(bool working) { Container.SkipButtonGo->SetActive(working); }

void ConversionBehaviourBase::OnMaterialChenge() {
    Container.MaterialLabel->SetEnabled(Container.MaterialCell->Cell().IsEmpty());
    // The preview depends on both cells, so a change of material refreshes it too.
    OnResultChenge();
}

void ConversionBehaviourBase::OnResultChenge() {
    Container.ConversionInfoController->UpdateResultInfo(Container.MaterialCell->Cell(),
                                                         Container.ResultCell->Cell(), _workbench);
}

void ConversionBehaviourBase::OnSkipClick() {
    Player* player = Manager.Player();
    // A player who cannot pay is sent to the money category of the shop, and nothing is skipped or
    // reported.
    if (!_workbench.CheckSkip(player)) {
        return Manager.ModelView.DialogsModel.Selection.SetItem(
            DialogParams{"shop", {{"category", std::string("money")}}});
    }
    // The price is reported before Skip runs, while it still describes the period being skipped.
    Manager.AnalyticsManager->SendWorkbench(_workbench.SkipPriceAmount(player),
                                            _workbench.Description().Id());
    _workbench.Skip(player);
}

void ConversionBehaviourBase::OnSkipAllClick() {
    if (_workbench.CheckSkipAll(Manager.Player())) {
        _workbench.SkipAll(Manager.Player());
    } else {
        Manager.ModelView.DialogsModel.Selection.SetItem(
            DialogParams{"shop", {{"category", std::string("money")}}});
    }
}

void ConversionRegularBehaviour::OnEnableCraft(bool working) {
    // The base call must stay, as it shows and hides the skip buttons.
    ConversionBehaviourBase::OnEnableCraft(working);
    Container.ProgressBarGo->SetActive(working);
}

ConversionFuelBehaviour::ConversionFuelBehaviour(GameManager& manager, game::InventoryViewModel& viewModel,
                                                 ConversionContainer& container, FuelWorkbench& workbench)
    : ConversionBehaviourBase(manager, viewModel, container, workbench), _fuelWorkbench(workbench) {}

void ConversionFuelBehaviour::Init() {
    // The fuel cell is set up before the base Init starts the polling routine, so the panel is
    // complete by the first pass.
    Container.FuelCell->Bind(Manager, InventoryViewModel, _fuelWorkbench.FuelInventories(), 0, 0);
    _subscriptions.Add<&ConversionFuelBehaviour::UpdateFuelLabel>(Container.FuelCell->Cell().StackAdded,
                                                                  this);
    _subscriptions.Add<&ConversionFuelBehaviour::UpdateFuelLabel>(Container.FuelCell->Cell().StackRemoved,
                                                                  this);
    UpdateFuelLabel();
    ConversionBehaviourBase::Init();
}

void ConversionFuelBehaviour::Dispose() {
    // The base goes first because it clears the shared subscriptions, including those on the fuel
    // cell, before that cell is released.
    ConversionBehaviourBase::Dispose();
    Container.FuelCell->Dispose();
}

void ConversionFuelBehaviour::OnUpdate() {
    const double fuel = _fuelWorkbench.Fuel();
    // Visibility follows progress instead of the working state, so a half-done period keeps its
    // bar when work stops.
    Container.ProgressBarGo->SetActive(_fuelWorkbench.Progress() > 0);
    // An empty tank gives 0 without dividing; 3 units of 12 fill a quarter of the gauge.
    Container.FuelBar->SetFillAmount(fuel > 0 ? static_cast<float>(fuel / _fuelWorkbench.FuelMax()) : 0);
}

void ConversionFuelBehaviour::UpdateFuelLabel() {
    Container.FuelLabel->SetEnabled(Container.FuelCell->Cell().IsEmpty());
}

}  // namespace game
