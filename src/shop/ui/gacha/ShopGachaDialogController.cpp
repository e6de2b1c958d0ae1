/*
 * Runs the dialog that opens gacha boxes from the inbox. Showing it looks up the gacha's design
 * data, draws the possible prizes, places a box on the stage and switches the scene off; hiding
 * removes the box and brings the scene back. A tap awards both rewards, fills the reward cells and
 * starts the box, whose events later reveal the cells and enable the button again. Handlers on the
 * buttons last as long as the dialog, while those on the inbox and the box are dropped at each
 * hide.
 */
#include "shop/ui/gacha/ShopGachaDialogController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "design/References.h"
#include "dialogs/common/Repeater.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "shop/model/design/ShopViewTables.h"
#include "shop/ui/gacha/ShopGachaBoxController.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {

namespace {

/// Fisher-Yates.
void Shuffle(auto& list) {
    Random random;
    // n counts the unsettled entries at the front, and each round settles slot n - 1. With three
    // entries, n = 3 settles slot 2, n = 2 settles slot 1, and the entry left over has slot 0.
    // Lists of zero or one entry stay as they are.
    for (int n = static_cast<int>(list.size()); n > 1; --n) std::swap(list[random.Int(0, n)], list[n - 1]);
}

}  // namespace

void ShopGachaDialogContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("buyButton", BuyButton);
    fields.Need("buyButtonState", BuyButtonStateControl);
    fields.Need("openButton", OpenButton);
    fields.Need("closeButton", CloseButton);
    fields.Need("items", ItemsScroll);
    fields.Need("box", BoxPlacer);
    fields.Need("rewards", RewardsGroup);
    fields.Need("rewardsAnimation", RewardsAnimation);
    fields.Need("rewardsDescription", RewardsDescription);
    fields.Need("title", GachaTitle);
    fields.Need("name", GachaLocilizeName);
    fields.Need("amount", GachasAmount);
}

void ShopGachaDialogController::Read(Fields& fields) {
    _container.Read(fields);
    _backdrop.Read(fields);
}

void ShopGachaDialogController::OnInit() {
    SetDialogId("gacha");
    _items = ViewsBelow<ShopPackDialogItemController>(*_container.ItemsScroll->Object());
    _rewardItems = ViewsBelow<ShopPackDialogItemController>(*_container.RewardsGroup->Object());
    _whileAlive.Add<&ShopGachaDialogController::OpenGacha>(_container.OpenButton->Clicked, this);
    _whileAlive.Add<&ShopGachaDialogController::OpenBuyDialog>(_container.BuyButton->Clicked, this);
    _whileAlive.Add<&ShopGachaDialogController::ReturnToShop>(_container.CloseButton->Clicked, this);
}

void ShopGachaDialogController::Dispose() {
    DialogController::Dispose();
    _whileAlive.Clear();
    ReleaseBox();
}

void ShopGachaDialogController::OnShow() {
    const auto gachaId = GetParam<std::string>("gacha_id", "");
    _gacha = &Manager().References().ShopGachasDescriptions()[gachaId];
    _gachaView = &Manager().References().ShopGachasViewDescriptions()[gachaId];
    _inboxItem = GetParam<IShopInboxItem*>("inbox_item", nullptr);
    // Kept apart from the item, because the handle is empty after the last box and OnItemAdded
    // still has to recognise a new item of the same kind.
    _inboxItemId = _inboxItem->Description().Id();
    // Set before DrawMainRewards, which hands the tooltip to the cells.
    _tooltip = TooltipOf(Dialogs().SceneController());
    _shop = dynamic_cast<ShopDialogController*>(Dialogs().FindDialog("shop"));
    _container.GachaTitle->SetTerm(_gachaView->Title());
    _container.GachaLocilizeName->SetTerm(_gachaView->Name());

    ShopInbox& inbox = Manager().Player()->ShopInbox();
    _whileShown.Add<&ShopGachaDialogController::OnItemAdded>(inbox.ItemAdded, this);
    _whileShown.Add<&ShopGachaDialogController::DrawCount>(inbox.Changed, this);
    _container.RewardsGroup->SetAlpha(0);
    DrawMainRewards();
    DrawCount();

    _box = &MakeChild<ShopGachaBoxController>(_gachaView->Template(), *_container.BoxPlacer->Stage());
    _box->Init(Manager());
    _whileShown.Add<&ShopGachaDialogController::OnBoxOpened>(_box->OnBoxOpened, this);
    _whileShown.Add<&ShopGachaDialogController::EnableOpening>(_box->OnBoxAnimationCompleted, this);
    EnableOpening();
    // True becomes state 1, greyed: there is no shop dialog to open the purchase from, or it lacks
    // the pack.
    _container.BuyButtonStateControl->SetState(!_shop ||
                                               !_shop->IsPackExist(_gachaView->BuyDialogShopPackId()));
    SetSceneShown(false);
}

