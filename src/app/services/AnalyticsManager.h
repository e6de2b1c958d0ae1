#pragma once

#include "app/ManagerBase.h"
#include "design/GameContext.h"
#include "platform/json/Json.h"

#include <string>
#include <string_view>

namespace platform {
struct Device;
}

namespace game {

/// The game's whole analytics vocabulary, one method per event. Events are fire-and-forget and may be sent
/// before Init. On a desktop they go to the log.
class AnalyticsManager : public ManagerBase, public IAnalytics {
 public:
    /// Starts the services with their keys from settings.json; the player must have a uid.
    void Init(GameManager& manager) override;
    void Dispose() override {}

    void SendCustomEvent(std::string_view category, std::string_view action, std::string_view label = "",
                         int value = 1, std::string_view subLabel = "") const;

    void BlogButton() const { SendCustomEvent("fb_group", "click"); }
    /// Only for the design's "enter_locations".
    void EnterLocation(std::string_view locationId) const;
    void BunkerTouchTerminal() const { SendCustomEvent("bunker", "enter_terminal"); }
    void BunkerDoorOpened() const { SendCustomEvent("bunker", "enter_location"); }
    /// Only for the design's "triggers".
    void BunkerTrigger(std::string_view trigger) override;
    void BunkerAStart() const { SendCustomEvent("bunker", "start"); }
    void SendWorkbench(int cost, std::string_view id) const {
        SendCustomEvent("workbench", "skip", id, cost);
    }
    void EnterTirexEvent() const { SendCustomEvent("location", "enter", "tirex"); }
    void RobbedTirex(std::string_view itemId) const { SendCustomEvent("tirex", "robbed", itemId); }
    void HomeAssault(std::string_view result) override { SendCustomEvent("home_assault", result); }
    /// `moveType`: 0 walk, 1 run, 2 ride.
    void HeroChangeLocation(std::string_view globalMapLocationId, int moveType) const {
        SendCustomEvent("hero", "change_location", globalMapLocationId, moveType);
    }
    void HeroSpeedUp(std::string_view globalMapLocationId, int energyCost) const {
        SendCustomEvent("hero", "speedup", globalMapLocationId, energyCost);
    }
    void ActionRefill(std::string_view idRefill, int cost) const {
        SendCustomEvent("action", "refill", idRefill, cost);
    }
    void SendTraderComing() const { SendCustomEvent("trader", "coming"); }
    void SendTraderBuy() const { SendCustomEvent("trader", "buy"); }
    /// `type`: "full" or "skip".
    void SendActionAds(std::string_view adsReward, std::string_view type) const {
        SendCustomEvent("ads", type, adsReward);
    }

    /// Takes level indexes and reports each level reached by its number.
    void HeroLevelUp(int oldLevel, int newLevel) const;
    /// For the player's first store purchase.
    void SendPayingConversionEvent() const;
    /// `parameters` may be null.
    void SendFacebookLogPurchase(float purchase, std::string_view currency, const NodePtr& parameters) const;
    /// Where the install came from.
    void SendSegment(std::string_view campaign, std::string_view adgroup, std::string_view source);
    void TransactionBuy(std::string_view idItem, std::string_view orderId);

    /// Posts an event to our own collector as soon as the player has a uid. An empty URL sends nothing.
    void SendEvent(const std::string& url, std::string_view category, std::string_view action,
                   std::string_view label, int value, std::string_view subLabel);

 private:
    platform::Device& Device() const;
    void OnConversionData(const NodePtr& data);
    Routine PostEvent(std::string url, NodePtr event);

    std::string _eventUrl;  // of our own collector; there is none
};

}  // namespace game
