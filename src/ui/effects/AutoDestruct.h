#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {
class ParticleSystem;
}

namespace game {

/// Ends a particle effect in two steps: emission stops after StopTime, and DeadTime later, when the last
/// particles have died, the object is destroyed or its children are hidden.
class AutoDestruct final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    void Play();
    void SetStopTime(float stopTime) { StopTime = _stopTimer = stopTime; }
    void Stop() { _stopTimer = 0; }
    void StopInstant();
    float CurrentDeadTime() const { return _deadTimer; }

    bool PlayAuto = true;
    bool DestroyAuto = true;
    float StopTime = -1;  ///< seconds; -1 plays until Stop
    float DeadTime = 0;
    Handle<SceneObject> DestroyOnStop;  ///< optional; active only while the effect emits
    float SpeedControl = 1;             ///< time scale of both timers

 private:
    void SetEmitting(bool emitting);

    bool _isStopped = false;
    float _stopTimer = -1;
    float _deadTimer = 0;
    std::vector<Handle<SceneObject>> _children;
    std::vector<Handle<ParticleSystem>> _particleSystems;
};

}  // namespace game
