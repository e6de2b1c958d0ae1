#include "rules/RegisterRules.h"

#include "design/Factory.h"
#include "design/References.h"
#include "rules/ArgumentGenerator.h"
#include "rules/Comprasion.h"
#include "rules/amounts/AmountObservers.h"
#include "rules/amounts/CombinedAmounts.h"
#include "rules/amounts/GameAmounts.h"
#include "rules/amounts/NumberAmounts.h"
#include "rules/effects/TickEffect.h"
#include "rules/kinds/BuilderRewards.h"
#include "rules/kinds/CharacterAmounts.h"
#include "rules/kinds/CharacterRequirements.h"
#include "rules/kinds/CharacterRewards.h"
#include "rules/kinds/InventoryAmounts.h"
#include "rules/kinds/InventoryPrices.h"
#include "rules/kinds/InventoryRequirements.h"
#include "rules/kinds/InventoryRewards.h"
#include "rules/kinds/player/PlayerRequirements.h"
#include "rules/kinds/player/PlayerRewards.h"
#include "rules/kinds/player/TraderRewards.h"
#include "rules/prices/PriceObserver.h"
#include "rules/randoms/RandomModels.h"
#include "rules/requirements/LogicRequirements.h"
#include "rules/requirements/RequirementObserver.h"
#include "rules/requirements/ResourceRequirements.h"
#include "rules/requirements/StateRequirements.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ExpiringResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/resources/StaticResource.h"
#include "rules/rewards/LogicRewards.h"
#include "rules/rewards/RandomRewards.h"
#include "rules/rewards/ResourceRewards.h"
#include "rules/rewards/StateRewards.h"
#include "rules/states/State.h"

