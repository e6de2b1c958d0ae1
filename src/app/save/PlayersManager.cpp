/*
 * Builds the player profile from the save, makes it the context's player and turns its change
 * events into flags that the save manager polls. A new Init releases the old profile first; Save
 * returns the profile's node and lowers the flags.
 */
#include "app/save/PlayersManager.h"

#include "app/GameManager.h"
#include "app/save/CryptoManager.h"
#include "design/References.h"
#include "world/player/Migrations.h"
#include "world/player/Player.h"

namespace game {

PlayersManager::PlayersManager() = default;
PlayersManager::~PlayersManager() = default;

void PlayersManager::Init(GameManager& manager, const NodePtr& data) {
    Init(manager);
    // Requests a save right after loading, so that a migrated profile reaches the disk without any
    // further change.
    _isNeedSave = _isNeedImportantSave = true;
    // Rules run while the profile is built; they must not see the one it replaces.
    ReleasePlayer();
    _self = AtPlace("player",
                    [&] { return MakeOwned<Player>("0", manager.References(), manager.TsNow(), data); });
    GameContext::Current().SetPlayer(_self.get());
    _self->OnChangePlayer.Add<&PlayersManager::OnChangePlayer>(this);
    _self->OnImportantChangePlayer.Add<&PlayersManager::ImportantChangePlayer>(this);
    MigrationManager::Standard(manager.References().Migrations()).Convert(*_self);
    _players[_self->IdUser()] = _self.get();
}

void PlayersManager::ReleasePlayer() {
    // The context must let go of the profile before it is freed.
    if (_self) GameContext::Current().SetPlayer(nullptr);
    _players.clear();
    _self = nullptr;
}

/// The profile must be freed before the design data that it points into.
void PlayersManager::OnDestroy() { ReleasePlayer(); }

void PlayersManager::OnUpdate() {
    // _manager is null until Init, which also precedes _self; hence the order of the tests.
    if (_self && _manager->Player()) _self->UpdateTime(_manager->TsNow().Now());
}

void PlayersManager::OnChangePlayer() {
    _isNeedSave = true;
    ++CryptoManager::LastChangeTs;
}

void PlayersManager::ImportantChangePlayer() {
    _isNeedImportantSave = true;
    ++CryptoManager::LastChangeTs;
}

NodePtr PlayersManager::Save() {
    _isNeedSave = _isNeedImportantSave = _isNeedGuaranteed = false;
    return _self->Serialize();
}

}  // namespace game
