/*
 * Runs two countdowns, one until emission stops and one until the effect ends, both scaled by
 * SpeedControl. Play loads them, OnFrame advances them, and the second moves only while emission
 * is stopped.
 */
#include "ui/effects/AutoDestruct.h"

#include "platform/render/scene/ParticleSystem.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

void AutoDestruct::Read(Fields& fields) {
    fields.Get("playAuto", PlayAuto);
    fields.Get("destroyAuto", DestroyAuto);
    fields.Get("stopTime", StopTime);
    fields.Get("deadTime", DeadTime);
    fields.Get("destroyOnStop", DestroyOnStop);
    fields.Get("speedControl", SpeedControl);
    fields.Offer<&AutoDestruct::Play>("Play", this);
    fields.Offer<&AutoDestruct::Stop>("Stop", this);
    fields.Offer<&AutoDestruct::StopInstant>("StopInstant", this);
}

void AutoDestruct::OnCreate() {
    // The children and particle systems are collected once, so objects added later are neither
    // stopped nor hidden.
    _children.assign(Object()->Children().begin(), Object()->Children().end());
    for (auto* particles : Object()->FindAllBelow<ParticleSystem>(Inactive::Include))
        _particleSystems.emplace_back(particles);
    if (PlayAuto) Play();
}

void AutoDestruct::Play() {
    _stopTimer = StopTime;
    _deadTimer = DeadTime;
    for (const auto& child : _children) child->SetActive(true);
    SetEmitting(true);
}

void AutoDestruct::SetEmitting(bool emitting) {
    _isStopped = !emitting;
    for (const auto& particles : _particleSystems) particles->emits = emitting;
    if (DestroyOnStop) DestroyOnStop->SetActive(emitting);
}

void AutoDestruct::OnFrame() {
    const float step = static_cast<float>(Time().delta) * SpeedControl;
    // A timer of -1 is off. One that has reached 0 stays there and stops emission again each
    // frame, so only a new timer value, as from Play, lets the effect emit again.
    if (_stopTimer > -1) {
        _stopTimer = MoveTowards(_stopTimer, 0, step);
        if (_stopTimer == 0) SetEmitting(false);
    }
    if (!_isStopped) return;
    // This countdown begins in the very frame that stops emission. With times of 2 and 3, a speed
    // of 2 and frames of 0.25 s, emission stops in frame 4 and the end comes in frame 9.
    _deadTimer = MoveTowards(_deadTimer, 0, step);
    if (_deadTimer == 0) StopInstant();
}

void AutoDestruct::StopInstant() {
    if (DestroyAuto) return Object()->Destroy();
    for (const auto& child : _children) child->SetActive(false);
}

}  // namespace game
