/*
 * Reads the handles of the global map's UI from its template and passes start-up and shutdown down
 * a tree of controllers. GlobalMapUiController is the root: its Init registers the overlay dialogs
 * with the dialogs model and initialises its children, among them GlobalMainUiController, which
 * does the same for the bars and buttons of the main panel. Read must fill both containers before
 * Init, because Init dereferences their handles. The root also hands notifications to the
 * notification controller.
 */
#include "globalmap/scene/ui/GlobalMapUiController.h"

#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/CurrencyController.h"
#include "app/hud/MenuButtons.h"
#include "app/hud/NotificationController.h"
#include "app/hud/TooltipController.h"
#include "dialogs/frame/InventoryUiController.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/GlobalMapController.h"
#include "globalmap/scene/ui/MapBars.h"
#include "globalmap/scene/ui/MapPointers.h"
#include "globalmap/scene/ui/TravelButtons.h"
#include "hud/menu/SaleButtonController.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"

namespace game {
// The strings are the template's field keys and must match it letter for letter; the member names
// may differ, as "craft" and CraftButtonContoller do.
void GlobalMainUiContainer::Read(Fields& fields) {
    fields.Need("craft", CraftButtonContoller);
    fields.Need("inventory", InventoryButtonContoller);
    fields.Need("settings", SettingsController);
    fields.Need("connection", ConnectionController);
    fields.Need("energy", EnergyController);
    fields.Need("fuel", FuelBarController);
    fields.Need("currency", CurrencyController);
    fields.Need("store", StoreButtonController);
    fields.Need("destination", DestinationInfoController);
    fields.Need("sales", SaleButtonsController);
}

void GlobalMainUiController::Init(GameManager& manager, GlobalMapController& mapController) {
    // The UI root is reached through the map controller, so its GlobalMapUiController must be set
    // and that container read before this runs.
    const GlobalMapUiContainer& ui = mapController.GlobalMapUiController->Container;
    Container.InventoryButtonContoller->Init(manager, mapController);
    Container.CraftButtonContoller->Init(manager, mapController);
    Container.SettingsController->Init(manager);
    Container.ConnectionController->Init(manager);
    Container.EnergyController->Init(manager);
    Container.FuelBarController->Init(manager);
    Container.CurrencyController->Init(manager);
    Container.StoreButtonController->Init(manager, mapController);
    // The camera drag and the tooltip belong to the root's container, not to this panel, so they
    // are passed on from there.
    Container.DestinationInfoController->Init(manager, *ui.MapCameraDrag);
    Container.SaleButtonsController->Init(manager, ui.TooltipController.Get());
}

// The root's Dispose calls this only after checking that its own Init has run.
void GlobalMainUiController::Dispose() {
    Container.InventoryButtonContoller->Dispose();
    Container.CraftButtonContoller->Dispose();
    Container.SettingsController->Dispose();
    Container.EnergyController->Dispose();
    Container.FuelBarController->Dispose();
    Container.CurrencyController->Dispose();
    Container.StoreButtonController->Dispose();
    Container.DestinationInfoController->Dispose();
    Container.SaleButtonsController->Dispose();
}

void GlobalMapUiContainer::Read(Fields& fields) {
    fields.Need("mapCamera", MapCamera);
    fields.Need("cameraRig", CameraSystemTransform);
    fields.Need("cameraDrag", MapCameraDrag);
    fields.Need("hudCanvas", HudCanvas);
    fields.Need("overlayCanvas", OverlayCanvas);
    fields.Need("mainCanvas", MainCanvas);
    fields.Need("pointsCanvas", UiPointsCanvas);
    fields.Need("notifications", NotificationController);
    fields.Need("overlayDialogs", OverlayDialogsController);
    // The panel is a controller with a container of its own, which its own Read fills; the keys
    // here cover the root alone.
    fields.Need("mainPanel", MainUiController);
    fields.Need("inventoryUi", InventoryUiController);
    fields.Need("tooltip", TooltipController);
    fields.Need("pointers", MapPointersController);
    fields.Need("speedUp", SpeedUpButtonController);
}

void GlobalMapUiController::Init(GameManager& manager, GlobalMapController& mapController) {
    _manager = &manager;
    // The model gets the overlay controller before the children are initialised, so a child that
    // asks the model for it during its own Init finds it.
    manager.ModelView.DialogsModel.SetOverlayDialogs(Container.OverlayDialogsController.Get());
    Container.OverlayDialogsController->Init(manager, &mapController);
    Container.NotificationController->Init(manager);
    Container.MainUiController->Init(manager, mapController);
    Container.InventoryUiController->Init(manager, mapController);
    // Takes the whole container instead of single handles, so a change to the container's members
    // can affect it.
    Container.MapPointersController->Init(manager, Container);
    Container.SpeedUpButtonController->Init(manager, *Container.MainCanvas, *Container.MapCamera);
}

void GlobalMapUiController::Dispose() {
    // Without a manager Init never ran, so there is nothing to undo.
    if (!_manager) return;
    Container.MapPointersController->Dispose();
    Container.NotificationController->Dispose();
    Container.MainUiController->Dispose();
    Container.InventoryUiController->Dispose();
    Container.SpeedUpButtonController->Dispose();
    // The model lets go of the overlay controller before that controller is disposed, so it never
    // refers to a disposed one. The other children are disposed earlier, while the registration
    // still stands.
    _manager->ModelView.DialogsModel.ClearOverlayDialogs();
    Container.OverlayDialogsController->Dispose();
}

Canvas* GlobalMapUiController::MainCanvas() const { return Container.MainCanvas.Get(); }
TooltipController* GlobalMapUiController::Tooltip() const { return Container.TooltipController.Get(); }
// A reference spares the caller a null check, but is valid only once Read has filled the handle.
// MainCanvas and Tooltip return pointers, as the interface demands.
Camera& GlobalMapUiController::MapCamera() const { return *Container.MapCamera; }
MapPointersController& GlobalMapUiController::MapPointers() const { return *Container.MapPointersController; }

void GlobalMapUiController::FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) {
    Notify(text, type, isLimited);
}

void GlobalMapUiController::Notify(const std::string& text, NotifyHudType type, bool isLimited) {
    Container.NotificationController->Notify(text, type, isLimited);
}

}  // namespace game
