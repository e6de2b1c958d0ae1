#include "platform/app/DeviceClock.h"
#include "tests/support/TempFolder.h"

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
    EXPECT_GE(DeviceClock(file, false).Now(), night - 0.001);
    DeviceClock again(file, true);
    EXPECT_NEAR(again.Now(), night, 10);
    EXPECT_EQ(again.Now(), again.Now());  // only frames advance it
}

}  // namespace
}  // namespace platform
