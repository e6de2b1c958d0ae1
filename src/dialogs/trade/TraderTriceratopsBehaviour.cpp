/*
 * Waits a random whole number of seconds, fires one animator trigger and starts over, for as long
 * as the routine runs.
 */
#include "dialogs/trade/TraderTriceratopsBehaviour.h"

#include "platform/animation/Animator.h"
#include "platform/animation/AnimatorId.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"

namespace game {

void TraderTriceratopsBehaviour::Read(Fields& fields) {
    fields.Need("animator", Animator);
    fields.Need("trigger", TriggerKey);
    fields.Need("delayRange", DelayRange);
}

Routine TraderTriceratopsBehaviour::Idle() {
    while (true) {
        // The wait comes first: a range of 5 and 8 gives 5, 6 or 7 seconds.
        co_await Seconds{double(Random::Shared().Int(DelayRange.at(0), DelayRange.at(1)))};
        Animator->SetTrigger(AnimatorId(TriggerKey));
    }
}

}  // namespace game
