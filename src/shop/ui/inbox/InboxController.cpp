/*
 * Keeps a pooled row for each inbox item that can get one, and reports the number of rows through
 * ChangeItemsCount. Rows are made from the inbox at Init and from ItemAdded afterwards; a row
 * leaves the list when it raises Disposed.
 */
#include "shop/ui/inbox/InboxController.h"

#include "app/GameManager.h"
#include "inventory/inbox/ShopInbox.h"
#include "platform/scene/Fields.h"
#include "shop/ui/inbox/InboxItemController.h"
#include "world/player/Player.h"

namespace game {

void InboxController::Read(Fields& fields) {
    fields.Need("items", Container.ItemsContainer);
    fields.Need("empty", Container.EmptyGo);
}

void InboxController::Init(GameManager& manager) {
    _manager = &manager;
    ShopInbox& inbox = manager.Player()->ShopInbox();
    _subscriptions.Add<&InboxController::AddRow>(inbox.ItemAdded, this);
    for (const auto& item : inbox.Items()) AddRow(inbox, *item);
    // AddRow reports only when it gets a row, so an empty inbox needs this call to show the empty
    // panel.
    ReportCount();
}

void InboxController::Dispose() {
    // Cleared first, so that the rows disposed below don't call OnRowDisposed and report every
    // step.
    _subscriptions.Clear();
    for (const auto& row : std::exchange(_rows, {})) row->Dispose();
}

void InboxController::Show() {
    Object()->SetActive(true);
    for (const auto& row : std::vector(_rows)) row->UpdateStatus();  // a copy: expired rows remove themselves
}

void InboxController::AddRow(ShopInbox&, IShopInboxItem& item) {
    InboxItemController* row = InboxItemController::Take(*_manager, item, *Container.ItemsContainer);
    if (!row) return;
    _subscriptions.Add<&InboxController::OnRowDisposed>(row->Disposed, this);
    _rows.emplace_back(row);
    ReportCount();
}

void InboxController::OnRowDisposed(InboxItemController& row) {
    std::erase(_rows, &row);
    ReportCount();
}

void InboxController::ReportCount() {
    Container.EmptyGo->SetActive(_rows.empty());
    ChangeItemsCount.Raise(_rows.size());
}

}  // namespace game
