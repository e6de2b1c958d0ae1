#include "shop/ui/RegisterShopUi.h"

#include "design/Factory.h"
#include "platform/scene/Template.h"
#include "shop/ui/gacha/ShopGachaBoxController.h"
#include "shop/ui/gacha/ShopGachaDialogController.h"
#include "shop/ui/inbox/InboxItemController.h"
#include "shop/ui/inbox/ShopCategoryInboxController.h"
#include "shop/ui/purchase/ShopNotices.h"
#include "shop/ui/purchase/ShopPackDialogController.h"
#include "shop/ui/sale/SaleDialogController.h"
#include "shop/ui/sale/SaleItemController.h"
#include "shop/ui/screen/ShopCoinController.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "shop/ui/screen/ShopPackController.h"
#include "shop/ui/store/ShopItemController.h"
#include "shop/ui/store/StoreCathegoryController.h"
#include "shop/ui/store/StoreDialog.h"
#include "shop/ui/store/StoreInfoControllers.h"

namespace game {

void RegisterShopUi(ComponentTypes& types) {
    types.Add<ShopDialogController>("ShopDialogController");
    types.Add<ShopCategoryController>("ShopCategoryController");
    types.Add<ShopCategoryInboxController>("ShopCategoryInboxController");
    types.Add<ShopCoinController>("ShopCoinController");
    types.Add<ShopPoolItemController>("ShopPoolItemController");
    types.Add<ShopSectionController>("ShopSectionController");
    types.Add<ShopTimeBoostSectionController>("ShopTimeBoostSectionController");
    types.Add<ShopPackEmptyController>("ShopPackEmptyController");
    types.Add<ShopPackSmallController>("ShopPackSmallController");
    types.Add<ShopPackStandardController>("ShopPackStandardController");

    types.Add<ShopPackDialogItemController>("ShopPackDialogItemController");
    types.Add<ShopPackSmallDialogController>("ShopPackSmallDialogController");
    types.Add<ShopPackStandardDialogController>("ShopPackStandardDialogController");
    types.Add<ShopPackGachaDialogController>("ShopPackGachaDialogController");
    types.Add<ShopPackCoinDialogController>("ShopPackCoinDialogController");
    types.Add<ShopResultDialogController>("ShopResultDialogController");
    types.Add<PurchaseMoneyCompleteDialog>("PurchaseMoneyCompleteDialog");
    types.Add<PurchasePuckCompleteDialog>("PurchasePuckCompleteDialog");
    types.Add<SaleDialogController>("SaleDialogController");
    types.Add<SaleItemController>("SaleItemController");

    types.Add<InboxController>("InboxController");
    types.Add<InboxGachaItemController>("InboxGachaItemController");
    types.Add<InboxStackableItemController>("InboxStackableItemController");
    types.Add<MessageInboxItemController>("MessageInboxItemController");
    types.Add<ShopGachaBoxController>("ShopGachaBoxController");
    types.Add<ShopGachaDialogController>("ShopGachaDialogController");

    types.Add<StoreDialog>("StoreDialog");
    types.Add<StoreTabsController>("StoreTabsController");
    types.Add<StoreCathegoryController>("StoreCathegoryController");
    types.Add<ShopItemController>("ShopItemController");
    types.Add<AmountItemController>("AmountItemController");
    types.Add<BonusPackItemController>("BonusPackItemController");
    types.Add<LimitedBonusPackItemController>("LimitedBonusPackItemController");
    types.Add<StarterPackItemController>("StarterPackItemController");
    types.Add<PacksInfoController>("PacksInfoController");
    types.Add<MoneyInfoController>("MoneyInfoController");
    types.Add<BoostsInfoController>("BoostsInfoController");
    types.Add<StorePackItemController>("StorePackItemController");
}

void RegisterShopUi(FactoryBuilder& factory) {
    factory.AddVariant<ShopSectionBuilder, ShopSectionStandardBuilder>("packs");
    factory.AddVariant<ShopSectionBuilder, ShopTimeBoostSectionBuilder>("time_boost");
    RegisterRewardInfos(factory);
}

}  // namespace game
