/*
 * Checks label placement with hand-computed cases and with random layouts. The first test pins
 * exact shifts, while the second checks only that placed labels keep their clearance and that
 * enough of them find room.
 */
#include "platform/base/random/Random.h"
#include "ui/follow/LabelPlacement.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr Rect Screen{0, 0, 1920, 1080};

TEST(LabelPlacementTest, LabelTakesTheShortestClearShift) {
    const Rect label{900, 500, 200, 50};
    // In the fourth case the obstacles block y shifts from -158 to 18 and from 2 to 88. The ranges
    // overlap, so the label passes both and moves by 88. In the last, the blocked range covers the
    // whole reach.
    const struct {
        std::vector<Rect> obstacles;
        std::optional<Vector2> shift;
    } cases[] = {{{}, Vector2(0, 0)},
                 {{{900, 400, 200, 90}}, Vector2(0, 0)},
                 {{{900, 400, 200, 110}}, Vector2(0, 18)},
                 {{{900, 400, 200, 110}, {800, 560, 400, 20}}, Vector2(0, 88)},
                 {{{1080, 0, 40, 1080}}, Vector2(-28, 0)},
                 {{{600, 0, 720, 1080}}, std::nullopt}};
    for (const auto& it : cases)
        EXPECT_EQ(PlaceLabels(std::vector{label}, it.obstacles, Screen)[0], it.shift);
    // The left edge needs 100 to the right and the bottom edge, at 1120, needs 40 up.
    EXPECT_EQ(PlaceLabels(std::vector{Rect{-100, 1070, 200, 50}}, {}, Screen)[0], Vector2(100, -40));
    // Getting inside would take 300, more than the sideways reach of 260.
    EXPECT_EQ(PlaceLabels(std::vector{Rect{-300, 500, 200, 50}}, {}, Screen)[0], std::nullopt);
}

TEST(LabelPlacementTest, PlacedLabelsOverlapNothing) {
    // A fixed seed repeats the same layouts in each run.
    Random random(1);
    const auto scatter = [&](size_t count) {
        std::vector<Rect> rects(count);
        for (Rect& it : rects) {
            it = {random.Float(-100.0f, 1800.0f), random.Float(-50.0f, 1000.0f), random.Float(60.0f, 360.0f),
                  random.Float(40.0f, 100.0f)};
        }
        return rects;
    };
    int placed = 0;
    for (int round = 0; round < 200; ++round) {
        std::vector<Rect> taken = scatter(20);
        const std::vector<Rect> labels = scatter(12);
        const auto shifts = PlaceLabels(labels, taken, Screen);
        for (size_t i = 0; i < labels.size(); ++i) {
            if (!shifts[i]) continue;
            const Rect at{labels[i].x + shifts[i]->x, labels[i].y + shifts[i]->y, labels[i].width,
                          labels[i].height};
            for (const Rect& other : taken) {
                // A gap is negative where the rectangles overlap on that axis; one sufficient gap
                // separates them. The tolerance below absorbs float rounding.
                const float gapX = std::max(other.x - at.x - at.width, at.x - other.x - other.width);
                const float gapY = std::max(other.y - at.y - at.height, at.y - other.y - other.height);
                ASSERT_GT(std::max(gapX, gapY), LabelClearance - 0.01f);
            }
            taken.push_back(at);
            ++placed;
        }
    }
    // Without this, placing no labels at all would pass.
    EXPECT_GT(placed, 1500) << "of 2400";
}

}  // namespace
}  // namespace game
