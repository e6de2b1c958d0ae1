#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace game {

class SfxController;

/// A thrown weapon on its arc from the hand to the zone it will hit. Only a picture: the bombardier action
/// deals the damage, and its view launches, bursts or cancels the shell.
class ThrownShell final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    /// At the start of the wind-up. It arrives `duration` seconds later.
    void Launch(SceneObject& hand, Vector3 target, float duration);
    /// Plays the splash at the target, which destroys the shell when it is over.
    void Burst();

 private:
    Handle<SceneObject> _model;
    Handle<SfxController> _splash;
    float _releasePhase = 0.5f;  // the part of the duration that it stays in the hand
    float _arcHeight = 1.5f;

    Handle<SceneObject> _hand;
    Vector3 _start{0, 0, 0};
    Vector3 _target{0, 0, 0};
    float _duration = 0;  // 0 unless it is on its way
    float _elapsed = 0;
};

}  // namespace game
