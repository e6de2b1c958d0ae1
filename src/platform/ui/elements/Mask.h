#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Cuts off what lies below it in the tree at the edges of its rectangle, for the eye and for fingers.
class Mask final : public ElementComponent {
 private:
    void Attach(ElementComponents& parts, bool attached) override { parts.mask = attached ? this : nullptr; }
};

}  // namespace platform
