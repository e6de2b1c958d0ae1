/*
 * Runs the start-up chain and the scene switching of a whole game against a simulated server and
 * clock. Most tests bring the game into play, disturb it with an outage, a pause, a reload or a
 * changed player, let time pass with Run and then compare what was recorded. sceneCalls holds the
 * scenes' calls in order, each followed by a space, and steps holds the digits of the start-up
 * log. Both keep growing, so a test clears them before the part it wants to measure.
 */
#include "actors/CharacterModel.h"
#include "app/loading/LoadManager.h"
#include "app/network/RequestManager.h"
#include "app/save/CryptoManager.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/StartupTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct StartupSequenceTest : StartupTest {
    bool IsLoading() const { return world.Find("Loading") != nullptr; }
    // Looked up at every call, since a restart or a reload replaces the player and a kept
    // reference would go stale.
    ResourceCollection& Stats() const { return game->Player()->Character().Stats(); }
};

TEST_F(StartupSequenceTest, FirstSceneIsShownSeventeenSecondsAfterItsInit) {
    StartAgain();
    // Quarter-second steps pin down the moment of Init closely enough for the limits below. The
    // loop gives up after 100 * 0.25 = 25 seconds, so a stuck start fails the test and does not
    // hang it.
    for (int i = 0; i < 100 && sceneCalls.empty(); ++i) Run(0.25);
    EXPECT_EQ(steps, "012345678");
    EXPECT_EQ(sceneCalls, "location.Init ");
    // The two runs enclose the seventeen seconds: at 16.75 the switch is still going on, at 16.75
    // + 1.25 = 18 the loading screen has gone.
    Run(16.75);
    EXPECT_TRUE(game->GameSceneManager->IsSwitching());
    Run(1.25);
    EXPECT_FALSE(IsLoading());
}

TEST_F(StartupSequenceTest, FirstSceneDependsOnPlaceAndHealth) {
    struct Case {
        const char* place;
        bool inside;
        int health;
        const char* scene;
        const char* endsAt;
    };
    // These follow the branches of InitStartScene. A healthy player inside birch_hollow is put out
    // onto the map, a dead one is revived at home, and one standing outside home stays on the map.
    const Case cases[] = {{"home", true, 50, "location", "home"},
                          {"birch_hollow", true, 50, "global_map", "birch_hollow"},
                          {"birch_hollow", true, 0, "location", "home"},
                          {"home", true, 0, "location", "home"},
                          {"home", false, 50, "global_map", "home"}};
    Play();
    for (const Case& it : cases) {
        SCOPED_TRACE(std::string(it.place) + " " + std::to_string(it.health));
        GlobalMapMovement& movement = game->Player()->GlobalMapMovement();
        // The place is set first, because entering and leaving act on the current one.
        movement.SetLocation(movement.GlobalMapDescription().Locations()[it.place], 0, "");
        it.inside ? movement.EnterCurrentLocation() : movement.LeaveCurrentLocation();
        Stats()["health"].SetAmount(it.health);
        // Quitting writes the place and health into the save that the next Play loads; without it
        // the changes would be lost with this run.
        game->OnApplicationQuit();
        Stop();

        Play();
        const GlobalMapMovement& loaded = game->Player()->GlobalMapMovement();
        // A prefix suffices, as the map's Init is followed by ShowMap and the location's is not.
        EXPECT_THAT(sceneCalls, testing::StartsWith(it.scene));
        EXPECT_EQ(loaded.GlobalMapLocationDescription().Id(), it.endsAt);
        // The std::string makes this a comparison of text; two plain char pointers would be
        // compared by address.
        EXPECT_EQ(loaded.IsInsideLocation(), it.scene == std::string("location"));
        // A revived player has 100, anyone else keeps the saved amount.
        EXPECT_EQ(Stats()["health"].Amount(), it.health > 0 ? it.health : 100);
    }
}

TEST_F(StartupSequenceTest, LongPauseStopsNeedsAndRestartsTheScene) {
    Play();
    auto& hunger = Stats().Get<ConsumableResource>("hunger");
    // Switched on by hand so that the restart has something to stop.
    hunger.SetIsRunning(true);
    StayAway(60);
    EXPECT_EQ(sceneCalls, "");
    EXPECT_TRUE(hunger.IsRunning());
    // Sixty seconds are still tolerated, 61 are not. A clock that went back, here by one second,
    // counts as a long pause too.
    for (const double seconds : {61, -1}) {
        StayAway(seconds);
        EXPECT_EQ(sceneCalls, "location.Detach location.Dispose location.Init ") << seconds;
        EXPECT_FALSE(hunger.IsRunning());
    }
}

TEST_F(StartupSequenceTest, ReconnectRestartsTheSceneOnceTheServerIsBack) {
    Play();
    serverIsDown = true;
    Run(30);
    serverIsDown = false;
    Run(5);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionLost")) << "in a scene the player decides when to reconnect";
    sceneCalls.clear();
    // Answers the dialog as the player would, which leads to OnReconnect. The network is back
    // already, so the sync starts without waiting.
    Dialogs().ConnectionLostDialog->NativeReturn();
    Run(8);
    FinishSwitch();
    Run(1);  // the fade-out
    EXPECT_EQ(sceneCalls, "location.Detach location.Dispose location.Init ");
    EXPECT_THAT(Shown(), testing::IsEmpty());
    EXPECT_FALSE(IsLoading());
}

