#pragma once

#include "design/Namespace.h"

#include <memory>
#include <string>
#include <string_view>

namespace game {

class IInventoryStack;
class InventoryStackView;

/// Formats one line of an item's tooltip in the player's language. Built per tooltip from the type keys in
/// the item's view; the item must have the stats that they show.
///
///     for (const std::string& type : view.TooltipTypes()) {
///         text += factory.Build<TextFormatterInventoryStackViewBase>(type, stack)->FormatText();
///     }
class TextFormatterInventoryStackViewBase {
 public:
    using Creation = std::unique_ptr<TextFormatterInventoryStackViewBase>(const IInventoryStack& stack);
    explicit TextFormatterInventoryStackViewBase(const IInventoryStack& stack) : _stack(stack) {}
    virtual ~TextFormatterInventoryStackViewBase() = default;
    virtual std::string FormatText() const = 0;
    const IInventoryStack& Stack() const { return _stack; }
    const InventoryStackView& View() const;

 protected:
    const IInventoryStack& _stack;
};

}  // namespace game
