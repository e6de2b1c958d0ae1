#pragma once

#include "platform/ui/Graphic.h"

namespace game {

/// An area that shows nothing and takes hits. Without hits it is good for nothing, so it is switched off
/// then.
class EmptyGraphic final : public platform::Graphic {
 public:
    void SetHitTestable(bool takesHits) override {
        SetEnabled(takesHits);
        Graphic::SetHitTestable(takesHits);
    }
};

}  // namespace game
