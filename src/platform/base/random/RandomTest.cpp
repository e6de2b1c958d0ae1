/*
 * Pins the generator's exact output for one seed and checks the bounds and evenness of the derived
 * draws. Each test owns a seeded generator, so a failure repeats on every run.
 */
#include "platform/base/random/Random.h"

#include <cmath>
#include <limits>

namespace platform {
namespace {

TEST(RandomTest, SequenceOfASeedIsPinned) {
    Random random(42);
    EXPECT_EQ(random.Bits(), 13679457532755275413u);
    // The three draws share one stream, so their order is part of what is pinned.
    EXPECT_EQ(random.Int(0, 1000), 159);
    EXPECT_FLOAT_EQ(random.Float(0, 1), 0.27860114f);
}

TEST(RandomTest, IntExcludesItsUpperBound) {
    Random random(1);
    int counts[5] = {};
    for (int i = 0; i < 50000; ++i) ++counts[random.Int(-2, 3) + 2];
    // Five values share 50000 draws, 10000 each with a standard deviation of about 89.
    for (const int count : counts) EXPECT_NEAR(count, 10000, 400);
    EXPECT_EQ(random.Int(7, 7), 7);
    constexpr int lowest = std::numeric_limits<int>::min();
    EXPECT_GE(random.Int(lowest, std::numeric_limits<int>::max()), lowest);
}

TEST(RandomTest, FloatIncludesBothBounds) {
    Random random(1);
    bool low = false;
    bool high = false;
    // A share of exactly 0 or 1 comes up about once in 2^24 draws, so 200 million draws give each
    // bound about twelve chances.
    for (int i = 0; i < 200'000'000 && !(low && high); ++i) {
        const float value = random.Float(0.1f, 0.3f);
        ASSERT_TRUE(value >= 0.1f && value <= 0.3f) << value;
        low |= value == 0.1f;
        high |= value == 0.3f;
    }
    EXPECT_TRUE(low && high);
}

TEST(RandomTest, InsideUnitCircleIsUniform) {
    Random random(1);
    int inner = 0;
    for (int i = 0; i < 40000; ++i) {
        const Vector2 point = random.InsideUnitCircle();
        const float radius = std::hypot(point.x, point.y);
        ASSERT_LE(radius, 1.00001f);
        inner += radius < 0.5f;
    }
    EXPECT_NEAR(inner, 10000, 400);  // half the radius, a quarter of the area
}

}  // namespace
}  // namespace platform
