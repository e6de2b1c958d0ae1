#pragma once

#include "platform/scene/Fields.h"
#include "platform/ui/paint/PaintStyle.h"

namespace game {

/// Reads the four corner colours under "gradient"; false when absent.
inline bool ReadGradient(platform::Fields& fields, platform::CornerColors& gradient) {
    std::vector<platform::Color> corners;
    fields.Get("gradient", corners);
    if (corners.empty()) return false;
    if (corners.size() != 4) {
        fields.Report("needs four colours: upper left, upper right, lower left, lower right");
        return false;
    }
    gradient = {corners[0], corners[1], corners[2], corners[3]};
    return true;
}

}  // namespace game