void ShopGachaDialogController::OnHide() {
    PlayClickSound(Manager());
    _container.ItemsScroll->SetNormalizedPosition({0, 1});
    _container.RewardsAnimation->Stop();
    for (const auto& cell : _rewardItems) cell->TurnOff();
    if (_tooltip) _tooltip->Hide();
    ReleaseBox();
    SetSceneShown(true);
}

void ShopGachaDialogController::ReleaseBox() {
    // The subscriptions go first, so that nothing the box raises while it is taken down reaches
    // the dialog. They are cleared even when there is no box, as the inbox handlers are among
    // them.
    _whileShown.Clear();
    if (!_box) return;
    _box->Dispose();
    _box->Object()->Destroy();
}

void ShopGachaDialogController::SetSceneShown(bool shown) const {
    _backdrop.SetEnabled(shown);
    Dialogs().SceneController()->UiController()->EnableUi(shown);
    _container.Root->SetActive(!shown);
}

void ShopGachaDialogController::DrawMainRewards() {
    _container.RewardsDescription->SetTerm(_gachaView->RewardsDescription());
    // The view may name a reward just for display; without one the grid shows the real main
    // reward. OpenGacha awards the real one either way.
    const IReward& preview = _gachaView->ViewReward() ? *_gachaView->ViewReward() : _gacha->MainReward();
    ShopPackDialogItemController::FillGrid(_items, Manager(), IRewardInfo::Of(preview), _tooltip.Get(),
                                           _gachaView->FramedItemsIds());
}

void ShopGachaDialogController::DrawCount() {
    _container.GachasAmount->SetText(FillText("({0})", _inboxItem ? _inboxItem->Count() : 0));
}

void ShopGachaDialogController::OpenGacha() {
    if (!_inboxItem || !_inboxItem->Check()) return;
    _container.RewardsAnimation->Stop();
    _container.RewardsGroup->SetAlpha(0);
    // Off so that a second tap can't award again while the box is moving. EnableOpening turns it
    // on after the animation if boxes are left.
    _container.OpenButton->SetInteractable(false);
    Player& player = *Manager().Player();
    const auto main = _gacha->MainReward().Award(&player);
    const auto other = _gacha->OtherReward().Award(&player);
    // Whatever goes wrong on the screen, the box has to be used up.
    Guarded("showing the prizes of a box", [&] {
        ShowReceived(*main, *other);
        _box->OpenBox();
    });
    // The handle may be empty after this; DrawCount then shows (0).
    _inboxItem->Take(&player);
    DrawCount();
}

void ShopGachaDialogController::ShowReceived(const IRewardResult& main, const IRewardResult& other) {
    std::vector<std::pair<SingleRewardResultInfo, RewardType>> received;
    for (const auto& entry : IRewardResultInfo::Of(main)) received.emplace_back(entry, RewardType::Main);
    for (const auto& entry : IRewardResultInfo::Of(other)) received.emplace_back(entry, RewardType::Other);
    Shuffle(received);
    for (size_t i = 0; i < _rewardItems.size(); ++i) {
        ShopPackDialogItemController& cell = *_rewardItems[i];
        cell.TurnOff();
        // With 3 prizes and 8 cells, cells 0 to 2 are filled and the other 5 hidden. Prizes beyond
        // the number of cells are awarded but not drawn.
        cell.Object()->SetActive(i < received.size());
        if (i >= received.size()) continue;
        const auto& [entry, type] = received[i];
        cell.Init(Manager(), entry, _tooltip.Get());
        // The frame marks main prizes: one from the other reward stays unframed even if its id is
        // in the list.
        cell.SetFramed(type == RewardType::Main &&
                       std::ranges::count(_gachaView->FramedItemsIds(), entry.Id));
    }
}

void ShopGachaDialogController::OnBoxOpened() { _container.RewardsAnimation->Play("gachaReward_up"); }

void ShopGachaDialogController::EnableOpening() {
    _container.OpenButton->SetInteractable(_inboxItem && _inboxItem->Count() > 0);
}

void ShopGachaDialogController::OnItemAdded(ShopInbox&, IShopInboxItem& item) {
    // While the dialog still holds an item, added ones are ignored. Once the last box is gone, a
    // new item with the same id, such as one just bought, takes its place and the dialog can go
    // on.
    if (_inboxItem || item.Description().Id() != _inboxItemId) return;
    _inboxItem = &item;
    EnableOpening();
}

void ShopGachaDialogController::OpenBuyDialog() {
    if (_shop) _shop->OpenShopPackDialog(_gachaView->BuyDialogShopPackId());
}

void ShopGachaDialogController::ReturnToShop() {
    Manager().ModelView.DialogsModel.Selection.SetItem(DialogParams{"shop", {{"category", "inbox"}}});
}

}  // namespace game
