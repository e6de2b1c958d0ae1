/*
 * Ties the cells of a store category to the panel that describes the chosen offer. Init pairs
 * cells and offers by index, and the other methods depend on that pairing. Taps and Show both go
 * through the one selection, so OnSelected is the single place that updates the highlight, the
 * empty notice and the info panel.
 */
#include "shop/ui/store/StoreCathegoryController.h"

#include "app/dialogs/DialogHelpers.h"
#include "platform/scene/Fields.h"
#include "shop/ui/store/ShopItemController.h"
#include "shop/ui/store/StoreInfoControllers.h"

namespace game {

void StoreCathegoryController::Read(Fields& fields) {
    fields.Need("info", Container.PacksInfoController);
    fields.Need("items", Container.Items);
    fields.Need("empty", Container.EmptyGo);
}

void StoreCathegoryController::Init(GameManager& manager, std::vector<const ShopView*> offers,
                                    TooltipController* tooltip) {
    _offers = std::move(offers);
    // Show and OnSelected index the cells by offer without a bounds check, so the list must not be
    // longer than the cells.
    _offers.resize(ClampToViews(_offers.size(), Container.Items.size(), "store offers"));
    _tooltip = tooltip;
    _subscriptions.Add<&StoreCathegoryController::OnSelected>(_selection.Selected, this);
    Container.PacksInfoController->Init(manager);
    for (size_t i = 0; i < Container.Items.size(); ++i) {
        if (i < _offers.size()) {
            Container.Items[i]->Init(manager, *_offers[i], _selection);
        } else {
            // Cells left over have no offer and are switched off without being initialised.
            Container.Items[i]->Object()->SetActive(false);
        }
    }
}

void StoreCathegoryController::Dispose() {
    _subscriptions.Clear();
    Container.PacksInfoController->Dispose();
    for (const auto& cell : Container.Items) cell->Dispose();
}

void StoreCathegoryController::Show() {
    Object()->SetActive(true);
    const ShopView* first = nullptr;
    const ShopView* firstOnSale = nullptr;
    for (size_t i = 0; i < _offers.size(); ++i) {
        ShopItemController& cell = *Container.Items[i];
        // Init left this cell inactive because its offer is not visible to the player, so it must
        // not become the selection.
        if (!cell.Object()->IsActive()) continue;
        cell.Show();
        if (!first) first = _offers[i];
        if (!firstOnSale && cell.IsOnSale()) firstOnSale = _offers[i];
    }
    // Prefers an offer that can be bought: with the first sold and the second on sale, the second
    // is chosen. If none is on sale the first visible one is taken, and with no visible offer the
    // selection is null.
    _selection.SetItem(firstOnSale ? firstOnSale : first);
}

void StoreCathegoryController::Hide() {
    // Tells the cells first, so that those with a countdown or a sold check stop following it.
    for (const auto& cell : Container.Items) cell->Hide();
    Object()->SetActive(false);
}

void StoreCathegoryController::OnSelected() {
    const ShopView* offer = _selection.Item();
    // Redraws each paired cell, which clears the former highlight without having to remember it. A
    // null selection matches no offer.
    for (size_t i = 0; i < _offers.size(); ++i) Container.Items[i]->Select(_offers[i] == offer);
    Container.EmptyGo->SetActive(!offer);
    Container.PacksInfoController->Object()->SetActive(offer != nullptr);
    if (offer) Container.PacksInfoController->Setup(*offer, _tooltip.Get());
}

}  // namespace game
