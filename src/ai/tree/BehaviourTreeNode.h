#pragma once

#include "ai/AiFactory.h"
#include "rules/Rule.h"

namespace game {

class CharacterModel;
class LocationModel;
class Player;

enum class EBehaviourTreeNodeResult {
    RUNNING = 0,  ///< busy, wants to run again
    SUCCESS = 1,  ///< done, or nothing to do
    FAIL = 2,     ///< cannot do its job now
};

/// The design data of a tree node. It has no id.
class IBehaviourTreeNodeDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IBehaviourTreeNodeDescription>(const NodePtr& node);
    explicit IBehaviourTreeNodeDescription(const NodePtr& node) : TypedDescription("", node) {}
};

/// Enough for a kind without settings, and the base of all others.
class BehaviourTreeNodeDescription : public IBehaviourTreeNodeDescription {
 public:
    using IBehaviourTreeNodeDescription::IBehaviourTreeNodeDescription;
};

struct WrappedBehaviourTreeNodeDescription : BehaviourTreeNodeDescription {
    explicit WrappedBehaviourTreeNodeDescription(const NodePtr& node)
        : BehaviourTreeNodeDescription(node), Node(BuildRule<IBehaviourTreeNodeDescription>(node, "node")) {}
    const std::unique_ptr<const IBehaviourTreeNodeDescription> Node;
};

/// An entry of "behaviour_tree_nodes", which "external" nodes refer to.
class BehaviourTreeNodeDescriptionContainer : public Description {
 public:
    BehaviourTreeNodeDescriptionContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _node(BuildTypedDescription<IBehaviourTreeNodeDescription>(node)) {}
    const IBehaviourTreeNodeDescription& BehaviourTreeNodeDescription() const { return *_node; }

 private:
    std::unique_ptr<const IBehaviourTreeNodeDescription> _node;
};

/// A node of a behaviour tree, owned by its parent; the root is owned by a state machine node.
class IBehaviourTreeNode {
 public:
    using Family = IBehaviourTreeNode;
    using DescriptionFamily = IBehaviourTreeNodeDescription;
    using Creation = std::unique_ptr<IBehaviourTreeNode>(const DescriptionFamily& description);
    using Result = EBehaviourTreeNodeResult;
    using enum EBehaviourTreeNodeResult;

    virtual ~IBehaviourTreeNode() = default;
    /// When the state machine node is entered. An action that the node has queued runs on unwatched.
    virtual void Init() = 0;
    /// Once per AI update.
    virtual Result Run(Player& player, LocationModel& location, CharacterModel& owner) = 0;
};

/// Base of all tree nodes; a stateless one overrides `Run` alone. `T` is its description class.
template <class T>
class BehaviourTreeNode : public IBehaviourTreeNode {
 public:
    using DescriptionType = T;

    explicit BehaviourTreeNode(const IBehaviourTreeNodeDescription& description)
        : _description(dynamic_cast<const T&>(description)) {}

    void Init() override {}

 protected:
    const T& _description;
};

/// A decorator: a node with one child.
template <class T>
class WrappedBehaviourTreeNode : public BehaviourTreeNode<T> {
 public:
    explicit WrappedBehaviourTreeNode(const IBehaviourTreeNodeDescription& description)
        : BehaviourTreeNode<T>(description),
          _node(Instantiate<IBehaviourTreeNode>(*this->_description.Node)) {}

    void Init() override { _node->Init(); }
    EBehaviourTreeNodeResult Run(Player& player, LocationModel& location, CharacterModel& owner) override {
        return _node->Run(player, location, owner);
    }

 private:
    const std::unique_ptr<IBehaviourTreeNode> _node;
};

}  // namespace game
