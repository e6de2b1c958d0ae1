#include "platform/base/Log.h"
#include "platform/base/Owned.h"
#include "platform/base/random/Random.h"
#include "tests/support/ExpectedLog.h"

#include <cstdlib>
#include <string>

#include <gtest/gtest.h>

namespace {

/// Seeds the shared random stream for each test. A logged error fails the test that caused it, unless the
/// test said that it expects one.
class LogWatch : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        platform::Random::Shared() = platform::Random(1);
        _sink = platform::AddLogSink([](platform::LogLevel level, std::string_view text) {
            if (level != platform::LogLevel::Error || test::TakeExpectedError(text)) return;
            ADD_FAILURE() << "logged error: " << text;
        });
    }
    void OnTestEnd(const testing::TestInfo&) override {
        platform::FreeReleased();
        for (const std::string& text : test::TakeMissingErrors()) {
            ADD_FAILURE() << "an error was expected in the log and did not come: " << text;
        }
        platform::RemoveLogSink(_sink);
    }
    int _sink = 0;
};

}  // namespace

int main(int count, char** arguments) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);  // tests need no display
    setenv("ALSOFT_DRIVERS", "null", 0);
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new LogWatch);
    return RUN_ALL_TESTS();
}
