#pragma once

#include "design/Description.h"
#include "rules/IReward.h"

#include <vector>

namespace game {

// The small tables of the shop. Texts are terms.

/// How a player resource looks where it is offered or charged: an entry of "resources_view".
class ResourceViewDescription : public Description {
 public:
    ResourceViewDescription(const std::string& id, const NodePtr& node);

    const std::string& Icon() const { return _icon; }
    /// Beside a price.
    const std::string& IconSmall() const { return _iconSmall; }
    const std::string& Material() const { return _material; }
    const std::string& Name() const { return _name; }
    const std::string& Description() const { return _description; }
    /// "simple", "time" or empty.
    const std::string& AmountFormatter() const { return _amountFormatter; }

 private:
    std::string _icon, _iconSmall, _material, _name, _description, _amountFormatter;
};

/// What a box gives: an entry of "shop_gachas".
class ShopGachaDescription : public Description {
 public:
    ShopGachaDescription(const std::string& id, const NodePtr& node);

    const IReward& MainReward() const { return *_mainReward; }
    const IReward& OtherReward() const { return *_otherReward; }

 private:
    std::unique_ptr<const IReward> _mainReward, _otherReward;
};

/// An entry of "shop_gachas_views".
class ShopGachaViewDescription : public Description {
 public:
    ShopGachaViewDescription(const std::string& id, const NodePtr& node);

    const std::string& Name() const { return _name; }
    const std::string& Title() const { return _title; }
    const std::string& InboxSprite() const { return _inboxSprite; }
    /// Of the 3D box.
    const std::string& Template() const { return _template; }
    /// The pack that sells more of them; may be empty.
    const std::string& BuyDialogShopPackId() const { return _buyDialogShopPackId; }
    const std::string& RewardsDescription() const { return _rewardsDescription; }
    /// Previewed instead of the main reward and never awarded; may be null.
    const IReward* ViewReward() const { return _viewReward.get(); }
    const std::vector<std::string>& FramedItemsIds() const { return _framedItemsIds; }

 private:
    std::string _name, _title, _inboxSprite, _template, _buyDialogShopPackId, _rewardsDescription;
    std::unique_ptr<const IReward> _viewReward;
    std::vector<std::string> _framedItemsIds;
};

/// An entry of "inbox_items_view".
class ShopInboxItemViewDescription : public Description {
 public:
    ShopInboxItemViewDescription(const std::string& id, const NodePtr& node);

    /// The pool key of its row.
    const std::string& CachedObjectName() const { return _cachedObjectName; }
    bool IsOnTop() const { return _isOnTop; }
    bool ShowAmount() const { return _showAmount; }
    /// The item or gacha whose picture and name the row shows.
    const std::string& ViewReferenceKey() const { return _viewReferenceKey; }

 private:
    std::string _cachedObjectName;
    bool _isOnTop, _showAmount;
    std::string _viewReferenceKey;
};

/// A text message in the inbox. No section of the design data holds one yet.
struct ShopInboxMessageViewDescription {
    explicit ShopInboxMessageViewDescription(const NodePtr& node);

    std::string Template, MessageText, ButtonText, Icon;
};

}  // namespace game
