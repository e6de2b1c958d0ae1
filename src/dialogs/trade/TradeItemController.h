#pragma once

#include "dialogs/common/ItemTooltipSource.h"

namespace platform {
class Button;
class Image;
}  // namespace platform

// The trader's panel and its rows, one for each trader slot.
namespace game {

class GameManager;
class IInventoryCell;
class InventoryCellController;
class InventoryViewModel;
class PlayerTraderItemModel;

struct TraderInfoContainer {
    Handle<Image> SlotIcon;
    Handle<Label> Amountlabel;
    Handle<Group> CanvasGroup;
};

/// The picture of an item that the trader asks for or offers, with an amount.
class TraderInfoController final : public ItemTooltipSource {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, InventoryViewModel& viewModel, const InventoryStackView& itemView,
              std::string_view amountText);

    void SetAmount(std::string_view text);
    /// An inactive one shows only its amount and lets pointers through.
    void SetActive(bool state);

    TraderInfoContainer Container;
};

/// The parts of one row (template "inventory/TradeRow").
class TradeRowContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<InventoryCellController> PriceCell;
    Handle<TraderInfoController> PriceInfoController, ProductInfoController;
    Handle<Image> EnableArrow, SoldImage;
};

/// The parts of the trader's panel (template "inventory/TradePanel").
class TradeContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> Root;
    Handle<Label> TraderMessageLabel;
    Handle<Button> TradeButton;
};

/// Binds a row to a slot with an offer for one showing of the dialog.
class TradeItemController {
 public:
    static constexpr std::string_view NotEnoughStr = "<color=#FF0000FF>{0}</color>/{1}";
    static constexpr std::string_view EnoughStr = "<color=#FFFFFF>{0}</color>/{1}";

    TradeItemController(GameManager& manager, InventoryViewModel& viewModel, PlayerTraderItemModel& slot,
                        int index, TradeRowContainer& row);
    void Dispose();

    PlayerTraderItemModel& Slot() const { return _slot; }
    TradeRowContainer& Row() const { return _row; }
    /// Where the player puts the goods that pay.
    IInventoryCell& PriceCell() const;
    /// The counter, and the picture of the wanted item in the empty price cell.
    void UpdateInfo() const;

 private:
    PlayerTraderItemModel& _slot;
    TradeRowContainer& _row;
};

}  // namespace game
