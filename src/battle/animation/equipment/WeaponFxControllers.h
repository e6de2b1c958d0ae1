#pragma once

#include "platform/base/math/Curve.h"
#include "ui/ControllerBase.h"

namespace platform {
class Drawable;
}

namespace game {

class MinigunAttackActionDescription;
class OverheatInventoryStack;

/// An effect of a held weapon that plays on every hit report and stops when the weapon is put away.
class WeaponFxController : public Component {
 public:
    virtual void Play() = 0;
    virtual void Stop() = 0;
};

/// Each shot spins a part faster and, under sustained fire, makes it glow. Speeds are degrees per frame at 30
/// frames a second.
class MinigunFxController final : public WeaponFxController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Play() override;
    void Stop() override;

    Handle<SceneObject> Transform;
    Handle<Drawable> Renderer;
    float SpinAcceleration = 15;
    float SpinSpeedMax = 30;
    float SpinDeceleration = 3;

 private:
    float _speed = 0;
    float _emitSpeed = 0;
    bool _played = false;
};

/// Makes a barrel glow with the heat of its stack.
class OverheatFxController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Init(const MinigunAttackActionDescription& description, OverheatInventoryStack& stack);
    void Dispose() override;

    Handle<Drawable> Renderer;
    Curve ShootingEmissionIntencity;  ///< emission intensity over heat, 0 to 1

 private:
    void SetHeatEmission(double newTemperature);

    Handle<OverheatInventoryStack> _stack;
    const MinigunAttackActionDescription* _attackDescription = nullptr;
    float _currentEmission = 0;  // fractions of the overheat time
    float _emission = 0;
    float _emissionForwardSpeedIncrease = 0;
    float _emissionBackwardSpeedIncrease = 0;
    bool _emissionIncreaseForward = true;
    bool _init = false;
};

/// Spins a rotor with the rotation of its stack.
class RotorRotationFxController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Init(const MinigunAttackActionDescription& description, OverheatInventoryStack& stack);
    void Dispose() override;

    Handle<SceneObject> Transform;
    float SpinSpeedMax = 30;  ///< degrees per frame at 30 frames a second

 private:
    void OnRotationChanged(double newRotation);

    Handle<OverheatInventoryStack> _stack;
    const MinigunAttackActionDescription* _attackDescription = nullptr;
    float _speed = 0;  // fractions of the full spin
    float _currentSpeed = 0;
    float _rotationSpeedIncrease = 0;
    bool _init = false;
};

}  // namespace game
