#pragma once

#include "platform/base/Life.h"

#include <memory>
#include <utility>

namespace platform {

/// Objects are often dropped while their own code still runs: an action completes inside its update, a
/// character walks off the map inside its position handler. Letting go therefore marks the object as gone and
/// hands it to the frame, which frees it at its end. This is the one mechanism for all of them.
void FreeLater(void* object, void (*free)(void*));

/// Frees what was handed over, also what is handed over meanwhile. The frame calls it in its eighth step; a
/// test or a program without frames calls it where nothing of its own is running.
void FreeReleased();

struct FrameDeleter {
    template <class T>
    void operator()(T* object) const {
        if constexpr (std::derived_from<T, Tracked>) object->MarkGone();
        FreeLater(const_cast<std::remove_const_t<T>*>(object), [](void* it) { delete static_cast<T*>(it); });
    }
};

/// The one owner of a model, an action, a behaviour. A `std::shared_ptr` made from it keeps the same deleter.
template <class T>
using Owned = std::unique_ptr<T, FrameDeleter>;

template <class T, class... Args>
Owned<T> MakeOwned(Args&&... args) {
    return Owned<T>(new T(std::forward<Args>(args)...));
}

}  // namespace platform
