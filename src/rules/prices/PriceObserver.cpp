/*
 * Turns changes of a resource into the Completed and Incompleted events of a price. The factory
 * builds an observer by the type name of the price; Attach then subscribes it, and Detach ends the
 * subscription. Events tell of crossings only, so the state at the start has to be read with
 * Check.
 */
#include "rules/prices/PriceObserver.h"

#include "design/Factory.h"
#include "rules/resources/StaticResource.h"

namespace game {
namespace {

class FreePriceObserver : public PriceObserver<FreePrice> {
 public:
    using PriceObserver::PriceObserver;
    void Attach() override {}
    void Detach() override {}
};

class StaticResourcePriceObserver : public PriceObserver<StaticResourcePrice> {
 public:
    using PriceObserver::PriceObserver;
    void Attach() override {
        _resource = &_price.GetResource(&_player);
        _resource->AmountChanged.Add<&StaticResourcePriceObserver::OnAmountChanged>(this);
    }
    void Detach() override {
        // The test lets Detach pass when there is no resource to unsubscribe from.
        if (_resource) _resource->AmountChanged.Remove<&StaticResourcePriceObserver::OnAmountChanged>(this);
    }

 private:
    // Uses the same >= as the check of the price. For an amount of 100, going from 90 to 100
    // completes it, 100 to 150 raises nothing, and 150 to 99 makes it incomplete.
    void OnAmountChanged(IResource&, double old, double value) {
        const bool before = old >= _price.Amount();
        const bool now = value >= _price.Amount();
        if (now && !before) CallCompleted();
        if (!now && before) CallIncompleted();
    }

    Handle<IResource> _resource;
};

}  // namespace

// Looks only at the registered type names, so a missing observer is reported before one is built.
void CheckObservable(const IPrice& price) {
    if (!FactoryManager::Factory().Contains<IPriceObserver>(price.Type()))
        throw std::invalid_argument("no screen can observe a price of type \"" + price.Type() + "\"");
}

void RegisterPriceObserver(FactoryBuilder& factory) {
    factory.AddVariant<IPriceObserver, FreePriceObserver>("free");
    factory.AddVariant<IPriceObserver, StaticResourcePriceObserver>("static_resource");
}

}  // namespace game
