/*
 * Changes the opacity of a graphic by reading its colour, replacing the alpha and writing the
 * whole colour back.
 */
#pragma once

#include "platform/base/Math.h"
#include "platform/ui/Graphic.h"

namespace game {

class UiExtension {
 public:
    UiExtension() = delete;

    /// Clamped to 0..1; RGB is unchanged.
    static void SetAlpha(platform::Graphic& graphic, float alpha) {
        platform::Color color = graphic.GetColor();
        color.a = platform::Clamp01(alpha);
        graphic.SetColor(color);
    }
};

}  // namespace game
