#pragma once

#include "design/Description.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace game {

class IText;

/// How a kind of creature or person looks, sounds and is called, one entry of "avatars_view" under the id of
/// the avatar.
class AvatarViewDescription : public Description {
 public:
    AvatarViewDescription(const std::string& id, const NodePtr& node);
    ~AvatarViewDescription() override;

    /// The template of the player's character.
    const std::string& Prefab() const { return _prefab; }
    /// The templates of others, one of which is drawn for each new character.
    const std::vector<std::string>& PrefabsLocation() const { return _prefabsLocation; }

    const IText& Name() const { return *_name; }
    /// The name is shown as it is; others are terms of the translations.
    bool NameIsLocalized() const { return _nameIsLocalized; }
    /// No name stands over it.
    bool HideName() const { return _hideName; }

    /// A stranger who fights like a player.
    bool IsBot() const { return _isBot; }
    bool IsAnimal() const { return _isAnimal; }

    /// What the HUD offers for it when it can be used, and when it can be fought.
    const std::string& UseControllerTag() const { return _useControllerTag; }
    const std::string& AttackControllerTag() const { return _attackControllerTag; }
    /// The gestures it can make.
    const std::vector<std::string>& Emotions() const { return _emotions; }
    /// Its phrases, as terms.
    const std::vector<std::string>& Phrases() const { return _phrases; }

    // Sounds. Where there are several, one of them is drawn.
    const std::vector<std::string>& StepSound() const { return _stepSound; }
    const std::vector<std::string>& RunSound() const { return _runSound; }
    const std::vector<std::string>& GetDamage() const { return _getDamage; }
    const std::string& DeathSound() const { return _deathSound; }
    /// When it begins to follow, and now and then while it is idle.
    const std::vector<std::string>& AgressionSound() const { return _agressionSound; }
    /// The least and the most seconds between the idle ones.
    const std::vector<float>& AgressionSoundTime() const { return _agressionSoundTime; }

    // Its corpse, when it is searched.
    const std::string& LootSound() const { return _lootSound; }
    const std::string& LootIcon() const { return _lootIcon; }
    /// An entry of "death_animation_associations"; empty for one that just falls.
    const std::string& DeathAnimations() const { return _deathAnimations; }

    /// Movement modes, one of which is picked at random.
    const std::vector<int32_t>& MovementMode() const { return _movementMode; }
    int WallDamage() const { return _wallDamage; }
    // The bar over its head: all of it, and what is left of it.
    const Color& ColorHpBar() const { return _colorHpBar; }
    const Color& ColorHp() const { return _colorHp; }
    /// Where arrows hit it: the first one mostly, the others now and then.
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
