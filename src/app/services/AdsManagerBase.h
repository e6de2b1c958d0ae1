#pragma once

#include "app/ManagerBase.h"
#include "design/GameContext.h"

namespace game {

/// Shows rewarded video ads. The reward is an action of the design data.
class AdsManagerBase : public ManagerBase, public IAdverts {
 public:
    virtual void SetEnable(bool enable) = 0;
    /// An ad is available and the action's requirement is met.
    virtual bool CheckAd(std::string_view actionId, std::string_view placementId) const = 0;
    /// `actionFailId`: the fallback action when the ad is not watched to the end; may be empty.
    virtual void ShowRewardedAd(std::string_view actionId, std::string_view placementId,
                                std::string_view actionFailId) = 0;
};

}  // namespace game
