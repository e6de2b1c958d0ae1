// Tree nodes that choose, share and drop the owner's target.

#include "ai/AiCombat.h"
#include "ai/AiQueries.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"

namespace game {
namespace {

struct DetectTargetTreeNodeDescription : BehaviourTreeNodeDescription {
    // The detector reads its settings from the same data node as the tree node, not from a nested
    // object.
    explicit DetectTargetTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Detector(node) {}
    const TargetDetector Detector;
};

/// Unlike the condition of the same key it accepts corpses; its requirement can rule them out.
struct DetectTargetTreeNode : BehaviourTreeNode<DetectTargetTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        const CharacterModel* target = _description.Detector.ClosestTarget(
            player, location, owner, TargetDetector::Candidates::LivingAndDead);
        // The previous target is kept when nobody is found. A tree that wants it dropped has to
        // use "clear_target".
        if (!target) return FAIL;
        // The player is recorded in its own way and everybody else by the index in the location's
        // characters. Readers therefore have to ask `TargetPlayer` before they use `TargetIndex`,
        // as `SharePartyTargetTreeNode` does.
        if (target == &player.Character()) {
            owner.Ai().SetPlayerTarget();
        } else {
            owner.Ai().SetTarget(location.Characters().GetIndex(*target));
        }
        return SUCCESS;
    }
};

struct DetectPlayerRadiusTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit DetectPlayerRadiusTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          DetectRadius(Raw::GetFloat(node, "sqr_radius", 0)),
          DetectRequirement(BuildRule<IRequirement>(node, "detect_requirement")) {}
    // A squared distance, as the data key says: 25 lets the player be noticed up to and including
    // 5 units away. The default of 0 demands identical positions.
    const float DetectRadius;
    const std::unique_ptr<const IRequirement> DetectRequirement;
};

struct DetectPlayerRadiusTreeNode : BehaviourTreeNode<DetectPlayerRadiusTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel&, CharacterModel& owner) override {
        const CharacterModel& target = player.Character();
        // Death and distance are settled first, so the requirement is only evaluated for a living
        // player within reach.
        if (target.IsDead() || SqrDistance(owner.Position(), target.Position()) > _description.DetectRadius)
            return FAIL;
        // Has to precede the check, which reads these arguments. They are filled in again on each
        // run, because the member is reused.
        SetWatcherArguments(_arguments, owner);
        if (!_description.DetectRequirement->Check(&target, &_arguments)) return FAIL;
        owner.Ai().SetPlayerTarget();
        return SUCCESS;
    }

 private:
    // Lives in the node and not in the description, which is const and may serve several nodes.
    Arguments _arguments;
};

using SetTargetPlayerTreeNodeDescription = BehaviourTreeNodeDescription;

struct SetTargetPlayerTreeNode : BehaviourTreeNode<SetTargetPlayerTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Sets the target without any test of distance, life or requirement, unlike
        // "radius_detect_player".
        owner.Ai().SetPlayerTarget();
        return SUCCESS;
    }
};

using ClearTargetBehaviourTreeNodeDescription = BehaviourTreeNodeDescription;

struct ClearTargetBehaviourTreeNode : BehaviourTreeNode<ClearTargetBehaviourTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        owner.Ai().ClearTarget();
        return SUCCESS;
    }
};

struct AddToPartyTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit AddToPartyTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), PartyId(Raw::GetString(node, "party", "")) {}
    const std::string PartyId;
};

struct AddToPartyTreeNode : BehaviourTreeNode<AddToPartyTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel& location, CharacterModel& owner) override {
        // The owner joins on each run, and nothing here makes it leave again. "share_party_target"
        // reaches only characters that have joined one of the owner's parties.
        location.AddToParty(_description.PartyId, owner);
        return SUCCESS;
    }
};

using SharePartyTargetTreeNodeDescription = BehaviourTreeNodeDescription;

/// Gives the owner's target, or the lack of one, to everybody in its parties.
struct SharePartyTargetTreeNode : BehaviourTreeNode<SharePartyTargetTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel& location, CharacterModel& owner) override {
        for (const std::string& party : owner.Ai().Parties()) {
            for (CharacterModel* member : location.GetParty(party)) {
                // Skipping the owner also keeps its target unchanged during the loops, so a member
                // met in two parties is given the same target twice.
                if (member == &owner) continue;
                if (owner.Ai().TargetPlayer()) {
                    member->Ai().SetPlayerTarget();
                } else {
                    // The index can be passed on as it is, because the members come from the same
                    // location as the owner. It replaces whatever target the member had.
                    member->Ai().SetTarget(owner.Ai().TargetIndex());
                }
            }
        }
        return SUCCESS;
    }
};

}  // namespace

// "radius_detect_target" can also end up with the player as target, so the two detecting kinds
// overlap; they differ in candidates and in how the reach is given.
void RegisterTargetNodes(FactoryBuilder& factory) {
    AddKind<DetectTargetTreeNode>(factory, "radius_detect_target");
    AddKind<DetectPlayerRadiusTreeNode>(factory, "radius_detect_player");
    AddKind<SetTargetPlayerTreeNode>(factory, "set_target_player");
    AddKind<ClearTargetBehaviourTreeNode>(factory, "clear_target");
    AddKind<AddToPartyTreeNode>(factory, "add_to_party");
    AddKind<SharePartyTargetTreeNode>(factory, "share_party_target");
}

}  // namespace game
