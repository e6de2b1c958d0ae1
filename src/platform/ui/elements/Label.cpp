/*
 * Hands a text and its style to a cached TextLayout and draws the result in the element's
 * rectangle. Painting and measuring pass the current text and style to the shared mutable _layout
 * just before they use it, so the setters only store a value and mark the element. A new text or
 * style marks the layout, since it can change the preferred size, while a gradient change only
 * calls for MarkDirty.
 */
#include "platform/ui/elements/Label.h"

#include "platform/base/text/Utf8.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/paint/Painter.h"

namespace platform {

void Label::Read(Fields& fields) {
    Graphic::Read(fields);
    fields.Get("text", _text);
    fields.Get("font", _style.font);
    fields.Get("size", _style.size);
    fields.Get("minSize", _style.minSize);
    fields.Get("lineSpacing", _style.lineSpacing);
    fields.Choice("align", _style.horizontal, {"left", "center", "right"});
    fields.Choice("vertical", _style.vertical, {"top", "middle", "bottom"});
    fields.Choice("overflow", _style.overflow, {"show", "clip", "ellipsis", "shrink"});
    fields.Get("wrap", _style.wrap);
    fields.Get("markup", _style.markup);
    fields.Get("outline", _outline);

    std::vector<Color> corners;
    fields.Get("gradient", corners);
    // Without corners _usesGradient keeps its value, and Paint passes no gradient.
    if (corners.empty()) return;
    if (corners.size() != 4)
        return fields.Report("needs four colours: upper left, upper right, lower left, lower right");
    _gradient = {corners[0], corners[1], corners[2], corners[3]};
    _usesGradient = true;
}

const TextLayout& Label::GetLayout() const {
    _layout.Set(_text, _style);
    if (GetRect()) _layout.SetBox(GetRect()->Size());
    return _layout;
}

void Label::Paint(Painter& painter, Color color) {
    _layout.Set(_text, _style);
    // The outline is added before the text. Its alpha is multiplied by the label's, so the two
    // fade together: 0.5 under a label at 0.5 gives 0.25.
    if (_outline.a > 0)
        painter.AddTextOutline(_layout, GetRect()->LocalRect(),
                               {_outline.r, _outline.g, _outline.b, _outline.a * color.a});
    painter.AddText(_layout, GetRect()->LocalRect(), color, _usesGradient ? &_gradient : nullptr);
}

Vector2 Label::PreferredSize(float width) const {
    _layout.Set(_text, _style);
    return _layout.PreferredSize(width);
}

std::string Label::VisibleText() const { return ToUtf8(GetLayout().Characters()); }

void Label::SetText(std::string_view text) {
    if (text == _text) return;
    _text = text;
    MarkLayoutDirty();
}

void Label::SetStyle(const TextStyle& style) {
    if (style == _style) return;
    _style = style;
    MarkLayoutDirty();
}

void Label::SetFontSize(float size) {
    // Works on a copy, because SetStyle compares with _style. Writing the size there directly
    // would hide the change and skip the dirty mark.
    TextStyle style = _style;
    style.size = size;
    SetStyle(style);
}

void Label::SetUsesGradient(bool uses) {
    if (uses == _usesGradient) return;
    _usesGradient = uses;
    MarkDirty();
}

void Label::SetGradient(const CornerColors& gradient) {
    if (gradient == _gradient) return;
    _gradient = gradient;
    MarkDirty();
}

}  // namespace platform
