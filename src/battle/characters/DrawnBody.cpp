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

/// Returns the angle from the root, in degrees. The heading in the world is what is smoothed: the root turns
/// meanwhile, and the sum of both turns could go all the way round.
float DrawnBody::Turn(float deltaTime, std::optional<float> heading) {
    const float root = Heading(Object()->Parent()->Forward());
    if (!heading && !_isTurned) {
        _heading = root;
        return 0;
    }
    _heading += DeltaAngle(_heading, heading.value_or(root)) * Clamp01(deltaTime * TurnSpeed);
    _isTurned = heading || std::abs(DeltaAngle(root, _heading)) > 0.1f;
    return _isTurned ? DeltaAngle(root, _heading) : 0;
}

void DrawnBody::Update(float deltaTime, std::optional<float> heading) {
    _recoil = MoveTowards(_recoil, Vector3(0), RecoilReturnSpeed * deltaTime);
    const float turn = Turn(deltaTime, heading);

    SceneObject& body = *Object();
    const Vector3 shift = IsEnabled() ? _offset + _recoil : Vector3(0);
    if (shift != Vector3(0, 0, 0)) {
        body.SetPosition(OnGround(body.Parent()->Position() + shift));
    } else if (body.LocalPosition() != Vector3(0, 0, 0)) {
        body.SetLocalPosition({0, 0, 0});
    }
    if (const Quaternion rotation = AngleAxis(IsEnabled() ? turn : 0, {0, 1, 0});
        rotation != body.LocalRotation())
        body.SetLocalRotation(rotation);
}

Vector3 DrawnBody::ToModel(Vector3 point) const {
    return Object()->Parent()->ToWorld(Object()->ToLocal(point));
}

}  // namespace game
