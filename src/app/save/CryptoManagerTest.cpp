/*
 * Runs the whole game on a real folder and checks which saves reach the disk, which go to the
 * server and which one the next start loads. Stop and Play act as a restart on the same folder, so
 * a test can damage, remove or reorder files between them. The player's name marks a save: after a
 * restart it tells which slot was used.
 */
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/save/CryptoManager.h"
#include "app/save/PlayersManager.h"
#include "platform/base/SafeFile.h"
#include "platform/ui/elements/Label.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/FullDisk.h"
#include "tests/support/StartupTest.h"

#include <map>
#include <thread>

namespace game {
namespace {

using testing::HasSubstr;
using testing::Not;

struct CryptoManagerTest : StartupTest {
    CryptoManagerTest() { Play(); }
    std::string OnDisk() const { return game->CryptoManager->GetCurrentSave(); }
    void Rename(const std::string& name, bool important) {
        game->Player()->SetPlayerName(name);
        if (important) game->Player()->ImportantSave();
    }
    std::map<std::string, std::string> SaveFiles() const {
        std::map<std::string, std::string> files;
        for (const auto& file : std::filesystem::directory_iterator(folder.Path())) {
            // Matches .sdat slots and .fdat indexes alike, but not a slot set aside as .broken, so
            // a renamed slot shows up as a missing entry.
            if (file.path().string().ends_with("dat")) files[file.path()] = *ReadFile(file);
        }
        return files;
    }
    /// Names an unknown place in one part of the save, as a newer version of the game may leave it.
    static NodePtr Unusable(const NodePtr& save, const std::string& part) {
        // Edits the given document in place. The result is still valid JSON, so the ring decodes
        // it and only building the models from it fails.
        const NodePtr node = RawNodeExtension::GetNode(save, part);
        part == "player" ? node->Set("global_map", ParseJson(R"({"global_map_location_id":"atlantis"})"))
                         : node->Set("atlantis", ParseJson("{}"));
        return save;
    }
    static void MakeUnusable(const std::filesystem::path& slot, const std::string& part = "player") {
        ReplaceFile(slot, SaveRing::Encode(WriteJson(Unusable(SaveRing::Decode(*ReadFile(slot)), part))));
    }
    auto Uploads() const {
        return std::ranges::count_if(http.transfers,
                                     [](const auto& it) { return it->request.address.ends_with("/set"); });
    }
};

TEST_F(CryptoManagerTest, ImportantChangeIsSavedAtOnceAndPlainOneAfterThreeSeconds) {
    game->Player()->SetAuth("7", "secret");
    game->SetUrl();
    // The start makes an upload of its own; it must be over before the uploads are counted.
    Run(5);
    const auto uploads = Uploads();
    Rename("Ila", true);
    Run(0.5);
    EXPECT_THAT(OnDisk(), HasSubstr("\"Ila\""));
    Rename("Birk", false);
    // Birk comes half a second after Ila: at 2.5 seconds the 3-second pause still holds, at 4 it
    // is over.
    Run(2);
    EXPECT_THAT(OnDisk(), Not(HasSubstr("\"Birk\"")));
    Run(1.5);
    EXPECT_THAT(OnDisk(), HasSubstr("\"Birk\""));
    Run(3);
    EXPECT_EQ(Uploads(), uploads + 1) << "only the important save is uploaded";
    EXPECT_THAT(log, Not(HasSubstr("secret")));
}

// The last run may have ended before the goods of a redeemed purchase reached the server.
TEST_F(CryptoManagerTest, StartRepeatsItsUploadUntilTheServerHasIt) {
    game->OnApplicationQuit();
    Stop();
    // Set before Play, so that the first upload of the new run already goes unconfirmed and has to
    // be repeated.
    replies["/set"] = "busy";
    Play();
    Run(5);
    replies.clear();
    const auto uploads = Uploads();
    // Five seconds leave room for more repeats; exactly one upload shows that they stop once
    // confirmed.
    Run(5);
    EXPECT_EQ(Uploads(), uploads + 1);
}

TEST_F(CryptoManagerTest, QuitSavesWhileAnotherSaveIsInFlight) {
    Rename("Ila", true);
    // One frame starts the save that holds Ila. Birk comes after that copy was taken, so quitting
    // has to write a second save.
    Frame();
    Rename("Birk", false);
    game->OnApplicationQuit();
    Stop();
    Play();
    EXPECT_EQ(game->Player()->Name(), "Birk");
}

TEST_F(CryptoManagerTest, ConstantChangesDoNotStarveTheSave) {
    // The counter moves all the time, so a job that watches it finds itself overtaken and writes
    // nothing. A name can reach the disk only through a job started without the counter. The
    // thread stops and joins when the test ends.
    const std::jthread changes([](std::stop_token stop) {
        while (!stop.stop_requested()) ++CryptoManager::LastChangeTs;
    });
    for (int i = 0; i < 20; ++i) {
        const std::string name = "Ila" + std::to_string(i);
        Rename(name, true);
        Run(1.25);
        ASSERT_THAT(OnDisk(), HasSubstr(name));
    }
}

TEST_F(CryptoManagerTest, FullDiskTouchesNoSaveAndIsRetried) {
    const auto before = SaveFiles();
    test::ExpectError("the save could not be written");
    {
        const test::FullDisk full;
        Rename("Ila", false);
        // Long enough for several attempts, yet only one error is expected and, below, only one
        // report: a retry that fails again stays silent.
        Run(20);
        ThreadedJob::WaitForAll();
        EXPECT_EQ(CloseNotice(), "Your progress is not being saved");
        Dialogs().CloseAppDialog->Show();
        EXPECT_THAT(Dialogs().CloseAppDialog->Object()->FindChild("Root/Panel/Text")->Find<Label>()->Text(),
                    HasSubstr("Keep the game open"));
        Run(1);
        Dialogs().CloseAppDialog->NativeReturn();
        Run(10);
        EXPECT_EQ(CloseNotice(), "");
    }
    clearerr(stderr);
    // Compares the indexes too: a failed write must not move the ring on.
    EXPECT_EQ(SaveFiles(), before);
    EXPECT_THAT(device.errorReports.names, testing::ElementsAre("error"));
    Run(4);
    EXPECT_THAT(OnDisk(), HasSubstr("\"Ila\""));
    EXPECT_EQ(CloseNotice(), "Your progress is saved again");
}

TEST_F(CryptoManagerTest, SaveThatCannotBeBuiltGivesWayToTheOneBefore) {
    for (const char* part : {"player", "locations"}) {
        for (const char* name : {"Ila", "Birk"}) {
            Rename(name, true);
            Run(1);
        }
        Stop();
        // The index is intact, so the constructor returns before it could call the empty handler.
        const std::filesystem::path refused = SaveRing(folder.Path(), nullptr).HeadSlot();
        MakeUnusable(refused, part);
        test::ExpectError("atlantis");
        Play();
        EXPECT_EQ(game->Player()->Name(), "Ila");
        EXPECT_EQ(CloseNotice(), "An older save was loaded");
        EXPECT_THAT(SaveRing::DecodeText(*ReadFile(refused.string() + ".broken")), HasSubstr("\"Birk\""));
        // The first start has already put the refused slot aside, so the second finds Ila at the
        // head and has nothing to tell.
        Stop();
        Play();
        EXPECT_EQ(game->Player()->Name(), "Ila");
        EXPECT_EQ(CloseNotice(), "");
    }
}

TEST_F(CryptoManagerTest, LostNewestSaveIsReportedUnlessOnlyTheIndexWasBehind) {
    const auto ignoreFault = [](std::string_view, const std::string&) {};
    for (const bool isMissing : {false, true}) {
        for (const char* name : {"Ila", "Birk"}) {
            Rename(name, true);
            Run(1);
        }
        Stop();
        const std::filesystem::path newest = SaveRing(folder.Path(), ignoreFault).HeadSlot();
        // A missing slot makes the ring rebuild itself, an emptied one leaves the index valid;
        // both must count as a lost save.
        isMissing ? void(std::filesystem::remove(newest)) : void(ReplaceFile(newest, ""));
        Play();
        EXPECT_EQ(game->Player()->Name(), "Ila");
        EXPECT_EQ(CloseNotice(), "An older save was loaded");
    }
    Stop();
    SaveRing ring(folder.Path(), ignoreFault);
    const std::string save = *ReadFile(ring.HeadSlot());
    // Imitates a run that ended between writing the first save of a new ring and writing the
    // index: the head is empty and the save lies in the next slot. Nothing is lost, so no notice
    // appears.
    ring.Reset();
    ReplaceFile(ring.NextSlot(), save);
    Play();
    EXPECT_EQ(game->Player()->Name(), "Ila");
    EXPECT_EQ(CloseNotice(), "");
}

TEST_F(CryptoManagerTest, RestoredSaveStaysTheNewestWhenTheClockIsBehindTheSlots) {
    const NodePtr restored = ParseJson(OnDisk()).AsNode();
    RawNodeExtension::GetNode(restored, "player")->Set("name", "Ila");
    const double savedAt =
        RawNodeExtension::GetDouble(RawNodeExtension::GetNode(restored, "player"), "last_save_ts", 0);
    // Makes the restored copy look older than the slots, so that its own time cannot put it first.
    RawNodeExtension::GetNode(restored, "player")->Set("last_save_ts", 1);
    Stop();
    serverTime -= 1000;
    Play();
    EXPECT_GE(game->TsNow().Now(), savedAt) << "a trip would take 1000 seconds longer";
    Stop();
    serverTime -= 1e6;  // farther than the game's clock may be ahead of it
    Play();
    game->ReloadProgress(restored);
    Run(10);
    FinishSwitch();
    Stop();
    Play();
    EXPECT_EQ(game->Player()->Name(), "Ila");
    for (const char* name : {"Birk", "Runa", "Tove"}) {
        Rename(name, true);
        Run(1);
    }
    Stop();
    // Only the saves themselves tell their order.
    for (const char* index : {"asn.fdat", "old_asn.fdat"}) std::filesystem::remove(folder.Path() / index);
    // Equal file times leave last_save_ts as the only guide to the order when the ring is rebuilt.
    for (const auto& [file, content] : SaveFiles()) std::filesystem::last_write_time(file, {});
    Play();
    EXPECT_EQ(game->Player()->Name(), "Tove");
}

TEST_F(CryptoManagerTest, RestoredSaveThatCannotBeBuiltGivesWayToTheLocalOne) {
    Rename("Ila", true);
    Run(1);
    for (const char* part : {"player", "locations"}) {
        test::ExpectError("atlantis");
        game->ReloadProgress(Unusable(ParseJson(OnDisk()).AsNode(), part));
        Run(10);
        FinishSwitch();
        Run(1);
        EXPECT_EQ(game->Player()->Name(), "Ila");
        EXPECT_EQ(CloseNotice(), "Your progress cannot be loaded");
    }
}

TEST_F(CryptoManagerTest, RestoreWithoutAnyUsableSaveEndsInANoticeThatOutlivesLostFocus) {
    Run(1);
    const NodePtr restored = Unusable(ParseJson(OnDisk()).AsNode(), "locations");
    game->GameSceneManager->OnUnloadScene.Add(game, [this] {  // the last save of the old game is written
        for (const auto& [file, content] : SaveFiles()) {
            if (!file.ends_with(".sdat") || content.empty()) continue;
            MakeUnusable(file, "locations");
            // One error for each damaged slot, as each is tried in turn; the one below is for the
            // restored save.
            test::ExpectError("atlantis");
        }
    });
    test::ExpectError("atlantis");
    game->ReloadProgress(restored);
    Run(10);
    input.SetFocused(false);
    StayAway(100);
    Run(1);
    EXPECT_THAT(Shown(), testing::ElementsAre("BrokenSave"));
}

TEST_F(CryptoManagerTest, WithoutAUsableSaveNoFileIsTouched) {
    Stop();
    const std::filesystem::path head = SaveRing(folder.Path(), nullptr).HeadSlot();
    // The head decodes but cannot be built and the others do not decode, so both ways of refusing
    // a save occur.
    for (const auto& [file, content] : SaveFiles()) {
        if (file.ends_with(".sdat") && !content.empty() && file != head) ReplaceFile(file, "garbled");
    }
    MakeUnusable(head);
    const auto before = SaveFiles();
    test::ExpectError("atlantis");
    Play();
    game->OnApplicationQuit();
    EXPECT_THAT(Shown(), testing::ElementsAre("BrokenSave"));
    EXPECT_EQ(sceneCalls, "");
    EXPECT_EQ(SaveFiles(), before);
}

}  // namespace
}  // namespace game
