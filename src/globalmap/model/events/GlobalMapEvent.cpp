/*
 * Runs the life cycle of one map event on the server clock: Set starts it, Pause and Resume stop
 * and restart its countdown, and Update ends it. The end time, the time of the last update and the
 * kept remainder carry the state and are saved, so an end that passed while the game was closed is
 * still noticed. Each transition changes the fields first and then raises its own event, followed
 * by Changed.
 */
#include "globalmap/model/events/GlobalMapEvent.h"

#include "design/GameContext.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "platform/base/Log.h"
#include "rules/Arguments.h"
#include "rules/IReward.h"

#include <algorithm>

namespace game {
namespace {

double Now() { return GameContext::Current().TsNow().Now(); }

}  // namespace

GlobalMapEvent::GlobalMapEvent(std::string id, const GlobalMapDescription& map,
                               const IGlobalMapEventDescription& description, const NodePtr& save)
    : _id(std::move(id)),
      _description(description),
      _ts(Raw::GetDouble(save, "ts", 0)),
      _lastTs(Raw::GetDouble(save, "last_ts", 0)),
      _pauseDeltaTime(Raw::GetDouble(save, "pause_delta_time", 0)),
      _level(Raw::GetInt(save, "level", 0)) {
    const std::string location = Raw::GetString(save, "map_location_id", "");
    if (!location.empty()) _mapLocationDescription = &map.Locations()[location];
}

NodePtr GlobalMapEvent::Serialize() const {
    const NodePtr node = JsonNode::Make(5);
    node->Set("ts", _ts);
    node->Set("last_ts", _lastTs);
    node->Set("pause_delta_time", _pauseDeltaTime);
    // The place is saved only while the event still has time left, so an event that was over when
    // saved loads with a null location.
    if (_mapLocationDescription && (Now() < _ts || IsPaused())) {
        node->Set("map_location_id", _mapLocationDescription->Id());
    }
    node->Set("level", _level);
    return node;
}

bool GlobalMapEvent::IsVisible() const { return IsPaused() || _ts >= Now(); }

bool GlobalMapEvent::Check(const IEntity& player) const { return !IsVisible() && _description.Check(player); }

void GlobalMapEvent::Update(IEntity& player) {
    const double now = Now();
    // The end is due when it lies after the last update and not after now. With an end at 150, a
    // last update at 100 and now 160 it fires; the next update sees 160 as the last one and does
    // not repeat it. A never spawned event has 0 for both and stays silent.
    if (!IsPaused() && now >= _ts && _ts > _lastTs) End(player);
    _lastTs = now;
}

void GlobalMapEvent::End(IEntity& player) {
    _startTs = 0;
    Arguments arguments;
    // Passes the planned end, not the present time, which may be much later if the game was
    // closed.
    arguments.AddDouble("event_end_ts", _ts);
    _description.CompletePlayerReward().Award(&player, &arguments);
    Log("Event Ended");
    Ended.Raise(*this, _mapLocationDescription);
    Changed.Raise(*this);
}

void GlobalMapEvent::Set(IEntity& player, const GlobalMapLocationDescription& mapLocation, double duration,
                         int level) {
    // A remainder left from a pause would make the new spawn count as paused.
    _pauseDeltaTime = 0;
    _mapLocationDescription = &mapLocation;
    _level = level;
    _startTs = Now();
    _ts = _startTs + duration;
    _description.PlayerReward().Award(&player);
    Started.Raise(*this, _mapLocationDescription, _ts);
    Changed.Raise(*this);
}

void GlobalMapEvent::Pause(double ts) {
    const bool isEndAwarded = _lastTs >= _ts;  // nothing remains, though `ts` may be earlier
    // With an end at 200 and a last update at 120, pausing at 150 keeps 50 seconds. If the last
    // update was at 210, the end has been awarded: 200 - 210 = -10, so the event does not become
    // paused and cannot be awarded again.
    _pauseDeltaTime = _ts - (isEndAwarded ? std::max(ts, _lastTs) : ts);
    Paused.Raise(*this, _mapLocationDescription, _pauseDeltaTime);
    Changed.Raise(*this);
}

void GlobalMapEvent::Resume() {
    // With 50 seconds kept, resuming at 1000 sets the end to 1050. Call it for a paused event,
    // since with nothing kept the end would become the present time.
    _ts = Now() + _pauseDeltaTime;
    _pauseDeltaTime = 0;
    Resumed.Raise(*this, _mapLocationDescription);
    Changed.Raise(*this);
}

}  // namespace game
