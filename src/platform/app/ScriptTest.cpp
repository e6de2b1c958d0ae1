#include "platform/app/Script.h"

namespace platform {
namespace {

std::string ErrorOf(std::string_view script) {
    try {
        ParseScript(script);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST(ScriptTest, EachLineIsACommand) {
    const auto commands = ParseScript(
        "# the first start\n\n  until Start 12\ngone \"Loading Screen\"\ntap 10 20.5\r\ntap Start\n"
        "expect Title Good evening, 3 wolves\nexpect Title\nswipe List 0 -300 0.5\ntype a b\nquit");
    ASSERT_EQ(commands.size(), 9u);
    EXPECT_EQ(commands[0].line, 3);
    EXPECT_EQ(commands[0].seconds, 12);
    EXPECT_EQ(commands[1].name, "Loading Screen");
    EXPECT_EQ(commands[1].seconds, 30);
    EXPECT_EQ(commands[2].from, Vector2(10, 20.5f));
    EXPECT_EQ(commands[3].name, "Start");
    EXPECT_EQ(commands[4].text, "Good evening, 3 wolves");
    EXPECT_FALSE(commands[5].hasText);
    EXPECT_EQ(commands[6].to, Vector2(0, -300));
    EXPECT_EQ(commands[7].text, "a b");
}

TEST(ScriptTest, AMistakeNamesItsLine) {
    EXPECT_EQ(ErrorOf("wait 1\njump Gate"), "line 2, \"jump Gate\": there is no command \"jump\"");
    EXPECT_EQ(ErrorOf("wait"), "line 1, \"wait\": the number of seconds is missing");
    EXPECT_EQ(ErrorOf("wait -1"), "line 1, \"wait -1\": a time is below 0");
    EXPECT_EQ(ErrorOf("tap Gate twice"), "line 1, \"tap Gate twice\": \"twice\" is too much");
    EXPECT_EQ(ErrorOf("tap 10"), "line 1, \"tap 10\": y is missing");
    EXPECT_EQ(ErrorOf("until \"Gate"), "line 1, \"until \"Gate\": a quote is not closed");
}

}  // namespace
}  // namespace platform
