#pragma once

#include "design/Namespace.h"

#include <memory>

namespace game {

class FactoryBuilder;
class IRewardResult;
class IUiController;
class References;

/// The notices for one gathered reward. The type of the reward's result names the class.
class IGatheringActionViewNotify {
 public:
    using Creation = std::unique_ptr<IGatheringActionViewNotify>(const IRewardResult& rewardResult,
                                                                 const References& references,
                                                                 IUiController& ui);

    virtual ~IGatheringActionViewNotify() = default;
    virtual void Show() const = 0;
};

/// A result of a type without a notice, such as experience, shows nothing.
void ShowGatheringNotify(const IRewardResult& rewardResult, const References& references, IUiController& ui);

void RegisterGatheringNotifies(FactoryBuilder& factory);

}  // namespace game
