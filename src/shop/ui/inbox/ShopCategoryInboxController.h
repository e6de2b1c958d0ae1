#pragma once

#include "shop/ui/screen/ShopCategoryController.h"

namespace game {

class InboxItemController;
class IShopInboxItem;
class ShopInbox;

/// The inbox tab of the shop. Boxes stay on top, new and grown items come right below them, and the order is
/// kept in the preferences.
class ShopCategoryInboxController final : public ShopCategoryControllerBase {
 public:
    void Init(GameManager& manager, ShopDialogController& shop,
              const ShopCategoryViewDescription& description, RectTransform& sectionsContent) override;
    void Dispose() override;
    void Show() override;
    void Hide() override;
    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

 private:
    void LoadOrder();
    void SaveOrder() const;
    void AddRow(IShopInboxItem& item, bool isNew);
    void OnItemAdded(ShopInbox&, IShopInboxItem& item) { AddRow(item, true); }
    void MoveBelowPinned(InboxItemController& row);
    void OnRowDisposed(InboxItemController& row);
    int PinnedCount() const;
    void UpdateNotifyCount();
    Routine UpdateStatuses();

    Handle<ShopInbox> _inbox;
    std::vector<Handle<InboxItemController>> _rows;  // in display order
};

}  // namespace game
