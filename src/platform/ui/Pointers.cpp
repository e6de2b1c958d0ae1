#include "platform/ui/Pointers.h"

#include "platform/base/Event.h"
#include "platform/base/Math.h"
#include "platform/input/Input.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"

#include <algorithm>
#include <ranges>

namespace platform {

struct Pointers::Pointer {
    PointerEvent event;
    Handle<SceneObject> clicked;               // clicked if the pointer is released over it
    std::vector<Handle<SceneObject>> entered;  // innermost first
    bool isPressed = false;
    bool isDone = false;
};

namespace {

/// As a fraction of the screen height.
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
void Dispatch(const Handle<SceneObject>& object, void (Handler::*event)(Args...),
              std::type_identity_t<Args>... args) {
    if (!object) return;
    for (const auto& [component, handler] : HandlersOf<Handler>(*object)) {
        if (component->IsRunning()) Guarded("a pointer event", [&] { (handler->*event)(args...); });
    }
}

/// Whether a group or a mask keeps the ray from the element and its children.
bool BlocksRay(const RectTransform& element, const Ray& ray) {
    const ElementComponents& parts = element.Components();
    return (parts.group && parts.group->IsRunning() && !parts.group->IsHitTestable()) ||
           (parts.mask && parts.mask->IsRunning() && !parts.mask->Contains(ray));
}

SceneObject* HitTestElement(const RectTransform& element, const Ray& ray) {
    if (BlocksRay(element, ray)) return nullptr;
    const ElementComponents& parts = element.Components();
    for (const SceneObject* child : element.Object()->Children() | std::views::reverse) {
        if (!child->IsActive()) continue;
        const auto* rect = child->Find<RectTransform>();
        if (!rect || !element.GetCanvas()->Draws(*rect)) continue;
        if (SceneObject* hit = HitTestElement(*rect, ray)) return hit;
    }
    const bool hitTestable = std::ranges::any_of(
        parts.graphics, [](const Graphic* it) { return it->IsRunning() && it->IsHitTestable(); });
    return hitTestable && element.IsHitBy(ray) ? element.Object() : nullptr;
}

}  // namespace

Pointers::Pointers(World& world) : _world(world) {
    world.AddStep(Stage::Pointers, [this] { Step(); });
}

Pointers::~Pointers() = default;

SceneObject* Pointers::HitTest(Vector2 screenPoint) const {
    const std::vector<Canvas*> canvases = _world.Single<Canvases>().Sorted();
    for (const Canvas* canvas : canvases | std::views::reverse) {
        if (!canvas->IsOnScreen()) continue;
        const Ray ray = canvas->ScreenRay(screenPoint);
        const RectTransform* above = canvas->GetRect()->ParentRect();
        while (above && !BlocksRay(*above, ray)) above = above->ParentRect();
        if (above) continue;
        if (SceneObject* hit = HitTestElement(*canvas->GetRect(), ray)) return hit;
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
    Dispatch(std::exchange(_selected, object), &SelectHandler::OnDeselect);
    if (_selected == object) Dispatch(_selected, &SelectHandler::OnSelect);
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
    if (_input->Wheel() != 0) {
        const Handle<SceneObject> scrolled = FindHandler<ScrollHandler>(HitTest(_input->Pointer()));
        Dispatch(scrolled, &ScrollHandler::OnScroll, _input->Wheel());
    }
    DispatchTextInput();
}

void Pointers::Update(Pointer& pointer, const Touch& touch) {
    PointerEvent& event = pointer.event;
    event.id = touch.finger;
    event.position = touch.position;
    event.movement = touch.delta;
    event.time = touch.releaseTime.value_or(_world.Time().unscaledNow);
    SceneObject* over = HitTest(touch.position);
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
            Drag(pointer);  // a quick swipe's last movement arrives with its release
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
    const Canvas* canvas = rect ? rect->GetCanvas() : nullptr;  // a hover handler may have reparented it
    event.camera = canvas ? canvas->GetCamera() : nullptr;
    if (_selected && FindHandler<SelectHandler>(over) != _selected.Get()) Select(nullptr);

    pointer.isPressed = true;
    event.pressed = FindHandler<PressHandler>(over);
    event.dragged = FindHandler<DragHandler>(over);
    pointer.clicked = FindHandler<ClickHandler>(over);
    Dispatch(event.pressed, &PressHandler::OnPointerDown, event);
    Dispatch(event.dragged, &DragHandler::OnPotentialDrag, event);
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
            Dispatch(std::exchange(event.pressed, nullptr), &PressHandler::OnPointerUp, event);
        Dispatch(event.dragged, &DragHandler::OnBeginDrag, event);
    }
    Dispatch(event.dragged, &DragHandler::OnDrag, event);
}

void Pointers::Release(Pointer& pointer, bool cancelled) {
    PointerEvent& event = pointer.event;
    SceneObject* over = event.over.Get();
    Dispatch(std::exchange(event.pressed, nullptr), &PressHandler::OnPointerUp, event);
    if (!cancelled && pointer.clicked && pointer.clicked == FindHandler<ClickHandler>(over)) {
        Dispatch(pointer.clicked, &ClickHandler::OnPointerClick, event);
    }
    if (event.isDragging) {
        if (!cancelled)
            Dispatch(Handle<SceneObject>(FindHandler<DropHandler>(over)), &DropHandler::OnDrop, event);
        Dispatch(event.dragged, &DragHandler::OnEndDrag, event);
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
            Dispatch(object, &HoverHandler::OnPointerExit, pointer.event);
    }
    for (const auto& object : entered | std::views::reverse) {
        if (std::ranges::find(before, object) == before.end())
            Dispatch(object, &HoverHandler::OnPointerEnter, pointer.event);
    }
}

void Pointers::DispatchTextInput() {
    if (!_selected) return;
    if (!_input->Text().empty()) Dispatch(_selected, &TextInputHandler::OnTextInput, _input->Text());
    for (const Key key : _input->Keys()) Dispatch(_selected, &TextInputHandler::OnKey, key);
}

}  // namespace platform
