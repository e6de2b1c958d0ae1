/*
 * Carries out what a location event does when it fires. Make walks a tree built from the design
 * data: composite, random, probability and requirement nodes decide which children run, while
 * reward and spawn nodes act on the player, the player's character or the location. The same
 * player and location are handed down unchanged through the tree. The nodes are const and keep
 * nothing between calls, so one tree can be run again and again.
 */
#include "location/model/events/LocationEventActions.h"

#include "actors/Characters.h"
#include "design/Factory.h"
#include "location/model/LocationModel.h"
#include "location/model/events/LocationSpawnPositions.h"
#include "platform/base/random/Random.h"
#include "platform/base/random/WeightedPick.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {
namespace {

// Common base that stores the type key, so the concrete actions only have to supply Make.
class LocationEventActionDescription : public ILocationEventActionDescription {
 public:
    explicit LocationEventActionDescription(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 protected:
    using ActionPtr = std::unique_ptr<const ILocationEventActionDescription>;

 private:
    std::string _type;
};

// Runs its actions in the order of the design list. An exception from one of them ends the loop,
// and the later ones are not made; what the earlier ones did stays done. An empty list does
// nothing.
class CompositeLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit CompositeLocationEventActionDescription(const NodePtr& node)
        : LocationEventActionDescription(node),
          _actions(BuildRules<ILocationEventActionDescription>(node, "actions")) {}
    void Make(IEntity& player, IEntity& location) const override {
        for (const ActionPtr& action : _actions) action->Make(player, location);
    }

 private:
    std::vector<ActionPtr> _actions;
};

/// Makes one of its actions, chosen by weight.
class RandomCompositeLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit RandomCompositeLocationEventActionDescription(const NodePtr& node)
        : LocationEventActionDescription(node) {
        // Entries here are wrappers with a "weight" and a nested "action", unlike those of the
        // plain composite, whose list holds the actions themselves. An entry without a weight gets
        // 0.
        for (const NodePtr& entry : Raw::GetNodeList(node, "actions")) {
            _actions.push_back({Raw::GetFloat(entry, "weight", 0),
                                BuildRule<ILocationEventActionDescription>(entry, "action")});
        }
    }
    void Make(IEntity& player, IEntity& location) const override {
        // One draw between 0 and 1 decides the whole choice. The lambda shows the picker where the
        // weight of an entry is, and the chosen entry is used in place, because its action is
        // owned by a unique_ptr and cannot be copied.
        const float draw = Random::Shared().Float(0, 1);
        WeightedPick(_actions, draw, [](const Entry& it) {
            return it.weight;
        }).action->Make(player, location);
    }

 private:
    struct Entry {
        float weight;
        ActionPtr action;
    };
    std::vector<Entry> _actions;
};

// Base for actions that guard one nested action. The child is built together with its parent and
// owned by it; subclasses reach it through Action and decide in Make whether it runs.
class WrappedLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit WrappedLocationEventActionDescription(const NodePtr& node)
        : LocationEventActionDescription(node),
          _action(BuildRule<ILocationEventActionDescription>(node, "action")) {}
    const ILocationEventActionDescription& Action() const { return *_action; }

 private:
    ActionPtr _action;
};

// Draws afresh on each call. With a probability of 0.25 a draw of 0.2 makes the action and one of
// 0.3 does not. A missing value means 0 here, whereas the probability of a whole event defaults to
// 1.
class ProbabilityLocationEventActionDescription : public WrappedLocationEventActionDescription {
 public:
    explicit ProbabilityLocationEventActionDescription(const NodePtr& node)
        : WrappedLocationEventActionDescription(node), _probability(Raw::GetFloat(node, "probability", 0)) {}
    void Make(IEntity& player, IEntity& location) const override {
        if (Random::Shared().Float(0, 1) <= _probability) Action().Make(player, location);
    }

 private:
    float _probability;
};

// Checks the requirement against the player at the moment the action is made, not when the event
// was set up. If it fails, the nested action is skipped and nothing is reported to the caller.
class PlayerRequirementLocationEventActionDescription : public WrappedLocationEventActionDescription {
 public:
    explicit PlayerRequirementLocationEventActionDescription(const NodePtr& node)
        : WrappedLocationEventActionDescription(node),
          _requirement(BuildRule<IRequirement>(node, "requirement")) {}
    void Make(IEntity& player, IEntity& location) const override {
        if (_requirement->Check(&player)) Action().Make(player, location);
    }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

// Holds the reward for the three classes below, which differ only in the entity they award it to.
// The result of Award is ignored in all of them.
class RewardLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit RewardLocationEventActionDescription(const NodePtr& node)
        : LocationEventActionDescription(node), _reward(BuildRule<IReward>(node, "reward")) {}

