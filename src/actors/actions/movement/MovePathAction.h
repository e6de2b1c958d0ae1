#pragma once

#include "actors/actions/EntityAction.h"
#include "actors/actions/IPauseAction.h"
#include "actors/actions/movement/Steering.h"

#include <vector>

namespace game {

/// Walks along waypoints, at most one per update. The character turns only on reaching one, so a path should
/// begin at the character's own position, as navmesh paths do.
class MovePathAction : public EntityAction, public IPauseAction {
 public:
    MovePathAction(CharacterModel& character, std::vector<Vector3> waypoints, float externalSpeedModifier)
        : EntityAction("move_path", character),
          _waypoints(std::move(waypoints)),
          _externalSpeedModifier(externalSpeedModifier) {}

    void Init() override { _smoothStart.Reset(); }
    void Update(double deltaTime) override;
    void Pause() override { _isPause = true; }
    void Resume() override { _isPause = false; }

 private:
    std::vector<Vector3> _waypoints;
    float _externalSpeedModifier;
    size_t _nextWaypointIndex = 0;
    SmoothStart _smoothStart;
    bool _isPause = false;
};

}  // namespace game
