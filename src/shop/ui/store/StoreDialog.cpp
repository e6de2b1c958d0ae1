/*
 * Runs the store dialog: four panels, a tab bar that shows one of them at a time, and a money
 * counter. On initialisation each selling panel gets its category's offers in display order, then
 * the tab bar is wired to the finished panels. On showing, the dialog passes a tab key to the bar,
 * which maps it to a button and a panel; clicks take the same path by index. The bar's current
 * panel is the state both routes share, and it outlives hiding, so a reopened dialog starts from
 * the panel it was left on.
 */
#include "shop/ui/store/StoreDialog.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "platform/scene/Fields.h"
#include "shop/model/design/ShopView.h"
#include "shop/ui/screen/ShopCoinController.h"
#include "shop/ui/store/StoreCathegoryController.h"
#include "ui/tweens/TweenVector3Animation.h"

#include <algorithm>

namespace game {

void StoreDialogContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("closeButton", CloseButton);
    fields.Need("coins", MoneyAmount);
    fields.Need("tabs", StoreCathegoriesController);
    fields.Need("packs", PacksController);
    fields.Need("money", MoneyController);
    fields.Need("boosts", BoostsController);
    fields.Need("inbox", InboxController);
}

void StoreTabsController::Read(Fields& fields) {
    fields.Need("highlight", Container.LightedAnimation);
    fields.Need("arrow", Container.ArrowImage);
    fields.Need("packs", Container.PacksButton);
    fields.Need("money", Container.MoneyButton);
    fields.Need("boosts", Container.BoostsButton);
    fields.Need("inbox", Container.InboxButton);
    Container.InboxCount.Read(fields);
}

// The panels and the inbox must be initialised first, because the inbox count is read here at
// once. The tabs keep plain pointers, so the store's buttons and panels have to outlive this
// controller.
void StoreTabsController::Init(GameManager& manager, const StoreDialogContainer& store) {
    _manager = &manager;
    _moneyGo = store.MoneyAmount->Object();
    _tabs = {{{"pack", Container.PacksButton.Get(), store.PacksController.Get()},
              {"money", Container.MoneyButton.Get(), store.MoneyController.Get()},
              {"boost", Container.BoostsButton.Get(), store.BoostsController.Get()},
              {"inbox", Container.InboxButton.Get(), store.InboxController.Get()}}};
    // The template index must match the position in `_tabs`: a fifth tab needs an array entry, a
    // larger array size and a subscription of its own.
    _subscriptions.Add<&StoreTabsController::OnClick<0>>(_tabs[0].button->Clicked, this);
    _subscriptions.Add<&StoreTabsController::OnClick<1>>(_tabs[1].button->Clicked, this);
    _subscriptions.Add<&StoreTabsController::OnClick<2>>(_tabs[2].button->Clicked, this);
    _subscriptions.Add<&StoreTabsController::OnClick<3>>(_tabs[3].button->Clicked, this);
    _subscriptions.Add<&StoreTabsController::ChangeItemsCount>(store.InboxController->ChangeItemsCount, this);
    // The event reports later changes only, so the badge gets its first value by hand.
    ChangeItemsCount(store.InboxController->ItemsCount());
}

template <size_t Index>
void StoreTabsController::OnClick() {
    PlayClickSound(*_manager);
    ShowTab(_tabs[Index], false);
}

void StoreTabsController::ChangeTab(std::string_view key) {
    for (const Tab& tab : _tabs) {
        if (tab.key == key) ShowTab(tab, true);
    }
    // Reached without a current panel only if no key has matched so far. An unknown key on the
    // first opening thus shows "pack", while the same key later changes nothing.
    if (!_current) ShowTab(_tabs[0], true);
}

void StoreTabsController::ShowTab(const Tab& tab, bool immediately) {
    const bool sells = tab.key != "inbox";
    // Set before the early return below, so the arrow and the money counter follow the tab even
    // when its panel is already showing. Both are hidden for the inbox, which sells nothing.
    Container.ArrowImage->SetEnabled(sells);
    _moneyGo->SetActive(sells);
    if (tab.panel == _current) return;
    if (_current) _current->Hide();
    _current = tab.panel;
    _current->Show();

    LineAnimation& slide = *Container.LightedAnimation;
    // A slide may still be running from an earlier click. It is stopped first, and the new one
    // starts from wherever the highlight stands now, so quick clicks cause no jump.
    slide.Stop();
    slide.From = slide.Object()->LocalPosition();
    slide.To = tab.button->Object()->LocalPosition();
    immediately ? slide.Object()->SetLocalPosition(slide.To) : slide.Play();
}

int StoreDialog::OnComparison(const ShopView& a, const ShopView& b) {
    // Comparing instead of subtracting avoids overflow. For ids 3 and 5 this is 0 - 1 = -1, for 5
    // and 3 it is 1 - 0 = 1, and equal ids give 0.
    return (a.OrderId() > b.OrderId()) - (a.OrderId() < b.OrderId());
}

void StoreDialog::OnInit() {
    SetDialogId("store");
    const auto offersOf = [this](std::string_view tabKey) {
        std::vector<const ShopView*> offers = Manager().References().SaleViews().InCategory(tabKey);
        // Stable, so offers with the same order id keep the order in which the category lists
        // them.
        std::ranges::stable_sort(offers, [](auto* a, auto* b) { return OnComparison(*a, *b) < 0; });
        return offers;
    };
    TooltipController* tooltip = TooltipOf(&Scene());
    Container.PacksController->Init(Manager(), offersOf("pack"), tooltip);
    Container.MoneyController->Init(Manager(), offersOf("money"), tooltip);
    Container.BoostsController->Init(Manager(), offersOf("boost"), tooltip);
    Container.InboxController->Init(Manager());
    // Comes after the panels, whose pointers and inbox count it reads.
    Container.StoreCathegoriesController->Init(Manager(), Container);
    Container.MoneyAmount->Init(Manager());
}

void StoreDialog::Dispose() {
    Container.MoneyAmount->Dispose();
    Container.StoreCathegoriesController->Dispose();
    for (const auto& panel :
         {Container.PacksController, Container.MoneyController, Container.BoostsController})
        panel->Dispose();
    Container.InboxController->Dispose();
    DialogFrame::Dispose();
}

void StoreDialog::OnShow() {
    DialogFrame::OnShow();
    Container.Root->SetActive(true);
    // Without the argument the previous key is used again, at first "pack". Clicks on tabs don't
    // change `_tabKey`, so it holds the last requested tab and not the last one visited.
    _tabKey = GetParam("tab_key", _tabKey);
    Container.StoreCathegoriesController->ChangeTab(_tabKey);
}

void StoreDialog::OnHide() {
    // Mirrors OnShow: there the frame goes first and the content second, here the content goes
    // first.
    Container.Root->SetActive(false);
    DialogFrame::OnHide();
}

}  // namespace game
