/*
 * Runs the small dialogs around a purchase: a result notice, an offer of one money pack, and
 * notices that open when a product is delivered. The offer dialog owns its payment and draws the
 * price in Setup, and again when the payments manager reports that it is initialized. The delivery
 * notices share one path: a product id leads to a transaction view, that leads to a shop view, and
 * the subclass's Setup decides whether the notice opens.
 */
#include "shop/ui/purchase/ShopNotices.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/purchases/PaymentsManager.h"
#include "app/purchases/TransactionManager.h"
#include "design/References.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "shop/model/TransactionModels.h"
#include "shop/model/design/ShopView.h"
#include "ui/TextHelper.h"

namespace game {

void ShopResultDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("description", _description);
}

void ShopResultDialogController::SetText(std::string_view resultTerm) {
    _description->SetTerm(resultTerm.empty() ? "ui_store_result_description" : resultTerm);
}

void ShopPackCoinDialogController::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("amount", _container.RewardAmount);
    _container.BuyButton.Read(fields, "buyButton");
}

void ShopPackCoinDialogController::OnInit() {
    _subscriptions.Add<&ShopPackCoinDialogController::OnBuyClick>(_container.BuyButton.Button->Clicked, this);
    _subscriptions.Add<&ShopPackCoinDialogController::DrawPrice>(
        Manager().PaymentsManager->OnInitializedComplete, this);
}

void ShopPackCoinDialogController::Dispose() {
    _subscriptions.Clear();
    ReleasePayment();
    ModalDialogController::Dispose();
}

void ShopPackCoinDialogController::Setup(double moneyAmount, Owned<IPayment> payment) {
    // The dialog is reused, so the payment of an earlier Setup is disposed of before the new one
    // is stored and connected to Hide.
    ReleasePayment();
    _payment = std::move(payment);
    _payment->Complete.Add<&ShopPackCoinDialogController::Hide>(this);
    _container.RewardAmount->SetText(ToText(moneyAmount));
    DrawPrice();
}

void ShopPackCoinDialogController::ReleasePayment() {
    // Takes the payment out of the member before disposing of it; without a payment nothing
    // happens, so both Setup and Dispose can call this at any time.
    if (const auto payment = std::move(_payment)) payment->Dispose();
}

void ShopPackCoinDialogController::DrawPrice() {
    // The initialization event can arrive before the first Setup, when there is no payment to
    // draw.
    if (_payment) _container.BuyButton.SetPrice(Manager(), _payment->PriceIcon(), _payment->FormatPrice());
}

void ShopPackCoinDialogController::OnBuyClick() {
    if (IsReady() && _payment) _payment->Pay();
}

void PurchaseCompleteDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("packName", PackNameLabel);
    fields.Need("packIcon", PackIcon);
}

void PurchaseCompleteDialog::OnInit() {
    _subscriptions.Add<&PurchaseCompleteDialog::OnReward>(Manager().TransactionManager->OnReward, this);
}

void PurchaseCompleteDialog::Dispose() {
    _subscriptions.Clear();
    ModalDialogController::Dispose();
}

void PurchaseCompleteDialog::OnReward(const std::string& productId) {
    // An open notice keeps its content: a product delivered meanwhile does not replace it.
    if (IsShow()) return;
    const TransactionView* product = Manager().References().TransactionViews().Find(productId);
    const ShopView* offer =
        product ? Manager().References().SaleViews().Find(product->ShopViewId()) : nullptr;
    // Setup both filters and fills. An id missing from either table gives a null offer, and a
    // false result leaves the notice closed.
    if (offer && Setup(*offer)) Show();
}

bool PurchaseMoneyCompleteDialog::Setup(const ShopView& shopView) {
    if (shopView.CategoryId() != "money") return false;
    PackNameLabel->SetText(
        FillText(TextHelper::Translate("ui_purchase_money_dialog_coins_label"), shopView.AmountText()));
    return true;
}

bool PurchasePuckCompleteDialog::Setup(const ShopView& shopView) {
    // The category is checked before any widget is touched, so a refused offer changes nothing on
    // the notice.
    if (shopView.CategoryId() != "pack") return false;
    PackNameLabel->SetText(TextHelper::Translate(shopView.Name()));
    ShowSprite(Manager(), *PackIcon, shopView.Image());
    return true;
}

}  // namespace game
