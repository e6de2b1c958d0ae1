/*
 * Defines the three shared quality levels and finds one by its number: 0, 1 and 2 match, and other
 * numbers give null.
 */
#include "ui/GraphicsQuality.h"

#include <initializer_list>

namespace game {

constinit const GraphicsQuality GraphicsQuality::Low(0);
constinit const GraphicsQuality GraphicsQuality::High(1);
constinit const GraphicsQuality GraphicsQuality::Ultra(2);

const GraphicsQuality* GraphicsQuality::Of(int level) {
    for (const GraphicsQuality* quality : {&Low, &High, &Ultra}) {
        if (quality->Level == level) return quality;
    }
    return nullptr;
}

}  // namespace game