 protected:
    std::unique_ptr<const IReward> _reward;
};

class PlayerRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity& player, IEntity&) const override { _reward->Award(&player); }
};

// Awards to the character part of the player instead of the profile itself, so the reward must be
// one that works on a character.
class PlayerCharacterRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity& player, IEntity&) const override {
        _reward->Award(&PartOf<IEntity>(&player, "character"));
    }
};

// Here the location is the receiver, so the reward must be one that can act on a location entity.
class LocationRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity&, IEntity& location) const override { _reward->Award(&location); }
};

/// Spawns "amount" characters, each at a position of its own. The location must be a LocationModel.
class SpawnAvatarLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit SpawnAvatarLocationEventActionDescription(const NodePtr& node)
        : LocationEventActionDescription(node),
          _avatarId(Raw::GetId(node, "avatar", "avatars")),
          _position(BuildRule<ILocationSpawnPosition>(node, "position")),
          _rotation(Raw::GetFloat(node, "rotation", 0)),
          _parties(Raw::GetStringList(node, "parties")),
          _behaviour(Raw::TryGetId(node, "behaviour", "behaviours")),
          _amount(Raw::GetInt(node, "amount", 1)) {
        // A missing or empty "reward" leaves the pointer null, and Make then skips the award.
        // Without the size test an empty node would be passed on to BuildRule.
        const NodePtr reward = Raw::TryGetNode(node, "reward");
        if (reward && reward->Size() > 0) _reward = BuildRule<IReward>(node, "reward");
    }

    const std::string& AvatarId() const { return _avatarId; }
    const ILocationSpawnPosition& Position() const { return *_position; }
    // The position is generated inside the loop, so an amount of 3 asks for three positions. An
    // amount of 0 or less spawns nothing.
    void Make(IEntity& player, IEntity& location) const override {
        for (int i = 0; i < _amount; ++i) {
            // The cast is to a reference, so a location of another type throws std::bad_cast
            // before a character is created.
            auto& model = dynamic_cast<LocationModel&>(location);
            const Vector3 position = _position->Generate(player, location);
            CharacterModel& character =
                model.Characters().CreateAvatar(_avatarId, position, &player, _rotation, "", 0);
            // The character already exists in the location at this point. Parties, reward and
            // behaviour are applied in this order, and InitPosition comes last, once the character
            // is set up. If a step throws, the characters made so far remain.
            for (const std::string& party : _parties) model.AddToParty(party, character);
            if (_reward) _reward->Award(&character);
            if (!_behaviour.empty()) character.SetBehaviour(_behaviour);
            character.InitPosition();
        }
    }

 private:
    std::string _avatarId;
    std::unique_ptr<const ILocationSpawnPosition> _position;
    float _rotation;  // degrees about the vertical axis
    std::vector<std::string> _parties;
    std::string _behaviour;  // empty for the avatar's own
    int _amount;
    std::unique_ptr<const IReward> _reward;  // for each new character; may be null
};

}  // namespace

namespace {}

// The keys are what the design data uses to choose a class, so renaming one here means changing
// the data as well. A new action needs an entry here before it can be built by key.
void RegisterLocationEventActions(FactoryBuilder& factory) {
    factory.AddVariant<ILocationEventActionDescription, CompositeLocationEventActionDescription>("composite");
    factory.AddVariant<ILocationEventActionDescription, RandomCompositeLocationEventActionDescription>(
        "random_composite");
    factory.AddVariant<ILocationEventActionDescription, ProbabilityLocationEventActionDescription>(
        "probability");
    factory.AddVariant<ILocationEventActionDescription, PlayerRequirementLocationEventActionDescription>(
        "player_requirement");
    factory.AddVariant<ILocationEventActionDescription, PlayerRewardLocationEventActionDescription>(
        "player_reward");
    factory.AddVariant<ILocationEventActionDescription, PlayerCharacterRewardLocationEventActionDescription>(
        "player_character_reward");
    factory.AddVariant<ILocationEventActionDescription, LocationRewardLocationEventActionDescription>(
        "location_reward");
    factory.AddVariant<ILocationEventActionDescription, SpawnAvatarLocationEventActionDescription>(
        "spawn_avatar");
}

}  // namespace game
