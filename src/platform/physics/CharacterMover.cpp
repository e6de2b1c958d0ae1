#include "platform/physics/CharacterMover.h"

#include "platform/physics/Physics.h"
#include "platform/physics/RaycastHit.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace platform {

void CharacterMover::Read(Fields& fields) {
    Collider::Read(fields);
    fields.Get("center", _center);
    fields.Get("radius", _radius);
    fields.Get("height", _height);
    fields.Get("step", _step);
    fields.Get("slope", _slope);
}

void CharacterMover::OnEnable() {
    Collider::OnEnable();
    _physics->HangBelow(*Object());  // those that were there before it belong to its figure from now on
}

void CharacterMover::SetCapsule(Vector3 center, float radius, float height) {
    _center = center;
    _radius = radius;
    _height = height;
    FormChanged();
}

Solid CharacterMover::FormNow() const {
    const Vector3 scale = WorldScale();
    const float radius = _radius * std::max(scale.x, scale.z);
    return {Object()->ToWorld(_center),
            glm::mat3(1),
            {0, std::max(_height * scale.y / 2 - radius, 0.0f), 0},
            radius};
}

/// One step of a mover, among the colliders that are near enough to matter.
struct CharacterMover::Walk {
    std::vector<Collider*> near;
    float gentle;  // the height of the normal of the steepest slope that can be walked

    struct Stop {
        const Collider* collider = nullptr;
        float part = 1;
        Vector3 normal{0, 1, 0};
    };

    Stop FirstStop(const Solid& capsule, Vector3 way) const {
        Stop first;
        for (const Collider* collider : near) {
            float part = 0;
            Vector3 normal;
            if (collider->Stops(capsule, way, part, normal) && part < first.part)
                first = {collider, part, normal};
        }
        return first;
    }

    /// A steep side is a wall: it turns the way, but never up or down.
    Vector3 Upright(Vector3 normal) const {
        if (std::abs(normal.y) >= gentle) return normal;
        return Normalized({normal.x, 0, normal.z});
    }

    /// Others may have been placed where it stands, or it where they stand.
    void PushOut(Solid& capsule) const {
        for (int i = 0; i < 4; ++i) {
            bool free = true;
            for (const Collider* collider : near) {
                const Gap gap = collider->GapTo(capsule);
                if (gap.distance >= 0) continue;
                capsule.center += Upright(gap.normal) * -gap.distance;
                free = false;
            }
            if (free) return;
        }
    }

    void Slide(Solid& capsule, Vector3 way) const {
        const Vector3 wanted = way;
        for (int i = 0; i < 4 && Length(way) > 1e-5f; ++i) {
            const Stop stop = FirstStop(capsule, way);
            capsule.center += way * stop.part;
            if (!stop.collider) return;
            const Vector3 side = Upright(stop.normal);
            way *= 1 - stop.part;
            way -= side * glm::dot(way, side);
            if (glm::dot(way, wanted) <= 0) return;  // a corner
        }
    }

    /// The round foot touches the edge of a step sideways: what counts there is the top of the step, and that
    /// it is no higher than `highest`.
    bool CanStandOn(const Solid& capsule, const Stop& stop, float highest) const {
        if (stop.normal.y >= gentle) return true;
        const Vector3 foot = capsule.center - Vector3(0, capsule.core.y, 0) - stop.normal * capsule.radius;
        if (foot.y > highest) return false;
        const Vector3 inward = Normalized({-stop.normal.x, 0, -stop.normal.z}) * 0.02f;
        float at = 0;
        Vector3 top;
        return stop.collider->HitForm({foot + inward + Vector3(0, 0.1f, 0), {0, -1, 0}}, 0.2f, at, top) &&
               top.y >= gentle;
    }
};

void CharacterMover::Move(Vector3 velocity) {
    const auto delta = static_cast<float>(Time().delta);
    if (!_physics || delta <= 0) return;
    constexpr float Gravity = 9.81f;
    constexpr float FastestFall = 40;
    _fallSpeed = std::min(_fallSpeed + Gravity * delta, FastestFall);
    const float fall = _fallSpeed * delta;
    const Vector3 way(velocity.x * delta, 0, velocity.z * delta);
    const float step = _step * WorldScale().y;

    const Solid start = FormNow();
    const Vector3 reach = glm::abs(way) + Vector3(start.radius, step + fall, start.radius);
    Walk walk{_physics->Near({start.Bounds().min - reach, start.Bounds().max + reach}),
              std::cos(_slope / DegreesPerRadian)};
    std::erase_if(walk.near, [&](const Collider* it) { return !_physics->CanMeet(*this, *it); });

    // With lifted feet over whatever is low enough to be a step, then down on it.
    Solid lifted = start;
    lifted.core.y = std::max(start.core.y - step / 2, 0.0f);
    lifted.center.y += start.core.y - lifted.core.y;
    if (lifted.core.y == 0) lifted.center.y = start.center.y - start.core.y + step;
    const float before = lifted.center.y;
    walk.PushOut(lifted);
    walk.Slide(lifted, way);

    Solid end = start;
    end.center = {lifted.center.x, start.center.y + step + lifted.center.y - before, lifted.center.z};
    const float down = end.center.y - start.center.y + (_stands ? std::max(step, fall) : fall);
    Walk::Stop ground = walk.FirstStop(end, {0, -down, 0});
    if (ground.collider && !walk.CanStandOn(end.At(end.center - Vector3(0, down * ground.part, 0)), ground,
                                            start.Bounds().min.y + step)) {
        // Too steep to step on: the same way again with the feet down.
        end = start;
        walk.PushOut(end);
        walk.Slide(end, way);
        ground = walk.FirstStop(end, {0, -fall, 0});
        end.center.y -= fall * ground.part;
        if (ground.collider) _fallSpeed = 0;
        _stands = false;
    } else if (ground.collider) {
        end.center.y -= down * ground.part;
        _fallSpeed = 0;
        _stands = true;
    } else {
        end.center.y = start.center.y - fall;
        _stands = false;
    }
    Object()->SetPosition(Object()->Position() + end.center - start.center);
}

}  // namespace platform
