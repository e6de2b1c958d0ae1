/*
 * Makes the shop's interface known to the two registries that create things by type or key. One
 * overload adds the component classes of the shop screen, its dialogs, the inbox and the store.
 * The other adds the builders that fill the sections of a tab, then hands the factory on for the
 * reward infos.
 */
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
    // The shop screen with its tabs, sections and pack cards.
    types.Add<ShopDialogController, ShopCategoryController, ShopCategoryInboxController, ShopCoinController,
              ShopPoolItemController, ShopSectionController, ShopTimeBoostSectionController,
              ShopPackEmptyController, ShopPackSmallController, ShopPackStandardController>();

    // The dialogs that open over a pack, the purchase notices and the sale.
    types.Add<ShopPackDialogItemController, ShopPackSmallDialogController, ShopPackStandardDialogController,
              ShopPackGachaDialogController, ShopPackCoinDialogController, ShopResultDialogController,
              PurchaseMoneyCompleteDialog, PurchasePuckCompleteDialog, SaleDialogController,
              SaleItemController>();

    // The inbox rows, and the box with its dialog.
    types.Add<InboxController, InboxGachaItemController, InboxStackableItemController,
              MessageInboxItemController, ShopGachaBoxController, ShopGachaDialogController>();

    // The store dialog with its tabs, items and info panels.
    types.Add<StoreDialog, StoreTabsController, StoreCathegoryController, ShopItemController,
              AmountItemController, BonusPackItemController, LimitedBonusPackItemController,
              StarterPackItemController, PacksInfoController, MoneyInfoController, BoostsInfoController,
              StorePackItemController>();
}

void RegisterShopUi(FactoryBuilder& factory) {
    // The key is the type of a section in the design data: a "packs" row gets the standard builder
    // and a "time_boost" row its own. A new type of row needs a builder under its key here.
    factory.AddVariant<ShopSectionBuilder, ShopSectionStandardBuilder>("packs");
    factory.AddVariant<ShopSectionBuilder, ShopTimeBoostSectionBuilder>("time_boost");
    RegisterRewardInfos(factory);
}

}  // namespace game
