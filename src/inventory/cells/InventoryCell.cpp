/*
 * Holds at most one stack and keeps the cell's save node and events in step with it. AttachStack
 * serves both loading and Add, but only Add raises events, so loading announces nothing. Remove
 * undoes what AttachStack set up. Add does not call Check, so a caller must ask first whether the
 * stack is accepted.
 */
#include "inventory/cells/InventoryCell.h"

#include "design/RawNodeExtension.h"
#include "inventory/stacks/InventoryStack.h"

namespace game {

InventoryCell::InventoryCell(IEntity* character, const std::string& id, int inventoryIndex,
                             const NodePtr& design, const NodePtr& save)
    : _character(character),
      _id(id),
      _inventoryIndex(inventoryIndex),
      _type(Raw::GetString(design, "type", "")),
      _isReadable(Raw::GetBool(design, "readable", true)),
      _isWritable(Raw::GetBool(design, "writable", true)) {
    const std::string stackId = Raw::GetString(save, "stack_id", "");
    if (!stackId.empty()) AttachStack(InventoryStack::Build(stackId, Raw::TryGetNode(save, "stack")));
}
InventoryCell::~InventoryCell() = default;

// Expects an empty cell: a stack already here would be replaced without StackRemoved.
void InventoryCell::AttachStack(Owned<IInventoryStack> stack) {
    _stack = std::move(stack);
    _node.Set("stack_id", _stack->Id());
    _node.Embed("stack", *_stack);
    _stack->Changed.Add<&InventoryCell::HandleStackChanged>(this);
}

void InventoryCell::Add(const IInventoryStack& stack) {
    // The cell owns a clone; the caller keeps its own stack.
    AttachStack(stack.Clone());
    StackAdded.Raise(*this, *_stack);
    Changed.Raise(*this);
}

void InventoryCell::Remove() {
    if (!_stack) return;
    // From here on the cell has no stack, which is what the handlers below see, while `removed`
    // keeps the old one alive until they have run.
    const Owned<IInventoryStack> removed = std::move(_stack);
    _node.Set("stack_id", "");
    _node.Remove("stack");
    removed->Changed.Remove<&InventoryCell::HandleStackChanged>(this);
    StackRemoved.Raise(*this, *removed);
    Changed.Raise(*this);
}

TagInventoryCell::TagInventoryCell(IEntity* character, const std::string& id, int inventoryIndex,
                                   const NodePtr& design, const NodePtr& save)
    : InventoryCell(character, id, inventoryIndex, design, save), _tag(Raw::GetString(design, "tag", "")) {}

bool TagInventoryCell::Check(const IInventoryStack& stack) const { return stack.HasTag(_tag); }

ItemInventoryCell::ItemInventoryCell(IEntity* character, const std::string& id, int inventoryIndex,
                                     const NodePtr& design, const NodePtr& save)
    : InventoryCell(character, id, inventoryIndex, design, save),
      _item(Raw::GetId(design, "item", "inventory_stacks")) {}

bool ItemInventoryCell::Check(const IInventoryStack& stack) const { return stack.Id() == _item; }

}  // namespace game
