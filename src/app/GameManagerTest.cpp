/*
 * Drives the root from the first start into play, with a scripted device, scripted servers and
 * scripted input. The start-up cases answer requests by address and watch which dialogs are shown
 * and which step digits have been collected; the result of Answer serves as the sign that a
 * request was waiting. PlayingTest goes on from there with an engine that adds up the time it is
 * given, which shows whether the location moved. Cases with several rounds remove the root and run
 * a frame before the next one.
 */
#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/network/RequestManager.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Log.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvases.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/StartupTest.h"
#include "ui/GraphicsQuality.h"
#include "world/Engine.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using GameManagerTest = StartupTest;

// The answers also check the order: a request must be waiting before it can be answered, so
// configuration, server time and design data have to follow one another.
TEST_F(GameManagerTest, FirstStartRunsFromAgreementToDesignData) {
    Start();
    EXPECT_THAT(Shown(), ElementsAre("License"));
    EXPECT_THAT(http.transfers, IsEmpty()) << "nothing is sent before the player has agreed";
    Dialogs().LicenseDialogController->OnConfirm.Raise();
    Frame();
    EXPECT_EQ(preferences.GetInt("license"), 1);
    ASSERT_TRUE(Answer("http://start", Configuration()));
    ASSERT_TRUE(Answer("http://ping", "1700000000")) << "a new player needs no patch note";
    ASSERT_TRUE(Answer("http://design", DesignData()));
    EXPECT_THAT(steps, testing::StartsWith("0123456"));
    EXPECT_EQ(game->MainUrl(), "http://main/");
    EXPECT_EQ(game->BattleLoginUrl(), "http://battle/1/");
}

TEST_F(GameManagerTest, StartWaitsForStoragePermission) {
    using Status = Permissions::Status;
    device.permissions.status = Status::Unsupported;
    device.permissions.explains = true;
    device.permissions.afterRequest = Status::Denied;
    Start();
    EXPECT_EQ(device.alerts.shown.back().id, "write_permission_1");
    // With no explanation offered any more, the next refusal brings the second alert, and that one
    // leads to the settings.
    device.permissions.explains = false;
    Frames(2);
    EXPECT_EQ(device.permissions.requested.size(), 2u);
    EXPECT_EQ(device.alerts.shown.back().id, "write_permission_2");
    Frame();
    EXPECT_EQ(device.permissions.settingsOpened, 1);
    EXPECT_THAT(Shown(), IsEmpty());

    device.permissions.status = Status::Granted;
    // Three rounds, yet one License dialog at the end: a permission found again must not start the
    // next step twice.
    for (int i = 0; i < 3; ++i) {  // every resume checks the permission again
        input.SetPaused(true);
        Frame();
        input.SetPaused(false);
        Frame();
    }
    EXPECT_THAT(Shown(), ElementsAre("License"));
}

TEST_F(GameManagerTest, RefusedPermissionQuits) {
    device.permissions.status = Permissions::Status::Denied;
    // It is the refused alert that ends the game; in the case above the permission is denied as
    // well, and the start keeps trying.
    device.alerts.answer = false;
    Start();
    Frame();
    EXPECT_TRUE(device.system.hasQuit);
}

TEST_F(GameManagerTest, LowMemoryWarningCanBeDisabled) {
    device.system.memory = 899;
    Start();
    EXPECT_THAT(Shown(), ElementsAre("SystemRequirements"));
    // The argument asks for no further warnings, and the preference carries that over to later
    // starts.
    Dialogs().SystemRequirementsDialogController->OnConfirm.Raise(true);
    EXPECT_EQ(preferences.GetInt("system_requirements_dialog"), 1);
    // No frame has run since the confirmation, so the first dialog is still listed while the next
    // one is already open.
    EXPECT_THAT(Shown(), ElementsAre("SystemRequirements", "License"));
}

