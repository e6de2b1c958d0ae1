#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <optional>
#include <string>

namespace game {

/// A label across a corner of a card or tab.
struct ShopRibbon {
    /// None when the node lacks the key.
    static std::optional<ShopRibbon> Read(const NodePtr& node, std::string_view key);

    int State;         ///< of its GraphicStateControl
    std::string Text;  ///< a term
};

}  // namespace game
