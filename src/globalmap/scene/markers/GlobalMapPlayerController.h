#pragma once

#include "globalmap/scene/roads/GlobalMapRoad.h"
#include "platform/base/Subscriptions.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Camera;
class Canvas;
class Image;
class Label;
class Sprite;
}  // namespace platform

namespace game {

class FollowPoint;
class GameManager;
class GlobalMapController;
class GlobalMapMovement;
class GoInButtonController;
class RoadController;

/// The player's marker: it stands at a location, or slides along the road with a countdown. Its icon shows
/// how the player travels.
class GlobalMapPlayerContainer final : public Component {
 public:
    void Read(Fields& fields) override;
    void Init(Canvas& canvas, Camera& camera, GlobalMapMovement& movement, RoadController& roadController);

    void SetActive(bool value);
    /// Stands at a map position.
    void SetPosition(Vector2 position);
    /// Draws the road of the current trip and starts at its beginning.
    void StartMove();
    void UpdateMovement();
    void UpdateDuration(double) {}
    /// Walking, running or riding; at rest, whether the player is out with a vehicle.
    void UpdateIcon(bool hasVehicle);
    bool IsMove() const { return _isMove; }

    Handle<SceneObject> NotifyTransform;  ///< where notices appear
    Handle<game::FollowPoint> FollowPoint;
    Handle<game::GoInButtonController> GoInButtonController;

 private:
    void UpdateTimeLabel();

    Handle<SceneObject> _root;
    Handle<Image> _icon;  // the sprites face right
    const Sprite *_defaultIcon = nullptr, *_walkIcon = nullptr, *_runIcon = nullptr, *_rideIcon = nullptr;
    Handle<Label> _timeLabel;
    GlobalMapMovement* _movement = nullptr;
    RoadController* _roadController = nullptr;
    GlobalMapRoad _road;
    float _distance = 0;  // of the straight line
    bool _isMove = false;
    int _shownSeconds = 0;
};

/// Drives the player's marker from the movement model. Owned by GlobalMapController.
class GlobalMapPlayerController {
 public:
    GlobalMapPlayerController(GameManager& manager, GlobalMapController& sceneController);

    void Attach();
    void Detach();
    void Update();

 private:
    void OnMoveStarted();
    void OnArrived();
    void OnChangeSpeed();
    void UpdateIcon();
    void ShowOutOfFuel();
    Routine PlayEngine();

    GameManager& _manager;
    GlobalMapMovement& _movement;
    GlobalMapPlayerContainer& _container;
    RoadController& _roadController;
    bool _isRide = false;
    RoutineHandle _engine;
    Subscriptions _subscriptions;
};

}  // namespace game
