#pragma once

#include "platform/base/Vector.h"

#include <optional>
#include <string_view>

namespace platform {

/// The named colours and sizes of `content/theme.json`. Template fields and text markup refer to them as
/// "$accent" or "$heading"; "$panel/0.5" also sets the colour's alpha. Main thread only.
class Theme {
 public:
    /// Throws for an unknown name.
    static Color GetColor(std::string_view name);

    static std::optional<Color> FindColor(std::string_view name);
    static std::optional<float> FindSize(std::string_view name);
};

}  // namespace platform
