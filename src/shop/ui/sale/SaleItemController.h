#pragma once

#include "platform/ui/PointerEvents.h"
#include "shop/ui/ShopWidgets.h"

namespace game {

struct SaleItemContainer {
    Handle<Image> Icon;
    Handle<Label> Count;  ///< optional
};

/// A slot of the sale pop-up for one kind of content entry, with a tooltip while it is pressed.
class SaleItemController final : public ControllerBase, public PressHandler {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, const ShopViewItem& item, TooltipController* tooltip);
    /// Hides the slot and frees it.
    void Dispose() override;
    bool Inited() const { return _item != nullptr; }

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

    /// The kind of entry that it shows. All but "item" keep the icon of their template.
    std::string Type = "item";

 private:
    SaleItemContainer _container;
    const ShopViewItem* _item = nullptr;
    Handle<TooltipController> _tooltip;
};

}  // namespace game
