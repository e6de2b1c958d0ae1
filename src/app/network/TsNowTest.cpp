/*
 * Steps one clock through frames and server times to check that it never runs backwards and halts
 * beyond its limit.
 */
#include "app/network/TsNow.h"

namespace game {
namespace {

TEST(TsNowTest, IsMonotonicAndBoundedByServerTime) {
    TsNow clock(100, 10);
    clock.Update(5);
    clock.Sync(102);
    EXPECT_EQ(clock.Now(), 105);
    clock.Update(8);
    // 113 is above 102 + 10, so this adds nothing.
    clock.Update(1);
    EXPECT_EQ(clock.Now(), 113) << "it stands still beyond the limit";
    clock.Sync(103);
    clock.Update(1);
    EXPECT_EQ(clock.Now(), 114);
    clock.Sync(200);
    EXPECT_EQ(clock.Now(), 200);
}

}  // namespace
}  // namespace game
