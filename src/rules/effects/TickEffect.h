#pragma once

#include "design/Saved.h"
#include "rules/IEffect.h"

#include <cstdint>
#include <memory>

namespace game {

class IReward;

class TickEffectDescription : public IEffectDescription {
 public:
    TickEffectDescription(const std::string& id, const NodePtr& node);
    ~TickEffectDescription() override;

    /// Seconds per tick.
    double Time() const { return _time; }
    /// Awarded to the entity on every tick.
    const IReward& Reward() const { return *_reward; }
    /// The effect is over when its counter, which grows by TicksInc, equals this: by default it never is.
    int32_t Ticks() const { return _ticks; }
    int32_t TicksInc() const { return _ticksInc; }

 private:
    double _time;
    std::unique_ptr<const IReward> _reward;
    int32_t _ticks;
    int32_t _ticksInc;
};

/// Awards a reward periodically: damage or healing over time.
class TickEffect : public IEffect {
 public:
    TickEffect(IEntity& entity, const IEffectDescription& description, const NodePtr& save);

    const std::string& Type() const override { return _description.Type(); }
    IEntity& Entity() const override { return _entity; }
    const IEffectDescription& Description() const override { return _description; }
    /// {"elapsed_time", "ticks"}
    const LiveNode& Node() const override { return _node; }
    bool IsOver() const override { return _ticks == _description.Ticks(); }

    void Start() override {}
    void Update(double dt) override;
    void Stop() override {}

 private:
    void Tick();

    IEntity& _entity;
    const TickEffectDescription& _description;
    LiveNode _node{2};
    Saved<double> _elapsedTime;
    Saved<int32_t> _ticks;
};

}  // namespace game
