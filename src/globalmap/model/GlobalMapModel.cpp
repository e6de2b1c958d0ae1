/*
 * Keeps the loaded levels of one global map in a vector and saves them by location id. Requests
 * arrive as a map location id and a level index, which LevelOf turns into a level description;
 * FindLocation then looks for the state with that description's id. Levels enter through
 * AttachLocation and leave through DetachLocation, which also tie and untie their Changed event,
 * so that a change inside a level is passed on as a change of the map. Time enters through the
 * clock alone, which decides when a level's builder part is reloaded.
 */
#include "globalmap/model/GlobalMapModel.h"

#include "design/GameContext.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "platform/base/Owned.h"

#include <algorithm>

namespace game {

GlobalMapModel::GlobalMapModel(std::string id, const References& references, const ITsNow& tsNow,
                               const NodePtr& save, IEntity& player)
    : Entity(std::move(id)),
      _references(references),
      _tsNow(tsNow),
      _description(references.GlobalMaps()[Id()]) {
    // An empty node is a valid save without levels; a null one is refused.
    if (!save) throw JsonError("\"locations\" is null");
    for (const JsonEntry& saved : save) {
        AtPlace(saved.Key(),
                [&] { LoadLocation(player, references.Locations()[saved.Key()], saved.Value().AsNode()); });
    }
}

GlobalMapModel::~GlobalMapModel() = default;

void GlobalMapModel::LoadLocation(IEntity& player, const LocationDescription& level, const NodePtr& save) {
    // The saved version picks one of three paths. If it is not below the design's, the state is
    // kept and its base rebuilt when due. If it is older, a level that some place of this map
    // lists is generated anew, while any other level keeps its state and just takes the new
    // version number.
    const auto location = Build(level, save);
    AttachLocation(location);
    if (location->Version() >= level.Version()) {
        if (CheckBuilderUpdateLocation(*location)) ReloadBuilderLocation(*location);
    } else if (IsOnMap(level)) {
        // The local pointer keeps the old level alive through the detach. It must be out of the
        // list before the new one joins, as both have the same id.
        DetachLocation(*location);
        GenerateLocation(player, level);
        // Skips the damage check below, because the saved state has been discarded.
        return;
    } else {
        location->SetVersion(level.Version());
    }
    location->ThrowIfDamaged();
}

std::shared_ptr<LocationModel> GlobalMapModel::GetLocation(IEntity& player,
                                                           std::string_view globalMapLocationId, int level) {
    const LocationDescription& description = LevelOf(globalMapLocationId, level);
    const auto location = FindLocation(description);
    if (!location) return GenerateLocation(player, description);
    if (CheckBuilderUpdateLocation(*location)) ReloadBuilderLocation(*location);
    return location;
}

void GlobalMapModel::FreeLocation(std::string_view globalMapLocationId, int level, bool force) {
    const LocationDescription& description = LevelOf(globalMapLocationId, level);
    const auto location = FindLocation(description);
    // Nothing has changed on this path, so Changed is not raised.
    if (!location || (description.Serializable() && !force)) return;
    DetachLocation(*location);
    CallChanged();
}

void GlobalMapModel::ReloadLocation(IEntity& player, std::string_view globalMapLocationId, int level) {
    const LocationDescription& description = LevelOf(globalMapLocationId, level);
    const auto location = FindLocation(description);
    if (!location) return;
    // Detached first, or FindLocation would go on returning the old level, which stands earlier in
    // the list. Whoever still shares the old level keeps a working object that no longer reports
    // to this map.
    DetachLocation(*location);
    GenerateLocation(player, description);
}

const LocationModel* GlobalMapModel::TryGetLocation(std::string_view globalMapLocationId, int level) const {
    return FindLocation(LevelOf(globalMapLocationId, level)).get();
}

bool GlobalMapModel::LocationAlive(std::string_view globalMapLocationId, int level) const {
    return TryGetLocation(globalMapLocationId, level) != nullptr;
}

int GlobalMapModel::StackAmount(std::string_view stackId) const {
    int amount = 0;
    for (const auto& location : _locations) amount += location->StackAmount(stackId);
    return amount;
}

NodePtr GlobalMapModel::Serialize() const {
    const NodePtr node = JsonNode::Make(_locations.size());
    // Ids are the keys here, so two attached levels with one id would overwrite each other in the
    // save.
    for (const auto& location : _locations) node->Set(location->Id(), location->Serialize());
    return node;
}

const LocationDescription& GlobalMapModel::LevelOf(std::string_view globalMapLocationId, int level) const {
    return _description.Locations()[globalMapLocationId].Level(level);
}

bool GlobalMapModel::IsOnMap(const LocationDescription& level) const {
    return std::ranges::any_of(_description.Locations(), [&](const auto& entry) {
        // Compares addresses, which works because both sides point at the descriptions held by
        // References.
        return std::ranges::count(entry.item->Levels(), &level) > 0;
    });
}

std::shared_ptr<LocationModel> GlobalMapModel::FindLocation(const LocationDescription& level) const {
    const auto found = std::ranges::find(_locations, level.Id(), &LocationModel::Id);
    return found == _locations.end() ? nullptr : *found;
}

std::shared_ptr<LocationModel> GlobalMapModel::Build(const LocationDescription& level,
                                                     const NodePtr& save) const {
    return MakeOwned<LocationModel>(level.Id(), _references, _tsNow, save);
}

std::shared_ptr<LocationModel> GlobalMapModel::GenerateLocation(IEntity& player,
                                                                const LocationDescription& level) {
    const auto location = AtPlace(level.Id(), [&] {
        // An empty node stands for a level without a past; Init then fills it for this player.
        const auto built = Build(level, JsonNode::Make());
        built->Init(&player);
        return built;
    });
    // Attached after Init, so that changes made during the setup do not reach the map's listeners.
    // They hear of the new level once, through the call below.
    AttachLocation(location);
    CallChanged();
    return location;
}

void GlobalMapModel::AttachLocation(std::shared_ptr<LocationModel> location) {
    location->Changed.Add<&GlobalMapModel::OnLocationChanged>(this);
    _locations.push_back(std::move(location));
}

void GlobalMapModel::DetachLocation(LocationModel& location) {
    // Needed because a scene may hold the level longer than the map does, and its later changes
    // must not be reported here.
    location.Changed.Remove<&GlobalMapModel::OnLocationChanged>(this);
    std::erase_if(_locations, [&](const auto& held) { return held.get() == &location; });
}

bool GlobalMapModel::CheckBuilderUpdateLocation(const LocationModel& location) const {
    const double period = location.Description().BuilderUpdatePeriod();
    // A period of 0 or less means the base is never due. Otherwise the limit is inclusive: with a
    // period of 3600 and a last update at 1000, it is due from 4600 on.
    return period > 0 && period <= _tsNow.Now() - location.LastUpdate();
}

void GlobalMapModel::ReloadBuilderLocation(LocationModel& location) {
    location.ReloadBuilder();
    CallChanged();
}

}  // namespace game
