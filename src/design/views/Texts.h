/*
 * Keeps the "type" string of a text node, or an empty one, so that derived kinds need only supply
 * Value.
 */
#pragma once

#include "design/RawNodeExtension.h"
#include "design/views/IText.h"

namespace game {

/// Base of every kind.
class Text : public IText {
 public:
    explicit Text(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

}  // namespace game
