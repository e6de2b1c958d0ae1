#include "platform/services/Device.h"

#include <utility>

namespace platform {

void CallbackQueue::Deliver() {
    // An answer may ask the next question, which is then answered a frame later.
    for (const auto& answer : std::exchange(_waiting, {})) Guarded("an answer of the device", answer);
}

}  // namespace platform
