/*
 * Indexes money packs by the amount they give, so that a search upward from a shortfall meets the
 * smallest sufficient pack first.
 */
#include "shop/ui/rewards/MoneyPacks.h"

#include "inventory/progress/ActionDescription.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/ui/rewards/RewardInfo.h"

namespace game {

MoneyPacks MoneyPacks::SelectMoneyPacks(const ShopViewDescription& shop, const Player& player) {
    MoneyPacks table;
    for (const std::string& id : shop.CategoriesViewDescriptions()[shop.MoneyCategoryId()].PacksId()) {
        const PaymentDescription* payment = shop.PacksViewDescriptions()[id].PaymentDescription();
        if (!payment) continue;
        const auto contents = IRewardInfo::Of(payment->ActionDescription(player).Reward());
        // Only the first listed reward gives the key. Of two packs with the same amount, the
        // earlier one in the category stays.
        if (!contents.empty()) table._packs.try_emplace(contents.front().Amount, payment);
    }
    return table;
}

MoneyPacks::Offer MoneyPacks::FindSuitable(double shortfall, const Player& player) const {
    // The bound includes an exact match: with 100, 250 and 600, a shortfall of 250 tries 250 and
    // then 600.
    for (auto it = _packs.lower_bound(shortfall); it != _packs.end(); ++it) {
        if (it->second->IsAvailable(player)) return {it->first, it->second};
    }
    return {};
}

}  // namespace game
