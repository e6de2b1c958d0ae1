#include "shop/model/PriceInfo.h"

#include "design/Factory.h"
#include "design/References.h"
#include "rules/prices/Price.h"
#include "shop/model/design/ShopViewTables.h"

namespace game {

std::unique_ptr<IPriceInfo> IPriceInfo::Build(const IPrice& price) {
    return FactoryManager::Factory().Build<IPriceInfo>(price.Type(), price);
}

StaticResourcePriceInfo::StaticResourcePriceInfo(const IPrice& price)
    : _price(dynamic_cast<const StaticResourcePrice&>(price)) {}

std::string StaticResourcePriceInfo::SpriteId() const {
    return References::Instance().ResourceViewDescriptions()[_price.ResourceId()].IconSmall();
}

double StaticResourcePriceInfo::Amount() const { return _price.Amount(); }

void RegisterPriceInfo(FactoryBuilder& factory) {
    factory.AddVariant<IPriceInfo, FreePriceInfo>("free");
    factory.AddVariant<IPriceInfo, StaticResourcePriceInfo>("static_resource");
}

}  // namespace game
