#pragma once

#include "battle/targeting/TargetHandle.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/base/Vector.h"

#include <string>
#include <vector>

namespace game {

class MarckController;
class TargetController;

/// From a point to the edge of the target's radius; 0 inside it. Height does not count, or a body on top of a
/// bench would be farther than the bench from everywhere.
float TargetDistance(const ITargetController& target, Vector3 from);

/// Collects the targets inside a marker's zone, picks the nearest usable one every frame and puts the ground
/// marker under it. Every character view owns one for `IUseTargetController` and one for
/// `IEnemyTargetController`; only those of the player's character are active.
template <class T>
class TargetCheckerController : public Tracked {
 public:
    TargetCheckerController(TargetController& targetController, MarckController& marckController,
                            bool isPlayer);
    ~TargetCheckerController();

    /// Null without one, and as soon as it has been destroyed.
    T* CurrentTarget() const { return _current.Get(); }
    /// With the new target or null; also when the target's controller tag has changed.
    Event<T*> OnVisionChange;

    /// A linear pass without allocation. Among equally near targets the first to have entered wins.
    void Update();
    /// Switches the zone and forgets its targets; physics reports them again once it is on.
    void SetEnabled(bool state);
    /// Whether target changes move the ground marker from now on.
    void SetActiveVisual(bool state) { _isVisible = state; }
    /// Drops the target and picks the next one at once.
    void DestroyObject(ITargetController& target);
    void Dispose();

 private:
    using Entry = TargetHandle<T>;  // weak: not every target announces its destruction

    void OnEnter(Collider& other);
    void OnExit(Collider& other);
    void Forget(ITargetController& target);
    void ForgetAll();
    void CallChangeTarget(const Entry& entry);

    Entry _current;
    std::string _currentTag;             // a friend may turn into an enemy
    std::vector<Entry> _visibleObjects;  // in order of entry, once per collider
    bool _inited;
    bool _isVisible = true;
    Handle<TargetController> _targetController;
    Handle<MarckController> _marckController;
};

extern template class TargetCheckerController<IUseTargetController>;
extern template class TargetCheckerController<IEnemyTargetController>;

}  // namespace game
