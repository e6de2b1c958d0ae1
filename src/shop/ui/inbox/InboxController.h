#pragma once

#include "shop/ui/ShopWidgets.h"

namespace game {

class InboxItemController;
class IShopInboxItem;
class ShopInbox;

/// A panel of the tabbed store.
class IVisible {
 public:
    virtual ~IVisible() = default;
    virtual bool IsVisible() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

struct InboxContainer {
    Handle<SceneObject> ItemsContainer;
    Handle<SceneObject> EmptyGo;
};

/// The inbox of the tabbed store: one row for each item, in order of arrival.
class InboxController final : public ControllerBase, public IVisible {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);
    void Dispose() override;

    bool IsVisible() const override { return Object()->IsActive(); }
    void Show() override;
    void Hide() override { Object()->SetActive(false); }
    size_t ItemsCount() const { return _rows.size(); }

    InboxContainer Container;
    Event<size_t> ChangeItemsCount;

 private:
    void AddRow(ShopInbox&, IShopInboxItem& item);
    void OnRowDisposed(InboxItemController& row);
    void ReportCount();

    GameManager* _manager = nullptr;
    std::vector<Handle<InboxItemController>> _rows;
};

}  // namespace game
