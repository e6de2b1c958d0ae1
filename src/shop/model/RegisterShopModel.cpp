#include "shop/model/RegisterShopModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "shop/model/PriceInfo.h"
#include "shop/model/ShopInboxDescriptions.h"
#include "shop/model/ShopInboxItem.h"
#include "shop/model/TransactionModels.h"
#include "shop/model/design/ShopView.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/model/design/ShopViewTables.h"
#include "shop/model/logics/ShopPackLogic.h"

namespace game {

void RegisterShopModel(FactoryBuilder& factory) {
    factory.AddVariant<IShopInboxItem, ShopInboxStackItem>("stack");
    factory.AddVariant<IShopInboxItem, ShopInboxGachaItem>("gacha");

    factory.AddVariant<ShopPackViewDescription, ShopPackStandardViewDescription>("standard");
    factory.AddVariant<ShopPackViewDescription, ShopPackSmallViewDescription>("small");
    factory.AddVariant<ShopPackViewDescription, ShopPackTimeBoostViewDescription>("time_boost");
    factory.AddVariant<ShopPackViewDescription, ShopPackEmptyViewDescription>("empty");
    factory.AddVariant<ShopSectionViewDescription, ShopPacksSectionViewDescription>("packs");
    factory.AddVariant<ShopSectionViewDescription, ShopTimeBoostSectionViewDescription>("time_boost");

    factory.AddVariant<PaymentDescription, ActionPaymentDescription>("action");
    factory.AddVariant<PaymentDescription, TransactionPaymentDescription>("transaction");
    factory.AddVariant<PaymentDescription, MultipleActionsPaymentDescription>("multiple_action");
    factory.AddVariant<PaymentDescription, MultipleTransactionsPaymentDescription>("multiple_transaction");

    factory.AddVariant<IPriceInfo, FreePriceInfo>("free");
    factory.AddVariant<IPriceInfo, StaticResourcePriceInfo>("static_resource");
    RegisterShopPackLogics(factory);
}

void RegisterShopModel(References& design) {
    design.ShopGachasDescriptions.BuildWith(CreateDescriptions);
    design.ShopInboxItemsDescription.BuildWith(CreateView);
    design.TransactionViews.BuildWith(CreateView);
    design.ShopViews.BuildWith(CreateDescriptions);
    design.SaleViews.BuildWith(CreateView);
    design.ResourceViewDescriptions.BuildWith(CreateDescriptions);
    design.ShopGachasViewDescriptions.BuildWith(CreateDescriptions);
    design.ShopInboxItemsViewDescriptions.BuildWith(CreateDescriptions);
}

}  // namespace game
