/*
 * Fills a row of existing ingredient views from a price and keeps the carried amounts current. A
 * price view borrows views from the container in the order of its stacks, passes each one a stack
 * id and an amount, and repeats this on every bag change. The container lends from the front and
 * takes back from the end, so it must be initialised before a price view asks for views, and a
 * price view must be destroyed to hide its own again.
 */
#include "dialogs/craft/ResourceCosts.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "dialogs/common/Repeater.h"
#include "inventory/Inventories.h"
#include "inventory/rules/InventoryPrices.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "world/player/Player.h"

namespace game {

void DescriptionResourceCostController::Read(Fields& fields) {
    fields.Need("image", Container.Image);
    fields.Need("nameLabel", Container.NameLabel);
    fields.Need("needAmountLabel", Container.NeedAmountLabel);
    fields.Need("currentAmountLabel", Container.CurrentAmountLabel);
    fields.Need("notEnoughAmountLabel", Container.NotEnoughAmountLabel);
}

void DescriptionResourceCostController::Init(GameManager& manager, TooltipChannel& tooltip) {
    _manager = &manager;
    InitTooltip(tooltip, 40);
}

void DescriptionResourceCostController::SetItem(std::string_view stackId, int needAmount) {
    const int have = _manager->Player()->Character().Inventories().StackAmount(stackId);
    // Carrying exactly the needed amount is enough: with 3 needed, a bag of 2 shows the "not
    // enough" label and a bag of 3 the normal one. The label that gets hidden keeps its old text.
    const bool isShort = have < needAmount;
    const InventoryStackView& item = ItemView(*_manager, stackId);
    SetTooltipItem(&item);
    Container.NameLabel->SetTerm(item.Name());
    ShowItemIcon(*_manager, *Container.Image, stackId);
    Container.NeedAmountLabel->SetText("/" + std::to_string(needAmount));
    (isShort ? Container.NotEnoughAmountLabel : Container.CurrentAmountLabel)->SetText(std::to_string(have));
    Container.NotEnoughAmountLabel->SetEnabled(isShort);
    Container.CurrentAmountLabel->SetEnabled(!isShort);
}

void DescriptionResourceCostsContainer::Init(GameManager& manager, TooltipChannel& tooltip) {
    _used = 0;
    for (const auto& item : Items) {
        item->Init(manager, tooltip);
        item->Object()->SetActive(false);
    }
}

void DescriptionResourceCostsContainer::Dispose() {
    for (const auto& item : Items) item->Dispose();
}

DescriptionResourceCostController& DescriptionResourceCostsContainer::AddItem() {
    // `_used` is both the number of views shown and the index of the next free one: with two
    // shown, this takes Items[2].
    DescriptionResourceCostController& item = *Items.at(_used++);
    item.Object()->SetActive(true);
    return item;
}

// Hides the view shown last, whoever asked for it, so price views that share a container have to
// be destroyed in reverse order. At least one view must be shown.
void DescriptionResourceCostsContainer::RemoveLast() { Items.at(--_used)->Object()->SetActive(false); }

void DescriptionResourceCostsController::Init(GameManager& manager, TooltipChannel& tooltip) {
    Container.Items = ViewsBelow<DescriptionResourceCostController>(*Object());
    Container.Init(manager, tooltip);
}

InventoryStacksPriceView::InventoryStacksPriceView(Player& player, const IPrice& price,
                                                   DescriptionResourceCostsContainer& container)
    : PriceView(player, price, container) {}

void InventoryStacksPriceView::Init() {
    const size_t count = ClampToViews(_price.Stacks().size(), _container.Items.size(), "ingredients");
    while (_views.size() < count) _views.push_back(&_container.AddItem());
    // Filled once by hand, since the subscription reports later changes only.
    UpdateItems();
    _subscriptions.Add<&InventoryStacksPriceView::UpdateItems>(
        _player.Character().Inventories().InventoryChanged, this);
}

void InventoryStacksPriceView::Destroy() {
    // Unsubscribed first, so that no bag change writes to a view already given back.
    _subscriptions.Clear();
    for (; !_views.empty(); _views.pop_back()) _container.RemoveLast();
}

void InventoryStacksPriceView::UpdateItems() {
    for (size_t i = 0; i < _views.size(); ++i) {
        const auto& [stackId, count] = _price.Stacks()[i];
        _views[i]->SetItem(stackId, count);
    }
}

}  // namespace game
