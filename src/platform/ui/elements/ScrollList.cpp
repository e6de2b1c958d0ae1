/*
 * Moves a content rectangle within the element by drag, wheel or code, and lets it coast and
 * spring back. The scroll position is not stored: Offset derives it from the content's span and
 * SetOffset writes it there. Drag events move the content at once and add up in _dragDelta, which
 * OnLateFrame turns into a velocity. Without a drag, OnLateFrame applies that velocity or the
 * spring instead, and then updates the scroll bar and the fade.
 */
#include "platform/ui/elements/ScrollList.h"

#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"
#include "platform/ui/layout/Layout.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

constexpr float InertiaPerSecond = 0.135f;  // fraction of the velocity left after a second
constexpr float SpringSeconds = 0.1f;       // time constant of the spring-back
constexpr float StopSpeed = 8;              // units per second
constexpr float WheelStep = 96;             // units
constexpr float FadeHeight = 32;

}  // namespace

void ScrollList::Read(Fields& fields) {
    fields.Need("content", _content);
    fields.Get("scrollbar", _scrollbar);
    fields.Get("horizontal", _scrolls[0]);
    fields.Get("vertical", _scrolls[1]);
}

float ScrollList::ViewportSize(int axis) const { return GetRect()->Size()[axis]; }
// The furthest regular offset: content of 1000 in a viewport of 400 gives 600, content that fits
// gives 0.
float ScrollList::MaxOffset(int axis) const {
    return std::max(0.0f, _content->Size()[axis] - ViewportSize(axis));
}

/// The scroll offset from the start: leftwards, or upwards.
float ScrollList::Offset(int axis) const {
    // Vertically this is how far the content's top edge is above the viewport's. With content of
    // 1000 in a viewport of 400, a start of -600 gives 0 and a start of -500 gives 100.
    const float start = _content->SpanStart(axis);
    return axis == 0 ? -start : start + _content->Size().y - ViewportSize(1);
}

// The inverse of Offset. It does not clamp, since drags and inertia may overscroll; callers that
// must stay in range clamp first.
void ScrollList::SetOffset(int axis, float offset) {
    const float size = _content->Size()[axis];
    _content->SetSpan(axis, axis == 0 ? -offset : ViewportSize(1) - size + offset, size);
}

Vector2 ScrollList::NormalizedPosition() const {
    const auto part = [this](int axis) {
        // The check avoids a division by zero when the content fits.
        return MaxOffset(axis) > 0 ? Clamp01(Offset(axis) / MaxOffset(axis)) : 0;
    };
    return _content ? Vector2(part(0), 1 - part(1)) : Vector2(0, 1);
}

void ScrollList::SetNormalizedPosition(Vector2 position) {
    if (!_content) return;
    RebuildLayout(*_content);
    if (_scrolls[0]) SetOffset(0, Clamp01(position.x) * MaxOffset(0));
    if (_scrolls[1]) SetOffset(1, (1 - Clamp01(position.y)) * MaxOffset(1));
    // Otherwise inertia would carry the content away from the new position.
    _velocity = {0, 0};
    UpdateScrollbar();
}

// A press stops a coasting list, even if no drag follows.
void ScrollList::OnPointerDown(PointerEvent&) { _velocity = {0, 0}; }

void ScrollList::OnBeginDrag(PointerEvent& event) {
    // The first finger owns the drag; others are ignored until it lifts.
    if (_dragged || !Group::AllowsInteraction(*GetRect())) return;
    _dragged = true;
    _finger = event.id;
    _velocity = _dragDelta = {0, 0};
}

void ScrollList::OnDrag(PointerEvent& event) {
    if (!_dragged || event.id != _finger || !_content) return;
    Vector2 now, before;
    if (!GetRect()->ScreenToLocal(event.position, now)) return;
    if (!GetRect()->ScreenToLocal(event.position - event.movement, before)) return;
    // The offset grows as the content moves left or up, hence the opposite signs: a finger moving
    // 10 units left or 10 units up adds 10 on that axis.
    const Vector2 delta(before.x - now.x, now.y - before.y);
    for (const int axis : {0, 1}) {
        if (!_scrolls[axis]) continue;
        const float offset = Offset(axis);
        // Only movement further outwards is damped: 10 units past an end move the content by 4,
        // while the way back is at full rate.
        const bool isOverscrolled =
            (offset < 0 && delta[axis] < 0) || (offset > MaxOffset(axis) && delta[axis] > 0);
        SetOffset(axis, offset + delta[axis] * (isOverscrolled ? 0.4f : 1));
        _dragDelta[axis] += delta[axis];
    }
}

