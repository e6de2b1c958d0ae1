#include "rules/prices/PriceObserver.h"

#include "design/Factory.h"
#include "rules/resources/StaticResource.h"

namespace game {

void StaticResourcePriceObserver::Attach() {
    _resource = &_price.GetResource(&_player);
    _resource->AmountChanged.Add<&StaticResourcePriceObserver::OnAmountChanged>(this);
}
void StaticResourcePriceObserver::Detach() {
    if (_resource) _resource->AmountChanged.Remove<&StaticResourcePriceObserver::OnAmountChanged>(this);
}

void StaticResourcePriceObserver::OnAmountChanged(IResource&, double old, double value) {
    const bool before = old >= _price.Amount();
    const bool now = value >= _price.Amount();
    if (now && !before) CallCompleted();
    if (!now && before) CallIncompleted();
}

void RegisterPriceObserver(FactoryBuilder& factory) {
    factory.AddVariant<IPriceObserver, FreePriceObserver>("free");
    factory.AddVariant<IPriceObserver, StaticResourcePriceObserver>("static_resource");
}

}  // namespace game
