#include "rules/amounts/AmountObservers.h"

#include "design/Factory.h"
#include "rules/amounts/GameAmounts.h"

namespace game {

ResourceAmountObserver::ResourceAmountObserver(const IEntity& entity, const IAmount& amount)
    : _resource(&dynamic_cast<const ResourceAmount&>(amount).GetResource(&entity, nullptr)) {}

void ResourceAmountObserver::Attach() {
    _resource->AmountChanged.Add<&ResourceAmountObserver::OnAmountChanged>(this);
}

void ResourceAmountObserver::Detach() {
    if (_resource) _resource->AmountChanged.Remove<&ResourceAmountObserver::OnAmountChanged>(this);
}

SingleAmountObserver::SingleAmountObserver(const IEntity& entity, const IAmount& amount)
    : _value(amount.Generate(&entity)) {}

void RegisterAmountObservers(FactoryBuilder& factory) {
    factory.AddVariant<IAmountObserver, ResourceAmountObserver>("resource");
    factory.AddVariant<IAmountObserver, SingleAmountObserver>("single");
}

}  // namespace game
