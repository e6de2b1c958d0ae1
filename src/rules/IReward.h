#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// The result of an award. Its type is the key of the reward that did the work, so views choose by it how to
/// show the result; RewardResult.h has the classes.
class IRewardResult : public ITyped {};

/// A change that the design data applies to an entity: it adds resources or items, or activates a state.
/// Stateless and built once from its node.
class IReward : public ITyped {
 public:
    using Creation = std::unique_ptr<IReward>(const NodePtr& node);

    /// Never null. Nothing is rolled back when it throws.
    virtual std::unique_ptr<IRewardResult> Award(IEntity* entity,
                                                 const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
