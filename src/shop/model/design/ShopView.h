#pragma once

#include "design/Table.h"
#include "rules/IRequirement.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace game {

class Player;

/// One thing that an offer lists as its contents.
struct ShopViewItem {
    std::string Sprite;
    std::string Count;
    std::string Kind;
    std::string Caption;  ///< of the tooltip: an item id for the kind "item", else a term
    std::string Text;     ///< of the tooltip, a term; not for the kind "item"
};

/// An offer of the sale pop-up and of the tabbed store: an entry of "sales_view". Texts are terms, except the
/// amount texts.
class ShopView {
 public:
    explicit ShopView(const NodePtr& node);

    /// No rule reads it.
    const std::string& Type() const { return _type; }
    const std::string& Image() const { return _image; }
    const std::string& Text() const { return _text; }
    const std::string& Name() const { return _name; }
    /// Empty: no ribbon.
    const std::string& RibbonText() const { return _ribbonText; }
    /// The line under the ribbon (RibbonDescriptionText).
    const std::string& RibonDescriptionText() const { return _ribbonDescriptionText; }
    /// None unless all three channels are given.
    const std::optional<Color>& RibbonColor() const { return _ribbonColor; }
    const std::string& SoundBuy() const { return _soundBuy; }
    const std::string& AmountText() const { return _amountText; }
    /// Empty when the offer has none.
    std::string GetSaleAmountText(const Player& player) const;
    const std::vector<ShopViewItem>& Items1() const { return _items1; }
    const std::vector<ShopViewItem>& Items2() const { return _items2; }

    /// The store product or design action of the player's A/B group.
    const std::string& GetShopId(const Player& player) const;
    int ActionPriceAmount() const { return _actionPriceAmount; }
    /// The resource that counts the purchases (TransactionCountResourceId), and their limit.
    const std::string& TransactionCountResourseId() const { return _transactionCountResourceId; }
    int TransactionPackCount() const { return _transactionPackCount; }

    const IRequirement& RequirementActive() const { return *_requirementActive; }
    /// Passes while the offer is not sold out.
    const IRequirement& RequirementSold() const { return *_requirementSold; }
    /// Passes while the tabbed store lists it.
    const IRequirement& VisibleRequirement() const { return *_visibleRequirement; }

    const std::string& CategoryId() const { return _categoryId; }
    int OrderId() const { return _orderId; }
    bool IsStarterPack() const { return _isStarterPack; }
    /// Its length in seconds from the player's first launch.
    double Time() const { return _time; }
    /// Its end in server seconds; 0 for none.
    double TsEnd() const { return _tsEnd; }
    /// The resource that holds the end of the sale (DurationResourceId).
    const std::string& DurationResourseId() const { return _durationResourceId; }
    /// For a countdown: whole seconds, plus 1, to "ts_end", else to "starter_pack_time" after the first
    /// launch. An offer with neither ends at its "pack_time".
    int64_t SecondsLeft(const Player& player) const;

 private:
    std::string _type, _image, _text, _name, _ribbonText, _ribbonDescriptionText;
    std::optional<Color> _ribbonColor;
    std::string _soundBuy, _amountText, _transactionCountResourceId;
    std::vector<std::string> _saleAmountText;
    int _actionPriceAmount;
    std::vector<std::string> _shopIds;
    std::unique_ptr<const IRequirement> _requirementActive, _requirementSold, _visibleRequirement;
    int _orderId, _transactionPackCount;
    std::string _categoryId;
    double _time, _tsEnd;
    std::string _durationResourceId;
    bool _isStarterPack;
    std::vector<ShopViewItem> _items1, _items2;
};

class ShopViews : public Table<const ShopView> {
 public:
    explicit ShopViews(const NodePtr& node);

    /// The offers of one tab of the store, in document order.
    std::vector<const ShopView*> InCategory(std::string_view categoryId) const;
};

}  // namespace game
