#pragma once

#include "app/pools/PoolItemController.h"
#include "platform/base/Event.h"

#include <map>
#include <vector>

namespace platform {
class Button;
class Camera;
class Canvas;
class Image;
class Label;
class LocalizedLabel;
class Sprite;
}  // namespace platform

namespace game {

class ColliderButton;
class FollowPoint;
class FollowUi;
class MapLabel;

// The views of map points, and the lists that hand them out. Their templates are in "map/points/".

class IGlobalMapPointContainer {
 public:
    virtual ~IGlobalMapPointContainer() = default;
    virtual void Init(Canvas& mainCanvas, Camera& mapCamera) = 0;
    virtual void SetActive(bool value) = 0;
    virtual void Follow(Vector3 followPosition) = 0;
    /// The name of the opponent who owns the location.
    virtual void SetUserName(const std::string& name) = 0;

    Event<> OnClick;
};

/// A UI button that is kept over a point of the map.
class GlobalMapPointContainer : public Component, public IGlobalMapPointContainer {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void Init(Canvas& mainCanvas, Camera& mapCamera) override;
    void SetActive(bool value) override;
    void Follow(Vector3 followPosition) override;
    void SetUserName(const std::string&) override {}

    Handle<SceneObject> Root;
    Handle<platform::Button> Button;
    Handle<game::FollowPoint> FollowPoint;
};

/// A point with a countdown.
class GlobalMapEventPointContainer : public GlobalMapPointContainer {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override { InnerUpdate(); }

    void SetName(std::string_view term);
    /// Counts down to a time of the server clock.
    void SetTimer(double ts);
    void ClearTimer();
    void SetTimerActive(bool active) { _timerRoot->SetActive(active); }
    /// Writes a formatted duration into the timer.
    void SetFormatedTime(double seconds);

 protected:
    virtual void InnerUpdate();
    static double TsNow();

 private:
    Handle<LocalizedLabel> _nameLabel;
    Handle<SceneObject> _timerRoot;
    Handle<Label> _timerLabel;
    bool _isRunning = false;
    double _targetTs = 0;
    int64_t _shownSecond = 0;
};

/// The name plate of a permanent location. It follows the location's landmark, which stays where the scene
/// placed it, is always shown and takes the taps.
class GlobalMapLocationPointContainer final : public Component, public IGlobalMapPointContainer {
 public:
    void Read(Fields& fields) override;
    void Init(Canvas& mainCanvas, Camera& mapCamera) override;
    void SetActive(bool) override {}
    void Follow(Vector3) override {}
    void SetUserName(const std::string& name) override;

    void SetName(std::string_view term);
    /// Shows one to three threat marks; none for any other number.
    void SetDifficulty(size_t threat);
    /// The term for what unlocks the location; empty hides the lock.
    void SetLock(std::string_view term);

    std::string Id;  ///< of the map location
    Handle<SceneObject> RootGo;
    Handle<SceneObject> RootTransform;  ///< the landmark
    Handle<SceneObject> Marker;         ///< the visible plate
    Handle<SceneObject> DifficultyEasy, DifficultyMedium, DifficultyHard;
    Handle<SceneObject> DifficultyOnlyMedium1, DifficultyOnlyMedium2;

 private:
    Handle<FollowUi> _follow;
    Handle<MapLabel> _label;
    Handle<LocalizedLabel> _nameLabel, _lockLabel;
    Handle<Label> _userNameLabel;
    Handle<SceneObject> _lock;
};

/// A pool of the point containers below this object.
template <class T>
class GlobalMapPointListView : public Component {
 public:
    void OnCreate() override { _items = _free = Object()->template FindAllBelow<T>(Inactive::Include); }
    /// Null when none is free.
    virtual T* Get([[maybe_unused]] std::string_view id) {
        if (_free.empty()) return nullptr;
        T* item = _free.back();
        _free.pop_back();
        return item;
    }
    virtual void Free(T& item) { _free.push_back(&item); }

 protected:
    std::vector<T*> _items;

 private:
    std::vector<T*> _free;
};

class GlobalMapEventPointsContainer final : public GlobalMapPointListView<GlobalMapEventPointContainer> {};

/// Finds its containers by map location id.
class GlobalMapLocationPointsContainer final
    : public GlobalMapPointListView<GlobalMapLocationPointContainer> {
 public:
    void Init();
    /// Null when the scene has no point of that id.
    GlobalMapLocationPointContainer* Get(std::string_view id) override;
    void Free(GlobalMapLocationPointContainer&) override {}

 private:
    std::map<std::string, GlobalMapLocationPointContainer*, std::less<>> _byId;
};

/// The pooled 3D model of a map event.
class EventPoint3dController final : public PoolItemController {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, Vector3 position);
    void Prepare() override;

    Handle<game::ColliderButton> ColliderButton;
    const Sprite* PointerIcon = nullptr;  ///< shown on its edge arrow
};

// No controller drives these, and the shipped map has none of them.

class GlobalMapEnemyPointContainer final : public GlobalMapPointContainer {
 public:
    void Read(Fields& fields) override;

    Handle<Image> Icon;
};

class GlobalMapEnemyPointsContainer final : public GlobalMapPointListView<GlobalMapEnemyPointContainer> {};
class GlobalMapPointsContainer final : public GlobalMapPointListView<GlobalMapPointContainer> {};

class GlobalMapMockPointContainer final : public Component {
 public:
    void Read(Fields& fields) override;
    void SetActive(bool value) { _root->SetActive(value); }
    void SetTimerActive(bool value);

    Handle<platform::Button> Button;

 private:
    Handle<SceneObject> _root;
    Handle<Label> _timerLabel, _nameLabel;
};

struct GlobalMapEventContainer {
    void Read(Fields& fields);

    std::string Id;
    Handle<SceneObject> RootTransform;
};

class GlobalMapEventPoints final : public Component {
 public:
    void Read(Fields& fields) override;

    std::vector<GlobalMapEventContainer> Events;
};

}  // namespace game
