/*
 * Checks the form of generated GUIDs and that reseeding the global generator repeats them; the
 * child process reports success as exit code 0.
 */
#include "platform/base/random/Guid.h"
#include "platform/base/random/Random.h"

namespace platform {
namespace {

TEST(GuidTest, IsVersion4AndRepeatsOnlyWithTheGlobalSeed) {
    // In a child process, since seeding cannot be undone.
    const auto check = [] {
        Random::SeedAll(1);
        const std::string first = NewGuid(), second = NewGuid();
        const uint64_t shared = Random::Shared().Bits();
        Random::SeedAll(1);
        // Only one GUID precedes the shared draw here, but two did above, so creating GUIDs must
        // not advance the shared generator.
        const bool repeats = NewGuid() == first && Random::Shared().Bits() == shared;
        const bool isWellFormed = first.size() == 36 && first[14] == '4' &&
                                  first.find_first_not_of("0123456789abcdef-") == first.npos;
        std::_Exit(repeats && isWellFormed && first != second ? 0 : 1);
    };
    EXPECT_EXIT(check(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace platform
