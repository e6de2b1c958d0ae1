#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

class DurabilityInventoryStack;
class IEntity;
class ToolDescription;

/// What a character works with: a description and, mostly, the item that wears out by it. Made for one piece
/// of work.
class ITool {
 public:
    virtual ~ITool() = default;
    virtual const ToolDescription& Description() const = 0;
    virtual bool IsBroken() const = 0;
    /// One swing. `modifier` multiplies what it costs the tool.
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
    /// An item that falls to pieces is taken from the entity.
    void Use(IEntity& entity, int modifier) override;

 private:
    const ToolDescription& _description;
    Handle<DurabilityInventoryStack> _stack;  // empty once the item has left its cell
    bool _wornOut = false;
};

}  // namespace game
