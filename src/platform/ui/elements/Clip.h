#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Cuts off what lies below it in the tree at the edges of its rectangle, for the eye and for fingers.
class Clip final : public ElementComponent {
 private:
    void Join(ElementParts& parts, bool joins) override { parts.clip = joins ? this : nullptr; }
};

}  // namespace platform
