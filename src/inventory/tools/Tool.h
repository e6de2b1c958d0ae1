#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

class DurabilityInventoryStack;
class IEntity;
class ToolDescription;

/// A tool description and, usually, the stack that it wears down. Created per action.
class ITool {
 public:
    virtual ~ITool() = default;
    virtual const ToolDescription& Description() const = 0;
    virtual bool IsBroken() const = 0;
    /// One swing. `modifier` multiplies the durability cost.
    virtual void Use(IEntity& entity, int modifier) = 0;
};

/// Bare hands.
class DefaultTool : public ITool {
 public:
    explicit DefaultTool(const ToolDescription& description) : _description(description) {}
    const ToolDescription& Description() const override { return _description; }
    bool IsBroken() const override { return false; }
    void Use(IEntity&, int) override {}

 private:
    const ToolDescription& _description;
};

class TagTool : public ITool {
 public:
    TagTool(const ToolDescription& description, DurabilityInventoryStack& stack);
    const ToolDescription& Description() const override { return _description; }
    bool IsBroken() const override;
    /// An item that breaks is removed from the entity.
    void Use(IEntity& entity, int modifier) override;

 private:
    const ToolDescription& _description;
    Handle<DurabilityInventoryStack> _stack;  // empty once the item has left its cell
    bool _wornOut = false;
};

}  // namespace game
