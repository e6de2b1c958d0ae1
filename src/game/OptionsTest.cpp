#include "game/Options.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

std::string ErrorOf(const std::vector<std::string>& arguments) {
    try {
        ReadOptions(arguments);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST(OptionsTest, AMistakeIsRefusedBeforeAnythingStarts) {
    const test::TempFolder folder;
    folder.Write("bad", "wait 1\njump");
    const std::string bad = folder.Path() / "bad";
    const std::vector<std::pair<std::vector<std::string>, std::string>> cases = {
        {{"--speed", "2"}, "there is no option --speed"},
        {{"--size"}, "--size needs a value"},
        {{"--size", "1280"}, "\"1280\" is no size like 1280x720"},
        {{"--size", "1280x"}, "\"1280x\" is no size like 1280x720"},
        {{"--size", "0x720"}, "\"0x720\" is no size like 1280x720"},
        {{"--server", "ftp://here"}, "\"ftp://here\" is no web address"},
        {{"--script", "/nowhere/at/all"}, "the script /nowhere/at/all cannot be read"},
        {{"--script", bad}, "line 2, \"jump\": there is no command \"jump\""},
        {{"--size", "800x600"}, ""},
    };
    for (const auto& [arguments, error] : cases) EXPECT_EQ(ErrorOf(arguments), error);
}

}  // namespace
}  // namespace game
