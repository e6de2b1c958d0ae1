/*
 * Runs the priced cards of the shop: fills in texts and price, starts the pack's logics and opens
 * the purchase dialog on a tap. The shared Init works through Container(), so one path serves both
 * kinds of card, and the derived versions add the picture, count or description. If the unlock
 * requirement passes, InitContent creates the logic supervisor at once; otherwise LockContent
 * runs, and a standard card waits there for its observer to report. Until then there is no
 * supervisor, so code that forwards to it tests for null.
 */
#include "shop/ui/screen/ShopPackController.h"

#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "app/purchases/PaymentsManager.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Localisation.h"
#include "shop/model/design/AbEntry.h"
#include "shop/model/design/ShopPackViewDescription.h"
#include "shop/ui/purchase/ShopPackDialogController.h"
#include "shop/ui/screen/ShopDialogController.h"

namespace game {

void ShopPackPricedController::Init(GameManager& manager, ShopDialogController& shop,
                                    const ShopPackViewDescription& pack) {
    // Tested before anything is stored or subscribed, because the rest of the class dereferences
    // the payment description without a check.
    if (!pack.PaymentDescription())
        throw std::invalid_argument("the pack \"" + pack.Id() + "\" has no \"payment\"");
    _manager = &manager;
    _shop = &shop;
    _pack = &pack;
    const Player& player = *_manager->Player();
    ShopPackContainer& card = Container();
    card.NameLocalize->SetTerm(pack.Name());
    card.Ribbon.Show(pack.Ribbon(false));
    card.ProfitStateControl->SetState(!pack.Profit().empty());
    if (!pack.Profit().empty()) card.PriceProfitLabel->SetText(AbEntry(pack.Profit(), player));

    // The payment has to exist before DrawPrice is subscribed or called, as it reads the payment
    // without a test.
    _payment = IPayment::Build(manager, *pack.PaymentDescription());
    const ActionDescription& action = pack.PaymentDescription()->ActionDescription(player);
    _subscriptions.Add<&ShopPackPricedController::ActionMaked>(action.Maked, this);
    // Such a payment has a second action; listening to both tells the logics of a purchase
    // whichever action was carried out.
    if (auto* multiple = dynamic_cast<const IMultiplePaymentDescription*>(pack.PaymentDescription())) {
        _subscriptions.Add<&ShopPackPricedController::ActionMaked>(
            multiple->OtherActionDescription(player).Maked, this);
    }
    _subscriptions.Add<&ShopPackPricedController::OnClick>(card.ButtonControl->Clicked, this);
    // The price text can depend on the payment service and on the language, so the price is drawn
    // again when either reports a change.
    _subscriptions.Add<&ShopPackPricedController::DrawPrice>(manager.PaymentsManager->OnInitializedComplete,
                                                             this);
    _subscriptions.Add<&ShopPackPricedController::DrawPrice>(Localisation::Instance().Changed, this);
    DrawPrice();
    // Comes last because both branches rely on the fields set above. The base LockContent is
    // empty, so a small card that starts locked gets no supervisor here.
    pack.UnlockRequirement().Check(&player) ? InitContent() : LockContent();
}

void ShopPackPricedController::Dispose() {
    // Subscriptions go first, so that no event can reach DrawPrice or ActionMaked while the
    // payment and supervisor are being taken down.
    _subscriptions.Clear();
    // Moving the owner into a local empties the member before the object is disposed, and the
    // object is released at the end of the statement.
    if (const auto payment = std::move(_payment)) payment->Dispose();
    if (const auto supervisor = std::move(_supervisor)) supervisor->Dispose();
}

void ShopPackPricedController::InitContent() {
    _supervisor = MakeOwned<ShopPacksLogicSupervisor>(_pack->Logics(), Container());
    _supervisor->Init();
    _subscriptions.Add<&ShopPackPricedController::DrawPrice>(_supervisor->OnStateChanged, this);
    // Changes made during the supervisor's Init came before the subscription, so the price is
    // drawn once by hand.
    DrawPrice();
}

std::vector<SingleRewardInfo> ShopPackPricedController::Contents() const {
    // A reward set on the pack itself takes precedence over the one its payment action gives.
    if (const IReward* shown = _pack->OverReward()) return IRewardInfo::Of(*shown);
    return IRewardInfo::Of(_pack->PaymentDescription()->ActionDescription(*_manager->Player()).Reward());
}

bool ShopPackPricedController::IsAvailable() const {
    return _pack->PaymentDescription()->IsAvailable(*_manager->Player());
}

void ShopPackPricedController::DrawPrice() {
    const ShopPackContainer& card = Container();
    const float multiplier =
        dynamic_cast<const ShopPackWithPriceStatesViewDescription&>(*_pack).PriceMultiplier();
    const bool isRegular = multiplier <= 0;
    const bool lacksIcon = _payment->PriceIcon().empty();
    card.PriceAmountLabel->SetText(_payment->FormatPrice());
    // The multiplier turns the current price into the old one: a price of 10 with 1.5 shows 15 as
    // the old price. With 0 or less there is no discount and the old label keeps its text.
    if (!isRegular)
        card.OldPriceAmountLabel->SetText(_payment->FormatPrice(_payment->PriceAmount() * multiplier));
    card.PriceStateControl->SetState(isRegular);
    card.PriceBackgroundStateControl->SetState(isRegular);
    card.PriceIconStateControl->SetState(lacksIcon);
    if (card.OldPriceIconStateControl) card.OldPriceIconStateControl->SetState(lacksIcon);
    card.PriceEnableStateControl->SetState(!IsAvailable());
}

void ShopPackPricedController::Mark(bool marked) {
    // Stored even when the ribbon stays untouched, because the dialog is given this flag too.
    _isMarked = marked;
    // A sold or expired pack must not get its ribbon back.
    if (IsAvailable()) Container().Ribbon.Show(_pack->Ribbon(marked));
}

void ShopPackPricedController::OnUpdate() {
    if (_supervisor) _supervisor->Update();
}

void ShopPackPricedController::ActionMaked() {
    if (_supervisor) _supervisor->ActionMaked();
}

void ShopPackPricedController::OnClick() {
    // A tap is ignored only if the pack asks for blocking and is also unavailable; either one
    // alone still opens the dialog.
    if (!_pack->BlockDialogWhenNotAvailable() || IsAvailable()) ExternalOpenDialog();
}

void ShopPackPricedController::ExternalOpenDialog() {
    ShopPackDialogController& dialog = _shop->GetDialogController(_pack->DialogType());
    // The contents are worked out at each opening, so the dialog gets what the pack gives at that
    // moment.
    dialog.Setup(Contents(), *_payment, _isMarked, *_pack, _shop->GetMoneyPacks());
    dialog.Show();
}

void ShopPackSmallController::Init(GameManager& manager, ShopDialogController& shop,
                                   const ShopPackViewDescription& pack) {
    // The base goes first, as Contents() needs the pack and manager that it stores.
    ShopPackPricedController::Init(manager, shop, pack);
    const std::vector<SingleRewardInfo> contents = Contents();
    // A pack that gives nothing falls back to a default entry, which keeps front() from being
    // called on an empty vector.
    const SingleRewardInfo first = contents.empty() ? SingleRewardInfo{} : contents.front();
    const Sprite* sprite = manager.LoadManager->GetSprite(first.SpriteId);
    _container.Image->SetSprite(sprite);
    // Without a sprite the image is switched off instead of being drawn blank.
    _container.Image->SetEnabled(sprite != nullptr);
    _container.Count->SetText(ToText(first.Amount));
    // A single item needs no number: an amount of 1 hides the count, 5 shows it.
    _container.CountGo->SetActive(first.Amount > 1);
}

void ShopPackStandardController::Init(GameManager& manager, ShopDialogController& shop,
                                      const ShopPackViewDescription& pack) {
    // Rejects a pack of another kind before the card is changed at all.
    if (!dynamic_cast<const ShopPackStandardViewDescription*>(&pack)) {
        throw std::invalid_argument("the pack \"" + pack.Id() + "\" does not fit a standard card");
    }
    _container.DescriptionLocalize->SetTerm(pack.Description());
    ShowPicture(manager, *_container.Image, pack.ImageSprite(), pack.ImageMaterial());
    ShopPackPricedController::Init(manager, shop, pack);
}

void ShopPackStandardController::Dispose() {
    ShopPackPricedController::Dispose();
    DetachObserver();
}

// Reached from the end of the base Init, so the pack and manager are already set. The
// requirement's type picks the observer class that will watch it.
void ShopPackStandardController::LockContent() {
    _container.SetLockActive(true, _pack->LockDescription());
    const IRequirement& unlock = _pack->UnlockRequirement();
    _observer =
        FactoryManager::Factory().Build<IRequirementObserver>(unlock.Type(), *_manager->Player(), unlock);
    _observer->Attach();
    _observer->Completed.Add<&ShopPackStandardController::OnUnlocked>(this);
}

void ShopPackStandardController::OnUnlocked(IRequirementObserver&) {
    DetachObserver();
    // The lock goes before the logics start, which brings the price object back before InitContent
    // redraws it.
    _container.SetLockActive(false, "");
    InitContent();
}

// Serves both unlocking and Dispose. Moving the observer out first means that whichever comes
// second finds none and returns.
void ShopPackStandardController::DetachObserver() {
    const auto observer = std::move(_observer);
    if (!observer) return;
    observer->Completed.Remove<&ShopPackStandardController::OnUnlocked>(this);
    observer->Detach();
}

}  // namespace game
