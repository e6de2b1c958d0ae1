#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <cstdint>

namespace game {

/// What the game, the packer and the server have to agree on: `content/settings.json`.
class Settings {
 public:
    /// The XOR key that obfuscates the design data.
    static int32_t DesignScrambler();
    /// The keys and ids of an outside service. Never log them.
    static NodePtr Service(std::string_view name);
};

}  // namespace game
