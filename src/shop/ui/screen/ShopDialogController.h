#pragma once

#include "dialogs/frame/DialogFrame.h"
#include "platform/ui/elements/ScrollList.h"
#include "shop/ui/ShopWidgets.h"
#include "shop/ui/rewards/MoneyPacks.h"

namespace game {

class ShopCategoryController;
class ShopCategoryControllerBase;
class ShopCategoryInboxController;
class ShopCategoryViewDescription;
class ShopCoinController;
class ShopPackController;
class ShopPackDialogController;
class StoreButtonController;
struct RandomNewShopPackViewDescription;

struct ShopDialogContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root, InboxEmptyPanel;
    Handle<ScrollList> ContentScrollRect;
    Handle<SceneObject> ContentViewPort;    ///< parent of the tabs' contents
    Handle<SceneObject> CategoriesContent;  ///< parent of the tab buttons
    std::string ContentTemplate, InboxContentTemplate;
    Handle<Button> CloseButton, CoinButton;
    Handle<game::StoreButtonController> StoreButtonController;  ///< of the scene's HUD
    Handle<ShopCoinController> coinController;
    Handle<LocalizedLabel> MainTitle, Title;
};

/// The dialog "shop"; its argument "category" names a tab or "inbox". All tabs are built with the scene,
/// which also fixes the layout, the marked pack and the free pack until the next one.
class ShopDialogController final : public DialogFrame {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    void OnFrame() override;

    const ShopViewDescription& ViewDescription() const { return *_viewDescription; }
    /// Null while there is no free pack.
    const RandomNewShopPackViewDescription* FreePackViewDescription() const { return _freePack; }
    const MoneyPacks& GetMoneyPacks() const { return _moneyPacks; }
    SceneObject& InboxEmptyPanel() const { return *_container.InboxEmptyPanel; }
    /// The purchase dialog for "small", "standard" or "gacha"; throws for any other key.
    ShopPackDialogController& GetDialogController(std::string_view dialogKey) const;

    /// Null for a pack without a card.
    ShopPackController* GetPackController(std::string_view packId) const;
    bool IsPackExist(std::string_view packId) const { return GetPackController(packId) != nullptr; }
    void OpenShopPackDialog(std::string_view packId) const;

    Selection<ShopCategoryControllerBase*> CategorySelector;

 private:
    using Tab = ShopCategoryControllerBase*;

    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    Button& CloseButton() const override { return *_container.CloseButton; }

    template <class T>
    T& BuildTab(const ShopCategoryViewDescription& category, const std::string& contentTemplate);
    Routine LayOut();
    bool IsPortrait() const;
    ShopCategoryController* FindTab(std::string_view categoryId) const;
    void OnTabSelected(const Selection<Tab>&, const Tab& previous, const Tab& tab);
    void OnCoinClick();
    void UpdateNotifyCount() const;
    void SetSceneShown(bool shown) const;

    ShopDialogContainer _container;
    SceneBackdrop _backdrop;
    const ShopViewDescription* _viewDescription = nullptr;
    const RandomNewShopPackViewDescription* _freePack = nullptr;
    MoneyPacks _moneyPacks;
    std::vector<Handle<ShopCategoryController>> _tabs;
    Handle<ShopCategoryInboxController> _inboxTab;
    bool _isPortrait = false;  // when the cards were laid out
};

}  // namespace game
