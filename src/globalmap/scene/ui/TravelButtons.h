#pragma once

#include "globalmap/scene/ui/EnergyRefillOffer.h"
#include "ui/ControllerBase.h"

#include <optional>

namespace platform {
class Button;
class Camera;
class Canvas;
class Label;
}  // namespace platform

namespace game {

class CameraDrag;
class FollowPoint;
class GlobalMapController;
class GlobalMapMovement;
class RecoveryResource;

struct GoInButtonContainer {
    Handle<SceneObject> Root;
    Handle<Button> ActionButton;
};

/// The button beside the standing player's marker that enters the location.
class GoInButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, GlobalMapController& sceneController);

    GoInButtonContainer Container;

 private:
    void UpdateView();
    void OnClick();

    GameManager* _manager = nullptr;
    GlobalMapController* _sceneController = nullptr;
};

struct DestinationInfoContainer {
    Handle<Label> NameLabel1, NameLabel2;
    Handle<SceneObject> DestinationLabel;  ///< shown while travelling
    Handle<SceneObject> LocationLabel;     ///< shown while standing
    Handle<SceneObject> Hint;              ///< beside the panel, while standing
    Handle<Button> FocusButton;
};

/// Names the location where the player stands or is heading; a tap moves the camera there, and so does
/// arriving at one that is out of view.
class DestinationInfoController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, CameraDrag& cameraDrag);
    void OnFrame() override;

    DestinationInfoContainer Container;

 private:
    /// From the lower left corner of the screen, (0, 0), to the upper right, (1, 1).
    Vector2 PlaceOnScreen() const;
    void UpdateView();
    void OnArrived();
    void OnFocusClick();

    GameManager* _manager = nullptr;
    GlobalMapMovement* _movement = nullptr;
    CameraDrag* _cameraDrag = nullptr;
};

struct SpeedUpButtonContainer {
    Handle<SceneObject> Root;
    Handle<Label> Text;             ///< the energy price
    Handle<Label> ForceArriveTime;  ///< how long the run takes
    Handle<Button> ActionButton;
    Handle<game::FollowPoint> FollowPoint;
    Vector2 Offset{0, 0};      ///< of the root from the destination
    Vector2 SideOffset{0, 0};  ///< the same for a trip to the north-east; mirrored for the north-west
};

/// The button at the destination of a walk that offers to run the rest for energy.
class SpeedUpButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, Canvas& canvas, Camera& camera);
    void OnFrame() override;
    void Dispose() override;

    SpeedUpButtonContainer Container;

 private:
    void OnMovementChanged();
    void SetEnable(bool on);
    Vector2 RootOffset() const;
    void OnClickBuy();
    void Run();

    GameManager* _manager = nullptr;
    GlobalMapMovement* _movement = nullptr;
    RecoveryResource* _energy = nullptr;
    std::optional<EnergyRefillOffer> _refill;
    bool _isActive = false;
    int _shownWaitTime = -1;
};

}  // namespace game
