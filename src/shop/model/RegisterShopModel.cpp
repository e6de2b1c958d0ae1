/*
 * Connects the shop to the two registries that design loading uses, through two overloads told
 * apart by their argument. One adds type keys to the factory builder, the other gives each shop
 * section of the references the function that builds it.
 */
#include "shop/model/RegisterShopModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/inbox/ShopInboxItem.h"
#include "shop/model/PriceInfo.h"
#include "shop/model/TransactionModels.h"
#include "shop/model/design/ShopView.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/model/design/ShopViewTables.h"
#include "shop/model/logics/ShopPackLogic.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterShopPackViewDescription(FactoryBuilder& factory);
void RegisterShopViewDescription(FactoryBuilder& factory);
void RegisterPaymentDescription(FactoryBuilder& factory);
void RegisterPriceInfo(FactoryBuilder& factory);

void RegisterShopModel(FactoryBuilder& factory) {
    RegisterShopPackLogics(factory);

    // Declaring a function above is not enough. One that is not called here still links, but its
    // type keys stay unknown to this builder.
    RegisterShopPackViewDescription(factory);
    RegisterShopViewDescription(factory);
    RegisterPaymentDescription(factory);
    RegisterPriceInfo(factory);
}

// A new shop section needs its own line here to be given a builder.
void RegisterShopModel(References& design) {
    design.ShopGachasDescriptions.BuildWith(CreateDescriptions);
    design.TransactionViews.BuildWith(CreateView);
    design.ShopViews.BuildWith(CreateDescriptions);
    design.SaleViews.BuildWith(CreateView);
    design.ResourceViewDescriptions.BuildWith(CreateDescriptions);
    design.ShopGachasViewDescriptions.BuildWith(CreateDescriptions);
    design.ShopInboxItemsViewDescriptions.BuildWith(CreateDescriptions);
}

}  // namespace game
