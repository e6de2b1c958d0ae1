#pragma once

#include "app/ManagerBase.h"
#include "app/save/ISaveManager.h"

#include <map>
#include <string>

namespace game {

class Player;

/// Owns the player profile, built from the save node "player", and turns its changes into save requests.
class PlayersManager final : public ManagerBase, public ISaveManager {
 public:
    PlayersManager();
    ~PlayersManager() override;

    void Init(GameManager& manager) override { _manager = &manager; }
    /// Builds and migrates the profile and makes it the context's player.
    void Init(GameManager& manager, const NodePtr& data);
    void Dispose() override {}
    void OnUpdate() override;
    void OnDestroy() override;

    /// Null until a save is loaded.
    Player* Self() const { return _self.get(); }
    /// By IdUser; holds Self alone.
    const std::map<std::string, Player*>& Players() const { return _players; }

    void OnChangePlayer();
    void ImportantChangePlayer();
    void SetIsNeedGuaranteed(bool needed) { _isNeedGuaranteed = needed; }

    bool IsNeedSave() const override { return _isNeedSave; }
    bool IsNeedImportantSave() const override { return _isNeedImportantSave; }
    bool IsNeedGuaranteed() const override { return _isNeedGuaranteed; }
    NodePtr Save() override;

 private:
    void ReleasePlayer();

    GameManager* _manager = nullptr;
    Owned<Player> _self;
    std::map<std::string, Player*> _players;
    bool _isNeedSave = false;
    bool _isNeedImportantSave = false;
    bool _isNeedGuaranteed = false;
};

}  // namespace game
