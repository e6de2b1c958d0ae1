/*
 * Declares the UI root of the global map and its main panel, each a controller with a public
 * container of handles. Read fills a container from template fields, Init wires the controllers
 * found there to the game, and Dispose undoes that, so the calls must come in this order. The
 * root's container holds the main panel's controller, which in turn looks up the root's container
 * for the camera drag and the tooltip.
 */
#pragma once

#include "app/scenes/IUiController.h"
#include "ui/ControllerBase.h"

namespace platform {
class Camera;
}

namespace game {

// Names are enough for the handles and references below; the .cpp includes the full headers
// because it calls into these classes.
class CameraDrag;
class ConnectionController;
class CraftButtonController;
class CurrencyController;
class DestinationInfoController;
class EnergyController;
class FuelBarController;
class GameManager;
class GlobalMapController;
class GlobalOverlayDialogsController;
class InventoryButtonController;
class InventoryUiController;
class MapPointersController;
class NotificationController;
class SettingsController;
class SpeedUpButtonController;
class SaleButtonsController;
class StoreButtonController;

struct GlobalMainUiContainer {
    void Read(Fields& fields);

    Handle<CraftButtonController> CraftButtonContoller;
    Handle<InventoryButtonController> InventoryButtonContoller;
    // The member has the same name as its type, so the type needs the game:: prefix: inside the
    // struct the plain name would mean the member. The two handles above differ from their types
    // in spelling and do without it.
    Handle<game::SettingsController> SettingsController;
    Handle<game::ConnectionController> ConnectionController;
    Handle<game::EnergyController> EnergyController;
    Handle<game::FuelBarController> FuelBarController;
    Handle<game::CurrencyController> CurrencyController;
    Handle<game::StoreButtonController> StoreButtonController;
    Handle<game::SaleButtonsController> SaleButtonsController;
    Handle<game::DestinationInfoController> DestinationInfoController;
};

/// The bars and buttons at the edges of the map. Template: "map/hud/MainPanel".
class GlobalMainUiController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, GlobalMapController& mapController);
    void Dispose() override;

    // Public, but empty until Read has run; Init and Dispose both go through it.
    GlobalMainUiContainer Container;
};

struct GlobalMapUiContainer {
    void Read(Fields& fields);

    Handle<Camera> MapCamera;
    Handle<SceneObject> CameraSystemTransform;  ///< the camera rig
    Handle<CameraDrag> MapCameraDrag;
    Handle<Canvas> HudCanvas, OverlayCanvas;
    Handle<Canvas> MainCanvas;      ///< also its own scaler
    Handle<Canvas> UiPointsCanvas;  ///< nested in MainCanvas, so that both have one scale
    Handle<game::NotificationController> NotificationController;
    Handle<GlobalOverlayDialogsController> OverlayDialogsController;
    // Initialised and disposed by the root along with its other children, not by the map
    // controller directly.
    Handle<GlobalMainUiController> MainUiController;
    Handle<game::InventoryUiController> InventoryUiController;
    Handle<game::TooltipController> TooltipController;
    Handle<game::MapPointersController> MapPointersController;
    Handle<game::SpeedUpButtonController> SpeedUpButtonController;
};

/// The UI root of the global map, initialised and disposed by GlobalMapController.
class GlobalMapUiController final : public ControllerBase, public IUiController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, GlobalMapController& mapController);
    void Dispose() override;

    // Has no effect here: a caller that switches the UI off through the interface leaves the map's
    // UI as it is.
    void EnableUi(bool) override {}
    // Callers that hold an IUiController must expect null, because the map supplies no such
    // controller.
    DamageVignetController* DamageVignet() const override { return nullptr; }
    Canvas* MainCanvas() const override;
    TooltipController* Tooltip() const override;
    /// The map has no character to follow: the same as Notify.
    void FollowNotify(const std::string& text, NotifyHudType type, bool isLimited) override;
    void Notify(const std::string& text, NotifyHudType type, bool isLimited) override;

    Camera& MapCamera() const;
    MapPointersController& MapPointers() const;

    // Public because GlobalMainUiController::Init takes handles from it through the map
    // controller.
    GlobalMapUiContainer Container;

 private:
    // Null until Init; Dispose uses it to tell whether there is anything to undo.
    GameManager* _manager = nullptr;
};

}  // namespace game
