/*
 * Animates the spin and glow of held weapons. MinigunFxController is driven by shots: Play adds
 * speed and OnFrame wears it off. The other two follow an overheat stack: its events set a target
 * fraction, and OnFrame moves the shown value towards it in limited steps, so the picture stays
 * smooth when the stack jumps. Their Init must come before any event, since the handlers divide by
 * times from the attack description.
 */
#include "battle/animation/equipment/WeaponFxControllers.h"

#include "actors/weapons/WeaponAttackActionDescription.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace game {
namespace {

/// The length of this frame, in frames of the rate that the effects are tuned for.
float Frames(const FrameTime& time) { return float(time.delta) * 30; }

/// Per renderer, so that the Reeve's hot gun does not light up the player's.
void SetEmission(Drawable& renderer, float value) {
    static const ShaderName emitValue("_EmitValue");
    renderer.OwnUniforms().SetFloat(emitValue, value);
}

// Turns the part about its own z axis. At a weight of 1 the interpolation yields the product
// itself, normalized, so that rounding does not build up over many frames.
void Spin(SceneObject& part, float degrees) {
    part.SetLocalRotation(
        NormalizedLerp(NoRotation, part.LocalRotation() * AngleAxis(degrees, {0, 0, 1}), 1));
}

}  // namespace

void MinigunFxController::Read(Fields& fields) {
    fields.Need("transform", Transform);
    fields.Need("renderer", Renderer);
    fields.Get("spinAcceleration", SpinAcceleration);
    fields.Get("spinSpeedMax", SpinSpeedMax);
    fields.Get("spinDeceleration", SpinDeceleration);
}

void MinigunFxController::Play() {
    _played = true;
    _speed = std::clamp(_speed + SpinAcceleration, -SpinSpeedMax, SpinSpeedMax);
    // The glow gains a quarter of what the spin gains. With the default values a shot adds 15 to
    // _speed but 3.75 to _emitSpeed, so full spin takes two quick shots and the glow many more.
    _emitSpeed = std::clamp(_emitSpeed + SpinAcceleration * 0.25f, -SpinSpeedMax, SpinSpeedMax);
}

void MinigunFxController::OnFrame() {
    if (!_played) return;
    const float frames = Frames(Time());
    Spin(*Transform, _speed * frames);
    // The glow begins above half the top speed: with a maximum of 30, an _emitSpeed of 15 gives 0,
    // 22.5 gives 0.5 and 30 gives 1.
    SetEmission(*Renderer, std::max(2 * _emitSpeed / SpinSpeedMax - 1, 0.0f));
    _speed = MoveTowards(_speed, 0, SpinDeceleration * frames);
    _emitSpeed = MoveTowards(_emitSpeed, 0, SpinDeceleration * 0.5f * frames);
}

void MinigunFxController::Stop() {
    // OnFrame no longer updates the glow after this, so it is put out here. The speeds remain, and
    // the next Play adds to them.
    SetEmission(*Renderer, 0);
    _played = false;
}

void OverheatFxController::Read(Fields& fields) {
    fields.Need("renderer", Renderer);
    fields.Need("emission", ShootingEmissionIntencity);
}

void OverheatFxController::Init(const MinigunAttackActionDescription& description,
                                OverheatInventoryStack& stack) {
    _attackDescription = &description;
    _stack = &stack;
    _emissionForwardSpeedIncrease = float(1 / description.OverheatTime());
    _emissionBackwardSpeedIncrease = float(1 / description.CooldownTime());
    _init = true;
    stack.OnTemperatureChanged.Add<&OverheatFxController::SetHeatEmission>(this);
}

void OverheatFxController::Dispose() {
    if (_stack) _stack->OnTemperatureChanged.Remove<&OverheatFxController::SetHeatEmission>(this);
    _stack = nullptr;
    // Zeroed so that the next Init starts from a cold barrel.
    _currentEmission = _emission = 0;
    _init = false;
}

void OverheatFxController::SetHeatEmission(double newTemperature) {
    const auto heat = float(newTemperature / _attackDescription->OverheatTime());
    // Compares with the previous target, not with the shown value: going from 0.4 to 0.5 picks the
    // heating rate, from 0.5 to 0.4 the cooling rate.
    _emissionIncreaseForward = heat >= _emission;
    _emission = heat;
}

void OverheatFxController::OnFrame() {
    if (!_init) return;
    SetEmission(*Renderer, ShootingEmissionIntencity.At(_currentEmission));
    const float rate =
        _emissionIncreaseForward ? _emissionForwardSpeedIncrease : _emissionBackwardSpeedIncrease;
    _currentEmission = MoveTowards(_currentEmission, _emission, rate * Frames(Time()));
}

void RotorRotationFxController::Read(Fields& fields) {
    fields.Need("transform", Transform);
    fields.Get("spinSpeedMax", SpinSpeedMax);
}

void RotorRotationFxController::Init(const MinigunAttackActionDescription& description,
                                     OverheatInventoryStack& stack) {
    _attackDescription = &description;
    _stack = &stack;
    _rotationSpeedIncrease = float(1 / description.RotorStartTime());
    _init = true;
    stack.OnRotationChanged.Add<&RotorRotationFxController::OnRotationChanged>(this);
}

void RotorRotationFxController::Dispose() {
    if (_stack) _stack->OnRotationChanged.Remove<&RotorRotationFxController::OnRotationChanged>(this);
    _stack = nullptr;
    _currentSpeed = _speed = 0;
    _init = false;
}

void RotorRotationFxController::OnRotationChanged(double newRotation) {
    // A rotation of 0.75 with a start time of 1.5 gives 0.5, which at a SpinSpeedMax of 30 is 15
    // degrees per thirtieth of a second.
    _speed = float(newRotation / _attackDescription->RotorStartTime());
}

void RotorRotationFxController::OnFrame() {
    if (!_init) return;
    const float frames = Frames(Time());
    Spin(*Transform, _currentSpeed * SpinSpeedMax * frames);
    _currentSpeed = MoveTowards(_currentSpeed, _speed, _rotationSpeedIncrease * frames);
}

}  // namespace game
