#include "platform/base/Owned.h"

#include <vector>

namespace platform {
namespace {

struct Released {
    void* object;
    void (*free)(void*);
};

std::vector<Released>& Waiting() {
    static std::vector<Released> waiting;
    return waiting;
}

}  // namespace

void FreeLater(void* object, void (*free)(void*)) { Waiting().push_back({object, free}); }

void FreeReleased() {
    std::vector<Released>& waiting = Waiting();
    while (!waiting.empty()) {
        // A destructor may release more objects, so iterate over a separate batch.
        std::vector<Released> batch;
        batch.swap(waiting);
        for (const Released& it : batch) it.free(it.object);
        if (waiting.empty()) {
            batch.clear();
            waiting.swap(batch);  // keeps the memory for the next frame
            break;
        }
    }
}

}  // namespace platform
