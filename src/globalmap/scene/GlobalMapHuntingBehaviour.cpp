/*
 * Moves the target object on a coroutine that starts with the component: timed walks alternate
 * with pauses until the routines are stopped.
 */
#include "globalmap/scene/GlobalMapHuntingBehaviour.h"

#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace game {

void GlobalMapHuntingBehaviour::Read(Fields& fields) {
    fields.Need("target", Target);
    fields.Get("radius", Radius);
    fields.Get("duration", Duration);
}

Routine GlobalMapHuntingBehaviour::Wander() {
    // Taken once, so the circle stays put; reading it inside the loop would let the walks drift.
    const Vector3 origin = Target->Position();
    while (true) {
        const float angle = Random::Shared().Float(0, 1) * 360;
        const Vector3 from = Target->Position();
        Vector3 to = origin + AngleAxis(angle, {0, 1, 0}) * Vector3(Radius, 0, 0);
        to.y = origin.y;
        if (Duration > 0) Target->SetRotation(LookRotation(to - from));  // a model should not walk backwards
        // With a Duration of zero the body is skipped, so nothing divides by it and the target
        // stays put.
        for (float elapsed = 0; elapsed < Duration;) {
            elapsed += static_cast<float>(Time().delta);
            Target->SetPosition(Lerp(from, to, elapsed / Duration));
            co_await NextFrame{};
        }
        co_await Seconds{1};
    }
}

}  // namespace game
