#pragma once

#include "platform/base/Event.h"

#include <utility>

namespace platform {

/// A value that others watch: the dialog asked for, the picture quality, the chosen recipe. Every write tells
/// them, also one that changes nothing, so that the same thing can be asked for twice.
///
///     quality.Selected.Add<&Sun::OnQuality>(this);
///     quality.SetItem(&GraphicsQuality::High);
template <class T>
class Selection {
 public:
    const T& Item() const { return _item; }
    void SetItem(T item) {
        const T old = std::exchange(_item, item);
        Selected.Raise(*this, old, item);
    }

    /// The selection, the value before and the new one.
    Event<const Selection<T>&, const T&, const T&> Selected;

 private:
    T _item{};
};

}  // namespace platform
