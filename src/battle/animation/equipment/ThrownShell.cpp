/*
 * Moves a thrown shell along an arc by the time elapsed since its launch. Launch sets the course,
 * OnFrame flies it, and Burst halts it by setting the duration to 0.
 */
#include "battle/animation/equipment/ThrownShell.h"

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "ui/effects/SfxControllers.h"

namespace game {

void ThrownShell::Read(Fields& fields) {
    fields.Need("model", _model);
    fields.Need("splash", _splash);
    fields.Get("releasePhase", _releasePhase);
    fields.Get("arcHeight", _arcHeight);
}

void ThrownShell::Launch(SceneObject& hand, Vector3 target, float duration) {
    _hand = &hand;
    _start = hand.Position();
    _target = target;
    _duration = duration;
    _model->SetActive(false);
}

void ThrownShell::OnFrame() {
    if (_duration <= 0) return;
    _elapsed += float(Time().delta);
    // With a release phase of 0.5 and a duration of 2, this is 0 until second 1, 0.5 at 1.5, where
    // the arc reaches its full height, and 1 at 2.
    const float flown = Clamp01((_elapsed / _duration - _releasePhase) / (1 - _releasePhase));
    if (flown == 0 && _hand) _start = _hand->Position();
    Object()->SetPosition(Lerp(_start, _target, flown) + Vector3(0, 4 * _arcHeight * flown * (1 - flown), 0));
    _model->SetLocalEuler({flown * 540, 0, 0});
    _model->SetActive(flown > 0);
}

void ThrownShell::Burst() {
    _duration = 0;
    Object()->SetPosition(_target);
    _model->SetActive(false);
    _splash->Activate(false, _target, _target);
    _splash->Destruct();
}

}  // namespace game
