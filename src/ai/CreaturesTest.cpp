// The shipped creatures, played on a navmesh.

#include "actors/Characters.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "inventory/Inventories.h"
#include "location/model/LocationModel.h"
#include "location/model/ResourceObjectModel.h"
#include "platform/base/random/Random.h"
#include "rules/Arguments.h"
#include "rules/Rule.h"
#include "rules/amounts/Amount.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/fixtures/Battlefield.h"
#include "world/player/Player.h"

#include <map>
#include <optional>

#include <gtest/gtest.h>

namespace game {
namespace {

// The fixture counts blows that land on the hero through his OnHit event. The counter is never
// reset during a test, so checks either compare it with an earlier snapshot or take it as the
// total since the fixture was built.
struct CreaturesTest : testing::Test, Battlefield {
    CreaturesTest() {
        hero.OnHit.Add(this, [this](CharacterModel&, int, Vector3, const WeaponDescription*, int,
                                    const std::string&) { ++blowsTaken; });
    }

    // Queues one attack and returns at once; the blow lands only while the caller lets time run.
    void Strike(CharacterModel& target) { hero.Actions().Add(MakeAttack(hero, profile, *location, &target)); }
    // Both states stay on until a test deactivates them. Dropping the bush state alone leaves the
    // hero sneaking but visible.
    void Hide() {
        hero.States().Activate("player_stealth");
        hero.States().Activate("in_bush_not_visible");
    }
    // The snapshot is taken when the lambda is created, so earlier blows do not count and at least
    // one new one must land within the time.
    bool IsHitWithin(double seconds) {
        return RunUntil(seconds, [this, before = blowsTaken] { return blowsTaken > before; });
    }
    // Brings a raid to the point where its raiders have spawned. The clock must pass the way time
    // before Update, hence the jump to one second beyond it, and Spawn comes last.
    HomeAssaultModel& StartRaid() {
        auto& raid = PartOf<HomeAssaultModel>(&profile.HomeAssaults(), "0");
        raid.Activate();
        now += raid.WayTime() + 1;
        raid.Update();
        raid.Spawn();
        return raid;
    }
    float DistanceToHero(const CharacterModel& character) const {
        return Distance(character.Position(), hero.Position());
    }

