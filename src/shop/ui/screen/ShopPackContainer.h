/*
 * Holds the handles of a pack card and implements the interfaces through which the pack logics
 * change it, so that logics need not know the card's class. The base covers the parts common to
 * cards with a price, along with the limit and sold states. The small card adds a count, while the
 * standard card adds a timer, expiry, hiding and a lock. Controllers write names and prices
 * straight into the handles.
 */
#pragma once

#include "shop/model/logics/ShopLogicContainers.h"
#include "shop/ui/ShopWidgets.h"

namespace game {

/// The elements of "shop/cards/Card", and how the pack logics show themselves on them.
struct ShopPackContainer : IShopLogicContainer, IShopPackLimitedContainer {
    // Call it on the concrete card type, since this one binds the common elements alone.
    void Read(Fields& fields);

    // The small card inherits this empty body, so there the call leaves the limit label and the
    // sold marker as they are.
    void HideAllLogicsObjects() override {}
    void ShowLimit(const std::string& text) override;
    void HideLimit() override { LimitLabelGo->SetActive(false); }
    void ShowSoldState() override;

    Handle<SceneObject> Root;
    Handle<Button> ButtonControl;
    Handle<LocalizedLabel> NameLocalize;
    // The type is qualified because the member bears the same name.
    Handle<platform::Image> Image;
    RibbonContainer Ribbon;
    Handle<SceneObject> MarkerSoldGo, LimitLabelGo;
    Handle<Label> LimitLabel;

    Handle<SceneObject> PriceGo;
    Handle<Label> PriceAmountLabel, OldPriceAmountLabel, PriceProfitLabel;
    // The controller passes a bool as the state: a price multiplier of 0 gives true, state 1, and
    // one of 1.5 gives false, state 0.
    Handle<GraphicStateControl> PriceStateControl, PriceBackgroundStateControl;   ///< 0 discounted, 1 regular
    Handle<GraphicStateControl> PriceIconStateControl, OldPriceIconStateControl;  ///< 0 with icon, 1 without
    Handle<GraphicStateControl> PriceEnableStateControl;                          ///< 0 available, 1 greyed
    Handle<GraphicStateControl> ProfitStateControl;                               ///< 0 hidden, 1 shown
};

struct ShopPackSmallContainer final : ShopPackContainer {
    void Read(Fields& fields);

    Handle<SceneObject> CountGo;
    Handle<Label> Count;
};

struct ShopPackStandardContainer final : ShopPackContainer,
                                         IShopPackExpiringContainer,
                                         IShopPackHideContainer,
                                         IShopPackCooldownResourceContainer {
    void Read(Fields& fields);

    void HideAllLogicsObjects() override;
    // Switches the timer's visibility only; its text comes from SetTime.
    void SetTimerState(bool state) override { TimerGo->SetActive(state); }
    void SetTime(double time) override;
    void SetExpiredState() override;
    // Turns off the whole card, not just one marker, and nothing in this type turns it on again.
    void Hide() override { Root->SetActive(false); }
    void SetLockActive(bool value, const std::string& lockLocalizeTerm) override;

    Handle<LocalizedLabel> DescriptionLocalize, LockLocalize;
    Handle<SceneObject> TimerGo, MarkerExpiredGo, LockGo;
    Handle<Label> TimerLabel;
};

}  // namespace game
