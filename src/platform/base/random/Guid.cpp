#include "platform/base/random/Guid.h"

#include "platform/base/random/Random.h"

namespace platform {

std::string NewGuid() {
    Random high, low;  // two seeds, for more than 64 bits of entropy
    std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& digit : guid) {
        const uint64_t bits = high.Bits() ^ low.Bits();
        if (digit == 'x') digit = "0123456789abcdef"[bits & 15];
        if (digit == 'y') digit = "89ab"[bits & 3];
    }
    return guid;
}

}  // namespace platform
