#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Tells the layout around an element how to treat it.
class LayoutChild final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// Its part of the room that the others leave in a row or column; 0 keeps its own size.
    float Flex() const { return _flex; }
    /// What it gets at least when it takes a share.
    float MinSize() const { return _minSize; }
    /// Stands outside the layout, like a background.
    bool IsIgnored() const { return _ignored; }

 private:
    void Attach(ElementComponents& parts, bool attached) override {
        parts.layoutChild = attached ? this : nullptr;
    }

    float _flex = 0;
    float _minSize = 0;
    bool _ignored = false;
};

}  // namespace platform
