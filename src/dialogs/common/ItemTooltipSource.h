#pragma once

#include "app/hud/TooltipController.h"
#include "platform/base/Selection.h"
#include "platform/ui/PointerEvents.h"
#include "ui/ControllerBase.h"

#include <optional>

namespace game {

class InventoryStackView;

/// A request shows the tooltip, an empty value hides it.
using TooltipChannel = Selection<std::optional<TooltipParams>>;

/// Base of the item pictures that are not cells: an ingredient, a trader's offer, a workbench's product.
/// A touch requests a tooltip with the item's name and description.
class ItemTooltipSource : public ControllerBase, public PressHandler {
 public:
    /// Silences the tooltip.
    void Dispose() override { _channel = nullptr; }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

 protected:
    /// `height`: how far above this object the tooltip sits, in canvas units.
    void InitTooltip(TooltipChannel& channel, float height);
    void SetTooltipItem(const InventoryStackView* item) { _item = item; }

 private:
    TooltipChannel* _channel = nullptr;
    const InventoryStackView* _item = nullptr;
    float _height = 0;
};

}  // namespace game
