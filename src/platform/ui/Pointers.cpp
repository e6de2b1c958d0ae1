#include "platform/ui/Pointers.h"

#include "platform/app/Input.h"
#include "platform/base/Event.h"
#include "platform/base/Math.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Clip.h"
#include "platform/ui/elements/Group.h"

#include <algorithm>
#include <ranges>

namespace platform {

struct Pointers::Pointer {
    PointerEvent event;
    Handle<SceneObject> clicked;               // gets the click if the finger lets go over it
    std::vector<Handle<SceneObject>> entered;  // innermost first
    bool isPressed = false;
    bool isDone = false;
};

namespace {

/// A drag begins when the finger has moved by this part of the screen's height.
constexpr float DragThreshold = 0.01f;

template <class Handler>
std::vector<std::pair<Component*, Handler*>> HandlersOf(const SceneObject& object) {
    std::vector<std::pair<Component*, Handler*>> found;
    for (const auto& component : object.Components()) {
        auto* handler = component->IsRunning() ? dynamic_cast<Handler*>(component.get()) : nullptr;
        if (handler) found.emplace_back(component.get(), handler);
    }
    return found;
}

/// The object itself or its nearest parent that handles such events.
template <class Handler>
SceneObject* FindHandler(SceneObject* object) {
    while (object && HandlersOf<Handler>(*object).empty()) object = object->Parent();
    return object;
}

template <class Handler, class... Args>
void Tell(const Handle<SceneObject>& object, void (Handler::*event)(Args...),
          std::type_identity_t<Args>... args) {
    if (!object) return;
    for (const auto& [component, handler] : HandlersOf<Handler>(*object)) {
        if (component->IsRunning()) Guarded("a pointer event", [&] { (handler->*event)(args...); });
    }
}

SceneObject* HitIn(const RectTransform& element, const Ray& ray, const Canvas& canvas) {
    const ElementParts& parts = element.Parts();
    if (parts.group && parts.group->IsRunning() && !parts.group->TakesHits()) return nullptr;
    if (parts.clip && parts.clip->IsRunning() && !element.IsHit(ray)) return nullptr;
    for (const SceneObject* child : element.Object()->Children() | std::views::reverse) {
        if (!child->IsActive()) continue;
        const auto* rect = child->Find<RectTransform>();
        if (!rect || rect->GetCanvas() != &canvas) continue;
        if (SceneObject* hit = HitIn(*rect, ray, canvas)) return hit;
    }
    const bool takesHits = std::ranges::any_of(
        parts.graphics, [](const Graphic* it) { return it->IsRunning() && it->TakesHits(); });
    return takesHits && element.IsHit(ray) ? element.Object() : nullptr;
}

}  // namespace

Pointers::Pointers(World& world) : _world(world) {
    world.AddStep(Stage::Pointers, [this] { Step(); });
}

Pointers::~Pointers() = default;

SceneObject* Pointers::HitAt(Vector2 screenPoint) const {
    const std::vector<Canvas*> canvases = _world.Single<Canvases>().Shown();
    for (const Canvas* canvas : canvases | std::views::reverse) {
        if (!canvas->IsSeen()) continue;
        if (SceneObject* hit = HitIn(*canvas->GetRect(), canvas->RayThrough(screenPoint), *canvas))
            return hit;
    }
    return nullptr;
}

bool Pointers::IsOver(int finger) const {
    return std::ranges::any_of(_pointers,
                               [&](const auto& it) { return it->event.id == finger && it->event.over; });
}

bool Pointers::IsAnyOver() const {
    return std::ranges::any_of(_pointers, [](const auto& it) { return bool(it->event.over); });
}

Vector2 Pointers::Position() const { return _input ? _input->Pointer() : Vector2(0, 0); }

void Pointers::Select(SceneObject* object) {
    if (_selected == object) return;
    Tell(std::exchange(_selected, object), &SelectHandler::OnDeselect);
    if (_selected == object) Tell(_selected, &SelectHandler::OnSelect);
}

void Pointers::Step() {
    if (!_input) return;
    std::erase_if(_pointers, [](const auto& it) { return it->isDone; });
    const std::vector<Touch> touches = _input->Touches();
    for (const Touch& touch : touches) {
        auto it = std::ranges::find_if(_pointers,
                                       [&](const auto& known) { return known->event.id == touch.finger; });
        if (it == _pointers.end()) it = _pointers.insert(it, std::make_unique<Pointer>());
        Update(**it, touch);
    }
    for (const auto& pointer : _pointers) {
        const bool isThere = std::ranges::find(touches, pointer->event.id, &Touch::finger) != touches.end();
        if (!isThere && !pointer->isDone) Release(*pointer, true);
    }
    TypeIntoSelected();
}

void Pointers::Update(Pointer& pointer, const Touch& touch) {
    PointerEvent& event = pointer.event;
    event.id = touch.finger;
    event.position = touch.position;
    event.movement = touch.delta;
    event.time = _world.Time().unscaledNow;
    SceneObject* over = HitAt(touch.position);
    event.over = over;
    Hover(pointer, over);
    switch (touch.phase) {
        case TouchPhase::Began:
            return Press(pointer);
        case TouchPhase::Moved:
            return Drag(pointer);
        case TouchPhase::Stationary:
            return;
        case TouchPhase::Ended:
            Drag(pointer);  // the last stretch of a quick finger comes together with its end
            return Release(pointer, false);
        case TouchPhase::Cancelled:
            return Release(pointer, true);
    }
}

void Pointers::Press(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    SceneObject* over = event.over.Get();
    event.pressPosition = event.position;
    const auto* rect = over ? over->Find<RectTransform>() : nullptr;
    const Canvas* canvas = rect ? rect->GetCanvas() : nullptr;  // a handler may have taken it away just now
    event.camera = canvas ? canvas->GetCamera() : nullptr;
    if (_selected && FindHandler<SelectHandler>(over) != _selected.Get()) Select(nullptr);

    pointer.isPressed = true;
    event.pressed = FindHandler<PressHandler>(over);
    event.dragged = FindHandler<DragHandler>(over);
    pointer.clicked = FindHandler<ClickHandler>(over);
    Tell(event.pressed, &PressHandler::OnPointerDown, event);
    Tell(event.dragged, &DragHandler::OnPotentialDrag, event);
}

void Pointers::Drag(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isPressed || !event.dragged || event.movement == Vector2(0)) return;
    if (!event.isDragging) {
        const float threshold =
            event.useDragThreshold ? DragThreshold * _world.Single<Canvases>().ScreenSize().y : 0;
        if (Length(event.position - event.pressPosition) < threshold) return;
        event.isDragging = true;
        pointer.clicked = nullptr;
        if (event.pressed != event.dragged)
            Tell(std::exchange(event.pressed, nullptr), &PressHandler::OnPointerUp, event);
        Tell(event.dragged, &DragHandler::OnBeginDrag, event);
    }
    Tell(event.dragged, &DragHandler::OnDrag, event);
}

