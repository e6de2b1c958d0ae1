#include "location/model/events/LocationEventActions.h"

#include "actors/Characters.h"
#include "location/model/LocationModel.h"
#include "location/model/events/LocationSpawnPositions.h"
#include "platform/base/random/Random.h"
#include "platform/base/random/WeightedPick.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {
namespace {
}

LocationEventActionDescription::LocationEventActionDescription(const NodePtr& node)
    : _type(Raw::GetString(node, "type", "")) {}

CompositeLocationEventActionDescription::CompositeLocationEventActionDescription(const NodePtr& node)
    : LocationEventActionDescription(node),
      _actions(BuildRules<ILocationEventActionDescription>(node, "actions")) {}

void CompositeLocationEventActionDescription::Make(IEntity& player, IEntity& location) const {
    for (const ActionPtr& action : _actions) action->Make(player, location);
}

RandomCompositeLocationEventActionDescription::RandomCompositeLocationEventActionDescription(
    const NodePtr& node)
    : LocationEventActionDescription(node) {
    for (const NodePtr& entry : Raw::GetNodeList(node, "actions")) {
        _actions.push_back(
            {Raw::GetFloat(entry, "weight", 0), BuildRule<ILocationEventActionDescription>(entry, "action")});
    }
}

void RandomCompositeLocationEventActionDescription::Make(IEntity& player, IEntity& location) const {
    const float draw = Random::Shared().Float(0, 1);
    WeightedPick(_actions, draw, [](const Entry& it) { return it.weight; }).action->Make(player, location);
}

WrappedLocationEventActionDescription::WrappedLocationEventActionDescription(const NodePtr& node)
    : LocationEventActionDescription(node),
      _action(BuildRule<ILocationEventActionDescription>(node, "action")) {}

ProbabilityLocationEventActionDescription::ProbabilityLocationEventActionDescription(const NodePtr& node)
    : WrappedLocationEventActionDescription(node), _probability(Raw::GetFloat(node, "probability", 0)) {}

void ProbabilityLocationEventActionDescription::Make(IEntity& player, IEntity& location) const {
    if (Random::Shared().Float(0, 1) <= _probability) Action().Make(player, location);
}

PlayerRequirementLocationEventActionDescription::PlayerRequirementLocationEventActionDescription(
    const NodePtr& node)
    : WrappedLocationEventActionDescription(node),
      _requirement(BuildRule<IRequirement>(node, "requirement")) {}

PlayerRequirementLocationEventActionDescription::~PlayerRequirementLocationEventActionDescription() = default;

void PlayerRequirementLocationEventActionDescription::Make(IEntity& player, IEntity& location) const {
    if (_requirement->Check(&player)) Action().Make(player, location);
}

RewardLocationEventActionDescription::RewardLocationEventActionDescription(const NodePtr& node)
    : LocationEventActionDescription(node), _reward(BuildRule<IReward>(node, "reward")) {}

RewardLocationEventActionDescription::~RewardLocationEventActionDescription() = default;

void PlayerRewardLocationEventActionDescription::Make(IEntity& player, IEntity&) const {
    _reward->Award(&player);
}

void PlayerCharacterRewardLocationEventActionDescription::Make(IEntity& player, IEntity&) const {
    _reward->Award(&PartOf<IEntity>(&player, "character"));
}

void LocationRewardLocationEventActionDescription::Make(IEntity&, IEntity& location) const {
    _reward->Award(&location);
}

SpawnAvatarLocationEventActionDescription::SpawnAvatarLocationEventActionDescription(const NodePtr& node)
    : LocationEventActionDescription(node),
      _avatarId(Raw::GetId(node, "avatar", "avatars")),
      _position(BuildRule<ILocationSpawnPosition>(node, "position")),
      _rotation(Raw::GetFloat(node, "rotation", 0)),
      _parties(Raw::GetStringList(node, "parties")),
      _behaviour(Raw::TryGetId(node, "behaviour", "behaviours")),
      _amount(Raw::GetInt(node, "amount", 1)) {
    const NodePtr reward = Raw::TryGetNode(node, "reward");
    if (reward && reward->Size() > 0) _reward = BuildRule<IReward>(node, "reward");
}

SpawnAvatarLocationEventActionDescription::~SpawnAvatarLocationEventActionDescription() = default;

void SpawnAvatarLocationEventActionDescription::Make(IEntity& player, IEntity& location) const {
    for (int i = 0; i < _amount; ++i) {
        auto& model = dynamic_cast<LocationModel&>(location);
        const Vector3 position = _position->Generate(player, location);
        CharacterModel& character =
            model.Characters().CreateAvatar(_avatarId, position, &player, _rotation, "", 0);
        for (const std::string& party : _parties) model.AddToParty(party, character);
        if (_reward) _reward->Award(&character);
        if (!_behaviour.empty()) character.SetBehaviour(_behaviour);
        character.InitPosition();
    }
}

}  // namespace game
