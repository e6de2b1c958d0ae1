// Tree nodes that change variables, stats, states and triggers, speak, or give rewards. All act at once.

#include "ai/AiQueries.h"
#include "ai/IPointOfInterest.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "platform/animation/AnimatorId.h"
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "rules/IAmount.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

namespace game {
namespace {

// Also serves "add_var" through an alias, where `Value` is the difference to add instead of the
// new value.
struct SetVarTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SetVarTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Key(Raw::GetString(node, "key", "")),
          Value(BuildRule<IAmount>(node, "value")) {}
    const std::string Key;
    const std::unique_ptr<const IAmount> Value;
};

struct SetVarTreeNode : BehaviourTreeNode<SetVarTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // The amount is generated for the owner during the run, not when the data is read, so each
        // update can store a different value.
        owner.Ai().SetVar(_description.Key, _description.Value->Generate(&owner));
        return SUCCESS;
    }
};

using AddVarTreeNodeDescription = SetVarTreeNodeDescription;

// Adds once per run, not once per `Init`. With a value of 2, three updates raise the variable by
// 6. Wrapped in a "counter" node with a count of 1, it rises by 2 until the next `Init`.
struct AddVarTreeNode : BehaviourTreeNode<AddVarTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        const std::string& key = _description.Key;
        // The old value is read by the same key that is written, so several of these nodes with
        // one key add up, even within a single update.
        owner.Ai().SetVar(key, owner.Ai().GetVar(key) + _description.Value->Generate(&owner));
        // Reads the variable back, so the log shows what is stored and not what was meant to be
        // stored.
        Log(key + " " + ToText(owner.Ai().GetVar(key)));
        return SUCCESS;
    }
};

struct SetVarRandomTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SetVarRandomTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Key(Raw::GetString(node, "key", "")),
          Range(Raw::GetFloatList(node, "range")) {
        // Checked while the description is built, so that `Run` can use the entries 0 and 1
        // without a test. Entries after the second are ignored.
        if (Range.size() < 2) throw JsonError("\"range\" needs a minimum and a maximum");
    }
    const std::string Key;
    const std::vector<float> Range;
};

struct SetVarRandomTreeNode : BehaviourTreeNode<SetVarRandomTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Draws a new number on each run. In a tree that runs in every update the variable keeps
        // changing, unless a "counter" node limits the runs.
        owner.Ai().SetVar(_description.Key,
                          Random::Shared().Float(_description.Range[0], _description.Range[1]));
        return SUCCESS;
    }
};

// The common end of "set_stat" and "add_stat". It logs the amount read back from the stat rather
// than the argument, so the two can be compared if the resource does not take the amount as given.
void SetStat(IResource& stat, double amount) {
    stat.SetAmount(amount);
    Log(stat.Id() + " = " + ToText(stat.Amount()));
}

// Shared by "set_stat" and "add_stat": `Amount` is the new amount for the first and the change for
// the second, where a negative number lowers the stat. If it is omitted, the first sets 0 and the
// second changes nothing.
struct SetStatTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SetStatTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Stat(Raw::GetId(node, "stat", StatIds)),
          Amount(Raw::GetDouble(node, "amount", 0)) {}
    const std::string Stat;
    const double Amount;
};

struct SetStatTreeNode : BehaviourTreeNode<SetStatTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Writes the same amount on each run, so while this node runs in every update, changes
        // made to the stat in between are overwritten.
        SetStat(owner.Stats()[_description.Stat], _description.Amount);
        return SUCCESS;
    }
};

using AddStatTreeNodeDescription = SetStatTreeNodeDescription;

struct AddStatTreeNode : BehaviourTreeNode<AddStatTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        IResource& stat = owner.Stats()[_description.Stat];
        // The change is applied to the amount of this moment, so it repeats with each run: an
        // amount of -5 over two updates asks for 10 less in total.
        SetStat(stat, stat.Amount() + _description.Amount);
        return SUCCESS;
    }
};

// Shared by the two nodes below, which differ only in whether they switch the state on or off.
struct StateTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit StateTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), State(Raw::GetId(node, "state", "states")) {}
    const std::string State;
};

struct ActivateStateTreeNode : BehaviourTreeNode<StateTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Nothing here undoes the activation when the tree stops running. A tree that wants the
        // state gone needs a "deactivate_state" node or another way to end it.
        owner.States().Activate(_description.State);
        return SUCCESS;
    }
};

struct DeactivateStateTreeNode : BehaviourTreeNode<StateTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        owner.States().Deactivate(_description.State);
        return SUCCESS;
    }
};

// Holds what is said and how it is shown, not who says it. The speaker is chosen by the node
// class: the owner for "phrase", the player's character for "player_phrase".
struct PhraseTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit PhraseTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Phrase(Raw::GetTerm(node, "phrase")),
          HudType(static_cast<NotifyHudType>(Raw::GetInt(node, "hud", 0))) {}
    const std::string Phrase;
    // Given in the data as the number of the enum value; 0 applies when it is omitted.
    const NotifyHudType HudType;
};

