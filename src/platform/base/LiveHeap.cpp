#include "platform/base/LiveHeap.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#else
#include <malloc.h>
#endif

namespace platform {

size_t LiveHeapBytes() {
#if __has_feature(address_sanitizer)
    return __sanitizer_get_current_allocated_bytes();
#else
    // A large block comes from an arena or from mmap, by a threshold that glibc moves as the program runs.
    const struct mallinfo2 info = mallinfo2();
    return info.uordblks + info.hblkhd;
#endif
}

void ShareHeap() {
#if !__has_feature(address_sanitizer)
    mallopt(M_ARENA_MAX, 1);
#endif
}

void TrimHeap() {
#if !__has_feature(address_sanitizer)
    malloc_trim(0);
#endif
}

}  // namespace platform
