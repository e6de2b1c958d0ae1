#pragma once

#include "design/Description.h"
#include "rules/IPrice.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"

namespace game {

class InventoryStackView;
class ItemDescription;

/// A requirement, a price and a reward: the common part of recipes and actions.
class ExchangeDescription : public Description {
 public:
    ExchangeDescription(const std::string& id, const NodePtr& node);

    const IRequirement& Requirement() const { return *_requirement; }
    const IPrice& Price() const { return *_price; }
    const IReward& Reward() const { return *_reward; }

    /// The requirement passes and the price can be paid.
    bool Check(const IEntity* entity) const;
    /// Pays, then awards. Checks nothing: call `Check` first.
    virtual void Make(IEntity* entity) const;

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::unique_ptr<const IPrice> _price;
    std::unique_ptr<const IReward> _reward;
};

/// A craft: the price is its ingredients, the reward its product. The entity is the player.
class RecipeDescription : public ExchangeDescription {
 public:
    RecipeDescription(const std::string& id, const NodePtr& node);
};

/// The craft list entry of the recipe with the same id.
class RecipeViewDescription : public Description {
 public:
    RecipeViewDescription(const std::string& id, const NodePtr& node);

    /// Id of the research that the recipe is listed under.
    const std::string& Research() const { return _research; }
    const game::ItemDescription& ItemDescription() const { return *_itemDescription; }
    const InventoryStackView& StackViewDescription() const { return *_stackViewDescription; }
    /// The list is sorted by this, ascending.
    int Order() const { return _order; }
    /// The entry is hidden while this fails.
    const IRequirement& Requirement() const { return *_requirement; }
    /// The entry has no name and icon and cannot be selected while this fails.
    const IRequirement& FullViewRequirement() const { return *_fullViewRequirement; }

 private:
    std::string _research;
    const game::ItemDescription* _itemDescription;
    const InventoryStackView* _stackViewDescription;
    int _order;
    std::unique_ptr<const IRequirement> _requirement, _fullViewRequirement;
};

}  // namespace game
