/*
 * Fills the store's info panel for one selected offer and starts its purchase. Setup stores the
 * offer, draws what stays fixed and calls the derived OnUpdate, which then runs on every frame
 * until Deactivate and refreshes the button, notice and timer. Init must come before Setup, since
 * drawing needs the manager, and a click needs an offer from Setup. Packs and money go through the
 * payments manager, whereas a boost is an in-game action that is carried out after a confirmation
 * dialog.
 */
#include "shop/ui/store/StoreInfoControllers.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "app/purchases/PaymentsManager.h"
#include "app/services/AnalyticsManager.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopView.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

namespace {

void FillColumn(SceneObject& column, GameManager& manager, const std::vector<ShopViewItem>& entries,
                TooltipController* tooltip) {
    size_t index = 0;
    // Inactive cells are included because an earlier, shorter offer may have hidden them. With
    // four cells and two entries the first two are filled and the others hidden; entries beyond
    // the last cell are not shown.
    for (StorePackItemController* cell : column.FindAllBelow<StorePackItemController>(Inactive::Include)) {
        cell->Object()->SetActive(index < entries.size());
        if (index < entries.size()) cell->Init(manager, entries[index++], tooltip);
    }
}

}  // namespace

void StorePackItemController::Read(Fields& fields) {
    fields.Need("icon", Container.Icon);
    fields.Need("label", Container.Label);
}

void StorePackItemController::Init(GameManager& manager, const ShopViewItem& entry,
                                   TooltipController* tooltip) {
    // Keeps the address, not a copy, so the entry must live as long as the cell can be pressed.
    _entry = &entry;
    _tooltip = tooltip;
    ShowSprite(manager, *Container.Icon, entry.Sprite);
    Container.Label->SetText(entry.Count);
}

void StorePackItemController::OnPointerDown(PointerEvent&) {
    // A cell that was never filled has no entry and ignores the press.
    if (_entry) ShowTooltip(_tooltip.Get(), *Object(), {0, 0.5f}, *_entry, {"text"});
}

void StorePackItemController::OnPointerUp(PointerEvent&) {
    if (_tooltip) _tooltip->HideOnceRead();
}

void StoreInfoContainer::Read(Fields& fields) {
    Button.Read(fields, "buyButton");
    fields.Need("notice", InactiveNotifyGo);
    fields.Need("noticeLabel", InactiveNotifyLabel);
    fields.Need("timer", TimerGo);
    fields.Need("timerLabel", TimerLabel);
    fields.Need("name", PackNameLocalize);
    fields.Need("description", PackIncludeLocalize);
    fields.Need("image", PackIcon);
    fields.Get("starterPackOnly", StarterPackGoList);
    fields.Get("boostImages", PackIconObjects);
    fields.Need("items1", Items1);
    fields.Need("items2", Items2);
}

void StoreInfoControllerBase::Init(GameManager& manager) {
    _manager = &manager;
    // OnBuyClick is virtual, so this one subscription also reaches the override in
    // BoostsInfoController.
    _subscriptions.Add<&StoreInfoControllerBase::OnBuyClick>(Container.Button.Button->Clicked, this);
}

void StoreInfoControllerBase::Dispose() {
    _subscriptions.Clear();
    Deactivate();
}

// Overrides call this first, because their drawing reads `_offer`.
void StoreInfoControllerBase::Setup(const ShopView& offer, TooltipController*) {
    _offer = &offer;
    _isActive = true;
    Container.PackNameLocalize->SetTerm(offer.Name());
    Container.PackIncludeLocalize->SetTerm(offer.Text());
    Container.PackIncludeLocalize->Object()->SetActive(!offer.Text().empty());
    // Runs the derived update at once, so the panel doesn't show the previous offer's button or
    // timer until the next frame. `_offer` has to be set by then.
    OnUpdate();
}

void StoreInfoControllerBase::OnFrame() {
    if (_isActive) OnUpdate();
}

void StoreInfoControllerBase::OnBuyClick() {
    // The shop id is looked up for the current player at the moment of the click, as it is for the
    // price in DrawProduct.
    _manager->PaymentsManager->Checkout(_offer->GetShopId(*_manager->Player()), nullptr);
}

void StoreInfoControllerBase::DrawProduct() const {
    ShowSprite(*_manager, *Container.PackIcon, _offer->Image());
    Container.Button.SetPrice(
        *_manager, "", _manager->PaymentsManager->GetItemPriceOld(_offer->GetShopId(*_manager->Player())));
}

void StoreInfoControllerBase::SetInactiveNotice(std::string_view term) const {
    Container.InactiveNotifyGo->SetActive(!term.empty());
    Container.Button.Button->Object()->SetActive(term.empty());
    // Some callers pass a term on every frame, so the label is touched only when the term differs.
    // An empty term leaves the old text in the hidden label.
    if (!term.empty() && Container.InactiveNotifyLabel->Term() != term)
        Container.InactiveNotifyLabel->SetTerm(term);
}