namespace game {
namespace {

void TryResource(const std::string& id, const NodePtr& node) {
    FactoryManager::Factory().Build<IResource>(RawNodeExtension::GetString(node, "type", ""), id, node,
                                               JsonNode::Make());
}

void RegisterOperands(FactoryBuilder& factory) {
    factory.AddVariant<IArgumentGenerator, NullArgumentGenerator>("null");
    factory.AddVariant<IArgumentGenerator, TransformArgumentGenerator>("transform");

    factory.AddVariant<IComprasion, LesserComprasion>("lesser");
    factory.AddVariant<IComprasion, EqualComprasion>("equal");
}

void RegisterAmounts(FactoryBuilder& factory) {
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
    factory.AddVariant<IAmount, BuilderContainerWeightAmount>("builder_container_weight");
    factory.AddVariant<IAmount, LocationAliveAvatarCountAmount>("location_alive_avatar_count");

    factory.AddVariant<IAmountObserver, ResourceAmountObserver>("resource");
    factory.AddVariant<IAmountObserver, SingleAmountObserver>("single");
}

void RegisterResources(FactoryBuilder& factory) {
    factory.AddVariant<IResource, StaticResource>("static_resource");
    factory.AddVariant<IResource, LimitedResource>("limited_resource");
    factory.AddVariant<IResource, ExperienceResource>("experience");
    factory.AddVariant<IResource, RecoveryResource>("recovery_resource");
    factory.AddVariant<IResource, ConsumableResource>("consumable_resource");
    factory.AddVariant<IResource, ExpiringResource>("expiring_resource");

    factory.AddVariant<RandomModel, SinRandomModel>("sin");
}

void RegisterRequirements(FactoryBuilder& factory) {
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
    factory.AddVariant<IRequirement, StatRequirement>("stat");
    factory.AddVariant<IRequirement, StatMaxRequirement>("stat_max");
    factory.AddVariant<IRequirement, CharacaterStatsRequirement>("character_stats");
    factory.AddVariant<IRequirement, ResourceRequirement>("resource");
    factory.AddVariant<IRequirement, CooldownResourceRequirement>("cooldown_resource");
    factory.AddVariant<IRequirement, ExpiringResourceRequirement>("expiring_resource");
    factory.AddVariant<IRequirement, TransportResourceRequirement>("transport_resource");
    factory.AddVariant<IRequirement, LevelRequirement>("level");
    factory.AddVariant<IRequirement, StateRequirement>("state");
    factory.AddVariant<IRequirement, ContainStateRequirement>("contain_state");
    factory.AddVariant<IRequirement, EffectRequirement>("effect");
    factory.AddVariant<IRequirement, InventoryEmptySlotRequirement>("inventory_empty_slot");
    factory.AddVariant<IRequirement, EntityInventoryEmptySlotRequirement>("entity_inventory_empty_slot");
    factory.AddVariant<IRequirement, GatheringToolRequirement>("gathering_tool");
    factory.AddVariant<IRequirement, RadiusDetectorRequirement>("radius_detector");
    factory.AddVariant<IRequirement, ConeDetectorRequirement>("cone_detector");
    factory.AddVariant<IRequirement, AvatarRadiusDetectorWithPlayer>("avatar_radius_detector_with_player");
    factory.AddVariant<IRequirement, CharacterStateRequirement>("character_state");
    factory.AddVariant<IRequirement, CharacterAvatarContainRequirement>("character_avatar_contain");

    factory.AddVariant<IRequirementObserver, TrueRequirementObserver>("true");
    factory.AddVariant<IRequirementObserver, AndRequirementObserver>("and");
    factory.AddVariant<IRequirementObserver, OrRequirementObserver>("or");
    factory.AddVariant<IRequirementObserver, OperationRequirementObserver>("operation");
    factory.AddVariant<IRequirementObserver, ResourceRequirementObserver>("resource");
    factory.AddVariant<IRequirementObserver, LevelRequirementObserver>("level");
    factory.AddVariant<IRequirementObserver, InventoryEmptySlotsRequirementObserver>("inventory_empty_slot");
}

void RegisterRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, EmptyReward>("empty");
    factory.AddVariant<IReward, CompositeReward>("composite");
    factory.AddVariant<IReward, ExternalReward>("external");
    factory.AddVariant<IReward, RequirementReward>("requirement");
    factory.AddVariant<IReward, RequirementElseReward>("requirement_else");
    factory.AddVariant<IReward, PlayerCharacterReward>("player_character");
    factory.AddVariant<IReward, ProbabilityReward>("probability");
    factory.AddVariant<IReward, RandomWeightReward>("weight");
    factory.AddVariant<IReward, PandoraBoxRandomReward>("pandora_box_random");
    factory.AddVariant<IReward, StaticResourceReward>("static_resource");
    factory.AddVariant<IReward, StaticResourceReward>("resource");
    factory.AddVariant<IReward, StaticResourceReward>("expiring_resource");
    factory.AddVariant<IReward, StaticResourceAmountReward>("static_resource_amount");
    factory.AddVariant<IReward, StaticResourceSetReward>("resource_set");
    factory.AddVariant<IReward, ClearCounterStaticResourceReward>("clear_counter_static_resource");
    factory.AddVariant<IReward, CooldownStaticResourceReward>("cooldown_static_resource");
    factory.AddVariant<IReward, TransportResourceReward>("transport_resource");
    factory.AddVariant<IReward, TransportResourceClearReward>("transport_resource_clear");
    factory.AddVariant<IReward, StatReward>("stat");
    factory.AddVariant<IReward, ExperienceReward>("experience");
    factory.AddVariant<IReward, FullEnergyReward>("full_energy");
    factory.AddVariant<IReward, FullHealthReward>("full_health");
    factory.AddVariant<IReward, SingleInventoryStackReward>("single_inventory_stack");
    factory.AddVariant<IReward, EntitySingleInventoryStackReward>("entity_single_inventory_stack");
    factory.AddVariant<IReward, LimitedInventoryStackReward>("limited_inventory_stack");
    factory.AddVariant<IReward, EntityLimitedInventoryStackReward>("entity_limited_inventory_stack");
    factory.AddVariant<IReward, DurabilityInventoryStackReward>("durability_inventory_stack");
    factory.AddVariant<IReward, EntityDurabilityInventoryStackReward>("entity_durability_inventory_stack");
    factory.AddVariant<IReward, InboxStackTakeReward>("inbox_stack_take");
    factory.AddVariant<IReward, BuilderContainerRaidTargetReward>("builder_container_raid_target");
    factory.AddVariant<IReward, ActivateStateReward>("activate_state");
    factory.AddVariant<IReward, DeactivateStateReward>("deactivate_state");
    factory.AddVariant<IReward, EffectReward>("effect");
    factory.AddVariant<IReward, LocationAllCharactersReward>("location_all_characters");
    factory.AddVariant<IReward, DamageReward>("damage");
    factory.AddVariant<IReward, LocationClearAvatarsReward>("location_clear_avatars");
    factory.AddVariant<IReward, LocationDeadAvatarReward>("location_dead_avatar");
}

void RegisterPlayerRules(FactoryBuilder& factory) {
    factory.AddVariant<IAmount, FirstEnterElapsedTimeAmount>("first_enter_elapsed_time");

    factory.AddVariant<IRequirement, ResearchRequirement>("research");
    factory.AddVariant<IRequirement, TraderRequirement>("trader");
    factory.AddVariant<IRequirement, InboxItemExistsRequirement>("inbox_item_exists");
    factory.AddVariant<IRequirement, TransactionsRequirement>("transactions");
    factory.AddVariant<IRequirement, FirstEnterElapsedTimeRequirement>("first_enter_elapsed_time");
    factory.AddVariant<IRequirement, LastTransactionElapsedTimeRequirement>("last_transaction_elapsed_time");
    factory.AddVariant<IRequirement, TsIntervalRequirement>("ts_interval");
    factory.AddVariant<IRequirementObserver, ResearchRequirementObserver>("research");

    factory.AddVariant<IReward, ActionReward>("action");
    factory.AddVariant<IReward, ClearRecipesReward>("clear_recipes");
    factory.AddVariant<IReward, ShopInboxReward>("shop_inbox");
    factory.AddVariant<IReward, TraderReward>("trader");
    factory.AddVariant<IReward, TraderRecipeReward>("trader_recipe");
    factory.AddVariant<IReward, TraderRecipePriceReward>("trader_recipe_price");
    factory.AddVariant<IReward, TraderRecipeRewardReward>("trader_recipe_reward");
    factory.AddVariant<IReward, ClearTraderReward>("clear_trader");
}

void RegisterPrices(FactoryBuilder& factory) {
    factory.AddVariant<IPrice, FreePrice>("free");
    factory.AddVariant<IPrice, ImpossiblePrice>("impossible");
    factory.AddVariant<IPrice, ExternalPrice>("external");
    factory.AddVariant<IPrice, StaticResourcePrice>("static_resource");
    factory.AddVariant<IPrice, TransportResourcePrice>("transport_resource");
    factory.AddVariant<IPrice, StaticResourceAmountPrice>("static_resource_amount");
    factory.AddVariant<IPrice, InventoryStacksPrice>("inventory_stacks");
    factory.AddVariant<IPrice, GatheringToolDurabilityPrice>("gathering_tool_durability");

    factory.AddVariant<IPriceObserver, FreePriceObserver>("free");
    factory.AddVariant<IPriceObserver, StaticResourcePriceObserver>("static_resource");
    factory.AddVariant<IPriceObserver, InventoryStacksPriceObserver>("inventory_stacks");
}

void RegisterEffectsAndStates(FactoryBuilder& factory) {
    factory.AddVariant<IEffectDescription, TickEffectDescription>("tick");
    factory.AddVariant<IEffect, TickEffect>("tick");

    factory.AddVariant<IStateDescription, StateDescription>("simple");
    factory.AddVariant<IState, SimpleState>("simple");
    factory.AddVariant<IStateDescription, StealthStateDescription>("stealth");
    factory.AddVariant<IState, StealthState>("stealth");
    factory.AddVariant<IStateDescription, InBushNotVisibleStateDescription>("in_bush_not_visible");
    factory.AddVariant<IState, InBushNotVisibleState>("in_bush_not_visible");
}

}  // namespace

void RegisterRules(FactoryBuilder& factory) {
    RegisterOperands(factory);
    RegisterAmounts(factory);
    RegisterResources(factory);
    RegisterRequirements(factory);
    RegisterRewards(factory);
    RegisterPlayerRules(factory);
    RegisterPrices(factory);
    RegisterEffectsAndStates(factory);
}

void RegisterRules(References& design) {
    design.Amounts.BuildWith(CreateDescriptions);
    design.Prices.BuildWith(CreateDescriptions);
    design.Rewards.BuildWith(CreateDescriptions);
    design.Requirements.BuildWith(CreateDescriptions);
    design.Effects.BuildWith(CreateTypedDescriptions);
    design.States.BuildWith(CreateTypedDescriptions);
    design.RandomModelsDescription.BuildWith(CreateDescriptions);

    design.TryWith("resources", TryResource);
}

}  // namespace game
