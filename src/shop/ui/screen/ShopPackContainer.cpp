/*
 * Binds the elements of a pack card to handles and switches them between the states a pack can
 * show: limited, sold, expired, timed and locked. Read has to run first, because the other methods
 * use the handles without testing them. A derived Read runs the base one and then binds its own
 * extra elements. Each state method touches just the elements it names, so what an earlier call
 * turned on stays on until another call turns it off.
 */
#include "shop/ui/screen/ShopPackContainer.h"

#include "platform/scene/Fields.h"
#include "ui/TextHelper.h"

namespace game {

void ShopPackContainer::Read(Fields& fields) {
    Root = fields.Object();
    fields.Need("button", ButtonControl);
    fields.Need("name", NameLocalize);
    fields.Need("image", Image);
    Ribbon.Read(fields);
    fields.Need("sold", MarkerSoldGo);
    fields.Need("limit", LimitLabelGo);
    fields.Need("limitLabel", LimitLabel);
    fields.Need("price", PriceGo);
    fields.Need("priceLabel", PriceAmountLabel);
    fields.Need("oldPriceLabel", OldPriceAmountLabel);
    fields.Need("profitLabel", PriceProfitLabel);
    fields.Need("priceState", PriceStateControl);
    fields.Need("priceBackground", PriceBackgroundStateControl);
    fields.Need("priceIcon", PriceIconStateControl);
    // Fetched with Get, unlike its neighbours: the price drawing tests this handle before it uses
    // it, so a card can do without the icon.
    fields.Get("oldPriceIcon", OldPriceIconStateControl);
    fields.Need("priceEnable", PriceEnableStateControl);
    fields.Need("profit", ProfitStateControl);
}

// Turns the label's object on as well as setting the text, so it also works after HideLimit.
void ShopPackContainer::ShowLimit(const std::string& text) {
    LimitLabelGo->SetActive(true);
    LimitLabel->SetText(text);
}

void ShopPackContainer::ShowSoldState() {
    HideLimit();
    MarkerSoldGo->SetActive(true);
    // The ribbon is not among the objects that HideAllLogicsObjects turns off, so each final state
    // has to hide it itself.
    Ribbon.Hide();
}

void ShopPackSmallContainer::Read(Fields& fields) {
    ShopPackContainer::Read(fields);
    fields.Need("count", CountGo);
    fields.Need("countLabel", Count);
}

void ShopPackStandardContainer::Read(Fields& fields) {
    ShopPackContainer::Read(fields);
    fields.Need("description", DescriptionLocalize);
    fields.Need("timer", TimerGo);
    fields.Need("timerLabel", TimerLabel);
    fields.Need("expired", MarkerExpiredGo);
    fields.Need("lock", LockGo);
    fields.Need("lockLabel", LockLocalize);
}

void ShopPackStandardContainer::HideAllLogicsObjects() {
    // The price object is left out on purpose of this list's scope: a price hidden by
    // SetLockActive(true) comes back through SetLockActive(false), not from here.
    for (const auto& object : {LimitLabelGo, TimerGo, MarkerExpiredGo, MarkerSoldGo, LockGo})
        object->SetActive(false);
}

void ShopPackStandardContainer::SetTime(double time) { TimerLabel->SetText(TextHelper::ParsTime(time)); }

void ShopPackStandardContainer::SetExpiredState() {
    Ribbon.Hide();
    TimerGo->SetActive(false);
    MarkerExpiredGo->SetActive(true);
}

void ShopPackStandardContainer::SetLockActive(bool value, const std::string& lockLocalizeTerm) {
    LockGo->SetActive(value);
    LockLocalize->SetTerm(lockLocalizeTerm);
    // Lock and price exclude each other: true shows the lock and hides the price, false does the
    // reverse.
    PriceGo->SetActive(!value);
}

}  // namespace game