void StoreInfoControllerBase::DrawTimer(int64_t secondsLeft) {
    Container.TimerGo->SetActive(secondsLeft > 0);
    // The exchange stands first in the condition so that the new value is stored even when it is
    // zero or below. The text is rewritten only when the second changes: 61 after 61 does nothing,
    // 60 after 61 redraws. A timer that was hidden with 0 redraws as soon as a positive value
    // returns.
    if (std::exchange(_secondsLeft, secondsLeft) != secondsLeft && secondsLeft > 0) {
        Container.TimerLabel->SetText(TextHelper::ParsTime(static_cast<double>(secondsLeft)));
    }
}

void PacksInfoController::Setup(const ShopView& offer, TooltipController* tooltip) {
    StoreInfoControllerBase::Setup(offer, tooltip);
    DrawProduct();
    for (const auto& object : Container.StarterPackGoList) object->SetActive(offer.IsStarterPack());
    // Being empty, it leaves no cell with a pointer into this local vector.
    const std::vector<ShopViewItem> none;  // a description takes the place of the contents
    FillColumn(*Container.Items1, *_manager, offer.Text().empty() ? offer.Items1() : none, tooltip);
    FillColumn(*Container.Items2, *_manager, offer.Text().empty() ? offer.Items2() : none, tooltip);
}

void PacksInfoController::OnUpdate() {
    const Player& player = *_manager->Player();
    // The requirement holds while the pack can still be bought, so a failed check means sold. Sold
    // is tested before expired and wins when both apply.
    const bool isSold = !_offer->RequirementSold().Check(&player);
    const bool isOnSale = !isSold && _offer->RequirementActive().Check(&player);
    // Zero hides the timer, which leaves it to starter packs that are on sale.
    DrawTimer(isOnSale && _offer->IsStarterPack() ? _offer->SecondsLeft(player) : 0);
    SetInactiveNotice(isOnSale ? "" : isSold ? "ui_packs_info_sold" : "ui_packs_info_expired");
}

void MoneyInfoController::Setup(const ShopView& offer, TooltipController* tooltip) {
    StoreInfoControllerBase::Setup(offer, tooltip);
    DrawProduct();
}

// A product over its limit would be sold and deliver nothing.
void MoneyInfoController::OnUpdate() {
    // As with packs, a passed check means the product can still be bought, and the empty term
    // brings the button back. There is no expired state and no timer here.
    SetInactiveNotice(_offer->RequirementSold().Check(_manager->Player()) ? "" : "ui_packs_info_sold");
}

void BoostsInfoController::Setup(const ShopView& offer, TooltipController* tooltip) {
    StoreInfoControllerBase::Setup(offer, tooltip);
    // DrawProduct is not used, because the price is an amount from the offer and not one from the
    // payments manager.
    Container.Button.PriceAmount->SetText(std::to_string(offer.ActionPriceAmount()));
    // The order id serves as an index into the pictures. With three pictures and order id 1 only
    // the second is shown; an id outside 0 to 2 hides them all.
    for (int i = 0; i < std::ssize(Container.PackIconObjects); ++i)
        Container.PackIconObjects[i]->SetActive(i == offer.OrderId());
}

void BoostsInfoController::Dispose() {
    StoreInfoControllerBase::Dispose();
    // The confirmation dialog is not part of this panel, so a subscription left on it could call a
    // disposed controller.
    _confirmation.Clear();
}

void BoostsInfoController::OnUpdate() {
    // The resource holds the time at which the boost ends. With an end at 1000 and the clock at
    // 940 the timer shows 60 seconds and the button is hidden; at 0 or below the button returns
    // and the timer goes.
    const int left = TruncateToInt(_manager->Player()->Resources()["experience_boost_ts"].Amount() -
                                   _manager->TsNow().Now());
    DrawTimer(left);
    Container.Button.Button->Object()->SetActive(left <= 0);
}

void BoostsInfoController::OnBuyClick() {
    ConfirmBuyDialog& question = *_manager->ModelView.DialogsModel.OverlayDialogs()->ConfirmBuyDialog;
    // Drops a subscription left from an earlier click, so that one answer can't buy twice.
    _confirmation.Clear();
    _confirmation.Add<&BoostsInfoController::OnConfirmClose>(question.OnClose, this);
    question.SetText(FillText(TextHelper::Translate("ui_confirm_buy_dialog_question"), _offer->AmountText()),
                     _offer->ActionPriceAmount());
    question.Show();
}

void BoostsInfoController::OnConfirmClose(bool confirmed) {
    // Each question takes a single answer. Other users of the same dialog must not trigger a
    // purchase here, so the subscription ends even when the player declines.
    _confirmation.Clear();
    if (!confirmed) return;
    Player& player = *_manager->Player();
    const ActionDescription& action = _manager->References().Actions()[_offer->GetShopId(player)];
    // Checked again after the answer, since the player's state may have changed while the question
    // was open. A refused action plays no sound and reports nothing to analytics.
    if (!action.Check(&player)) return;
    _manager->SoundManager->PlaySound(_offer->SoundBuy());
    action.Make(&player);
    _manager->AnalyticsManager->ActionRefill(action.Id(), _offer->ActionPriceAmount());
}

}  // namespace game
