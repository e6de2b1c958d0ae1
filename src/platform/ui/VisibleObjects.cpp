#include "platform/ui/VisibleObjects.h"

#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace platform {
namespace {

Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect Around(const std::vector<Vector2>& points) {
    if (points.empty()) return {};
    Vector2 low = points[0], high = points[0];
    for (const Vector2 point : points) {
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect OnScreen(const RectTransform& element) {
    std::vector<Vector2> points;
    for (const Vector3& corner : element.WorldCorners())
        points.push_back(element.GetCanvas()->ToScreen(corner));
    return Around(points);
}

Rect OnScreen(const Box& box, const Camera& camera) {
    std::vector<Vector2> points;
    for (int corner = 0; corner < 8; ++corner) {
        const Vector3 seen =
            camera.WorldToScreen({corner & 1 ? box.min.x : box.max.x, corner & 2 ? box.min.y : box.max.y,
                                  corner & 4 ? box.min.z : box.max.z});
        if (seen.z > 0) points.emplace_back(seen);
    }
    return Around(points);
}

std::string TextOf(const SceneObject& object) {
    std::string text;
    for (const Graphic* graphic : object.FindAllBelow<Graphic>()) {
        const std::string part = graphic->VisibleText();
        if (!part.empty()) text += (text.empty() ? "" : " ") + part;
        if (!text.empty() && graphic->Object() == &object) return text;
    }
    return object.Find<ClickHandler>() ? text : "";
}

/// Whether there is anything to see or to touch in the element. One without it is not listed, such as the
/// frame of a dialog that is closed.
bool Collect(std::vector<VisibleObject>& shown, const RectTransform& element, Rect visible) {
    const ElementComponents& parts = element.Components();
    if (parts.group && parts.group->IsRunning() && parts.group->Alpha() <= 0) return false;
    const Rect rect = Common(OnScreen(element), visible);
    SceneObject* object = element.Object();
    const size_t before = shown.size();
    if (rect.width > 0 && rect.height > 0)
        shown.push_back({object, object->Name(), rect, TextOf(*object), false});
    if (parts.mask && parts.mask->IsRunning()) visible = rect;
    bool hasContent = std::ranges::any_of(parts.graphics, &Graphic::IsRunning);
    if (visible.width <= 0 || visible.height <= 0) return hasContent;
    for (const SceneObject* child : object->Children()) {
        const auto* below = child->IsActive() ? child->Find<RectTransform>() : nullptr;
        if (below && below->GetCanvas() == element.GetCanvas())
            hasContent = Collect(shown, *below, visible) || hasContent;
    }
    if (!hasContent) shown.resize(before);
    return hasContent;
}

/// What a camera draws to the screen. An object shows where it or anything below it is drawn.
void CollectWorld(std::vector<VisibleObject>& shown, const World& world, Rect screen) {
    std::map<const SceneObject*, size_t> places;
    for (const Camera* camera : world.All<Camera>()) {
        if (camera->target) continue;
        const Frustum frustum(camera->Projection() * camera->WorldToCamera());
        for (Drawable* drawable : world.All<Drawable>()) {
            const Box box = drawable->WorldBounds();
            if (!(camera->layers >> drawable->Object()->Layer() & 1) || !frustum.Intersects(box)) continue;
            const Rect rect = Common(OnScreen(box, *camera), screen);
            if (rect.width <= 0 || rect.height <= 0) continue;
            for (SceneObject* object = drawable->Object(); object; object = object->Parent()) {
                const auto [place, isNew] = places.try_emplace(object, shown.size());
                if (isNew) {
                    shown.push_back({object, object->Name(), rect, "", false});
                    continue;
                }
                Rect& whole = shown[place->second].rect;
                whole = Around({{whole.x, whole.y},
                                {rect.x, rect.y},
                                {whole.x + whole.width, whole.y + whole.height},
                                {rect.x + rect.width, rect.y + rect.height}});
            }
        }
    }
}

}  // namespace

std::vector<VisibleObject> VisibleObjects(World& world) {
    const Canvases& canvases = world.Single<Canvases>();
    const Rect screen{0, 0, canvases.ScreenSize().x, canvases.ScreenSize().y};
    std::vector<VisibleObject> shown;
    const std::vector<Canvas*> inOrder = canvases.Sorted();
    for (const Canvas* canvas : inOrder | std::views::reverse) {
        if (!canvas->IsOnScreen()) continue;
        Collect(shown, *canvas->GetRect(), screen);
    }
    const size_t elements = shown.size();
    CollectWorld(shown, world, screen);
    const Pointers& pointers = world.Single<Pointers>();
    for (size_t i = 0; i < shown.size(); ++i) {
        VisibleObject& it = shown[i];
        const SceneObject* hit = pointers.HitTest(it.rect.Center());
        it.isReachable = hit ? hit->IsBelow(it.object.Get()) || it.object->IsBelow(hit) : i >= elements;
    }
    return shown;
}

}  // namespace platform
