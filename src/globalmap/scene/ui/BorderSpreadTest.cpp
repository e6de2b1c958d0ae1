#include "globalmap/scene/ui/BorderSpread.h"

#include <vector>

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BorderSpreadTest, CrowdedPointsMoveApartAndOthersStay) {
    using Points = std::vector<Vector2>;
    const std::pair<Points, Points> cases[] = {
        {{{0, 50}, {100, 10}, {-100, 20}}, {{0, 50}, {100, 10}, {-100, 20}}},
        {{{2, -50}, {-2, -50}, {0, -50}, {80, 50}}, {{20, -50}, {-20, -50}, {0, -50}, {80, 50}}},
        // Spreading the first two crowds the third.
        {{{100, 0}, {100, 0}, {100, 24}}, {{100, -12}, {100, 8}, {100, 28}}},
        // Around the corner where the arc length starts.
        {{{-100, -48}, {-98, -50}}, {{-100, -40}, {-90, -50}}}};
    for (auto [points, expected] : cases) {
        SpreadAlongBorder(points, {-100, -50, 200, 100}, 20);
        EXPECT_EQ(points, expected);
    }
}

}  // namespace
}  // namespace game
