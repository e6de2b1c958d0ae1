/*
 * Reads how an avatar looks, sounds and is named. Each field comes straight from its own key,
 * apart from the two health bar colours, which the constructor body derives together from one
 * list.
 */
#include "actors/avatars/AvatarViewDescription.h"

#include "design/views/IText.h"
#include "rules/Rule.h"

namespace game {

AvatarViewDescription::AvatarViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _prefab(Raw::GetTemplate(node, "prefab")),
      _prefabsLocation(Raw::GetIdList(node, "prefabs_location", "templates")),
      _name(BuildRule<IText>(node, "name")),
      _nameIsLocalized(Raw::GetBool(node, "name_is_localized", false)),
      _hideName(Raw::GetBool(node, "hide_name", false)),
      _isBot(Raw::GetBool(node, "is_bot", false)),
      _isAnimal(Raw::GetBool(node, "is_animal", false)),
      _useControllerTag(Raw::GetString(node, "use_controller_tag", "")),
      _attackControllerTag(Raw::GetString(node, "attack_controller_tag", "")),
      _emotions(Raw::GetIdList(node, "emotions", "content_view")),
      _phrases(Raw::GetIdList(node, "phrases", "terms")),
      _stepSound(Raw::GetIdList(node, "step_sound", "audio_views")),
      _runSound(Raw::GetIdList(node, "run_sound", "audio_views")),
      _getDamage(Raw::GetIdList(node, "get_damage", "audio_views")),
      _deathSound(Raw::TryGetId(node, "death_sound", "audio_views")),
      _agressionSound(Raw::GetIdList(node, "aggression_sound", "audio_views")),
      _agressionSoundTime(Raw::GetFloatList(node, "aggression_sound_time")),
      _lootSound(Raw::TryGetId(node, "loot_sound", "audio_views")),
      _lootIcon(Raw::GetSprite(node, "loot_icon")),
      _deathAnimations(Raw::TryGetId(node, "death_animations", "death_animation_associations")),
      _movementMode(Raw::GetIntList(node, "movement_mode")),
      _wallDamage(Raw::GetInt(node, "wall_damage", 0)),
      _targetBodyParts(Raw::GetIntList(node, "target_body_parts")) {
    const std::vector<float> color = Raw::GetFloatList(node, "color_hp_bar");
    // Components run from 0 to 255 in the data and from 0 to 1 here: [255, 0, 0, 128] gives
    // ColorHp an alpha of about 0.5, while ColorHpBar takes the same colour fully opaque. A
    // shorter list leaves both at zero, which is transparent; entries after the fourth are
    // ignored.
    if (color.size() >= 4) {
        _colorHp = {color[0] / 255, color[1] / 255, color[2] / 255, color[3] / 255};
        _colorHpBar = {_colorHp.r, _colorHp.g, _colorHp.b, 1};
    }
}
// IText is only declared in the header, and deleting the name needs the complete type.
AvatarViewDescription::~AvatarViewDescription() = default;

}  // namespace game
