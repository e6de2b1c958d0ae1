/*
 * Plays the openings of a gacha box with their sounds, particles and events. OpenBox sets an
 * animator trigger and starts a routine; from there the clip events lead to OnBoxOpened, and the
 * routine raises OnBoxAnimationCompleted at the end. Init has to come before OpenBox, which needs
 * the manager for its sounds.
 */
#include "shop/ui/gacha/ShopGachaBoxController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "platform/animation/Animator.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/scene/Fields.h"

namespace game {

namespace {
constexpr double ShortestOpening = 2.65;  // seconds
constexpr double OpenSoundDelay = 0.5;    // seconds after the landing
}  // namespace

void ShopGachaBoxController::Read(Fields& fields) {
    fields.Need("animator", _animator);
    fields.Need("particles", _particles);
    fields.Get("openingParticles", _openingParticles);
}

void ShopGachaBoxController::Init(GameManager& manager) {
    _manager = &manager;
    _animator->ClipEvent.Add<&ShopGachaBoxController::OnClipEvent>(this);
}

void ShopGachaBoxController::OpenBox() {
    const bool isFirst = !std::exchange(_isOpened, true);
    _manager->SoundManager->PlaySound(isFirst ? "sounds_gacha_chest_open" : "sounds_gacha_chest_drop");
    _animator->SetTrigger(isFirst ? AnimatorId("boxOpen") : AnimatorId("boxFall"));
    // A routine left from an earlier opening is stopped, so that it can't report the end of the
    // new one too early.
    _endRoutine.Stop();
    _endRoutine = StartRoutine(WaitForAnimationEnd());
}

void ShopGachaBoxController::OnClipEvent(const std::string& name) {
    if (name == "Opening") OnBoxOpening();
    if (name == "Fallen") OnBoxFallen();
}

void ShopGachaBoxController::OnBoxOpening() {
    if (_openingParticles) _openingParticles->Play();
    OnBoxOpened.Raise();
}

void ShopGachaBoxController::OnBoxFallen() {
    _particles->Play();
    _soundRoutine.Stop();
    _soundRoutine = StartRoutine(PlayOpenSoundLater());
}

Routine ShopGachaBoxController::WaitForAnimationEnd() {
    // The fixed wait comes first because just after the trigger the animator can still report the
    // old state, whose time may already be past 1.
    co_await Seconds{ShortestOpening};
    while (_animator->Current().time <= 1 || _animator->IsInTransition()) co_await NextFrame{};
    OnBoxAnimationCompleted.Raise();
}

Routine ShopGachaBoxController::PlayOpenSoundLater() {
    co_await Seconds{OpenSoundDelay};
    _manager->SoundManager->PlaySound("sounds_gacha_chest_open");
}

}  // namespace game
