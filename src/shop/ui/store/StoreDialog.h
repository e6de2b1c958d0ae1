#pragma once

#include "dialogs/frame/DialogFrame.h"
#include "shop/ui/ShopWidgets.h"

#include <array>

namespace game {

class ShopView;
class InboxController;
class IVisible;
class LineAnimation;
class ShopCoinController;
class StoreCathegoryController;
class StoreTabsController;

struct StoreDialogContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<Button> CloseButton;
    Handle<ShopCoinController> MoneyAmount;
    Handle<StoreTabsController> StoreCathegoriesController;
    Handle<StoreCathegoryController> PacksController, MoneyController, BoostsController;
    Handle<game::InboxController> InboxController;
};

struct StoreTabsContainer {
    Handle<LineAnimation> LightedAnimation;  ///< on the highlight, a sibling of the buttons
    Handle<Image> ArrowImage;
    Handle<Button> PacksButton, MoneyButton, BoostsButton, InboxButton;
    BadgeContainer InboxCount;
};

/// The tab bar of the store, with a highlight that slides to the chosen tab.
class StoreTabsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, const StoreDialogContainer& store);

    /// "pack", "money", "boost" or "inbox", without animation. Any other key keeps the current tab,
    /// or shows "pack" when there is none yet.
    void ChangeTab(std::string_view key);
    void ChangeItemsCount(size_t count) { Container.InboxCount.SetCount(count); }

    StoreTabsContainer Container;

 private:
    struct Tab {
        std::string_view key;
        Button* button;
        IVisible* panel;
    };

    void ShowTab(const Tab& tab, bool immediately);
    template <size_t Index>
    void OnClick();

    GameManager* _manager = nullptr;
    Handle<SceneObject> _moneyGo;
    std::array<Tab, 4> _tabs{};
    IVisible* _current = nullptr;
};

/// The dialog "store": the offers of "sales_view" in three tabs, and the inbox. Its argument "tab_key" is
/// remembered for the next opening.
class StoreDialog final : public DialogFrame {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Dispose() override;

    /// Orders offers by "order_id": -1, 0 or 1.
    static int OnComparison(const ShopView& a, const ShopView& b);

    StoreDialogContainer Container;

 private:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    Button& CloseButton() const override { return *Container.CloseButton; }

    std::string _tabKey = "pack";
};

}  // namespace game
