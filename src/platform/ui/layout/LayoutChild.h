#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Per-child settings for the parent's layout.
class LayoutChild final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// Its weight in the free space of a row or column; 0 keeps its own size.
    float Flex() const { return _flex; }
    /// Applies to a flexible child only.
    float MinSize() const { return _minSize; }
    /// Excluded from the layout, like a background.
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