TEST_F(GameManagerTest, ConfigurationGatesTheClient) {
    // `goesOn` tells whether the client moves on to ask for the server time.
    struct Case {
        std::string document;
        std::vector<std::string> shown;
        bool goesOn;
    };
    // A document without an entry for version 3 or for this platform asks for an update.
    // Maintenance is decided before the addresses are looked at, as the entry with a main_url of 7
    // shows. Missing patch notes are no obstacle, while an empty main_url or ping_urls holds the
    // start without a dialog.
    const Case cases[] = {
        {R"({"versions":{"2":{}}})", {"UpdateGame"}, false},
        {"{}", {"UpdateGame"}, false},
        {Configuration("platform", R"(["other"])"), {"UpdateGame"}, false},
        {Configuration("maintenance", R"(["android"])"), {"Maintenance"}, false},
        {R"({"versions":{"3":{"platform":["android"],"maintenance":["android"],"main_url":7}}})",
         {"Maintenance"},
         false},
        {Configuration("patch_note_urls", "null"), {}, true},
        {Configuration("main_url", "[]"), {}, false},
        {Configuration("ping_urls", "[]"), {}, false},
        {Configuration("maintenance", R"(["other"])"), {}, true},
    };
    for (const Case& it : cases) {
        SCOPED_TRACE(it.document);
        StartAgain();
        ASSERT_TRUE(Answer("http://start", it.document));
        EXPECT_EQ(Shown(), it.shown);
        EXPECT_EQ(Answer("http://ping", "1"), it.goesOn);
        // The next round needs a new root, and the frame lets the old one go.
        game->Object()->Destroy();
        Frame();
    }
}

TEST_F(GameManagerTest, SixteenFailedConfigurationRequestsShowDialogUntilOneSucceeds) {
    // An empty body, broken JSON, the wrong type and a null where the versions belong. Sixteen
    // attempts use each of them four times, and each must count as a failure.
    const char* answers[] = {"", "no JSON", "[]", R"({"versions":null})"};
    StartAgain();
    int attempts = 0;
    // Frames without a waiting request are the pauses between attempts. The limit of 200 ends the
    // loop if the dialog never comes.
    for (int frames = 0; Shown().empty() && frames < 200; ++frames) {
        if (Answer("http://start", answers[attempts % 4])) ++attempts;
        Frame();
    }
    EXPECT_EQ(attempts, 16);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
    // Run answers requests with the normal replies, so the next attempt succeeds and must also
    // close the dialog.
    Run(20);
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_THAT(steps, testing::EndsWith("8"));
}

