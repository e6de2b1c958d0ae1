#pragma once

#include "platform/json/Json.h"

#include <string_view>

namespace game {

/// Hears of all keyed reads of RawNodeExtension while the design data is being checked: what nobody reads and
/// what names nothing are mistakes of its author.
class IReadWatch {
 public:
    virtual ~IReadWatch() = default;
    virtual void OnRead(const platform::JsonNode& node, std::string_view key) = 0;
    /// A text that names something in `place`. An empty one comes only when it had to name something.
    virtual void OnName(const platform::JsonNode& node, std::string_view key, std::string_view name,
                        std::string_view place) = 0;
};

}  // namespace game
