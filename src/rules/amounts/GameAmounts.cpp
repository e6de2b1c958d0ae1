#include "rules/amounts/GameAmounts.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IResourceCollection.h"

#include <cmath>

namespace game {

ResourceAmount::ResourceAmount(const NodePtr& node)
    : Amount(node), _resource(Raw::GetId(node, "resource", ResourceIds)) {}

IResource& ResourceAmount::GetResource(const IEntity* entity, const IArguments*) const {
    return PartOf<IResourceCollection>(entity, "resources")[_resource];
}

double ResourceAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    return GetResource(entity, arguments).Amount();
}

ArgumentAmount::ArgumentAmount(const NodePtr& node)
    : Amount(node), _argument(Raw::GetString(node, "argument", "")) {}

double ArgumentAmount::Generate(const IEntity*, const IArguments* arguments) const {
    return Given(arguments, _argument).GetDouble(_argument);
}

double TsNowAmount::Generate(const IEntity*, const IArguments*) const {
    return GameContext::Current().TsNow().Now();
}

WorkbenchSkipPriceAmount::WorkbenchSkipPriceAmount(const NodePtr& node)
    : Amount(node),
      _secondsArgument(Raw::GetString(node, "seconds_argument", "")),
      _period(AboveZero("period", Raw::GetInt(node, "period", 0))) {}

double WorkbenchSkipPriceAmount::Generate(const IEntity*, const IArguments* arguments) const {
    const double seconds = Given(arguments, _secondsArgument).GetDouble(_secondsArgument);
    return TruncateToInt(std::ceil(seconds / _period));
}

void RegisterGameAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, ResourceAmount>("resource");
    factory.AddVariant<IAmount, ArgumentAmount>("argument");
    factory.AddVariant<IAmount, TsNowAmount>("ts_now");
    factory.AddVariant<IAmount, WorkbenchSkipPriceAmount>("workbench_skip_price");
}

}  // namespace game
