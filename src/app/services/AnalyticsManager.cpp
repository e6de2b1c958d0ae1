/*
 * Translates game events into JSON for the device's analytics, attribution and social services,
 * and can also post them to a collector URL. Most named events pass through SendCustomEvent, while
 * the others call a service directly. Install data takes its own path: the attribution service
 * raises ConversionData, and OnConversionData unpacks it for SendSegment. Collector posts go
 * through SendEvent, which starts a coroutine that waits for the player's uid before it sends.
 */
#include "app/services/AnalyticsManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/network/RequestManager.h"
#include "app/services/AnalyticsDescription.h"
#include "design/References.h"
#include "design/Settings.h"
#include "platform/base/Log.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

namespace game {
namespace {

NodePtr Values(std::initializer_list<std::pair<const char*, JsonValue>> values) {
    const NodePtr node = JsonNode::Make();
    for (const auto& [key, value] : values) node->Set(key, value);
    return node;
}

// Drops duplicate ids. The set's transparent comparison lets callers look up a string_view without
// building a string.
AnalyticsDescription::Ids ToSet(const std::vector<std::string>& ids) { return {ids.begin(), ids.end()}; }

}  // namespace

AnalyticsDescription::AnalyticsDescription(const NodePtr& node)
    : _triggers(ToSet(RawNodeExtension::GetStringList(node, "triggers"))),
      _enterLocations(ToSet(RawNodeExtension::GetIdList(node, "enter_locations", "locations"))) {}

// Looks the device up in the world on each call and keeps no pointer, so events don't depend on
// Init. A GameServices object must exist in the world by then.
Device& AnalyticsManager::Device() const { return *GetWorld().Single<GameServices>().device; }

void AnalyticsManager::Init(GameManager& manager) {
    _eventUrl.clear();
    Device().analytics->Start(Settings::Service("analytics"));
    auto& conversionData = Device().attribution->ConversionData;
    // Removing first keeps a single subscription however often Init runs; otherwise one install
    // would send several referrals.
    conversionData.Remove<&AnalyticsManager::OnConversionData>(this);  // a reconnect initialises again
    conversionData.Add<&AnalyticsManager::OnConversionData>(this);
    // Started after the handler is added, so conversion data raised during the start is not
    // missed.
    Device().attribution->Start(Settings::Service("attribution"));
    Device().analytics->SetUser(manager.Player()->Uid());
}

void AnalyticsManager::SendCustomEvent(std::string_view category, std::string_view action,
                                       std::string_view label, int value, std::string_view subLabel) const {
    // The category becomes the event's name and the rest its fields. Empty labels are still
    // written: entering "rook_keep" sends location_event with action "enter", label "rook_keep",
    // value 1 and an empty sub_label.
    Device().analytics->Send(
        category, Values({{"action", action}, {"label", label}, {"value", value}, {"sub_label", subLabel}}));
}

void AnalyticsManager::EnterLocation(std::string_view locationId) const {
    // An unlisted location is dropped silently.
    if (References::Instance().Analytics().EnterLocations().contains(locationId)) {
        SendCustomEvent("location_event", "enter", locationId);
    }
}

void AnalyticsManager::BunkerTrigger(std::string_view trigger) {
    if (References::Instance().Analytics().Triggers().contains(trigger))
        SendCustomEvent("bunker", "trigger", trigger);
}

void AnalyticsManager::HeroLevelUp(int oldLevel, int newLevel) const {
    for (int index = oldLevel; index < newLevel; ++index) {
        // Going up from a zero-based index reaches index + 1, whose displayed number is index + 2.
        // HeroLevelUp(3, 5) therefore sends levels 5 and 6, and equal or falling indexes send
        // nothing.
        Device().analytics->Send("level_up", Values({{"level", index + 2}}));
    }
}

void AnalyticsManager::SendPayingConversionEvent() const {
    // Attribution gets the same conversion under two names with the amount as text, while the
    // social service below gets a number.
    for (const char* event : {"paying_conversion", "paying_conversion_for_google"}) {
        Device().attribution->Send(event, Values({{"amount", "1"}}));
    }
    Device().socialEvents->Send("paying_conversion", Values({{"value_to_sum", 1}}));
}

void AnalyticsManager::SendFacebookLogPurchase(float purchase, std::string_view currency,
                                               const NodePtr& parameters) const {
    Device().socialEvents->Send(
        "purchase", Values({{"amount", purchase}, {"currency", currency}, {"parameters", parameters}}));
}

void AnalyticsManager::OnConversionData(const NodePtr& data) {
    // A key absent from the conversion data is sent as an empty string, so a partial set still
    // makes a referral.
    const auto text = [&](const char* key) { return RawNodeExtension::GetString(data, key, ""); };
    SendSegment(text("campaign"), text("adgroup"), text("media_source"));
}

void AnalyticsManager::SendSegment(std::string_view campaign, std::string_view adgroup,
                                   std::string_view source) {
    // The collector's generic fields are reused here: the source goes in as the action, the
    // campaign as the label and the ad group as the sub-label.
    SendEvent(_eventUrl, "segment", source, campaign, 1, adgroup);
    Device().analytics->Send("referral",
                             Values({{"source", source}, {"campaign", campaign}, {"content", adgroup}}));
}

void AnalyticsManager::TransactionBuy(std::string_view idItem, std::string_view orderId) {
    SendEvent(_eventUrl, "transaction", "buy", idItem, 1, orderId);
}

void AnalyticsManager::SendEvent(const std::string& url, std::string_view category, std::string_view action,
                                 std::string_view label, int value, std::string_view subLabel) {
    if (url.empty()) return;
    Log(FillText("Analytics: {0} {1} {2} {3}", category, action, label, value));
    // The event's own fields are put together now; those about the player are added once the wait
    // is over.
    StartRoutine(PostEvent(url, Values({{"category", category},
                                        {"action", action},
                                        {"label", label},
                                        {"value", value},
                                        {"sub_label", subLabel}})));
}

// Takes the URL by value because the coroutine outlives the caller's string. Each frame it tests
// for a player first and then for a uid, so Player::Current() is not asked before a player exists.
// The player is fetched after the wait, which makes name and level those at the time of sending.
Routine AnalyticsManager::PostEvent(std::string url, NodePtr event) {
    while (!GameContext::Current().Player() || Player::Current().Uid().empty()) co_await NextFrame{};
    const Player& player = Player::Current();
    event->Set("id", player.Uid());
    event->Set("name", player.Name());
    // The level index counts from zero, so index 4 is sent as level 5.
    event->Set("lvl", player.Resources().Get<ExperienceResource>("experience").CurrentLevelIndex() + 1);
    GameManager::Instance().RequestManager->SendPostRequest(0, url, "", {{"json", WriteJson(event)}}, nullptr,
                                                            nullptr, false);
}

}  // namespace game
