#pragma once

#include "globalmap/model/events/IGlobalMapEvent.h"

namespace game {

class GlobalMapDescription;

/// The state follows from two numbers: paused while `_pauseDeltaTime` is above 0, else running until `_ts`.
class GlobalMapEvent : public IGlobalMapEvent {
 public:
    GlobalMapEvent(std::string id, const GlobalMapDescription& map,
                   const IGlobalMapEventDescription& description, const NodePtr& save);

    const std::string& Id() const override { return _id; }
    const IGlobalMapEventDescription& Description() const override { return _description; }
    const GlobalMapLocationDescription* MapLocation() const override { return _mapLocationDescription; }
    int Level() const override { return _level; }
    double Ts() const override { return _ts; }
    double StartTs() const override { return _startTs; }
    bool IsVisible() const override;
    double PauseDeltaTime() const override { return _pauseDeltaTime; }
    bool IsPaused() const override { return _pauseDeltaTime > 0; }

    void Update(IEntity& player) override;
    void Pause(double ts) override;
    void Resume() override;
    bool Check(const IEntity& player) const override;
    void Set(IEntity& player, const GlobalMapLocationDescription& mapLocation, double duration,
             int level) override;
    NodePtr Serialize() const override;

 private:
    void End(IEntity& player);

    std::string _id;
    const IGlobalMapEventDescription& _description;
    double _ts;
    double _startTs = 0;
    double _lastTs;  // time of the last update
    double _pauseDeltaTime;
    int _level;
    const GlobalMapLocationDescription* _mapLocationDescription = nullptr;
};

}  // namespace game
