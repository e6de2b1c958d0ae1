/*
 * Shows the offers of a store panel as cells, with a subclass for each way of presenting one. Init
 * writes what stays fixed, Show draws what depends on the player, and OnFrame keeps limited and
 * timed cells current until Hide stops it. A tap does not highlight the cell directly: it puts the
 * offer into the shared selection, and the owner of that selection calls Select on the cells.
 */
#include "shop/ui/store/ShopItemController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopView.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void ShopItemContainer::Read(Fields& fields) {
    fields.Need("button", Button);
    fields.Need("image", Image);
    fields.Need("background", Background);
    fields.Need("activeColor", ActiveColor);
    fields.Need("inactiveColor", InactiveColor);
    fields.Need("name", NameLocalize);
    Ribbon.Read(fields);
    fields.Need("sold", SoldGo);
    fields.Need("expired", ExpiredGo);
    fields.Need("count", CountGo);
    fields.Need("countLabel", CountLabel);
    fields.Need("timer", TimeGo);
    fields.Need("timerLabel", TimeLabel);
    fields.Get("saleAmount", SaleAmountLabel);
}

void ShopItemController::Init(GameManager& manager, const ShopView& offer,
                              Selection<const ShopView*>& selection) {
    _manager = &manager;
    _offer = &offer;
    _selection = &selection;
    Object()->SetActive(offer.VisibleRequirement().Check(_manager->Player()));
    // A cell for an invisible offer stops here, without texts or a click subscription.
    if (!Object()->IsActive()) return;
    ShowSprite(manager, *Container.Image, offer.Image());
    Container.NameLocalize->SetTerm(offer.Name());
    Container.Ribbon.Show(offer);
    Select(false);
    _subscriptions.Add<&ShopItemController::OnClick>(Container.Button->Clicked, this);
}

void ShopItemController::Select(bool selected) {
    Container.Background->SetColor(selected ? Container.ActiveColor : Container.InactiveColor);
}

void ShopItemController::OnClick() {
    PlayClickSound(*_manager);
    _selection->SetItem(_offer);
}

void ShopItemController::DrawSaleAmount() const {
    // The label is optional in the template, so its handle may be null.
    if (Container.SaleAmountLabel)
        Container.SaleAmountLabel->SetText(_offer->GetSaleAmountText(*_manager->Player()));
}

// The requirement passes while the offer can still be bought, hence the negation: a failed check
// means sold.
bool ShopItemController::IsSold() const { return !_offer->RequirementSold().Check(_manager->Player()); }

void AmountItemController::Show() {
    Container.CountLabel->SetText(_offer->AmountText());
    DrawSaleAmount();
}

void BonusPackItemController::Show() {
    Log(_offer->GetShopId(*_manager->Player()));
    DrawSaleAmount();
}

void LimitedBonusPackItemController::Init(GameManager& manager, const ShopView& offer,
                                          Selection<const ShopView*>& selection) {
    // The base has to run first, because the next line reads the manager that it stores.
    ShopItemController::Init(manager, offer, selection);
    _purchases = &_manager->Player()->Resources()[offer.TransactionCountResourseId()];
    _subscriptions.Add<&LimitedBonusPackItemController::DrawCount>(_purchases->AmountChanged, this);
    DrawCount();
}

void LimitedBonusPackItemController::DrawCount() {
    // The resource counts purchases made, so the label falls as it grows: 5 packs with 2 bought
    // shows 3.
    Container.CountLabel->SetText(
        std::to_string(TruncateToInt(_offer->TransactionPackCount() - _purchases->Amount())));
}

void LimitedBonusPackItemController::Show() {
    BonusPackItemController::Show();
    CheckSold();
}

void LimitedBonusPackItemController::OnFrame() {
    // Polls each frame while the offer is unsold, and stops by itself once CheckSold finds it
    // sold.
    if (_isWatching) CheckSold();
}

void LimitedBonusPackItemController::CheckSold() {
    const bool isSold = IsSold();
    _isWatching = !isSold;
    Container.SoldGo->SetActive(isSold);
    Container.CountGo->SetActive(!isSold);
    // The ribbon needs both an unsold offer and a text to show.
    Container.Ribbon.RibbonGo->SetActive(!isSold && !_offer->RibbonText().empty());
}

void StarterPackItemController::Show() { Refresh(); }

// Narrower than the base rule: the offer must also be within its active period, so an expired one
// does not count.
bool StarterPackItemController::IsOnSale() const {
    return !IsSold() && _offer->RequirementActive().Check(_manager->Player());
}

void StarterPackItemController::OnFrame() {
    // Compares whole seconds, so frames that fall within the same second cause no redraw.
    if (_isTimerActive && _offer->SecondsLeft(*_manager->Player()) != _secondsLeft) Refresh();
}

// Leaves exactly one of three states on: sold, expired or counting down. Sold wins, so an offer
// that is both sold and past its time shows only the sold marker.
void StarterPackItemController::Refresh() {
    const Player& player = *_manager->Player();
    const bool isSold = IsSold();
    _isTimerActive = IsOnSale();
    // Remembered so that OnFrame can tell when the displayed second is out of date.
    _secondsLeft = _offer->SecondsLeft(player);
    Container.ExpiredGo->SetActive(!isSold && !_isTimerActive);
    Container.SoldGo->SetActive(isSold);
    Container.TimeGo->SetActive(_isTimerActive);
    if (_isTimerActive) {
        Container.TimeLabel->SetText(TextHelper::ParsTime(static_cast<double>(_secondsLeft)));
    } else {
        // Nothing in this class shows the ribbon again after this.
        Container.Ribbon.Hide();
    }
}

}  // namespace game
