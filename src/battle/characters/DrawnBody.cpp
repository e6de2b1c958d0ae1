#include "battle/characters/DrawnBody.h"

#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <cmath>

namespace game {

namespace {
constexpr float RecoilDistance = 0.4f, RecoilReturnSpeed = 2;  // units, units a second
constexpr float TurnSpeed = 10;                                // of the way, a second
}  // namespace

void DrawnBody::Recoil(Vector3 away) {
    if (Flattened(away) == Vector3(0, 0, 0)) return;
    // From where the body stands without the recoil of an earlier blow, which this one replaces.
    _recoil = GetWorld().Single<Pathfinder>().Slide(Object()->Parent()->Position() + _offset,
                                                    Normalized(Flattened(away)) * RecoilDistance);
}

/// A floor ends where its edge is seen, not where the model stands.
Vector3 DrawnBody::OnGround(Vector3 position) const {
    constexpr float StepHeight = 0.3f;
    const Ray down{{position.x, StepHeight, position.z}, {0, -1, 0}};
    RaycastHit ground;
    if (GetWorld().Single<Physics>().Raycast(down, StepHeight, ground, 1u << LayerByName("Default")))
        position.y = ground.point.y;
    return position;
}

void DrawnBody::Update(float deltaTime, float turn) {
    _recoil = MoveTowards(_recoil, Vector3(0), RecoilReturnSpeed * deltaTime);
    _turn = DeltaAngle(0, _turn + DeltaAngle(_turn, turn) * Clamp01(deltaTime * TurnSpeed));
    if (turn == 0 && std::abs(_turn) < 0.1f) _turn = 0;

    SceneObject& body = *Object();
    const Vector3 shift = IsEnabled() ? _offset + _recoil : Vector3(0);
    if (shift != Vector3(0, 0, 0)) {
        body.SetPosition(OnGround(body.Parent()->Position() + shift));
    } else if (body.LocalPosition() != Vector3(0, 0, 0)) {
        body.SetLocalPosition({0, 0, 0});
    }
    if (const Quaternion rotation = AngleAxis(IsEnabled() ? _turn : 0, {0, 1, 0});
        rotation != body.LocalRotation())
        body.SetLocalRotation(rotation);
}

Vector3 DrawnBody::ToModel(Vector3 point) const {
    return Object()->Parent()->ToWorld(Object()->ToLocal(point));
}

}  // namespace game
