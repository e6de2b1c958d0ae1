/*
 * Checks what a second Preferences object reads from a file that an earlier one wrote, and how
 * files without usable values are handled. Each test works in a temporary folder of its own.
 */
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"
#include "platform/services/Preferences.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

class PreferencesTest : public testing::Test {
 protected:
    test::TempFolder folder;
    std::filesystem::path file = folder.Path() / "preferences.json";
};

TEST_F(PreferencesTest, FlushedValuesSurviveARestart) {
    Preferences first(file);
    first.SetInt("quality", 2);
    first.SetString("name", "Ила \"x\"\n");
    first.SetInt("gone", 1);
    first.Delete("gone");
    ASSERT_TRUE(first.Flush());
    first.SetInt("quality", 1);  // never flushed

    const Preferences second(file);
    EXPECT_EQ(second.GetInt("quality"), 2);
    EXPECT_EQ(second.GetString("name"), "Ила \"x\"\n");
    EXPECT_FALSE(second.Contains("gone"));
    EXPECT_EQ(second.GetInt("gone", 7), 7);
    EXPECT_EQ(second.GetInt("name", 7), 7);
    EXPECT_EQ(second.GetString("quality", "none"), "none");
}

TEST_F(PreferencesTest, CorruptFileIsRenamedAndValuesStartEmpty) {
    // A cut-off object, a list, an empty file and a null; the first names quality 2, so the -1
    // below shows that nothing of it is kept.
    for (const char* text : {"{\"quality\": 2", "[1]", "", "null"}) {
        ASSERT_TRUE(ReplaceFile(file, text));
        Preferences preferences(file);
        EXPECT_EQ(preferences.GetInt("quality", -1), -1);
        EXPECT_EQ(ReadFile(file.string() + ".broken"), text);
        preferences.SetInt("quality", 1);
        EXPECT_TRUE(preferences.Flush());
        // A fresh object reads the file again, so the 1 comes from the disk.
        EXPECT_EQ(Preferences(file).GetInt("quality"), 1);
    }
}

}  // namespace
}  // namespace platform
