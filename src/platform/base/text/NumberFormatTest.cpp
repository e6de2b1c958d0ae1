/*
 * Runs one table of values through both formatters, covering halves, carries, trailing zeros and
 * negative zero.
 */
#include "platform/base/text/NumberFormat.h"

namespace platform {
namespace {

TEST(NumberFormatTest, RoundsHalvesAwayFromZeroAndTrimsZeros) {
    // 0.25 and -0.125 are exact in binary, so they are true halves at one and two decimals.
    const struct {
        double value;
        const char* fixed1;
        const char* trimmed2;
    } cases[] = {{0, "0.0", "0"},           {100, "100.0", "100"}, {0.25, "0.3", "0.25"},
                 {-0.125, "-0.1", "-0.13"}, {9.996, "10.0", "10"}, {2.5, "2.5", "2.5"},
                 {-0.001, "0.0", "0"}};
    for (const auto& it : cases) {
        EXPECT_EQ(FormatFixed(it.value, 1), it.fixed1);
        EXPECT_EQ(FormatTrimmed(it.value, 2), it.trimmed2);
    }
}

}  // namespace
}  // namespace platform
