#pragma once

#include "platform/base/Event.h"
#include "ui/ControllerBase.h"

#include <string>

namespace platform {
class Animator;
class ParticleSystem;
}  // namespace platform

namespace game {

class GameManager;

/// The 3D box of the gacha dialog. The first opening lifts its lid; each later one drops a new box in. Its
/// clips raise the events "Opening" and "Fallen".
class ShopGachaBoxController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    void OpenBox();

    /// The lid is up: time to show the prizes.
    Event<> OnBoxOpened;
    Event<> OnBoxAnimationCompleted;

 private:
    void OnClipEvent(const std::string& name);
    void OnBoxOpening();
    void OnBoxFallen();
    Routine WaitForAnimationEnd();
    Routine PlayOpenSoundLater();

    Handle<Animator> _animator;
    Handle<ParticleSystem> _particles;         // dust, when the box lands
    Handle<ParticleSystem> _openingParticles;  // optional
    GameManager* _manager = nullptr;
    bool _isOpened = false;
    RoutineHandle _endRoutine, _soundRoutine;
};

}  // namespace game
