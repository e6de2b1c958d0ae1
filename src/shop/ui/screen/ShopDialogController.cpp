/*
 * Builds the shop screen once and then switches between its tabs and the scene behind it. OnInit
 * chooses the shop, its marked pack, free pack and money packs, builds the tabs and starts LayOut.
 * The tab buttons, the coin button and OnShow all go through CategorySelector, and OnTabSelected
 * does the actual switch. Packs can also be looked up by id, to open their purchase dialog from
 * elsewhere.
 */
#include "shop/ui/screen/ShopDialogController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/MenuButtons.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "design/References.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "shop/model/ShopRotation.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/ui/inbox/ShopCategoryInboxController.h"
#include "shop/ui/purchase/ShopPackDialogController.h"
#include "shop/ui/screen/ShopCoinController.h"
#include "shop/ui/screen/ShopPackController.h"
#include "ui/controls/LayoutControls.h"
#include "world/player/Player.h"

namespace game {

void ShopDialogContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("inboxEmpty", InboxEmptyPanel);
    fields.Need("scroll", ContentScrollRect);
    fields.Need("viewport", ContentViewPort);
    fields.Need("tabs", CategoriesContent);
    fields.Need("contentTemplate", ContentTemplate);
    fields.Need("inboxContentTemplate", InboxContentTemplate);
    fields.Need("closeButton", CloseButton);
    fields.Need("coinButton", CoinButton);
    // Optional, unlike the other fields, so each use tests it.
    fields.Get("storeButton", StoreButtonController);
    fields.Need("coins", coinController);
    fields.Need("mainTitle", MainTitle);
    fields.Need("title", Title);
}

void ShopDialogController::Read(Fields& fields) {
    _container.Read(fields);
    _backdrop.Read(fields);
}

void ShopDialogController::OnInit() {
    SetDialogId("shop");
    Player& player = *Manager().Player();
    _viewDescription = &ShopViewDescription::GetShop(Manager().References().ShopViews(), player);
    // The mark and the free pack must be settled before the tabs are built, because
    // ShopCategoryController::Init reads both while it makes its cards.
    ShopMarks(*Manager().Services().preferences).MarkRandomPack(*_viewDescription, player);
    _freePack =
        ShopFreePackSelector(_viewDescription->FreePackSelectorViewDescription()).TryBuildFreePack(player);
    _moneyPacks = MoneyPacks::SelectMoneyPacks(*_viewDescription, player);

    for (const ShopCategoryViewDescription* category : _viewDescription->CategoriesByOrder()) {
        _tabs.emplace_back(&BuildTab<ShopCategoryController>(*category, _container.ContentTemplate));
    }
    _inboxTab = &BuildTab<ShopCategoryInboxController>(_viewDescription->InboxCategoryViewDescription(),
                                                       _container.InboxContentTemplate);

    _container.coinController->Init(Manager());
    UpdateNotifyCount();
    _whileAlive.Add<&ShopDialogController::OnCoinClick>(_container.CoinButton->Clicked, this);
    _whileAlive.Add<&ShopDialogController::OnTabSelected>(CategorySelector.Selected, this);
    StartRoutine(LayOut());
}

template <class T>
T& ShopDialogController::BuildTab(const ShopCategoryViewDescription& category,
                                  const std::string& contentTemplate) {
    // The content and the button have different parents: one goes into the scroll viewport, the
    // other into the row of tabs. Init links them.
    auto& content = MakeChild<RectTransform>(contentTemplate, *_container.ContentViewPort);
    T& tab = MakeChild<T>(category.Template(), *_container.CategoriesContent);
    tab.Object()->SetName(category.Id());
    // OnTabSelected enables the tab once it is chosen.
    tab.SetEnabled(false);
    tab.Init(Manager(), *this, category, content);
    return tab;
}

/// Lays the cards out behind the loading screen, and again when the window turns to portrait or back; in
/// between they keep their places.
Routine ShopDialogController::LayOut() {
    // Stored before the waits below; otherwise OnFrame would see the same turn again in the next
    // frame and start a second layout.
    _isPortrait = IsPortrait();
    _container.Root->SetActive(true);
    for (const auto& tab : _tabs) {
        // The contents of all tabs are switched on, not just the selected one, so that hidden tabs
        // get their places too.
        SceneObject& content = *tab->SectionsContent().Object();
        content.SetActive(true);
        for (LayoutControl* layout : content.FindAllBelow<LayoutControl>(Inactive::Include))
            layout->SetLayoutEnable(true);
    }
    // The objects and layouts enabled above get two frame ends to take effect before the rebuild.
    co_await EndOfFrame{};
    co_await EndOfFrame{};
    RebuildLayout(*_container.Root->Find<RectTransform>());
    for (const auto& tab : _tabs) {
        SceneObject& content = *tab->SectionsContent().Object();
        for (LayoutControl* layout : content.FindAllBelow<LayoutControl>(Inactive::Include))
            layout->SetLayoutEnable(false);
        // Undoes the activation above. The selection and IsShow() are read after the waits, since
        // the shop may have been opened, closed or switched to another tab in the meantime.
        content.SetActive(IsShow() && tab.Get() == CategorySelector.Item());
    }
    _container.Root->SetActive(IsShow());
}

bool ShopDialogController::IsPortrait() const {
    return _container.Root->Find<RectTransform>()->GetCanvas()->IsPortrait();
}

