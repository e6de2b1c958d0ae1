/*
 * Samples the noise along a slanted line for smoothness, range and mean, then tries extreme
 * coordinates.
 */
#include "platform/base/random/Noise.h"

#include <algorithm>
#include <cmath>

namespace platform {
namespace {

TEST(NoiseTest, NoiseIsSmoothAndFillsItsRange) {
    float lowest = 1;
    float highest = 0;
    double sum = 0;
    float last = PerlinNoise(-500, 0.5f);
    constexpr int count = 100000;
    for (int i = 0; i < count; ++i) {
        // Runs from x = -500 to 500 while y drifts by 300, so samples fall all over the cells.
        const float value =
            PerlinNoise(-500 + static_cast<float>(i) * 0.01f, 0.5f + static_cast<float>(i) * 0.003f);
        EXPECT_LT(std::abs(value - last), 0.05f);
        last = value;
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
        sum += value;
    }
    EXPECT_GE(lowest, 0);
    EXPECT_LE(highest, 1);
    EXPECT_LT(lowest, 0.1f);
    EXPECT_GT(highest, 0.9f);
    EXPECT_NEAR(sum / count, 0.5, 0.02);
}

TEST(NoiseTest, ExtremeInputsStayInRange) {
    // These exceed a signed 32-bit integer or are not finite, yet the result must stay a number in
    // range.
    for (const float x : {1e30f, -1e30f, 4e9f, -4e9f, INFINITY, NAN}) {
        const float value = PerlinNoise(x, 0.3f);
        EXPECT_TRUE(value >= 0 && value <= 1) << x;
    }
}

}  // namespace
}  // namespace platform
