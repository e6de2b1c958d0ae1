// Tree nodes that attack, gather, use items and clear the action queue.

#include "actors/weapons/WeaponDescription.h"
#include "ai/AiCombat.h"
#include "ai/AiQueries.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/Inventories.h"
#include "location/model/actions/ToolActions.h"
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"

namespace game {
namespace {

/// Queues one action per `Init`, once the queue is free, and succeeds when the queue is empty again.
template <class T>
class SingleActionTreeNode : public BehaviourTreeNode<T> {
 public:
    using BehaviourTreeNode<T>::BehaviourTreeNode;
    using Result = EBehaviourTreeNodeResult;

    // Must run before each new visit. Otherwise `_queued` stays set from the last one, and `Run`
    // would report success on an empty queue without queuing anything.
    void Init() override { _queued = false; }
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // This test has to come before the next one, since the node's own action makes the queue
        // non-empty and would otherwise be taken for a foreign one. It waits for the whole queue,
        // so actions added by others prolong RUNNING too.
        if (_queued) return owner.Actions().IsEmpty() ? Result::SUCCESS : Result::RUNNING;
        // A busy queue fails the node and leaves `_queued` false, so a later `Run` can still try.
        if (!owner.Actions().IsEmpty()) return Result::FAIL;
        const Result result = Queue(player, location, owner);
        // SUCCESS and RUNNING both mean that something was queued. After FAIL the flag stays false
        // and the next `Run` calls `Queue` again.
        _queued = result != Result::FAIL;
        return result;
    }

 private:
    /// FAIL when it queued nothing.
    virtual Result Queue(Player& player, LocationModel& location, CharacterModel& owner) = 0;

    bool _queued = false;
};

using AttackTargetBehaviourTreeNodeDescription = BehaviourTreeNodeDescription;

struct AttackTargetBehaviourTreeNode : SingleActionTreeNode<AttackTargetBehaviourTreeNodeDescription> {
    using SingleActionTreeNode::SingleActionTreeNode;
    Result Queue(Player& player, LocationModel& location, CharacterModel& owner) override {
        CharacterModel* target = GetTarget(player, location, owner);
        if (!target) return FAIL;
        // Turns the owner before the attack is queued, in the same call, so the two steps use the
        // same target.
        RotateToTarget(owner, *target);
        QueueAttack(player, location, owner, *target);
        // Keeps the node active; later runs then report RUNNING until the queue has drained.
        return RUNNING;
    }
};

struct HarvestTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit HarvestTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Resources(Raw::GetIdList(node, "resources", "resource_objects")) {}
    const std::vector<std::string> Resources;
};

/// Gathers from where the owner stands: a movement node has to bring it there first.
struct HarvestTreeNode : SingleActionTreeNode<HarvestTreeNodeDescription> {
    using SingleActionTreeNode::SingleActionTreeNode;
    Result Queue(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The distance is measured from the owner's position at this moment, and the listed ids
        // restrict which resources count.
        ResourceObjectModel* resource =
            FindClosestResource(location, owner.Position(), _description.Resources);
        if (!resource) return FAIL;
        auto gathering = MakeOwned<GatheringAction>(owner, player, *resource);
        // Initialised before the move below, after which the local pointer no longer owns the
        // action.
        gathering->Init();
        owner.Actions().Add(std::move(gathering));
        // Ends the node on the run that queues the gathering, where an attack returns RUNNING. The
        // work goes on in the queue, so a single-action node that follows fails while it is still
        // there.
        return SUCCESS;
    }
};

/// Strikes with a series of default weapons, each once the strike before it has left the head of the queue.
template <class T>
class StrikeSequenceTreeNode : public BehaviourTreeNode<T> {
 public:
    using BehaviourTreeNode<T>::BehaviourTreeNode;
    // Starts the series again from the first strike and forgets the last action, so a strike left
    // from an earlier visit is not taken for one of this visit.
    void Init() override {
        _currentAction = nullptr;
        _currentActionIndex = 0;
    }

 protected:
    // Compares identity, not kind: another attack at the head of the queue does not count as this
    // node's strike.
    bool IsStriking(CharacterModel& owner) const { return _currentAction == &owner.Actions().Peek(); }
    void Strike(Player& player, LocationModel& location, CharacterModel& owner, CharacterModel& target) {
        // Passes the weapon that is the default at this moment, so callers have to switch the
        // default weapon before they call `Strike`.
        _currentAction =
            &QueueAttack(player, location, owner, target, &owner.CurrentDefaultWeaponDescription());
        // Counts strikes when they are queued, not when they end, so the index already points to
        // the next one while the current one plays.
        ++_currentActionIndex;
    }

    size_t _currentActionIndex = 0;

 private:
    Handle<EntityAction> _currentAction;
};

struct ComboTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit ComboTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Strikes(Raw::GetIdList(node, "strikes", "weapons")) {}
    const std::vector<std::string> Strikes;
};

