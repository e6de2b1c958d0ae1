/*
 * Checks ReadOptions through its messages and its results: which arguments it refuses and with
 * what words, and how a script's options combine with the command line.
 */
#include "game/Options.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// An empty string means that the arguments were accepted.
std::string ErrorOf(const std::vector<std::string>& arguments) {
    try {
        ReadOptions(arguments);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "";
}

TEST(OptionsTest, RejectsInvalidArguments) {
    const test::TempFolder folder;
    folder.Write("bad", "wait 1\njump");
    const std::string bad = folder.Path() / "bad";
    // The messages are compared whole, so rewording one in the code breaks its case here. "0x720"
    // is read as width 0, not as a hexadecimal number, and fails the range check. The last case is
    // valid and expects no error.
    const std::vector<std::pair<std::vector<std::string>, std::string>> cases = {
        {{"--speed", "2"}, "unknown option --speed"},
        {{"--size"}, "--size needs a value"},
        {{"--size", "1280"}, "\"1280\" is not a size like 1280x720"},
        {{"--size", "1280x"}, "\"1280x\" is not a size like 1280x720"},
        {{"--size", "0x720"}, "\"0x720\" is not a size like 1280x720"},
        {{"--server", "ftp://here"}, "\"ftp://here\" is not an HTTP URL"},
        {{"--script", "/nowhere/at/all"},
         "cannot read the script /nowhere/at/all: No such file or directory"},
        {{"--script", bad}, "line 2, \"jump\": unknown command \"jump\""},
        {{"--seed", "x"}, "\"x\" is not a seed"},
        {{"--start-data", "saves"}, "--start-data needs --script"},
        {{"--size", "800x600"}, ""},
    };
    for (const auto& [arguments, error] : cases) EXPECT_EQ(ErrorOf(arguments), error);
}

TEST(OptionsTest, CommandLineOverridesScriptOptions) {
    const test::TempFolder folder;
    folder.Write("script", "options --size 800x600 --seed 3 --start-data saves\nwait 1");
    // The seed stands before --script and still wins, 4 over the script's 3, because the script's
    // options are applied first wherever it is named. The size comes from the script alone.
    const Options options = ReadOptions({"--seed", "4", "--script", folder.Path() / "script"});
    EXPECT_EQ(options.width, 800);
    EXPECT_EQ(options.seed, 4u);
    // The relative path was resolved against the script's folder.
    EXPECT_EQ(options.startData, folder.Path() / "saves");
    EXPECT_TRUE(options.data.empty());
}

}  // namespace
}  // namespace game
