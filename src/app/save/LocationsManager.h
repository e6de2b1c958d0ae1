#pragma once

#include "app/ManagerBase.h"
#include "app/save/ISaveManager.h"

#include <memory>
#include <string_view>

namespace game {

class GlobalMapEvent;
class GlobalMapLocationDescription;
class GlobalMapModel;
class GlobalMapMovement;
class LocationModel;
class Player;

/// Owns the location states, built from the save node "locations", and tracks which one the player is inside.
class LocationsManager final : public ManagerBase, public ISaveManager {
 public:
    LocationsManager();
    ~LocationsManager() override;

    void Init(GameManager&) override {}
    /// The player must exist already.
    void Init(GameManager& manager, const NodePtr& data);
    void Dispose() override;
    void OnDestroy() override;

    /// From Init to Dispose.
    GlobalMapModel& GlobalMap() const { return *_globalMapModel; }
    /// Generates the level if it is not loaded.
    std::shared_ptr<LocationModel> GetLocation(std::string_view globalMapLocationId, int level);
    void FreeLocation(std::string_view globalMapLocationId, int level, bool force);

    /// Null while the player is outside.
    LocationModel* Current() const { return _current.get(); }
    /// Leaves the current location and enters the given one, with the rewards of both steps. Null only
    /// leaves.
    void SetAsCurrent(std::shared_ptr<LocationModel> location);

    void SetIsNeedGuaranteed(bool needed) { _isNeedGuaranteed = needed; }
    bool IsNeedSave() const override { return _isNeedSave; }
    bool IsNeedImportantSave() const override { return false; }
    bool IsNeedGuaranteed() const override { return _isNeedGuaranteed; }
    NodePtr Save() override;

 private:
    void OnMapChanged(GlobalMapModel&);
    void OnEventSpawned(GlobalMapMovement&, GlobalMapEvent& event);
    /// A map event's place is kept between visits, so that it can be looted only once, but not beyond its
    /// end, unless the player is still inside.
    void OnEventEnded(GlobalMapEvent& event, const GlobalMapLocationDescription*);

    Owned<GlobalMapModel> _globalMapModel;
    Player* _player = nullptr;  // from Init to Dispose
    std::shared_ptr<LocationModel> _current;
    bool _isNeedSave = false;
    bool _isNeedGuaranteed = false;
};

}  // namespace game
