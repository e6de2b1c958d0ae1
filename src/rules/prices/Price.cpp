/*
 * Implements prices paid from static resources, together with the impossible and the forwarding
 * kinds, and registers them under their type names. Check compares the balance with the amount,
 * while Pay subtracts without comparing, so a caller that wants no debt has to call Check first.
 * The static resource kinds hold no reservation between the two calls: each call looks the
 * resource up again by its id.
 */
#include "rules/prices/Price.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/IAmount.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/resources/StaticResource.h"

namespace game {
namespace {

// Turns a const entity into a mutable resource, which lets Check and Pay share the lookup. A
// resource of another kind, such as a recovery one, makes it throw std::invalid_argument.
StaticResource& StaticResourceOf(const IEntity* entity, const std::string& id) {
    return PartOf<ResourceCollection>(entity, "resources").Get<StaticResource>(id);
}

// Has no lower bound: taking 100 from a balance of 0 leaves -100.
void Take(StaticResource& resource, double amount) { resource.SetAmount(resource.Amount() - amount); }

/// Its check always fails, and paying it throws.
class ImpossiblePrice : public Price {
 public:
    using Price::Price;
    bool Check(const IEntity*, const IArguments*) const override { return false; }
    void Pay(IEntity*, const IArguments*) const override {
        throw std::logic_error("an impossible price was paid");
    }
};

/// Forwards to an entry of "prices", resolved again after a design data reload.
class ExternalPrice : public Price {
 public:
    explicit ExternalPrice(const NodePtr& node) : Price(node), _price(Raw::GetId(node, "id", "prices")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        // The entry's answer is passed on as it is, with the same entity and arguments.
        return _price.Evaluate(GameContext::Current().Design().Prices,
                               [&](const auto& entry) { return entry.Price().Check(entity, arguments); });
    }
    void Pay(IEntity* entity, const IArguments* arguments) const override {
        // Evaluate puts the place in front of what the entry throws: an impossible price under the
        // id "house" surfaces as a JsonError reading "prices: house: an impossible price was
        // paid".
        _price.Evaluate(GameContext::Current().Design().Prices,
                        [&](const auto& entry) { entry.Price().Pay(entity, arguments); });
    }

 private:
    DescriptionLink<PriceContainer> _price;
};

/// Paid by a vehicle, out of its fuel for example.
class TransportResourcePrice : public StaticResourcePrice {
 public:
    using StaticResourcePrice::StaticResourcePrice;
};

/// The amount is generated again for the payment, so a random one may differ from the one that was checked.
class StaticResourceAmountPrice : public Price {
 public:
    // Not a StaticResourcePrice, because its amount is a rule and not a fixed integer. An observer
    // that casts to StaticResourcePrice therefore cannot take it.
    explicit StaticResourceAmountPrice(const NodePtr& node)
        : Price(node),
          _resourceId(Raw::GetId(node, "resource", ResourceIds)),
          _amount(BuildRule<IAmount>(node, "amount")) {}
    bool Check(const IEntity* entity, const IArguments* arguments) const override {
        StaticResource& resource = StaticResourceOf(entity, _resourceId);
        // An exact balance is enough: a generated 100 passes against 100.
        return _amount->Generate(entity, arguments) <= resource.Amount();
    }
    void Pay(IEntity* entity, const IArguments* arguments) const override {
        StaticResource& resource = StaticResourceOf(entity, _resourceId);
        // The resource has been found by now, so one of the wrong kind throws before an amount is
        // generated.
        Take(resource, _amount->Generate(entity, arguments));
    }
    const IAmount& Amount() const { return *_amount; }

 private:
    std::string _resourceId;
    std::unique_ptr<const IAmount> _amount;
};

}  // namespace

// Without an "amount" key the price is 0, which passes for a balance of 0 or more.
StaticResourcePrice::StaticResourcePrice(const NodePtr& node)
    : Price(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

// Shared by Check, Pay and the price's observer, so that the observer listens to the same resource
// that Check reads.
StaticResource& StaticResourcePrice::GetResource(const IEntity* entity) const {
    return StaticResourceOf(entity, _resourceId);
}

bool StaticResourcePrice::Check(const IEntity* entity, const IArguments*) const {
    return GetResource(entity).Amount() >= _amount;
}

void StaticResourcePrice::Pay(IEntity* entity, const IArguments*) const {
    Take(GetResource(entity), _amount);
}

// These names are the "type" values of the design data. Observers are found by the same names, so
// renaming "free" or "static_resource" here also means renaming it in RegisterPriceObserver.
void RegisterPrice(FactoryBuilder& factory) {
    factory.AddVariant<IPrice, FreePrice>("free");
    factory.AddVariant<IPrice, ImpossiblePrice>("impossible");
    factory.AddVariant<IPrice, ExternalPrice>("external");
    factory.AddVariant<IPrice, StaticResourcePrice>("static_resource");
    factory.AddVariant<IPrice, TransportResourcePrice>("transport_resource");
    factory.AddVariant<IPrice, StaticResourceAmountPrice>("static_resource_amount");
}

}  // namespace game
