#include "world/rules/PlayerRewards.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"

namespace game {

ActionReward::ActionReward(const NodePtr& node)
    : Reward(node), _action(Raw::GetId(node, "action", "actions")) {}

std::unique_ptr<IRewardResult> ActionReward::Award(IEntity* entity, const IArguments*) const {
    References::Instance().Actions()[_action].Make(entity);
    return Nothing();
}

std::unique_ptr<IRewardResult> ClearRecipesReward::Award(IEntity* entity, const IArguments*) const {
    PartOf<Researches>(entity, "researches").ClearAll(entity);
    return Nothing();
}

ResearchDiscoverReward::ResearchDiscoverReward(const NodePtr& node)
    : Reward(node), _research(Raw::GetId(node, "research", "researches")) {}

std::unique_ptr<IRewardResult> ResearchDiscoverReward::Award(IEntity* entity, const IArguments*) const {
    PartOf<Researches>(entity, "researches").ResearchDictionary()[_research].Discover();
    return Nothing();
}

ShopInboxReward::ShopInboxReward(const NodePtr& node)
    : Reward(node),
      _stackId(Raw::GetId(node, "stack", "inbox_items.items")),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> ShopInboxReward::Award(IEntity* entity, const IArguments*) const {
    auto& inbox = PartOf<ShopInbox>(entity, "shop_inbox");
    const NodePtr save = JsonNode::Make(1);
    save->Set("count", _amount);
    inbox.Add(*IShopInboxItem::Build(References::Instance().ShopInboxItemsDescription(), _stackId, save));
    return std::make_unique<ShopInboxRewardResult>(Type(), _stackId, _amount);
}

void RegisterPlayerRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, ActionReward>("action");
    factory.AddVariant<IReward, ClearRecipesReward>("clear_recipes");
    factory.AddVariant<IReward, ShopInboxReward>("shop_inbox");
}

}  // namespace game
