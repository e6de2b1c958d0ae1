/*
 * Drives the opacity of a screen group: Show arms a countdown that OnFrame maps through a curve,
 * while ShowInstant leaves the group opaque.
 */
#include "app/hud/DamageVignetController.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

void DamageVignetController::Read(Fields& fields) {
    fields.Need("group", _group);
    fields.Need("curve", _curve);
    fields.Get("speed", _speed);
}

void DamageVignetController::ShowInstant() {
    // Zero makes OnFrame return early, so nothing fades the opacity set here.
    _alpha = 0;
    _group->SetAlpha(1);
}

void DamageVignetController::OnFrame() {
    if (_alpha <= 0) return;
    _alpha = Clamp01(_alpha - static_cast<float>(Time().delta) / _speed);
    _group->SetAlpha(_curve.At(_alpha));
}

}  // namespace game