void ShopDialogController::OnFrame() {
    // A turn while the shop is closed is picked up in the first frame after it opens, because
    // _isPortrait still holds the old value.
    if (IsShow() && IsPortrait() != _isPortrait) StartRoutine(LayOut());
}

void ShopDialogController::Dispose() {
    DialogFrame::Dispose();
    for (const auto& tab : _tabs) tab->Dispose();
    if (_inboxTab) _inboxTab->Dispose();
    if (_container.StoreButtonController) _container.StoreButtonController->Dispose();
    _container.coinController->Dispose();
}

void ShopDialogController::OnShow() {
    DialogFrame::OnShow();
    _container.MainTitle->SetTerm("ui_store_main_title");
    // Moves every tab's content back to the start, so the shop does not open at an old scroll
    // position.
    for (SceneObject* child : _container.ContentViewPort->Children())
        child->Find<RectTransform>()->SetAnchoredPosition({0, 0});

    const auto category = GetParam<std::string>("category", "");
    // "inbox" gives the inbox tab and a known id its own tab. An unknown id keeps the tab selected
    // last, and without one, or without a category, the first tab opens. With no tabs at all,
    // at(0) throws.
    Tab tab = category == "inbox" ? Tab{_inboxTab.Get()} : FindTab(category);
    if (!tab && !category.empty()) tab = CategorySelector.Item();
    if (!tab) tab = _tabs.at(0).Get();
    CategorySelector.SetItem(tab);
    // Needed when the shop reopens on the same tab: OnHide has hidden it, and OnTabSelected
    // returns early when the tab has not changed. A newly chosen tab may get Show twice, so Show
    // must bear being repeated.
    tab->Show();
    SetSceneShown(false);
}

void ShopDialogController::OnHide() {
    // Hide removes the marks of the open tab, so it comes before the count below. The selection
    // itself is kept for the next OnShow.
    if (const Tab tab = CategorySelector.Item()) tab->Hide();
    UpdateNotifyCount();
    SetSceneShown(true);
    DialogFrame::OnHide();
}

// The flag is about the scene, not the shop: true brings back the backdrop and the scene's UI and
// turns the shop's root off.
void ShopDialogController::SetSceneShown(bool shown) const {
    _backdrop.SetEnabled(shown);
    Scene().UiController()->EnableUi(shown);
    _container.Root->SetActive(!shown);
}

void ShopDialogController::OnTabSelected(const Selection<Tab>&, const Tab& previous, const Tab& tab) {
    // Choosing the open tab again must not run Hide, which would clear its marks.
    if (tab == previous) return;
    if (previous) {
        previous->Hide();
        previous->SetEnabled(false);
    }
    tab->SetEnabled(true);
    tab->Show();
    // All tabs share one scroll list, so it has to be pointed at the new tab's content.
    _container.ContentScrollRect->SetContent(&tab->SectionsContent());
    _container.Title->SetTerm(tab->Description().Text());
}

void ShopDialogController::OnCoinClick() {
    // If no tab has the money category's id, the click does nothing.
    if (const Tab money = FindTab(_viewDescription->MoneyCategoryId())) CategorySelector.SetItem(money);
}

void ShopDialogController::UpdateNotifyCount() const {
    int count = 0;
    // The inbox is not in _tabs and adds nothing. Sums are taken before any limit: tabs with 3 and
    // -1 give 2.
    for (const auto& tab : _tabs) count += tab->MarkedCount();
    if (_container.StoreButtonController) _container.StoreButtonController->SetCategoriesNotifyCount(count);
}

// Does not search the inbox tab, which is why OnShow handles "inbox" by itself.
ShopCategoryController* ShopDialogController::FindTab(std::string_view categoryId) const {
    for (const auto& tab : _tabs) {
        if (tab->Description().Id() == categoryId) return tab.Get();
    }
    return nullptr;
}

ShopPackDialogController& ShopDialogController::GetDialogController(std::string_view dialogKey) const {
    const OverlayDialogsController& overlays = *Manager().ModelView.DialogsModel.OverlayDialogs();
    if (dialogKey == "small") return *overlays.ShopPackSmallDialog;
    if (dialogKey == "standard") return *overlays.ShopPackStandardDialog;
    if (dialogKey == "gacha") return *overlays.ShopPackGachaDialogController;
    throw std::invalid_argument("there is no purchase dialog \"" + std::string(dialogKey) + "\"");
}

ShopPackController* ShopDialogController::GetPackController(std::string_view packId) const {
    for (const auto& [id, category] : _viewDescription->CategoriesViewDescriptions()) {
        // The first category that lists the pack decides: if it has no card for it, the search
        // ends with null and later categories are not tried.
        if (!std::ranges::count(category->PacksId(), packId)) continue;
        // Every category in this map needs a tab with the same id, since its cards are reached
        // through that tab.
        for (const auto& card : FindTab(id)->SectionsBuilder.ShopPackControllers) {
            if (card->ViewDescription().Id() == packId) return card.Get();
        }
        break;
    }
    return nullptr;
}

void ShopDialogController::OpenShopPackDialog(std::string_view packId) const {
    // An id without a card is ignored.
    if (ShopPackController* card = GetPackController(packId)) card->ExternalOpenDialog();
}

}  // namespace game
