/*
 * Fills one vehicle panel for the vehicle passed at opening and keeps it in step with the tank,
 * the cells and the inventories. Button handlers are bound once in OnInit, while OnOpen binds the
 * cells and the model events for a single showing and OnClose releases the cells. The model events
 * lead to small refresh methods that recompute their widgets from the current state, so repeated
 * calls do no harm. The refresh methods and the click handlers read _vehicle without a null check,
 * so OnOpen must have set it first.
 */
#include "dialogs/vehicle/TransportDialog.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "battle/BattleController.h"
#include "design/References.h"
#include "dialogs/common/PaintCellContainer.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventorySlotsController.h"
#include "inventory/Inventories.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "rules/resources/LimitedResource.h"
#include "transport/PaintPatternModel.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModel.h"
#include "transport/TransportViews.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void TransportPanelContainer::Read(Fields& fields) {
    Root = Object();
    fields.Need("titleIcon", TitleIcon);
    fields.Need("titleLabel", TitleLabel);
    fields.Need("paintwork", Paintwork);
    fields.Need("patternCell", PatternCell);
    fields.Need("paintPanel", PaintPanelGo);
    fields.Need("paintTip", PaintTipGo);
    fields.Need("paintList", PaintList);
    fields.Need("currentPaint", CurrentPaintLabel);
    fields.Need("paintButton", PaintButton);
    fields.Need("fuelCell", FuelCell);
    fields.Need("fuelBar", FuelBarIcon);
    fields.Need("fuelGauge", FuelBarTransform);
    fields.Need("minFuelMark", MinFuelTransform);
    fields.Need("pourOnButton", PourOnButton);
    fields.Need("pourOffButton", PourOffButton);
    fields.Need("fuelNotice", FuelNotice);
    fields.Need("cargo", TransportInventory);
    fields.Need("tip", Tip);
    fields.Need("driveButton", DriveButton);
}

// The cast to a reference throws std::bad_cast when the scene is not a battle, so this dialog can
// only serve battle scenes.
BattleController& TransportDialog::Battle() const { return dynamic_cast<BattleController&>(Scene()); }

const TransportView& TransportDialog::View() const {
    return Manager().References().TransportViews()[_vehicle->Description().Id()];
}

void TransportDialog::OnInit() {
    SetDialogId("transport");
    _whileAlive.Add<&TransportDialog::OnDriveClick>(Container().DriveButton.Button->Clicked, this);
    // Both pour buttons share a handler that is not told which one was pressed; the direction has
    // to follow from the vehicle's own state.
    _whileAlive.Add<&TransportDialog::UseFuel>(Container().PourOnButton.Button->Clicked, this);
    _whileAlive.Add<&TransportDialog::UseFuel>(Container().PourOffButton.Button->Clicked, this);
    _whileAlive.Add<&TransportDialog::OnPaitClick>(Container().PaintButton.Button->Clicked, this);
}

void TransportDialog::OnOpen() {
    _vehicle = GetParam<TransportModel*>("transport_model", nullptr);
    // The check stands before the first use of View(), which dereferences _vehicle.
    if (!_vehicle) throw std::invalid_argument("the vehicle dialog needs \"transport_model\"");
    isSelfVehicle = GetParam<bool>("is_self", false);
    Container().TitleLabel->SetText(TextHelper::Translate(View().Name()));
    ShowSprite(Manager(), *Container().TitleIcon, View().TitleIcon());
    // A wreck disappears with its event, and would take stencil and paint along.
    Container().Paintwork->SetActive(isSelfVehicle);

    Inventories& slots = _vehicle->Slots();
    Container().PatternCell->Bind(Manager(), ViewModel(), slots, 0, TransportModel::PatternCellIndex);
    Container().FuelCell->Bind(Manager(), ViewModel(), slots, 0, TransportModel::FuelCellIndex);
    Container().TransportInventory->Init(Manager(), _vehicle->Inventories(), ViewModel());

    // The player's inventories and the vehicle's slots affect both the pour buttons and the
    // pattern cell, because paint is checked against what the player has. The cargo affects only
    // the pour buttons, and the fuel amount only the gauge, the tip and the drive button.
    _whileShown.Add<&TransportDialog::UpdateFuelInfo>(_vehicle->Fuel().Changed, this);
    _whileShown.Add<&TransportDialog::SetupFuelButtons>(_vehicle->Inventories().InventoryChanged, this);
    for (Inventories* inventories : {&slots, &Character().Inventories()}) {
        _whileShown.Add<&TransportDialog::SetupFuelButtons>(inventories->InventoryChanged, this);
        _whileShown.Add<&TransportDialog::UpdatePatternCell>(inventories->InventoryChanged, this);
    }
    // The events report later changes only, so the first state is drawn by hand.
    UpdateFuelInfo();
    PlaceMinFuelMark();
    SetupFuelButtons();
    UpdatePatternCell();
}

// Releases the three widgets that OnOpen bound, so that the next opening can bind them to another
// vehicle.
void TransportDialog::OnClose() {
    Container().PatternCell->Dispose();
    Container().FuelCell->Dispose();
    Container().TransportInventory->Dispose();
}

