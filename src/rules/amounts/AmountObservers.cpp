/*
 * Watches an amount for one entity and reports new values through Changed. The factory picks the
 * observer by the amount's type key. Events arrive only between Attach and Detach, while Get also
 * works outside that span.
 */
#include "design/Factory.h"
#include "rules/IAmountObserver.h"
#include "rules/IResource.h"
#include "rules/amounts/GameAmounts.h"

namespace game {
namespace {

class ResourceAmountObserver : public IAmountObserver {
 public:
    // Resolves the resource once, without arguments. The reference cast throws std::bad_cast for
    // an amount of another kind.
    ResourceAmountObserver(const IEntity& entity, const IAmount& amount)
        : _resource(&dynamic_cast<const ResourceAmount&>(amount).GetResource(&entity, nullptr)) {}

    void Attach() override { _resource->AmountChanged.Add<&ResourceAmountObserver::OnAmountChanged>(this); }
    void Detach() override {
        if (_resource) _resource->AmountChanged.Remove<&ResourceAmountObserver::OnAmountChanged>(this);
    }
    double Get() const override { return _resource->Amount(); }

 private:
    void OnAmountChanged(IResource&, double, double value) { Changed.Raise(*this, value); }

    Handle<IResource> _resource;
};

/// A constant never raises.
class SingleAmountObserver : public IAmountObserver {
 public:
    // Generates once, so later reads repeat this number.
    SingleAmountObserver(const IEntity& entity, const IAmount& amount) : _value(amount.Generate(&entity)) {}

    void Attach() override {}
    void Detach() override {}
    double Get() const override { return _value; }

 private:
    double _value;
};

}  // namespace

void RegisterAmountObservers(FactoryBuilder& factory) {
    factory.AddVariant<IAmountObserver, ResourceAmountObserver>("resource");
    factory.AddVariant<IAmountObserver, SingleAmountObserver>("single");
}

}  // namespace game
