#pragma once

#include "rules/IRequirementObserver.h"
#include "shop/model/design/PaymentDescription.h"
#include "shop/model/design/ShopPackLogicViewDescription.h"
#include "shop/model/design/ShopRibbon.h"

#include <optional>

namespace game {

/// One offer of the shop. Texts are terms.
class ShopPackViewDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<ShopPackViewDescription>(const std::string& id, const NodePtr& node);

    const std::string& Name() const { return _name; }
    const std::string& Description() const { return _description; }
    /// A format string; the card's description where the pack has none of its own.
    const std::string& DialogDescription() const {
        return _dialogDescription.empty() ? _description : _dialogDescription;
    }
    const std::vector<std::string>& DialogDescriptionArgs() const { return _dialogDescriptionArgs; }
    const std::string& LockDescription() const { return _lockDescription; }
    const std::string& ResultTerm() const { return _resultTerm; }

    const std::string& Section() const { return _section; }
    /// Its share of a section's capacity.
    int Size() const { return _size; }
    const std::string& Template() const { return _template; }
    /// "small", "standard" or "gacha".
    const std::string& DialogType() const { return _dialogType; }
    const std::string& ImageSprite() const { return _imageSprite; }
    const std::string& ImageMaterial() const { return _imageMaterial; }
    const std::vector<std::string>& FramedItems() const { return _framedItems; }
    /// Carried for tools; no rule reads them.
    const std::vector<std::string>& Tags() const { return _tags; }
    /// The badge text of each A/B group.
    const std::vector<std::string>& Profit() const { return _profit; }
    /// A marked pack shows its "mark_ribbon" in place of its "ribbon".
    const std::optional<ShopRibbon>& Ribbon(bool isMarked) const {
        return isMarked && _markRibbon ? _markRibbon : _ribbon;
    }

    std::vector<const ShopPackLogicViewDescription*> Logics() const;
    const std::vector<std::string>& ExcludeLogicsForDialog() const { return _excludeLogicsForDialog; }
    /// Logics() without ExcludeLogicsForDialog().
    std::vector<const ShopPackLogicViewDescription*> DialogLogics() const;

    /// Null for a pack that is not for sale.
    const game::PaymentDescription* PaymentDescription() const { return _payment.get(); }
    /// Shown instead of the action's reward and never awarded; may be null.
    const IReward* OverReward() const { return _overReward.get(); }
    const IRequirement& UnlockRequirement() const { return *_unlockRequirement; }
    bool BlockDialogWhenNotAvailable() const { return _blockDialogWhenNotAvailable; }
    /// No card is built while it passes; may be null.
    const IRequirement* HideRequirement() const { return _hideRequirement.get(); }
    bool IsHideWhenNotAvailable() const { return _isHideWhenNotAvailable; }
    /// Whether the shop builds a card for it. A locked pack stays visible even when it cannot be bought.
    bool IsPackCanBeBuild(const Player& player) const;

 protected:
    ShopPackViewDescription(const std::string& id, const NodePtr& node);

 private:
    std::string _name, _description, _dialogDescription;
    std::vector<std::string> _dialogDescriptionArgs;
    bool _blockDialogWhenNotAvailable;
    std::string _section;
    Descriptions<ShopPackLogicViewDescription> _logics;
    std::vector<std::string> _excludeLogicsForDialog;
    std::string _lockDescription;
    std::unique_ptr<const game::PaymentDescription> _payment;
    std::vector<std::string> _tags;
    std::string _template;
    std::unique_ptr<const IReward> _overReward;
    std::optional<ShopRibbon> _markRibbon;
    std::unique_ptr<const IRequirement> _unlockRequirement;
    std::optional<ShopRibbon> _ribbon;
    std::vector<std::string> _profit;
    int _size;
    std::string _dialogType;
    bool _isHideWhenNotAvailable;
    std::unique_ptr<const IRequirement> _hideRequirement;
    std::string _imageSprite, _imageMaterial, _resultTerm;
    std::vector<std::string> _framedItems;
};

class ShopPackWithPriceStatesViewDescription : public ShopPackViewDescription {
 public:
    ShopPackWithPriceStatesViewDescription(const std::string& id, const NodePtr& node);

    /// Above 0, the card also shows the price times this as its former price.
    float PriceMultiplier() const { return _priceMultiplier; }

 private:
    float _priceMultiplier;
};

class ShopPackStandardViewDescription final : public ShopPackWithPriceStatesViewDescription {
 public:
    ShopPackStandardViewDescription(const std::string& id, const NodePtr& node)
        : ShopPackWithPriceStatesViewDescription(id, node) {
        CheckObservable(UnlockRequirement());
    }
};

/// Has no card: its section counts down the end time that a resource holds.
class ShopPackTimeBoostViewDescription final : public ShopPackViewDescription {
 public:
    ShopPackTimeBoostViewDescription(const std::string& id, const NodePtr& node);

    const std::string& Resource() const { return _resource; }

 private:
    std::string _resource;
};

}  // namespace game
