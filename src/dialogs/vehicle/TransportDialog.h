#pragma once

#include "dialogs/frame/InventoryDialog.h"

namespace platform {
class LocalizedLabel;
class RectTransform;
}  // namespace platform

namespace game {

class BattleController;
class InventoryCellController;
class TransportModel;
class TransportView;

/// The parts of the vehicle panel (template "inventory/VehiclePanel").
class TransportPanelContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> Root;
    Handle<Image> TitleIcon;
    Handle<Label> TitleLabel;

    Handle<SceneObject> Paintwork;  ///< the row of the next six
    Handle<InventoryCellController> PatternCell;
    Handle<SceneObject> PaintPanelGo;  ///< while a pattern lies in its cell
    Handle<SceneObject> PaintTipGo;    ///< while none does
    Handle<SceneObject> PaintList;     ///< the parent of the paint cells
    Handle<Label> CurrentPaintLabel;   ///< in its place for the pattern that the vehicle wears
    ButtonContainer PaintButton;

    Handle<InventoryCellController> FuelCell;
    Handle<Image> FuelBarIcon;
    Handle<RectTransform> FuelBarTransform, MinFuelTransform;
    ButtonContainer PourOnButton, PourOffButton;  ///< fill and drain the tank
    Handle<LocalizedLabel> FuelNotice;            ///< why neither can be done

    Handle<InventorySlotsController> TransportInventory;  ///< the cargo
    Handle<LocalizedLabel> Tip;                           ///< beside the drive button
    ButtonContainer DriveButton;
};

/// The dialog "transport": a vehicle's tank, paint and cargo, and the button that rides off to the map.
/// Parameters: "transport_model" (TransportModel*) and "is_self" (bool; only one's own can be ridden).
class TransportDialog final : public InventoryDialog {
 private:
    void OnInit() override;
    SceneObject& Panel() const override { return *Container().Root; }
    void OnOpen() override;
    void OnClose() override;

    const TransportPanelContainer& Container() const { return *Ui().TransportContainer; }
    BattleController& Battle() const;
    const TransportView& View() const;

    void PlaceMinFuelMark();
    void UpdateFuelInfo();
    void SetupFuelButtons();
    void UseFuel();

    void UpdatePatternCell();
    /// Check pattern: shows the paints that it needs and returns whether the player can pay. The vehicle's
    /// own pattern needs none and cannot be bought again.
    bool ChekPattern();
    /// The paint button.
    void OnPaitClick();

    void OnDriveClick();

    TransportModel* _vehicle = nullptr;
    bool isSelfVehicle = false;
};

}  // namespace game
