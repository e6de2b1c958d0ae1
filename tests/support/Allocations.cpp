#include "tests/support/Bench.h"

#include <cstdlib>
#include <new>

// Takes the place of the library's own operators in the programs that count.

namespace {
thread_local int64_t allocations;
}

int64_t bench::Allocations() { return allocations; }

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
