/*
 * Ties the global map model to the player's movement: Init builds the model from the save, offers
 * it as the player's property and subscribes to both, and Dispose undoes this. A change of the map
 * requests a save, which Save hands over; a map event that spawns or ends reloads or frees the
 * levels it concerns. Calls that load or enter a location need the player, so they belong between
 * Init and Dispose.
 */
#include "app/save/LocationsManager.h"

#include "app/GameManager.h"
#include "app/save/CryptoManager.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "location/model/LocationModel.h"
#include "rules/IReward.h"
#include "world/player/Player.h"

namespace game {

LocationsManager::LocationsManager() = default;
LocationsManager::~LocationsManager() = default;

void LocationsManager::Init(GameManager& manager, const NodePtr& data) {
    Player& player = *manager.Player();
    // Throws for a damaged save. Dispose, which then follows, has nothing to undo until _player is set.
    _globalMapModel = MakeOwned<GlobalMapModel>("0", manager.References(), manager.TsNow(), data, player);
    _player = &player;
    GlobalMapMovement& movement = _player->GlobalMapMovement();
    _player->ExchangeProperty("locations", _globalMapModel.get());
    _globalMapModel->Changed.Add<&LocationsManager::OnMapChanged>(this);
    movement.EventSpawned.Add<&LocationsManager::OnEventSpawned>(this);
    for (const auto& [id, event] : movement.Events()) {
        event->Ended.Add<&LocationsManager::OnEventEnded>(this);
        if (!event->IsVisible())
            OnEventEnded(*event, nullptr);  // it may have ended while the game was closed
    }
    // A save made inside a location resumes there. _current is set directly, since SetAsCurrent
    // would award the entrance again.
    if (movement.IsInsideLocation()) {
        _current = GetLocation(movement.GlobalMapLocationDescription().Id(), movement.CurrentLevel());
    }
}

void LocationsManager::Dispose() {
    if (!_player) return;
    _player->ExchangeProperty<IModel>("locations", nullptr);
    // Empties _player before the rest, so that a second call returns at once; the player itself
    // must still exist here.
    GlobalMapMovement& movement = std::exchange(_player, nullptr)->GlobalMapMovement();
    _globalMapModel->Changed.Remove<&LocationsManager::OnMapChanged>(this);
    for (const auto& [id, event] : movement.Events()) {
        event->Ended.Remove<&LocationsManager::OnEventEnded>(this);
    }
    movement.EventSpawned.Remove<&LocationsManager::OnEventSpawned>(this);
    _current = nullptr;
    _globalMapModel = nullptr;
}

/// The models must be freed before the design data that they point into.
void LocationsManager::OnDestroy() {
    _current = nullptr;
    _globalMapModel = nullptr;
}

std::shared_ptr<LocationModel> LocationsManager::GetLocation(std::string_view globalMapLocationId,
                                                             int level) {
    return _globalMapModel->GetLocation(*_player, globalMapLocationId, level);
}

void LocationsManager::FreeLocation(std::string_view globalMapLocationId, int level, bool force) {
    _globalMapModel->FreeLocation(globalMapLocationId, level, force);
}

void LocationsManager::SetAsCurrent(std::shared_ptr<LocationModel> location) {
    if (location == _current) return;
    GlobalMapMovement& movement = _player->GlobalMapMovement();
    // Read once, before the change, so that both rewards belong to the place where the player
    // stands now. Going from one level to another there awards its leaving and then its entering.
    const GlobalMapLocationDescription& description = movement.GlobalMapLocationDescription();
    if (_current) {
        movement.LeaveCurrentLocation();
        // The old location is still _current here, so it receives the reward before it is let go.
        description.LeaveLocationReward().Award(_current.get());
    }
    _current = std::move(location);
    if (_current) {
        movement.EnterCurrentLocation();
        description.EnterLocationReward().Award(_current.get());
    }
}

NodePtr LocationsManager::Save() {
    // Cleared before serialising, so that a change raised meanwhile would ask for another save.
    _isNeedSave = _isNeedGuaranteed = false;
    return _globalMapModel->Serialize();
}

void LocationsManager::OnMapChanged(GlobalMapModel&) {
    _isNeedSave = true;
    ++CryptoManager::LastChangeTs;
}

void LocationsManager::OnEventSpawned(GlobalMapMovement&, GlobalMapEvent& event) {
    _globalMapModel->ReloadLocation(*_player, event.MapLocation()->Id(), event.Level());
}

void LocationsManager::OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription*) {
    const IGlobalMapEventDescription& description = event.Description();
    const GlobalMapMovement& movement = _player->GlobalMapMovement();
    for (const std::string& place : description.Locations()) {
        // Compares the place, not the level: with an event at A and B and the player inside any
        // level of A, only B is freed.
        const bool isPlayerInside =
            movement.IsInsideLocation() && movement.GlobalMapLocationDescription().Id() == place;
        if (!isPlayerInside) FreeLocation(place, description.Level(), true);
    }
}

}  // namespace game
