#pragma once

#include "platform/ui/Element.h"

namespace platform {

/// Cuts off what lies below it in the tree at the edges of its rectangle, for the eye and for fingers.
class Clip final : public ElementComponent {
 public:
    void OnCreate() override;
    void OnDestroy() override;
};

}  // namespace platform
