#pragma once

#include "app/ManagerBase.h"
#include "design/GameContext.h"

namespace game {

/// Lets the player watch an advertising film for a reward: an action of the design data.
class AdsManagerBase : public ManagerBase, public IAdverts {
 public:
    virtual void SetEnable(bool enable) = 0;
    /// The film can be shown now, and the action would be possible.
    virtual bool CheckAd(std::string_view actionId, std::string_view placementId) const = 0;
    /// `actionFailId`: what the player gets when the film was not seen to its end; may be empty.
    virtual void ShowRewardedAd(std::string_view actionId, std::string_view placementId,
                                std::string_view actionFailId) = 0;
};

}  // namespace game
