/*
 * Binds the widgets of the pack dialogs to named fields and switches them between the states of a
 * pack: limited, timed, sold, expired or locked. Each wider container reads its base's fields
 * first and then its own. Read has to come before the other calls, because they use the handles
 * without checking them.
 */
#include "shop/ui/purchase/ShopPackDialogContainer.h"

#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"

namespace game {

void BuyButtonContainer::Read(Fields& fields, const char* key) {
    fields.Need(key, Button);
    // Without the button there is nothing to search for the icon and the label, so both stay
    // unset.
    if (!Button) return;
    PriceIcon = Button->Object()->FindChild("Coin")->Find<Image>();
    PriceAmount = Button->Object()->FindChild("Amount")->Find<Label>();
}

void BuyButtonContainer::SetPrice(const GameManager& manager, std::string_view icon,
                                  std::string_view text) const {
    // Only the icon's visibility depends on the path; the text is set in either case.
    PriceIcon->Object()->SetActive(!icon.empty());
    PriceIcon->SetSprite(manager.LoadManager->GetSprite(icon));
    PriceAmount->SetText(text);
}

void ShopPackDialogContainer::Read(Fields& fields) {
    fields.Need("name", NameLocalize);
    fields.Need("description", Description);
    Ribbon.Read(fields);
    BuyButton.Read(fields, "buyButton");
    fields.Need("items", Items);
    fields.Need("limit", LimitLabelGo);
    fields.Need("limitLabel", LimitLabel);
}

void ShopPackDialogContainer::ShowLimit(const std::string& text) {
    LimitLabelGo->SetActive(true);
    LimitLabel->SetText(text);
}

void ShopPackDialogContainer::ShowSoldState() {
    HideLimit();
    Ribbon.Hide();
}

void ShopPackStandardDialogContainer::Read(Fields& fields) {
    ShopPackDialogContainer::Read(fields);
    fields.Need("image", Image);
    fields.Need("sold", MarkerSoldGo);
    fields.Need("timer", TimerGo);
    fields.Need("timerLabel", TimerLabel);
    fields.Need("expired", MarkerExpiredGo);
    fields.Need("buttons", BuyButtonGo);
    fields.Need("lock", LockGo);
    fields.Need("lockLabel", LockLocalize);
}

void ShopPackStandardDialogContainer::HideAllLogicsObjects() {
    // The ribbon, the lock and the buttons are not part of this reset; other calls control them.
    for (const auto& object : {LimitLabelGo, TimerGo, MarkerExpiredGo, MarkerSoldGo})
        object->SetActive(false);
}

void ShopPackStandardDialogContainer::ShowSoldState() {
    // The base hides the limit and the ribbon, then the sold marker appears.
    ShopPackDialogContainer::ShowSoldState();
    MarkerSoldGo->SetActive(true);
}

void ShopPackStandardDialogContainer::SetTime(double time) {
    TimerLabel->SetText(TextHelper::ParsTime(time));
}

void ShopPackStandardDialogContainer::SetExpiredState() {
    Ribbon.Hide();
    // The marker takes the place of the countdown, so the two are not shown together.
    TimerGo->SetActive(false);
    MarkerExpiredGo->SetActive(true);
}

void ShopPackStandardDialogContainer::SetLocked(bool locked, const std::string& term) const {
    LockGo->SetActive(locked);
    LockLocalize->SetTerm(term);
    // The lock and the buttons get opposite states from one flag. The term is set even when the
    // pack is unlocked, while its parent lock is hidden.
    BuyButtonGo->SetActive(!locked);
}

void ShopPackGachaDialogContainer::Read(Fields& fields) {
    ShopPackStandardDialogContainer::Read(fields);
    fields.Need("rewardsDescription", MainRewardDescription);
    fields.Need("rewardsScroll", RewardsScroll);
    MultipleBuyButton.Read(fields, "multipleBuyButton");
    fields.Need("amount", Amount);
    fields.Need("multipleAmount", MultipleAmount);
}

}  // namespace game
