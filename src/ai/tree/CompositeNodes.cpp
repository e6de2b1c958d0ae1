// The structure of a behaviour tree: composites, decorators and references to shared subtrees.

#include "actors/CharacterModel.h"
#include "ai/tree/BehaviourTreeNode.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "location/model/LocationModel.h"
#include "rules/IRequirement.h"

namespace game {
namespace {

using NullBehaviourTreeNodeDescription = BehaviourTreeNodeDescription;

// Does nothing and reports SUCCESS. As SUCCESS is the neutral result of a composite, a null child
// never changes what its parent returns.
struct NullBehaviourTreeNode : BehaviourTreeNode<NullBehaviourTreeNodeDescription> {
    using BehaviourTreeNode::BehaviourTreeNode;
    Result Run(Player&, LocationModel&, CharacterModel&) override { return SUCCESS; }
};

// Owns the descriptions of the children. A node built from it keeps only a reference to it, so the
// description has to outlive the node.
struct CompositeBehaviourTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit CompositeBehaviourTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node),
          Nodes(BuildRules<IBehaviourTreeNodeDescription>(node, "nodes")) {}
    const std::vector<std::unique_ptr<const IBehaviourTreeNodeDescription>> Nodes;
};

/// A parallel node, not a sequence: every child runs in every update. FAIL outranks RUNNING outranks SUCCESS.
class CompositeBehaviourTreeNode : public BehaviourTreeNode<CompositeBehaviourTreeNodeDescription> {
 public:
    // Instantiates one node per child description, in the order of `Nodes`. A child that is itself
    // a composite does the same in its own constructor, so building the root builds the whole
    // subtree.
    explicit CompositeBehaviourTreeNode(const IBehaviourTreeNodeDescription& description)
        : BehaviourTreeNode(description) {
        _nodes.reserve(_description.Nodes.size());
        for (const auto& child : _description.Nodes)
            _nodes.push_back(Instantiate<IBehaviourTreeNode>(*child));
    }

    // Reaches every child, whatever it returned last. Without this, nested counters would keep
    // their count and moving nodes would still take their action as queued.
    void Init() override {
        for (const auto& child : _nodes) child->Init();
    }
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The starting value is also the answer of a composite without children.
        Result result = SUCCESS;
        for (const auto& child : _nodes) {
            const Result childResult = child->Run(player, location, owner);
            // Only the merging depends on earlier results; the child has already run. RUNNING,
            // FAIL, SUCCESS gives RUNNING, then FAIL, and stays FAIL. RUNNING, SUCCESS stays
            // RUNNING, because SUCCESS never overwrites anything.
            if (result != FAIL && childResult != SUCCESS) result = childResult;
        }
        return result;
    }

 private:
    std::vector<std::unique_ptr<IBehaviourTreeNode>> _nodes;
};

// Keeps the id alone. The entry is looked up in the constructor of `ExternalTreeNode`, once for
// each node built.
struct ExternalTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit ExternalTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), BehaviourId(Raw::GetId(node, "node", "behaviour_tree_nodes")) {}
    const std::string BehaviourId;
};

/// A private copy of an entry of "behaviour_tree_nodes".
class ExternalTreeNode : public BehaviourTreeNode<ExternalTreeNodeDescription> {
 public:
    explicit ExternalTreeNode(const IBehaviourTreeNodeDescription& description)
        : BehaviourTreeNode(description) {
        // The current context must already hold the design data here. The entry's description is
        // shared by all references to it, while the node made from it below belongs to this one,
        // so counts and queued flags stay separate.
        const auto& shared = GameContext::Current().Design().BehaviourTreeNodes()[_description.BehaviourId];
        _node = AtPlace("behaviour_tree_nodes", shared.Id(), [&] {
            return Instantiate<IBehaviourTreeNode>(shared.BehaviourTreeNodeDescription());
        });
    }

    void Init() override { _node->Init(); }
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        return _node->Run(player, location, owner);
    }

 private:
    std::unique_ptr<IBehaviourTreeNode> _node;
};

struct CounterBehaviourTreeNodeDescription : WrappedBehaviourTreeNodeDescription {
    explicit CounterBehaviourTreeNodeDescription(const NodePtr& node)
        : WrappedBehaviourTreeNodeDescription(node), Count(Raw::GetInt(node, "count", 0)) {}
    // With the default of 0 the child never runs and the node just reports SUCCESS.
    const int Count;
};

/// Runs its child at most "count" times per `Init`, whatever the child returns.
class CounterBehaviourTreeNode : public WrappedBehaviourTreeNode<CounterBehaviourTreeNodeDescription> {
 public:
    using WrappedBehaviourTreeNode::WrappedBehaviourTreeNode;
    void Init() override {
        // The child has to restart along with the count, otherwise the new runs would continue
        // from its old state.
        WrappedBehaviourTreeNode::Init();
        _counted = 0;
    }
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // With a count of 2, the first two updates return the child's result and the third returns
        // SUCCESS without running it. RUNNING uses up a run too, so a child that needs many
        // updates is no longer watched once the count is spent.
        if (_counted >= _description.Count) return SUCCESS;
        ++_counted;
        return WrappedBehaviourTreeNode::Run(player, location, owner);
    }

 private:
    int _counted = 0;
};

struct CheckVarEqualTreeNodeDescription : WrappedBehaviourTreeNodeDescription {
    explicit CheckVarEqualTreeNodeDescription(const NodePtr& node)
        : WrappedBehaviourTreeNodeDescription(node),
          Key(Raw::GetString(node, "key", "")),
          Value(Raw::GetDouble(node, "value", 0)) {}
    const std::string Key;
    const double Value;
};

struct CheckVarEqualTreeNode : WrappedBehaviourTreeNode<CheckVarEqualTreeNodeDescription> {
    using WrappedBehaviourTreeNode::WrappedBehaviourTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // An exact comparison of doubles: reliable for whole numbers, but ten additions of 0.1 do
        // not equal 1. On a mismatch the child is skipped, not reset, so it resumes with its old
        // state when the variable matches again.
        if (owner.Ai().GetVar(_description.Key) != _description.Value) return FAIL;
        return WrappedBehaviourTreeNode::Run(player, location, owner);
    }
};

struct RequirementTreeNodeDescription : WrappedBehaviourTreeNodeDescription {
    explicit RequirementTreeNodeDescription(const NodePtr& node)
        : WrappedBehaviourTreeNodeDescription(node),
          Requirement(BuildRule<IRequirement>(node, "requirement")) {}
    const std::unique_ptr<const IRequirement> Requirement;
};

struct LocationRequirementTreeNode : WrappedBehaviourTreeNode<RequirementTreeNodeDescription> {
    using WrappedBehaviourTreeNode::WrappedBehaviourTreeNode;
    Result Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        // The requirement is put to the location, not to the owner or the player. It is checked
        // again in every update, so the child stops being run as soon as it no longer holds.
        if (!_description.Requirement->Check(&location)) return FAIL;
        return WrappedBehaviourTreeNode::Run(player, location, owner);
    }
};

}  // namespace

// The node classes above are local to this file, so other code can reach them only through the
// kinds added here.
void RegisterCompositeNodes(FactoryBuilder& factory) {
    AddKind<NullBehaviourTreeNode>(factory, "null");
    AddKind<CompositeBehaviourTreeNode>(factory, "composite");
    AddKind<ExternalTreeNode>(factory, "external");
    AddKind<CounterBehaviourTreeNode>(factory, "counter");
    AddKind<CheckVarEqualTreeNode>(factory, "check_var_equal");
    AddKind<LocationRequirementTreeNode>(factory, "location_requirement");
}

}  // namespace game
