#include "platform/services/Device.h"

#include <utility>

namespace platform {

void CallbackQueue::Deliver() {
    // A callback may queue another, which runs in the next frame.
    for (const auto& answer : std::exchange(_waiting, {})) Guarded("a device callback", answer);
}

}  // namespace platform
