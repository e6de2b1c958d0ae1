/*
 * Runs the ring on a real temporary folder and checks which save a start picks. The fixture fills
 * a new ring; the tests then change slot files or an index and open another ring on the same
 * folder, so only the files carry over. Fault names are joined in one string without separators,
 * so comparing it whole checks both which faults came and how many.
 */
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

/// A ring with the saves 1 to 7. All files have the same time, as after a copy.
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
        ReplaceFile(ring.NextSlot(),
                    SaveRing::Encode(R"({"player":{"last_save_ts":)" + std::to_string(serial) + "}}"));
        // Must come before Commit, after which NextSlot names another file. With equal file times
        // only "last_save_ts" can tell the order.
        fs::last_write_time(ring.NextSlot(), start);
        ring.Commit();
    }
    /// As a start does.
    int Load() {
        SaveRing ring = Open();
        const std::vector<SaveRing::Save> saves = ring.Read();
        for (size_t i = 0; i < saves.size(); ++i) {
            if (!saves[i].document) continue;
            ring.Continue(saves, i);
            return static_cast<int>(saves[i].time);
        }
        return 0;
    }

    const fs::file_time_type start = fs::file_time_type::clock::now();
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

TEST_F(SaveRingTest, DamagedHeadFallsBackToThePreviousSaveAndIsKept) {
    const std::string good = *ReadFile(head);
    // Each round damages the head that the round before left, so Load returns 6, then 5, then 4.
    // The contents fail in different ways: cut short, no Base64, and a JSON array instead of an
    // object.
    int newest = 7;
    for (const std::string& damaged :
         {good.substr(0, 12), std::string("\xff\x01 garbage"), SaveRing::Encode("[1]")}) {
        faults.clear();
        head = Open().HeadSlot();
        ReplaceFile(head, damaged);
        EXPECT_EQ(Load(), --newest);
        EXPECT_THAT(faults, testing::HasSubstr("save_slot"));
        EXPECT_EQ(ReadFile(head.string() + ".broken"), damaged);
        EXPECT_EQ(fs::file_size(Open().NextSlot()), 0u) << "a new slot is used before any good one";
    }
    ReplaceFile(Open().HeadSlot(), Codecs::Base64Encode(R"({"player":{"last_save_ts":70}})"));
    EXPECT_EQ(Load(), 70) << "uncompressed saves load too";
}

TEST_F(SaveRingTest, NewestSaveIsFoundWhateverTheIndexSays) {
    const std::string current = *ReadFile(folder.Path() / "asn.fdat");
    const std::string previous = *ReadFile(folder.Path() / "old_asn.fdat");
    const std::string foreign = "/aforr1.sdat\n/aforr2.sdat\n/aforr3.sdat\n/aforr4.sdat\n/aforr5.sdat";
    // In turn: an index one save behind, one with malformed lines, one naming five missing slots,
    // and an empty one.
    for (const std::string& index :
         {previous, std::string("/aforr1.sdat\nx\n\n/aforr2.sdat"), foreign, std::string()}) {
        folder.Write("asn.fdat", index);
        EXPECT_EQ(Load(), 7);
        EXPECT_EQ(Open().HeadSlot(), head);
    }
    fs::remove(folder.Path() / "asn.fdat");
    fs::remove(folder.Path() / "old_asn.fdat");
    faults.clear();
    EXPECT_EQ(Load(), 7);
    EXPECT_EQ(faults, "save_index");
    // An identical index shows that the rebuild keeps the slot names and takes their order from
    // the saves.
    EXPECT_EQ(*ReadFile(folder.Path() / "asn.fdat"), current);
}

TEST_F(SaveRingTest, MissingSlotIsReplacedAndNewRingIgnoresOldSaves) {
    fs::remove(Open().NextSlot());
    EXPECT_EQ(Load(), 7);
    EXPECT_EQ(fs::file_size(Open().NextSlot()), 0u);
    Open().Reset();
    EXPECT_EQ(Load(), 0);
}

TEST_F(SaveRingTest, OnlyMissingOrEmptySlotsMeanThatNothingWasSaved) {
    // Collected first, since replacing files during the iteration could change what the iterator
    // returns.
    std::vector<fs::path> slots;
    for (const auto& file : fs::directory_iterator(folder.Path())) {
        if (file.path().extension() == ".sdat") slots.push_back(file);
    }
    for (const fs::path& slot : slots) ReplaceFile(slot, "");
    fs::remove(head);
    EXPECT_TRUE(Open().Read().empty());
    fs::create_directory(head);  // cannot be read, also not by root
    // Each pass removes an index after its check, so the third starts with both removed; "none" is
    // no file and only adds that pass.
    for (const char* index : {"asn.fdat", "old_asn.fdat", "none"}) {
        const std::vector<SaveRing::Save> saves = Open().Read();
        ASSERT_EQ(saves.size(), 1u);
        EXPECT_FALSE(saves[0].document);
        fs::remove(folder.Path() / index);
    }
}

TEST_F(SaveRingTest, IndexCannotNameFilesOutsideTheFolder) {
    std::string index;
    // These names begin and end like slot names, so a check of the two ends alone would accept
    // them.
    for (int i = 0; i < 5; ++i) index += "/aforr/../../victim" + std::to_string(i) + ".sdat\n";
    folder.Write("asn.fdat", index);
    EXPECT_EQ(Open().NextSlot().parent_path(), folder.Path());
}

TEST_F(SaveRingTest, IndexLinesMayHoldFullPaths) {
    std::istringstream lines(*ReadFile(folder.Path() / "asn.fdat"));
    std::string index;
    for (std::string line; std::getline(lines, line);) index += "/data/files" + line + "\n";
    folder.Write("asn.fdat", index);
    // With no previous index to fall back on, and a rebuild reporting "save_index", the empty
    // fault string proves that the full paths were accepted.
    fs::remove(folder.Path() / "old_asn.fdat");
    EXPECT_EQ(Load(), 7);
    EXPECT_EQ(faults, "");
}

TEST_F(SaveRingTest, FailedIndexWriteIsReportedAndLosesNothing) {
    // On Linux every write to /dev/full fails for lack of space. Save 8 thus reaches its slot
    // while the index stays behind, and Load finds it by its time.
    fs::create_symlink("/dev/full", folder.Path() / "tmp_asn.fdat");
    SaveRing ring = Open();
    Save(ring, 8);
    EXPECT_EQ(faults, "save_current_file");
    EXPECT_EQ(Load(), 8);
}

}  // namespace
}  // namespace game
