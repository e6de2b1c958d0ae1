/*
 * Answers questions about a player's profile, possessions and home, as requirements that are met
 * or not and as amounts that give a number. A rule takes its ids and limits from its node once,
 * and looks up the live state through the entity on each call, so it keeps no player data itself.
 * Observers do keep state: they subscribe to a model in Attach, report to their base class when
 * something happens, and unsubscribe in Detach. The registration at the end binds the rules and
 * observers to the type keys used in nodes.
 */
#include "builder/model/BuilderModel.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/progress/Research.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "location/model/LocationModel.h"
#include "rules/amounts/Amount.h"
#include "rules/requirements/RequirementObserver.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModel.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {

// Rules that read the player profile: research, trader slots, the inbox, purchases and time.

class ResearchRequirement : public Requirement {
 public:
    explicit ResearchRequirement(const NodePtr& node)
        : Requirement(node), _research(Raw::GetId(node, "research", "researches")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return GetResearch(entity).IsBought();
    }
    // Used by both Check and the observer, so they look at the same research. The reference is
    // mutable because the observer has to subscribe to its events.
    Research& GetResearch(const IEntity* entity) const {
        return PartOf<Researches>(entity, "researches").ResearchDictionary()[_research];
    }

 private:
    std::string _research;
};

// Takes the event itself as the answer, without calling Check again: buying the research completes
// the requirement, clearing it makes it incomplete.
class ResearchRequirementObserver : public RequirementObserver<ResearchRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override {
        // Kept so that Detach unsubscribes from the very object that was subscribed to, without a
        // second lookup.
        _research = &_requirement.GetResearch(&_player);
        _research->OnBuy.Add<&ResearchRequirementObserver::OnBuy>(this);
        _research->OnClear.Add<&ResearchRequirementObserver::OnClear>(this);
    }
    void Detach() override {
        // The handle is empty when Detach comes without an earlier Attach, and then there is
        // nothing to remove.
        if (!_research) return;
        _research->OnBuy.Remove<&ResearchRequirementObserver::OnBuy>(this);
        _research->OnClear.Remove<&ResearchRequirementObserver::OnClear>(this);
    }

 private:
    void OnBuy(Research&) { CallCompleted(); }
    void OnClear(Research&) { CallIncompleted(); }

    Handle<Research> _research;
};

/// Some slot has a trader.
class TraderRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments*) const override {
        // A slot without a trader is still an entry in Items(), with a null TraderItem(), so the
        // number of entries would not answer the question.
        return std::ranges::any_of(PartOf<PlayerTraderModel>(entity, "trader").Items(),
                                   [](const auto& slot) { return slot->TraderItem() != nullptr; });
    }
};

/// The inbox holds this item and it can still be taken.
class InboxItemExistsRequirement : public Requirement {
 public:
    explicit InboxItemExistsRequirement(const NodePtr& node)
        : Requirement(node), _itemId(Raw::GetId(node, "item", "inbox_items.items")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        return std::ranges::any_of(PartOf<ShopInbox>(entity, "shop_inbox").Items(), [&](const auto& item) {
            // Both tests must pass on the same entry. An entry with the right id that fails its
            // own check does not hide another one that passes.
            return item->Description().Id() == _itemId && item->Check();
        });
    }

 private:
    std::string _itemId;
};

/// At least one purchase was delivered.
class TransactionsRequirement : public Requirement {
 public:
    using Requirement::Requirement;
    bool Check(const IEntity* entity, const IArguments*) const override {
        return Player::Of(entity).TransactionsCount() > 0;
    }
};

/// At least `Time` seconds have passed since some moment in the profile.
class ElapsedTimeRequirement : public Requirement {
 public:
    // Without "time" the wait is 0 seconds, and the rule holds as soon as the clock reaches the
    // moment itself.
    explicit ElapsedTimeRequirement(const NodePtr& node)
        : Requirement(node), _time(Raw::GetDouble(node, "time", 0)) {}
    double Time() const { return _time; }

 protected:
    // The limit is included: with ts 1000 and a time of 60, the rule fails at 1059 and holds from
    // 1060 on. A moment in the future gives a negative difference and fails for any time of 0 or
    // more.
    bool HasElapsedSince(double ts) const { return GameContext::Current().TsNow().Now() - ts >= _time; }

 private:
    double _time;
};

