#pragma once

#include "design/Saved.h"
#include "inventory/IInventoryStack.h"

#include <memory>

namespace game {

/// Base of every stack kind. "inventory_stacks" defines the item; a stack keeps its state in its own save
/// node.
class InventoryStack : public IInventoryStack {
 public:
    InventoryStack(const std::string& id, const NodePtr& design);
    ~InventoryStack() override;

    /// Builds the stack kind that the item's design names. Throws for an unknown item.
    static Owned<IInventoryStack> Build(const std::string& id, const NodePtr& save = JsonNode::Make());
    static NodePtr DesignOf(const std::string& id);

    const std::string& Id() const override { return _id; }
    const std::string& Type() const override { return _type; }
    const std::vector<std::string>& Tags() const override { return _tags; }
    bool Useable() const override { return _useable; }
    const IInventoryItemBehaviour& UseBehaviour() const override { return *_useBehaviour; }
    const LiveNode& Node() const override { return _node; }

 protected:
    const NodePtr& Design() const { return _design; }
    /// `value + diff` clamped to 0 and `maximum`, without overflow.
    static int AddClamped(int value, int diff, int maximum);

 private:
    std::string _id;
    std::string _type;
    NodePtr _design;
    bool _useable;
    std::vector<std::string> _tags;
    std::unique_ptr<const IInventoryItemBehaviour> _useBehaviour;
    LiveNode _node{1};
};

/// Base of the unstackable items.
class OneUnitStack : public InventoryStack {
 public:
    using InventoryStack::InventoryStack;
    int GetAmount() const override { return 1; }
    int MaxAmount() const override { return 1; }
    int ChangeAmount(int diff) override { return diff; }
    bool IsEmpty() const override { return false; }
    bool CheckMerge(const IInventoryStack&) const override { return false; }
};

}  // namespace game
