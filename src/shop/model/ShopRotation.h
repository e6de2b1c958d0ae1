#pragma once

#include "design/Namespace.h"

#include <string>
#include <string_view>

namespace platform {
class Preferences;
}

namespace game {

class Player;
class ShopViewDescription;
struct RandomNewShopPackViewDescription;
struct ShopFreePackSelectorViewDescription;

// What changes in the shop by itself. Both draws are made when a scene builds its shop.

/// The highlighted pack of the current period. It is kept in the preferences, not in the save.
class ShopMarks {
 public:
    explicit ShopMarks(Preferences& preferences) : _preferences(preferences) {}

    /// Once the period has passed, moves the mark to a random pack; one that cannot be bought gets none.
    void MarkRandomPack(const ShopViewDescription& shop, const Player& player);
    bool IsMarked(std::string_view categoryId, std::string_view packId) const;
    void Unmark(std::string_view categoryId, std::string_view packId);

 private:
    Preferences& _preferences;
};

class ShopFreePackSelector {
 public:
    explicit ShopFreePackSelector(const ShopFreePackSelectorViewDescription& description)
        : _description(description) {}

    /// The free pack that is on offer, drawing a new one when it is due; null when there is none.
    const RandomNewShopPackViewDescription* TryBuildFreePack(Player& player) const;

 private:
    const ShopFreePackSelectorViewDescription& _description;
};

}  // namespace game
