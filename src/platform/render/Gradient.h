/*
 * Blends linearly between neighbouring colours.
 */
#pragma once

#include "platform/base/Math.h"
#include "platform/base/Vector.h"

#include <algorithm>
#include <vector>

namespace platform {

/// Evenly spaced colour stops from 0 to 1.
struct Gradient {
    std::vector<Color> colors{Color()};

    // Three colours at 0.75 give step 1.5, halfway from the second to the third. The list must not
    // be empty.
    Color At(float location) const {
        const float step = Clamp01(location) * float(colors.size() - 1);
        const size_t index = std::min(size_t(step), colors.size() - 1);
        return Lerp(colors[index], colors[std::min(index + 1, colors.size() - 1)], step - float(index));
    }
};

}  // namespace platform
