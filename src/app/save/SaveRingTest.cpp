#include "app/save/SaveJob.h"
#include "app/save/SaveRing.h"
#include "design/Codecs.h"
#include "design/RawNodeExtension.h"
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

namespace fs = std::filesystem;

/// A ring with the saves 1 to 7, written a minute apart.
struct SaveRingTest : testing::Test {
    SaveRingTest() {
        SaveRing ring = Open();
        EXPECT_FALSE(ring.ReadNewest());
        EXPECT_EQ(faults, "");
        for (int i = 1; i <= 7; ++i) Save(ring, i);
        head = ring.HeadSlot();
    }
    SaveRing Open() {
        return {folder.Path(), [this](std::string_view name, const std::string&) { faults += name; }};
    }
    void Save(SaveRing& ring, int serial) {
        ReplaceFile(ring.NextSlot(), SaveRing::Encode(R"({"serial":)" + std::to_string(serial) + "}"));
        fs::last_write_time(ring.NextSlot(), start + std::chrono::minutes(serial));
        ring.Commit();
    }
    int Load() { return RawNodeExtension::GetInt(Open().ReadNewest(), "serial", 0); }

    const fs::file_time_type start = fs::file_time_type::clock::now() - std::chrono::hours(1);
    test::TempFolder folder;
    fs::path head;
    std::string faults;
};

TEST_F(SaveRingTest, KeepsFiveOwnerOnlySlotsAndTwoIndexes) {
    EXPECT_EQ(Load(), 7);
    EXPECT_EQ(faults, "");
    EXPECT_THAT(*ReadFile(folder.Path() / "asn.fdat"),
                testing::MatchesRegex("(/aforr[0-9]{7}\\.sdat\n){4}/aforr[0-9]{7}\\.sdat"));
    int files = 0;
    for (const auto& file : fs::directory_iterator(folder.Path())) {
        ++files;
        EXPECT_EQ(file.status().permissions(), fs::perms::owner_read | fs::perms::owner_write) << file;
    }
    EXPECT_EQ(files, 7);
}

TEST_F(SaveRingTest, DamagedHeadFallsBackToThePreviousSave) {
    const std::string good = *ReadFile(head);
    for (const std::string& damaged :
         {std::string(), good.substr(0, 12), std::string("\xff\x01 garbage"), SaveRing::Encode("[1]")}) {
        faults.clear();
        ReplaceFile(head, damaged);
        EXPECT_EQ(Load(), 6);
        EXPECT_THAT(faults, testing::HasSubstr("save_slot"));
    }
    ReplaceFile(head, Codecs::Base64Encode(R"({"serial":70})"));
    EXPECT_EQ(Load(), 70) << "uncompressed saves load too";
}

TEST_F(SaveRingTest, ShortIndexFallsBackToThePreviousOneWithoutLosingASave) {
    folder.Write("asn.fdat", "/aforr1.sdat\nx\n\n/aforr2.sdat");
    EXPECT_EQ(Load(), 7);
}

TEST_F(SaveRingTest, LostIndexesAreRebuiltFromTheSlots) {
    fs::remove(folder.Path() / "asn.fdat");
    fs::remove(folder.Path() / "old_asn.fdat");
    ReplaceFile(head, "garbled");
    SaveRing ring = Open();
    EXPECT_EQ(faults, "save_index");
    EXPECT_EQ(fs::file_size(ring.NextSlot()), 0u) << "the new slot is used before any good one";
    EXPECT_EQ(Load(), 6);
    fs::remove(ring.HeadSlot());
    EXPECT_EQ(Load(), 5);
}

TEST_F(SaveRingTest, IndexCannotNameFilesOutsideTheFolder) {
    std::string index;
    for (int i = 0; i < 5; ++i) index += "/aforr/../../victim" + std::to_string(i) + ".sdat\n";
    folder.Write("asn.fdat", index);
    EXPECT_EQ(Open().NextSlot().parent_path(), folder.Path());
}

TEST_F(SaveRingTest, IndexLinesMayHoldFullPaths) {
    std::istringstream lines(*ReadFile(folder.Path() / "asn.fdat"));
    std::string index;
    for (std::string line; std::getline(lines, line);) index += "/data/files" + line + "\n";
    folder.Write("asn.fdat", index);
    fs::remove(folder.Path() / "old_asn.fdat");
    EXPECT_EQ(Load(), 7);
    EXPECT_EQ(faults, "");
}

TEST_F(SaveRingTest, FailedIndexWriteIsReportedAndKeepsTheOldIndex) {
    fs::create_symlink("/dev/full", folder.Path() / "tmp_asn.fdat");
    SaveRing ring = Open();
    Save(ring, 8);
    EXPECT_EQ(faults, "save_current_file");
    EXPECT_EQ(Load(), 7);
}

}  // namespace
}  // namespace game
