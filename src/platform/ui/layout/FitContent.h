#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Makes its element as large as what it shows: its text, its picture, or the children that its layout
/// places.
class FitContent final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    bool Fits(int axis) const { return axis == 0 ? _width : _height; }
    /// A width that it does not exceed: longer texts get more lines. 0 is without limit.
    float MaxWidth() const { return _maxWidth; }

 private:
    void Attach(ElementComponents& parts, bool attached) override { parts.fit = attached ? this : nullptr; }

    bool _width = true;
    bool _height = true;
    float _maxWidth = 0;
};

}  // namespace platform
