#pragma once

#include "inventory/stacks/DurabilityInventoryStack.h"

namespace game {

class ITsNow;

/// A minigun: beside its durability it keeps how hot it is and how fast its barrels turn, both in seconds. A
/// gun put away hot is still hot when it is taken up again, less the time that passed. The attack drives both
/// while it fires, the view lets them fall while it does not.
class OverheatInventoryStack : public DurabilityInventoryStack {
 public:
    OverheatInventoryStack(const std::string& id, const NodePtr& design, const NodePtr& save);
    void Merge(IInventoryStack& stack) override;

    // Seconds of firing, 0 to the time after which the gun is too hot.
    double Temperature() const { return _temperature; }
    void AddHeat(double delta, double heatMax);
    bool CheckTemperatureMax(double temperatureMax) const;
    bool CheckTemperatureMin() const;

    // Seconds of turning, 0 to the time that the barrels need to reach their full speed.
    double Rotation() const { return _rotation; }
    void AddRotation(double delta, double rotationMax);
    bool CheckRotationMax(double rotationMax) const;
    void CallRotorRotation() { OnStartRotorRotate.Raise(); }

    /// It has been too hot and may not fire before it is cold.
    bool CurrentOverheatState() const { return _currentOverheatState; }
    void SetCurrentOverheatState(bool state);

    // The server time of the last change of each.
    double LastShootingTime() const { return _lastShootTs; }
    void SetShootingTime(double timeNow) { _lastShootTs = timeNow; }
    double LastRotationTime() const { return _lastRotaionTs; }
    void SetRotationTime(double timeNow) { _lastRotaionTs = timeNow; }

    // Let both fall by the time that passed since then. A clock that runs back changes nothing.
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
