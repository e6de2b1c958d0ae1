#pragma once

#include "platform/ui/Graphic.h"
#include "platform/ui/paint/PaintStyle.h"
#include "platform/ui/text/TextLayout.h"

#include <string>
#include <string_view>

namespace platform {

/// Draws text in its rectangle, with colour markup: "<color=$bad>3</color>/5".
class Label final : public Graphic {
 public:
    Label() { SetHitTestable(false); }

    void Read(Fields& fields) override;
    void Paint(Painter& painter, Color color) override;
    Vector2 PreferredSize(float width) const override;
    std::string VisibleText() const override;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);

    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    void SetFontSize(float size);

    /// A four-corner gradient, multiplied by the label's colour.
    bool UsesGradient() const { return _usesGradient; }
    void SetUsesGradient(bool uses);
    const CornerColors& Gradient() const { return _gradient; }
    void SetGradient(const CornerColors& gradient);

    /// Glyph positions, from the lower left corner of the rectangle.
    const TextLayout& GetLayout() const;

 private:
    std::string _text;
    TextStyle _style;
    Color _outline{0, 0, 0, 0};  // keeps text legible over the 3D scene
    CornerColors _gradient;
    bool _usesGradient = false;
    mutable TextLayout _layout;
};

}  // namespace platform
