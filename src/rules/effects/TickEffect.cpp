/*
 * Turns elapsed time into periodic rewards. While a full period is stored and the counter is below
 * its limit, Update awards once, subtracts a period and advances the counter. Both numbers are
 * kept in the save node, so a loaded effect resumes in the middle of a period.
 */
#include "rules/effects/TickEffect.h"

#include "design/Factory.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {

// A time of 0 must be refused: with a counter that does not grow, the loop in Update would never
// end.
TickEffectDescription::TickEffectDescription(const std::string& id, const NodePtr& node)
    : IEffectDescription(id, node),
      _time(AboveZero("time", RawNodeExtension::GetDouble(node, "time", 0))),
      _reward(BuildRule<IReward>(node, "reward")),
      _ticks(RawNodeExtension::GetInt(node, "ticks", 1)),
      _ticksInc(RawNodeExtension::GetInt(node, "ticks_inc", 0)) {}
// Defined here, where IReward is complete, because the unique_ptr has to delete it.
TickEffectDescription::~TickEffectDescription() = default;

TickEffect::TickEffect(IEntity& entity, const IEffectDescription& description, const NodePtr& save)
    : _entity(entity),
      _description(dynamic_cast<const TickEffectDescription&>(description)),
      _elapsedTime(_node, "elapsed_time", RawNodeExtension::GetDouble(save, "elapsed_time", 0)),
      _ticks(_node, "ticks", RawNodeExtension::GetInt(save, "ticks", 0)) {}

void TickEffect::Update(double dt) {
    _elapsedTime = _elapsedTime + dt;
    while (_elapsedTime >= _description.Time() && _ticks < _description.Ticks()) {
        Tick();
        _elapsedTime = _elapsedTime - _description.Time();
        _ticks = _ticks + _description.TicksInc();
    }
}

void TickEffect::Tick() { _description.Reward().Award(&_entity); }

// Effects builds an effect by its description's type, so both keys must match.
void RegisterTickEffect(FactoryBuilder& factory) {
    factory.AddVariant<IEffectDescription, TickEffectDescription>("tick");
    factory.AddVariant<IEffect, TickEffect>("tick");
}

}  // namespace game
