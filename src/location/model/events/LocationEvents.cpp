#include "location/model/events/LocationEvents.h"

#include "location/model/events/LocationEventActions.h"
#include "location/model/events/LocationSpawnPositions.h"
#include "platform/base/random/Random.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

namespace game {
namespace {

bool Roll(const LocationEventDescription& event) {
    return Random::Shared().Float(0, 1) <= event.Probability();
}

}  // namespace

LocationEventDescription::LocationEventDescription(const std::string& id, const NodePtr& node)
    : ILocationEventDescription(id, node),
      _probability(Raw::GetFloat(node, "probability", 1)),
      _action(BuildRule<ILocationEventActionDescription>(node, "action")) {}

LocationEventDescription::~LocationEventDescription() = default;

LocationEventRequirements::LocationEventRequirements(const NodePtr& node)
    : _playerRequirement(BuildRule<IRequirement>(node, "player_requirement")),
      _locationRequirement(BuildRule<IRequirement>(node, "location_requirement")) {}

LocationEventRequirements::~LocationEventRequirements() = default;

bool LocationEventRequirements::Check(const IEntity& player, const IEntity& location) const {
    return _playerRequirement->Check(&player) && _locationRequirement->Check(&location);
}

SingleLocationEventDescription::SingleLocationEventDescription(const std::string& id, const NodePtr& node)
    : LocationEventDescription(id, node), _delay(Raw::GetDouble(node, "delay", 0)) {}

PeriodLocationEventDescription::PeriodLocationEventDescription(const std::string& id, const NodePtr& node)
    : LocationEventDescription(id, node), _period(Raw::GetDouble(node, "period", 0)) {}

// Both kinds advance their state before they make the action: one that throws halfway must not be made again
// on every tick.

void BaseSingleLocationEvent::Update(IEntity& player, IEntity& location, double deltaTime) {
    _elapsedTime += deltaTime;
    if (_over || _elapsedTime <= _description.Delay() || !Check(player, location)) return;
    _over = true;
    if (Roll(_description)) _description.Action().Make(player, location);
}

void BaseSingleLocationEvent::Restart() {
    _elapsedTime = 0;
    _over = false;
}

void BasePeriodLocationEvent::Update(IEntity& player, IEntity& location, double deltaTime) {
    _elapsedTime += deltaTime;
    if (_elapsedTime <= _description.Period()) return;
    _elapsedTime -= _description.Period();
    if (Roll(_description) && Check(player, location)) _description.Action().Make(player, location);
}

bool SingleRequirementLocationEvent::Check(const IEntity& player, const IEntity& location) const {
    return dynamic_cast<const SingleRequirementLocationEventDescription&>(_description)
        .Requirements.Check(player, location);
}

bool PeriodRequirementLocationEvent::Check(const IEntity& player, const IEntity& location) const {
    return dynamic_cast<const PeriodRequirementLocationEventDescription&>(_description)
        .Requirements.Check(player, location);
}

void RegisterLocationEvents(FactoryBuilder& factory) {
    factory.AddVariant<ILocationEventDescription, SingleLocationEventDescription>("single");
    factory.AddVariant<ILocationEvent, SingleLocationEvent>("single");
    factory.AddVariant<ILocationEventDescription, SingleRequirementLocationEventDescription>(
        "single_requirement");
    factory.AddVariant<ILocationEvent, SingleRequirementLocationEvent>("single_requirement");
    factory.AddVariant<ILocationEventDescription, PeriodLocationEventDescription>("period");
    factory.AddVariant<ILocationEvent, PeriodLocationEvent>("period");
    factory.AddVariant<ILocationEventDescription, PeriodRequirementLocationEventDescription>(
        "period_requirement");
    factory.AddVariant<ILocationEvent, PeriodRequirementLocationEvent>("period_requirement");

    using Action = ILocationEventActionDescription;
    factory.AddVariant<Action, CompositeLocationEventActionDescription>("composite");
    factory.AddVariant<Action, RandomCompositeLocationEventActionDescription>("random_composite");
    factory.AddVariant<Action, ProbabilityLocationEventActionDescription>("probability");
    factory.AddVariant<Action, PlayerRequirementLocationEventActionDescription>("player_requirement");
    factory.AddVariant<Action, PlayerRewardLocationEventActionDescription>("player_reward");
    factory.AddVariant<Action, PlayerCharacterRewardLocationEventActionDescription>(
        "player_character_reward");
    factory.AddVariant<Action, LocationRewardLocationEventActionDescription>("location_reward");
    factory.AddVariant<Action, SpawnAvatarLocationEventActionDescription>("spawn_avatar");

    factory.AddVariant<ILocationSpawnPosition, GlobalLocationSpawnPosition>("global");
    factory.AddVariant<ILocationSpawnPosition, PlayerLocationSpawnPosition>("player");
    factory.AddVariant<ILocationSpawnPosition, NearPlayerSpawnPosition>("near_player");
    factory.AddVariant<ILocationSpawnPosition, PlayerVisionSpawnPosition>("player_vision");
    factory.AddVariant<ILocationSpawnPosition, OutOfPlayerVisionSpawnPosition>("out_of_player_vision");
    factory.AddVariant<ILocationSpawnPosition, EdgeLocationSpawnPosition>("edge");
}

}  // namespace game
