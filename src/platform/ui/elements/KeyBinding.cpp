/*
 * Turns held keys into the touches of one virtual finger. Update() runs whenever the input has
 * updated its keys: the first frame with a bound key down presses at the centre of the control,
 * later frames drag from there, and a frame with no bound key down lifts the finger. Disabling the
 * component lifts it too, so a press doesn't outlast the control.
 */
#include "platform/ui/elements/KeyBinding.h"

#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void KeyBinding::Read(Fields& fields) {
    static constexpr std::pair<const char*, Vector2> directions[] = {
        {"press", {0, 0}}, {"up", {0, 1}}, {"down", {0, -1}}, {"left", {-1, 0}}, {"right", {1, 0}}};
    for (const auto& [field, direction] : directions) {
        std::vector<std::string> names;
        fields.Get(field, names);
        for (const std::string& name : names) {
            const std::optional<Scancode> key = FindScancode(name);
            if (!key) return fields.Report("names the unknown key \"" + name + "\"");
            _bindings.push_back({*key, direction});
        }
    }
    fields.Get("radius", _radius);
}

void KeyBinding::OnCreate() {
    _input = GetWorld().Single<Pointers>().GetInput();
    if (!_input) return;
    _finger = _input->NewVirtualFinger();
    _input->KeysUpdated.Add<&KeyBinding::Update>(this);
}

void KeyBinding::OnDisable() { Release(); }

void KeyBinding::AppendKeys(std::vector<Scancode>& keys) const {
    for (const Binding& binding : _bindings) keys.push_back(binding.key);
}

void KeyBinding::Update() {
    if (!IsRunning()) return;
    bool isHeld = false;
    Vector2 direction(0);
    for (const Binding& binding : _bindings) {
        if (!_input->IsKeyDown(binding.key)) continue;
        isHeld = true;
        // Directions add up: opposite keys cancel out, and up with right gives (1, 1), which is
        // normalised below so that a diagonal drags no further than a single key.
        direction += binding.direction;
    }
    if (!isHeld) return Release();
    if (!_isDown)
        return TryPress();  // it moves from the next frame on, so that the control sees where it began

    const Canvas* canvas = Object()->FindAbove<Canvas>();
    // The radius is in canvas units and the finger in screen pixels: 100 at a scale of 2 moves it
    // by 200.
    const Vector2 position = _origin + Normalized(direction) * _radius * (canvas ? canvas->ScaleFactor() : 1);
    if (position != _position) _input->Move(_finger, position);
    _position = position;
}

void KeyBinding::TryPress() {
    const Pointers& pointers = GetWorld().Single<Pointers>();
    const auto* rect = Object()->Find<RectTransform>();
    if (pointers.Selected() || !rect || !rect->GetCanvas()) return;
    const Vector2 center = rect->GetCanvas()->ToScreen(Object()->ToWorld({rect->LocalRect().Center(), 0}));
    const SceneObject* hit = pointers.HitTest(center);
    // A hit on a child or a parent of this object still counts as its own; anything else covers
    // it. The press is tried again each frame while the key is held.
    if (hit && !hit->IsBelow(Object()) && !Object()->IsBelow(hit)) return;
    _origin = _position = center;
    _isDown = true;
    _input->Press(_finger, center);
}

void KeyBinding::Release() {
    // Clearing the flag in the same step makes repeated calls do nothing, as happens each frame
    // without a key.
    if (std::exchange(_isDown, false) && _input) _input->Release(_finger, _position);
}

}  // namespace platform
