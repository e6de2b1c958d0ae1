/*
 * Builds a state machine from design data, in which each state runs a behaviour tree and may hand
 * over to another state. Names are turned into indexes while the descriptions are built, and the
 * behaviour then makes one runtime node per description in the same order, so one index has to fit
 * both lists. An update goes to the current node alone, which runs its tree, tests its conditions
 * and returns an index if a transition fires. The machine then makes that node current and
 * initialises it. Runtime nodes refer to their descriptions instead of copying them, so the
 * descriptions must outlive them.
 */
#include "ai/Behaviour.h"
#include "ai/conditions/BehaviourNodeCondition.h"
#include "ai/tree/BehaviourTreeNode.h"

#include <optional>

namespace game {
namespace {

/// The position of a node in "nodes". Names are resolved when the design data is built, so a transition to
/// nowhere is an error then and not in the middle of a fight.
size_t IndexOf(const NodePtr& nodes, std::string_view name) {
    // Counts entries in the order of the data: among "idle", "chase" and "flee", the name "chase"
    // gives 1. This is usable as an index only as long as `Nodes` keeps the same order.
    size_t index = 0;
    for (const JsonEntry& node : nodes) {
        if (node.Key() == name) return index;
        ++index;
    }
    throw std::out_of_range("\"" + std::string(name) + "\" is not in nodes");
}

// The design data of one state. Its transitions are stored as indexes, so no name has to be looked
// up during play.
struct BehaviourNodeDescription : Description {
    struct Transition {
        size_t target;
        std::unique_ptr<const IBehaviourNodeConditionDescription> condition;
    };

    // `nodes` is the whole list that this node belongs to. Searching it, and not the descriptions
    // built so far, lets a transition point to a later node or back to this one.
    BehaviourNodeDescription(const std::string& id, const NodePtr& node, const NodePtr& nodes)
        : Description(id, node),
          CheckBefore(Raw::GetBool(node, "check_before", false)),
          BehaviourTree(BuildRule<IBehaviourTreeNodeDescription>(node, "behaviour_tree")) {
        for (const JsonEntry& entry : Raw::GetNode(node, "transitions")) {
            // The key of a transition names the node it leads to. It also serves as the id of the
            // condition and marks the place in both steps below.
            const std::string target(entry.Key());
            const size_t index = AtPlace("transitions", [&] { return IndexOf(nodes, target); });
            Transitions.emplace_back(index, AtPlace("transitions: " + target, [&] {
                                         return BuildTypedDescription<IBehaviourNodeConditionDescription>(
                                             target, entry.Value().AsNode());
                                     }));
        }
    }

    // Decides whether the transitions are tested before or after the tree runs; either way they
    // are tested at most once per update.
    const bool CheckBefore;
    const std::unique_ptr<const IBehaviourTreeNodeDescription> BehaviourTree;
    /// In order of priority.
    std::vector<Transition> Transitions;
};

/// One state of a machine: a behaviour tree and the transitions that leave it.
class BehaviourNode {
 public:
    explicit BehaviourNode(const BehaviourNodeDescription& description) : _description(description) {
        // Keeps the conditions in the order of `description.Transitions`. `CheckTransitions` uses
        // one index for both lists, so none may be skipped or reordered here.
        _transitions.reserve(description.Transitions.size());
        for (const auto& transition : description.Transitions) {
            _transitions.push_back(Instantiate<IBehaviourNodeCondition>(*transition.condition));
        }
        _behaviourTree = Instantiate<IBehaviourTreeNode>(*description.BehaviourTree);
    }

    // Called on every entry, not just the first, so conditions and trees that keep progress have
    // to start over here.
    void Init() {
        for (const auto& condition : _transitions) condition->Init();
        _behaviourTree->Init();
    }

    /// Returns the node to go to.
    std::optional<size_t> Update(double dt, Player& player, LocationModel& location, CharacterModel& owner) {
        // If a transition fires here, the tree does not run in this update. Without `CheckBefore`
        // the tree runs first and the conditions see what it has just done.
        if (_description.CheckBefore) {
            if (const auto next = CheckTransitions(dt, player, location, owner)) return next;
        }
        _behaviourTree->Run(player, location, owner);
        if (_description.CheckBefore) return {};
        return CheckTransitions(dt, player, location, owner);
    }

 private:
    std::optional<size_t> CheckTransitions(double dt, Player& player, LocationModel& location,
                                           CharacterModel& owner) {
        // Every condition receives `dt`, whatever its priority, before the first check. The first
        // one that holds then decides: if 0 fails while 1 and 2 hold, the target of 1 is returned
        // and 2 is not checked.
        for (const auto& condition : _transitions) condition->Update(dt, player, location, owner);
        for (size_t i = 0; i < _transitions.size(); ++i) {
            if (_transitions[i]->Check(player, location, owner)) return _description.Transitions[i].target;
        }
        return {};
    }

    const BehaviourNodeDescription& _description;
    std::vector<std::unique_ptr<IBehaviourNodeCondition>> _transitions;
    std::unique_ptr<IBehaviourTreeNode> _behaviourTree;
};

struct StateMachineBehaviourDescription : BehaviourDescription {
    explicit StateMachineBehaviourDescription(const NodePtr& node) : BehaviourDescription(node) {
        // Kept in a local because the node constructors and the search for the start node both
        // need the complete list.
        const NodePtr nodes = Raw::GetNode(node, "nodes");
        Nodes = AtPlace("nodes", [&] {
            return Descriptions<BehaviourNodeDescription>(
                nodes, [&](const std::string& id, const NodePtr& child) {
                    return std::make_unique<BehaviourNodeDescription>(id, child, nodes);
                });
        });
        StartNode =
            AtPlace("start_node", [&] { return IndexOf(nodes, Raw::GetString(node, "start_node", "")); });
    }

    Descriptions<BehaviourNodeDescription> Nodes;
    size_t StartNode;
};

/// Runs one node per update. A transition initialises its target at once, also when that is the node itself;
/// the target first runs in the next update.
class StateMachineBehaviour : public Behaviour<StateMachineBehaviourDescription> {
 public:
    explicit StateMachineBehaviour(const IBehaviourDescription& description) : Behaviour(description) {
        _nodes.reserve(_description.Nodes.Size());
        for (const auto& [name, node] : _description.Nodes) _nodes.emplace_back(*node);
        // The start node has to be initialised before the first update, which runs the current
        // node without entering it.
        Enter(_description.StartNode);
    }

    void Update(double dt, Player& player, LocationModel& location, CharacterModel& character) override {
        if (const auto next = _nodes[_currentNode].Update(dt, player, location, character)) Enter(*next);
    }
    // Starts again at the start node, even if that is already the current one. Other nodes are
    // left as they are until they are entered.
    void Reset() override { Enter(_description.StartNode); }

 private:
    // The only place that changes the current node, so that none becomes current without being
    // initialised. The index comes from `IndexOf` and thus lies within the list.
    void Enter(size_t node) {
        _currentNode = node;
        _nodes[node].Init();
    }

    std::vector<BehaviourNode> _nodes;
    size_t _currentNode = 0;
};

}  // namespace

void RegisterStateMachine(FactoryBuilder& factory) {
    AddKind<StateMachineBehaviour>(factory, "state_machine");
}

}  // namespace game
