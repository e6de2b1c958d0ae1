#pragma once

#include "design/DescriptionLink.h"
#include "rules/IPrice.h"
#include "rules/Rule.h"

#include <cstdint>
#include <memory>
#include <string>

namespace game {

class StaticResource;

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class Price : public IPrice {
 public:
    explicit Price(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }
    void SetType(std::string type) { _type = std::move(type); }

 private:
    std::string _type;
};

/// An entry of "prices", referenced by "external" prices.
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

// Prices in a static resource of the player or of a vehicle. An unchecked payment can make it negative.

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

}  // namespace game
