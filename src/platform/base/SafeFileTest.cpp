/*
 * Tests file replacement on a real file system under three disturbances: a killed writer, two
 * writers at once and a write that fails midway. Each content repeats a single letter, so a wrong
 * size reveals a truncated file and a second letter a mixed one.
 */
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"
#include "tests/support/TempFolder.h"

#include <thread>

#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace platform {
namespace {

TEST(SafeFileTest, AKillAtAnyMomentLeavesTheOldOrTheNewFile) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "saves/slot";
    const auto content = [](int number) {
        return std::string(300'000, static_cast<char>('a' + number % 26));
    };
    // Gives the reader a complete file even if the first writer dies before its first rename.
    ASSERT_TRUE(ReplaceFile(file, content(0)));
    for (int kill = 0; kill < 30; ++kill) {
        const pid_t writer = fork();
        if (writer == 0) {
            // The child never leaves this loop, so it cannot run the rest of the test.
            for (int number = 0;; ++number) ReplaceFile(file, content(number));
        }
        // The delay grows from 1 ms to 9.7 ms, so the kills hit different stages of a write.
        usleep(1000 + kill * 300);
        ::kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        const std::string found = ReadFile(file).value();
        ASSERT_EQ(found.size(), 300'000u);
        ASSERT_EQ(found.find_first_not_of(found[0]), found.npos) << "two contents in one file";
    }
}

TEST(SafeFileTest, TwoWritersOfOneFileDoNotMix) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "slot";
    const auto write = [&](char letter) {
        for (int i = 0; i < 30; ++i) EXPECT_TRUE(ReplaceFile(file, std::string(100'000, letter)));
    };
    std::thread other(write, 'a');
    write('b');
    other.join();
    const std::string found = ReadFile(file).value();
    EXPECT_EQ(found.size(), 100'000u);
    EXPECT_EQ(found.find_first_not_of(found[0]), found.npos);
}

TEST(SafeFileTest, AFullDiskIsReportedAndKeepsTheOldFile) {
    const test::TempFolder folder;
    const auto file = folder.Path() / "slot";
    ASSERT_TRUE(ReplaceFile(file, "old"));
    // A file size limit simulates a full disk.
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit is lowered, so it can be raised again afterwards.
    const rlimit small{1000, before.rlim_max};
    // By default this signal ends the process; ignored, it lets the write return an error.
    signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    const bool written = ReplaceFile(file, std::string(5000, 'n'));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_FALSE(written);
    EXPECT_EQ(ReadFile(file), "old");
    EXPECT_FALSE(std::filesystem::exists(folder.Path() / "slot.new"));
}

}  // namespace
}  // namespace platform
