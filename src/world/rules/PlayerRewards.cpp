/*
 * Carries out rewards that run an action, clear or discover research, or put an item into the shop
 * inbox. Each takes its ids from its node and finds the target model through the entity when
 * awarded. Only the inbox reward describes what was given; the others return Nothing().
 */
#include "world/rules/PlayerRewards.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"

namespace game {
namespace {

/// Makes the action without testing its requirement or price.
class ActionReward : public Reward {
 public:
    explicit ActionReward(const NodePtr& node)
        : Reward(node), _action(Raw::GetId(node, "action", "actions")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        References::Instance().Actions()[_action].Make(entity);
        return Nothing();
    }

 private:
    std::string _action;
};

// Resets the research as a whole, so it needs no id from the node.
class ClearRecipesReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        PartOf<Researches>(entity, "researches").ClearAll(entity);
        return Nothing();
    }
};

/// Has no type key: only code can build it.
class ResearchDiscoverReward : public Reward {
 public:
    explicit ResearchDiscoverReward(const NodePtr& node)
        : Reward(node), _research(Raw::GetId(node, "research", "researches")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        PartOf<Researches>(entity, "researches").ResearchDictionary()[_research].Discover();
        return Nothing();
    }

 private:
    std::string _research;
};

}  // namespace

// A missing amount becomes 0, and the amount is not checked here or in Award.
ShopInboxReward::ShopInboxReward(const NodePtr& node)
    : Reward(node),
      _stackId(Raw::GetId(node, "stack", "inbox_items.items")),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> ShopInboxReward::Award(IEntity* entity, const IArguments*) const {
    auto& inbox = PartOf<ShopInbox>(entity, "shop_inbox");
    // The item is built through its save format: this node plays the part of a saved entry whose
    // only field is the count.
    const NodePtr save = JsonNode::Make(1);
    save->Set("count", _amount);
    inbox.Add(*IShopInboxItem::Build(References::Instance().ShopInboxItemsDescription(), _stackId, save));
    // Id and amount are read at award time, so values given through SetStackId and SetAmount apply
    // to both the delivered item and this result.
    return std::make_unique<ShopInboxRewardResult>(Type(), _stackId, _amount);
}

void RegisterPlayerRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, ActionReward>("action");
    factory.AddVariant<IReward, ClearRecipesReward>("clear_recipes");
    factory.AddVariant<IReward, ShopInboxReward>("shop_inbox");
}

}  // namespace game
