#pragma once

#include "design/Description.h"
#include "design/FloatRange.h"

#include <vector>

namespace game {

class GlobalMapLocationDescription;
class IEntity;
class IRequirement;
class IReward;

/// Design of a map event: when it may spawn, where, and for how long.
class IGlobalMapEventDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IGlobalMapEventDescription>(const std::string& id, const NodePtr& node);
    using MapLocations = std::vector<const GlobalMapLocationDescription*>;
    using TypedDescription::TypedDescription;

    /// Ids of the map locations where it may take place.
    virtual const std::vector<std::string>& Locations() const = 0;
    virtual const IRequirement& PlayerRequirement() const = 0;
    /// Awarded at the spawn.
    virtual const IReward& PlayerReward() const = 0;
    /// Awarded at the end, with the argument "event_end_ts".
    virtual const IReward& CompletePlayerReward() const = 0;
    /// Index of the level where it takes place.
    virtual int Level() const = 0;

    virtual bool Check(const IEntity& player) const = 0;
    virtual MapLocations GetPossibleLocations(const IEntity& player) const = 0;
    /// Duration in seconds; 0 rules the map location out.
    virtual double CalculateEventTime(const IEntity& player,
                                      const GlobalMapLocationDescription& mapLocation) const = 0;
};

/// The keys that both kinds share.
class GlobalMapEventDescription : public IGlobalMapEventDescription {
 public:
    GlobalMapEventDescription(const std::string& id, const NodePtr& node);
    ~GlobalMapEventDescription() override;

    const std::vector<std::string>& Locations() const override { return _locations; }
    const IRequirement& PlayerRequirement() const override { return *_playerRequirement; }
    const IReward& PlayerReward() const override { return *_playerReward; }
    const IReward& CompletePlayerReward() const override { return *_completePlayerReward; }
    int Level() const override { return _level; }
    bool Check(const IEntity& player) const override;

 protected:
    MapLocations AllLocations(const IEntity& player) const;

 private:
    std::vector<std::string> _locations;
    std::unique_ptr<const IRequirement> _playerRequirement;
    std::unique_ptr<const IReward> _playerReward, _completePlayerReward;
    int _level;
};

/// Spawns with a fixed probability, at any of its locations, for a random time.
class RandomGlobalMapEventDescription : public GlobalMapEventDescription {
 public:
    RandomGlobalMapEventDescription(const std::string& id, const NodePtr& node);

    bool Check(const IEntity& player) const override;
    MapLocations GetPossibleLocations(const IEntity& player) const override { return AllLocations(player); }
    double CalculateEventTime(const IEntity&, const GlobalMapLocationDescription&) const override {
        return _timeRange.Sample();
    }

 private:
    float _probability;
    FloatRange _timeRange;
};

/// Spawns when the player is low on energy, placed and timed by that energy. An "easy" player gets an event
/// within running reach that lasts a multiple of the walk. Any other gets one beyond their present energy but
/// within a full bar, which ends before they could walk there or recover enough to run.
class RegularGlobalMapEventDescription : public GlobalMapEventDescription {
 public:
    RegularGlobalMapEventDescription(const std::string& id, const NodePtr& node);
    ~RegularGlobalMapEventDescription() override;

    bool Check(const IEntity& player) const override;
    MapLocations GetPossibleLocations(const IEntity& player) const override;
    double CalculateEventTime(const IEntity& player,
                              const GlobalMapLocationDescription& mapLocation) const override;

 private:
    int _eventEnergyEps;  // margin, in units of energy
    int _eventMinTime;
    FloatRange _eventEasyRange;
    float _maxEnergyPercent, _easyMaxEnergyPercent;  // 0 to 1
    std::unique_ptr<const IRequirement> _easyRequirement;
};

}  // namespace game
