/*
 * Builds the tabs of the shop and keeps their badge, card marks and ribbon up to date. The base
 * class connects the button with its content, and ShopCategoryController adds the pack cards
 * through SectionsBuilder. Marks are read from the preferences in Init, stay on the cards while
 * the tab is open, and are removed from both places in Hide. The derived methods use pointers that
 * the base Init stores, so that one must run first.
 */
#include "shop/ui/screen/ShopCategoryController.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/loading/LoadManager.h"
#include "platform/scene/Fields.h"
#include "platform/services/Preferences.h"
#include "platform/ui/RectTransform.h"
#include "shop/model/ShopRotation.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "shop/ui/screen/ShopPackController.h"

#include <algorithm>

namespace game {

void ShopCategoryControllerBase::Read(Fields& fields) {
    fields.Need("button", _container.Button);
    fields.Need("selector", _container.Selector);
    fields.Need("icon", _container.Icon);
    fields.Need("text", _container.TextLocalize);
    _container.Ribbon.Read(fields);
    _container.Badge.Read(fields);
}

void ShopCategoryControllerBase::Init(GameManager& manager, ShopDialogController& shop,
                                      const ShopCategoryViewDescription& description,
                                      RectTransform& sectionsContent) {
    // The tab keeps plain addresses: manager, shop and description must outlive it.
    _manager = &manager;
    _shop = &shop;
    _description = &description;
    _sectionsContent = &sectionsContent;
    _subscriptions.Add<&ShopCategoryControllerBase::OnButtonClick>(_container.Button->Clicked, this);
    _container.Icon->SetSprite(manager.LoadManager->GetSprite(description.Icon()));
    _container.TextLocalize->SetTerm(description.Text());
    _container.Ribbon.Show(description.Ribbon());
    // Calls SetShown and not the virtual Hide, whose override would go through the cards and clear
    // marks while the tab is still being built.
    SetShown(false);
}

void ShopCategoryControllerBase::SetShown(bool shown) {
    _sectionsContent->Object()->SetActive(shown);
    _container.Selector->SetActive(shown);
}

// Only the selection changes here. ShopDialogController::OnTabSelected listens to it, hides the
// previous tab and shows this one.
void ShopCategoryControllerBase::OnButtonClick() { _shop->CategorySelector.SetItem(this); }

void ShopCategoryController::Init(GameManager& manager, ShopDialogController& shop,
                                  const ShopCategoryViewDescription& description,
                                  RectTransform& sectionsContent) {
    ShopCategoryControllerBase::Init(manager, shop, description, sectionsContent);
    // A copy, because the free pack is added for this tab only and the description must stay as it
    // is.
    std::vector<std::string> packIds = description.PacksId();
    if (const auto* free = shop.FreePackViewDescription(); free && free->CategoryId == description.Id()) {
        // The index is clamped to a valid insert position: with 4 packs, 9 becomes 4 and adds the
        // pack at the end, and -1 becomes 0 and puts it first.
        packIds.insert(packIds.begin() + std::clamp<ptrdiff_t>(free->Index, 0, std::ssize(packIds)),
                       free->PackId);
    }
    SectionsBuilder.Build(manager, shop, packIds, *sectionsContent.Object());

    // ShopDialogController::OnInit calls MarkRandomPack before it builds the tabs, so that pack's
    // mark can already be read here.
    const ShopMarks marks(*manager.Services().preferences);
    for (const auto& card : SectionsBuilder.ShopPackControllers) {
        card->Mark(marks.IsMarked(description.Id(), card->ViewDescription().Id()));
    }
    // MarkedCount needs the marks set by the loop above. A negative sum shows as 0: one marked
    // card and a fixed count of -2 give -1.
    _container.Badge.SetCount(std::max(MarkedCount(), 0));
    UpdateRibbon();
}

void ShopCategoryController::Dispose() {
    ShopCategoryControllerBase::Dispose();
    SectionsBuilder.Dispose();
}

void ShopCategoryController::Show() {
    ShopCategoryControllerBase::Show();
    // The marked cards are in view now: a badge that stayed would seem to count a gift that was taken.
    _container.Badge.SetCount(std::max(Description().MarkedCount(), 0));
}

void ShopCategoryController::Hide() {
    ShopCategoryControllerBase::Hide();
    // The marks go when the tab is left, not when it opens, so the player can still see which
    // cards they were on.
    UnmarkAllPacks();
}

void ShopCategoryController::OnFrame() {
    for (const auto& card : SectionsBuilder.ShopPackControllers) card->OnUpdate();
    // Availability is asked again every frame, as a pack can run out while the tab is open.
    UpdateRibbon();
}

void ShopCategoryController::UpdateRibbon() {
    if (!Description().Ribbon()) return;
    const bool hasOffer = std::ranges::any_of(SectionsBuilder.ShopPackControllers, [&](const auto& card) {
        // Packs without a payment description do not keep the ribbon up.
        const PaymentDescription* payment = card->ViewDescription().PaymentDescription();
        return payment && payment->IsAvailable(*_manager->Player());
    });
    _container.Ribbon.RibbonGo->SetActive(hasOffer);
}

int ShopCategoryController::MarkedCount() const {
    const auto marked = std::ranges::count_if(SectionsBuilder.ShopPackControllers,
                                              [](const auto& card) { return card->IsMarked(); });
    // Not clamped, so a negative fixed count lowers the sum; the badge applies its own limit.
    return static_cast<int>(marked) + Description().MarkedCount();
}

void ShopCategoryController::UnmarkAllPacks() {
    Preferences& preferences = *_manager->Services().preferences;
    for (const auto& card : SectionsBuilder.ShopPackControllers) {
        if (!card->IsMarked()) continue;
        card->Mark(false);
        // Needs the same pair of category and pack ids that Init uses to read the mark.
        ShopMarks(preferences).Unmark(Description().Id(), card->ViewDescription().Id());
    }
    // One flush after the loop covers all the removed marks.
    preferences.Flush();
}

}  // namespace game
