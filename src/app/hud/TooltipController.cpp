/*
 * The tooltip is shown and hidden through its group's alpha. SetText fills it, notes the time and
 * rebuilds the layout; Show then places the resized panel within the screen. HideOnceRead leaves
 * the hiding to a routine, which SetText and Hide both stop, so that an old wait cannot close a
 * newer text.
 */
#include "app/hud/TooltipController.h"

#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/layout/Layout.h"

#include <algorithm>

namespace game {

void TooltipController::Read(Fields& fields) {
    fields.Need("panel", _rect);
    fields.Need("group", CanvasGroup);
    fields.Need("caption", CaptionLabel);
    fields.Need("text", TextLabel);
}

void TooltipController::Hide() {
    _hiding.Stop();
    CanvasGroup->SetAlpha(0);
}

void TooltipController::HideOnceRead() {
    if (CanvasGroup->Alpha() > 0) _hiding = StartRoutine(WaitForReader());
}

Routine TooltipController::WaitForReader() {
    constexpr double ReadingTime = 2;
    const Input* input = GetWorld().Single<Pointers>().GetInput();
    co_await Until{[this, input] {
        return Time().now >= _shownAt + ReadingTime ||
               (input && std::ranges::count(input->Touches(), TouchPhase::Began, &Touch::phase));
    }};
    Hide();
}

void TooltipController::SetText(const std::string& caption, const std::string& text) {
    _hiding.Stop();
    _shownAt = Time().now;
    CanvasGroup->SetAlpha(1);
    CaptionLabel->SetText(caption);
    TextLabel->SetText(text);
    // An empty text is switched off before the layout is rebuilt, so that it takes up no room.
    CaptionLabel->Object()->SetActive(!caption.empty());
    TextLabel->Object()->SetActive(!text.empty());
    RebuildLayout(*_rect);
}

void TooltipController::Show(Vector3 position, Vector3 offset, const std::string& caption,
                             const std::string& text) {
    constexpr float Margin = 10;
    SetText(caption, text);
    const Vector2 size = _rect->Size();
    const Rect screen = _rect->ParentRect()->LocalRect();
    // The pivot is at the bottom centre, so the sides need half the width and only the top needs
    // the full height. On a screen from -400 to 400, a panel 200 wide keeps its x within -290 to
    // 290.
    const Vector2 low(screen.x + size.x / 2 + Margin, screen.y + Margin);
    const Vector2 high(screen.x + screen.width - size.x / 2 - Margin,
                       screen.y + screen.height - size.y - Margin);
    const Vector2 wanted(_rect->Object()->Parent()->ToLocal(position) + offset);
    // The lower limit is applied last, so it wins when the panel is too large for the screen.
    _rect->Object()->SetLocalPosition({glm::max(low, glm::min(wanted, high)), 0});
}

}  // namespace game
