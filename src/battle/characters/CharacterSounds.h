#pragma once

#include "design/Namespace.h"
#include "platform/scene/Routine.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

class CharacterController;
class SoundManager;

/// The voice and the steps of one character, in 3D and following it. Owned by the character's view.
class CharacterSounds {
 public:
    CharacterSounds(SoundManager& manager, const CharacterController& character)
        : _manager(manager), _character(character) {}

    void Play(std::string_view soundName) const;
    /// Nothing for an empty list.
    void PlayRandom(const std::vector<std::string>& soundNames) const;
    /// It has noticed somebody: two times in three it is heard.
    void PlayAggression() const;
    /// Until the character dies. Run by its view.
    Routine PlayIdle() const;
    /// See CharacterController.
    void PlayStep(int moveMode) const;

 private:
    SoundManager& _manager;
    const CharacterController& _character;
};

}  // namespace game
