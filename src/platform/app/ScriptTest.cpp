/*
 * Checks how ParseScript turns text into numbered lines and options, and how it words its errors.
 * A good script is inspected field by field; bad ones go through ErrorOf, which turns the
 * exception into text that can be compared. The scripts are only parsed, not run.
 */
#include "platform/app/Script.h"

namespace platform {
namespace {

// An empty result means that the script parsed without an exception.
std::string ErrorOf(std::string_view script) {
    try {
        ParseScript(script);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST(ScriptTest, SkipsCommentsAndCollectsOptions) {
    const Script script = ParseScript("# the first start\n\n  until Start 12\r\noptions --log \"a b\"\nquit");
    ASSERT_EQ(script.lines.size(), 2u);
    EXPECT_EQ(script.lines[0].number, 3);
    EXPECT_EQ(script.lines[0].source, "until Start 12");
    EXPECT_EQ(script.options, (std::vector<std::string>{"--log", "a b"}));
}

TEST(ScriptTest, SyntaxErrorNamesItsLine) {
    // The valid first line shows that the reported number is that of the faulty line.
    EXPECT_EQ(ErrorOf("wait 1\njump Gate"), "line 2, \"jump Gate\": unknown command \"jump\"");
    const std::pair<std::string, std::string> cases[] = {{"wait", "the number of seconds is missing"},
                                                         {"wait -1", "the duration is negative"},
                                                         {"tap Gate twice", "unexpected \"twice\""},
                                                         {"tap 10", "y is missing"},
                                                         {"until \"Gate", "unterminated quote"},
                                                         {"down 10 Gate", "fingers are numbered 0 to 9"},
                                                         {"await 5 tap Gate", "\"tap\" is not a check"},
                                                         {"if expect Gate", "\"then\" is missing"},
                                                         {"include nowhere", "cannot read the file"},
                                                         {"define open", "\"end\" is missing"},
                                                         {"key Any 1", "unknown key \"Any\""}};
    for (const auto& [line, error] : cases) EXPECT_EQ(ErrorOf(line), "line 1, \"" + line + "\": " + error);
}

}  // namespace
}  // namespace platform
