#pragma once

#include "inventory/rules/InventoryRules.h"
#include "platform/base/Life.h"
#include "rules/IAmount.h"
#include "rules/prices/Price.h"

namespace game {

/// Items from the bag of the player's character and, when those run out, from its equipment.
class InventoryStacksPrice : public Price {
 public:
    explicit InventoryStacksPrice(const NodePtr& node);
    ~InventoryStacksPrice() override;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    /// Takes what there is when that is not enough.
    void Pay(IEntity* entity, const IArguments* arguments) const override;
    /// Before the modifier, in the order of the design data.
    const StackCounts& Stacks() const { return _stacks; }

 private:
    StackCounts Needed(const IEntity* entity, const IArguments* arguments) const;

    StackCounts _stacks;
    std::unique_ptr<const IAmount> _modifier;
};

}  // namespace game
