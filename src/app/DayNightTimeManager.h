#pragma once

#include "app/ManagerBase.h"
#include "platform/base/Event.h"
#include "platform/base/math/Curve.h"

namespace game {

enum class DayNightState { Day, Night, Morning, Evening };

/// The time of day, in hours from 0 to 24. Either one server hour is a game day, or the day runs at its own
/// speed. Lighting, reflections and clocks follow it.
class DayNightTimeManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;
    void OnUpdate() override;

    float CurrentTime() const { return _currentTime; }
    /// Since midnight, for clocks.
    float CurrentTimeSeconds() const { return _currentTime * 3600; }
    DayNightState CurrentState() const { return _currentState; }
    /// False when the night begins, true when it ends.
    Event<bool> OnChangeDay;

 private:
    float HoursNow();

    bool _useDeviceTime = true;
    float _customTime = 12;  // starting hour when the day runs at its own speed
    float _dayNightCycleSpeed = 0.001f;
    float _dayNightUpdateSpeed = 0.5f;
    Curve _timeCurve;  // remaps the fraction of the day; empty: identity

    const GameManager* _manager = nullptr;
    float _currentTime = 0;
    DayNightState _currentState = DayNightState::Day;
};

}  // namespace game
