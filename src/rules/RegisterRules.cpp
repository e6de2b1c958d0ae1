/*
 * Connects the rule classes to the design data in two steps, one for each overload of
 * `RegisterRules`. The first fills the factory with type keys, partly here and partly through the
 * functions declared below. The second names the creator for each section of the design data.
 * Those creators look classes up by type key, so the factory has to be filled before a section is
 * built.
 */
#include "rules/RegisterRules.h"

#include "design/Factory.h"
#include "design/References.h"
#include "rules/IEffect.h"
#include "rules/IState.h"
#include "rules/amounts/Amount.h"
#include "rules/prices/Price.h"
#include "rules/randoms/RandomModels.h"
#include "rules/requirements/Requirement.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/StaticResource.h"
#include "rules/rewards/Reward.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterArgumentGenerator(FactoryBuilder& factory);
void RegisterComprasion(FactoryBuilder& factory);
void RegisterNumberAmounts(FactoryBuilder& factory);
void RegisterCombinedAmounts(FactoryBuilder& factory);
void RegisterGameAmounts(FactoryBuilder& factory);
void RegisterAmountObservers(FactoryBuilder& factory);
void RegisterLogicRequirements(FactoryBuilder& factory);
void RegisterResourceRequirements(FactoryBuilder& factory);
void RegisterStateRequirements(FactoryBuilder& factory);
void RegisterRequirementObserver(FactoryBuilder& factory);
void RegisterLogicRewards(FactoryBuilder& factory);
void RegisterRandomRewards(FactoryBuilder& factory);
void RegisterResourceRewards(FactoryBuilder& factory);
void RegisterStateRewards(FactoryBuilder& factory);
void RegisterPrice(FactoryBuilder& factory);
void RegisterPriceObserver(FactoryBuilder& factory);
void RegisterTickEffect(FactoryBuilder& factory);
void RegisterState(FactoryBuilder& factory);

namespace {

// Builds one resource with an empty save and drops it at once. The result is of no interest: the
// call serves to make a faulty entry throw here, and not first when an entity creates its
// resources.
void TryResource(const std::string& id, const NodePtr& node) {
    FactoryManager::Factory().Build<IResource>(RawNodeExtension::GetString(node, "type", ""), id, node,
                                               JsonNode::Make());
}

}  // namespace

// `FactoryManager::Init` takes this overload by its parameter type. A new file of rule classes
// needs its function declared above and called here; without the call, its type keys are unknown
// to the factory.
void RegisterRules(FactoryBuilder& factory) {
    // The string is the "type" that design data uses, so renaming one breaks the data that names
    // it.
    factory.AddVariant<IResource, StaticResource>("static_resource");
    factory.AddVariant<IResource, LimitedResource>("limited_resource");
    factory.AddVariant<IResource, ExperienceResource>("experience");
    factory.AddVariant<IResource, RecoveryResource>("recovery_resource");
    factory.AddVariant<IResource, ConsumableResource>("consumable_resource");
    factory.AddVariant<IResource, ExpiringResource>("expiring_resource");

    factory.AddVariant<RandomModel, SinRandomModel>("sin");

    RegisterArgumentGenerator(factory);
    RegisterComprasion(factory);
    RegisterNumberAmounts(factory);
    RegisterCombinedAmounts(factory);
    RegisterGameAmounts(factory);
    // Observers are looked up by the type of the amount they watch, so their keys have to match
    // those of the amounts.
    RegisterAmountObservers(factory);
    RegisterLogicRequirements(factory);
    RegisterResourceRequirements(factory);
    RegisterStateRequirements(factory);
    RegisterRequirementObserver(factory);
    RegisterLogicRewards(factory);
    RegisterRandomRewards(factory);
    RegisterResourceRewards(factory);
    RegisterStateRewards(factory);
    RegisterPrice(factory);
    RegisterPriceObserver(factory);
    RegisterTickEffect(factory);
    RegisterState(factory);
}

void RegisterRules(References& design) {
    design.Amounts.BuildWith(CreateDescriptions);
    design.Prices.BuildWith(CreateDescriptions);
    design.Rewards.BuildWith(CreateDescriptions);
    design.Requirements.BuildWith(CreateDescriptions);
    // Effects and states differ from the sections above: their own "type" selects a description
    // class, whose creation takes the id as well as the node.
    design.Effects.BuildWith(CreateTypedDescriptions);
    design.States.BuildWith(CreateTypedDescriptions);
    design.RandomModelsDescription.BuildWith(CreateDescriptions);

    // Resources get a trial build and no table of descriptions, since each collection creates its
    // own from the design and save nodes.
    design.TryWith("resources", TryResource);
}

}  // namespace game
