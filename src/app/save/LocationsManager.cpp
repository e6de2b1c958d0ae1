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
    Player& player = Player::Current();
    _globalMapModel = MakeOwned<GlobalMapModel>("0", manager.References(), manager.TsNow(), data, player);
    _globalMapModel->Changed.Add<&LocationsManager::OnMapChanged>(this);
    _globalMapMovement = &player.GlobalMapMovement();
    _globalMapMovement->EventSpawned.Add<&LocationsManager::OnEventSpawned>(this);
    for (const auto& [id, event] : _globalMapMovement->Events()) {
        event->Ended.Add<&LocationsManager::OnEventEnded>(this);
        if (!event->IsVisible())
            OnEventEnded(*event, nullptr);  // it may have ended while the game was closed
    }
    if (_globalMapMovement->IsInsideLocation()) {
        _current = GetLocation(_globalMapMovement->GlobalMapLocationDescription().Id(),
                               _globalMapMovement->CurrentLevel());
    }
}

void LocationsManager::Dispose() {
    if (!_globalMapMovement) return;
    _globalMapModel->Changed.Remove<&LocationsManager::OnMapChanged>(this);
    for (const auto& [id, event] : _globalMapMovement->Events()) {
        event->Ended.Remove<&LocationsManager::OnEventEnded>(this);
    }
    std::exchange(_globalMapMovement, nullptr)->EventSpawned.Remove<&LocationsManager::OnEventSpawned>(this);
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
    return _globalMapModel->GetLocation(Player::Current(), globalMapLocationId, level);
}

void LocationsManager::FreeLocation(std::string_view globalMapLocationId, int level, bool force) {
    _globalMapModel->FreeLocation(globalMapLocationId, level, force);
}

void LocationsManager::SetAsCurrent(std::shared_ptr<LocationModel> location) {
    if (location == _current) return;
    const GlobalMapLocationDescription& description = _globalMapMovement->GlobalMapLocationDescription();
    if (_current) {
        _globalMapMovement->LeaveCurrentLocation();
        description.LeaveLocationReward().Award(_current.get());
    }
    _current = std::move(location);
    if (_current) {
        _globalMapMovement->EnterCurrentLocation();
        description.EnterLocationReward().Award(_current.get());
    }
}

NodePtr LocationsManager::Save() {
    _isNeedSave = _isNeedGuaranteed = false;
    return _globalMapModel->Serialize();
}

void LocationsManager::OnMapChanged(GlobalMapModel&) {
    _isNeedSave = true;
    ++CryptoManager::LastChangeTs;
}

void LocationsManager::OnEventSpawned(GlobalMapMovement&, GlobalMapEvent& event) {
    _globalMapModel->ReloadLocation(Player::Current(), event.MapLocation()->Id(), event.Level());
}

void LocationsManager::OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription*) {
    const IGlobalMapEventDescription& description = event.Description();
    for (const std::string& place : description.Locations()) FreeLocation(place, description.Level(), true);
}

}  // namespace game
