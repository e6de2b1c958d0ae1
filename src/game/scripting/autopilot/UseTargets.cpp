/*
 * Picks the use targets that match a name, then a spot on the ground from which to use one of
 * them. Candidate spots lie on rings around each target and are scored by how clearly that target
 * is the nearest usable one, less the distance to walk. The list from the first function feeds the
 * second, which needs at least one entry. A caller that got stuck passes the points it has tried,
 * to be sent elsewhere.
 */
#include "game/scripting/autopilot/UseTargets.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/WeaponAttackAction.h"
#include "actors/actions/movement/Steering.h"
#include "battle/BattleController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "game/scripting/LocationCommands.h"
#include "inventory/Inventories.h"
#include "location/model/LootObjectModel.h"
#include "location/scene/objects/LocationChestController.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Math.h"
#include "platform/base/math/Heading.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <limits>
#include <optional>

namespace game {
namespace {

constexpr int Directions = 16;
constexpr float RingStep = 0.3f;
constexpr float SafeLead = 0.6f;  // keeps the target the nearest wherever the walk ends
// Thus 0.1 more lead justifies half a metre more of walking, until the lead reaches SafeLead.
constexpr float WalkPerLead = 5;  // metres that a metre of lead is worth
constexpr float TriedRadius = 0.6f;

// A plain name may match the target's own object or any ancestor, so naming a group finds the
// targets below it. The tag after "@" must match in full, not just as a prefix.
bool IsCalled(const IUseTargetController& target, std::string_view name) {
    if (name.starts_with('@')) return target.ControllerTag() == name.substr(1);
    const SceneObject* object = target.Transform();
    while (object && !object->Name().starts_with(name)) object = object->Parent();
    return object != nullptr;
}

/// A crate that has been searched stays usable, but nobody goes back to it.
bool IsEmptied(const IUseTargetController& target) {
    const auto* chest = dynamic_cast<const LocationChestController*>(&target);
    return chest && chest->LootModel() && chest->LootModel()->Inventories().IsEmpty();
}

/// How much nearer the target is than any other.
float Lead(const IUseTargetController& target, const std::vector<IUseTargetController*>& all,
           Vector3 position) {
    // Without a usable rival this stays at the maximum, and the lead is huge; the score caps it at
    // SafeLead.
    float nearest = std::numeric_limits<float>::max();
    for (const IUseTargetController* other : all) {
        if (other != &target && other->CheckUse())
            nearest = std::min(nearest, TargetDistance(*other, position));
    }
    return nearest - TargetDistance(target, position);
}

bool IsWalkable(const ScriptRunner& runner, Vector3 point) {
    const Vector3 from = CurrentLocationScene(runner).Character().Position();
    return !FindCompletePath(from, point, RingStep / 2, true).empty();
}

bool IsBehindWall(const IUseTargetController& target, Vector3 point) {
    return target.ControllerTag() != "wall" &&
           IsWallBetween(point, Flattened(target.Transform()->Position()));
}

bool IsNear(const std::vector<Vector3>& tried, Vector3 point) {
    return std::ranges::any_of(tried, [&](Vector3 it) { return Distance(it, point) < TriedRadius; });
}

/// Rings, as far as the target counts as near.
std::vector<Vector3> PointsAround(const IUseTargetController& target) {
    const Vector3 center = Flattened(target.Transform()->Position());
    std::vector<Vector3> points;
    // A Radius() of 1 gives rings at 0.3, 0.6, 0.9 and 1.2, hence 64 points. The added step lets
    // even a small target have a ring.
    for (float radius = RingStep; radius < target.Radius() + RingStep; radius += RingStep) {
        for (int i = 0; i < Directions; ++i) {
            points.push_back(center + AngleAxis(360.0f * i / Directions, {0, 1, 0}) * Vector3(0, 0, radius));
        }
    }
    return points;
}

}  // namespace

std::vector<const IUseTargetController*> FindUseTargets(const ScriptRunner& runner, const std::string& name) {
    std::vector<const IUseTargetController*> found;
    for (const IUseTargetController* target : runner.GetWorld().All<IUseTargetController>()) {
        if (target->CheckUse() && IsCalled(*target, name) && !IsEmptied(*target)) found.push_back(target);
    }
    return found;
}

Vector3 FindApproachPoint(const ScriptRunner& runner, const std::vector<const IUseTargetController*>& targets,
                          const std::vector<Vector3>& tried) {
    // Includes the other members of `targets`, so two matching objects side by side compete with
    // each other as well.
    const std::vector<IUseTargetController*> all = runner.GetWorld().All<IUseTargetController>();
    const Vector3 from = CurrentLocationScene(runner).Character().Position();
    std::optional<Vector3> best;
    float bestScore = std::numeric_limits<float>::lowest();
    for (const IUseTargetController* target : targets) {
        for (const Vector3 point : PointsAround(*target)) {
            const float walk = Distance(from, point);
            // No point can score more than 3 minus its walk. Once the best is 1, points 2 metres
            // away or farther are dropped here, before the loop over all targets in Lead.
            if (WalkPerLead * SafeLead - walk <= bestScore) continue;
            const float lead = Lead(*target, all, point);
            // A lead of 0.6 after 4 metres scores -1, while a lead of 0.2 after 1 metre scores 0
            // and wins.
            const float score = WalkPerLead * std::min(lead, SafeLead) - walk;
            if (lead <= 0 || score <= bestScore || IsNear(tried, point)) continue;
            // The path search and the wall test come last, so that they run only for points that
            // would become the new best.
            if (!IsWalkable(runner, point) || IsBehindWall(*target, point)) continue;
            best = point;
            bestScore = score;
        }
    }
    if (best) return *best;
    const auto distance = [&](const IUseTargetController* it) {
        return Distance(it->Transform()->Position(), from);
    };
    // The nearest is meant in a straight line. `tried` plays no part here, so repeated calls can
    // return the same point.
    return Flattened((*std::ranges::min_element(targets, {}, distance))->Transform()->Position());
}

}  // namespace game
