#pragma once

#include "platform/base/Selection.h"
#include "shop/ui/inbox/InboxController.h"

namespace game {

class ShopItemController;
class StoreInfoControllerBase;

struct StoreCathegoryContainer {
    Handle<StoreInfoControllerBase> PacksInfoController;
    std::vector<Handle<ShopItemController>> Items;
    Handle<SceneObject> EmptyGo;  ///< shown in place of the info panel while no offer is listed
};

/// A category panel of the tabbed store (StoreCategoryController): cell i shows offer i, and the info panel
/// the selected one.
class StoreCathegoryController final : public ControllerBase, public IVisible {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, std::vector<const ShopView*> offers, TooltipController* tooltip);
    void Dispose() override;

    bool IsVisible() const override { return Object()->IsActive(); }
    /// Selects the first offer on sale, or the first one when all are sold or expired.
    void Show() override;
    void Hide() override;

    StoreCathegoryContainer Container;

 private:
    void OnSelected();

    std::vector<const ShopView*> _offers;  // no more than there are cells
    Selection<const ShopView*> _selection;
    Handle<TooltipController> _tooltip;
};

}  // namespace game
