/*
 * Reads the settings of the logics attached to a pack, such as an end time, a countdown reward, a
 * visibility rule or a resource id. The base constructor reads what they share, and each derived
 * one adds its own keys. Rules are built once here and owned by the description, while resources
 * are kept as ids for the caller to look up.
 */
#include "shop/model/design/ShopPackLogicViewDescription.h"

#include "rules/rewards/ResourceRewards.h"

namespace game {

ShopPackLogicViewDescription::ShopPackLogicViewDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node), _stopDependents(Raw::GetStringList(node, "stop_dependents")) {}

ShopPackExpiringLogicViewDescription::ShopPackExpiringLogicViewDescription(const std::string& id,
                                                                           const NodePtr& node)
    : ShopPackLogicViewDescription(id, node), Amount(BuildRule<IAmount>(node, "ts_end")) {}

ShopPackActivateExpiringLogicViewDescription::ShopPackActivateExpiringLogicViewDescription(
    const std::string& id, const NodePtr& node)
    : ShopPackLogicViewDescription(id, node), _activateReward(BuildRule<IReward>(node, "activate_reward")) {}

// The node may hold any kind of reward, so the kind is tested here, at the first use and not at
// load. A null reward fails the cast too and also ends in the exception. The returned reference
// lives as long as this description.
const CooldownStaticResourceReward& ShopPackActivateExpiringLogicViewDescription::ActivateReward() const {
    if (auto* reward = dynamic_cast<const CooldownStaticResourceReward*>(_activateReward.get()))
        return *reward;
    throw std::invalid_argument("the \"activate_reward\" of \"" + Id() + "\" is no cooldown");
}

ShopPackHideLogicViewDescription::ShopPackHideLogicViewDescription(const std::string& id, const NodePtr& node)
    : ShopPackLogicViewDescription(id, node), _requirement(BuildRule<IRequirement>(node, "requirement")) {}

ShopPackLimitedLogicViewDescription::ShopPackLimitedLogicViewDescription(const std::string& id,
                                                                         const NodePtr& node)
    : ShopPackLogicViewDescription(id, node),
      _limitResource(Raw::GetId(node, "limit_resource", "resources")) {}

ShopPackCooldownResourceLogicViewDescription::ShopPackCooldownResourceLogicViewDescription(
    const std::string& id, const NodePtr& node)
    : ShopPackLogicViewDescription(id, node),
      Resource(Raw::GetId(node, "resource", "resources")),
      LockLocalizeTerm(Raw::GetTerm(node, "lock_localize_term")) {}

}  // namespace game
