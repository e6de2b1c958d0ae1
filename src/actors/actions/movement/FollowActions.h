#pragma once

#include "actors/actions/EntityAction.h"
#include "actors/actions/IPauseAction.h"
#include "actors/actions/movement/Steering.h"

#include <vector>

namespace game {

/// Chases another character over a path that is planned again ten times a second. It completes within weapon
/// range, at the end of its path, or when there is no path or no target any more; `Followed` reports which.
class FollowAbstractAction : public EntityAction {
 public:
    /// Null once the target has left the location.
    CharacterModel* Target() const;
    /// The speed factor after the smooth start.
    float SpeedModifier() const { return _speedModifier; }
    /// The follower is the player's character, which heads straight for its target.
    bool IsPlayer() const { return _isPlayer; }
    /// From the target to the point that the follower aims at.
    Vector3 DirectionOffset() const { return _directionOffset; }
    /// It completed by arriving.
    bool Followed() const { return _followed; }
    /// The current path, and the seconds since it was planned.
    const std::vector<Vector3>& Path() const { return _path; }
    size_t NextWaypointIndex() const { return _nextWaypointIndex; }
    double ElapsedTime() const { return _elapsedTime; }
    /// The speed ramp is over.
    bool SmoothMovementStarted() const { return _smoothStart.IsOver(); }
    double ElapsedTimeFromStart() const { return _smoothStart.Elapsed(); }

    void Init() override;
    void Update(double deltaTime) override;

 protected:
    FollowAbstractAction(CharacterModel& character, CharacterModel& target, float speedModifier,
                         bool isPlayer, std::string_view type);

    /// Empty when there is none.
    virtual std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) const;
    virtual bool IsCloseEnough(Vector3 position, const CharacterModel& target) const;

 private:
    Handle<CharacterModel> _target;
    float _speedModifier;
    bool _isPlayer;
    double _elapsedTime = PathFindingRate;  // since the last planning, so that the first update plans
    std::vector<Vector3> _path;
    size_t _nextWaypointIndex = 0;
    Vector3 _directionOffset{0, 0, 0};
    SmoothStart _smoothStart;
    bool _followed = false;
};

class FollowAction : public FollowAbstractAction {
 public:
    FollowAction(CharacterModel& character, CharacterModel& target, float speedModifier, bool isPlayer)
        : FollowAbstractAction(character, target, speedModifier, isPlayer, "follow") {}
};

/// Ignores the navmesh.
class StraightFollowAction : public FollowAbstractAction, public IPauseAction {
 public:
    StraightFollowAction(CharacterModel& character, CharacterModel& target, float speedModifier,
                         bool isPlayer)
        : FollowAbstractAction(character, target, speedModifier, isPlayer, "follow_straight") {}

    void Update(double deltaTime) override;
    void Pause() override { _isPause = true; }
    void Resume() override { _isPause = false; }

 private:
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal) const override { return {source, goal}; }

    bool _isPause = false;
};

/// Walks all the way up to the target: no side offset, no `OnStartFollow`, and weapon range does not end it.
class SimpleFollowAction : public FollowAbstractAction {
 public:
    SimpleFollowAction(CharacterModel& character, CharacterModel& target, float speedModifier, bool isPlayer)
        : FollowAbstractAction(character, target, speedModifier, isPlayer, "simple_follow") {}

    void Init() override {}

 private:
    bool IsCloseEnough(Vector3, const CharacterModel&) const override { return false; }
};

}  // namespace game
