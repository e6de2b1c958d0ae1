#pragma once

#include "actors/actions/ContinuousAction.h"
#include "platform/base/Vector.h"

namespace game {

/// One short step with the joystick. The step has to slide along colliders, so its view moves the character's
/// capsule on each `OnTick` and writes the result back into the model.
class MoveAction : public ContinuousAction {
 public:
    /// `angle`: the heading of `direction` in degrees; `normalizedSpeed`: 1 is the character's full speed.
    MoveAction(CharacterModel& character, Vector3 direction, float angle, float normalizedSpeed,
               float duration)
        : ContinuousAction("move", character, duration),
          _direction(direction),
          _angle(angle),
          _normalizedSpeed(normalizedSpeed) {}

    /// With the delta time.
    Event<double> OnTick;

    Vector3 Direction() const { return _direction; }
    float Angle() const { return _angle; }
    float NormalizedSpeed() const { return _normalizedSpeed; }
    /// Units per second.
    float GetSpeed(const CharacterModel& character) const;

    void Init() override {}

 private:
    void Start(CharacterModel&) override {}
    void Tick(CharacterModel&, double deltaTime) override { OnTick.Raise(deltaTime); }
    void Stop(CharacterModel&) override {}

    Vector3 _direction;
    float _angle;
    float _normalizedSpeed;
};

}  // namespace game
