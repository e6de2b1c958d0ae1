/*
 * Fills a pack dialog from its description, follows the pack's logics while it is open, and
 * carries a purchase from the click to the result notice. Setup stores the payment and the pack
 * first, since the drawing steps and the lock read them. Both buy buttons go through Buy, which
 * either starts the payment and waits for its Complete event, or offers a money pack when the
 * price can't be paid. The subclasses supply the container and add their own drawing through the
 * virtual methods.
 */
#include "shop/ui/purchase/ShopPackDialogController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/purchases/PaymentsManager.h"
#include "dialogs/common/Repeater.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/base/text/FillText.h"
#include "rules/Arguments.h"
#include "rules/IPrice.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/PriceInfo.h"
#include "shop/model/design/ShopPackViewDescription.h"
#include "shop/ui/purchase/ShopNotices.h"
#include "shop/ui/rewards/MoneyPacks.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void ShopPackDialogController::InitInScene(GameManager& manager, ISceneController* scene) {
    Init(manager);
    _tooltip = TooltipOf(scene);
}

void ShopPackDialogController::OnInit() {
    _cells = ViewsBelow<ShopPackDialogItemController>(*Container().Items);
    _subscriptions.Add<&ShopPackDialogController::OnBuyClick>(Container().BuyButton.Button->Clicked, this);
    _subscriptions.Add<&ShopPackDialogController::OnStateChanged>(
        Manager().PaymentsManager->OnInitializedComplete, this);
}

void ShopPackDialogController::Dispose() {
    _subscriptions.Clear();
    // The completion subscription is kept apart from the others because it lasts for one purchase
    // attempt, not for the life of the dialog.
    _completion.Clear();
    ReleaseSupervisor();
    ModalDialogController::Dispose();
}

void ShopPackDialogController::OnFrame() {
    // The supervisor exists only for an unlocked pack, and it is updated only while the dialog is
    // shown.
    if (_supervisor && IsShow()) _supervisor->Update();
}

void ShopPackDialogController::OnHide() {
    if (_tooltip) _tooltip->Hide();
}

void ShopPackDialogController::Setup(const std::vector<SingleRewardInfo>& rewardInfo, IPayment& payment,
                                     bool isMarked, const ShopPackViewDescription& pack,
                                     const MoneyPacks& moneyPacks) {
    // The dialog is about to show another payment. Completion of the previous one must no longer
    // close it or show a result with the new pack's text.
    _completion.Clear();
    _payment = &payment;
    _pack = &pack;
    _moneyPacks = &moneyPacks;
    ShopPackDialogContainer& dialog = Container();
    dialog.NameLocalize->SetTerm(pack.Name());
    dialog.Description->SetText(
        FillText(TextHelper::Translate(pack.DialogDescription()), pack.DialogDescriptionArgs()));
    dialog.Ribbon.Show(pack.Ribbon(isMarked));

    // The old supervisor works on the same container, so it is released before the new state is
    // drawn.
    ReleaseSupervisor();
    _isUnlocked = pack.UnlockRequirement().Check(Manager().Player());
    // A locked pack gets no supervisor. Its limit, timer and markers are hidden instead, since no
    // logic would update them and they could remain from the previous pack.
    _isUnlocked ? InitContent() : dialog.HideAllLogicsObjects();
    SetLocked(!_isUnlocked);
    DrawContents(rewardInfo);
    // Comes after the unlock check, because DrawPrice uses _isUnlocked to enable the button.
    DrawPrice();
}

const std::string& ShopPackDialogController::LockTerm() const { return _pack->LockDescription(); }

void ShopPackDialogController::InitContent() {
    _supervisor = MakeOwned<ShopPacksLogicSupervisor>(_pack->DialogLogics(), Container());
    _supervisor->Init();
    // Subscribed after Init, so changes reported during Init don't arrive here; Setup draws the
    // price itself afterwards.
    _supervisor->OnStateChanged.Add<&ShopPackDialogController::OnStateChanged>(this);
}

void ShopPackDialogController::ReleaseSupervisor() {
    if (const auto supervisor = std::move(_supervisor)) supervisor->Dispose();
}

void ShopPackDialogController::OnStateChanged() {
    // Also handles the payments manager's initialization, which can come before the first Setup
    // has given a payment.
    if (_payment) DrawPrice();
}

void ShopPackDialogController::DrawContents(const std::vector<SingleRewardInfo>& rewardInfo) {
    ShopPackDialogItemController::FillRow(_cells, Manager(), rewardInfo, _tooltip.Get());
}

void ShopPackDialogController::DrawPrice() {
    const BuyButtonContainer& buy = Container().BuyButton;
    buy.SetPrice(Manager(), _payment->PriceIcon(), _payment->FormatPrice());
    // The button needs both an unlocked pack and an available payment. The price is drawn either
    // way.
    buy.Button->SetInteractable(_isUnlocked && _payment->Description().IsAvailable(*Manager().Player()));
}

void ShopPackDialogController::OnBuyClick() {
    if (!_payment) return;
    Arguments arguments;
    arguments.AddString("action_name", _pack->Name());
    // Buy runs the lambda before it returns, so the captured reference to the local arguments is
    // still valid when Pay is called.
    Buy(_payment->Description().ActionDescription(*Manager().Player()), [&] { _payment->Pay(&arguments); });
}

