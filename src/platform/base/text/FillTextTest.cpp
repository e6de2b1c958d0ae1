/*
 * Checks which braces count as placeholders and how numbers are spelled once inserted.
 */
#include "platform/base/text/FillText.h"

namespace platform {
namespace {

TEST(FillTextTest, OnlyPlaceholdersAreReplaced) {
    EXPECT_EQ(FillText("{0} of {1}", 3, "ten"), "3 of ten");
    EXPECT_EQ(FillText("{1}, {0}, {1}", "a", std::string("b")), "b, a, b");
    EXPECT_EQ(FillText("{0}", "{1}", "never filled again"), "{1}");
    // Each of these must come back unchanged, although there is a value for index 0.
    for (const char* text :
         {"100 % %s %n", "{", "{}", "{x}", "{-1}", "{0", "{7}", "{99999999999999999999}", "{ 0}"}) {
        EXPECT_EQ(FillText(text, "value"), text);
    }
    EXPECT_EQ(FillText("{1}{0}", std::vector<std::string>{"a", "b"}), "ba");
}

TEST(FillTextTest, NumbersAreWrittenInPlainDecimal) {
    EXPECT_EQ(FillText("{0} {1} {2} {3} {4}", 0.1f, 2.5, 1e15, 0.00001, -7L),
              "0.1 2.5 1000000000000000 0.00001 -7");
    // A minus sign and 309 digits.
    EXPECT_EQ(ToText(-1e308).size(), 310u);
}

}  // namespace
}  // namespace platform
