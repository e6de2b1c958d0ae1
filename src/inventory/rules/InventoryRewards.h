#pragma once

#include "rules/rewards/Reward.h"

namespace game {

class IAmount;
class IInventories;

// Item rewards. The plain kinds give to the player's character, the Entity kinds to the rewarded entity: a
// chest, a vehicle, a bandit. An item without room is lost, so test for room first.

/// Base of both.
class InventoryStackReward : public Reward {
 protected:
    InventoryStackReward(const NodePtr& node, std::string inventory);
    virtual IInventories& GetInventories(const IEntity* entity) const;

    std::string _stack;
    std::string _inventory;  // the entity property that receives the item
};

class SingleInventoryStackReward : public InventoryStackReward {
 public:
    explicit SingleInventoryStackReward(const NodePtr& node);
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

/// An amount of one item, capped at one stack.
class LimitedInventoryStackReward : public InventoryStackReward {
 public:
    explicit LimitedInventoryStackReward(const NodePtr& node);
    ~LimitedInventoryStackReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 protected:
    LimitedInventoryStackReward(const NodePtr& node, std::string inventory);

 private:
    std::unique_ptr<const IAmount> _amount;
};

/// A tool, weapon or garment with a given durability.
class DurabilityInventoryStackReward : public InventoryStackReward {
 public:
    explicit DurabilityInventoryStackReward(const NodePtr& node);
    ~DurabilityInventoryStackReward() override;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;

 private:
    std::unique_ptr<const IAmount> _durability;
};

class EntitySingleInventoryStackReward : public SingleInventoryStackReward {
 public:
    using SingleInventoryStackReward::SingleInventoryStackReward;

 private:
    IInventories& GetInventories(const IEntity* entity) const override;
};

class EntityLimitedInventoryStackReward : public LimitedInventoryStackReward {
 public:
    /// The design data has to name the inventories here.
    explicit EntityLimitedInventoryStackReward(const NodePtr& node);

 private:
    IInventories& GetInventories(const IEntity* entity) const override;
};

class EntityDurabilityInventoryStackReward : public DurabilityInventoryStackReward {
 public:
    using DurabilityInventoryStackReward::DurabilityInventoryStackReward;

 private:
    IInventories& GetInventories(const IEntity* entity) const override;
};

/// Takes items out of the shop inbox; the arguments "stack" and "amount" select them.
class InboxStackTakeReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override;
};

}  // namespace game
