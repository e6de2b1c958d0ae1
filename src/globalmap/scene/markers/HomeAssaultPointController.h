#pragma once

#include "globalmap/scene/points/GlobalMapPointContainers.h"
#include "globalmap/scene/roads/GlobalMapRoad.h"
#include "platform/base/Subscriptions.h"
#include "ui/follow/Followers.h"

namespace platform {
class RectTransform;
}

namespace game {

class GlobalMapMovement;
class GlobalMapUiController;
class HomeAssaultModel;
class RoadController;

/// The raiders' marker: it marches along its own road and stops one unit short of home. Its plate stays on
/// the screen for as long as the marker does.
class HomeAssaultPointContainer final : public GlobalMapEventPointContainer {
 public:
    static constexpr int FrameOrder = FollowerFrameOrder + 1;

    void Read(Fields& fields) override;
    void OnLateFrame() override;

    void ShowMoving(const GlobalMapMovement& movement, RoadController& roadController,
                    const HomeAssaultModel& homeAssault);
    void ShowAssault(const GlobalMapMovement& movement, const HomeAssaultModel& homeAssault);

    Handle<SceneObject> IconRoot;   ///< while marching
    Handle<SceneObject> IconRoot2;  ///< during the assault

 private:
    void InnerUpdate() override;
    float Progress(double now) const;
    void StopMarching();

    Handle<RectTransform> _plate;
    std::optional<Vector3> _platePosition;  // above the marker; as laid out
    std::vector<Handle<SceneObject>> _obstacles;
    RoadController* _roadController = nullptr;
    GlobalMapRoad _road;
    double _startTime = 0, _targetTime = 0;
    bool _isMarching = false;
};

/// Mirrors the state of raid "0" on the map. Owned by GlobalMapController.
class HomeAssaultPointController {
 public:
    HomeAssaultPointController(GameManager& manager, GlobalMapLocationPointContainer& homePointContainer,
                               RoadController& roadController, GlobalMapUiController& globalMapUiController,
                               HomeAssaultPointContainer& container);

    void Attach();
    void Detach();

 private:
    void ShowMarching();
    void ShowAssault();
    void ShowIcon(bool isMarching);
    void Hide();
    void OnClick();

    GameManager& _manager;
    GlobalMapLocationPointContainer& _homePoint;
    RoadController& _roadController;
    HomeAssaultPointContainer& _container;
    HomeAssaultModel& _homeAssault;
    Subscriptions _subscriptions;
};

}  // namespace game
