/*
 * Builds the entries of the small shop tables from nodes of the design data. The constructors do
 * all their work in the initialiser lists, reading plain values, terms, sprites and templates
 * through Raw and building rewards as rules. The objects have no setters, so what is read here
 * stays for their lifetime.
 */
#include "shop/model/design/ShopViewTables.h"

#include "rules/Rule.h"

namespace game {

// The base is written as game::Description because the class has a method called Description,
// which hides the base's name inside it.
ResourceViewDescription::ResourceViewDescription(const std::string& id, const NodePtr& node)
    : game::Description(id, node),
      _icon(Raw::GetSprite(node, "icon")),
      _iconSmall(Raw::GetSprite(node, "icon_small")),
      _material(Raw::GetString(node, "material", "")),
      _name(Raw::GetTerm(node, "name")),
      _description(Raw::GetTerm(node, "description")),
      _amountFormatter(Raw::GetString(node, "amount_formatter", "")) {}

// The getters dereference both rewards, so neither pointer may be null once this is built.
ShopGachaDescription::ShopGachaDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _mainReward(BuildRule<IReward>(node, "main_reward")),
      _otherReward(BuildRule<IReward>(node, "other_reward")) {}

// The pack id and the preview reward use the Try readers because an entry may do without them.
ShopGachaViewDescription::ShopGachaViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _name(Raw::GetTerm(node, "name")),
      _title(Raw::GetTerm(node, "title")),
      _inboxSprite(Raw::GetSprite(node, "inbox_sprite")),
      _template(Raw::GetTemplate(node, "prefab")),
      _buyDialogShopPackId(Raw::TryGetId(node, "buy_dialog_shop_pack", "shop_view.*.packs")),
      _rewardsDescription(Raw::GetTerm(node, "rewards_description")),
      _viewReward(TryBuildRule<IReward>(node, "view_reward")),
      _framedItemsIds(Raw::GetStringList(node, "framed_items")) {}

// The reference may lead to either of two tables, since a row can show an inventory item or a
// gacha.
ShopInboxItemViewDescription::ShopInboxItemViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _cachedObjectName(Raw::GetString(node, "cached_object_name", "")),
      _isOnTop(Raw::GetBool(node, "on_top", false)),
      _showAmount(Raw::GetBool(node, "show_amount", false)),
      _viewReferenceKey(Raw::GetId(node, "view_reference_key", "inventory_stack_view or shop_gachas_views")) {
}

ShopInboxMessageViewDescription::ShopInboxMessageViewDescription(const NodePtr& node)
    : Template(Raw::GetTemplate(node, "prefab")),
      MessageText(Raw::GetTerm(node, "text_id")),
      ButtonText(Raw::GetTerm(node, "button_text_id")),
      Icon(Raw::GetSprite(node, "icon")) {}

}  // namespace game
