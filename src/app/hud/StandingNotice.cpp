/*
 * Every late frame works out where the notice would rest unshifted, asks PlaceLabels for a shift
 * clear of the visible obstacles, and applies it; when there is no room, the notice returns to its
 * template place.
 */
#include "app/hud/StandingNotice.h"

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Label.h"
#include "ui/follow/LabelPlacement.h"

namespace game {

void StandingNotice::Read(Fields& fields) {
    fields.Need("label", _label);
    fields.Get("obstacles", _obstacles);
}

void StandingNotice::Show(std::string_view text) {
    _label->SetText(text);
    Object()->SetActive(true);
}

void StandingNotice::OnLateFrame() {
    constexpr Vector2 Reach{900, 200};
    auto& element = *Object()->Find<RectTransform>();
    const SceneObject& canvas = *Object()->FindAbove<Canvas>()->Object();
    Rect resting = BoundsIn(canvas, element);
    resting.x -= _shift.x;
    resting.y -= _shift.y;
    const Vector2 shift =
        PlaceLabels({&resting, 1}, VisibleBounds(_obstacles, canvas), LabelArea(canvas), Reach)
            .front()
            .value_or(Vector2(0));
    // Only the change is applied: going from a shift of -40 to -50 moves it by -10.
    element.SetAnchoredPosition(element.AnchoredPosition() + shift - _shift);
    _shift = shift;
}

}  // namespace game
