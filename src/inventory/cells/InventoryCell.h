/*
 * Holds at most one stack per cell and reports what happens to it. The base owns the stack and its
 * save node, and a null stack pointer is what makes a cell empty. A change in the stack goes from
 * HandleStackChanged to the virtual OnStackChanged, which by default raises Changed with the cell.
 * The derived kinds differ in Check, the test of whether a stack may go in.
 */
#pragma once

#include "inventory/IInventoryCell.h"
#include "platform/base/Owned.h"

namespace game {

/// Base of every kind.
class InventoryCell : public IInventoryCell {
 public:
    InventoryCell(IEntity* character, const std::string& id, int inventoryIndex, const NodePtr& design,
                  const NodePtr& save);
    ~InventoryCell() override;

    const std::string& Id() const override { return _id; }
    const std::string& Type() const override { return _type; }
    int InventoryIndex() const override { return _inventoryIndex; }
    // Null while the cell is empty. The cell keeps ownership of what it returns.
    IInventoryStack* Stack() const override { return _stack.get(); }
    bool IsEmpty() const override { return !_stack; }
    bool IsReadable() const override { return _isReadable; }
    bool IsWritable() const override { return _isWritable; }
    // The base allows removal whatever cell is passed; a kind that restricts it has to override
    // this.
    bool CheckRemove(const IInventoryCell*) const override { return true; }
    void Add(const IInventoryStack& stack) override;
    void Remove() override;
    /// {"stack_id", "stack": the save node of the stack}
    const LiveNode& Node() const override { return _node; }

 protected:
    IEntity* Character() const { return _character; }
    // An override that does not call this version also stops Changed from being raised for changes
    // of the stack.
    virtual void OnStackChanged(IInventoryStack&) { Changed.Raise(*this); }

 private:
    void AttachStack(Owned<IInventoryStack> stack);
    void HandleStackChanged(IInventoryStack& stack) { OnStackChanged(stack); }

    IEntity* _character;
    std::string _id;
    int _inventoryIndex;
    std::string _type;
    bool _isReadable, _isWritable;
    Owned<IInventoryStack> _stack;
    LiveNode _node{2};
};

class SimpleInventoryCell : public InventoryCell {
 public:
    using InventoryCell::InventoryCell;
    bool Check(const IInventoryStack&) const override { return true; }
};

/// Accepts items with its tag.
class TagInventoryCell : public InventoryCell {
 public:
    TagInventoryCell(IEntity* character, const std::string& id, int inventoryIndex, const NodePtr& design,
                     const NodePtr& save);
    const std::string& Tag() const { return _tag; }
    bool Check(const IInventoryStack& stack) const override;

 private:
    std::string _tag;
};

/// Accepts one item only.
class ItemInventoryCell : public InventoryCell {
 public:
    ItemInventoryCell(IEntity* character, const std::string& id, int inventoryIndex, const NodePtr& design,
                      const NodePtr& save);
    bool Check(const IInventoryStack& stack) const override;

 private:
    std::string _item;
};

}  // namespace game
