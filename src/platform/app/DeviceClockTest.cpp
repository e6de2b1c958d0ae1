/*
 * Checks that DeviceClock keeps its time from running backwards, within a run and across runs that
 * share a file. A later run is played by a second clock on the same file, after the first has
 * stored its time on destruction.
 */
#include "platform/app/DeviceClock.h"
#include "tests/support/TempFolder.h"

#include <fstream>

namespace platform {
namespace {

TEST(DeviceClockTest, LaterRunContinuesTheClockOfAScriptedOne) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "clock";
    double night = 0;
    {
        DeviceClock clock(file, true);
        night = clock.Now() + 36000;
        clock.Advance(36000);
        EXPECT_DOUBLE_EQ(clock.Now(), night);
    }
    // The tolerance covers rounding, as the file holds the time as decimal text.
    EXPECT_GE(DeviceClock(file, false).Now(), night - 0.001);
    DeviceClock again(file, true);
    EXPECT_NEAR(again.Now(), night, 10);
    EXPECT_EQ(again.Now(), again.Now());  // only frames advance it
}

TEST(DeviceClockTest, NeverGoesBack) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "clock";
    double wallTime = 5000;
    const auto wall = [&] { return wallTime; };
    {
        DeviceClock clock(file, false, wall);
        wallTime = 1000;
        clock.Advance(0);
        wallTime += 10;
        // The clock stood at 5000 when the wall fell to 1000, so the offset became 4000; 1010 +
        // 4000 gives 5010.
        EXPECT_EQ(clock.Now(), 5010);
        clock.Store();
    }
    EXPECT_EQ(DeviceClock(file, false, wall).Now(), 5010);
    wallTime = 6000;
    EXPECT_EQ(DeviceClock(file, false, wall).Now(), 6000);
}

TEST(DeviceClockTest, FileThatHoldsNoTimeIsIgnored) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "clock";
    // The long number is 2^63, the first value beyond the accepted range.
    for (const char* damaged : {"", "x", "inf", "nan", "1e19", "9223372036854775808", "-1e300"}) {
        std::ofstream(file) << damaged;
        // Declared before the clock, whose destructor still reads it.
        double wallTime = 6000;
        DeviceClock clock(file, false, [&] { return wallTime; });
        EXPECT_EQ(clock.Now(), 6000) << damaged;
        wallTime = 5000;
        clock.Advance(0);
        EXPECT_EQ(clock.Now(), 6000) << damaged;
    }
}

}  // namespace
}  // namespace platform
