#pragma once

#include "app/pools/PoolItemController.h"
#include "shop/ui/ShopWidgets.h"

namespace game {

class IShopInboxItem;
class LabelNotifyController;
class ShopInboxItemViewDescription;
struct ShopInboxMessageViewDescription;

/// The elements of "shop/inbox/Row".
struct InboxItemContainer {
    void Read(Fields& fields);

    Handle<Image> Icon;
    Handle<Label> AmountLabel, TimeLabel;
    Handle<LocalizedLabel> NameLocalize;
    Handle<platform::Button> Button;
    Handle<game::LabelNotifyController> LabelNotifyController;  ///< optional
};

/// A pooled row that shows one inbox item. It returns to its pool when the item ends.
class InboxItemController : public PoolItemController {
 public:
    /// A row of the pool that the item's view names, set up and placed last in `parent`; null when the scene
    /// has no such pool.
    static InboxItemController* Take(GameManager& manager, IShopInboxItem& item, SceneObject& parent);

    void Read(Fields& fields) override { Container.Read(fields); }
    virtual void Init(GameManager& manager, IShopInboxItem& item);
    void Dispose() override;
    /// Expires the item when its time has come.
    virtual void UpdateStatus();

    const std::string& Id() const;
    const ShopInboxItemViewDescription& ViewDescription() const { return *_view; }
    /// The item's position in the inbox; -1 when it has left.
    int GetIndex() const;

    InboxItemContainer Container;
    Event<InboxItemController&> Disposed;
    Event<InboxItemController&> OnIncreasedCount;

 protected:
    virtual void OnTakeClick();

    Handle<IShopInboxItem> _item;

 private:
    void UpdateItemCount();
    void OnChanged(IShopInboxItem&, int oldCount, int newCount);

    const ShopInboxItemViewDescription* _view = nullptr;
};

/// Inventory items, with a countdown when they expire.
class InboxStackableItemController final : public InboxItemController {
 public:
    void Init(GameManager& manager, IShopInboxItem& item) override;
    void UpdateStatus() override;

 private:
    void DrawTime();
};

/// Boxes: the button opens the gacha dialog.
class InboxGachaItemController final : public InboxItemController {
 public:
    void Init(GameManager& manager, IShopInboxItem& item) override;

 private:
    void OnTakeClick() override;
};

/// A pooled row with a text and a button, for no item. No design data asks for one.
class MessageInboxItemController final : public PoolItemController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, const ShopInboxMessageViewDescription& message);
    void Dispose() override;

    InboxItemContainer Container;
    Event<MessageInboxItemController&> Clicked;
    Event<MessageInboxItemController&> Disposed;

 private:
    void OnClick() { Clicked.Raise(*this); }
};

}  // namespace game
