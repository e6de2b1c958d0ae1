#pragma once

#include "dialogs/common/ItemTooltipSource.h"
#include "platform/base/Subscriptions.h"

#include <memory>

namespace platform {
class Image;
class Label;
class LocalizedLabel;
}  // namespace platform

// The ingredient list of a recipe.
namespace game {

class GameManager;
class IPrice;
class InventoryStacksPrice;
class Player;

struct DescriptionResourceCostContainer {
    Handle<platform::Image> Image;
    Handle<LocalizedLabel> NameLabel;
    Handle<Label> NeedAmountLabel, CurrentAmountLabel, NotEnoughAmountLabel;
};

/// One ingredient: its icon and name, and carried against needed.
class DescriptionResourceCostController final : public ItemTooltipSource {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, TooltipChannel& tooltip);
    void SetItem(std::string_view stackId, int needAmount);

    DescriptionResourceCostContainer Container;

 private:
    GameManager* _manager = nullptr;
};

/// The ingredient views, used as a stack.
class DescriptionResourceCostsContainer {
 public:
    void Init(GameManager& manager, TooltipChannel& tooltip);
    void Dispose();

    /// Shows the next free view. There must be one.
    DescriptionResourceCostController& AddItem();
    void RemoveLast();

    std::vector<Handle<DescriptionResourceCostController>> Items;

 private:
    size_t _used = 0;
};

class DescriptionResourceCostsController final : public ControllerBase {
 public:
    void Init(GameManager& manager, TooltipChannel& tooltip);
    void Dispose() override { Container.Dispose(); }

    DescriptionResourceCostsContainer Container;
};

/// Fills the ingredient list from a price; built by the factory under the price's type key.
class IPriceView {
 public:
    using Creation = std::unique_ptr<IPriceView>(Player& player, const IPrice& price,
                                                 DescriptionResourceCostsContainer& container);
    virtual ~IPriceView() = default;

    virtual void Init() = 0;
    virtual void Destroy() = 0;
};

template <class T>
class PriceView : public IPriceView {
 public:
    PriceView(Player& player, const IPrice& price, DescriptionResourceCostsContainer& container)
        : _player(player), _price(dynamic_cast<const T&>(price)), _container(container) {}

 protected:
    Player& _player;
    const T& _price;
    DescriptionResourceCostsContainer& _container;
};

/// One view for each item of the price, updated whenever the bag changes.
class InventoryStacksPriceView final : public PriceView<InventoryStacksPrice> {
 public:
    InventoryStacksPriceView(Player& player, const IPrice& price,
                             DescriptionResourceCostsContainer& container);

    void Init() override;
    void Destroy() override;

 private:
    void UpdateItems();

    std::vector<DescriptionResourceCostController*> _views;  // in the order of the price
    Subscriptions _subscriptions;
};

}  // namespace game
