#pragma once

#include "platform/base/Event.h"
#include "rules/Entity.h"

namespace game {

class GlobalMapDescription;
class ITsNow;
class LocationDescription;
class LocationModel;
class References;

/// The states of the levels that are currently loaded, saved as the top-level node "locations". Owned by the
/// locations manager. A level is generated when first needed and dropped on leaving unless it is
/// serializable.
///
/// Levels are addressed by map location id and level index, but stored by location id: a level that two map
/// locations list has one state.
class GlobalMapModel : public Entity, public ISerializableNode {
 public:
    /// Regenerates saved levels whose design version has grown and rebuilds bases that are due.
    GlobalMapModel(std::string id, const References& references, const ITsNow& tsNow, const NodePtr& save,
                   IEntity& player);
    ~GlobalMapModel() override;

    const GlobalMapDescription& Description() const { return _description; }

    /// Generates the level if it is not loaded, and rebuilds its base if that is due. The scene that shows a
    /// level shares it, because the level may be freed before the scene ends.
    std::shared_ptr<LocationModel> GetLocation(IEntity& player, std::string_view globalMapLocationId,
                                               int level);
    /// Drops the level; a serializable one only with `force`.
    void FreeLocation(std::string_view globalMapLocationId, int level, bool force);
    /// Replaces the level by a freshly generated one, if it is loaded.
    void ReloadLocation(IEntity& player, std::string_view globalMapLocationId, int level);
    /// Null unless the level is loaded.
    const LocationModel* TryGetLocation(std::string_view globalMapLocationId, int level) const;
    bool LocationAlive(std::string_view globalMapLocationId, int level) const;
    /// How many of an item lie in the loaded levels.
    int StackAmount(std::string_view stackId) const;

    NodePtr Serialize() const override;

    /// A level was added, dropped or changed.
    Event<GlobalMapModel&> Changed;

 private:
    const LocationDescription& LevelOf(std::string_view globalMapLocationId, int level) const;
    bool IsOnMap(const LocationDescription& level) const;
    std::shared_ptr<LocationModel> FindLocation(const LocationDescription& level) const;
    std::shared_ptr<LocationModel> Build(const LocationDescription& level, const NodePtr& save) const;
    void LoadLocation(IEntity& player, const LocationDescription& level, const NodePtr& save);
    std::shared_ptr<LocationModel> GenerateLocation(IEntity& player, const LocationDescription& level);
    void AttachLocation(std::shared_ptr<LocationModel> location);
    void DetachLocation(LocationModel& location);
    bool CheckBuilderUpdateLocation(const LocationModel& location) const;
    void ReloadBuilderLocation(LocationModel& location);
    void OnLocationChanged(LocationModel&) { CallChanged(); }
    void CallChanged() { Changed.Raise(*this); }

    const References& _references;
    const ITsNow& _tsNow;
    const GlobalMapDescription& _description;
    std::vector<std::shared_ptr<LocationModel>> _locations;  // a handful, in save order
};

}  // namespace game
