/*
 * Gives the painter a clip region and tests rays against the same shape, both taken from the
 * element's local rectangle.
 */
#include "platform/ui/elements/Mask.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/paint/Painter.h"

namespace platform {

void Mask::Read(Fields& fields) { fields.Get("round", _round); }

void Mask::SetRound(bool round) {
    _round = round;
    MarkDirty();
}

void Mask::SetFade(float bottom, float top) {
    if (bottom == _fadeBottom && top == _fadeTop) return;
    _fadeBottom = bottom;
    _fadeTop = top;
    MarkDirty();
}

void Mask::Push(Painter& painter) const {
    const Rect rect = GetRect()->LocalRect();
    // The fade reaches only the rectangular clip.
    _round ? painter.PushEllipseClip(rect) : painter.PushClip(rect, _fadeBottom, _fadeTop);
}

bool Mask::Contains(const Ray& ray) const {
    const Rect rect = GetRect()->LocalRect();
    Vector2 point;
    if (!GetRect()->Raycast(ray, point) || !rect.Contains(point)) return false;
    // Dividing by the size turns the ellipse into a circle of radius 0.5. In a 200 by 100
    // rectangle, 100 units right of the centre gives 0.5, which still counts.
    return !_round || Length((point - rect.Center()) / Vector2(rect.width, rect.height)) <= 0.5f;
}

}  // namespace platform
