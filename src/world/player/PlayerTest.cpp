/*
 * Exercises a player built from the shipped design data: what a new game holds, what survives
 * saving and loading, and how revival, time, rewards, crafting, migrations, a linked account and
 * requirements change it. The fixture gives each test a fresh player at a fixed clock and counts
 * the change notifications it raises, so a test can zero the counter and see whether a step asks
 * for a save. Tests move time by changing `now`, and pass it to UpdateTime where the player has to
 * notice.
 */
#include "actors/CharacterModel.h"
#include "design/views/IText.h"
#include "inventory/Inventories.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "world/player/Migrations.h"
#include "world/player/Player.h"
#include "world/player/SocialConnect.h"

#include <set>

namespace game {
namespace {

struct PlayerTest : ModelTest {
    PlayerTest() : ModelTest(TestDesign::Shipped) {
        // Set before NewPlayer, which takes the first launch time from it. The ts_interval case
        // further down spells out the same clock as 1700000100, which is 1.7e9 + 100.
        now = 1.7e9;
        profile = &NewPlayer();
        // Subscribed after creation, so notifications raised while the player is being built are
        // not counted. A player that a test makes later has no counter attached.
        profile->OnChangePlayer.Add(profile, [this] { ++saves; });
    }
    double Amount(std::string_view resource) const { return profile->Resources()[resource].Amount(); }

