/*
 * Moves an upright capsule through the colliders around it, once for each call of Move. The
 * capsule's foot is raised by the step height, slid sideways along walls, and the full capsule is
 * then swept down to find ground. Ground too steep to stand on discards that result and repeats
 * the move without the raise. Fall speed and the grounded flag carry over from one call to the
 * next and decide how far down the sweep looks.
 */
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
    fields.Get("stepHeight", _stepHeight);
    fields.Get("slopeLimit", _slopeLimit);
}

void CharacterMover::OnEnable() {
    Collider::OnEnable();
    _physics->AttachSubtree(*Object());  // existing colliders join its compound
}

void CharacterMover::SetCapsule(Vector3 center, float radius, float height) {
    _center = center;
    _radius = radius;
    _height = height;
    ShapeChanged();
}

ConvexShape CharacterMover::ComputeShape() const {
    const Vector3 scale = WorldScale();
    const float radius = _radius * std::max(scale.x, scale.z);
    // The core is half the segment between the cap centres: height 2 and radius 0.3 give 0.7 at
    // scale 1. A capsule lower than twice its radius becomes a sphere.
    return {Object()->ToWorld(_center),
            glm::mat3(1),
            {0, std::max(_height * scale.y / 2 - radius, 0.0f), 0},
            radius};
}

bool CharacterMover::Overlaps(const CharacterMover& other) const {
    // A negative distance is penetration, so capsules that merely touch do not overlap.
    return SeparationBetween(ComputeShape(), other.ComputeShape()).distance < 0;
}

/// Collide-and-slide for one move, against the broadphase candidates.
struct CharacterMover::MoveSolver {
    std::vector<Collider*> candidates;
    float minGroundNormalY;  // cosine of the slope limit

    struct SweepHit {
        const Collider* collider = nullptr;
        float fraction = 1;
        Vector3 normal{0, 1, 0};
    };

    SweepHit SweepCapsule(const ConvexShape& capsule, Vector3 motion) const {
        SweepHit first;
        for (const Collider* collider : candidates) {
            float fraction = 0;
            Vector3 normal;
            // Starting from fraction 1 without a collider, a free path returns the full motion,
            // and a touch at its very end counts as free.
            if (collider->SweepTest(capsule, motion, fraction, normal) && fraction < first.fraction)
                first = {collider, fraction, normal};
        }
        return first;
    }

    /// A slope above the limit acts as a vertical wall.
    Vector3 WallNormal(Vector3 normal) const {
        // At a limit of 45 degrees the bound is about 0.707. A normal of (0.8, 0.6, 0) becomes (1,
        // 0, 0), so sliding along it cannot lift the capsule. The absolute value treats flat
        // ceilings like floors.
        if (std::abs(normal.y) >= minGroundNormalY) return normal;
        return Normalized({normal.x, 0, normal.z});
    }

    /// Resolves initial overlaps, as after a teleport.
    void Depenetrate(ConvexShape& capsule) const {
        // Pushing out of one collider may press into another, hence several passes, ending early
        // once a pass finds no overlap.
        for (int i = 0; i < 4; ++i) {
            bool free = true;
            for (const Collider* collider : candidates) {
                const Separation separation = collider->SeparationFrom(capsule);
                if (separation.distance >= 0) continue;
                capsule.center += WallNormal(separation.normal) * -separation.distance;
                free = false;
            }
            if (free) return;
        }
    }

    void Slide(ConvexShape& capsule, Vector3 motion) const {
        const Vector3 wanted = motion;
        for (int i = 0; i < 4 && Length(motion) > 1e-5f; ++i) {
            const SweepHit hit = SweepCapsule(capsule, motion);
            capsule.center += motion * hit.fraction;
            if (!hit.collider) return;
            const Vector3 side = WallNormal(hit.normal);
            motion *= 1 - hit.fraction;
            // Takes away the part that runs into the wall. With (0.6, 0, 0) left and a side of
            // (-0.8, 0, 0.6), the dot is -0.48 and (0.216, 0, 0.288) remains along the wall.
            motion -= side * glm::dot(motion, side);
            if (glm::dot(motion, wanted) <= 0) return;  // a corner
        }
    }

