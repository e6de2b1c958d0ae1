#pragma once

#include "design/DescriptionLink.h"
#include "rules/IPrice.h"
#include "rules/Rule.h"

#include <cstdint>
#include <memory>
#include <string>

namespace game {

class IAmount;
class StaticResource;

/// Base of every kind. A kind reads its keys in its constructor and never changes afterwards.
class Price : public IPrice {
 public:
    explicit Price(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// A price that the design data names, so that many others can refer to it.
class PriceContainer : public Description {
 public:
    PriceContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _price(BuildTypedDescription<IPrice>(node)) {}
    const IPrice& Price() const { return *_price; }

 private:
    std::unique_ptr<const IPrice> _price;
};

class FreePrice : public Price {
 public:
    using Price::Price;
    bool Check(const IEntity*, const IArguments*) const override { return true; }
    void Pay(IEntity*, const IArguments*) const override {}
};

/// Its check always fails, and paying it throws.
class ImpossiblePrice : public Price {
 public:
    using Price::Price;
    bool Check(const IEntity*, const IArguments*) const override { return false; }
    void Pay(IEntity* entity, const IArguments* arguments) const override;
};

/// A named price of the design data as it is now: a reload may have replaced it.
class ExternalPrice : public Price {
 public:
    explicit ExternalPrice(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    void Pay(IEntity* entity, const IArguments* arguments) const override;

 private:
    const IPrice& Named() const;

    DescriptionLink<PriceContainer> _price;
};

// Prices in a static resource of the player or of a vehicle. Paid without cover, it goes below 0.

class StaticResourcePrice : public Price {
 public:
    explicit StaticResourcePrice(const NodePtr& node);
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    void Pay(IEntity* entity, const IArguments* arguments) const override;
    const std::string& ResourceId() const { return _resourceId; }
    int32_t Amount() const { return _amount; }
    StaticResource& GetResource(const IEntity* entity) const;

 private:
    std::string _resourceId;
    int32_t _amount;
};

/// Paid by a vehicle, out of its fuel for example.
class TransportResourcePrice : public StaticResourcePrice {
 public:
    using StaticResourcePrice::StaticResourcePrice;
};

/// The amount is generated again for the payment, so a random one may differ from the one that was checked.
class StaticResourceAmountPrice : public Price {
 public:
    explicit StaticResourceAmountPrice(const NodePtr& node);
    ~StaticResourceAmountPrice() override;
    bool Check(const IEntity* entity, const IArguments* arguments) const override;
    void Pay(IEntity* entity, const IArguments* arguments) const override;
    const IAmount& Amount() const { return *_amount; }

 private:
    std::string _resourceId;
    std::unique_ptr<const IAmount> _amount;
};

}  // namespace game
