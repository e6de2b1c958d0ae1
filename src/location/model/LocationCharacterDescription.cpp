/*
 * Turns a design entry into live characters: the constructors read the settings once, and each
 * Generate call creates one character and sets it up. Both variants share Create and JoinParties.
 * The base variant adds trigger associations, while the custom one awards a reward, sets points of
 * interest and assigns a behaviour. The amount is only stored, so the caller decides how often
 * Generate runs.
 */
#include "location/model/LocationCharacterDescription.h"

#include "actors/Characters.h"
#include "design/DesignVectors.h"
#include "location/model/LocationModel.h"
#include "rules/IAmount.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {

LocationCharacterDescription::LocationCharacterDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _locationCharacterId(Raw::GetString(node, "luid", "")),
      _amount(BuildRule<IAmount>(node, "amount")),
      _parties(Raw::GetStringList(node, "parties")),
      _triggers(Raw::TryGetNode(node, "triggers")) {}
// Defined here because the header only forward-declares IAmount, and unique_ptr needs the full
// type to delete it.
LocationCharacterDescription::~LocationCharacterDescription() = default;

void LocationCharacterDescription::Generate(Characters& characters, LocationModel& location, IEntity* player,
                                            int rewardSet) const {
    CharacterModel& character = Create(characters, player, rewardSet);
    character.Ai().SetTriggerAssociations(_triggers);
    JoinParties(location, character);
}

CharacterModel& LocationCharacterDescription::Create(Characters& characters, IEntity* player,
                                                     int rewardSet) const {
    return characters.CreateAvatar(Id(), {0, 0, 0}, player, 0, _locationCharacterId, rewardSet);
}

// AddToParty appends without looking for duplicates, so a party listed twice in the design holds
// the character twice.
void LocationCharacterDescription::JoinParties(LocationModel& location, CharacterModel& character) const {
    for (const std::string& party : _parties) location.AddToParty(party, character);
}

CustomLocationCharacterDescription::CustomLocationCharacterDescription(const std::string& id,
                                                                       const NodePtr& node)
    : LocationCharacterDescription(id, node), _behaviour(Raw::GetId(node, "behaviour", "behaviours")) {
    const NodePtr points = Raw::TryGetNode(node, "points");
    for (const JsonEntry& point : points) _points.emplace_back(point.Key(), ReadVector3(points, point.Key()));
    // Without the key the pointer stays null, which Generate tests before awarding.
    if (node->Contains("reward")) _reward = BuildRule<IReward>(node, "reward");
}
CustomLocationCharacterDescription::~CustomLocationCharacterDescription() = default;

void CustomLocationCharacterDescription::Generate(Characters& characters, LocationModel& location,
                                                  IEntity* player, int rewardSet) const {
    CharacterModel& character = Create(characters, player, rewardSet);
    if (_reward) _reward->Award(&character);
    for (const auto& [name, point] : _points) character.Ai().SetPointOfInterest(name, point);
    JoinParties(location, character);
    // Set last, so the points of interest and the parties are already in place when the behaviour
    // arrives.
    character.SetBehaviour(_behaviour);
}

}  // namespace game
