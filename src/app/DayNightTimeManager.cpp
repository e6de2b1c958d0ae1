/*
 * Turns the server clock, or an hour that it advances itself, into the hour of the game day. Each
 * update takes the raw hour, remaps it through the optional curve, derives the state from the
 * result and raises the event only when night begins or ends. Updates do nothing before Init and
 * after Dispose, since the clock comes from the manager.
 */
#include "app/DayNightTimeManager.h"

#include "app/GameManager.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

DayNightState StateAt(float hour) {
    if (hour >= 5 && hour < 11) return DayNightState::Morning;
    if (hour >= 11 && hour < 18) return DayNightState::Day;
    if (hour >= 18 && hour < 21) return DayNightState::Evening;
    return DayNightState::Night;
}

}  // namespace

void DayNightTimeManager::Read(Fields& fields) {
    fields.Get("useDeviceTime", _useDeviceTime);
    fields.Get("customTime", _customTime);
    fields.Get("dayNightCycleSpeed", _dayNightCycleSpeed);
    fields.Get("dayNightUpdateSpeed", _dayNightUpdateSpeed);
    std::vector<Vector2> keyframes;
    fields.Get("timeCurve", keyframes);
    std::vector<Curve::Point> points;
    for (const Vector2 keyframe : keyframes) points.push_back({keyframe.x, keyframe.y});
    _timeCurve = Curve::Through(points);
}

void DayNightTimeManager::Init(GameManager& manager) { _manager = &manager; }

void DayNightTimeManager::Dispose() { _manager = nullptr; }

float DayNightTimeManager::HoursNow() {
    // The position within the server hour, scaled to 24: 750 seconds give 750 / 3600 * 24 = 5, the
    // start of the morning.
    if (_useDeviceTime) return static_cast<float>(std::fmod(_manager->TsNow().Now(), 3600) / 3600 * 24);
    _customTime += _dayNightCycleSpeed * _dayNightUpdateSpeed * static_cast<float>(Time().delta);
    if (_customTime > 24) _customTime -= 24;
    if (_customTime < 0) _customTime += 24;
    return _customTime;
}

void DayNightTimeManager::OnUpdate() {
    if (!_manager) return;
    _currentTime = HoursNow();
    // The curve works on fractions of the day, so an output of 0.5 is hour 12; the clamp catches a
    // curve that overshoots.
    if (!_timeCurve.Keys().empty())
        _currentTime = std::clamp(_timeCurve.At(_currentTime / 24) * 24, 0.0f, 24.0f);
    const bool wasNight = _currentState == DayNightState::Night;
    _currentState = StateAt(_currentTime);
    const bool isNight = _currentState == DayNightState::Night;
    if (isNight != wasNight) OnChangeDay.Raise(!isNight);
}

}  // namespace game
