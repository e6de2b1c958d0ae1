#pragma once

#include "platform/base/Life.h"
#include "rules/kinds/InventoryRules.h"
#include "rules/prices/PriceObserver.h"

namespace game {

/// Items from the bag of the player's character and, when those run out, from its equipment.
class InventoryStacksPrice : public Price {
 public:
    explicit InventoryStacksPrice(const NodePtr& node);
    ~InventoryStacksPrice() override;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    /// Takes what there is when it is too little.
    void Pay(IEntity* entity, const IArguments* arguments) const override;
    /// Before the modifier, in the order of the design data.
    const StackCounts& Stacks() const { return _stacks; }

 private:
    StackCounts Needed(const IEntity* entity, const IArguments* arguments) const;

    StackCounts _stacks;
    std::unique_ptr<const IAmount> _modifier;
};

/// One use of the tool with which the player's character would work.
class GatheringToolDurabilityPrice : public Price {
 public:
    explicit GatheringToolDurabilityPrice(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    /// Without such a tool it is an error.
    void Pay(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::string _toolTag;
};

/// Watches the bag only: what is put on or taken off is noticed at the next change of the bag.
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
