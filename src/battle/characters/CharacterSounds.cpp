/*
 * Picks a character's sound clips and plays them on that character's own transform. Every path
 * ends in Play, which drops an empty name, and the character is asked for its speed, stealth and
 * death at the moment of use.
 */
#include "battle/characters/CharacterSounds.h"

#include "actors/avatars/AvatarViewDescription.h"
#include "app/SoundManager.h"
#include "battle/characters/CharacterController.h"
#include "platform/base/random/Random.h"

namespace game {

void CharacterSounds::Play(std::string_view soundName) const {
    if (!soundName.empty())
        _manager.PlaySound(soundName, _character.CharacterContainer->Transfrom.Get(), true, false);
}

void CharacterSounds::PlayRandom(const std::vector<std::string>& soundNames) const {
    if (!soundNames.empty()) Play(Random::Shared().Pick(soundNames));
}

void CharacterSounds::PlayAggression() const {
    const auto& sounds = _character.AvatarView().AgressionSound();
    if (!sounds.empty() && Random::Shared().Int(0, 100) <= 64) PlayRandom(sounds);
}

Routine CharacterSounds::PlayIdle() const {
    const AvatarViewDescription& avatar = _character.AvatarView();
    const std::vector<float>& pause = avatar.AgressionSoundTime();
    // The pause needs both a lower and an upper bound, so a shorter list ends the routine before
    // anything is indexed.
    if (avatar.AgressionSound().empty() || pause.size() < 2) co_return;
    while (!_character.IsDead()) {
        co_await Seconds{Random::Shared().Float(pause[0], pause[1])};
        PlayRandom(avatar.AgressionSound());
    }
}

void CharacterSounds::PlayStep(int moveMode) const {
    const float speed = _character.CurrentSpeed();
    // Only one gait passes: at speed 0.3 just moveMode 1, from 0.5 up just 2, and below 0.1
    // neither.
    if (speed < 0.1f || moveMode != (speed >= 0.5f ? 2 : 1)) return;
    const AvatarViewDescription& avatar = _character.AvatarView();
    // Sneaking picks the list; moveMode has only filtered the event.
    const std::vector<std::string>& sounds =
        _character.CheckStealth() ? avatar.StepSound() : avatar.RunSound();
    // An empty list also leaves here, so the Pick below always has something to choose from.
    if (!avatar.IsAnimal() || sounds.empty()) return PlayRandom(sounds);
    // Not the shared stream: an animal that walks past must not change how a seeded fight goes.
    static Random steps(0);
    Play(steps.Pick(sounds));
}

}  // namespace game
