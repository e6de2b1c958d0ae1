/*
 * Finds objects on the screen, by path or all of them, and tells where to touch them. A Collector
 * does its whole walk in its constructor: first the canvases from the top down, clipping at masks,
 * then the scene, projecting bounds through the cameras. FindVisible splits the path, collects
 * objects with the last name, and tests the earlier segments against each match's parents. A
 * segment with an index starts another such search, since indexes count visible matches.
 */
#include "platform/ui/VisibleObjects.h"

#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"

#include <algorithm>
#include <charconv>
#include <ranges>

namespace platform {
namespace {

bool IsEmpty(const Rect& rect) { return rect.width <= 0 || rect.height <= 0; }

// Without overlap the width or height comes out zero or negative, which IsEmpty recognises.
Rect Intersection(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect BoundsOf(const std::vector<Vector2>& points) {
    if (points.empty()) return {};
    Vector2 low = points[0], high = points[0];
    for (const Vector2 point : points) {
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Union(const Rect& a, const Rect& b) {
    // An empty rectangle must not take part, as its position would count: a default one joined
    // with {100, 100, 10, 10} would stretch to the origin.
    if (IsEmpty(a) || IsEmpty(b)) return IsEmpty(a) ? b : a;
    return BoundsOf(
        {{a.x, a.y}, {b.x, b.y}, {a.x + a.width, a.y + a.height}, {b.x + b.width, b.y + b.height}});
}

Rect ScreenRect(const RectTransform& element) {
    std::vector<Vector2> points;
    for (const Vector3& corner : element.WorldCorners())
        points.push_back(element.GetCanvas()->ToScreen(corner));
    return BoundsOf(points);
}

bool IsFadedOut(const RectTransform& element) {
    const Group* group = element.Components().group;
    return group && group->IsRunning() && group->Alpha() <= 0;
}

bool IsCalled(const SceneObject& object, std::string_view name) {
    if (!name.starts_with('@')) return object.Name() == name;
    const auto* aliased = object.Find<Aliased>();
    return aliased && aliased->Alias() == name.substr(1);
}

/// Walks the UI and the scene. `until` polls every frame, so only objects of the wanted name are projected.
class Collector {
 public:
    /// An empty name collects everything.
    Collector(World& world, std::string_view name) : _world(world), _name(name) {
        const Canvases& canvases = world.Single<Canvases>();
        _screen = {0, 0, canvases.ScreenSize().x, canvases.ScreenSize().y};
        const std::vector<Canvas*> sorted = canvases.Sorted();
        for (const Canvas* canvas : sorted | std::views::reverse) {
            bool isVisible = canvas->IsOnScreen();
            // A canvas can sit below other elements. CollectElement starts at the canvas's own
            // rectangle, so fading further up has to be checked here.
            for (auto* above = canvas->GetRect()->ParentRect(); above; above = above->ParentRect())
                isVisible = isVisible && !IsFadedOut(*above);
            if (isVisible) CollectElement(*canvas->GetRect(), _screen);
        }
        // This pass lists an object only if it, or something active below it, has a running
        // drawable or non-trigger collider with bounds on the screen.
        for (SceneObject* root : world.Roots()) CollectObject(*root, false);
    }

    std::vector<VisibleObject> found;

 private:
    bool IsWanted(const SceneObject& object) const { return _name.empty() || IsCalled(object, _name); }

    /// Returns whether the element has anything to see or touch. One without, such as the container of a
    /// closed dialog, is not listed.
    bool CollectElement(const RectTransform& element, Rect clip) {
        if (IsFadedOut(element)) return false;
        const ElementComponents& components = element.Components();
        SceneObject* object = element.Object();
        const size_t before = found.size();
        if (IsWanted(*object)) {
            const Rect rect = Intersection(ScreenRect(element), clip);
            if (!IsEmpty(rect)) found.push_back({object, rect, true});
        }
        // The mask narrows the area after the element's own entry is made, and only for what is
        // below it.
        if (components.mask && components.mask->IsRunning()) clip = Intersection(ScreenRect(element), clip);
        bool hasContent = std::ranges::any_of(components.graphics, &Graphic::IsRunning);
        if (IsEmpty(clip)) return hasContent;
        for (const SceneObject* child : object->Children()) {
            const auto* below = child->IsActive() ? child->Find<RectTransform>() : nullptr;
            // Recursion comes before the || so that a child is walked even if an earlier one
            // already had content.
            if (below && element.GetCanvas()->Draws(*below))
                hasContent = CollectElement(*below, clip) || hasContent;
        }
        // Content counts whether or not its name is wanted, so a wanted container stays listed
        // because of an unnamed image in it.
        if (!hasContent) found.resize(before);
        return hasContent;
    }

    /// Returns the screen bounds of the object and its children, if it or a parent is wanted.
    Rect CollectObject(SceneObject& object, bool needsBounds) {
        if (!object.IsActive()) return {};
        const bool isWanted = IsWanted(object);
        // The bounds are known only after the children are walked, yet the parent must precede
        // them. With 4 entries so far and 2 added by children, the parent goes in at 4 and they
        // move to 5 and 6. An index survives the vector's growth, where an iterator would not.
        const size_t index = found.size();
        // An unwanted object is still measured when a parent is wanted, because the parent's
        // rectangle includes it.
        Rect rect = isWanted || needsBounds ? OwnBounds(object) : Rect();
        for (SceneObject* child : object.Children())
            rect = Union(rect, CollectObject(*child, isWanted || needsBounds));
        if (isWanted && !IsEmpty(rect))
            found.insert(found.begin() + static_cast<ptrdiff_t>(index), {&object, rect, false});
        return rect;
    }

    Rect OwnBounds(const SceneObject& object) {
        Rect rect;
        for (const auto& component : object.Components()) {
            if (!component->IsRunning()) continue;
            // A component that is both a drawable and a collider counts once, as a drawable.
            if (auto* drawable = dynamic_cast<Drawable*>(component.get())) {
                rect = Union(rect, Project(drawable->WorldBounds(), object.Layer()));
            } else if (auto* collider = dynamic_cast<Collider*>(component.get());
                       collider && !collider->IsTrigger()) {
                rect = Union(rect, Project(collider->Bounds(), object.Layer()));
            }
        }
        return rect;
    }

    Rect Project(const Box& box, int layer) {
        // The camera matrices are computed at the first projection, so a search that matches only
        // UI elements never needs them. The collector lives for one search, so the cache does not
        // outlast the camera positions it was built from.
        if (!_views) {
            _views.emplace();
            for (const Camera* camera : _world.All<Camera>()) {
                if (!camera->target)
                    _views->push_back({camera, Frustum(camera->Projection() * camera->WorldToCamera())});
            }
        }
        for (const auto& [camera, frustum] : *_views) {
            // The layer is a bit number in the camera's mask: layer 3 is drawn if bit 3 is set.
            if (!(camera->layers >> layer & 1) || !frustum.Intersects(box)) continue;
            std::vector<Vector2> points;
            for (int corner = 0; corner < 8; ++corner) {
                // The three bits of the counter choose min or max per axis: 5 is binary 101 and
                // takes min.x, max.y and min.z.
                const Vector3 point = camera->WorldToScreen({corner & 1 ? box.min.x : box.max.x,
                                                             corner & 2 ? box.min.y : box.max.y,
                                                             corner & 4 ? box.min.z : box.max.z});
                // Corners that are not in front of the camera have no usable screen position. If
                // none remain, the bounds are empty.
                if (point.z > 0) points.emplace_back(point);
            }
            // The first camera that has the layer and the box in its frustum decides; later ones
            // are not asked.
            return Intersection(BoundsOf(points), _screen);
        }
        return {};
    }

    World& _world;
    std::string_view _name;
    Rect _screen;
    std::optional<std::vector<std::pair<const Camera*, Frustum>>>
        _views;  // of the cameras that draw to the window
};

/// The last segment of a path and what precedes it.
struct PathTail {
    explicit PathTail(std::string_view path) {
        const size_t slash = path.rfind('/');
        if (slash != path.npos) parent = path.substr(0, slash);
        // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
        name = path.substr(slash + 1);
        const size_t bracket = name.rfind('[');
        if (bracket == name.npos || !name.ends_with(']')) return;
        size_t number = 0;
        // The digits must reach up to the closing bracket: "Row[2]" becomes "Row" with index 2,
        // while "Row[a]" stays a plain name.
        if (std::from_chars(&name[bracket + 1], &name.back(), number).ptr != &name.back()) return;
        index = number;
        name = name.substr(0, bracket);
    }

    // Both views point into the path given to the constructor, which must outlive them.
    std::string_view parent;
    std::string_view name;
    std::optional<size_t> index;
};

/// Whether a parent of the object matches the path. Without an index it need not be visible itself.
bool HasAncestor(World& world, const SceneObject& object, std::string_view path) {
    if (path.empty()) return true;
    const PathTail tail(path);
    if (tail.index) {
        const std::optional<VisibleObject> ancestor = FindVisible(world, path);
        // The test starts at the parent, so an object cannot pass as its own ancestor.
        return ancestor && object.Parent() && object.Parent()->IsBelow(ancestor->object.Get());
    }
    // Levels in between may have other names: "Shop/Row/Buy" needs a Row anywhere above Buy, and a
    // Shop anywhere above that Row.
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
        if (IsCalled(*above, tail.name) && HasAncestor(world, *above, tail.parent)) return true;
    }
    return false;
}

}  // namespace

std::string VisibleObject::Text() const {
    std::string text;
    for (const Graphic* graphic : object->FindAllBelow<Graphic>()) {
        const std::string part = graphic->VisibleText();
        if (!part.empty()) text += (text.empty() ? "" : " ") + part;
        if (!text.empty() && graphic->Object() == object.Get()) return text;
    }
    return object->Find<ClickHandler>() ? text : "";
}

std::optional<Vector2> VisibleObject::FindTouchPoint() const {
    const Pointers& pointers = object->GetWorld().Single<Pointers>();
    // The middle comes first in both loops, so the centre is preferred. For x = 100 and width 200
    // the columns are tried at 200, 140 and 260.
    for (const float y : {0.5f, 0.2f, 0.8f}) {
        for (const float x : {0.5f, 0.2f, 0.8f}) {
            const Vector2 point(rect.x + rect.width * x, rect.y + rect.height * y);
            const SceneObject* hit = pointers.HitTest(point);
            // A control that is not hit-testable, such as a joystick, reads touches that miss the UI.
            if (!hit || hit->IsBelow(object.Get()) || (isUi && object->IsBelow(hit))) return point;
        }
    }
    return std::nullopt;
}

std::vector<VisibleObject> VisibleObjects(World& world) { return Collector(world, {}).found; }

std::optional<VisibleObject> FindVisible(World& world, std::string_view path) {
    const PathTail tail(path);
    // The collector takes an empty name as a wish for everything, so a path such as "Panel/" has
    // to end here.
    if (tail.name.empty()) return std::nullopt;
    size_t skip = tail.index.value_or(0);
    const Collector collector(world, tail.name);
    for (const VisibleObject& visible : collector.found) {
        // The counter drops only for matches whose parents fit too: "Row[2]" passes over two of
        // them and returns the third.
        if (HasAncestor(world, *visible.object, tail.parent) && skip-- == 0) return visible;
    }
    return std::nullopt;
}

}  // namespace platform
