#pragma once

#include "design/Description.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace game {

class IText;

/// An avatar's templates, sounds and name, one entry of "avatars_view" under the id of the avatar.
class AvatarViewDescription : public Description {
 public:
    AvatarViewDescription(const std::string& id, const NodePtr& node);
    ~AvatarViewDescription() override;

    /// The template of the player's character.
    const std::string& Prefab() const { return _prefab; }
    /// The templates of others, one of which is picked at random for each new character.
    const std::vector<std::string>& PrefabsLocation() const { return _prefabsLocation; }

    const IText& Name() const { return *_name; }
    /// The name is shown as it is; otherwise it is a localisation term.
    bool NameIsLocalized() const { return _nameIsLocalized; }
    /// It has no name label.
    bool HideName() const { return _hideName; }

    /// A human-like opponent.
    bool IsBot() const { return _isBot; }
    bool IsAnimal() const { return _isAnimal; }

    /// Its HUD controller tags as a use target and as an attack target.
    const std::string& UseControllerTag() const { return _useControllerTag; }
    const std::string& AttackControllerTag() const { return _attackControllerTag; }
    /// The gestures it can make.
    const std::vector<std::string>& Emotions() const { return _emotions; }
    /// Its phrases, as terms.
    const std::vector<std::string>& Phrases() const { return _phrases; }

    // Sounds. Where there are several, one is picked at random.
    const std::vector<std::string>& StepSound() const { return _stepSound; }
    const std::vector<std::string>& RunSound() const { return _runSound; }
    const std::vector<std::string>& GetDamage() const { return _getDamage; }
    const std::string& DeathSound() const { return _deathSound; }
    /// The aggression sounds: when it starts to follow, and at intervals while it is idle.
    const std::vector<std::string>& AgressionSound() const { return _agressionSound; }
    /// Minimum and maximum seconds between the idle ones.
    const std::vector<float>& AgressionSoundTime() const { return _agressionSoundTime; }

    // For looting its corpse.
    const std::string& LootSound() const { return _lootSound; }
    const std::string& LootIcon() const { return _lootIcon; }
    /// An entry of "death_animation_associations"; empty for one that just falls.
    const std::string& DeathAnimations() const { return _deathAnimations; }

    /// Movement modes, one of which is picked at random.
    const std::vector<int32_t>& MovementMode() const { return _movementMode; }
    int WallDamage() const { return _wallDamage; }
    // The colours of its health bar.
    const Color& ColorHpBar() const { return _colorHpBar; }
    const Color& ColorHp() const { return _colorHp; }
    /// The body parts that arrows hit: the first by default, another on a headshot.
    const std::vector<int32_t>& TargetBodyParts() const { return _targetBodyParts; }

 private:
    std::string _prefab;
    std::vector<std::string> _prefabsLocation;
    std::unique_ptr<const IText> _name;
    bool _nameIsLocalized, _hideName, _isBot, _isAnimal;
    std::string _useControllerTag, _attackControllerTag;
    std::vector<std::string> _emotions, _phrases;
    std::vector<std::string> _stepSound, _runSound, _getDamage;
    std::string _deathSound;
    std::vector<std::string> _agressionSound;
    std::vector<float> _agressionSoundTime;
    std::string _lootSound, _lootIcon;
    std::string _deathAnimations;
    std::vector<int32_t> _movementMode;
    int _wallDamage;
    Color _colorHpBar{0, 0, 0, 0}, _colorHp{0, 0, 0, 0};
    std::vector<int32_t> _targetBodyParts;
};

}  // namespace game
