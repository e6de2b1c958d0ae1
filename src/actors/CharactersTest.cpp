/*
 * Tests the collection of a location's characters, directly and through rewards that act on the
 * location. The fixture registers the collection as the location's property "characters", which is
 * how a reward given only the location gets to it. Indexes are handed out in order of creation,
 * starting at "0", and the tests use them to pick out single characters.
 */
#include "actors/CharacterModel.h"
#include "actors/Characters.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct CharactersTest : ModelTest {
    CharactersTest() : ModelTest(TestDesign::Characters) { location.AddProperty("characters", &characters); }
    // Hides the fixture's own Create: the result belongs to `characters`, not to the caller.
    // Height 7 and heading 90 are there for the placement test.
    CharacterModel& Create(const std::string& avatarId) {
        return characters.CreateAvatar(avatarId, {3, 7, 5}, nullptr, 90, "", 0);
    }
    void Award(std::string_view reward, const IArguments* arguments = nullptr) {
        Build<IReward>(reward)->Award(&location, arguments);
    }

    // Declared before `location`, which holds a pointer to it and is therefore destroyed first.
    Characters characters{*this, design.GetNode("characters"), JsonNode::Make()};
    Entity location{"forest"};
};

TEST_F(CharactersTest, NewCharacterIsPlacedAndThenAnnounced) {
    std::string log;
    characters.Added.Add(&player, [&](auto& all, CharacterModel& it) { log += "added " + all.GetIndex(it); });
    characters.Created.Add(&player,
                           [&](Characters&, CharacterModel& it) { log += ", created " + it.Name(); });
    const CharacterModel& wolf = Create("wolf");
    // When Added is raised the character already has its index, and Created follows it.
    EXPECT_EQ(log, "added 0, created character_wolf");
    // The height of 7 is dropped, and the heading becomes the rotation about y.
    EXPECT_EQ(wolf.Position(), Vector3(3, 0, 5));
    EXPECT_EQ(wolf.Rotation(), Vector3(0, 90, 0));
    EXPECT_EQ(wolf.PrefabIndex(), 0);
}

TEST_F(CharactersTest, SaveRoundTrips) {
    Create("wolf");
    Create("player").Hit(30, {}, nullptr, 0, "", "");
    // Leaves a gap at "0". The corpse created next gets "2" rather than the free index, and the
    // load has to keep both "1" and "2".
    characters.RemoveItem("0");
    characters.CreateDeadAvatar("wolf", {}, nullptr);
    const std::string saved = WriteJson(characters.Serialize());
    const Characters loaded(*this, design.GetNode("characters"), Node(saved));
    EXPECT_EQ(WriteJson(loaded.Serialize()), saved);
    EXPECT_EQ(loaded.GetItem("1")->Stats()["health"].Amount(), 70);
    EXPECT_TRUE(loaded.GetItem("2")->IsDead() && loaded.GetItem("2")->InitedPosition());
}

TEST_F(CharactersTest, CharacterChangesRaiseChanged) {
    CharacterModel& wolf = Create("wolf");
    int changes = 0;
    characters.Changed.Add(&player, [&](auto&) { ++changes; });
    wolf.Stats()["health"].SetAmount(20);
    wolf.Inventories().InventoryParts()[0]->Cells()[0]->Add(*Stack("berries"));
    // One for the health and one for the berries, so each change is passed on exactly once.
    EXPECT_EQ(changes, 2);
}

TEST_F(CharactersTest, CreationRewardGetsPlayerArguments) {
    ResourceCollection resources(Node(R"({"experience":{"type":"experience","modifier":{"type":"single"},
                               "levels":[{"experience":10},{"experience":20},{"experience":30}]},
                 "player_first_loot":{"type":"static_resource"},
                 "player_first_loot_second_floor":{"type":"static_resource"}})"),
                                 Node(R"({"experience":{"experience":15}})"));
    player.AddProperty("resources", &resources);
    // 15 experience is past the first level's 10 but short of 20, which makes the player level 2,
    // and the reward grants that as armor. Without a player the armor stays at 0.
    EXPECT_EQ(characters.CreateAvatar("player", {}, &player, 0, "", 0).Stats()["armor"].Amount(), 2);
    EXPECT_EQ(Create("player").Stats()["armor"].Amount(), 0);
}

TEST_F(CharactersTest, RewardsHurtAndRemoveTheRightOnes) {
    // Gives wolves the indexes "0", "2" and "3", and the player "1".
    for (const char* avatar : {"wolf", "player", "wolf", "wolf"}) Create(avatar);
    characters.GetItem("3")->Stats()["health"].SetAmount(5);
    int drops = 0;
    for (CharacterModel* it : characters.Items()) it->OnMakeDrop.Add(&player, [&](auto&) { ++drops; });

    const std::string damage = R"({"type":"location_all_characters","reward":
        {"type":"damage","amount":{"type":"single","amount":5.9}}})";
    Award(damage);
    Award(damage);
    // Each award of 5.9 takes only 5, so two of them bring a wolf from 50 to 40.
    EXPECT_EQ(characters.GetItem("0")->Stats()["health"].Amount(), 40);
    // Wolf "3" had 5 health and dies from the first award. The second one hits its corpse and must
    // not make another drop.
    EXPECT_EQ(drops, 1);
    const auto wolves = Build<IAmount>(R"({"type":"location_alive_avatar_count","avatar":"wolf"})");
    EXPECT_EQ(wolves->Generate(&location), 2);

    Award(R"({"type":"location_clear_avatars","avatars":["wolf"],"requirement":
        {"type":"stat","resource":"health","amount":{"type":"single","amount":40}}})");
    EXPECT_EQ(wolves->Generate(&location), 0);
    // The two wolves at 40 meet the requirement and go. The dead wolf at 0 fails it, and the
    // player is no wolf, so both remain.
    EXPECT_EQ(characters.Count(), 2);
}

TEST_F(CharactersTest, RemovalHandlerMayRemoveAnotherCharacter) {
    for (int i = 0; i < 3; ++i) characters.CreateAvatar("wolf", {}, nullptr, 0, "", 0);
    characters.Removed.Add(&player, [this](auto&, CharacterModel&) {
        // Removing "1" raises Removed again inside this handler. The check ends that recursion,
        // since the character can no longer be found by then.
        if (characters.GetItem("1")) characters.RemoveItem("1");
    });
    Award(R"({"type":"location_clear_avatars","avatars":["wolf"],"requirement":{"type":"true"}})");
    // The reward has to cope with a wolf that disappears while it is still going through them.
    EXPECT_EQ(characters.Count(), 0);
}

TEST_F(CharactersTest, DeadAvatarRewardSpawnsAtItsArguments) {
    Arguments arguments;
    arguments.AddDouble("x", 4);
    arguments.AddDouble("z", -2);
    Award(
        R"({"type":"location_dead_avatar","avatar":"wolf","x_argument":"x","y_argument":"y","z_argument":"z"})",
        &arguments);
    EXPECT_TRUE(characters.GetItem("0")->IsDead());
    // No argument "y" was given, and the height is 0.
    EXPECT_EQ(characters.GetItem("0")->Position(), Vector3(4, 0, -2));
}

}  // namespace
}  // namespace game
