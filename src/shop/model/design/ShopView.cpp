/*
 * Reads the offers of the sale pop-up and the tabbed store, and works out the values that depend
 * on the player: the text and shop id of an A/B group and the seconds left. An offer is fixed
 * after construction, so these are computed anew on each call. The table owns the offers, and the
 * category filter returns pointers into it.
 */
#include "shop/model/design/ShopView.h"

#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/AbEntry.h"

#include <algorithm>

namespace game {

namespace {

// Each item is a list of five strings by position: sprite, count, kind, caption, text. A missing
// key gives no items, and an entry that is not a list is skipped without an error.
std::vector<ShopViewItem> ReadItems(const NodePtr& node, std::string_view key) {
    std::vector<ShopViewItem> items;
    const ListPtr entries = Raw::GetObjectList(node, key);
    if (!entries) return items;
    for (const JsonValue& entry : entries) {
        if (entry.GetKind() != JsonValue::Kind::List) continue;
        const auto at = [list = entry.AsList()](int index) { return Raw::GetString(list, index, ""); };
        items.push_back({at(0), at(1), at(2), at(3), at(4)});
    }
    return items;
}

// Scales bytes to the range 0 to 1, so 255, 51, 0 becomes 1, 0.2, 0. Bytes after the third are
// ignored and alpha is fixed at 1.
std::optional<Color> ReadColor(const std::vector<uint8_t>& bytes) {
    if (bytes.size() < 3) return std::nullopt;
    return Color{bytes[0] / 255.0f, bytes[1] / 255.0f, bytes[2] / 255.0f, 1};
}

}  // namespace

ShopView::ShopView(const NodePtr& node)
    : _type(Raw::GetString(node, "type", "")),
      _image(Raw::GetSprite(node, "image")),
      _text(Raw::GetTerm(node, "text")),
      _name(Raw::GetTerm(node, "name")),
      _ribbonText(Raw::GetTerm(node, "ribbon_text")),
      _ribbonDescriptionText(Raw::GetTerm(node, "ribbon_description")),
      _ribbonColor(ReadColor(Raw::GetByteList(node, "ribbon_color"))),
      _soundBuy(Raw::TryGetId(node, "buy_sound", "audio_views")),
      _amountText(Raw::GetString(node, "amount_text", "")),
      _transactionCountResourceId(Raw::TryGetId(node, "transaction_count_resourse_id", "resources")),
      _saleAmountText(Raw::GetStringList(node, "sale_amount_text")),
      _actionPriceAmount(Raw::GetInt(node, "action_price_amount", 0)),
      _shopIds(Raw::GetIdList(node, "shop_ids", "actions")),
      _requirementActive(BuildRule<IRequirement>(node, "requirement_active")),
      _requirementSold(BuildRule<IRequirement>(node, "requirement_sold")),
      _visibleRequirement(BuildRuleOr<IRequirement>(node, "visible_requirement", "true")),
      _orderId(Raw::GetInt(node, "order_id", 0)),
      _transactionPackCount(Raw::GetInt(node, "transaction_pack_count", 0)),
      _categoryId(Raw::GetString(node, "category_id", "")),
      _time(Raw::GetDouble(node, "starter_pack_time", 0)),
      _tsEnd(Raw::GetDouble(node, "ts_end", 0)),
      _durationResourceId(Raw::TryGetId(node, "pack_time", "resources")),
      _isStarterPack(Raw::GetBool(node, "starter_pack", false)),
      _items1(ReadItems(node, "items1")),
      _items2(ReadItems(node, "items2")) {}

std::string ShopView::GetSaleAmountText(const Player& player) const {
    // AbEntry throws on an empty list, so the optional text is tested first. GetShopId makes no
    // such test and throws when "shop_ids" is empty.
    return _saleAmountText.empty() ? "" : AbEntry(_saleAmountText, player);
}

const std::string& ShopView::GetShopId(const Player& player) const { return AbEntry(_shopIds, player); }

// A positive "ts_end" wins over the other sources, and the resource counts only when
// "starter_pack_time" is 0. With an end of 1000 and a clock at 989.5, the difference 10.5 is cut
// to 10 and the result is 11. Nothing clamps the result, so it turns negative once the end is well
// past.
int64_t ShopView::SecondsLeft(const Player& player) const {
    double end = player.FirstLaunchTs() + _time;
    if (_tsEnd > 0) {
        end = _tsEnd;
    } else if (_time == 0 && !_durationResourceId.empty()) {
        end = player.Resources()[_durationResourceId].Amount();
    }
    return int64_t{TruncateToInt(end - GameContext::Current().TsNow().Now())} + 1;
}

ShopViews::ShopViews(const NodePtr& node)
    : Table(node,
            [](const std::string&, const NodePtr& offer) { return std::make_unique<ShopView>(offer); }) {}

// Matches the category id exactly; an unknown category gives an empty list. The pointers are valid
// only as long as this table.
std::vector<const ShopView*> ShopViews::InCategory(std::string_view categoryId) const {
    std::vector<const ShopView*> offers;
    for (const auto& [id, offer] : *this) {
        if (offer->CategoryId() == categoryId) offers.push_back(offer.get());
    }
    return offers;
}

}  // namespace game