    Player* profile;
    int saves = 0;
};

TEST_F(PlayerTest, NewGameGetsCharacterResearchAndOpponents) {
    EXPECT_TRUE(profile->FirstSession());
    EXPECT_EQ(profile->FirstLaunchTs(), now);
    EXPECT_EQ(profile->Character().AvatarId(), "player");
    EXPECT_EQ(profile->Character().Name(), profile->Name());
    EXPECT_EQ(profile->IdUser().size(), 36u);
    for (const auto& [id, research] : profile->Researches().ResearchDictionary()) {
        EXPECT_TRUE(research->IsBought()) << id;
    }
    // The set drops duplicates, so four opponents of whom two share a name would give 3 here.
    std::set<std::string> names;
    for (const auto& [base, name] : profile->OpponentNames()) names.insert(name);
    EXPECT_EQ(names.size(), 4u);

    const auto stranger = Build<IText>(R"({"type": "random_bot_name"})");
    // A single draw could miss a clash by luck, so 200 draws are compared with the opponents'
    // names.
    for (int i = 0; i < 200; ++i) EXPECT_FALSE(names.contains(stranger->Value(profile)));
}

TEST_F(PlayerTest, ReloadIsNoFirstSessionAndSavesTheSameDocument) {
    profile->SetAuth("7", "token");
    profile->SetPlayerName("Isla");
    profile->RegularReward();
    const std::string saved = WriteJson(profile->Serialize());

    const Player& loaded = LoadPlayer(Node(saved));
    EXPECT_FALSE(loaded.FirstSession());
    EXPECT_EQ(WriteJson(loaded.Serialize()), saved);
}

TEST_F(PlayerTest, MalformedChildStartsFromDefaults) {
    // The copy keeps the edits below out of whatever Serialize handed back.
    const NodePtr save = profile->Serialize()->Copy();
    // A number and a null stand where loading expects child nodes. Loading must get past both, and
    // the resources then start at 0 donuts.
    save->Set("trader", 5);
    save->Set("resources", nullptr);
    EXPECT_EQ(LoadPlayer(save).Resources()["donut"].Amount(), 0);
}

TEST_F(PlayerTest, AbGroupIsTheParityOfTheFirstLaunch) {
    // 1498115124.9 gives 0, so the fraction is cut off: rounding would give the odd 1498115125 and
    // group 1. The odd 1498115123 still gives 0, so parity decides only for launches after that.
    for (const auto& [ts, group] : {std::pair{1498115123.0, 0}, {1498115124.9, 0}, {1498115125.0, 1}}) {
        now = ts;
        EXPECT_EQ(NewPlayer().AbVersion(), group) << ts;
    }
}

TEST_F(PlayerTest, OnlyTheRevivedCharacterRequestsSaves) {
    // Holds on to the character that ReviveCharacter replaces, so that it can still be changed
    // afterwards.
    const auto corpse = profile->SharedCharacter();
    profile->ReviveCharacter();
    EXPECT_EQ(profile->Get<CharacterModel>("character"), &profile->Character());

    // Revival may notify too, so the counter restarts here and sees only the two ClearCells calls.
    saves = 0;
    corpse->Inventories().ClearCells();
    EXPECT_EQ(saves, 0);
    profile->Character().Inventories().ClearCells();
    EXPECT_GT(saves, 0);
}

TEST_F(PlayerTest, OnlyTheFirstRevivalGivesTheTutorialKit) {
    profile->ReviveCharacter();
    EXPECT_TRUE(profile->IntroTutorialCompleted());
    EXPECT_EQ(profile->Character().AvatarId(), "player");
    EXPECT_EQ(profile->Character().Equip().StackAmount("axe"), 1);

    profile->ReviveCharacter();
    // The kit belongs to the first revival, and the axe that the previous character wore is not
    // carried over.
    EXPECT_EQ(profile->Character().Equip().StackAmount("axe"), 0);
}

TEST_F(PlayerTest, TimeOnlyMovesForwardAndRecoversEnergy) {
    profile->UpdateTime(now += 1);
    ASSERT_EQ(Amount("energy"), 100);
    profile->Resources()["energy"].SetAmount(0);
    saves = 0;
    // A step back in time is ignored as a whole: the clock keeps its value and no save is
    // requested.
    profile->UpdateTime(now - 100);
    EXPECT_EQ(profile->TimeNow(), now);
    EXPECT_EQ(saves, 0);

    profile->UpdateTime(now += 61);
    EXPECT_GT(saves, 0);
    EXPECT_EQ(profile->LastSaveTs(), now);
    // Energy was set to 0 above, so these 3 points come from the 61 seconds alone. Had the clock
    // followed the step back, 161 seconds would have counted.
    EXPECT_EQ(Amount("energy"), 3);
}

TEST_F(PlayerTest, DailyRewardComesOnceADay) {
    profile->RegularReward();
    profile->RegularReward();
    EXPECT_EQ(Amount("donut"), 10);
    // 86400 seconds are one day. The two calls above share one moment and pay 10 donuts once; the
    // next call pays another 10.
    now += 86400;
    profile->RegularReward();
    EXPECT_EQ(Amount("donut"), 20);
}

TEST_F(PlayerTest, EveryRecipeTurnsItsIngredientsIntoItsItem) {
    Inventories& bag = profile->Character().Inventories();
    for (const auto& [id, recipe] : design.Recipes()) {
        // Leftovers of the previous recipe must not help to pay for this one, and an empty bag
        // must be refused, so a recipe without a price fails too.
        bag.ClearCells();
        EXPECT_FALSE(recipe->Check(profile)) << id;
        // The price comes from the raw design data, so the recipe is not checked against its own
        // reading of it.
        const NodePtr price = design.GetNode("recipes")->Find(id)->AsNode()->Find("price")->AsNode();
        for (const JsonEntry& ingredient : price->Find("stacks")->AsNode()) {
            bag.Add(*Stack(std::string(ingredient.Key()), static_cast<int>(ingredient.Value().AsInteger())));
        }
        ASSERT_TRUE(recipe->Check(profile)) << id;
        recipe->Make(profile);
        // One occupied cell means that the ingredients were used up exactly and only the product
        // remains.
        EXPECT_EQ(bag.OccupiedCellsCount(), 1) << id;
        EXPECT_EQ(bag.StackAmount(design.RecipesView()[id].ItemDescription().Id()), 1) << id;
    }
}

TEST_F(PlayerTest, MigrationsRunFromTheSavedVersion) {
    const NodePtr section = Node(R"({
        "experience": {"table": [[0, 100], [1000, 300], [5000, 800]]},
        "research_points": {"reward": {"type": "resource", "resource": "research_points", "amount": 1}},
        "research_points_bow": {"reward": {"type": "resource", "resource": "research_points", "amount": 10}}})");
    struct Case {
        int from, to, experience, points;
    };
    // Neighbouring rows show what each step does: leaving version 0 turns 1200 experience into
    // 1500, leaving 1 adds 1 point, leaving 2 adds 10. Version 3 has nothing left to run, and a
    // save at 5 keeps its number.
    for (const Case& it :
         {Case{0, 3, 1500, 11}, {1, 3, 1200, 11}, {2, 3, 1200, 10}, {3, 3, 1200, 0}, {5, 5, 1200, 0}}) {
        profile = &NewPlayer();
        profile->Resources()["experience"].SetAmount(1200);
        profile->DataVersion().Update(it.from);
        MigrationManager::Standard(section).Convert(*profile);
        EXPECT_EQ(profile->DataVersion().Version(), it.to);
        EXPECT_EQ(Amount("experience"), it.experience) << it.from;
        EXPECT_EQ(Amount("research_points"), it.points) << it.from;
    }
}

TEST_F(PlayerTest, LinkedAccountIsMirroredAndSaved) {
    SocialConnect& social = profile->SocialConnect();
    social.Data(TypeSocial::Vk).SetUid("42");
    social.UpdateSocialData(TypeSocial::Vk,
                            Node(R"({"first_name": "A", "last_name": "B", "photo_50": "url"})"));
    // The count is exact, so a change that stops notifying fails just like one that notifies
    // twice.
    EXPECT_EQ(saves, 5);

    SocialConnect loaded(social.Serialize());
    EXPECT_EQ(loaded.Serialize()->Size(), 17u);
    EXPECT_TRUE(loaded.IsValidId(TypeSocial::Vk, "42"));
    EXPECT_FALSE(loaded.IsValidId(TypeSocial::Twitter, ""));
    // Clearing the account must leave the mirrored name and photo in SocialInfo.
    loaded.ClearSocialData(TypeSocial::Vk);
    EXPECT_FALSE(loaded.IsSocialConnected(TypeSocial::Vk));
    EXPECT_EQ(loaded.SocialInfo().Name(), "A B");
    EXPECT_EQ(loaded.SocialInfo().PhotUrl(), "url");
}

TEST_F(PlayerTest, TimeAndPurchaseRequirements) {
    // With the purchase 50 seconds after the first launch and the check at 100, elapsed times of
    // 100 and 50 pass while 101 and 51 fail. Both ends of ts_interval are inclusive, as its start
    // and end equal `now`.
    profile->SetTransactions(1, now + 50);
    now += 100;
    const std::pair<const char*, bool> cases[] = {
        {R"({"type": "transactions"})", true},
        {R"({"type": "first_enter_elapsed_time", "time": 100})", true},
        {R"({"type": "first_enter_elapsed_time", "time": 101})", false},
        {R"({"type": "last_transaction_elapsed_time", "time": 50})", true},
        {R"({"type": "last_transaction_elapsed_time", "time": 51})", false},
        {R"({"type": "ts_interval", "ts_start": 1700000100, "ts_end": 1700000100})", true},
        {R"({"type": "ts_interval"})", false},
    };
    for (const auto& [text, passes] : cases)
        EXPECT_EQ(Build<IRequirement>(text)->Check(profile), passes) << text;
    // The requirement needs a player; given another model it throws instead of answering false.
    EXPECT_THROW(Build<IRequirement>(cases[0].first)->Check(&profile->Character()), std::invalid_argument);
}

}  // namespace
}  // namespace game
