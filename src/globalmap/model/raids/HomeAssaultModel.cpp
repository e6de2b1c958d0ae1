/*
 * Drives the raids on the player's home as timed state machines on the server clock.
 * HomeAssaultModels builds one raid per description, starts those whose Check passes, updates them
 * and passes on their Changed events. A raid normally goes from DEACTIVE to RUN on Activate, to
 * ASSAULT when Update finds the travel time over, to SPAWN when told so, and back to DEACTIVE. The
 * saved start time and durations let Update catch up after a break.
 */
#include "globalmap/model/raids/HomeAssaultModel.h"

#include "design/GameContext.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/RoadPart.h"
#include "platform/base/random/Random.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

namespace game {
namespace {

double Now() { return GameContext::Current().TsNow().Now(); }

}  // namespace

HomeAssaultDescription::HomeAssaultDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _periodTime(Raw::GetInt(node, "period_time", 0)),
      _outLocations(Raw::GetIdList(node, "out_locations", MapLocationIds)),
      _wayTimeRange(FloatRange::Read(node, "way_time_range")),
      _assaultTimeRange(FloatRange::Read(node, "assault_time_range")) {
    // Activate picks an origin from this list, so an empty one is refused at loading.
    if (_outLocations.empty()) throw JsonError("\"out_locations\" must not be empty");
}

HomeAssaultDescription::~HomeAssaultDescription() = default;

HomeAssaultModel::HomeAssaultModel(const HomeAssaultDescription& description, const NodePtr& save)
    : Entity(description.Id()),
      _description(description),
      _state(Raw::GetInt(save, "state", DEACTIVE)),
      _startTime(Raw::GetDouble(save, "start_time", 0)),
      _outLocationId(Raw::GetString(save, "out_location_id", "")),
      _wayTime(Raw::GetDouble(save, "way_time", 0)),
      _assaultTime(Raw::GetDouble(save, "assault_time", 0)),
      _signA(Raw::GetFloat(save, "sign_a", 0)),
      _signB(Raw::GetFloat(save, "sign_b", 0)) {}

// Each call refills and returns the same node, so a result kept by the caller changes with the
// next call.
NodePtr HomeAssaultModel::Serialize() const {
    _dict->Set("state", _state);
    _dict->Set("start_time", _startTime);
    _dict->Set("out_location_id", _outLocationId);
    _dict->Set("way_time", _wayTime);
    _dict->Set("assault_time", _assaultTime);
    _dict->Set("sign_a", _signA);
    _dict->Set("sign_b", _signB);
    return _dict;
}

bool HomeAssaultModel::Check(const IEntity& player) const {
    // The period runs from the last start: a raid begun at 1000 with a period of 3600 allows the
    // next from 4600. If the raid lasts longer than that, the state still blocks a new one.
    return _description.Requirement().Check(&player) && _state == DEACTIVE &&
           Now() >= _startTime + _description.PeriodTime();
}

void HomeAssaultModel::Activate() {
    const std::vector<std::string>& origins = _description.OutLocations();
    // The fields are set before the events are raised, so listeners see the complete new raid.
    _state = RUN;
    _startTime = Now();
    _outLocationId = Random::Shared().Pick(origins);
    _wayTime = _description.WayTimeRange().Sample();
    _signA = RandomRoadSign();
    _signB = RandomRoadSign();
    Runed.Raise();
    Changed.Raise(*this);
}

void HomeAssaultModel::Update() {
    const double now = Now();
    // Both phases are measured from the planned arrival, not from the update that notices it. With
    // start 1000, way 60 and assault 30, arrival is 1060: an update at 1070 begins an assault that
    // is over after 1090.
    const double arrival = _startTime + _wayTime;
    if (_state == RUN && now > arrival) {
        _assaultTime = _description.AssaultTimeRange().Sample();
        // In the same example a first update at 1100 goes straight from RUN to DEACTIVE, and
        // Assaulted is not raised.
        if (now >= arrival + _assaultTime) return Deactivate();  // it all happened while the game was closed
        _state = ASSAULT;
        Assaulted.Raise();
    } else if ((_state == ASSAULT || _state == SPAWN) && now > arrival + _assaultTime) {
        Deactivate();
    }
}

// Leaves the times alone, so Update still ends the raid when the assault time is over.
void HomeAssaultModel::Spawn() {
    _state = SPAWN;
    Changed.Raise(*this);
}

void HomeAssaultModel::Deactivate() {
    _state = DEACTIVE;
    // The start time is left in place because Check counts the period from it.
    _outLocationId.clear();
    _wayTime = _assaultTime = 0;
    Deactivated.Raise();
    Changed.Raise(*this);
}

HomeAssaultModels::HomeAssaultModels(const Descriptions<HomeAssaultDescription>& descriptions,
                                     const NodePtr& save)
    : Entity("home_assaults") {
    for (const auto& [id, description] : descriptions) {
        // Each model has its own allocation, so the pointer registered as a property stays valid
        // when the vector grows. The id is also the key under which Serialize stores the raid.
        _raids.push_back(std::make_unique<HomeAssaultModel>(*description, Raw::TryGetNode(save, id)));
        AddProperty(id, _raids.back().get())->Changed.Add<&HomeAssaultModels::OnRaidChanged>(this);
    }
}

void HomeAssaultModels::Activate(const IEntity& player) {
    for (const auto& raid : _raids) {
        if (raid->Check(player)) raid->Activate();
    }
}

void HomeAssaultModels::Update() {
    for (const auto& raid : _raids) raid->Update();
}

bool HomeAssaultModels::IsUnderAttack() const {
    return std::ranges::any_of(_raids,
                               [](const auto& it) { return it->State() >= HomeAssaultModel::ASSAULT; });
}

NodePtr HomeAssaultModels::Serialize() const {
    const NodePtr node = JsonNode::Make(_raids.size());
    for (const auto& raid : _raids) node->Set(raid->Id(), raid->Serialize());
    return node;
}

}  // namespace game
