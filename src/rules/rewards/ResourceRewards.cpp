/*
 * Implements the rewards that change amounts held by an entity. Each finds a collection on the
 * entity, "resources" or "stats", picks a resource by id and writes a new amount through
 * SetAmount. Amounts are either fixed integers read from the design data or rules evaluated at
 * each award. Experience goes further: after the write it recounts the level and triggers the
 * level rewards, which may award experience again. Some kinds report the resource and amount, the
 * others return an empty result with their type.
 */
#include "rules/rewards/ResourceRewards.h"

#include "design/Factory.h"
#include "design/GameContext.h"
#include "rules/IAmount.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

// The entity is const but the collection is not: it is a separate object that the entity refers
// to, and rewards change it through this reference.
ResourceCollection& Resources(const IEntity* entity) {
    return PartOf<ResourceCollection>(entity, "resources");
}

// Reads and then writes the total, so a negative amount takes away. There is no lower bound here;
// a kind that needs one has to clamp by itself.
void Add(IResource& resource, double amount) { resource.SetAmount(resource.Amount() + amount); }

// The amount is a rule, so it can depend on the entity and the arguments and can be a fraction: 10
// plus 0.5 gives 10.5. The result does not tell what was generated.
class StaticResourceAmountReward : public Reward {
 public:
    explicit StaticResourceAmountReward(const NodePtr& node)
        : Reward(node),
          _resourceId(Raw::GetId(node, "resource", ResourceIds)),
          _amount(BuildRule<IAmount>(node, "amount")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        IResource& resource = Resources(entity)[_resourceId];
        Add(resource, _amount->Generate(entity, arguments));
        return Nothing();
    }

 private:
    std::string _resourceId;
    std::unique_ptr<const IAmount> _amount;
};

/// Sets a resource.
class StaticResourceSetReward : public Reward {
 public:
    explicit StaticResourceSetReward(const NodePtr& node)
        : Reward(node),
          _resourceId(Raw::GetId(node, "resource", ResourceIds)),
          _amount(Raw::GetInt(node, "amount", 0)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        // Overwrites the total, so 10 with an "amount" of 3 becomes 3, and awarding it twice
        // changes nothing more.
        Resources(entity)[_resourceId].SetAmount(_amount);
        return std::make_unique<StaticResourceRewardResult>(Type(), _resourceId, _amount);
    }
    const std::string& ResourceId() const { return _resourceId; }
    int32_t Amount() const { return _amount; }

 private:
    std::string _resourceId;
    int32_t _amount;
};

// Writes 0 whatever the amount was and returns an empty result.
class ClearCounterStaticResourceReward : public Reward {
 public:
    explicit ClearCounterStaticResourceReward(const NodePtr& node)
        : Reward(node), _resourceId(Raw::GetId(node, "resource", ResourceIds)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        Resources(entity)[_resourceId].SetAmount(0);
        return Nothing();
    }

 private:
    std::string _resourceId;
};

/// Adds to a resource of a vehicle, such as its fuel.
class TransportResourceReward : public Reward {
 public:
    explicit TransportResourceReward(const NodePtr& node)
        : Reward(node),
          _resourceId(Raw::GetId(node, "resource", ResourceIds)),
          _amount(Raw::GetInt(node, "amount", 0)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        // The resource is looked up on the entity passed in; no vehicle is searched for here.
        Add(Resources(entity)[_resourceId], _amount);
        return Nothing();
    }

 private:
    std::string _resourceId;
    int32_t _amount;
};

// Behaves exactly as its base. The separate class just gets its own key, which Type() then
// reports.
class TransportResourceClearReward : public ClearCounterStaticResourceReward {
 public:
    using ClearCounterStaticResourceReward::ClearCounterStaticResourceReward;
};

/// Adds to a character's stat, clamped at 0.
class StatReward : public Reward {
 public:
    explicit StatReward(const NodePtr& node)
        : Reward(node),
          _stat(Raw::GetId(node, "resource", StatIds)),
          _amount(BuildRule<IAmount>(node, "amount")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        // Looks for "stats" directly on the given entity, unlike the full health reward, which
        // goes through its "character".
        IResource& stat = PartOf<ResourceCollection>(entity, "stats")[_stat];
        const double change = _amount->Generate(entity, arguments);
        // The clamp covers only the lower end: 10 with a change of -30 gives 0, not -20. An upper
        // limit is left to the resource, which applies it in SetAmount.
        stat.SetAmount(std::max(stat.Amount() + change, 0.0));
        return Nothing();
    }

 private:
    std::string _stat;
    std::unique_ptr<const IAmount> _amount;
};

/// Adds experience, which may complete several levels.
class ExperienceReward : public Reward {
 public:
    explicit ExperienceReward(const NodePtr& node) : Reward(node), _amount(Raw::GetInt(node, "amount", 0)) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        auto& experience = Resources(entity).Get<ExperienceResource>("experience");
        // Must be read before the experience is added, so that the levels passed can be detected
        // by comparison.
        const int level = experience.CurrentLevelIndex();
        const auto gain =
            static_cast<float>(std::floor(_amount * experience.Modifier().Generate(entity, arguments)));
        Add(experience, gain);
        const int newLevel = experience.RecountLevelIndex();
        // Called once with the final index, even when several levels are passed; LevelUp awards
        // those in between. It stays last because a level's reward may give experience and enter
        // this method again, after which level and newLevel are out of date.
        if (newLevel != level) experience.LevelUp(*entity, newLevel);
        return Nothing();
    }

 private:
    int32_t _amount;
};

class FullEnergyReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        auto& energy = Resources(entity).Get<RecoveryResource>("energy");
        // Sets the maximum rather than adding, so the previous amount does not matter.
        energy.SetAmount(energy.MaxAmount());
        return Nothing();
    }
};

/// For the player's character.
class FullHealthReward : public Reward {
 public:
    using Reward::Reward;
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments*) const override {
        // The entity is expected to be the player, whose character in turn holds the "stats".
        const IEntity& character = PartOf<IEntity>(entity, "character");
        auto& health = PartOf<ResourceCollection>(&character, "stats").Get<LimitedResource>("health");
        // Maximum() includes a boost: a "max_amount" of 100 with a boost of 20 fills health to
        // 120.
        health.SetAmount(health.Maximum());
        return Nothing();
    }
};

}  // namespace

StaticResourceReward::StaticResourceReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _amount(Raw::GetInt(node, "amount", 0)) {}

std::unique_ptr<IRewardResult> StaticResourceReward::Award(IEntity* entity, const IArguments*) const {
    Add(Resources(entity)[_resourceId], _amount);
    // Reports the amount from the design data, which is negative for a reward that takes away.
    return std::make_unique<StaticResourceRewardResult>(Type(), _resourceId, _amount);
}

CooldownStaticResourceReward::CooldownStaticResourceReward(const NodePtr& node)
    : Reward(node),
      _resourceId(Raw::GetId(node, "resource", ResourceIds)),
      _period(Raw::GetDouble(node, "period", 0)) {}

std::unique_ptr<IRewardResult> CooldownStaticResourceReward::Award(IEntity* entity, const IArguments*) const {
    // Replaces the stored time, so a repeated award restarts the cooldown from now instead of
    // extending it. At 1000.5 with a period of 3600 the resource holds 4600.5.
    Resources(entity)[_resourceId].SetAmount(GameContext::Current().TsNow().Now() + _period);
    return Nothing();
}

// Three keys share StaticResourceReward. Their results still differ, because Type() returns the
// key that the design data used.
void RegisterResourceRewards(FactoryBuilder& factory) {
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
}

}  // namespace game
