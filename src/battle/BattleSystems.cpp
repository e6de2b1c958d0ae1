/*
 * Runs the simulation of one stay in a location: the constructor builds the systems, adds them to
 * the engine and enters the player's character and the location's events. Characters registered
 * later join the AI, action, durability and effect systems. `_actionSystem` doubles as the running
 * mark: once StopSystem has dropped it, registering, removing and stopping again return at once.
 */
#include "battle/BattleSystems.h"

#include "actors/actions/attacks/Damage.h"
#include "actors/ai/IBehaviour.h"
#include "location/model/LocationModel.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/IEngine.h"
#include "world/player/Player.h"

namespace game {

namespace {
constexpr int ConsumableDamage = 2;
}

// Members are initialised in the order they are declared, so `_playerCharacter` must stay declared
// above `_characters`, which takes the player in as its first entry.
BattleSystems::BattleSystems(IEngine& engine, Player& player, LocationModel& location)
    : _playerCharacter(&player.Character()),
      _characters{_playerCharacter},
      _actionSystem(MakeOwned<ActionSystem>()),
      _effectSystem(MakeOwned<EffectSystem>()),
      _useDurabilitySystem(MakeOwned<UseDurabilitySystem>(std::vector<std::string>{"weapon"})),
      _aiSystem(MakeOwned<AiSystem>(player, location)),
      _consumableSystem(MakeOwned<ConsumableSystem>(ConsumableDamage)),
      _locationEventSystem(MakeOwned<LocationEventSystem>(player, location)),
      _locationActionSystem(MakeOwned<LocationActionSystem>()) {
    // The engine updates them in this order.
    engine.Add(*_actionSystem);
    engine.Add(*_effectSystem);
    engine.Add(*_useDurabilitySystem);
    engine.Add(*_aiSystem);
    engine.Add(*_consumableSystem);
    engine.Add(*_locationEventSystem);
    engine.Add(*_locationActionSystem);

    _actionSystem->Add(*_playerCharacter);
    _effectSystem->Add(*_playerCharacter);
    _consumableSystem->Add(*_playerCharacter);
    _useDurabilitySystem->Add(*_playerCharacter);
    for (const auto& [id, event] : location.Events()) {
        event->Restart();
        _locationEventSystem->Add(*event);
    }
    SetNeedsRunning(true);
}

void BattleSystems::RegisterInSystems(CharacterModel& character) {
    if (!_actionSystem || !HasHealth(character)) return;
    character.Behaviour()->Reset();
    _aiSystem->Add(character);
    _actionSystem->Add(character);
    _useDurabilitySystem->Add(character);
    // The effect system is gone after the player's death, yet characters may still be registered.
    if (_effectSystem) _effectSystem->Add(character);
    // Handles of destroyed characters read as null; dropping them here keeps the list from growing
    // with each arrival.
    std::erase(_characters, nullptr);
    _characters.emplace_back(&character);
}

void BattleSystems::Remove(CharacterModel& character) {
    if (!_actionSystem) return;
    _aiSystem->Remove(character);
    _useDurabilitySystem->Remove(character);
    _actionSystem->Remove(character);
    if (_effectSystem) _effectSystem->Remove(character);
}

// Systems are stopped by dropping them, which takes them out of the engine at once. `IEngine::Remove` would
// keep their ids until the next tick, and no tick runs while the game is offline.

void BattleSystems::OnCharacterDeadStopSystem() {
    _locationEventSystem.reset();
    _effectSystem.reset();
}

void BattleSystems::StopSystem() {
    if (!_actionSystem) return;
    // The object itself stays until Dispose, because LocationActions() hands out a reference to
    // it.
    _locationActionSystem->DisposeAll();
    // The list is moved out before the walk, so a registration set off by the clearing below
    // cannot invalidate the loop.
    for (const Handle<CharacterModel>& character : std::exchange(_characters, {})) {
        if (!character) continue;
        Remove(*character);  // the action system may be in the middle of a pass
        character->Actions().Clear();
        character->Ai().ClearTarget();
        character->Ai().ClearVars();
        character->Behaviour()->Reset();
    }
    OnCharacterDeadStopSystem();
    // Dropped after the loop, since Remove does nothing once this pointer is null.
    _actionSystem.reset();
    _useDurabilitySystem.reset();
    _aiSystem.reset();
    SetNeedsRunning(false);
}

void BattleSystems::Dispose() {
    StopSystem();
    _consumableSystem.reset();
    _locationActionSystem.reset();
}

void BattleSystems::SetNeedsRunning(bool running) {
    for (const char* need : {"hunger", "thirst", "defecate", "cleanliness"}) {
        _playerCharacter->Stats().Get<ConsumableResource>(need).SetIsRunning(running);
    }
}

}  // namespace game