TEST_F(GameManagerTest, StartSurvivesAShortNetworkOutage) {
    StartAgain();
    // Seven seconds in frames of 1/30 s, with every open request answered by an empty body. The
    // retries have to be spaced so that this stays short of the failures that open the dialog.
    for (int frame = 0; frame < 7 * 30; ++frame) {
        for (const auto& transfer : http.transfers) {
            if (!transfer->IsDone()) transfer->Answer("");
        }
        Frame(1.0 / 30);
    }
    Run(2);
    EXPECT_THAT(steps, testing::HasSubstr("4"));
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST_F(GameManagerTest, StartNamesAServerWithoutTimeAndGoesOnWhenItHasOne) {
    // The server answers, but with a text that holds no time, which must count as a failure like
    // silence does.
    replies["http://ping"] = "error 500";
    StartAgain();
    Run(50);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
    // Brings back the normal replies; the client must still be asking in order to notice.
    replies.clear();
    Run(10);
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_THAT(steps, testing::EndsWith("8"));
}

TEST_F(GameManagerTest, MaintenanceTakesThePlaceOfTheNoticeThatTheServerIsAway) {
    replies["http://ping"] = "error 500";
    StartAgain();
    Run(20);
    // Seen only if the client, while it fails to get a time, also goes back to asking for the
    // configuration.
    replies["http://start"] = Configuration("maintenance", R"(["android"])");
    Run(50);
    EXPECT_THAT(Shown(), ElementsAre("Maintenance"));
}

TEST_F(GameManagerTest, ConfigurationWithUselessAddressesIsAskedForAgain) {
    // All three documents can be read but lead nowhere: no time server, one that does not exist,
    // and no source of design data.
    const std::pair<const char*, const char*> cases[] = {
        {"ping_urls", "[]"}, {"ping_urls", R"(["http://nowhere"])"}, {"reference_urls", "[]"}};
    for (const auto& [key, addresses] : cases) {
        SCOPED_TRACE(std::string(key) + addresses);
        StartAgain();
        ASSERT_TRUE(Answer("http://start", Configuration(key, addresses)));
        // At most 240 steps of 0.25 s, so a minute of game time. The request to the dead address
        // is failed by hand in each step.
        for (int i = 0; i < 240 && !steps.ends_with("8"); ++i) {
            for (const auto& transfer : http.transfers) {
                if (!transfer->IsDone() && transfer->request.address == "http://nowhere")
                    transfer->Fail("gone");
            }
            Run(0.25);
        }
        EXPECT_THAT(steps, testing::EndsWith("8"));
        EXPECT_THAT(Shown(), IsEmpty());
        Stop();
    }
}

TEST_F(GameManagerTest, PatchNoteIsShownOncePerVersion) {
    // An accepted license marks a returning player; a new one is not shown the note.
    preferences.SetInt("license", 1);
    Start();
    Frame();
    Answer("http://start", Configuration());
    ASSERT_TRUE(Answer("http://note", R"({"German":"Neu","English":"New"})"));
    EXPECT_THAT(Shown(), ElementsAre("PatchNote"));
    // The start waits behind the note, so the server time is not asked for until it is confirmed.
    EXPECT_FALSE(Answer("http://ping", "1"));
    Dialogs().PatchNoteDialogContoller->OnConfirm.Raise();
    Frame();
    EXPECT_TRUE(Answer("http://ping", "1"));
    EXPECT_EQ(preferences.GetInt("patch_note"), GameManager::Version);
}

TEST_F(GameManagerTest, BrokenPatchNoteDoesNotBlockStart) {
    preferences.SetInt("license", 1);
    // A list instead of an object, an object instead of the text, and no address at all.
    const std::pair<const char*, const char*> cases[] = {
        {R"(["http://note"])", "[]"}, {R"(["http://note"])", R"({"English":{}})"}, {"[]", ""}};
    for (const auto& [urls, note] : cases) {
        Start();
        Frame();
        Answer("http://start", Configuration("patch_note_urls", urls));
        Answer("http://note", note);
        EXPECT_TRUE(Answer("http://ping", "1"));
        EXPECT_EQ(preferences.GetInt("patch_note"), 0) << "it is tried again at the next start";
        game->Object()->Destroy();
        Frame();
    }
}

TEST_F(GameManagerTest, FailedDesignDownloadShowsDialogUntilOneSucceeds) {
    StartAgain();
    Answer("http://start", Configuration());
    Answer("http://ping", "1");
    // Makes the first attempt a long one. A pause counted from its beginning would be over by now,
    // and the second request would follow at once.
    Frames(20);
    ASSERT_TRUE(Answer("http://design", "broken"));
    EXPECT_FALSE(Answer("http://design", "broken"))
        << "the first retry pauses, however long the attempt took";
    for (int frames = 0; Shown().empty() && frames < 200; ++frames) {
        if (!Answer("http://design", "broken")) Frame();
    }
    EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
    Run(20);
    EXPECT_THAT(Shown(), IsEmpty());
    EXPECT_THAT(steps, testing::EndsWith("8"));
}

TEST_F(GameManagerTest, DefaultQualityDependsOnMemory) {
    // `kept` is the level found in the preferences afterwards, or the stored one if nothing may
    // change it.
    struct Case {
        int memory;
        int stored;  // -1: nothing
        const GraphicsQuality* quality;
        int kept;
    };
    // 1600 and 1601 lie on either side of the memory limit. A stored 1 wins over the default of 0
    // for that memory, and 3 belongs to no quality, so the selection stays empty.
    const Case cases[] = {{1600, -1, &GraphicsQuality::Low, 0},
                          {1601, -1, &GraphicsQuality::Ultra, 2},
                          {1600, 1, &GraphicsQuality::High, 1},
                          {4000, 3, nullptr, 3}};
    for (const Case& it : cases) {
        // The preferences outlive the root, so the level of the last round would otherwise count
        // as stored.
        preferences.DeleteAll();
        if (it.stored >= 0) preferences.SetInt("quality", it.stored);
        device.system.memory = it.memory;
        Start();
        EXPECT_EQ(game->QualityChanged.Item(), it.quality);
        EXPECT_EQ(preferences.GetInt("quality", -1), it.kept);
        // An emptied selection must not overwrite the stored level.
        game->QualityChanged.SetItem(nullptr);
        EXPECT_EQ(preferences.GetInt("quality", -1), it.kept);
        game->Object()->Destroy();
        Frame();
    }
}

TEST_F(GameManagerTest, StartupDialogsHaveSound) {
    Audio audio(Audio::Output::Loopback);
    Start();
    game->SoundManager->PlaySound("sounds_interface_main_click", true);
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("sound not found")));
    EXPECT_TRUE(std::ranges::any_of(world.All<AudioSource>(), &AudioSource::IsPlaying));
}

TEST_F(GameManagerTest, LoggedErrorIsReportedOnce) {
    Start();
    test::ExpectError("the well is dry");
    LogError("the well is dry");
    // The queue is flushed in each frame, so a message queued twice or sent again would show up
    // here.
    Frames(2);
    EXPECT_THAT(device.errorReports.names, ElementsAre("error"));
}

// An engine that only adds up the time it receives. The sum belongs to the test case, which can
// reset and read it while the game owns the engine.
struct Passed : Engine {
    explicit Passed(double& seconds) : seconds(seconds) {}
    void Update(double deltaTime) override { seconds += deltaTime; }
    double& seconds;
};

// After construction the server time is known but loading is not complete. Cases that need a
// player or a ticking engine must call FinishLoading first.
struct PlayingTest : GameManagerTest {
    PlayingTest() {
        StartAgain();
        Answer("http://start", Configuration());
        Answer("http://ping", "1700000000");
        before = game->TsNow().Now();
    }
    void FinishLoading() {
        Run(6);
        // Must follow the loading, which creates an engine of its own along with the models of the
        // save.
        game->Engine = MakeOwned<Passed>(passed);
    }
    void GoBack() {
        input.GoBack();
        Frames(3);  // dialogs open and close for half a second
    }
    double passed = 0;
    double before;
};

TEST_F(PlayingTest, EngineDoesNotTickWhileLoadingOrOffline) {
    // Present too early on purpose: the engine exists, and still must not be ticked before loading
    // is complete.
    game->Engine = MakeOwned<Passed>(passed);
    Frames(4);
    GoBack();
    EXPECT_EQ(passed, 0);
    EXPECT_THAT(Shown(), IsEmpty());
    FinishLoading();
    passed = 0;
    // Four default frames make one second, so each lasts 0.25 s.
    Frames(4);
    EXPECT_EQ(passed, 1);
    EXPECT_GT(game->TsNow().Now(), before);

    serverIsDown = true;
    Run(30);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionLost"));
    passed = 0;
    // Offline the key is ignored: it neither closes the notice nor opens the question about
    // quitting.
    GoBack();
    EXPECT_EQ(passed, 0);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionLost"));
}

TEST_F(PlayingTest, LocationStandsStillWithoutFocusWhileTheClockGoesOn) {
    FinishLoading();
    auto& hunger = game->Player()->Character().Stats().Get<ConsumableResource>("hunger");
    // Switched on, so that the missing focus is the only thing that can hold the need still.
    hunger.SetIsRunning(true);
    const double hungerBefore = hunger.Amount();
    passed = 0;
    input.SetFocused(false);
    Run(600);
    EXPECT_EQ(passed, 0);
    EXPECT_EQ(hunger.Amount(), hungerBefore);
    EXPECT_GT(game->TsNow().Now(), before + 600);

    input.SetFocused(true);
    Run(600);
    // Exactly the second 600 seconds: the time without focus is not made up for later.
    EXPECT_EQ(passed, 600);
    EXPECT_GT(hunger.Amount(), hungerBefore);
}

TEST_F(PlayingTest, LocationStandsStillBehindADialogThatOpensByItself) {
    FinishLoading();
    ModalDialogController* dialogs[] = {Dialogs().ActionInProgressDialog.Get(),
                                        Dialogs().ConnectionNotFoundDialog.Get(),
                                        Dialogs().LoadProgressDialog.Get()};
    for (ModalDialogController* dialog : dialogs) {
        SCOPED_TRACE(dialog->Object()->Name());
        dialog->Show();
        passed = 0;
        Run(30);
        EXPECT_EQ(passed, 0);
        dialog->Hide();
        Run(1);
        // The full second counts, so a dialog stops blocking as soon as it is told to hide, even
        // while it is still closing.
        EXPECT_EQ(passed, 1);
    }
}

TEST_F(PlayingTest, BackKeyTogglesCloseAppDialog) {
    FinishLoading();
    GoBack();
    EXPECT_THAT(Shown(), ElementsAre("CloseApp"));
    GoBack();
    EXPECT_THAT(Shown(), IsEmpty());

    GoBack();
    // Opened above the question, so it is the last in the list and the question below must not
    // react.
    Dialogs().MaintenanceDialog->Show();
    GoBack();
    EXPECT_THAT(Shown(), ElementsAre("CloseApp", "Maintenance"))
        << "the last dialog gets the key, and keeps it";
}

TEST_F(PlayingTest, BackKeySkipsADialogThatWasDestroyedWhileOpen) {
    FinishLoading();
    Dialogs().MaintenanceDialog->Show();
    // Destroyed without being hidden, so its entry stays in the list of open dialogs. The key has
    // to pass over it and reach the question.
    Dialogs().MaintenanceDialog->Object()->Destroy();
    GoBack();
    EXPECT_THAT(Shown(), ElementsAre("CloseApp"));
}

}  // namespace
}  // namespace game
