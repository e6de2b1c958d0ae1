/*
 * Builds a whole shop from its node, with its categories, packs, sections and special selections,
 * and picks the shop that a player sees. The shop owns its parts in dictionaries and adds a sorted
 * list of pointers to its categories for display order. Selection walks the shops in turn and
 * tests each one's requirement and A/B groups, with a fixed shop as the fallback.
 */
#include "shop/model/design/ShopViewDescription.h"

#include "design/Factory.h"
#include "rules/Rule.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {

constexpr std::string_view PackIds = "shop_view.*.packs";
constexpr std::string_view CategoryIds = "shop_view.*.categories";

// This section type and the next add no data; they differ only in type, which the factory chooses
// by name.
class ShopPacksSectionViewDescription final : public ShopSectionViewDescription {
 public:
    using ShopSectionViewDescription::ShopSectionViewDescription;
};

class ShopTimeBoostSectionViewDescription final : public ShopSectionViewDescription {
 public:
    using ShopSectionViewDescription::ShopSectionViewDescription;
};

}  // namespace

ShopCategoryViewDescription::ShopCategoryViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _template(Raw::GetTemplate(node, "prefab")),
      _icon(Raw::GetSprite(node, "icon")),
      _text(Raw::GetTerm(node, "text_id")),
      _ribbon(ShopRibbon::Read(node, "ribbon")),
      _order(Raw::GetInt(node, "order", 0)),
      _markedCount(Raw::GetInt(node, "marked_count", 0)),
      _packsId(Raw::GetIdList(node, "packs", PackIds)) {}

ShopSectionViewDescription::ShopSectionViewDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _template(Raw::GetTemplate(node, "prefab")),
      _maxPacksSize(Raw::GetInt(node, "max_packs_size", 0)) {}

ShopRandomMarkPacksViewDescription::ShopRandomMarkPacksViewDescription(const NodePtr& node)
    : Period(Raw::GetInt(node, "period", 0)), Packs(Raw::GetIdList(node, "packs", PackIds)) {}

RandomNewShopPackViewDescription::RandomNewShopPackViewDescription(const NodePtr& node)
    : Index(Raw::GetInt(node, "index", 0)),
      CategoryId(Raw::GetId(node, "category", CategoryIds)),
      PackId(Raw::GetId(node, "pack_id", PackIds)) {}

// Without "selected_pack_index_resource" the resource id is empty, so test it before a lookup.
ShopFreePackSelectorViewDescription::ShopFreePackSelectorViewDescription(const NodePtr& node)
    : SelectedPackIndexResourceId(Raw::TryGetId(node, "selected_pack_index_resource", "resources")),
      StartRequirement(BuildRule<IRequirement>(node, "start_requirement")),
      PackExistsRequirement(BuildRule<IRequirement>(node, "pack_exists_requirement")),
      StartReward(BuildRule<IReward>(node, "start_reward")) {
    // Appended one by one in the order of the node's list, so a pack's index in Packs is its index
    // in the design data.
    for (const NodePtr& pack : Raw::GetNodeList(node, "packs")) Packs.emplace_back(pack);
}

// The inbox category is built on its own under a fixed id. It is no member of the categories
// dictionary and so does not appear in the ordered list.
ShopViewDescription::ShopViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _abVersions(Raw::GetIntList(node, "abversions")),
      _moneyCategoryId(Raw::GetId(node, "money_category_id", CategoryIds)),
      _randomMarkPacks(Raw::GetNode(node, "random_mark_packs")),
      _inboxCategory("inbox_category", Raw::GetNode(node, "inbox_category")),
      _categories(BuildDictionaryDescription<ShopCategoryViewDescription>(Raw::GetNode(node, "categories"))),
      _packs(BuildTypedDictionaryDescription<ShopPackViewDescription>(Raw::GetNode(node, "packs"))),
      _sections(BuildTypedDictionaryDescription<ShopSectionViewDescription>(Raw::GetNode(node, "sections"))),
      _freePackSelector(Raw::GetNode(node, "free_pack_selector")) {
    // The dictionary keeps ownership and these are plain pointers into it, so it must be complete
    // before this loop and keep its entries afterwards.
    for (const auto& [categoryId, category] : _categories) _categoriesByOrder.push_back(category.get());
    // A stable sort keeps categories of equal order as the dictionary lists them: a, b, c with
    // orders 2, 1, 1 become b, c, a.
    std::ranges::stable_sort(_categoriesByOrder, {}, &ShopCategoryViewDescription::Order);
}

// The first shop that passes both tests wins, so the order of the shops matters where several
// match. A shop for groups {0, 2} is passed over for a player of group 1, and one with an empty
// "abversions" can never match here.
const ShopViewDescription& ShopViewDescription::GetShop(const Descriptions<ShopViewDescription>& shops,
                                                        const Player& player) {
    for (const auto& [id, shop] : shops) {
        if (shop->Requirement().Check(&player) && std::ranges::count(shop->AbVersions(), player.AbVersion()))
            return *shop;
    }
    // The fallback is returned without testing its requirement or groups, so the design data needs
    // a shop with the id "1".
    return shops["1"];
}

void RegisterShopViewDescription(FactoryBuilder& factory) {
    factory.AddVariant<ShopSectionViewDescription, ShopPacksSectionViewDescription>("packs");
    factory.AddVariant<ShopSectionViewDescription, ShopTimeBoostSectionViewDescription>("time_boost");
}

}  // namespace game
