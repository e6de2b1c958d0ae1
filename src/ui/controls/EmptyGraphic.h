#pragma once

#include "platform/ui/Graphic.h"

namespace game {

/// An invisible hit-test area. Turning hit-testing off disables it.
class EmptyGraphic final : public platform::Graphic {
 public:
    void SetHitTestable(bool takesHits) override {
        SetEnabled(takesHits);
        Graphic::SetHitTestable(takesHits);
    }
};

}  // namespace game
