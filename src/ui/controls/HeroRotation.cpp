/*
 * Turns a model by the pointer's horizontal movement and raises a click for short presses. The
 * pointer handlers only record the press; OnFrame polls the pointer, works out the spin and
 * rotates whatever Turntable finds, or does nothing without one.
 */
#include "ui/controls/HeroRotation.h"

#include "platform/base/Math.h"
#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/ModelPreview.h"

namespace game {
namespace {
constexpr double MaxTapSeconds = 0.15;
}

void HeroRotation::Read(Fields& fields) {
    fields.Get("root", Root);
    fields.Get("speed", Speed);
    fields.Call("clicked", OnClickModel);
}

void HeroRotation::OnPointerDown(PointerEvent& event) {
    _isDragging = true;
    // Resetting the previous position keeps the first frame of a new drag from jumping by the
    // distance to the last one.
    _pressPosition = _previousPosition = event.position;
    _pressTime = Time().realNow;
}

void HeroRotation::OnPointerUp(PointerEvent&) {
    _isDragging = false;
    if (Time().realNow - _pressTime <= MaxTapSeconds) OnClickModel.Raise();
}

bool HeroRotation::distanceTest() const {
    const Pointers& pointers = GetWorld().Single<Pointers>();
    const bool isDenseScreen = pointers.GetInput() && pointers.GetInput()->ScreenDpi() >= 400;
    return Length(pointers.Position() - _pressPosition) < (isDenseScreen ? 8 : 3);
}

double HeroRotation::ConvertToUnixTimestamp(std::chrono::system_clock::time_point date) {
    return std::chrono::duration<double>(date.time_since_epoch()).count();
}

SceneObject* HeroRotation::Turntable() const {
    if (Root) return Root.Get();
    const auto* preview = Object()->Find<ModelPreview>();
    return preview ? preview->Stage() : nullptr;
}

void HeroRotation::OnFrame() {
    SceneObject* root = Turntable();
    if (!root) return;
    const auto delta = static_cast<float>(Time().delta);
    if (_isDragging) {
        const Vector2 position = GetWorld().Single<Pointers>().Position();
        // This is movement since the last frame, so it is not scaled by time: 10 pixels to the
        // right at speed 0.5 give -5 degrees.
        _spin = (std::exchange(_previousPosition, position).x - position.x) * Speed;
    } else {
        _spin = Lerp(_spin, 0, 2 * delta);
    }
    // After release the model keeps turning while the spin exceeds 1 degree per frame; below that
    // it eases towards its rest orientation instead.
    root->SetLocalRotation(_isDragging || std::abs(_spin) > 1
                               ? root->LocalRotation() * AngleAxis(_spin, {0, 1, 0})
                               : NormalizedLerp(root->LocalRotation(), NoRotation, delta));
}

}  // namespace game