struct PhraseTreeNode : BehaviourTreeNode<PhraseTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Called on each run, so a phrase meant to be said once per `Init` belongs under a
        // "counter" node with a count of 1.
        owner.CallPhrase(_description.Phrase, _description.HudType);
        return SUCCESS;
    }
};

using PlayerPhraseTreeNodeDescription = PhraseTreeNodeDescription;

struct PlayerPhraseTreeNode : BehaviourTreeNode<PlayerPhraseTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel&, CharacterModel&) override {
        // The owner plays no part here; its tree merely decides when the player's character
        // speaks.
        player.Character().CallPhrase(_description.Phrase, _description.HudType);
        return SUCCESS;
    }
};

// Holds the reward without its receiver, so "character_reward" can use the same description.
struct PlayerRewardTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit PlayerRewardTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Reward(BuildRule<IReward>(node, "reward")) {}
    const std::unique_ptr<const IReward> Reward;
};

struct PlayerRewardTreeNode : BehaviourTreeNode<PlayerRewardTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel&, CharacterModel&) override {
        // Awarded to the player object itself, not to its character, and again on each run.
        // Without a "counter" around it, a tree that runs for ten updates awards it ten times.
        _description.Reward->Award(&player);
        return SUCCESS;
    }
};

using CharacterRewardTreeNodeDescription = PlayerRewardTreeNodeDescription;

struct CharacterRewardTreeNode : BehaviourTreeNode<CharacterRewardTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Here the receiver is the character that runs the tree, so the reward has to be of a sort
        // that can be given to a character.
        _description.Reward->Award(&owner);
        return SUCCESS;
    }
};

struct SetLocationTriggerTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SetLocationTriggerTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Trigger(Raw::GetString(node, "trigger", "")),
          Value(Raw::GetBool(node, "value", false)) {}
    const std::string Trigger;
    // Leaving "value" out sets the trigger to false, so a node that is to raise it must say so.
    const bool Value;
};

struct SetLocationTriggerTreeNode : BehaviourTreeNode<SetLocationTriggerTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel& location, CharacterModel&) override {
        // Writes to the location instead of the owner: characters whose trees name the same
        // trigger there overwrite each other's value, and the last one to run wins.
        location.SetTrigger(nullptr, _description.Trigger, _description.Value);
        return SUCCESS;
    }
};

struct SetAnimationTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SetAnimationTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Animation(Raw::GetString(node, "animation", "")),
          Index(Raw::GetInt(node, "index", 0)) {}
    const std::string Animation;
    const int Index;
};

struct SetAnimationTreeNode : BehaviourTreeNode<SetAnimationTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // The call is repeated on each run, and the node does not wait for the animation: SUCCESS
        // only means that it was asked for.
        owner.CallAnimation(AnimatorId(_description.Animation), _description.Index);
        return SUCCESS;
    }
};

// Keeps a rule for finding a point together with the key to store its result under.
// "move_to_point_of_interest" reads stored points by such a key.
struct AddPointOfInterestTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit AddPointOfInterestTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Key(Raw::GetDeclaredId(node, "key", StoredPoints)),
          Point(BuildRule<IPointOfInterest>(node, "point")) {}
    const std::string Key;
    const std::unique_ptr<const IPointOfInterest> Point;
};

struct AddPointOfInterestTreeNode : BehaviourTreeNode<AddPointOfInterestTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // Stores the point as it is at this moment. If it was derived from something that moves,
        // the stored one stays behind until this node runs again. In a composite this node belongs
        // before the one that walks to the point, as children run in order.
        owner.Ai().SetPointOfInterest(_description.Key,
                                      _description.Point->Generate(player, location, owner));
        return SUCCESS;
    }
};

}  // namespace

// The strings are the kinds by which design data names these nodes, so changing one breaks the
// data that uses it. The aliased descriptions still get a separate kind for each node class.
void RegisterStateNodes(FactoryBuilder& factory) {
    AddKind<SetVarTreeNode>(factory, "set_var");
    AddKind<AddVarTreeNode>(factory, "add_var");
    AddKind<SetVarRandomTreeNode>(factory, "set_random_var");
    AddKind<SetStatTreeNode>(factory, "set_stat");
    AddKind<AddStatTreeNode>(factory, "add_stat");
    AddKind<ActivateStateTreeNode>(factory, "activate_state");
    AddKind<DeactivateStateTreeNode>(factory, "deactivate_state");
    AddKind<PhraseTreeNode>(factory, "phrase");
    AddKind<PlayerPhraseTreeNode>(factory, "player_phrase");
    AddKind<PlayerRewardTreeNode>(factory, "player_reward");
    AddKind<CharacterRewardTreeNode>(factory, "character_reward");
    AddKind<SetLocationTriggerTreeNode>(factory, "set_location_trigger");
    AddKind<SetAnimationTreeNode>(factory, "set_animation");
    AddKind<AddPointOfInterestTreeNode>(factory, "add_point_of_interest");
}

}  // namespace game
