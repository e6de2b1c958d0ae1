#pragma once

#include "world/systems/ActionSystem.h"
#include "world/systems/AiSystem.h"
#include "world/systems/ConsumableSystem.h"
#include "world/systems/EffectSystem.h"
#include "world/systems/LocationActionSystem.h"
#include "world/systems/LocationEventSystem.h"
#include "world/systems/UseDurabilitySystem.h"

namespace game {

class IEngine;

/// The simulation systems of one visit to a location, attached to the engine from construction to `Dispose`.
/// Owned by the BattleController.
class BattleSystems {
 public:
    /// Also registers the player's character, restarts the location's events and starts the player's needs.
    BattleSystems(IEngine& engine, Player& player, LocationModel& location);

    LocationActionSystem& LocationActions() { return *_locationActionSystem; }

    /// For a non-player character. A corpse joins no system.
    void RegisterInSystems(CharacterModel& character);
    /// For a character that has died or left.
    void Remove(CharacterModel& character);
    /// No more events and effects once the player is dead; the other characters carry on.
    void OnCharacterDeadStopSystem();
    /// Stops everything but the consumable system, clears what the characters were doing, and stops the
    /// player's needs. May be repeated.
    void StopSystem();
    void Dispose();

 private:
    void SetNeedsRunning(bool running);

    Handle<CharacterModel> _playerCharacter;
    std::vector<Handle<CharacterModel>> _characters;  // all that were registered, the dead included
    Owned<ActionSystem> _actionSystem;
    Owned<EffectSystem> _effectSystem;
    Owned<UseDurabilitySystem> _useDurabilitySystem;
    Owned<AiSystem> _aiSystem;
    Owned<ConsumableSystem> _consumableSystem;
    Owned<LocationEventSystem> _locationEventSystem;
    Owned<LocationActionSystem> _locationActionSystem;
};

}  // namespace game