struct ComboTreeNode : StrikeSequenceTreeNode<ComboTreeNodeDescription> {
    using StrikeSequenceTreeNode::StrikeSequenceTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // Tested before `IsStriking`, so the node succeeds on the run after the last strike was
        // queued, even if that strike is still playing. With three strikes the index is 3 by then.
        if (_currentActionIndex >= _description.Strikes.size()) return SUCCESS;
        if (IsStriking(owner)) return RUNNING;
        CharacterModel* target = GetTarget(player, location, owner);
        // Losing the target ends the series with FAIL, and the index stays where it was until
        // `Init` resets it.
        if (!target) return FAIL;
        RotateToTarget(owner, *target);
        // Has to precede `Strike`, which reads the current default weapon. This node does not
        // switch back afterwards, so the last strike's weapon remains the default.
        owner.SwitchDefaultWeapon(_description.Strikes[_currentActionIndex]);
        Strike(player, location, owner, *target);
        return RUNNING;
    }
};

struct RandomComboTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit RandomComboTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), StrikeProbabilities(ReadWeaponTable(node, "strikes")) {}
    // Pairs in a vector keep the order of the series. Each chance applies only if the strikes
    // before it were taken: with 0.8 and 0.5, both are struck in 0.8 * 0.5 = 40% of cases.
    const std::vector<std::pair<std::string, float>> StrikeProbabilities;
};

/// Takes each strike with its probability and ends at the first one that it does not take.
struct RandomComboTreeNode : StrikeSequenceTreeNode<RandomComboTreeNodeDescription> {
    using StrikeSequenceTreeNode::StrikeSequenceTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        const auto& strikes = _description.StrikeProbabilities;
        if (_currentActionIndex >= strikes.size()) return SUCCESS;
        // Also limits the draw below to one per strike, since a strike that is still playing
        // returns here first.
        if (IsStriking(owner)) return RUNNING;
        CharacterModel* target = GetTarget(player, location, owner);
        if (!target) return FAIL;
        const auto& [weaponId, probability] = strikes[_currentActionIndex];
        if (Random::Shared().Float(0, 1) > probability) {
            // Moves the index to the end, so further runs succeed without drawing again until
            // `Init`. Refusing even the first strike counts as success, not failure.
            _currentActionIndex = strikes.size();
            return SUCCESS;
        }
        owner.SwitchDefaultWeapon(weaponId);
        RotateToTarget(owner, *target);
        Log("Attack combo with " + weaponId);
        Strike(player, location, owner, *target);
        return RUNNING;
    }
};

struct UseItemTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit UseItemTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Item(Raw::GetId(node, "item", "inventory_stacks")) {}
    const std::string Item;
};

struct UseItemTreeNode : BehaviourTreeNode<UseItemTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel&, CharacterModel& owner) override {
        const auto [inventories, stack] = FindCarried(owner, _description.Item, 1);
        if (!stack) return FAIL;
        // Takes effect at once and does not go through the action queue, so a busy owner can use
        // items too. The inventories come from the same lookup as the stack.
        stack->UseBehaviour().Use(player, owner, *inventories);
        return SUCCESS;
    }
};

struct SwitchWeaponTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit SwitchWeaponTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Weapons(node) {}
    // Built from the whole node and not from one key, so `WeaponWeights` does its own reading of
    // the JSON.
    const WeaponWeights Weapons;
};

struct SwitchWeaponTreeNode : BehaviourTreeNode<SwitchWeaponTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // The result only decides whether to log. The node succeeds either way, so a sequence goes
        // on when the weapon stays the same.
        if (_description.Weapons.SwitchDefaultWeapon(owner)) {
            Log("Current weapon " + owner.DefaultWeaponDescription().Id());
        }
        return SUCCESS;
    }
};

using CleanOutInventoryTargetTreeNodeDescription = BehaviourTreeNodeDescription;

/// Robs the player's character, whoever the owner's target is.
struct CleanOutInventoryTargetTreeNode : BehaviourTreeNode<CleanOutInventoryTargetTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player& player, LocationModel&, CharacterModel&) override {
        player.Character().Inventories().ClearCells();
        // Equipment is held apart from the inventories and needs a clear of its own. Nothing taken
        // here is handed to the owner.
        player.Character().Equip().ClearCells();
        return SUCCESS;
    }
};

using ClearActionsBehaviourTreeNodeDescription = BehaviourTreeNodeDescription;

struct ClearActionsBehaviourTreeNode : BehaviourTreeNode<ClearActionsBehaviourTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel& owner) override {
        // Drops the whole queue, whichever node filled it, so that a single-action node that
        // follows finds it free instead of failing.
        owner.Actions().Clear();
        return SUCCESS;
    }
};

}  // namespace

// Binds each node class to its kind name. "combo" and "random_combo" share their strike tracking
// but read "strikes" differently: a list of ids for one, a weapon table with chances for the
// other.
void RegisterActionNodes(FactoryBuilder& factory) {
    AddKind<AttackTargetBehaviourTreeNode>(factory, "attack_target");
    AddKind<HarvestTreeNode>(factory, "harvest_resource");
    AddKind<ComboTreeNode>(factory, "combo");
    AddKind<RandomComboTreeNode>(factory, "random_combo");
    AddKind<UseItemTreeNode>(factory, "use_item");
    AddKind<SwitchWeaponTreeNode>(factory, "switch_weapon");
    AddKind<CleanOutInventoryTargetTreeNode>(factory, "clean_out_inventory_target");
    AddKind<ClearActionsBehaviourTreeNode>(factory, "clear_actions");
}

}  // namespace game