// Supplies the first launch as the starting moment; the comparison is inherited.
class FirstEnterElapsedTimeRequirement : public ElapsedTimeRequirement {
 public:
    using ElapsedTimeRequirement::ElapsedTimeRequirement;
    bool Check(const IEntity* entity, const IArguments*) const override {
        return HasElapsedSince(Player::Of(entity).FirstLaunchTs());
    }
};

// Counts from the latest purchase. It reads only the timestamp and not TransactionsCount();
// whether there was a purchase at all is what "transactions" tests.
class LastTransactionElapsedTimeRequirement : public ElapsedTimeRequirement {
 public:
    using ElapsedTimeRequirement::ElapsedTimeRequirement;
    bool Check(const IEntity* entity, const IArguments*) const override {
        return HasElapsedSince(Player::Of(entity).LastTransactionTs());
    }
};

/// The server time lies in a window, both ends included.
class TsIntervalRequirement : public Requirement {
 public:
    // A missing bound becomes 0 and does not leave the window open. With "ts_start" 100 and no
    // "ts_end" the window runs from 100 to 0, which no time can satisfy.
    explicit TsIntervalRequirement(const NodePtr& node)
        : Requirement(node),
          _tsStart(Raw::GetDouble(node, "ts_start", 0)),
          _tsEnd(Raw::GetDouble(node, "ts_end", 0)) {}
    bool Check(const IEntity*, const IArguments*) const override {
        // Read once, so both ends are compared with the same instant.
        const double now = GameContext::Current().TsNow().Now();
        return _tsStart <= now && now <= _tsEnd;
    }

    double TsStart() const { return _tsStart; }
    double TsEnd() const { return _tsEnd; }

 private:
    double _tsStart, _tsEnd;
};

/// The server time of the first launch, not a duration: offers add their length to it to get their end.
class FirstEnterElapsedTimeAmount : public Amount {
 public:
    using Amount::Amount;
    double Generate(const IEntity* entity, const IArguments*) const override {
        return Player::Of(entity).FirstLaunchTs();
    }
};

/// How many of an item the player carries, in the bag or on their vehicles.
int CountCarriedItems(const IEntity* player, std::string_view item) {
    int amount = InventoriesOfCharacter(player, "inventories").StackAmount(item);
    // Goes through the described vehicles, not a list of those the player has, and uses each model
    // without a null test. Transport() must therefore yield a model for every described id. With 2
    // in the bag, 3 on one vehicle and none on another, the result is 5.
    for (const auto& [id, vehicle] : References::Instance().Transport()) {
        amount += Player::Of(player).Transport().Get<TransportModel>(id)->Inventories().StackAmount(item);
    }
    return amount;
}

/// How many of an item the player carries or has left in a place that still exists.
class OwnedItemsAmount : public Amount {
 public:
    explicit OwnedItemsAmount(const NodePtr& node)
        : Amount(node), _item(Raw::GetId(node, "item", "inventory_stacks")) {}
    double Generate(const IEntity* entity, const IArguments*) const override {
        const auto* map = entity->Get<GlobalMapModel>("locations");
        // Until the map is there, only the carried items count, so the amount can rise once it is
        // loaded.
        return CountCarriedItems(entity, _item) + (map ? map->StackAmount(_item) : 0);
    }

 private:
    std::string _item;
};

/// Null before the locations are loaded.
const LocationModel* HomeOf(const IEntity* player) {
    const auto* map = player->Get<GlobalMapModel>("locations");
    // The result of TryGetLocation is handed on untested, so callers must check for null.
    // BelowFurnitureLimitRequirement then leaves out the share at home, while
    // ProjectReadyRequirement fails.
    return map ? map->TryGetLocation(Player::Of(player).GlobalMapMovement().HomeLocationId(), 0) : nullptr;
}

/// The player could set up another piece of this furniture: fewer are carried, stored and standing at home
/// than may stand there. What was left elsewhere may be lost, and does not count.
class BelowFurnitureLimitRequirement : public Requirement {
 public:
    explicit BelowFurnitureLimitRequirement(const NodePtr& node)
        : Requirement(node), _furniture(Raw::GetId(node, "furniture", "builder_furnitures")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        const auto& description = References::Instance().BuilderFurnitures()[_furniture];
        // The furniture id doubles as the item id here: the same string finds the description and
        // counts the stacks.
        int amount = CountCarriedItems(entity, _furniture);
        // Without a home only carried pieces count, so the rule can hold now and fail once the
        // home is available.
        if (const LocationModel* home = HomeOf(entity)) {
            amount +=
                home->StackAmount(_furniture) + home->BuilderModel().Furnitures().CountFurniture(description);
        }
        // Strictly below, since the question is whether one more fits. With a maximum of 4, and 1
        // carried, 1 stored and 2 standing, the sum is 4 and the rule fails; with 1 standing it is
        // 3 and holds.
        return amount < description.MaxAmount();
    }
    const std::string& Furniture() const { return _furniture; }

