#pragma once

#include "app/services/AdsManagerBase.h"

#include <string>

namespace platform {
class VideoAds;
}

namespace game {

/// What both ad networks share: the switch, and making the rewarded or the fallback action. The ids of the
/// last show are kept, so a late result makes the action of the latest call.
class RewardedAdsManager : public AdsManagerBase {
 public:
    void Dispose() override {}
    void SetEnable(bool enable) override { _enable = enable; }
    bool CheckAd(std::string_view actionId, std::string_view placementId) const override;
    void ShowRewardedAd(std::string_view actionId, std::string_view placementId,
                        std::string_view actionFailId) override;

 protected:
    virtual void Show(std::string_view placementId) = 0;
    bool CheckAction(std::string_view actionId) const;
    void MakeReward();
    /// Does nothing without a fallback action whose check passes.
    void MakeFallback();

    GameManager* _manager = nullptr;
    VideoAds* _ads = nullptr;  // null until the network is initialised
    bool _enable = false;
    std::string _lastActionId, _lastActionFailId;
};

/// Rewarded videos, which report one outcome per show.
class AdsManager final : public RewardedAdsManager {
 public:
    void Init(GameManager& manager) override;
    bool CheckEnable(std::string_view placementId) const override;

 private:
    void Show(std::string_view placementId) override;
};

/// Rewarded interstitials, which report in a stream of messages. Time and audio stand still during a show.
class InterstitialAdsManager final : public RewardedAdsManager {
 public:
    void Init(GameManager& manager) override;
    bool CheckEnable(std::string_view) const override { return _enable && _ads; }

 private:
    void Show(std::string_view placementId) override;
    void OnMessage(const std::string& message);
    void SetGamePaused(bool paused);

    bool _awaitsOutcome = false;  // the current show has made neither action yet
};

}  // namespace game
