#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Resizes its element to the preferred size of its text, image or layout.
class FitContent final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    bool Fits(int axis) const { return axis == 0 ? _width : _height; }
    /// Longer texts wrap. 0 is unlimited.
    float MaxWidth() const { return _maxWidth; }

 private:
    void Attach(ElementComponents& parts, bool attached) override { parts.fit = attached ? this : nullptr; }

    bool _width = true;
    bool _height = true;
    float _maxWidth = 0;
};

}  // namespace platform
