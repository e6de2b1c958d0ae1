#pragma once

#include "platform/base/Event.h"

#include <utility>

namespace platform {

/// An observable value: the requested dialog, the graphics quality, the chosen recipe. Every write raises
/// `Selected`, even with an unchanged value.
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

    /// Arguments: the selection, the old value, the new value.
    Event<const Selection<T>&, const T&, const T&> Selected;

 private:
    T _item{};
};

}  // namespace platform
