/*
 * Wraps a price in an object that gives the shop its icon and number. Build picks the wrapper by
 * the type key of the price, so the keys registered here must match those of the prices.
 */
#include "shop/model/PriceInfo.h"

#include "design/Factory.h"
#include "design/References.h"
#include "rules/prices/Price.h"
#include "shop/model/design/ShopViewTables.h"

namespace game {
namespace {

class FreePriceInfo final : public IPriceInfo {
 public:
    explicit FreePriceInfo(const IPrice&) {}
    std::string SpriteId() const override { return ""; }
    double Amount() const override { return 0; }
};

class StaticResourcePriceInfo final : public IPriceInfo {
 public:
    // Throws std::bad_cast for another class of price. Only a reference is kept, so the price must
    // outlive this object.
    explicit StaticResourcePriceInfo(const IPrice& price)
        : _price(dynamic_cast<const StaticResourcePrice&>(price)) {}
    std::string SpriteId() const override {
        return References::Instance().ResourceViewDescriptions()[_price.ResourceId()].IconSmall();
    }
    // Read from the price on each call, not copied at construction.
    double Amount() const override { return _price.Amount(); }

 private:
    const StaticResourcePrice& _price;
};

}  // namespace

std::unique_ptr<IPriceInfo> IPriceInfo::Build(const IPrice& price) {
    return FactoryManager::Factory().Build<IPriceInfo>(price.Type(), price);
}

void RegisterPriceInfo(FactoryBuilder& factory) {
    factory.AddVariant<IPriceInfo, FreePriceInfo>("free");
    factory.AddVariant<IPriceInfo, StaticResourcePriceInfo>("static_resource");
}

}  // namespace game
