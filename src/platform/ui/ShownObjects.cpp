/*
 * Lists what the interface shows by walking each canvas's tree from its root rectangle, with a
 * visible area that shrinks at every running clip. Elements are appended before their children and
 * taken back if nothing in them has content. Only when the list is complete does a second pass ask
 * the pointers what lies at each centre.
 */
#include "platform/ui/ShownObjects.h"

#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Clip.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Group.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>
#include <ranges>

namespace platform {
namespace {

// Rectangles that do not overlap give a negative width or height, which callers must test: spans 0
// to 10 and 20 to 30 give x = 20 and width -10.
Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect OnScreen(const RectTransform& element) {
    const auto corners = element.WorldCorners();
    const Canvas& canvas = *element.GetCanvas();
    Vector2 low = canvas.ToScreen(corners[0]), high = low;
    for (const Vector3& corner : corners) {
        low = glm::min(low, canvas.ToScreen(corner));
        high = glm::max(high, canvas.ToScreen(corner));
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::string TextOf(const SceneObject& object) {
    std::string text;
    for (const Graphic* graphic : object.FindAllBelow<Graphic>()) {
        const std::string part = graphic->ShownText();
        if (!part.empty()) text += (text.empty() ? "" : " ") + part;
        // Once there is text, a graphic on the object itself ends the search, so labels further on
        // are not added.
        if (!text.empty() && graphic->Object() == &object) return text;
    }
    return object.Find<ClickHandler>() ? text : "";
}

/// Whether there is anything to see or to touch in the element. One without it is not listed, such as the
/// frame of a dialog that is closed.
bool Collect(std::vector<ShownObject>& shown, const RectTransform& element, Rect visible) {
    const ElementParts& parts = element.Parts();
    if (parts.group && parts.group->IsRunning() && parts.group->Alpha() <= 0) return false;
    const Rect rect = Common(OnScreen(element), visible);
    SceneObject* object = element.Object();
    const size_t before = shown.size();
    if (rect.width > 0 && rect.height > 0)
        shown.push_back({object, object->Name(), rect, TextOf(*object), false});
    // The area is a by-value parameter, so narrowing it affects what is below this element but not
    // its siblings.
    if (parts.clip && parts.clip->IsRunning()) visible = rect;
    bool hasContent = std::ranges::any_of(parts.graphics, &Graphic::IsRunning);
    // An empty area also left this element without an entry, so there is nothing to take back.
    if (visible.width <= 0 || visible.height <= 0) return hasContent;
    for (const SceneObject* child : object->Children()) {
        const auto* below = child->IsActive() ? child->Find<RectTransform>() : nullptr;
        // The recursive call stands left of the ||, so children are still walked and listed after
        // one has reported content.
        if (below && below->GetCanvas() == element.GetCanvas())
            hasContent = Collect(shown, *below, visible) || hasContent;
    }
    // Children without content have already removed themselves, so this drops at most the
    // element's own entry.
    if (!hasContent) shown.resize(before);
    return hasContent;
}

}  // namespace

std::vector<ShownObject> ShownObjects(World& world) {
    const Canvases& canvases = world.Single<Canvases>();
    std::vector<ShownObject> shown;
    const std::vector<Canvas*> inOrder = canvases.Shown();
    for (const Canvas* canvas : inOrder | std::views::reverse) {
        if (!canvas->IsSeen()) continue;
        Collect(shown, *canvas->GetRect(), {0, 0, canvases.ScreenSize().x, canvases.ScreenSize().y});
    }
    const Pointers& pointers = world.Single<Pointers>();
    for (ShownObject& it : shown) {
        const SceneObject* hit = pointers.HitAt(it.rect.Center());
        it.isReachable = hit && (hit->IsBelow(it.object.Get()) || it.object->IsBelow(hit));
    }
    return shown;
}

}  // namespace platform
