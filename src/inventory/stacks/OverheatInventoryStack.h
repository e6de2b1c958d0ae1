#pragma once

#include "inventory/stacks/DurabilityInventoryStack.h"

namespace game {

class ITsNow;

/// A minigun's stack: it also saves heat and rotor spin, both in seconds. The attack drives them while it
/// fires; otherwise the view lets them decay by the server clock.
class OverheatInventoryStack : public DurabilityInventoryStack {
 public:
    OverheatInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);
    void Merge(IInventoryStack& stack) override;

    // Heat in seconds of firing, from 0 to the overheat time.
    double Temperature() const { return _temperature; }
    void AddHeat(double delta, double heatMax);
    bool CheckTemperatureMax(double temperatureMax) const;
    bool CheckTemperatureMin() const;

    // Spin in seconds, from 0 to the spin-up time.
    double Rotation() const { return _rotation; }
    void AddRotation(double delta, double rotationMax);
    bool CheckRotationMax(double rotationMax) const;
    void CallRotorRotation() { OnStartRotorRotate.Raise(); }

    /// Overheated: it cannot fire until it has cooled down.
    bool CurrentOverheatState() const { return _currentOverheatState; }
    void SetCurrentOverheatState(bool state);

    // The server time of the last change of each.
    double LastShootingTime() const { return _lastShootTs; }
    void SetShootingTime(double timeNow) { _lastShootTs = timeNow; }
    double LastRotationTime() const { return _lastRotaionTs; }
    void SetRotationTime(double timeNow) { _lastRotaionTs = timeNow; }

    // Decay by the time since those stamps. A clock that runs back changes nothing.
    void UpdateCurrentTemperature(const ITsNow& timeNow, double maxTemperature);
    void UpdateCurrentRotation(const ITsNow& timeNow, double maxRotation);

    /// An attack runs and drives the values itself. Not saved.
    bool AttackActionActive() const { return _attackActionActive; }
    void SetAttackActionActive(bool value) { _attackActionActive = value; }

    Event<> OnStartRotorRotate;
    /// With the new state.
    Event<bool> OnHeatingChangeState;
    // Raised by every write, also of the same value.
    Event<double> OnTemperatureChanged;
    Event<double> OnRotationChanged;

 private:
    void SetTemperature(double value);
    void SetRotation(double value);

    Saved<double> _lastRotaionTs;
    Saved<double> _lastShootTs;
    Saved<double> _rotation;
    Saved<double> _temperature;
    Saved<bool> _currentOverheatState;
    bool _attackActionActive = false;
};

}  // namespace game
