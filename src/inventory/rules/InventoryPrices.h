#pragma once

#include "inventory/rules/InventoryRules.h"
#include "platform/base/Life.h"
#include "rules/prices/PriceObserver.h"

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

/// The durability for one use of the player character's tool with the tag.
class GatheringToolDurabilityPrice : public Price {
 public:
    explicit GatheringToolDurabilityPrice(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    /// Throws without such a tool.
    void Pay(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _toolTag;
};

/// Observes the bag only: an equipment change is noticed at the next change of the bag.
class InventoryStacksPriceObserver : public PriceObserver<InventoryStacksPrice> {
 public:
    using PriceObserver::PriceObserver;
    void Attach() override;
    void Detach() override;

 private:
    void OnInventoryChanged(IInventories&);

    Handle<IInventories> _inventories;
    bool _state = false;
};

}  // namespace game
