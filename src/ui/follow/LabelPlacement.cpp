/*
 * Finds small shifts that bring labels inside a screen area and clear of obstacles and of each
 * other. VisibleBounds gathers obstacle rectangles from a UI tree, with BoundsIn converting each
 * element to a common space, and LabelArea gives the permitted area. PlaceLabels then handles the
 * labels in order and adds each placed one to the obstacles, so earlier labels take precedence and
 * are not moved again. All rectangles passed to it must share one coordinate space.
 */
#include "ui/follow/LabelPlacement.h"

#include "platform/scene/SceneObject.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"

#include <algorithm>
#include <limits>
#include <tuple>

namespace game {
namespace {

bool Contains(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.x + inner.width <= outer.x + outer.width &&
           inner.y + inner.height <= outer.y + outer.height;
}

/// Adds the rectangles of all visible elements, except for those inside another one.
void CollectVisible(const SceneObject& object, const SceneObject& space, std::vector<Rect>& rects) {
    if (!object.IsActive()) return;
    // An object without a RectTransform ends the descent, so its children are not visited either.
    const auto* element = object.Find<RectTransform>();
    if (!element) return;
    const auto& [graphics, group] = std::tie(element->Components().graphics, element->Components().group);
    if (group && group->Alpha() == 0) return;
    if (std::ranges::any_of(graphics, [](const Graphic* it) { return it->IsEnabled(); })) {
        const Rect rect = BoundsIn(space, *element);
        // Parents are visited before their children, so a graphic that lies within its parent's
        // rectangle adds nothing. Only rectangles collected so far are compared.
        if (std::ranges::none_of(rects, [&](const Rect& it) { return Contains(it, rect); }))
            rects.push_back(rect);
    }
    for (const SceneObject* child : object.Children()) CollectVisible(*child, space, rects);
}

/// A range of shifts along one axis.
struct Span {
    float low, high;
    // Both ends are exclusive: a shift exactly on an edge leaves just the clearance and counts as
    // free. Without this, the edge candidates would block themselves.
    bool Holds(float shift) const { return shift > low && shift < high; }
};
struct Shifts {
    Span x, y;
};

/// The values where the shortest shift can lie along one axis, the smallest first.
std::vector<float> Candidates(const std::vector<Shifts>& blocked, Span Shifts::* axis, Span allowed) {
    // Clamping needs low <= high, which ShortestShift checks before it calls this.
    std::vector<float> values{std::clamp(0.0f, allowed.low, allowed.high)};
    for (const Shifts& it : blocked) {
        for (const float edge : {(it.*axis).low, (it.*axis).high}) {
            if (edge >= allowed.low && edge <= allowed.high) values.push_back(edge);
        }
    }
    std::ranges::sort(values, {}, [](float value) { return std::abs(value); });
    return values;
}

// An obstacle blocks a rectangle of shifts. The shortest shift outside all of them is as near to zero as the
// screen permits, or lies on an edge, along each axis.
std::optional<Vector2> ShortestShift(const Rect& label, const std::vector<Rect>& obstacles,
                                     const Rect& screen, Vector2 reach) {
    // Reach and screen both limit the shift. A 200 wide label at x 900 on a 1920 wide screen could
    // go from -900 to 820, which a reach of 260 cuts to -260 to 260.
    const Shifts allowed{{std::max(-reach.x, screen.x - label.x),
                          std::min(reach.x, screen.x + screen.width - label.x - label.width)},
                         {std::max(-reach.y, screen.y - label.y),
                          std::min(reach.y, screen.y + screen.height - label.y - label.height)}};
    if (allowed.x.low > allowed.x.high || allowed.y.low > allowed.y.high) return std::nullopt;

    std::vector<Shifts> blocked;
    for (const Rect& it : obstacles) {
        // These shifts would bring the label too close to the obstacle. For a label at y 500 with
        // height 50 and an obstacle from y 400 to 510, the blocked y range is -158 to 18, so
        // moving down by 18 is enough.
        const Shifts shifts{
            {it.x - LabelClearance - label.x - label.width, it.x + it.width + LabelClearance - label.x},
            {it.y - LabelClearance - label.y - label.height, it.y + it.height + LabelClearance - label.y}};
        if (shifts.x.low < allowed.x.high && shifts.x.high > allowed.x.low && shifts.y.low < allowed.y.high &&
            shifts.y.high > allowed.y.low)
            blocked.push_back(shifts);
    }

    std::optional<Vector2> shortest;
    float best = std::numeric_limits<float>::max();  // squared
    const std::vector<float> ys = Candidates(blocked, &Shifts::y, allowed.y);
    for (const float x : Candidates(blocked, &Shifts::x, allowed.x)) {
        // Candidates come in order of distance from zero, so once one axis alone is no better than
        // the best shift, no later value can win.
        if (x * x >= best) break;
        for (const float y : ys) {
            if (x * x + y * y >= best) break;
            // A shift is blocked only if one obstacle holds it on both axes; being clear on either
            // axis is enough.
            if (std::ranges::any_of(blocked,
                                    [&](const Shifts& it) { return it.x.Holds(x) && it.y.Holds(y); }))
                continue;
            shortest = {x, y};
            best = x * x + y * y;
        }
    }
    return shortest;
}

}  // namespace

std::vector<std::optional<Vector2>> PlaceLabels(std::span<const Rect> labels, std::vector<Rect> obstacles,
                                                const Rect& screen, Vector2 reach) {
    std::vector<std::optional<Vector2>> shifts;
    for (const Rect& label : labels) {
        const std::optional<Vector2> shift = ShortestShift(label, obstacles, screen, reach);
        // A label without room gets nullopt and does not block later ones. The obstacles are a
        // by-value copy, so the caller's list does not grow.
        if (shift) obstacles.push_back({label.x + shift->x, label.y + shift->y, label.width, label.height});
        shifts.push_back(shift);
    }
    return shifts;
}

Rect BoundsIn(const SceneObject& space, const RectTransform& element) {
    // Inverted extremes let the first corner set both bounds. The result is the axis-aligned box
    // around the corners, so a rotated element gets a larger rectangle than its own.
    Vector2 low(std::numeric_limits<float>::max()), high(-low);
    for (const Vector3 corner : element.WorldCorners()) {
        const Vector2 local(space.ToLocal(corner));
        low = glm::min(low, local);
        high = glm::max(high, local);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::vector<Rect> VisibleBounds(const std::vector<Handle<SceneObject>>& objects, const SceneObject& space) {
    std::vector<Rect> rects;
    for (const auto& object : objects) {
        // The ancestors are checked here because CollectVisible looks only at the object itself
        // and downwards.
        if (object->IsActiveInHierarchy()) CollectVisible(*object, space, rects);
    }
    return rects;
}

Rect LabelArea(const SceneObject& canvas) {
    const Rect screen = canvas.Find<RectTransform>()->LocalRect();
    return {screen.x + LabelClearance, screen.y + LabelClearance, screen.width - 2 * LabelClearance,
            screen.height - 2 * LabelClearance};
}

}  // namespace game
