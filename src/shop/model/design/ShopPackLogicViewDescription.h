#pragma once

#include "design/Description.h"
#include "rules/IAmount.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"

#include <vector>

namespace game {

class CooldownStaticResourceReward;

/// One entry of a pack's "logics". Its type also names the IShopPackLogic that runs it.
class ShopPackLogicViewDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<ShopPackLogicViewDescription>(const std::string& id,
                                                                   const NodePtr& node);

    ShopPackLogicViewDescription(const std::string& id, const NodePtr& node);

    /// The logics whose completion stops this one.
    const std::vector<std::string>& StopDependents() const { return _stopDependents; }

 private:
    std::vector<std::string> _stopDependents;
};

class ShopPackExpiringLogicViewDescription : public ShopPackLogicViewDescription {
 public:
    ShopPackExpiringLogicViewDescription(const std::string& id, const NodePtr& node);

    /// The end of the offer, in server seconds.
    const std::unique_ptr<const IAmount> Amount;
};

class ShopPackActivateExpiringLogicViewDescription : public ShopPackLogicViewDescription {
 public:
    ShopPackActivateExpiringLogicViewDescription(const std::string& id, const NodePtr& node);

    /// Starts the countdown. Throws for any other kind of reward.
    const CooldownStaticResourceReward& ActivateReward() const;

 private:
    std::unique_ptr<const IReward> _activateReward;
};

class ShopPackHideLogicViewDescription : public ShopPackLogicViewDescription {
 public:
    ShopPackHideLogicViewDescription(const std::string& id, const NodePtr& node);

    /// The pack is shown while it passes.
    const IRequirement& Requirement() const { return *_requirement; }

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

class ShopPackLimitedLogicViewDescription : public ShopPackLogicViewDescription {
 public:
    ShopPackLimitedLogicViewDescription(const std::string& id, const NodePtr& node);

    /// A limited resource that counts the purchases.
    const std::string& LimitResource() const { return _limitResource; }

 private:
    std::string _limitResource;
};

class ShopPackCooldownResourceLogicViewDescription : public ShopPackLogicViewDescription {
 public:
    ShopPackCooldownResourceLogicViewDescription(const std::string& id, const NodePtr& node);

    const std::string Resource;  ///< holds the end of the cooldown
    const std::string LockLocalizeTerm;
};

}  // namespace game
