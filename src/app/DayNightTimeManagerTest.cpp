/*
 * Checks how server time becomes an hour and a state, and when the day change is raised. Each step
 * replaces the clock's value and runs a frame, so that the update sees the new time; raised events
 * collect in a list.
 */
#include "app/DayNightTimeManager.h"
#include "app/network/TsNow.h"
#include "tests/support/RootTest.h"

namespace game {
namespace {

struct DayNightTest : test::RootTest {
    DayNightTest() {
        GameContext::Current().SetTsNow(&clock);
        days->OnChangeDay.Add(days, [this](bool isDay) { changes.push_back(isDay); });
    }
    void SetTime(double secondsOfTheHour) {
        // A whole number of hours, so that only the added seconds decide the hour of the game day.
        clock = TsNow(3600 * 400000.0 + secondsOfTheHour, 0);
        Frame();
    }

    TsNow clock{0, 0};
    DayNightTimeManager* days = Make<DayNightTimeManager>();
    std::vector<bool> changes;
};

TEST_F(DayNightTest, OneServerHourIsOneGameDay) {
    using enum DayNightState;
    const std::pair<double, DayNightState> cases[] = {{0, Night},  {749, Night},    {750, Morning},
                                                      {1650, Day}, {2700, Evening}, {3150, Night}};
    for (const auto& [seconds, state] : cases) {
        SetTime(seconds);
        EXPECT_FLOAT_EQ(days->CurrentTime(), static_cast<float>(seconds / 150));
        EXPECT_EQ(days->CurrentState(), state) << seconds;
    }
}

TEST_F(DayNightTest, NightfallAndDawnRaiseOneEventEach) {
    // Roughly the hours 12, 18, 21.3, 22, 0.7, 5.3 and 11.3: night begins at the third and ends at
    // the sixth.
    for (const double seconds : {1800.0, 2700.0, 3200.0, 3300.0, 100.0, 800.0, 1700.0}) SetTime(seconds);
    EXPECT_THAT(changes, testing::ElementsAre(false, true));
}

}  // namespace
}  // namespace game