void Pointers::Release(Pointer& pointer, bool cancelled) {
    PointerEvent& event = pointer.event;
    SceneObject* over = event.over.Get();
    Tell(std::exchange(event.pressed, nullptr), &PressHandler::OnPointerUp, event);
    if (!cancelled && pointer.clicked && pointer.clicked == FindHandler<ClickHandler>(over)) {
        Tell(pointer.clicked, &ClickHandler::OnPointerClick, event);
    }
    if (event.isDragging) {
        if (!cancelled)
            Tell(Handle<SceneObject>(FindHandler<DropHandler>(over)), &DropHandler::OnDrop, event);
        Tell(event.dragged, &DragHandler::OnEndDrag, event);
        event.isDragging = false;
    }
    Hover(pointer, nullptr);
    pointer.isDone = true;
}

void Pointers::Hover(Pointer& pointer, const SceneObject* over) {
    std::vector<Handle<SceneObject>> entered;
    for (auto* object = const_cast<SceneObject*>(over); object; object = object->Parent()) {
        if (!HandlersOf<HoverHandler>(*object).empty()) entered.emplace_back(object);
    }
    if (entered == pointer.entered) return;
    const auto before = std::exchange(pointer.entered, entered);
    for (const auto& object : before) {
        if (std::ranges::find(entered, object) == entered.end())
            Tell(object, &HoverHandler::OnPointerExit, pointer.event);
    }
    for (const auto& object : entered | std::views::reverse) {
        if (std::ranges::find(before, object) == before.end())
            Tell(object, &HoverHandler::OnPointerEnter, pointer.event);
    }
}

void Pointers::TypeIntoSelected() {
    if (!_selected) return;
    if (!_input->Text().empty()) Tell(_selected, &TypeHandler::OnType, _input->Text());
    for (const Key key : _input->Keys()) Tell(_selected, &TypeHandler::OnKey, key);
}

}  // namespace platform