    int blowsTaken = 0;
};

struct Duel {
    const char* avatar;
    const char* weapon;
    // Compared with the victim's aggression level, which serves as the count of blows it took.
    int blowsToKill;
    int playerArmor;
    // Zero skips the second half of the duel, in which the creature kills the hero.
    int blowsToDie;
};

struct DuelTest : CreaturesTest, testing::WithParamInterface<Duel> {};

TEST_P(DuelTest, TakesThePlannedNumberOfBlows) {
    const Duel& duel = GetParam();
    CharacterModel& victim = Spawn(duel.avatar, {0, 0, -1});
    Arm(hero, duel.weapon);
    // The cap of 100 ends the loop for a victim that gets angrier but does not die. The check
    // below then fails, since the highest expected count is 20.
    while (!victim.IsDead() && victim.AggressionLevel() < 100) {
        Strike(victim);
        // The attack has to leave the queue before the next one is added, so that blows are struck
        // and counted one at a time.
        ASSERT_TRUE(RunUntil(5, [&] { return hero.Actions().IsEmpty(); }));
    }
    // One blow either way is accepted: a deer planned for 4 may take 3 to 5.
    EXPECT_NEAR(victim.AggressionLevel(), duel.blowsToKill, 1);
    EXPECT_FALSE(victim.Inventories().IsEmpty());
    if (duel.blowsToDie == 0) return;

    // Armor is set only for the second half, where a fresh creature of the same kind attacks from
    // 6 units along z.
    hero.Stats()["armor"].SetAmount(duel.playerArmor);
    CharacterModel& killer = Add(duel.avatar, {0, 0, -6});
    ASSERT_TRUE(RunUntil(90, [&] { return hero.IsDead(); }));
    // The count runs from the start of the test, so a blow that the first victim landed would be
    // included.
    EXPECT_NEAR(blowsTaken, duel.blowsToDie, 1);
    // A creature has to give up a dead player within two seconds.
    EXPECT_TRUE(RunUntil(2, [&] { return !killer.Ai().TargetPlayer(); }));
}

// For example, the wolf should die after about 5 blows of the axe, and then need about 20 blows to
// kill a hero with armor 5. The deer and the raider have 0 in the last column and stop after the
// first half.
constexpr Duel Duels[] = {
    {"deer", "club", 4, 0, 0},      {"wolf", "axe", 5, 5, 20},     {"boar", "club", 7, 7, 12},
    {"bandit", "club", 8, 7, 12},   {"guard", "club", 8, 7, 12},   {"raider", "club", 8, 0, 0},
    {"poacher", "club", 6, 7, 8},   {"wight", "scythe", 7, 14, 8}, {"firethrower", "scythe", 8, 14, 7},
    {"reeve", "rifle", 20, 24, 34},
};
// The avatar becomes the test's name. GoogleTest needs unique names within a suite, so an avatar
// can have only one row.
INSTANTIATE_TEST_SUITE_P(Shipped, DuelTest, testing::ValuesIn(Duels),
                         [](const auto& it) { return std::string(it.param.avatar); });

struct HunterTest : CreaturesTest, testing::WithParamInterface<const char*> {};

TEST_P(HunterTest, AttacksThenLosesAHiddenPlayerAndGoesHome) {
    // The creature starts 11.5 units out and is turned by 180 degrees to face the hero. The spot
    // where it is added is also the home it must return to.
    const Vector3 home(0, 0, 11.5f);
    CharacterModel& hunter = Add(GetParam(), home, 180);
    hunter.OnChangePosition.Add(this, [](Vector3, Vector3 to, bool) {
        // The wall runs along z = 3 for 4 units to either side of x = 0. Any step that ends within
        // 0.2 of that line fails, on the way in as well as on the way home.
        EXPECT_FALSE(std::abs(to.x) < 4 && std::abs(to.z - 3) < 0.2f) << "walked through the wall";
    });
    ASSERT_TRUE(IsHitWithin(12));

    Hide();
    // The two waits bracket the creature's memory: 5.5 seconds after the player hides it still has
    // its target, and after 7 seconds it must have dropped it.
    RunFor(5.5);
    const int blows = blowsTaken;  // an arrow may have been in the air
    EXPECT_TRUE(hunter.Ai().TargetPlayer());
    RunFor(1.5);
    EXPECT_FALSE(hunter.Ai().TargetPlayer());
    EXPECT_TRUE(RunUntil(20, [&] { return Distance(hunter.Position(), home) < 0.5f; }));
    EXPECT_EQ(blowsTaken, blows);

    // Sneaking stays on, yet one unit is close enough to be noticed from any side: the senses
    // table below expects full detection even 1.1 units behind the watcher.
    hero.States().Deactivate("in_bush_not_visible");
    hero.SetPosition(hunter.Position() + Vector3(1, 0, 0), true);
    EXPECT_TRUE(IsHitWithin(5));
}

TEST_P(HunterTest, WalksRoundAWallInsteadOfStrikingIt) {
    // The two stand 1.4 units apart with the wall at z = 3 between them, so a creature that judged
    // by distance alone would strike at once.
    hero.SetPosition({0, 0, 2.3f}, true);
    Add(GetParam(), {0, 0, 3.7f}, 180);
    EXPECT_TRUE(IsHitWithin(10));
}

TEST_P(HunterTest, DoesNotAttackATargetThatIsWalledIn) {
    hero.SetPosition(Pen + Vector3(2.3f, 0, 0), true);
    CharacterModel& hunter = Add(GetParam(), Pen + Vector3(3.7f, 0, 0), 270);
    // The creature must have noticed the player first; otherwise the missing attack below would
    // prove nothing.
    ASSERT_TRUE(RunUntil(2, [&] { return hunter.Ai().TargetPlayer(); }));
    // Runs the full 15 seconds and fails as soon as the current action is an attack of any type.
    EXPECT_FALSE(RunUntil(15, [&] { return hunter.Actions().Peek().Type().ends_with("attack"); }));
}

INSTANTIATE_TEST_SUITE_P(Shipped, HunterTest,
                         testing::Values("wolf", "boar", "tusker", "wight", "bandit", "guard", "poacher",
                                         "firethrower", "reeve"),
                         [](const auto& it) { return std::string(it.param); });

TEST_F(CreaturesTest, ShootersComeIntoThePlayersViewFirst) {
    constexpr float ViewBelowPlayer = 8;  // in the open, at any window size
    for (const char* avatar : {"poacher", "firethrower", "reeve"}) {
        SCOPED_TRACE(avatar);
        // The start is 3.5 units outside the view limit, so the shooter has to come closer before
        // its first hit.
        CharacterModel& shooter = Add(avatar, {0, 0, -11.5f});
        ASSERT_TRUE(IsHitWithin(12));
        EXPECT_LT(DistanceToHero(shooter), ViewBelowPlayer);
        // Each shooter is removed before the next one is added, so the next hit can be credited to
        // the right avatar.
        Remove(shooter);
    }
}

struct AmbushTest : CreaturesTest, testing::WithParamInterface<const char*> {
    /// Strikes from behind; true when the blow was critical.
    bool SneakAttack(CharacterModel& victim) {
        // Local +z is the direction a character faces. A victim at z = -8 that looks along +z puts
        // the hero at z = -9.3, right behind its back.
        const Vector3 ahead = FromEuler(victim.Rotation()) * Vector3(0, 0, 1);
        hero.SetPosition(victim.Position() - ahead * 1.3f, true);
        hero.States().Activate("player_stealth");
        auto attack = MakeAttack(hero, profile, *location, &victim);
        // Empty until a real hit arrives, which keeps "no hit yet" apart from "hit, but not
        // critical". Blank shots leave it empty.
        std::optional<bool> result;
        // Subscribed before the attack is moved into the queue, while it is still owned here.
        attack->OnHit.Add(this, [&](bool critical, bool blankShot) {
            if (!blankShot) result = critical;
        });
        // Drops whatever the hero was doing, so that the attack starts right away from the new
        // position.
        hero.Actions().Clear();
        hero.Actions().Add(std::move(attack));
        EXPECT_TRUE(RunUntil(2, [&] { return result.has_value(); }));
        // A timeout also returns false. The expectation above has already failed by then, so a
        // missed blow cannot pass for an ordinary one.
        return result.value_or(false);
    }
};

TEST_P(AmbushTest, OnlyTheUnawareAreStruckCritically) {
    StartRaid();  // or raiders leave
    Arm(hero, "club");
    // Parks the hero some 45 units from the victim, far beyond the 21 units at which the senses
    // table below expects no notice at all, so the victim is unaware when the first blow falls.
    hero.SetPosition({28, 0, 28}, true);
    CharacterModel& victim = Add(GetParam(), {0, 0, -8});
    // With this much armor on both sides, neither should die before the second strike.
    for (CharacterModel* it : {&hero, &victim}) it->Stats()["armor"].SetAmount(1000);
    RunFor(1);
    EXPECT_TRUE(SneakAttack(victim));
    victim.SetAggressionLevel(4);  // the trader is patient
    // Being hit back shows that the victim is now aware of the player, which is the condition for
    // the second strike.
    ASSERT_TRUE(IsHitWithin(15));
    EXPECT_FALSE(SneakAttack(victim));
}

INSTANTIATE_TEST_SUITE_P(Shipped, AmbushTest,
                         testing::Values("wolf", "boar", "tusker", "wight", "bandit", "guard", "guard_archer",
                                         "poacher", "firethrower", "reeve", "raider", "raider_archer",
                                         "raider_knife", "forager", "trader"),
                         [](const auto& it) { return std::string(it.param); });

TEST_F(CreaturesTest, TraderForgetsAFightThatThePlayerLeft) {
    CharacterModel& trader = Add("trader", {0, 0, -8});
    // The state is switched on by hand, without a fight behind it, and the trader has one second
    // to clear it.
    trader.States().Activate("fighting");  // as saved in the middle of it
    RunFor(1);
    EXPECT_FALSE(trader.States().Values()["fighting"].Activated());
}

TEST_F(CreaturesTest, SensesMatchTheStealthMeter) {
    struct Case {
        Vector3 player;  // the watcher stands at the origin and faces +z
        bool sneaks, stinks, hidden;
        // The expected value of the "watchfulness" amount: 5 means noticed, 0 means no trace of
        // the player.
        int level;
    };
    // Most rows come in pairs on both sides of a limit: 12 units ahead, 8 behind for a walking
    // player and 1.2 behind for a sneaking one. At {7, 0, 6} the player is about 49 degrees off
    // the line of sight and seen; at {8, 0, 6} it is 53 degrees and he is not, though both are
    // within 12 units. Smell gives a sneaking player away at 11.9 behind, while hiding beats
    // everything even at 1.
    for (const Case& it : std::initializer_list<Case>{{{0, 0, 11.9f}, true, false, false, 5},
                                                      {{0, 0, 12.1f}, false, false, false, 4},
                                                      {{7, 0, 6}, true, false, false, 5},
                                                      {{8, 0, 6}, true, false, false, 4},
                                                      {{0, 0, -7.9f}, false, false, false, 5},
                                                      {{0, 0, -8.1f}, false, false, false, 3},
                                                      {{0, 0, -1.1f}, true, false, false, 5},
                                                      {{0, 0, -1.3f}, true, false, false, 4},
                                                      {{0, 0, -11.9f}, true, true, false, 5},
                                                      {{0, 0, 1}, true, true, true, 0},
                                                      {{0, 0, 16}, false, false, false, 2},
                                                      {{0, 0, 19}, false, false, false, 1},
                                                      {{0, 0, 21}, false, false, false, 0}}) {
        SCOPED_TRACE(testing::Message() << it.player.x << ", " << it.player.z);
        hero.SetPosition(it.player, true);
        // Here 100 means stinking and 0 clean, the reverse of what the stat's name suggests.
        hero.Stats()["cleanliness"].SetAmount(it.stinks ? 100 : 0);
        for (const auto& [state, on] :
             {std::pair("player_stealth", it.sneaks), {"in_bush_not_visible", it.hidden}}) {
            // The same hero serves all rows, so a state left over from the previous row must be
            // switched off explicitly.
            on ? hero.States().Activate(state) : hero.States().Deactivate(state);
        }
        Arguments watcher;  // "x", "y", "z" and "rotation" read as 0
        EXPECT_EQ(design.Amounts()["watchfulness"].Amount().Generate(&hero, &watcher), it.level);

        // The second half holds a live guard against the meter: it may target the player at level
        // 5 and at no lower level.
        CharacterModel& guard = Add("guard", {0, 0, 0});
        RunFor(0.7);
        EXPECT_EQ(guard.Ai().TargetPlayer(), it.level == 5);
        Remove(guard);
    }
}

TEST_F(CreaturesTest, APartyJoinsTheFightAndStrangersDoNot) {
    CharacterModel& scout = Add("wolf", {0, 0, -7});
    // The pack mate starts about 28 units from the hero, too far to notice him itself. Only the
    // party it shares with the scout can bring it into the fight; the stranger stands 7 units from
    // it without that link.
    CharacterModel& packMate = Add("wolf", {-28, 0, 5});
    const CharacterModel& stranger = Add("wolf", {-28, 0, 12});
    location->AddToParty("pack", scout);
    location->AddToParty("pack", packMate);
    EXPECT_TRUE(RunUntil(10, [&] { return DistanceToHero(packMate) < 2; }));
    EXPECT_FALSE(stranger.Ai().TargetPlayer());
}

TEST_F(CreaturesTest, AGuardPatrolsNearItsPostAndShoutsAtAnIntruder) {
    const Vector3 post(22, 0, 22);
    CharacterModel& guard = Add("guard", post);
    float walked = 0;
    guard.OnChangePosition.Add(this, [&](Vector3 from, Vector3 to, bool) {
        walked += Distance(from, to);
        // Every step of the patrol is checked, not just its end: the guard may not stray 9 units
        // from its post.
        EXPECT_LT(Distance(to, post), 9);
    });
    RunFor(90);
    EXPECT_GT(walked, 15);

    int shouts = 0;
    guard.Talk.Add(this, [&](const std::string& phrase, NotifyHudType) {
        shouts += phrase.starts_with("outlaw_alarm");
    });
    // The patrol check must go before the guard is moved, or the jump to the pen would fail it.
    guard.OnChangePosition.Clear();
    guard.SetPosition(Pen + Vector3(5, 0, 0), true);
    guard.Actions().Clear();
    // The old walk is cleared and home is moved as well, so that the guard does not head back to
    // its first post.
    guard.Ai().SetPointOfInterest("home", guard.Position());
    hero.SetPosition(Pen, true);
    RunFor(40);
    EXPECT_EQ(blowsTaken, 0) << "the pen is closed";
    EXPECT_GT(shouts, 0);
    // The guard must repeat itself sparingly: 1 to 7 shouts in 40 seconds.
    EXPECT_LT(shouts, 8);
}

TEST_F(CreaturesTest, AFightSurvivesASaveAsAWalkHome) {
    CharacterModel& wolf = Add("wolf", {0, 0, -7});
    ASSERT_TRUE(IsHitWithin(5));
    // The wolf goes through JSON text and back, as in a real save, and its copy gets an index of
    // its own before the original is removed.
    const std::string index =
        location->Characters().AddItem(Load(wolf.Id(), Node(WriteJson(wolf.Serialize()))));
    Remove(wolf);
    CharacterModel& loaded = *location->Characters().GetItem(index);
    // The copy was put straight into the location's characters, so it is handed to the AI
    // separately.
    ai.Add(loaded);
    // Out of reach and out of sight, so that the loaded wolf has no reason to start a new fight.
    hero.SetPosition({30, 0, 30}, true);
    RunFor(1);
    EXPECT_FALSE(loaded.States().Values()["fighting"].Activated());
    // Home is still the place where the wolf was first added, not the place where the fight had
    // taken it.
    EXPECT_EQ(loaded.Ai().GetPointOfInterest("home"), Vector3(0, 0, -7));
}

TEST_F(CreaturesTest, ADeerGrazesUntilStartledThenFlees) {
    hero.States().Activate("player_stealth");
    // The deer has its back to a sneaking hero 3 units away, so it does not notice him and can
    // graze.
    CharacterModel& deer = Add("deer", {0, 0, -3}, 180);
    int grazed = 0;
    deer.Animated.Add(this, [&](int, int) { ++grazed; });
    RunFor(3);
    EXPECT_EQ(grazed, 1);
    // Exact equality is intended: the deer must not have moved at all.
    EXPECT_EQ(DistanceToHero(deer), 3);

    Strike(deer);
    RunFor(4);
    EXPECT_GT(DistanceToHero(deer), 9);
    // The count is a running total, so 2 means one more graze after the flight.
    EXPECT_TRUE(RunUntil(10, [&] { return grazed == 2; }));
    EXPECT_EQ(blowsTaken, 0);
}

TEST_F(CreaturesTest, TheForagerGathersAndEatsAndFightsOnlyWhenStruck) {
    auto& resources = location->ResourceObjects();
    ResourceObjectModel& berries = *resources.GetItem(resources.AddItem("berries"));
    // A single unit, so that one gathering empties the bush and the wait below can end.
    berries.SetAmount(1);
    berries.SetPosition({0, 0, 8});
    CharacterModel& forager = Add("forager", {0, 0, -2});
    ASSERT_TRUE(RunUntil(60, [&] { return berries.Amount() == 0; }));
    EXPECT_LT(Distance(forager.Position(), berries.Position()), 1);
    EXPECT_GT(forager.Inventories().StackAmount("berries"), 0);
    EXPECT_TRUE(RunUntil(90, [&] { return forager.Inventories().StackAmount("berries") == 0; }));
    EXPECT_EQ(blowsTaken, 0);

    // Until now the hero has left the forager alone and has not been hit; the blow has to change
    // that.
    hero.SetPosition(forager.Position() + Vector3(1, 0, 0), true);
    Strike(forager);
    EXPECT_TRUE(IsHitWithin(5));
}

TEST_F(CreaturesTest, TheTraderHitsBackOnlyWhileAngry) {
    CharacterModel& trader = Add("trader", {0, 0, -1});
    for (int blow = 1; blow <= 4; ++blow) {
        Strike(trader);
        // The first three rounds must pass their full three seconds without an answer, and the
        // fourth blow must draw one.
        EXPECT_EQ(IsHitWithin(3), blow == 4);
    }
    trader.SetAggressionLevel(3);  // as his view does after three blows
    // Lets a blow that is already under way land before the next snapshot of the counter is taken.
    RunFor(1);
    EXPECT_FALSE(IsHitWithin(10));
}

TEST_F(CreaturesTest, TheTraderGreetsOnlyTheLiving) {
    int greetings = 0;
    Add("trader", {0, 0, -1}).Talk.Add(this, [&](const std::string&, NotifyHudType) { ++greetings; });
    IResource& health = hero.Stats()["health"];
    const double full = health.Amount();
    // The same trader first meets a dead hero and then a living one, so the missing greeting can
    // be blamed on his health alone.
    health.SetAmount(0);
    RunFor(10);
    EXPECT_EQ(greetings, 0);
    health.SetAmount(full);
    RunFor(10);
    // Exactly one: the trader must not repeat the greeting during the 10 seconds.
    EXPECT_EQ(greetings, 1);
}

TEST_F(CreaturesTest, RaidersMarchInFightAndLeaveWhenTheRaidIsOver) {
    HomeAssaultModel& raid = StartRaid();
    // A handle rather than a reference, because the raider is removed from the location in the end
    // and the test has to see it go.
    const Handle<CharacterModel> raider = &Add("raider", {31, 0, 20});
    hero.Stats()["armor"].SetAmount(7);
    ASSERT_TRUE(IsHitWithin(90));
    Hide();
    RunFor(30);
    // Losing sight of the player for 30 seconds is no reason to leave; only the end of the raid
    // is.
    ASSERT_TRUE(raider);
    raid.Deactivate();
    EXPECT_TRUE(RunUntil(40, [&] { return !raider; }));
}

TEST_F(CreaturesTest, RaidersShoutOnceAMinuteAtAHouseTheyCannotEnter) {
    StartRaid();
    int shouts = 0;
    for (const float x : {4.f, 5.f, 6.f}) {
        CharacterModel& raider = Add("raider", Pen + Vector3(x, 0, 0));
        // One shared party, so the three raiders have to take turns: a single shout from all of
        // them together in the first 50 seconds.
        location->AddToParty("raid", raider);
        raider.Talk.Add(this, [&](const std::string&, NotifyHudType) { ++shouts; });
    }
    hero.SetPosition(Pen, true);
    RunFor(50);
    EXPECT_EQ(shouts, 1);
    RunFor(190);
    // After 240 seconds in total, one shout a minute gives about 4, so 3 to 5 are accepted.
    EXPECT_GT(shouts, 2);
    EXPECT_LT(shouts, 6);
    EXPECT_EQ(blowsTaken, 0);
}

// A logged error fails the test.
TEST_F(CreaturesTest, TenMinutesOfAMixedCrowdLeaveNobodyStuck) {
    // The fixed seed makes the test's own draws the same in every run.
    Random random(7);
    const auto somewhere = [&] { return Vector3(random.Float(-20, 20), 0, random.Float(-20, 20)); };
    AddCrowd(50, 20);

    struct Watch {
        // A handle empties when its action is destroyed, so a new action that happens to get the
        // same address is not mistaken for the old one.
        Handle<EntityAction> action;
        double since = 0;
    };
    std::map<std::string, Watch> watches;
    int deaths = 0;
    for (int second = 0; second < 600; ++second) {
        for (int frame = 0; frame < 30; ++frame) {
            // Refilled before each step, so that the hero survives the whole crowd for the full
            // run.
            hero.Stats()["health"].SetAmount(1000);
            hero.Stats()["armor"].SetAmount(100);
            Step();
        }
        // A separate list, because characters are added to and removed from the location while it
        // is walked below.
        const std::vector<CharacterModel*> crowd = location->Characters().Items();
        for (CharacterModel* character : crowd) {
            if (character->IsDead()) continue;
            Watch& watch = watches[location->Characters().GetIndex(*character)];
            EntityAction& action = character->Actions().Peek();
            // The time restarts with each new action and also while the character is idle, so only
            // a single action that lasts 60 seconds counts as stuck.
            if (watch.action != &action || character->Actions().IsEmpty()) watch = {&action, now};
            ASSERT_LT(now - watch.since, 60) << character->AvatarId() << " is stuck in " << action.Type();
        }

        CharacterModel& chosen = *random.Pick(crowd);
        if (second % 20 == 0) hero.SetPosition(somewhere(), true);
        if (second % 3 != 0) {
            if (hero.Actions().IsEmpty()) Strike(chosen);
            // Seconds 1, 31, 61 and so on leave a remainder of 1 when divided by 3, so this line
            // is reached each time.
            if (second % 30 == 1) Arm(hero, "rifle");
            continue;
        }
        // Replace the corpses, and one creature in the middle of whatever it does.
        for (CharacterModel* character : crowd) {
            if (!character->IsDead() && character != &chosen) continue;
            deaths += character->IsDead();
            // The replacement has the same avatar, which keeps the size and mix of the crowd
            // constant. The avatar is read before the old character is removed.
            Add(character->AvatarId(), somewhere());
            Remove(*character);
        }
    }
    // The totals show that there was real fighting, so that a crowd standing idle cannot pass.
    EXPECT_GT(deaths, 50);
    EXPECT_GT(blowsTaken, 500);
}

}  // namespace
}  // namespace game
