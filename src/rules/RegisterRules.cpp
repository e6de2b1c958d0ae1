#include "rules/RegisterRules.h"

#include "design/Factory.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Comprasion.h"
#include "rules/amounts/AmountObservers.h"
#include "rules/amounts/CombinedAmounts.h"
#include "rules/amounts/GameAmounts.h"
#include "rules/amounts/NumberAmounts.h"
#include "rules/effects/TickEffect.h"
#include "rules/randoms/RandomModel.h"
#include "rules/requirements/LogicRequirements.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/StaticResource.h"
#include "rules/states/State.h"

namespace game {

void RegisterRules(FactoryBuilder& factory) {
    factory.AddVariant<IArgumentGenerator, NullArgumentGenerator>("null");
    factory.AddVariant<IArgumentGenerator, TransformArgumentGenerator>("transform");

    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");

    factory.AddVariant<IAmount, SingleAmount>("single");
    factory.AddVariant<IAmount, RangeAmount>("range");
    factory.AddVariant<IAmount, FloatRangeAmount>("float_range");
    factory.AddVariant<IAmount, RandomWeightAmount>("random_weight");
    factory.AddVariant<IAmount, SumAmount>("sum");
    factory.AddVariant<IAmount, MultAmount>("mult");
    factory.AddVariant<IAmount, ConditionAmount>("condition");
    factory.AddVariant<IAmount, CriticalAmount>("critical");
    factory.AddVariant<IAmount, ExternalAmount>("external");
    factory.AddVariant<IAmount, ResourceAmount>("resource");
    factory.AddVariant<IAmount, ArgumentAmount>("argument");
    factory.AddVariant<IAmount, TsNowAmount>("ts_now");
    factory.AddVariant<IAmount, WorkbenchSkipPriceAmount>("workbench_skip_price");

    factory.AddVariant<IAmountObserver, ResourceAmountObserver>("resource");
    factory.AddVariant<IAmountObserver, SingleAmountObserver>("single");

    factory.AddVariant<IResource, StaticResource>("static_resource");
    factory.AddVariant<IResource, LimitedResource>("limited_resource");
    factory.AddVariant<IResource, ExperienceResource>("experience");
    factory.AddVariant<IResource, RecoveryResource>("recovery_resource");
    factory.AddVariant<IResource, ConsumableResource>("consumable_resource");
    factory.AddVariant<IResource, ExpiringResource>("expiring_resource");

    factory.AddVariant<IRequirement, TrueRequirement>("true");
    factory.AddVariant<IRequirement, FalseRequirement>("false");
    factory.AddVariant<IRequirement, AndRequirement>("and");
    factory.AddVariant<IRequirement, OrRequirement>("or");
    factory.AddVariant<IRequirement, NotRequirement>("not");
    factory.AddVariant<IRequirement, ExternalRequirement>("external");
    factory.AddVariant<IRequirement, OperationRequirement>("operation");
    factory.AddVariant<IRequirement, GreaterRequirement>("greater");
    factory.AddVariant<IRequirement, NullArgumentRequirement>("null_argument");
    factory.AddVariant<IRequirement, StringArgumentRequirement>("string_argument");
    factory.AddVariant<IRequirement, ProbabilityRequirement>("probability");
    factory.AddVariant<IRequirement, PlatformRequirement>("platform");
    factory.AddVariant<IRequirement, AdEnableRequirement>("ad_enable");
    factory.AddVariant<IRequirement, PlayerCharacterRequirement>("player_character");

    factory.AddVariant<RandomModel, SinRandomModel>("sin");

    factory.AddVariant<IEffectDescription, TickEffectDescription>("tick");
    factory.AddVariant<IEffect, TickEffect>("tick");

    factory.AddVariant<IStateDescription, StateDescription>("simple");
    factory.AddVariant<IState, SimpleState>("simple");
    factory.AddVariant<IStateDescription, StealthStateDescription>("stealth");
    factory.AddVariant<IState, StealthState>("stealth");
    factory.AddVariant<IStateDescription, InBushNotVisibleStateDescription>("in_bush_not_visible");
    factory.AddVariant<IState, InBushNotVisibleState>("in_bush_not_visible");
}

}  // namespace game
