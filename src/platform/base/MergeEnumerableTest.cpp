/*
 * Checks that a merged view of two strings yields the same letters as their concatenation, with
 * either or both empty and with a repeated letter.
 */
#include "platform/base/MergeEnumerable.h"

#include <string>

namespace platform {
namespace {

TEST(MergeEnumerableTest, YieldsTheFirstRangeThenTheSecond) {
    const std::pair<std::string, std::string> cases[] = {{"", ""}, {"ab", ""}, {"", "ab"}, {"ab", "bc"}};
    for (const auto& [first, second] : cases) {
        std::string merged;
        for (const char letter : MergeEnumerable(first, second)) merged += letter;
        EXPECT_EQ(merged, first + second);
    }
}

}  // namespace
}  // namespace platform
