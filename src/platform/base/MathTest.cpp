/*
 * Pins down the conventions of the math helpers with hand-checked values: axis directions,
 * rotation order, clamping, rounding and the results for zero or out-of-range input. Rotations are
 * tested by turning a known vector or by converting back to Euler angles, both compared through
 * one tolerance helper. Exact comparison is kept for results that must carry no rounding error.
 */
#include "platform/base/Math.h"

namespace platform {
namespace {

// Also compares Euler angles in degrees, component by component, so 360 does not pass for 0.
void ExpectNear(Vector3 actual, Vector3 expected) {
    EXPECT_LT(Distance(actual, expected), 1e-3f) << actual.x << " " << actual.y << " " << actual.z;
}

TEST(MathTest, YawTurnsFromForwardTowardRightAndPitchLooksDown) {
    ExpectNear(FromEuler({0, 90, 0}) * Vector3(0, 0, 1), {1, 0, 0});
    ExpectNear(FromEuler({90, 0, 0}) * Vector3(0, 0, 1), {0, -1, 0});
    ExpectNear(FromEuler({0, 0, 90}) * Vector3(1, 0, 0), {0, 1, 0});
    // z first, then x, then y
    ExpectNear(FromEuler({90, 90, 0}) * Vector3(0, 1, 0), {1, 0, 0});
}

TEST(MathTest, EulerAnglesRoundTrip) {
    // At pitch 90 and 270 yaw and roll turn about the same axis, so these cases have roll 0 and
    // expect the whole turn back as yaw.
    for (const Vector3 angles : {Vector3(0, 0, 0), Vector3(30, 120, 45), Vector3(300, 10, 350),
                                 Vector3(90, 40, 0), Vector3(270, 200, 0), Vector3(0, 180, 0)}) {
        ExpectNear(ToEuler(FromEuler(angles)), angles);
    }
}

TEST(MathTest, LookRotationTurnsForwardToTheDirection) {
    for (const Vector3 direction :
         {Vector3(1, 0, 0), Vector3(0, 0, -1), Vector3(1, 2, 3), Vector3(0, 1, 0)}) {
        ExpectNear(LookRotation(direction) * Vector3(0, 0, 1), Normalized(direction));
    }
    // Angles come back in 0 to 360, so left is 270 and not -90.
    ExpectNear(ToEuler(LookRotation({-1, 0, 0})), {0, 270, 0});
    EXPECT_EQ(LookRotation({0, 0, 0}), NoRotation);
}

TEST(MathTest, MovingTowardsEndsExactlyOnTheTarget) {
    const Vector3 target(0.1f, 0.2f, 0.3f);
    Vector3 position(5, 5, 5);
    // The way is about 8.3 long, so some 84 steps arrive and the remaining ones must stay put.
    for (int i = 0; i < 100; ++i) position = MoveTowards(position, target, 0.1f);
    EXPECT_EQ(position, target);
    // The offset has length zero here; dividing by it would give NaN.
    EXPECT_EQ(MoveTowards(target, target, 0), target);
}

TEST(MathTest, FactorsAreClampedAndZeroHasNoDirection) {
    EXPECT_EQ(Lerp(2, 4, 7), 4);
    EXPECT_EQ(Lerp(Vector3(1), Vector3(3), -1), Vector3(1));
    EXPECT_EQ(Normalized(Vector3(0)), Vector3(0));
    EXPECT_EQ(Normalized(Vector2(0, 3)), Vector2(0, 1));
    const Quaternion quarter = FromEuler({0, 90, 0});
    ExpectNear(ToEuler(Slerp(NoRotation, quarter, 0.5f)), {0, 45, 0});
    // A negated quaternion is the same rotation, so the result must equal that of the line above.
    ExpectNear(ToEuler(NormalizedLerp(NoRotation, -quarter, 0.5f)), {0, 45, 0});  // the short way round
    ExpectNear(ToEuler(Slerp(NoRotation, quarter, 2)), {0, 90, 0});
}

TEST(MathTest, ARectangleIsHalfOpen) {
    const Rect rect{1, 1, 2, 2};
    EXPECT_TRUE(rect.Contains({1, 1}));
    EXPECT_FALSE(rect.Contains({3, 1}));
    EXPECT_FALSE(rect.Contains({1, 3}));
}

TEST(MathTest, RoundsHalfToEven) {
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_EQ(RoundToInt(3.5), 4);
    EXPECT_EQ(RoundToInt(-2.5), -2);
    // Values beyond the int range saturate and NaN gives 0; a plain cast would be undefined for
    // them.
    EXPECT_EQ(RoundToInt(1e20), 2147483647);
    EXPECT_EQ(RoundToInt(0.0 / 0.0), 0);
    EXPECT_EQ(TruncateToInt(-2.9), -2);
    EXPECT_EQ(TruncateToInt(-1e20), -2147483647 - 1);
}

TEST(MathTest, ARayHitsABoxFromOutsideAndFromInside) {
    const Box box = Box::Around({0, 0, 10}, {2, 2, 2});
    float at = -1;
    EXPECT_TRUE(box.Raycast({{0, 0, 0}, {0, 0, 1}}, at));
    // The box is centred at z 10 with size 2, so its near side is at 9.
    EXPECT_FLOAT_EQ(at, 9);
    EXPECT_TRUE(box.Raycast({{0, 0, 10}, {1, 0, 0}}, at));
    EXPECT_FLOAT_EQ(at, 0);
    EXPECT_FALSE(box.Raycast({{0, 3, 0}, {0, 0, 1}}, at));
}

TEST(MathTest, SignedRaycastIsNegativeFromInside) {
    const Box box{{-2, -2, -2}, {2, 2, 2}};
    float at = 0;
    ASSERT_TRUE(box.RaycastSigned({{0.5f, 0, 0}, {1, 0, 0}}, at));
    // The line enters the box at x = -2, which is 2.5 behind the origin at 0.5.
    EXPECT_FLOAT_EQ(at, -2.5f);
    EXPECT_FALSE(box.RaycastSigned({{3, 0, 0}, {1, 0, 0}}, at));
}

TEST(MathTest, MoveTowardsAngleTakesTheShortWay) {
    // The short way from 350 to 20 leads up through 360, and the result is not wrapped: 350 + 15 =
    // 365.
    EXPECT_FLOAT_EQ(MoveTowardsAngle(350, 20, 15), 365);
    EXPECT_FLOAT_EQ(MoveTowardsAngle(10, 300, 15), -5);
    // Only 10 degrees remain, less than the step, so the target itself is returned and not 365.
    EXPECT_EQ(MoveTowardsAngle(355, 5, 15), 5);
}

}  // namespace
}  // namespace platform
