/*
 * Reads numbers from the running game: a resource of the entity, a named argument, the current
 * time, or a price derived from an argument. The amounts keep only settings from their node and
 * fetch the value on each Generate, so results follow the game state. GetResource also hands out
 * the resource itself, which an observer needs to subscribe to changes.
 */
#include "rules/amounts/GameAmounts.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/resources/ResourceCollection.h"

#include <cmath>

namespace game {
namespace {

class ArgumentAmount : public Amount {
 public:
    explicit ArgumentAmount(const NodePtr& node)
        : Amount(node), _argument(Raw::GetString(node, "argument", "")) {}
    double Generate(const IEntity*, const IArguments* arguments) const override {
        // A name that is absent from the arguments gives 0, while null arguments throw
        // std::invalid_argument.
        return Given(arguments, _argument).GetDouble(_argument);
    }

 private:
    std::string _argument;
};

class TsNowAmount : public Amount {
 public:
    using Amount::Amount;
    double Generate(const IEntity*, const IArguments*) const override {
        return GameContext::Current().TsNow().Now();
    }
};

/// The price of skipping a timer: its seconds divided by the period, rounded up.
class WorkbenchSkipPriceAmount : public Amount {
 public:
    // A missing period defaults to 0 and is refused here, so Generate cannot divide by zero.
    explicit WorkbenchSkipPriceAmount(const NodePtr& node)
        : Amount(node),
          _secondsArgument(Raw::GetString(node, "seconds_argument", "")),
          _period(AboveZero("period", Raw::GetInt(node, "period", 0))) {}
    double Generate(const IEntity*, const IArguments* arguments) const override {
        const double seconds = Given(arguments, _secondsArgument).GetDouble(_secondsArgument);
        // The division is done in double and keeps its fraction: 61 / 60 is about 1.02 and becomes
        // 2, while 60 / 60 stays 1.
        return TruncateToInt(std::ceil(seconds / _period));
    }

 private:
    std::string _secondsArgument;
    int32_t _period;
};

}  // namespace

ResourceAmount::ResourceAmount(const NodePtr& node)
    : Amount(node), _resource(Raw::GetId(node, "resource", ResourceIds)) {}

// Throws std::invalid_argument for a null entity.
IResource& ResourceAmount::GetResource(const IEntity* entity, const IArguments*) const {
    return PartOf<ResourceCollection>(entity, "resources")[_resource];
}

double ResourceAmount::Generate(const IEntity* entity, const IArguments* arguments) const {
    return GetResource(entity, arguments).Amount();
}

void RegisterGameAmounts(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, ResourceAmount>("resource");
    factory.AddVariant<IAmount, ArgumentAmount>("argument");
    factory.AddVariant<IAmount, TsNowAmount>("ts_now");
    factory.AddVariant<IAmount, WorkbenchSkipPriceAmount>("workbench_skip_price");
}

}  // namespace game
