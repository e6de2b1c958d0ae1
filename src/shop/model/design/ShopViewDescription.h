#pragma once

#include "shop/model/design/ShopPackViewDescription.h"

namespace game {

/// A tab of the shop.
class ShopCategoryViewDescription : public Description {
 public:
    ShopCategoryViewDescription(const std::string& id, const NodePtr& node);

    const std::string& Template() const { return _template; }
    const std::string& Icon() const { return _icon; }
    const std::string& Text() const { return _text; }
    const std::optional<ShopRibbon>& Ribbon() const { return _ribbon; }
    int Order() const { return _order; }
    /// Always added to the number on its badge.
    int MarkedCount() const { return _markedCount; }
    const std::vector<std::string>& PacksId() const { return _packsId; }

 private:
    std::string _template, _icon, _text;
    std::optional<ShopRibbon> _ribbon;
    int _order, _markedCount;
    std::vector<std::string> _packsId;
};

/// A row of a tab. Its type names the builder that fills it.
class ShopSectionViewDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<ShopSectionViewDescription>(const std::string& id, const NodePtr& node);

    ShopSectionViewDescription(const std::string& id, const NodePtr& node);

    const std::string& Template() const { return _template; }
    /// The sum of the pack sizes that fit.
    int MaxPacksSize() const { return _maxPacksSize; }

 private:
    std::string _template;
    int _maxPacksSize;
};

struct ShopRandomMarkPacksViewDescription {
    explicit ShopRandomMarkPacksViewDescription(const NodePtr& node);

    int Period;  ///< seconds between two draws
    std::vector<std::string> Packs;
};

/// A candidate for the free pack, and where its card goes.
struct RandomNewShopPackViewDescription {
    explicit RandomNewShopPackViewDescription(const NodePtr& node);

    int Index;
    std::string CategoryId;
    std::string PackId;
};

struct ShopFreePackSelectorViewDescription {
    explicit ShopFreePackSelectorViewDescription(const NodePtr& node);

    std::string SelectedPackIndexResourceId;
    std::unique_ptr<const IRequirement> StartRequirement;       ///< a new pack may be drawn
    std::unique_ptr<const IRequirement> PackExistsRequirement;  ///< the drawn one is still on offer
    std::unique_ptr<const IReward> StartReward;
    std::vector<RandomNewShopPackViewDescription> Packs;
};

/// A whole shop: an entry of "shop_view".
class ShopViewDescription : public Description {
 public:
    ShopViewDescription(const std::string& id, const NodePtr& node);

    /// The first one that is meant for the player, else "1".
    static const ShopViewDescription& GetShop(const Descriptions<ShopViewDescription>& shops,
                                              const Player& player);

    const IRequirement& Requirement() const { return *_requirement; }
    /// The A/B groups that it is meant for.
    const std::vector<int>& AbVersions() const { return _abVersions; }
    const std::string& MoneyCategoryId() const { return _moneyCategoryId; }
    const ShopRandomMarkPacksViewDescription& RandomMarkPacksViewDescription() const {
        return _randomMarkPacks;
    }
    const ShopCategoryViewDescription& InboxCategoryViewDescription() const { return _inboxCategory; }
    const Descriptions<ShopCategoryViewDescription>& CategoriesViewDescriptions() const {
        return _categories;
    }
    const std::vector<const ShopCategoryViewDescription*>& CategoriesByOrder() const {
        return _categoriesByOrder;
    }
    const Descriptions<ShopPackViewDescription>& PacksViewDescriptions() const { return _packs; }
    const Descriptions<ShopSectionViewDescription>& Sections() const { return _sections; }
    const ShopFreePackSelectorViewDescription& FreePackSelectorViewDescription() const {
        return _freePackSelector;
    }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::vector<int> _abVersions;
    std::string _moneyCategoryId;
    ShopRandomMarkPacksViewDescription _randomMarkPacks;
    ShopCategoryViewDescription _inboxCategory;
    Descriptions<ShopCategoryViewDescription> _categories;
    Descriptions<ShopPackViewDescription> _packs;
    Descriptions<ShopSectionViewDescription> _sections;
    std::vector<const ShopCategoryViewDescription*> _categoriesByOrder;
    ShopFreePackSelectorViewDescription _freePackSelector;
};

}  // namespace game
