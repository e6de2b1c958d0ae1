/*
 * Checks curve evaluation against closed formulas, at and beyond the end keys, and for overshoot
 * between points.
 */
#include "platform/base/math/Curve.h"

namespace platform {
namespace {

TEST(CurveTest, SegmentsFollowKeyframeTangents) {
    const Curve curve{{0, 0, 0, 0}, {1, 1, 1, 1}};  // 2t² - t³
    for (const float t : {0.1f, 0.5f, 0.9f}) EXPECT_FLOAT_EQ(curve.At(t), 2 * t * t - t * t * t);
    // Both tangents equal the slope 1/4 of the straight line, so the curve is that line, provided
    // tangents are scaled by the span of 4.
    const Curve stretched{{0, 0, 0, 0.25f}, {4, 1, 0.25f, 0}};
    EXPECT_FLOAT_EQ(stretched.At(3), 0.75f);
}

TEST(CurveTest, TheEndValuesHoldOutsideTheKeys) {
    // The steep outer tangents would show if the curve extrapolated.
    const Curve curve{{1, 5, 0, 9}, {2, 7, 9, 9}};
    EXPECT_EQ(curve.At(-100), 5);
    EXPECT_EQ(curve.At(1), 5);
    EXPECT_EQ(curve.At(2), 7);
    EXPECT_EQ(curve.At(100), 7);
    EXPECT_EQ(Curve().At(1), 0);
}

TEST(CurveTest, InterpolationNeverOvershoots) {
    const Curve volume = Curve::Through({{0, 1}, {0.28f, 0.92f}, {0.77f, 0.08f}, {1, 0}});
    EXPECT_FLOAT_EQ(volume.At(0.28f), 0.92f);
    float last = 1;
    for (float t = 0; t <= 1; t += 0.001f) {
        // The points fall, so each sample may exceed the last only by rounding error.
        EXPECT_LE(volume.At(t), last + 1e-6f);
        EXPECT_GE(volume.At(t), -1e-6f);
        last = volume.At(t);
    }
}

}  // namespace
}  // namespace platform
