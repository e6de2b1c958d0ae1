/*
 * Builds exchanges, recipes and craft list entries from design nodes. An exchange is used in two
 * steps: `Check` asks the requirement and the price, then `Make` pays and awards. Recipes and list
 * entries also pass their rules to `CheckObservable` while they are built.
 */
#include "inventory/progress/RecipeDescription.h"

#include "design/References.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "rules/IPriceObserver.h"
#include "rules/IRequirementObserver.h"
#include "rules/Rule.h"

namespace game {

ExchangeDescription::ExchangeDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _price(BuildRule<IPrice>(node, "price")),
      _reward(BuildRule<IReward>(node, "reward")) {}

bool ExchangeDescription::Check(const IEntity* entity) const {
    return _requirement->Check(entity) && _price->Check(entity);
}

void ExchangeDescription::Make(IEntity* entity) const {
    // Payment goes first so that the reward can use the room it frees. In the other order a full
    // bag could turn away a product that fits just into the cell of a used-up ingredient.
    _price->Pay(entity);
    _reward->Award(entity);
}

RecipeDescription::RecipeDescription(const std::string& id, const NodePtr& node)
    : ExchangeDescription(id, node) {
    CheckObservable(Requirement());
    CheckObservable(Price());
}

RecipeViewDescription::RecipeViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _research(Raw::GetId(node, "research", "researches")),
      _order(Raw::GetInt(node, "order_id", 0)),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _fullViewRequirement(BuildRule<IRequirement>(node, "fullViewRequirement")) {
    CheckObservable(*_requirement);
    CheckObservable(*_fullViewRequirement);
    // One id is looked up in two catalogs, so the item needs an entry in both. The pointers don't
    // own what they point to.
    const std::string itemId = Raw::GetId(node, "item_id", "items");
    _itemDescription = &References::Instance().Items()[itemId];
    _stackViewDescription = &References::Instance().InventoryStackViews()[itemId];
}

}  // namespace game
