/*
 * Makes the shop's two random choices and remembers them between calls. ShopMarks keeps its marks
 * and the time of the last draw in the preferences, one key for each marked pack in a category.
 * ShopFreePackSelector keeps the index of the drawn pack in a resource of the player and lets
 * requirements decide whether that draw still stands.
 */
#include "shop/model/ShopRotation.h"

#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Preferences.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopViewDescription.h"
#include "world/player/Player.h"

#include <charconv>

namespace game {

namespace {

constexpr const char* LastTimeKey = "ShopRandomMarkPacksLastTime";

// Category "supplies" and pack "rope" give "supplies.rope".
std::string MarkKey(std::string_view categoryId, std::string_view packId) {
    return FillText("{0}.{1}", categoryId, packId);
}

// Needs a count above zero; both callers return early for an empty list.
int RandomIndex(size_t count) { return Random::Shared().Int(0, static_cast<int>(count)); }

}  // namespace

void ShopMarks::MarkRandomPack(const ShopViewDescription& shop, const Player& player) {
    const ShopRandomMarkPacksViewDescription& marks = shop.RandomMarkPacksViewDescription();
    if (marks.Packs.empty()) return;
    const std::string saved = _preferences.GetString(LastTimeKey, "0");
    double lastTime = 0;  // also for an unreadable text
    std::from_chars(saved.data(), saved.data() + saved.size(), lastTime);
    const double now = GameContext::Current().TsNow().Now();
    // With a last time of 1000 and a period of 3600, calls before 4600 leave the marks alone and
    // one at 4600 draws.
    if (lastTime + marks.Period > now) return;

    const std::string& picked = marks.Packs[RandomIndex(marks.Packs.size())];
    // Goes through every pack of every category, since the old mark may be on any of them. A
    // picked pack that is listed in several categories is marked in each.
    for (const auto& [categoryId, category] : shop.CategoriesViewDescriptions()) {
        for (const std::string& packId : category->PacksId()) {
            Unmark(categoryId, packId);
            if (packId != picked) continue;
            const PaymentDescription* payment = shop.PacksViewDescriptions()[packId].PaymentDescription();
            if (payment && payment->IsAvailable(player))
                _preferences.SetString(MarkKey(categoryId, packId), "");
        }
    }
    // Saved even when the picked pack got no mark, so the next attempt waits a full period too.
    _preferences.SetString(LastTimeKey, ToText(now));
    _preferences.Flush();
}

bool ShopMarks::IsMarked(std::string_view categoryId, std::string_view packId) const {
    return _preferences.Contains(MarkKey(categoryId, packId));
}

void ShopMarks::Unmark(std::string_view categoryId, std::string_view packId) {
    _preferences.Delete(MarkKey(categoryId, packId));
}

const RandomNewShopPackViewDescription* ShopFreePackSelector::TryBuildFreePack(Player& player) const {
    const auto& packs = _description.Packs;
    if (packs.empty()) return nullptr;
    IResource& selected = player.Resources()[_description.SelectedPackIndexResourceId];
    // While this holds, the saved index is used as it is. Otherwise a new draw needs the start
    // requirement, and its reward is given before the index is stored.
    if (!_description.PackExistsRequirement->Check(&player)) {
        if (!_description.StartRequirement->Check(&player)) return nullptr;
        _description.StartReward->Award(&player);
        selected.SetAmount(RandomIndex(packs.size()));
    }
    // The saved index may come from design data with a longer list.
    const int index = TruncateToInt(selected.Amount());
    // Points into the description's list, so the result is valid only as long as the description.
    return index >= 0 && index < std::ssize(packs) ? &packs[index] : nullptr;
}

}  // namespace game
