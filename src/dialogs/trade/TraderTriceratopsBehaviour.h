#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Animator;
}

namespace game {

/// Plays an idle animation of a trader at random intervals: the Pedlar beckons to customers.
class TraderTriceratopsBehaviour final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override { StartRoutine(Idle()); }

 private:
    Routine Idle();

    Handle<platform::Animator> Animator;
    std::string TriggerKey;
    std::vector<int> DelayRange;  // whole seconds; the upper bound is excluded
};

}  // namespace game
