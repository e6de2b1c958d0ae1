/*
 * Checks that positions along a road follow its arc length, that lookups only search forward, and
 * that a road without segments falls back to its destination.
 */
#include "globalmap/scene/roads/GlobalMapRoad.h"
#include "platform/base/Math.h"

namespace game {
namespace {

constexpr Vector3 Destination{9, 9, 9};

TEST(GlobalMapRoadTest, FractionsFollowTheLengthNotThePointCount) {
    // A repeated point, as the border produces, is a segment of length 0.
    GlobalMapRoad road({{0, 0, 0}, {1, 0, 0}, {1, 0, 0}, {1, 0, 3}}, Destination);
    EXPECT_EQ(road.Distance(), 4);
    // The fractions ascend because one road serves all cases and its search never goes back. Of
    // length 4, 0.125 is 0.5 units in, and 0.5 lies one unit into the last piece.
    const std::pair<float, Vector3> cases[] = {{0, {0, 0, 0}},    {0.125f, {0.5f, 0, 0}}, {0.25f, {1, 0, 0}},
                                               {0.5f, {1, 0, 1}}, {1, {1, 0, 3}},         {7, {1, 0, 3}}};
    for (const auto& [fraction, point] : cases) {
        EXPECT_LT(Distance(road.GetNextPosition(fraction), point), 1e-5) << fraction;
    }
}

TEST(GlobalMapRoadTest, SearchesForwardOnlyUntilTheSegmentIsSetAgain) {
    GlobalMapRoad road({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}}, Destination);
    road.SetCurrentSegment(0.5f);
    // 0.5 is the boundary, so the second segment is current and 0.25 lies behind it.
    EXPECT_EQ(road.GetNextPosition(0.25f), Vector3(2, 0, 0));
    road.SetCurrentSegment(0.25f);
    EXPECT_EQ(road.GetNextPosition(0.25f), Vector3(0.5f, 0, 0));
}

TEST(GlobalMapRoadTest, WithoutASegmentEveryPositionIsTheDestination) {
    EXPECT_EQ(GlobalMapRoad({}, Destination).GetNextPosition(0.5f), Destination);
    EXPECT_EQ(GlobalMapRoad({{1, 0, 1}}, Destination).GetNextPosition(0), Destination);
}

}  // namespace
}  // namespace game