void ShopPackDialogController::Buy(const ActionDescription& action, const std::function<void()>& pay) {
    if (!IsReady()) return;  // a second tap while the dialog closes must not buy again
    // Checks the price before subscribing or paying: a player who can't afford it is led to the
    // money offer, and no payment starts.
    if (!action.Price().Check(Manager().Player())) return ShowSuitableMoneyTransaction(action.Price());
    _completion.Clear();  // of an attempt that failed
    // Subscribed before pay(), so a payment that completes within the call is noticed too.
    _completion.Add<&ShopPackDialogController::OnComplete>(_payment->Complete, this);
    pay();
}

void ShopPackDialogController::ShowSuitableMoneyTransaction(const IPrice& price) {
    const Player& player = *Manager().Player();
    // The shortfall is the price minus the player's "donut" amount. With a price of 500 and 320
    // owned it is 180, and of packs giving 100, 250 and 600 the one with 250 is offered if it is
    // available.
    const double shortfall = IPriceInfo::Build(price)->Amount() - player.Resources()["donut"].Amount();
    const MoneyPacks::Offer offer = _moneyPacks->FindSuitable(shortfall, player);
    // No available pack covers the shortfall, so the click ends here without a dialog.
    if (!offer.Payment) return;
    ShopPackCoinDialogController& dialog =
        *Manager().ModelView.DialogsModel.OverlayDialogs()->ShopPackCoinDialog;
    // The money dialog receives a payment built for it and owns that one; the pack's own payment
    // is left alone.
    dialog.Setup(offer.Amount, IPayment::Build(Manager(), *offer.Payment));
    dialog.Show();
}

void ShopPackDialogController::OnComplete() {
    Manager().SoundManager->PlaySound("sounds_interface_buy_ding");
    // Dropped before the visibility check, so a late order also ends its subscription; it still
    // plays the sound but opens no notice.
    _completion.Clear();
    if (!IsShow()) return;  // an order that was late: the player may be fighting by now
    ShopResultDialogController& result = *Manager().ModelView.DialogsModel.OverlayDialogs()->ShopResultDialog;
    result.SetText(_pack->ResultTerm());
    result.Show();
    Hide();
}

void ShopPackSmallDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    _container.Read(fields);
}

void ShopPackStandardDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    _container.Read(fields);
}

void ShopPackStandardDialogController::DrawContents(const std::vector<SingleRewardInfo>& rewardInfo) {
    ShowPicture(Manager(), *_container.Image, _pack->ImageSprite(), _pack->ImageMaterial());
    ShopPackDialogController::DrawContents(rewardInfo);
}

void ShopPackGachaDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    _container.Read(fields);
}

void ShopPackGachaDialogController::OnInit() {
    ShopPackDialogController::OnInit();
    _subscriptions.Add<&ShopPackGachaDialogController::OnMultiplyBuyClick>(
        _container.MultipleBuyButton.Button->Clicked, this);
}

void ShopPackGachaDialogController::DrawContents(const std::vector<SingleRewardInfo>& rewardInfo) {
    ShowPicture(Manager(), *_container.Image, _pack->ImageSprite(), _pack->ImageMaterial());
    ShopPackDialogItemController::FillGrid(_cells, Manager(), rewardInfo, _tooltip.Get(),
                                           _pack->FramedItems());
    std::vector<std::string> arguments = _pack->DialogDescriptionArgs();
    // Brings the list to exactly three entries, so the indexes below exist. Two arguments leave
    // the last caption empty, and a fourth would be dropped.
    arguments.resize(3);
    _container.MainRewardDescription->SetTerm(arguments[0]);
    _container.Amount->SetText(arguments[1]);
    _container.MultipleAmount->SetText(arguments[2]);
    // Set on each draw, so that a pack does not open at the place where the previous one was
    // scrolled to.
    _container.RewardsScroll->SetNormalizedPosition({0, 1});
}

void ShopPackGachaDialogController::DrawPrice() {
    ShopPackDialogController::DrawPrice();
    // The cast is by reference: a payment that is not a multiple one throws std::bad_cast here,
    // already during Setup.
    const IMultiplePayment& payment = MultiplePayment();
    const Player& player = *Manager().Player();
    _container.MultipleBuyButton.SetPrice(Manager(), payment.OtherPriceIcon(),
                                          _payment->FormatPrice(payment.OtherPriceAmount()));
    // The second offer has a requirement of its own, so one button can be enabled while the other
    // is not.
    _container.MultipleBuyButton.Button->SetInteractable(
        payment.MultiplePaymentDescription().OtherRequirement(player).Check(&player));
}

void ShopPackGachaDialogController::OnMultiplyBuyClick() {
    if (!_payment) return;
    IMultiplePayment& payment = MultiplePayment();
    // Passes the second offer's action, so Buy checks that price and not the one of the single
    // purchase.
    Buy(payment.MultiplePaymentDescription().OtherActionDescription(*Manager().Player()),
        [&] { payment.OtherPay(); });
}

}  // namespace game
