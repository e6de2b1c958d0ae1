#include "world/rules/PlayerRequirements.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/progress/Research.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {

ResearchRequirement::ResearchRequirement(const NodePtr& node)
    : Requirement(node), _research(Raw::GetId(node, "research", "researches")) {}

Research& ResearchRequirement::GetResearch(const IEntity* entity) const {
    return PartOf<Researches>(entity, "researches").ResearchDictionary()[_research];
}

bool ResearchRequirement::Check(const IEntity* entity, const IArguments*) const {
    return GetResearch(entity).IsBought();
}

void ResearchRequirementObserver::Attach() {
    _research = &_requirement.GetResearch(&_player);
    _research->OnBuy.Add<&ResearchRequirementObserver::OnBuy>(this);
    _research->OnClear.Add<&ResearchRequirementObserver::OnClear>(this);
}

void ResearchRequirementObserver::Detach() {
    if (!_research) return;
    _research->OnBuy.Remove<&ResearchRequirementObserver::OnBuy>(this);
    _research->OnClear.Remove<&ResearchRequirementObserver::OnClear>(this);
}

bool TraderRequirement::Check(const IEntity* entity, const IArguments*) const {
    return std::ranges::any_of(PartOf<PlayerTraderModel>(entity, "trader").Items(),
                               [](const auto& slot) { return slot->TraderItem() != nullptr; });
}

InboxItemExistsRequirement::InboxItemExistsRequirement(const NodePtr& node)
    : Requirement(node), _itemId(Raw::GetId(node, "item", "inbox_items.items")) {}

bool InboxItemExistsRequirement::Check(const IEntity* entity, const IArguments*) const {
    return std::ranges::any_of(PartOf<ShopInbox>(entity, "shop_inbox").Items(), [&](const auto& item) {
        return item->Description().Id() == _itemId && item->Check();
    });
}

bool TransactionsRequirement::Check(const IEntity* entity, const IArguments*) const {
    return Player::Of(entity).TransactionsCount() > 0;
}

ElapsedTimeRequirement::ElapsedTimeRequirement(const NodePtr& node)
    : Requirement(node), _time(Raw::GetDouble(node, "time", 0)) {}

bool ElapsedTimeRequirement::HasElapsedSince(double ts) const {
    return GameContext::Current().TsNow().Now() - ts >= _time;
}

bool FirstEnterElapsedTimeRequirement::Check(const IEntity* entity, const IArguments*) const {
    return HasElapsedSince(Player::Of(entity).FirstLaunchTs());
}

bool LastTransactionElapsedTimeRequirement::Check(const IEntity* entity, const IArguments*) const {
    return HasElapsedSince(Player::Of(entity).LastTransactionTs());
}

TsIntervalRequirement::TsIntervalRequirement(const NodePtr& node)
    : Requirement(node),
      _tsStart(Raw::GetDouble(node, "ts_start", 0)),
      _tsEnd(Raw::GetDouble(node, "ts_end", 0)) {}

bool TsIntervalRequirement::Check(const IEntity*, const IArguments*) const {
    const double now = GameContext::Current().TsNow().Now();
    return _tsStart <= now && now <= _tsEnd;
}

double FirstEnterElapsedTimeAmount::Generate(const IEntity* entity, const IArguments*) const {
    return Player::Of(entity).FirstLaunchTs();
}

void RegisterPlayerRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, FirstEnterElapsedTimeAmount>("first_enter_elapsed_time");
    factory.AddVariant<IRequirement, ResearchRequirement>("research");
    factory.AddVariant<IRequirement, TraderRequirement>("trader");
    factory.AddVariant<IRequirement, InboxItemExistsRequirement>("inbox_item_exists");
    factory.AddVariant<IRequirement, TransactionsRequirement>("transactions");
    factory.AddVariant<IRequirement, FirstEnterElapsedTimeRequirement>("first_enter_elapsed_time");
    factory.AddVariant<IRequirement, LastTransactionElapsedTimeRequirement>("last_transaction_elapsed_time");
    factory.AddVariant<IRequirement, TsIntervalRequirement>("ts_interval");
    factory.AddVariant<IRequirementObserver, ResearchRequirementObserver>("research");
}

}  // namespace game