void ScrollList::OnEndDrag(PointerEvent& event) {
    if (event.id == _finger) _dragged = false;
}

void ScrollList::OnScroll(float steps) {
    if (!_content || _dragged || !Group::AllowsInteraction(*GetRect())) return;
    // The wheel moves the vertical axis if that one scrolls, otherwise the horizontal one.
    const int axis = _scrolls[1] ? 1 : 0;
    if (!_scrolls[axis]) return;
    SetOffset(axis, std::clamp(Offset(axis) + steps * WheelStep, 0.0f, MaxOffset(axis)));
    _velocity = {0, 0};
}

void ScrollList::SetContent(RectTransform* content) { _content = content; }

void ScrollList::OnDisable() {
    ElementComponent::OnDisable();
    // The end of a drag may not arrive while disabled, and a _dragged left set would block later
    // drags and the wheel.
    _dragged = false;
    _velocity = {0, 0};
}

void ScrollList::OnLateFrame() {
    if (!_content) return;
    const auto seconds = static_cast<float>(Time().unscaledDelta);
    if (_dragged) {
        // Blends towards the speed of this frame, by a fifth at 0.02 seconds, so that a single
        // uneven frame does not decide the release speed. A frame of zero length would divide by
        // zero.
        if (seconds > 0)
            _velocity = Lerp(Vector3(_velocity, 0), Vector3(_dragDelta / seconds, 0), seconds * 10);
        _dragDelta = {0, 0};
    } else {
        if (_scrolls[0]) ApplyInertia(0, seconds);
        if (_scrolls[1]) ApplyInertia(1, seconds);
    }
    UpdateScrollbar();
    UpdateFade();
}

/// Only an edge with more content behind it fades.
void ScrollList::UpdateFade() {
    Mask* mask = GetRect()->Components().mask;
    if (!mask || !_scrolls[1]) return;
    const float offset = std::clamp(Offset(1), 0.0f, MaxOffset(1));
    // The fades grow with the hidden length up to FadeHeight: 10 units scrolled give a top fade of
    // 10. The clamp above keeps them from going negative in overscroll.
    mask->SetFade(std::min(MaxOffset(1) - offset, FadeHeight), std::min(offset, FadeHeight));
}

void ScrollList::ApplyInertia(int axis, float seconds) {
    const float offset = Offset(axis);
    const float nearest = std::clamp(offset, 0.0f, MaxOffset(axis));
    if (std::abs(offset - nearest) > 0.01f) {
        // Closes a share of the gap that depends on elapsed time, about 15% in 0.016 seconds, and
        // snaps to the end once less than half a unit is left.
        const float back = Lerp(offset, nearest, 1 - std::exp(-seconds / SpringSeconds));
        SetOffset(axis, std::abs(back - nearest) < 0.5f ? nearest : back);
        _velocity[axis] = 0;
    } else if (_velocity[axis] != 0) {
        SetOffset(axis, offset + _velocity[axis] * seconds);
        // The power makes the decay independent of the frame rate: after half a second about 37%
        // is left.
        _velocity[axis] *= std::pow(InertiaPerSecond, seconds);
        if (std::abs(_velocity[axis]) < StopSpeed) _velocity[axis] = 0;
    }
}

// Needs a content; the callers check for it.
void ScrollList::UpdateScrollbar() {
    if (!_scrollbar) return;
    const float content = std::max(1.0f, _content->Size().y);
    _scrollbar->Object()->SetActive(MaxOffset(1) > 0);
    // Content of 1000 in a viewport of 400 at offset 100 puts the handle between 0.5 and 0.9 of
    // the track. In overscroll the clamps shorten it.
    _scrollbar->SetAnchorMin(
        {_scrollbar->AnchorMin().x, Clamp01(1 - (Offset(1) + ViewportSize(1)) / content)});
    _scrollbar->SetAnchorMax({_scrollbar->AnchorMax().x, Clamp01(1 - Offset(1) / content)});
}

}  // namespace platform
