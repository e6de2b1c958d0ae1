#pragma once

#include "platform/json/Json.h"

#include <string_view>

namespace game {

/// Observes every keyed read of RawNodeExtension while design data is built, to find unread keys, dead ids
/// and cycles.
class IReadWatch {
 public:
    virtual ~IReadWatch() = default;
    virtual void OnRead(const platform::JsonNode& node, std::string_view key) = 0;
    /// A reference to something in `place`. An empty one is reported only where it is required.
    virtual void OnName(const platform::JsonNode& node, std::string_view key, std::string_view name,
                        std::string_view place) = 0;
    /// A name that exists in `place` from now on.
    virtual void OnDeclare(std::string_view /*name*/, std::string_view /*place*/) {}
};

}  // namespace game
