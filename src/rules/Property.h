#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"

#include <utility>

namespace game {

/// An observable value that an entity exposes as a property.
class Property : public IModel {
 public:
    Event<Property&> Changed;

 protected:
    void CallChanged() { Changed.Raise(*this); }
};

template <class T>
class PrimitiveProperty : public Property {
 public:
    explicit PrimitiveProperty(T value) : _value(std::move(value)) {}

    const T& Value() const { return _value; }
    /// Raises its event on every write, also of an equal value.
    void SetValue(T value) {
        _value = std::move(value);
        CallChanged();
    }

 private:
    T _value;
};

}  // namespace game