TEST_F(StartupSequenceTest, EarlyReconnectWaitsForTheNetwork) {
    Play();
    serverIsDown = true;
    Run(30);
    sceneCalls.clear();
    // Forgets earlier requests, so that the check below sees just those sent after the player's
    // answer.
    http.transfers.clear();
    Dialogs().ConnectionLostDialog->NativeReturn();
    Run(60);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionLost"));
    EXPECT_TRUE(IsLoading());
    // Reconnect is still waiting for the network frame by frame; the sync with its purchase
    // request must not start before that.
    EXPECT_TRUE(Sent("/transactions_unused_get").empty());
    serverIsDown = false;
    Run(10);
    FinishSwitch();
    Run(1);  // the fade-out
    EXPECT_EQ(sceneCalls, "location.Detach location.Dispose location.Init ");
    EXPECT_THAT(Shown(), testing::IsEmpty());
    EXPECT_FALSE(IsLoading());
}

TEST_F(StartupSequenceTest, FailingRestoreSwitchesOnceAndKeepsTheLoadingScreen) {
    Play();
    sceneCalls.clear();
    serverIsDown = true;
    game->CryptoManager->LoadProgress("8", "other");
    // Two failures in a row: five seconds without a server, then a minute in which it answers
    // "busy".
    Run(5);
    serverIsDown = false;
    replies["/get"] = "busy";
    Run(60);
    // The exact match shows that 65 seconds of failed attempts caused a single switch to the map.
    EXPECT_EQ(sceneCalls, "location.Dispose global_map.Init global_map.ShowMap ");
    EXPECT_TRUE(IsLoading());
    replies.clear();
    Run(10);
    FinishSwitch();
    Run(1);  // the fade-out
    EXPECT_FALSE(IsLoading());
}

TEST_F(StartupSequenceTest, ReloadRebuildsTheGameFromTheFirstSaveGiven) {
    Play();
    const auto named = [&](const char* name) {
        // Parsed afresh for each name, so the two saves share no node and the second cannot rename
        // the first.
        const NodePtr save = ParseJson(game->CryptoManager->GetCurrentSave()).AsNode();
        RawNodeExtension::GetNode(save, "player")->Set("name", name);
        return save;
    };
    steps.clear();
    game->ReloadProgress(named("Ila"));
    // Ignored, because the first reload is still unloading the scene.
    game->ReloadProgress(named("Birk"));
    Run(10);
    FinishSwitch();
    Run(1);  // the fade-out
    // A reload joins the chain at the account step; configuration, server time and design data are
    // kept.
    EXPECT_EQ(steps, "78");
    EXPECT_EQ(game->Player()->Name(), "Ila");
    EXPECT_THAT(game->CryptoManager->GetCurrentSave(), HasSubstr("\"Ila\""));
    EXPECT_FALSE(IsLoading());
}

TEST_F(StartupSequenceTest, SceneRequestsRunInOrderAndSkipUnknownIds) {
    Play();
    sceneCalls.clear();
    GameSceneManager& scenes = *game->GameSceneManager;
    // Announced before the request that logs it. The unknown id is dropped and the requests behind
    // it still run.
    test::ExpectError("no scene \"atlantis\"");
    for (const char* id : {"atlantis", "global_map", "select_server", "location"}) scenes.SwitchLevel(id);
    FinishSwitch();
    // select_server adds no call of its own, so the map's Dispose is followed directly by the
    // location's Init.
    EXPECT_EQ(sceneCalls,
              "location.Dispose global_map.Init global_map.ShowMap global_map.Dispose location.Init ");
}

TEST_F(StartupSequenceTest, SwitchWaitsForTheNetwork) {
    Play();
    serverIsDown = true;
    Run(30);
    sceneCalls.clear();
    game->GameSceneManager->SwitchLevel("global_map");
    Run(10);
    // The old scene is given up at once, but the new one is not initialised until the network
    // returns.
    EXPECT_EQ(sceneCalls, "location.Dispose ");
    serverIsDown = false;
    FinishSwitch();
    EXPECT_THAT(sceneCalls, HasSubstr("global_map.ShowMap"));
}

TEST_F(StartupSequenceTest, LocationScreenNamesTheDestination) {
    Play();
    Run(1);
    Player& player = *game->Player();
    GlobalMapMovement& movement = player.GlobalMapMovement();
    // Hides the screen again after reading it, so each call shows it anew with the player's state
    // at that moment.
    const auto title = [&](bool isLocation) {
        game->LoadManager->SetLocationScreen(isLocation);
        game->LoadManager->Show();
        const std::string text =
            world.Find("LocationScreen")->FindChild("Loading/Name")->Find<Label>()->Text();
        game->LoadManager->Hide();
        return text;
    };
    const std::string home = title(true);
    EXPECT_EQ(title(false), "The open moor");
    movement.SetLocation(movement.GlobalMapDescription().Locations()["Enemy_Base_01_9"], 0, "");
    EXPECT_THAT(title(true), HasSubstr(player.OpponentNames().at("Enemy_Base_01_9")));
    // The player is still at the enemy base, but a dead one is revived at home, so the screen has
    // to name home.
    Stats()["health"].SetAmount(0);
    EXPECT_EQ(title(true), home);
}

}  // namespace
}  // namespace game
