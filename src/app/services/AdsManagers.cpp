/*
 * Turns the result of a shown ad into an action of the design data. ShowRewardedAd stores the
 * reward and fallback ids and, if CheckAd passes, hands the placement to the subclass's Show. The
 * result arrives later, as one callback in AdsManager or as messages in InterstitialAdsManager,
 * and leads to MakeReward or MakeFallback, which read the stored ids. Both subclasses' CheckEnable
 * fail while _ads is null, so Show may dereference it without a test of its own.
 */
#include "app/services/AdsManagers.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/network/BoundCallback.h"
#include "app/services/AnalyticsManager.h"
#include "design/References.h"
#include "design/Settings.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/audio/Audio.h"
#include "platform/base/Log.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"

namespace game {

bool RewardedAdsManager::CheckAction(std::string_view actionId) const {
    return _manager->References().Actions()[actionId].Check(GameContext::Current().Player());
}

bool RewardedAdsManager::CheckAd(std::string_view actionId, std::string_view placementId) const {
    return CheckEnable(placementId) && CheckAction(actionId);
}

void RewardedAdsManager::ShowRewardedAd(std::string_view actionId, std::string_view placementId,
                                        std::string_view actionFailId) {
    _lastActionId = actionId;
    _lastActionFailId = actionFailId;
    if (CheckAd(actionId, placementId)) Show(placementId);
}

// Makes the action without a check, so callers run CheckAction first.
void RewardedAdsManager::MakeReward() {
    _manager->References().Actions()[_lastActionId].Make(GameContext::Current().Player());
    _manager->AnalyticsManager->SendActionAds(_lastActionId, "full");
}

void RewardedAdsManager::MakeFallback() {
    if (_lastActionFailId.empty() || !CheckAction(_lastActionFailId)) return;
    _manager->References().Actions()[_lastActionFailId].Make(GameContext::Current().Player());
    // Reports the id of the missed reward, not of the fallback just made. Without a usable
    // fallback nothing is reported.
    _manager->AnalyticsManager->SendActionAds(_lastActionId, "skip");
}

void AdsManager::Init(GameManager& manager) {
    _manager = &manager;
    VideoAds& videos = *manager.Services().device->videos;
    // Leaves _ads null on an unsupported device, which keeps CheckEnable false.
    if (!videos.IsSupported()) return;
    videos.Start(RawNodeExtension::GetString(Settings::Service("videos"), "game_id", ""));
    _ads = &videos;
}

bool AdsManager::CheckEnable(std::string_view placementId) const {
    return _enable && _ads && _ads->IsReady(placementId);
}

void AdsManager::Show(std::string_view placementId) {
    using enum VideoAds::Outcome;
    _ads->Show(placementId, WhileAlive(*this, [this](VideoAds::Outcome outcome) {
                   if (outcome == Failed) LogWarning("The ad failed to be shown.");
                   if (outcome == Skipped) Log("The ad was skipped before reaching the end.");
                   // && binds tighter than ?:, so the reward needs both a finished ad and a
                   // requirement that still holds, as the player may have changed during the ad. A
                   // finished ad whose check fails gets the fallback.
                   outcome == Finished&& CheckAction(_lastActionId) ? MakeReward() : MakeFallback();
               }));
}

void InterstitialAdsManager::Init(GameManager& manager) {
    _manager = &manager;
    // A repeated Init must not add OnMessage again, or each message would be handled twice.
    if (_ads) return;
    _ads = manager.Services().device->interstitials.get();
    _ads->Start(RawNodeExtension::GetString(Settings::Service("interstitials"), "sdk_key", ""));
    _ads->Message.Add<&InterstitialAdsManager::OnMessage>(this);
    Log("the interstitial ads are initialised");
}

void InterstitialAdsManager::Show(std::string_view placementId) {
    // Set before the ad starts, so that a message raised during the call already finds it. The
    // outcome callback is empty because OnMessage decides the result.
    _awaitsOutcome = true;
    _ads->Show(placementId, [](VideoAds::Outcome) {});
    _ads->Preload();
}

void InterstitialAdsManager::OnMessage(const std::string& message) {
    Log(message);
    // Searches instead of comparing, since the message can carry a tail, as in
    // "REWARDAPPROVEDINFO|1".
    if (message.find("REWARDAPPROVEDINFO") != std::string::npos && !_lastActionId.empty()) {
        Log("CHECK ACTION");
        // Leaving here keeps _awaitsOutcome set, so the closing message makes the fallback.
        if (!CheckAction(_lastActionId)) return;
        Log("MAKE ACTION");
        _awaitsOutcome = false;
        MakeReward();
    } else if (message == "DISPLAYEDINTER" || message == "VIDEOBEGAN") {
        SetGamePaused(true);
    } else if (message == "HIDDENINTER" || message == "VIDEOSTOPPED") {
        SetGamePaused(false);
        // The exchange clears the flag, so when both closing messages arrive, the second makes no
        // further action.
        if (std::exchange(_awaitsOutcome, false)) MakeFallback();
    }
}

void InterstitialAdsManager::SetGamePaused(bool paused) {
    GetWorld().SetTimeScale(paused ? 0 : 1);
    if (Audio* audio = Audio::Current()) audio->SetPaused(paused);
}

}  // namespace game
