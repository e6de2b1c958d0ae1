/*
 * Keeps the map's labels from covering each other, the landmarks and the listed obstacles. Each
 * late frame the controller measures the visible labels, orders them by importance, asks
 * PlaceLabels for a shift for each and passes the results to MapLabel::Place. Place eases the
 * label towards its shift, or fades it out where there is no room, and moves the tap area along
 * with it.
 */
#include "globalmap/scene/ui/MapLabels.h"

#include "platform/physics/colliders/BoxCollider.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "ui/follow/LabelPlacement.h"

#include <algorithm>
#include <cmath>

namespace game {

void MapLabel::Read(Fields& fields) {
    fields.Need("plate", Plate);
    fields.Need("plate", _group);
    fields.Get("landmark", Landmark);
    fields.Get("isButton", IsButton);
}

void MapLabel::Place(std::optional<Vector2> shift, const Camera& camera) {
    constexpr float ShiftRate = 12, FadeRate = 6;  // per second
    const auto delta = static_cast<float>(Time().delta);
    const float alpha = shift ? 1 : 0;
    // A label that is new or fully faded jumps to its shift; one that is still visible glides
    // there.
    const bool isEased = _wasPlaced && _group->Alpha() > 0;
    // The exponential makes the glide independent of the frame rate: in a frame of 1/60 second,
    // exp(-0.2) leaves about 82% of the gap. Without a shift the old one is kept, so the label
    // fades where it stands.
    if (shift) _shift = isEased ? *shift + (_shift - *shift) * std::exp(-ShiftRate * delta) : *shift;
    _group->SetAlpha(_wasPlaced ? MoveTowards(_group->Alpha(), alpha, FadeRate * delta) : alpha);
    _group->SetHitTestable(shift.has_value());
    _wasPlaced = true;
    // The shift is added to the current position, so that position must be set afresh, without a
    // shift, before each call, or the shifts would add up.
    Object()->SetLocalPosition(Object()->LocalPosition() + Vector3(_shift, 0));
    if (!TapArea) return;
    TapArea->SetActive(shift.has_value());
    MoveTapArea(camera);
}

std::optional<Rect> MapLabel::LandmarkIn(const SceneObject& canvas) const {
    // A width of zero means that the label has no landmark.
    if (Landmark.width == 0 || !Plate->Object()->IsActiveInHierarchy()) return std::nullopt;
    const Vector2 point(canvas.ToLocal(Object()->Position()));
    return Rect{Landmark.x + point.x, Landmark.y + point.y, Landmark.width, Landmark.height};
}

void MapLabel::MoveTapArea(const Camera& camera) {
    const float scale = Plate->GetCanvas()->ScaleFactor();
    // Shifts are in canvas units, so they are scaled to pixels and applied in screen space; the
    // third coordinate stays unchanged, which keeps the depth.
    const Vector3 home = camera.WorldToScreen(TapArea->Parent()->Position());
    TapArea->SetPosition(camera.ScreenToWorld(home + Vector3(_shift * scale, 0)));

    // The area spans the plate, from its lower edge up: locked places have two lines.
    const Vector3 base = TapArea->Position(), size = TapArea->Find<BoxCollider>()->Size();
    const Vector2 area(camera.WorldToScreen(base + size) - camera.WorldToScreen(base));
    // A plate 200 units wide at scale 1.5 covers 300 pixels; if the collider's size spans 150, the
    // area is stretched by 2.
    const Vector2 growth = Plate->Size() * scale / area;
    TapArea->SetLocalScale({growth.x, growth.y, growth.y});
}

void MapLabelsController::Read(Fields& fields) {
    fields.Need("camera", _camera);
    fields.Need("obstacles", _obstacles);
}

void MapLabelsController::OnStart() { _labels = Object()->FindAllBelow<MapLabel>(Inactive::Include); }

std::vector<Rect> MapLabelsController::Landmarks(const SceneObject& canvas) const {
    std::vector<Rect> landmarks;
    for (const MapLabel* label : _labels) {
        if (const std::optional<Rect> landmark = label->LandmarkIn(canvas)) landmarks.push_back(*landmark);
    }
    return landmarks;
}

void MapLabelsController::OnLateFrame() {
    const SceneObject& canvas = *Object();
    const Rect screen = canvas.Find<RectTransform>()->LocalRect();
    std::vector<Rect> obstacles = VisibleBounds(_obstacles, canvas);

    struct Shown {
        MapLabel* label;
        Rect plate;
        float distance;  // from the middle of the screen
    };
    std::vector<Shown> shown;
    for (MapLabel* label : _labels) {
        if (!label->Plate->Object()->IsActiveInHierarchy()) {
            label->Reset();
            continue;
        }
        if (const std::optional<Rect> landmark = label->LandmarkIn(canvas)) {
            // A label whose landmark is centred off the screen fades out and blocks no space for
            // the others.
            if (!screen.Contains(landmark->Center())) {
                label->Place(std::nullopt, *_camera);
                continue;
            }
            obstacles.push_back(*landmark);
        }
        // Measured before Place adds a shift, because the shifts from PlaceLabels count from the
        // unshifted plate.
        const Rect plate = BoundsIn(canvas, *label->Plate);
        shown.push_back({label, plate, Length(plate.Center() - screen.Center())});
    }
    // PlaceLabels gives way to earlier labels, so the order is the priority: buttons first, then
    // those nearest the middle. The stable sort keeps ties in their order from frame to frame.
    std::ranges::stable_sort(shown, {},
                             [](const Shown& it) { return std::pair(!it.label->IsButton, it.distance); });

    std::vector<Rect> plates;
    for (const Shown& it : shown) plates.push_back(it.plate);
    const auto shifts = PlaceLabels(plates, std::move(obstacles), LabelArea(canvas));
    // The shifts come back in the order of the plates, which is the order of the sorted list.
    for (size_t i = 0; i < shown.size(); ++i) shown[i].label->Place(shifts[i], *_camera);
}

}  // namespace game
