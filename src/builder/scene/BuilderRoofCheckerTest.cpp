#include "builder/scene/BuilderRoofChecker.h"

#include <gtest/gtest.h>

namespace game {
namespace {

/// A plan in wall cells: '-' and '|' are walls, 'R' marks where a roof is expected. The border ring is added.
void ExpectRoof(const std::vector<std::string_view>& plan) {
    std::vector<BuilderCellCoords> walls, roof;
    for (int z = 0; z < std::ssize(plan); ++z) {
        for (int x = 0; x < std::ssize(plan[z]); ++x) {
            if (plan[z][x] == '-' || plan[z][x] == '|') walls.push_back({x + 2, z + 2});
            if (plan[z][x] == 'R') roof.push_back({x + 2, z + 2});
        }
    }
    const BuilderRoofChecker checker(int(plan[0].size()) + 4, int(plan.size()) + 4, walls);
    EXPECT_EQ(checker.FindRoof(), roof);
}

TEST(BuilderRoofCheckerTest, RoofsClosedRoomsButNotOneWithAGap) {
    ExpectRoof({"+-+-+-+-+",  //
                "|R|R R| |",  //
                "+-+ +-+ +",  //
                "  |R|   |",  //
                "+ +-+ +-+"});
}

TEST(BuilderRoofCheckerTest, RoofsARoomThatFillsAGridDeeperThanWide) {
    ExpectRoof({"+-+", "|R|", "+ +", "|R|", "+ +", "|R|", "+ +", "|R|", "+-+"});
}

}  // namespace
}  // namespace game
