/*
 * Builds, from design nodes, the rewards that act on one part of the entity passed to Award: its
 * "states" or its "effects". Each reward reads its id once in the constructor and keeps nothing
 * else, so the same reward can be awarded repeatedly and to different entities. The effect reward
 * alone hands back something to act on later. RegisterStateRewards ties the classes to the type
 * keys by which design data names them.
 */
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/effects/Effects.h"
#include "rules/rewards/Reward.h"
#include "rules/states/States.h"

namespace game {
namespace {

// Rewards that switch a character's states or start status effects.

class ActivateStateReward : public Reward {
 public:
    explicit ActivateStateReward(const NodePtr& node)
        : Reward(node), _state(Raw::GetId(node, "state", "states")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        // An award does not prove that the state is now on: an active state is left alone, and an
        // inactive one may refuse through its own check.
        PartOf<States>(entity, "states").Activate(_state);
        return Nothing();
    }

 private:
    std::string _state;
};

class DeactivateStateReward : public Reward {
 public:
    explicit DeactivateStateReward(const NodePtr& node)
        : Reward(node), _state(Raw::GetId(node, "state", "states")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        PartOf<States>(entity, "states").Deactivate(_state);
        return Nothing();
    }

 private:
    std::string _state;
};

/// Starts an effect, which stacks with others of the same id. The result holds it, so that it can be ended
/// early.
class EffectReward : public Reward {
 public:
    explicit EffectReward(const NodePtr& node)
        : Reward(node), _effect(Raw::GetId(node, "effect", "effects")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        auto& effects = PartOf<Effects>(entity, "effects");
        const IEffectDescription& description = GameContext::Current().Design().Effects()[_effect];
        auto effect = FactoryManager::Factory().Build<IEffect>(description.Type(), *entity, description,
                                                               JsonNode::Make());
        // The handle has to be taken before the move below, which leaves the local pointer null.
        const Handle<IEffect> added = effect.get();
        effects.Add(std::move(effect));
        return std::make_unique<EffectRewardResult>(Type(), added);
    }

 private:
    std::string _effect;
};

}  // namespace

void RegisterStateRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, ActivateStateReward>("activate_state");
    factory.AddVariant<IReward, DeactivateStateReward>("deactivate_state");
    factory.AddVariant<IReward, EffectReward>("effect");
}

}  // namespace game
