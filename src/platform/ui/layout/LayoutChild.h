#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Tells the layout around an element how to treat it.
class LayoutChild final : public ElementComponent {
 public:
    void Read(Fields& fields) override;

    /// Its part of the room that the others leave in a row or column; 0 keeps its own size.
    float Share() const { return _share; }
    /// What it gets at least when it takes a share.
    float Least() const { return _least; }
    /// Stands outside the layout, like a background.
    bool IsIgnored() const { return _ignored; }

 private:
    void Join(ElementParts& parts, bool joins) override { parts.layoutChild = joins ? this : nullptr; }

    float _share = 0;
    float _least = 0;
    bool _ignored = false;
};

}  // namespace platform
