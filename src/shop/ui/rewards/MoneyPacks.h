#pragma once

#include "design/Namespace.h"

#include <map>

namespace game {

class PaymentDescription;
class Player;
class ShopViewDescription;

/// The packs of the money tab by the amount of silver that they give, for a player who is short of it.
class MoneyPacks {
 public:
    struct Offer {
        double Amount = 0;
        const PaymentDescription* Payment = nullptr;  ///< null: there is no offer
    };

    /// A pack without a payment, or whose reward lists nothing, is left out.
    static MoneyPacks SelectMoneyPacks(const ShopViewDescription& shop, const Player& player);

    /// The smallest pack that covers the shortfall. One that is sold out or cooling down is passed over,
    /// since it would deliver nothing.
    Offer FindSuitable(double shortfall, const Player& player) const;

 private:
    std::map<double, const PaymentDescription*> _packs;
};

}  // namespace game