 private:
    std::string _furniture;
};

/// Watches only the bag: furniture passes through it when it is crafted, set up, picked up or stored.
class BelowFurnitureLimitRequirementObserver : public RequirementObserver<BelowFurnitureLimitRequirement> {
 public:
    using RequirementObserver::RequirementObserver;
    void Attach() override {
        _bag = &InventoriesOfCharacter(&_player, "inventories");
        // The starting count is taken before subscribing, so the first event already has a value
        // to compare with.
        _carried = _bag->StackAmount(_requirement.Furniture());
        _bag->InventoryChanged.Add<&BelowFurnitureLimitRequirementObserver::OnBagChanged>(this);
    }
    void Detach() override {
        if (_bag) _bag->InventoryChanged.Remove<&BelowFurnitureLimitRequirementObserver::OnBagChanged>(this);
    }

 private:
    void OnBagChanged(Inventories& bag) {
        const int carried = bag.StackAmount(_requirement.Furniture());
        // Stores the new count and compares it with the old one in a single step. Going from 2 to
        // 1 runs the full Check and reports its result, whichever it is; a change to other items
        // leaves 2 at 2 and costs no check.
        if (std::exchange(_carried, carried) != carried) Call(Check());
    }

    Handle<Inventories> _bag;
    // The count in the bag alone, used to notice changes. It is not the total that Check compares
    // with the limit.
    int _carried = 0;
};

/// A building project at home has all its parts, and only waits to be finished.
class ProjectReadyRequirement : public Requirement {
 public:
    explicit ProjectReadyRequirement(const NodePtr& node)
        : Requirement(node), _project(Raw::GetId(node, "collection", "builder_collections")) {}
    bool Check(const IEntity* entity, const IArguments*) const override {
        const LocationModel* home = HomeOf(entity);
        if (!home) return false;
        const auto projects = home->BuilderModel().Furnitures().Get("collection");
        return std::ranges::any_of(projects, [&](const IFurnitureBuilding* piece) {
            // The cast is to a reference, so a piece of another class throws std::bad_cast.
            // Everything that Get("collection") returns must be a CollectionFurnitureBuilding.
            const auto& project = dynamic_cast<const CollectionFurnitureBuilding&>(*piece).Collection();
            // If several projects share the id, one complete project is enough.
            return project.Description().Id() == _project && project.CheckComplete();
        });
    }

 private:
    std::string _project;
};

}  // namespace

void RegisterPlayerRequirements(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, OwnedItemsAmount>("owned_items");
    // This key is used twice, once per interface: as an amount it gives a timestamp, as a
    // requirement it tests a duration.
    factory.AddVariant<IAmount, FirstEnterElapsedTimeAmount>("first_enter_elapsed_time");
    factory.AddVariant<IRequirement, ResearchRequirement>("research");
    factory.AddVariant<IRequirement, TraderRequirement>("trader");
    factory.AddVariant<IRequirement, InboxItemExistsRequirement>("inbox_item_exists");
    factory.AddVariant<IRequirement, TransactionsRequirement>("transactions");
    factory.AddVariant<IRequirement, FirstEnterElapsedTimeRequirement>("first_enter_elapsed_time");
    factory.AddVariant<IRequirement, LastTransactionElapsedTimeRequirement>("last_transaction_elapsed_time");
    factory.AddVariant<IRequirement, TsIntervalRequirement>("ts_interval");
    factory.AddVariant<IRequirement, BelowFurnitureLimitRequirement>("below_furniture_limit");
    factory.AddVariant<IRequirement, ProjectReadyRequirement>("project_ready");
    // Observers are registered under the key of the requirement they watch, so the two strings
    // have to stay the same.
    factory.AddVariant<IRequirementObserver, ResearchRequirementObserver>("research");
    factory.AddVariant<IRequirementObserver, BelowFurnitureLimitRequirementObserver>("below_furniture_limit");
}

}  // namespace game
