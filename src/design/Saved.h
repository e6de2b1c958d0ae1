#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <string_view>
#include <utility>

namespace game {

/// A model's value and its slot in the save node: an assignment writes both. There is no key lookup, so it
/// suits values that change every frame.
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
