#include "shop/model/RegisterShopModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "shop/model/ShopInboxDescriptions.h"
#include "shop/model/ShopInboxItem.h"
#include "shop/model/TransactionModels.h"

namespace game {

void RegisterShopModel(FactoryBuilder& factory) {
    factory.AddVariant<IShopInboxItem, ShopInboxStackItem>("stack");
    factory.AddVariant<IShopInboxItem, ShopInboxGachaItem>("gacha");
}

void RegisterShopModel(References& design) {
    design.ShopInboxItemsDescription.BuildWith(CreateView);
    design.TransactionViews.BuildWith(CreateView);
}

}  // namespace game