void TransportDialog::PlaceMinFuelMark() {
    RectTransform& mark = *Container().MinFuelTransform;
    // The mark sits at the same fraction of the bar as the minimum has of the full tank: a minimum
    // of 25 out of 100 on a bar 200 wide gives x = 50. It is placed once per opening, so a minimum
    // or maximum that changes during a showing would not move it.
    const auto fraction = static_cast<float>(_vehicle->FuelMin() / _vehicle->Fuel().Maximum());
    mark.Object()->SetActive(Battle().IsHome());
    mark.SetAnchoredPosition({fraction * Container().FuelBarTransform->Size().x, mark.AnchoredPosition().y});
}

// Someone else's vehicle never enables the drive button. One's own needs AvailableRide at home,
// while elsewhere the button stays enabled whatever the tank holds.
void TransportDialog::UpdateFuelInfo() {
    LimitedResource& fuel = _vehicle->Fuel();
    Container().FuelBarIcon->SetFillAmount(static_cast<float>(fuel.Amount() / fuel.Maximum()));
    if (_vehicle->CanDrain()) {
        Container().Tip->SetTerm(isSelfVehicle ? "ui_vehicle_fuel_tip" : "ui_vehicle_wreck_tip");
    } else {
        Container().Tip->SetTerm(isSelfVehicle ? "ui_vehicle_fuel_low_tip" : "ui_vehicle_wreck_empty_tip");
    }
    // Away from home an empty tank must not strand the player: the vehicle is pushed.
    Container().DriveButton.ChangeInteractable(isSelfVehicle &&
                                               (_vehicle->AvailableRide() || !Battle().IsHome()));
}

void TransportDialog::SetupFuelButtons() {
    const IInventoryStack* stack = Container().FuelCell->Cell().Stack();
    // The item picks the visible button: an empty bottle shows the draining one, any other item
    // the filling one. With no item, one's own vehicle shows filling and a wreck shows draining,
    // but the button is disabled because isAvailable needs a stack.
    const bool fills = stack ? stack->Id() != "empty_bottle" : isSelfVehicle;
    const bool isAvailable = stack && _vehicle->CheckAvailableToFuel(*Manager().Player());
    Container().PourOnButton.Root->SetActive(fills);
    Container().PourOffButton.Root->SetActive(!fills);
    Container().PourOnButton.ChangeInteractable(isAvailable);
    Container().PourOffButton.ChangeInteractable(isAvailable);

    // The notice is for a fuel item that cannot be used now; an empty cell gives no reason to
    // complain.
    const bool isRefused = _vehicle->HasFuelItem() && !isAvailable;
    Container().FuelNotice->Object()->SetActive(isRefused);
    if (!isRefused) return;
    // If the tank itself passes its check, the refusal is put down to a full inventory. Otherwise
    // the direction tells whether the tank is too full to fill or too low to drain.
    Container().FuelNotice->SetTerm(_vehicle->CheckTank() ? "ui_notify_inventory_is_full"
                                    : fills               ? "ui_vehicle_tank_full"
                                                          : "ui_vehicle_tank_low");
}

void TransportDialog::UseFuel() {
    PlayClickSound(Manager());
    _vehicle->UseFuel(*Manager().Player());
    // The fuel event refreshes only the gauge side, so the pour buttons are brought up to date
    // here.
    SetupFuelButtons();
}

void TransportDialog::UpdatePatternCell() {
    const bool hasPattern = !Container().PatternCell->Cell().IsEmpty();
    Container().PaintPanelGo->SetActive(hasPattern);
    Container().PaintTipGo->SetActive(!hasPattern);
    // ChekPattern dereferences the stack in the cell, so it may be called only when the cell holds
    // one.
    if (hasPattern) Container().PaintButton.ChangeInteractable(ChekPattern());
}

bool TransportDialog::ChekPattern() {
    const std::string& patternId = Container().PatternCell->Cell().Stack()->Id();
    const bool isOther = patternId != _vehicle->PaintPattern();
    Container().PaintList->SetActive(isOther);
    Container().CurrentPaintLabel->SetEnabled(!isOther);
    // For the pattern already worn the paint list stays hidden and its label shows instead;
    // returning false disables the paint button.
    if (!isOther) return false;
    PaintCellContainer::ShowPaints(Manager(), *Container().PaintList,
                                   View().PaintPatternViews()[patternId].Paints());
    return _vehicle->PaintPatterns()[patternId].Check(*Manager().Player());
}

void TransportDialog::OnPaitClick() {
    Manager().SoundManager->PlaySound("sounds_other_paint_spray");
    IInventoryStack& pattern = *Container().PatternCell->Cell().Stack();
    _vehicle->PaintPatterns()[pattern.Id()].Buy(*Manager().Player(), _vehicle->Slots(), pattern);
    // If the purchase made this pattern the worn one, the refresh swaps the paint list for the
    // current paint label.
    UpdatePatternCell();
}

void TransportDialog::OnDriveClick() {
    // An empty tank skips both the engine sound and Ride, yet the player still leaves. With fuel,
    // Ride is called at home only; elsewhere the sound plays and the character leaves without it.
    if (_vehicle->Fuel().Amount() > 0) {
        Manager().SoundManager->PlaySound("sounds_other_chopper_start");
        if (Battle().IsHome()) _vehicle->Ride();
    }
    Dialogs().HideDialog();
    Battle().PlayerCharacterLeaveLocation();
}

}  // namespace game
