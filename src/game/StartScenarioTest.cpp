/*
 * Starts the game from scenario files and checks the resulting player and the scene that opens
 * first. Each start goes through a real file and the real constructor. The last test stands apart
 * and covers the comparisons of CheckSavedValue.
 */
#include "actors/CharacterModel.h"
#include "app/save/CryptoManager.h"
#include "game/StartScenario.h"
#include "game/scripting/SaveCommands.h"
#include "inventory/Inventories.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/StartupTest.h"

namespace game {
namespace {

struct StartScenarioTest : StartupTest {
    void PlayFrom(const std::string& text) {
        folder.Write("scenario.json", text);
        scenario.emplace(folder.Path() / "scenario.json");
        // The services keep a plain pointer, so the scenario is a member that outlives the call. A
        // second PlayFrom destroys the previous scenario, so the running game has to be stopped
        // first.
        world.Single<GameServices>().startScenario = &*scenario;
        Play();
    }
    std::optional<StartScenario> scenario;
};

TEST_F(StartScenarioTest, SetupIsAppliedToANewGameAndItsSaveLoadsBack) {
    // Reads the game through the fixture, so the same checks serve both the first and the second
    // start.
    const auto expectHunter = [&] {
        const Player& player = *game->Player();
        EXPECT_EQ(player.Name(), "Ila");
        EXPECT_EQ(player.GlobalMapMovement().GlobalMapLocationDescription().Id(), "birch_hollow");
        EXPECT_EQ(player.Resources().Get<ExperienceResource>("experience").CurrentLevelIndex(), 5);
        EXPECT_EQ(player.Character().Equip().StackAmount("bow"), 1);
        EXPECT_EQ(player.Character().Inventories().StackAmount("wood"), 30);
        EXPECT_EQ(player.Character().Stats()["health"].Amount(), 40);
    };
    PlayFrom(ReadFile("tests/play/saves/hunter.json").value());
    EXPECT_EQ(sceneCalls, "location.Init ");
    expectHunter();

    // The constructor cut the setup out before the merge, so on the second start the expected
    // values have to come from the save itself.
    const std::string complete = game->CryptoManager->GetCurrentSave();
    Stop();
    PlayFrom(complete);
    expectHunter();
}

TEST_F(StartScenarioTest, OnMapStartsOnTheGlobalMap) {
    PlayFrom(R"({ "setup": { "place": "grey_scree", "on_map": true } })");
    EXPECT_THAT(sceneCalls, testing::StartsWith("global_map.Init"));
}

TEST_F(StartScenarioTest, UnknownSetupKeyIsRejected) {
    // The constructor throws on the misspelt key, before the scenario reaches the services.
    EXPECT_THROW(PlayFrom(R"({ "setup": { "itmes": {} } })"), std::invalid_argument);
}

TEST(SaveCommandsTest, SavedComparesNumbersAsNumbersAndTheRestAsText) {
    const JsonValue document =
        ParseJson(R"({ "a": { "n": 10, "name": "Ila", "on": true, "list": [1, 2.5] } })");
    // As text, "10" would sort before "9" and differ from "10.0". Ordering a text fails even where
    // the alphabet would agree, as with "Ila" > "A". A missing path equals "null" but fails !=
    // "1", so a typo cannot satisfy that check; index 2 of the two-element list is missing too.
    const std::tuple<const char*, const char*, const char*, bool> cases[] = {
        {"a/n", ">", "9", true},         {"a/n", "<=", "9", false},     {"a/n", "=", "10.0", true},
        {"a/list/1", ">=", "2.5", true}, {"a/name", "=", "Ila", true},  {"a/name", "!=", "Ila", false},
        {"a/name", ">", "A", false},     {"a/on", "=", "true", true},   {"a/typo", "!=", "1", false},
        {"a/typo", "=", "null", true},   {"a/list/2", "<", "9", false}, {"a/n", "!=", "null", true}};
    for (const auto& [path, op, value, holds] : cases) {
        SCOPED_TRACE(std::string(path) + " " + op + " " + value);
        if (holds) {
            EXPECT_NO_THROW(CheckSavedValue(document, path, op, value));
        } else {
            EXPECT_THROW(CheckSavedValue(document, path, op, value), std::runtime_error);
        }
    }
}

}  // namespace
}  // namespace game