    /// The capsule's cap touches a step's edge with a slanted normal, so raycast the top of the step instead.
    /// It must not be above `maxHeight`.
    bool CanStandOn(const ConvexShape& capsule, const SweepHit& hit, float maxHeight) const {
        if (hit.normal.y >= minGroundNormalY) return true;
        const Vector3 foot = capsule.center - Vector3(0, capsule.core.y, 0) - hit.normal * capsule.radius;
        if (foot.y > maxHeight) return false;
        // The ray starts slightly inside the edge and 0.1 above the contact, and ends 0.1 below
        // it, so it meets the step's top and not its rim.
        const Vector3 inward = Normalized({-hit.normal.x, 0, -hit.normal.z}) * 0.02f;
        float at = 0;
        Vector3 top;
        return hit.collider->RaycastShape({foot + inward + Vector3(0, 0.1f, 0), {0, -1, 0}}, 0.2f, at, top) &&
               top.y >= minGroundNormalY;
    }
};

void CharacterMover::Move(Vector3 velocity) {
    const auto delta = static_cast<float>(Time().delta);
    if (!_physics || delta <= 0) return;
    constexpr float Gravity = 9.81f;
    constexpr float TerminalSpeed = 40;
    // Speed builds up even on the ground, and is reset whenever a downward sweep lands.
    _fallSpeed = std::min(_fallSpeed + Gravity * delta, TerminalSpeed);
    const float fall = _fallSpeed * delta;
    const Vector3 motion(velocity.x * delta, 0, velocity.z * delta);
    const float step = _stepHeight * WorldScale().y;

    const ConvexShape start = ComputeShape();
    // All sweeps below share this one list, so the box covers the sideways motion, the raise and
    // the fall together.
    const Vector3 reach = glm::abs(motion) + Vector3(start.radius, step + fall, start.radius);
    MoveSolver solver{_physics->OverlapBox({start.Bounds().min - reach, start.Bounds().max + reach}),
                      std::cos(_slopeLimit / DegreesPerRadian)};
    std::erase_if(solver.candidates, [&](const Collider* it) {
        const auto* mover = dynamic_cast<const CharacterMover*>(it);
        return (mover && mover->_passable) || !_physics->CanCollide(*this, *it);
    });

    // Step-up: move with the feet raised by the step height, then sweep down.
    ConvexShape lifted = start;
    // Shortening the core by half a step and lifting the centre as much raises the foot by a full
    // step and leaves the head in place. With core 0.7 and step 0.3, the core is 0.55 and the
    // centre 0.15 higher.
    lifted.core.y = std::max(start.core.y - step / 2, 0.0f);
    lifted.center.y += start.core.y - lifted.core.y;
    // A core cut off at zero has not shrunk enough for that, so the centre is set from the foot
    // instead.
    if (lifted.core.y == 0) lifted.center.y = start.center.y - start.core.y + step;
    const float before = lifted.center.y;
    solver.Depenetrate(lifted);
    solver.Slide(lifted, motion);

    ConvexShape end = start;
    // Only the height gained or lost by pushes and slides is carried over, not the lift of the
    // shortened capsule's centre.
    end.center = {lifted.center.x, start.center.y + step + lifted.center.y - before, lifted.center.z};
    // On the ground the sweep looks at least one step below the start, which keeps the capsule on
    // stairs and slopes going down. With step 0.3 and fall 0.01 it covers 0.6, but 0.31 in the
    // air.
    const float down = end.center.y - start.center.y + (_grounded ? std::max(step, fall) : fall);
    MoveSolver::SweepHit ground = solver.SweepCapsule(end, {0, -down, 0});
    if (ground.collider && !solver.CanStandOn(end.At(end.center - Vector3(0, down * ground.fraction, 0)),
                                              ground, start.Bounds().min.y + step)) {
        // Too steep to stand on: repeat the move without stepping up.
        end = start;
        // The full capsule is used here, so low edges block it like walls.
        solver.Depenetrate(end);
        solver.Slide(end, motion);
        ground = solver.SweepCapsule(end, {0, -fall, 0});
        end.center.y -= fall * ground.fraction;
        if (ground.collider) _fallSpeed = 0;
        // Without footing, the next move does not reach down for a step.
        _grounded = false;
    } else if (ground.collider) {
        end.center.y -= down * ground.fraction;
        _fallSpeed = 0;
        _grounded = true;
    } else {
        // The raise served only the sideways move; in the air it is dropped and the fall counts
        // from the starting height.
        end.center.y = start.center.y - fall;
        _grounded = false;
    }
    // Only the difference is applied, since the capsule's centre is offset from the object's
    // position.
    Object()->SetPosition(Object()->Position() + end.center - start.center);
}

}  // namespace platform
