/*
 * Tracks a weapon's heat and spin as clamped numbers of seconds, each with its own time stamp in
 * the save node. An update takes the time since the stamp off the value, then moves the stamp. All
 * changes go through the two private setters, so each write is saved first and then raised as an
 * event.
 */
#include "inventory/stacks/OverheatInventoryStack.h"

#include "design/GameContext.h"
#include "design/RawNodeExtension.h"

#include <algorithm>

namespace game {
namespace {

// Tolerance for the rounding error of summed frame times.
constexpr double Bias = 0.01;

double Clamp(double value, double maximum) { return std::max(0.0, std::min(maximum, value)); }

}  // namespace

// The keys read here are the ones the fields save under, so the inherited Clone, which passes this
// node as the save, carries heat, spin and stamps over.
OverheatInventoryStack::OverheatInventoryStack(const std::string& id, const NodePtr& design,
                                               const NodePtr& save)
    : DurabilityInventoryStack(id, design, save),
      _lastRotaionTs(Node(), "last_rotation_ts", Raw::GetDouble(save, "last_rotation_ts", 0)),
      _lastShootTs(Node(), "last_shooting_ts", Raw::GetDouble(save, "last_shooting_ts", 0)),
      _rotation(Node(), "rotation", Raw::GetDouble(save, "rotation", 0)),
      _temperature(Node(), "temperature", Raw::GetDouble(save, "temperature", 0)),
      _currentOverheatState(Node(), "overheat", Raw::GetBool(save, "overheat", false)) {}

// The base class ignores a merge silently; this kind reports it as an error.
void OverheatInventoryStack::Merge(IInventoryStack&) {
    throw std::logic_error("Extended stack merge is not supported");
}

// The limit comes from the caller and is not stored. A negative delta cools, down to 0 at most.
void OverheatInventoryStack::AddHeat(double delta, double heatMax) {
    SetTemperature(Clamp(_temperature + delta, heatMax));
}
void OverheatInventoryStack::AddRotation(double delta, double rotationMax) {
    SetRotation(Clamp(_rotation + delta, rotationMax));
}

// Summed steps can end just short of the limit, so 4.995 already counts as 5.
bool OverheatInventoryStack::CheckTemperatureMax(double temperatureMax) const {
    return _temperature + Bias >= temperatureMax;
}
bool OverheatInventoryStack::CheckTemperatureMin() const { return _temperature - Bias <= 0; }
bool OverheatInventoryStack::CheckRotationMax(double rotationMax) const {
    return _rotation + Bias >= rotationMax;
}

void OverheatInventoryStack::SetCurrentOverheatState(bool state) {
    // Setting the same state again raises no event, unlike the heat and spin setters.
    if (state == _currentOverheatState) return;
    _currentOverheatState = state;
    OnHeatingChangeState.Raise(state);
}

void OverheatInventoryStack::UpdateCurrentTemperature(const ITsNow& timeNow, double maxTemperature) {
    const double elapsed = timeNow.Now() - _lastShootTs;
    // An update at the same or an earlier time leaves the stamp alone too, so decay resumes once
    // the clock has passed it.
    if (elapsed <= 0) return;
    AddHeat(-elapsed, maxTemperature);
    // Without moving the stamp the next update would subtract the same seconds again. From 1000 to
    // 1003, heat 5 drops to 2 once.
    _lastShootTs = timeNow.Now();
}
void OverheatInventoryStack::UpdateCurrentRotation(const ITsNow& timeNow, double maxRotation) {
    const double elapsed = timeNow.Now() - _lastRotaionTs;
    if (elapsed <= 0) return;
    AddRotation(-elapsed, maxRotation);
    _lastRotaionTs = timeNow.Now();
}

void OverheatInventoryStack::SetTemperature(double value) {
    _temperature = value;
    OnTemperatureChanged.Raise(value);
}
void OverheatInventoryStack::SetRotation(double value) {
    _rotation = value;
    OnRotationChanged.Raise(value);
}

}  // namespace game
