#pragma once

#include <cstddef>

namespace platform {

/// Bytes that are allocated and not yet freed, by all threads and libraries. Unlike resident memory it does
/// not include what the allocator holds in reserve, so it shows leaks.
size_t LiveHeapBytes();

/// Lets all threads allocate from the main heap. Otherwise each has an arena, which keeps the megabytes of a
/// sound that was synthesised there. Has no effect on threads that run already.
void ShareHeap();

/// Returns the allocator's free pages to the system. Takes a few milliseconds.
void TrimHeap();

}  // namespace platform
