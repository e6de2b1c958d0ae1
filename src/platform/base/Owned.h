#pragma once

#include "platform/base/Life.h"

#include <memory>
#include <utility>

namespace platform {

/// Deferred deletion. Objects are often released while their own code runs (an action completes inside its
/// update), so releasing marks an object as gone and frees it at the end of the frame.
void FreeLater(void* object, void (*free)(void*));

/// Frees all released objects, including those released meanwhile. World::Frame calls it; a test or tool
/// without frames calls it itself.
void FreeReleased();

struct FrameDeleter {
    template <class T>
    void operator()(T* object) const {
        if constexpr (std::derived_from<T, Tracked>) object->MarkGone();
        FreeLater(const_cast<std::remove_const_t<T>*>(object), [](void* it) { delete static_cast<T*>(it); });
    }
};

/// Unique ownership with deferred deletion. A `std::shared_ptr` made from it keeps the deleter.
template <class T>
using Owned = std::unique_ptr<T, FrameDeleter>;

template <class T, class... Args>
Owned<T> MakeOwned(Args&&... args) {
    return Owned<T>(new T(std::forward<Args>(args)...));
}

}  // namespace platform
