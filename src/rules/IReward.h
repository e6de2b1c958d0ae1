#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class IArguments;
class IEntity;

/// What an award gave. Its type is the key of the reward that did the work, so views choose by it how to
/// show the result; RewardResult.h has the classes.
class IRewardResult : public ITyped {};

/// Something that the design data makes happen to an entity: resources go up, items come, a state switches
/// on. Made once from its node, shared by all who award it.
class IReward : public ITyped {
 public:
    using Creation = std::unique_ptr<IReward>(const NodePtr& node);

    /// Never null. An error leaves what was given before it.
    virtual std::unique_ptr<IRewardResult> Award(IEntity* entity,
                                                 const IArguments* arguments = nullptr) const = 0;
};

}  // namespace game
