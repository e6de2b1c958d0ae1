/*
 * Drives the three hooks from one update and completes the action once its time is exceeded.
 */
#include "actors/actions/ContinuousAction.h"

namespace game {

void ContinuousAction::Update(double deltaTime) {
    if (_elapsedTime == 0) Start(Character());
    _elapsedTime += deltaTime;
    Tick(Character(), deltaTime);
    if (_elapsedTime > _duration) {
        Stop(Character());
        CallCompleted();
    }
}

}  // namespace game
