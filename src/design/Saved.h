#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <string_view>
#include <utility>

namespace game {

/// A value of a model together with its place in the model's save node: an assignment writes both. It makes
/// no search, so that what changes in every frame may be one.
///
///     Saved<double> _amount{_node, "amount", RawNodeExtension::GetDouble(save, "amount", 0)};
template <class T>
class Saved {
 public:
    Saved(NodePtr node, std::string_view key, T value)
        : _node(std::move(node)), _slot(_node->SlotOf(key)), _value(std::move(value)) {
        _node->SetSlot(_slot, _value);
    }
    Saved(const Saved&) = delete;

    operator const T&() const { return _value; }
    Saved& operator=(const Saved&) = delete;
    Saved& operator=(T value) {
        _value = std::move(value);
        _node->SetSlot(_slot, _value);
        return *this;
    }

 private:
    NodePtr _node;
    JsonSlot _slot;
    T _value;
};

}  // namespace game
