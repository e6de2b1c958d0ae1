#pragma once

#include "app/dialogs/DialogController.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/ModelPreview.h"
#include "platform/ui/elements/ScrollList.h"
#include "shop/ui/rewards/ShopPackDialogItemController.h"

namespace game {

class IRewardResult;
class IShopInboxItem;
class ShopDialogController;
class ShopGachaBoxController;
class ShopGachaDescription;
class ShopGachaViewDescription;
class ShopInbox;

struct ShopGachaDialogContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<Button> BuyButton, OpenButton, CloseButton;
    Handle<GraphicStateControl> BuyButtonStateControl;  ///< 0 normal, 1 greyed
    Handle<ScrollList> ItemsScroll;                     ///< holds the cells of the possible prizes
    Handle<ModelPreview> BoxPlacer;
    Handle<Group> RewardsGroup;  ///< holds the cells of what was received
    Handle<ClipPlayer> RewardsAnimation;
    Handle<LocalizedLabel> RewardsDescription, GachaTitle, GachaLocilizeName;
    Handle<Label> GachasAmount;
};

/// The dialog "gacha": opens the boxes of an inbox item one by one. Its arguments are "gacha_id" and
/// "inbox_item" (IShopInboxItem*). The prizes are awarded at the tap; the animation only reveals them.
class ShopGachaDialogController final : public DialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

 private:
    enum class RewardType { Main, Other };

    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    void OnNativeReturn() override { ReturnToShop(); }

    void SetSceneShown(bool shown) const;
    void DrawMainRewards();
    void DrawCount();
    void OpenGacha();
    void ShowReceived(const IRewardResult& main, const IRewardResult& other);
    void OnBoxOpened();
    void EnableOpening();
    void OnItemAdded(ShopInbox&, IShopInboxItem& item);
    void OpenBuyDialog();
    void ReturnToShop();
    void ReleaseBox();

    ShopGachaDialogContainer _container;
    SceneBackdrop _backdrop;
    Handle<ShopDialogController> _shop;
    ShopPackDialogItemController::Cells _items, _rewardItems;
    Handle<TooltipController> _tooltip;

    const ShopGachaDescription* _gacha = nullptr;
    const ShopGachaViewDescription* _gachaView = nullptr;
    Handle<IShopInboxItem> _inboxItem;  // gone once the last box is taken
    std::string _inboxItemId;
    Handle<ShopGachaBoxController> _box;
    Subscriptions _whileAlive, _whileShown;
};

}  // namespace game
