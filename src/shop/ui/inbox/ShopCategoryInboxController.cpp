/*
 * Shows the inbox as a category of the shop and keeps the order of its rows in the preferences.
 * Init resolves the saved positions and builds the rows, and Dispose writes the order back; in
 * between, a row whose item grows moves up. _rows holds the rows with IsOnTop in front, and the
 * code that inserts relies on that. A routine updates the rows once a second, so that expired
 * items leave while the list is open.
 */
#include "shop/ui/inbox/ShopCategoryInboxController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "inventory/inbox/ShopInbox.h"
#include "platform/services/Preferences.h"
#include "platform/ui/RectTransform.h"
#include "shop/model/design/ShopViewTables.h"
#include "shop/ui/inbox/InboxItemController.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "world/player/Player.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace game {

namespace {

/// The inbox positions of the rows, top first: "2,0,1".
constexpr const char* OrderKey = "inbox_items_order";

/// The valid items at the saved positions, each once.
std::vector<IShopInboxItem*> ItemsAt(const std::string& positions, const ShopInbox& inbox) {
    std::vector<IShopInboxItem*> items;
    std::istringstream parts(positions);
    for (std::string part; std::getline(parts, part, ',');) {
        // Stays -1 when the part isn't a number, which skips it. With three valid items, "2,0,2,9"
        // gives those at 2 and 0: the second 2 is a duplicate and 9 is out of range.
        int position = -1;
        std::from_chars(part.data(), part.data() + part.size(), position);
        if (position < 0 || position >= std::ssize(inbox.Items())) continue;
        IShopInboxItem* item = inbox.Items()[position].get();
        if (item->Check() && !std::ranges::count(items, item)) items.push_back(item);
    }
    return items;
}

}  // namespace

void ShopCategoryInboxController::Init(GameManager& manager, ShopDialogController& shop,
                                       const ShopCategoryViewDescription& description,
                                       RectTransform& sectionsContent) {
    ShopCategoryControllerBase::Init(manager, shop, description, sectionsContent);
    _inbox = &manager.Player()->ShopInbox();
    LoadOrder();
    _subscriptions.Add<&ShopCategoryInboxController::OnItemAdded>(_inbox->ItemAdded, this);
    UpdateNotifyCount();
}

void ShopCategoryInboxController::Dispose() {
    if (!_inbox) return;
    // Saved while the rows still exist, as the string is built from them.
    SaveOrder();
    // Makes a second Dispose return at once and keeps OnEnable from starting the routine again.
    _inbox = nullptr;
    ShopCategoryControllerBase::Dispose();
    for (const auto& row : std::exchange(_rows, {})) row->Dispose();
    StopRoutines();
}

void ShopCategoryInboxController::LoadOrder() {
    const Preferences& preferences = *_manager->Services().preferences;
    const auto ordered = ItemsAt(preferences.GetString(OrderKey), *_inbox);
    // Runs after the saved positions are resolved, because removing an item would shift those
    // behind it.
    _inbox->ClearUnavailableItems();
    for (IShopInboxItem* item : ordered) AddRow(*item, false);
    for (const auto& item : _inbox->Items()) {
        // With no saved order each unpinned row goes above the one before: A, B, C end up as C, B,
        // A. With a saved order, unpinned items missing from it are appended at the bottom.
        if (!std::ranges::count(ordered, item.get())) AddRow(*item, !preferences.Contains(OrderKey));
    }
}

void ShopCategoryInboxController::SaveOrder() const {
    std::string order;
    for (const auto& row : _rows) order += (order.empty() ? "" : ",") + std::to_string(row->GetIndex());
    _manager->Services().preferences->SetString(OrderKey, order);
}

void ShopCategoryInboxController::AddRow(IShopInboxItem& item, bool isNew) {
    InboxItemController* row = InboxItemController::Take(*_manager, item, *SectionsContent().Object());
    if (!row) return;
    if (row->ViewDescription().IsOnTop()) {
        row->Object()->SetChildIndex(0);
        _rows.emplace(_rows.begin() + PinnedCount(), row);
    } else {
        _rows.emplace_back(row);
        if (isNew) MoveBelowPinned(*row);
    }
    _subscriptions.Add<&ShopCategoryInboxController::MoveBelowPinned>(row->OnIncreasedCount, this);
    _subscriptions.Add<&ShopCategoryInboxController::OnRowDisposed>(row->Disposed, this);
    UpdateNotifyCount();
}

// Doubles as the index of the first unpinned row, as the pinned ones stay in front.
int ShopCategoryInboxController::PinnedCount() const {
    return static_cast<int>(
        std::ranges::count_if(_rows, [](const auto& row) { return row->ViewDescription().IsOnTop(); }));
}

void ShopCategoryInboxController::MoveBelowPinned(InboxItemController& row) {
    if (row.ViewDescription().IsOnTop()) return;
    std::erase(_rows, &row);
    // Take P, A, B with P pinned. When B grows it is erased, the index is 1, and the rows become
    // P, B, A.
    const int index = PinnedCount();
    _rows.emplace(_rows.begin() + index, &row);
    row.Object()->SetChildIndex(index);
}

void ShopCategoryInboxController::OnRowDisposed(InboxItemController& row) {
    std::erase(_rows, &row);
    UpdateNotifyCount();
}

void ShopCategoryInboxController::UpdateNotifyCount() {
    _container.Badge.SetCount(_rows.size());
    // The panel belongs to the shop, so it is shown only while this category's own content is
    // active.
    _shop->InboxEmptyPanel().SetActive(_rows.empty() && SectionsContent().Object()->IsActive());
}

void ShopCategoryInboxController::Show() {
    ShopCategoryControllerBase::Show();
    // Follows the base call, because it reads whether the content is active.
    UpdateNotifyCount();
}

void ShopCategoryInboxController::Hide() {
    ShopCategoryControllerBase::Hide();
    UpdateNotifyCount();
}

void ShopCategoryInboxController::OnEnable() {
    if (_inbox) StartRoutine(UpdateStatuses());
}

Routine ShopCategoryInboxController::UpdateStatuses() {
    // The loop has no exit of its own; Dispose ends it through StopRoutines.
    for (;;) {
        for (const auto& row : std::vector(_rows))
            row->UpdateStatus();  // a copy: expired rows remove themselves
        co_await Seconds{1};
    }
}

}  // namespace game
