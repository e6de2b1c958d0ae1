#pragma once

#include "platform/ui/elements/ScrollList.h"
#include "shop/model/logics/ShopLogicContainers.h"
#include "shop/ui/ShopWidgets.h"

namespace game {

/// A button with a price. Template: "shop/parts/BuyButton".
struct BuyButtonContainer {
    void Read(Fields& fields, const char* key);
    /// An empty path hides the icon.
    void SetPrice(const GameManager& manager, std::string_view icon, std::string_view text) const;

    Handle<platform::Button> Button;
    Handle<Image> PriceIcon;
    Handle<Label> PriceAmount;
};

/// The elements of "shop/dialogs/Pack", and how the pack logics show themselves on them.
struct ShopPackDialogContainer : IShopLogicContainer, IShopPackLimitedContainer {
    void Read(Fields& fields);

    void HideAllLogicsObjects() override { HideLimit(); }
    void ShowLimit(const std::string& text) override;
    void HideLimit() override { LimitLabelGo->SetActive(false); }
    void ShowSoldState() override;

    Handle<LocalizedLabel> NameLocalize;
    Handle<Label> Description;
    RibbonContainer Ribbon;
    BuyButtonContainer BuyButton;
    Handle<SceneObject> Items;  ///< parent of the reward cells
    Handle<SceneObject> LimitLabelGo;
    Handle<Label> LimitLabel;
};

struct ShopPackSmallDialogContainer final : ShopPackDialogContainer {};

struct ShopPackStandardDialogContainer : ShopPackDialogContainer,
                                         IShopPackExpiringContainer,
                                         IShopPackHideContainer {
    void Read(Fields& fields);

    void HideAllLogicsObjects() override;
    void ShowSoldState() override;
    void SetTimerState(bool state) override { TimerGo->SetActive(state); }
    void SetTime(double time) override;
    void SetExpiredState() override;
    void Hide() override {}
    /// The lock takes the place of the buttons.
    void SetLocked(bool locked, const std::string& term) const;

    Handle<platform::Image> Image;
    Handle<SceneObject> MarkerSoldGo, TimerGo, MarkerExpiredGo, BuyButtonGo, LockGo;
    Handle<Label> TimerLabel;
    Handle<LocalizedLabel> LockLocalize;
};

struct ShopPackGachaDialogContainer final : ShopPackStandardDialogContainer {
    void Read(Fields& fields);

    Handle<LocalizedLabel> MainRewardDescription;
    Handle<ScrollList> RewardsScroll;
    BuyButtonContainer MultipleBuyButton;
    Handle<Label> Amount, MultipleAmount;  ///< the number of boxes for each price
};

}  // namespace game
