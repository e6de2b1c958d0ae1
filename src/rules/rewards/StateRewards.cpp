#include "rules/rewards/StateRewards.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/IEffects.h"
#include "rules/IStates.h"

namespace game {

ActivateStateReward::ActivateStateReward(const NodePtr& node)
    : Reward(node), _state(Raw::GetId(node, "state", "states")) {}

std::unique_ptr<IRewardResult> ActivateStateReward::Award(IEntity* entity, const IArguments*) const {
    PartOf<IStates>(entity, "states").Activate(_state);
    return Nothing();
}

DeactivateStateReward::DeactivateStateReward(const NodePtr& node)
    : Reward(node), _state(Raw::GetId(node, "state", "states")) {}

std::unique_ptr<IRewardResult> DeactivateStateReward::Award(IEntity* entity, const IArguments*) const {
    PartOf<IStates>(entity, "states").Deactivate(_state);
    return Nothing();
}

EffectReward::EffectReward(const NodePtr& node)
    : Reward(node), _effect(Raw::GetId(node, "effect", "effects")) {}

std::unique_ptr<IRewardResult> EffectReward::Award(IEntity* entity, const IArguments*) const {
    auto& effects = PartOf<IEffects>(entity, "effects");
    const IEffectDescription& description = GameContext::Current().Design().Effects()[_effect];
    auto effect =
        FactoryManager::Factory().Build<IEffect>(description.Type(), *entity, description, JsonNode::Make());
    const Handle<IEffect> added = effect.get();
    effects.Add(std::move(effect));
    return std::make_unique<EffectRewardResult>(Type(), added);
}

void RegisterStateRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, ActivateStateReward>("activate_state");
    factory.AddVariant<IReward, DeactivateStateReward>("deactivate_state");
    factory.AddVariant<IReward, EffectReward>("effect");
}

}  // namespace game
