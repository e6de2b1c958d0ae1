/*
 * Fills pooled rows with inbox items and keeps them up to date through the items' events. Take
 * picks the pool by the item's view and sets the row up; Changed then redraws it, and Ended sends
 * it back to the pool. The base class handles the count, the button and the life of the row, while
 * the derived ones add icon and name, and either a countdown or a button that opens the gacha
 * dialog. Message rows have a similar life without an item.
 */
#include "shop/ui/inbox/InboxItemController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/pools/ObjectsCacheManager.h"
#include "design/References.h"
#include "dialogs/common/LabelNotifyController.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "shop/model/design/ShopViewTables.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {

namespace {

const ShopInboxItemViewDescription& ViewOf(const GameManager& manager, const IShopInboxItem& item) {
    return manager.References().ShopInboxItemsViewDescriptions()[item.Description().Id()];
}

}  // namespace

void InboxItemContainer::Read(Fields& fields) {
    fields.Need("icon", Icon);
    fields.Need("amount", AmountLabel);
    fields.Need("time", TimeLabel);
    fields.Need("name", NameLocalize);
    fields.Need("button", Button);
    fields.Get("notice", LabelNotifyController);
}

InboxItemController* InboxItemController::Take(GameManager& manager, IShopInboxItem& item,
                                               SceneObject& parent) {
    auto* row = manager.CacheManager->Take<InboxItemController>(CacheType::Object,
                                                                ViewOf(manager, item).CachedObjectName());
    if (!row) return nullptr;
    // The call is virtual: the kind of row in the named pool decides which Init runs, so the
    // view's data picks the behaviour.
    row->Init(manager, item);
    row->Object()->SetParent(&parent, Keep::LocalTransform);
    return row;
}

void InboxItemController::Init(GameManager& manager, IShopInboxItem& item) {
    _item = &item;
    _view = &ViewOf(manager, item);
    InnerInit(manager);
    Object()->SetName(Id());
    Object()->SetActive(true);
    // A call through this member pointer is virtual too, so gacha rows run their own OnTakeClick.
    _subscriptions.Add<&InboxItemController::OnTakeClick>(Container.Button->Clicked, this);
    _subscriptions.Add<&InboxItemController::Dispose>(item.Ended, this);
    _subscriptions.Add<&InboxItemController::OnChanged>(item.Changed, this);
    UpdateItemCount();
}

void InboxItemController::Dispose() {
    // A second call does nothing. The item's end, the owning list and UpdateStatus can each
    // dispose the row.
    if (!IsInited()) return;
    if (Container.LabelNotifyController) Container.LabelNotifyController->Dispose();
    _subscriptions.Clear();
    Disposed.Raise(*this);
    // The next list that takes this row from the pool resubscribes.
    Disposed.Clear();
    OnIncreasedCount.Clear();
    Object()->SetActive(false);
    PoolItemController::Dispose();
}

const std::string& InboxItemController::Id() const { return _view->Id(); }

int InboxItemController::GetIndex() const {
    const auto& items = Manager().Player()->ShopInbox().Items();
    const auto it = std::ranges::find_if(items, [this](const auto& item) { return _item == item.get(); });
    return it == items.end() ? -1 : static_cast<int>(it - items.begin());
}

// Update can end the item, which disposes this row through Ended, so a caller that walks a list of
// rows has to expect it to shrink.
void InboxItemController::UpdateStatus() { _item ? _item->Update() : Dispose(); }

void InboxItemController::OnTakeClick() {
    if (!_item || !_item->Check()) return;
    Manager().SoundManager->PlaySound("sounds_other_take_loot");
    _item->Take(Manager().Player());
}

void InboxItemController::UpdateItemCount() {
    Container.AmountLabel->SetText("x" + std::to_string(_item->Count()));
}

// An unchanged count is taken to mean that the inventory had no room. So 3 to 3 can show the
// notice, 3 to 5 raises OnIncreasedCount, and 3 to 2 just redraws the count.
void InboxItemController::OnChanged(IShopInboxItem&, int oldCount, int newCount) {
    // Both shops hold a row for the item; only the visible one shows the notice.
    if (oldCount == newCount && Container.LabelNotifyController && Object()->IsActiveInHierarchy()) {
        Container.LabelNotifyController->Show(TextHelper::Translate("ui_notify_inventory_is_full"));
    }
    UpdateItemCount();
    if (newCount > oldCount) OnIncreasedCount.Raise(*this);
}

void InboxStackableItemController::Init(GameManager& manager, IShopInboxItem& item) {
    // Comes first, because it sets the view that ViewDescription returns below.
    InboxItemController::Init(manager, item);
    const InventoryStackView& look = ItemView(manager, ViewDescription().ViewReferenceKey());
    ShowSprite(manager, *Container.Icon, look.Sprite());
    Container.NameLocalize->SetTerm(look.Name());
    Container.AmountLabel->SetEnabled(ViewDescription().ShowAmount());
    // IsExpired is used here as "has a time limit", not as "the time is up": DrawTime counts down
    // when it is true.
    Container.TimeLabel->Object()->SetActive(item.GroupDescription().IsExpired());
    _subscriptions.Add<&InboxStackableItemController::DrawTime>(item.Changed, this);
    DrawTime();
}

void InboxStackableItemController::UpdateStatus() {
    // Drawn before the base call, which may dispose the row.
    DrawTime();
    InboxItemController::UpdateStatus();
}

void InboxStackableItemController::DrawTime() {
    if (!_item || !_item->GroupDescription().IsExpired()) return;
    const double left =
        dynamic_cast<const ShopInboxStackItem&>(*_item).ExpiringTs() - Manager().TsNow().Now();
    // An end time that lies 30 in the past gives -30, which is shown as 0.
    Container.TimeLabel->SetText(TextHelper::ParsTime(std::max(left, 0.0)));
    const auto& notice = Container.LabelNotifyController;
    Container.TimeLabel->SetEnabled(!notice || !notice->IsShowing());  // they share a place
}

void InboxGachaItemController::Init(GameManager& manager, IShopInboxItem& item) {
    InboxItemController::Init(manager, item);
    const ShopGachaViewDescription& look =
        manager.References().ShopGachasViewDescriptions()[ViewDescription().ViewReferenceKey()];
    ShowSprite(manager, *Container.Icon, look.InboxSprite());
    Container.NameLocalize->SetTerm(look.Name());
}

// Takes nothing itself. The dialog gets the item as an argument, checks it and takes from it when
// a box is opened.
void InboxGachaItemController::OnTakeClick() {
    if (!_item) return;
    PlayClickSound(Manager());
    Manager().ModelView.DialogsModel.Selection.SetItem(
        DialogParams{"gacha", {{"gacha_id", _item->Description().StackId()}, {"inbox_item", _item.Get()}}});
}

void MessageInboxItemController::Init(GameManager& manager, const ShopInboxMessageViewDescription& message) {
    InnerInit(manager);
    Container.Button->Clicked.Add<&MessageInboxItemController::OnClick>(this);
    Container.NameLocalize->SetTerm(message.MessageText);
}

void MessageInboxItemController::Dispose() {
    if (!IsInited()) return;
    // Init added this handler directly and not through _subscriptions, so it is removed by hand;
    // otherwise a reused row would answer one click twice.
    Container.Button->Clicked.Remove<&MessageInboxItemController::OnClick>(this);
    Disposed.Raise(*this);
    PoolItemController::Dispose();
}

}  // namespace game
