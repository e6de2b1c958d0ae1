#include "rules/prices/Price.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/IAmount.h"
#include "rules/IResourceCollection.h"
#include "rules/resources/StaticResource.h"

namespace game {
namespace {

StaticResource& StaticResourceOf(const IEntity* entity, const std::string& id) {
    return PartOf<IResourceCollection>(entity, "resources").Get<StaticResource>(id);
}

void Take(StaticResource& resource, double amount) { resource.SetAmount(resource.Amount() - amount); }

}  // namespace

void ImpossiblePrice::Pay(IEntity*, const IArguments*) const {
    throw std::logic_error("an impossible price was paid");
}

ExternalPrice::ExternalPrice(const NodePtr& node) : Price(node), _price(Raw::GetId(node, "id", "prices")) {}

bool ExternalPrice::Check(const IEntity* entity, const IArguments* arguments) const {
    return _price.Evaluate(GameContext::Current().Design().Prices,
                           [&](const auto& entry) { return entry.Price().Check(entity, arguments); });
}
void ExternalPrice::Pay(IEntity* entity, const IArguments* arguments) const {
    _price.Evaluate(GameContext::Current().Design().Prices,
                    [&](const auto& entry) { entry.Price().Pay(entity, arguments); });
}

StaticResourcePrice::StaticResourcePrice(const NodePtr& node)
    : Price(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

StaticResource& StaticResourcePrice::GetResource(const IEntity* entity) const {
    return StaticResourceOf(entity, _resourceId);
}
bool StaticResourcePrice::Check(const IEntity* entity, const IArguments*) const {
    return GetResource(entity).Amount() >= _amount;
}
void StaticResourcePrice::Pay(IEntity* entity, const IArguments*) const {
    Take(GetResource(entity), _amount);
}

StaticResourceAmountPrice::StaticResourceAmountPrice(const NodePtr& node)
    : Price(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(BuildRule<IAmount>(node, "amount")) {}
StaticResourceAmountPrice::~StaticResourceAmountPrice() = default;

bool StaticResourceAmountPrice::Check(const IEntity* entity, const IArguments* arguments) const {
    StaticResource& resource = StaticResourceOf(entity, _resourceId);
    return _amount->Generate(entity, arguments) <= resource.Amount();
}
void StaticResourceAmountPrice::Pay(IEntity* entity, const IArguments* arguments) const {
    StaticResource& resource = StaticResourceOf(entity, _resourceId);
    Take(resource, _amount->Generate(entity, arguments));
}

void RegisterPrice(FactoryBuilder& factory) {
    factory.AddVariant<IPrice, FreePrice>("free");
    factory.AddVariant<IPrice, ImpossiblePrice>("impossible");
    factory.AddVariant<IPrice, ExternalPrice>("external");
    factory.AddVariant<IPrice, StaticResourcePrice>("static_resource");
    factory.AddVariant<IPrice, TransportResourcePrice>("transport_resource");
    factory.AddVariant<IPrice, StaticResourceAmountPrice>("static_resource_amount");
}

}  // namespace game
