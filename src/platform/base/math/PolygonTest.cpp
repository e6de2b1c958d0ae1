#include "platform/base/math/Polygon.h"

namespace platform {
namespace {

// Concave, open to the right, so that it differs from its bounding box.
const Polygon hook({{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 3}, {4, 3}, {4, 4}, {0, 4}});

TEST(PolygonTest, ContainsHandlesConcaveOutlines) {
    EXPECT_TRUE(hook.Contains({0.5f, 2}));
    EXPECT_TRUE(hook.Contains({3, 0.5f}));
    EXPECT_TRUE(hook.Contains({0.5f, 1}));  // level with corners
    EXPECT_FALSE(hook.Contains({2, 2}));
    EXPECT_FALSE(hook.Contains({-1, 1}));
    EXPECT_FALSE(hook.Contains({5, 3}));
    EXPECT_FALSE(Polygon().Contains({0, 0}));
}

TEST(PolygonTest, RaycastHitsTheNearestEdge) {
    Vector2 at{9, 9};
    EXPECT_TRUE(hook.Raycast({2, 10}, {0, -1}, at));
    EXPECT_EQ(at, Vector2(2, 4));
    EXPECT_TRUE(hook.Raycast({2, 2}, {0, -2}, at));
    EXPECT_EQ(at, Vector2(2, 1));
    EXPECT_FALSE(hook.Raycast({2, 10}, {0, 1}, at));
    EXPECT_FALSE(hook.Raycast({5, 10}, {0, -1}, at));
    EXPECT_EQ(at, Vector2(2, 1));
}

}  // namespace
}  // namespace platform
