/*
 * Plays out whole attacks in a small arena: a hero or a wolf attacks, simulated time passes, and
 * the tests read health, durability, experience and a log of hits. The fixture is also the scene,
 * so `wall` decides what a raycast meets. Attack queues an action and logs its OnHit events in
 * `hits`, 'x' for a landed blow and '-' for a blank shot; Strike and Loose build on it with set
 * spans of time. Arrows are moved by Fly, which has to run before a bow's damage is read.
 */
#include "actors/CharacterModel.h"
#include "actors/actions/attacks/AoeWeaponAttackActions.h"
#include "actors/weapons/WeaponDescription.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "location/model/LocationModel.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/fixtures/Arena.h"
#include "tests/support/fixtures/ArrowFlights.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct WeaponAttackActionTest : testing::Test, Arena, EmptySceneQueries {
    WeaponAttackActionTest() {
        context.SetScene(this);
        arrows.Watch(hero);
    }
    // The same answer for each ray: the distance to an obstacle, or an empty optional while the
    // way is free.
    std::optional<float> Raycast(const Ray&, float, LayerMask) override { return wall; }

    /// 80 health and no armour, whatever the design says.
    CharacterModel& Dummy(Vector3 position) {
        CharacterModel& dummy = Spawn("bandit", position);
        dummy.Equip().ClearCells();
        dummy.Stats()["armor"].SetAmount(0);
        dummy.Stats()["health"].SetAmount(80);
        return dummy;
    }
    // The listener is added before the action is queued, so no hit can be missed. The queue then
    // owns the action, which is why the caller gets a handle that can be tested for null.
    Handle<IWeaponAttackAction> Attack(CharacterModel& attacker, CharacterModel* target) {
        auto attack = MakeAttack(attacker, profile, *location, target);
        attack->OnHit.Add(&hero, [this](bool, bool blankShot) { hits += blankShot ? '-' : 'x'; });
        const Handle<IWeaponAttackAction> handle = attack.get();
        attacker.Actions().Add(std::move(attack));
        return handle;
    }
    // 2.5 seconds must cover wind-up and recovery of the weapon in use; the check on the action
    // list catches one that takes longer.
    void Strike(CharacterModel* target) {
        Attack(hero, target);
        Simulate(hero, 2.5);
        EXPECT_TRUE(hero.Actions().IsEmpty());
    }
    // Holds the attack button for `drawTime` seconds. The extra 0.1 seconds let the action notice
    // the release.
    void Loose(CharacterModel* target, double drawTime) {
        hero.States().Activate("attack_pressed");
        Attack(hero, target);
        Simulate(hero, drawTime);
        hero.States().Deactivate("attack_pressed");
        Simulate(hero, 0.1);
    }
    // 60 steps of 1/30 second make two seconds of flight.
    void Fly() {
        for (int i = 0; i < 60; ++i) arrows.system.Update(1.0 / 30);
    }
    double Experience() { return (*profile.Get<ResourceCollection>("resources"))["experience"].Amount(); }
    template <class T = DurabilityInventoryStack>
    T& Hold(const char* item) {
        // The cast to a reference throws if the item's stack is of another kind, so a wrong `T`
        // fails the test at once.
        return dynamic_cast<T&>(Arm(hero, item));
    }

    std::optional<float> wall;
    std::string hits;
    ArrowFlights arrows;
};

TEST_F(WeaponAttackActionTest, FistsDoNotWearTheSpareInTheQuickSlot) {
    TagInventoryCell& quick = *hero.EquipCells().back();
    ASSERT_EQ(quick.Tag(), "quick");
    quick.Add(Hold("club"));
    // With the weapon cell empty the hero strikes barehanded, and the club in the quick cell must
    // not pay for it.
    hero.WeaponCell()->Remove();
    Strike(&Dummy({1, 0, 0}));
    EXPECT_EQ(hits, "x");
    const auto& spare = dynamic_cast<DurabilityInventoryStack&>(*quick.Stack());
    EXPECT_EQ(spare.Durability(), spare.MaxDurability());
}

TEST_F(WeaponAttackActionTest, BlowLandsAtDamageTimeAndWearsTheWeapon) {
    const auto& club = Hold("club");
    CharacterModel& dummy = Dummy({1, 0, 0});
    Attack(hero, &dummy);
    // The two spans enclose the damage moment: 0.02 seconds before it nothing has happened, 0.01
    // seconds after it the club has taken 14 of 80 health.
    Simulate(hero, hero.Weapon().AttackDamageTime() - 0.02);
    EXPECT_EQ(Health(dummy), 80);
    Simulate(hero, 0.03);
    EXPECT_EQ(Health(dummy), 66);
    // Rotation 0 faces along +z, so a target on the +x side is at 90 degrees.
    EXPECT_FLOAT_EQ(hero.Rotation().y, 90);
    EXPECT_EQ(club.Durability(), club.MaxDurability() - 1);
    EXPECT_FALSE(hero.Actions().IsEmpty());
    Simulate(hero, hero.Weapon().AttackEndingTime());
    EXPECT_TRUE(hero.Actions().IsEmpty());
}

TEST_F(WeaponAttackActionTest, ArmorReducesAndSneakingDoublesWithOneTruncation) {
    Hold("club");
    CharacterModel& dummy = Dummy({1, 0, 0});
    dummy.Stats()["armor"].SetAmount(10);
    Strike(&dummy);
    EXPECT_EQ(Health(dummy), 72);  // 14 * 0.625 = 8.75
    hero.States().Activate("player_stealth");
    Strike(&dummy);
    // The doubling comes before the truncation: 8.75 * 2 = 17.5 takes 17 from 72. Truncating first
    // would take 16 and leave 56.
    EXPECT_EQ(Health(dummy), 55);
}

TEST_F(WeaponAttackActionTest, WallOrCorpseMakesABlankShotAndAKillCountsOnce) {
    Hold("club");
    CharacterModel& dummy = Dummy({1, 0, 0});
    dummy.Stats()["health"].SetAmount(1);
    int drops = 0;
    dummy.OnMakeDrop.Add(&hero, [&](CharacterModel&) { ++drops; });
    // An obstacle at 0.5 stands before the dummy, which is 1 away. The three strikes are then
    // blocked, deadly, and spent on a corpse, hence "-x-".
    wall = 0.5f;
    Strike(&dummy);
    wall = {};
    Strike(&dummy);
    // Taken after the kill, so that the strike at the corpse can be shown to add nothing.
    const double experience = Experience();
    Strike(&dummy);
    EXPECT_EQ(hits, "-x-");
    EXPECT_EQ(drops, 1);
    EXPECT_GT(experience, 0);
    EXPECT_EQ(Experience(), experience);
}

TEST_F(WeaponAttackActionTest, BreakingWeaponStillStrikesButSwappingCancels) {
    auto& club = Hold("club");
    // Adds 1 minus the current durability, which leaves exactly 1, so the next blow breaks the
    // club.
    club.ChangeDurability(1 - club.Durability());
    CharacterModel& dummy = Dummy({1, 0, 0});
    const auto attack = Attack(hero, &dummy);
    Simulate(hero, 0.5);
    // The handle would be null if losing the broken club had cancelled the action as a swap does.
    ASSERT_TRUE(attack);
    EXPECT_TRUE(attack->WeaponBroken());
    EXPECT_EQ(Health(dummy), 66);
    EXPECT_EQ(hero.WeaponStack(), nullptr);
    Simulate(hero, 1);

    Attack(hero, &dummy);
    Hold("axe");
    EXPECT_TRUE(hero.Actions().IsEmpty());
}

TEST_F(WeaponAttackActionTest, RifleReloadsAfterItsShots) {
    Hold("rifle");
    for (int i = 0; i < 5; ++i) Strike(nullptr);
    // Five shots use the rifle up, so the sixth attack is a reload from the start. It raises no
    // OnHit, which keeps the log at five blanks, and it sets the hit count back to 0.
    EXPECT_EQ(Attack(hero, nullptr)->HitState(), IWeaponAttackAction::ReloadHitState);
    Simulate(hero, 2.5);
    EXPECT_EQ(hits, "-----");
    EXPECT_EQ(hero.CountHit(), 0);
}

TEST_F(WeaponAttackActionTest, EveryWeaponEndsWithoutATarget) {
    for (const auto& [id, weapon] : design.Weapons()) {
        SCOPED_TRACE(id);
        hero.SwitchDefaultWeapon(id);
        // Three seconds with the button held and then released have to finish each kind of attack,
        // including those that wait for the release.
        Loose(nullptr, 3);
        EXPECT_TRUE(hero.Actions().IsEmpty());
    }
    Fly();
    EXPECT_EQ(arrows.released, 1);
    EXPECT_THAT(hits, testing::Not(testing::HasSubstr("x")));
}

TEST_F(WeaponAttackActionTest, AreaAttacksStrikeWhoeverIsInside) {
    // One letter for each dummy: in front, beside that one, behind the hero, and far ahead. The
    // scythe spares the one behind, the sledge reaches all round, and the fire pot bursts at the
    // target, 4 units from the last two.
    const std::pair<const char*, std::string> cases[] = {
        {"scythe", "xx--"}, {"sledge", "xxx-"}, {"fire_pot", "xx--"}};
    for (const auto& [weapon, expected] : cases) {
        Hold(weapon);
        // Fresh dummies for each weapon, so health below 80 can only come from the current one.
        CharacterModel* dummies[] = {&Dummy({0, 0, 2}), &Dummy({1, 0, 2}), &Dummy({0, 0, -2}),
                                     &Dummy({0, 0, 6})};
        Strike(dummies[0]);
        std::string struck;
        for (const CharacterModel* dummy : dummies) struck += Health(*dummy) < 80 ? 'x' : '-';
        EXPECT_EQ(struck, expected) << weapon;
    }
    EXPECT_EQ(Health(hero), 100);
}

TEST_F(WeaponAttackActionTest, ShellsFallWhereTheTargetStood) {
    Hold("fire_pot");
    CharacterModel& dummy = Dummy({0, 0, 5});
    Attack(hero, &dummy);
    // Moved before the first update, so the aim must already be fixed when Attack returns. The
    // shell comes down 4 units away from the dummy.
    dummy.SetPosition({4, 0, 5}, true);
    Simulate(hero, 2.5);
    EXPECT_EQ(Health(dummy), 80);
}

TEST_F(WeaponAttackActionTest, FollowAttackClosesInAndBitesOnce) {
    CharacterModel& wolf = Spawn("wolf", {8, 0, 0});
    Attack(wolf, &hero);
    // The wolf starts 8 units away and is still running after half a second. The same action has
    // to chase, bite once and end.
    Simulate(wolf, 0.5);
    EXPECT_EQ(hits, "");
    Simulate(wolf, 6);
    EXPECT_EQ(hits, "x");
    EXPECT_LE(Distance(wolf.Position(), hero.Position()), wolf.Weapon().AttackRange());
    EXPECT_TRUE(wolf.Actions().IsEmpty());
}

TEST_F(WeaponAttackActionTest, BowDamageGrowsWithTheDrawUntilItMisses) {
    Hold("bow");
    // Draw time in seconds and the damage expected: too short a draw does nothing, a longer one
    // hurts more, and one held too long misses.
    const std::pair<double, int> cases[] = {{0.5, 0}, {0.75, 20}, {1.75, 25}, {2.75, 0}};
    for (const auto& [drawTime, damage] : cases) {
        CharacterModel& dummy = Dummy({0, 0, 8});
        Loose(&dummy, drawTime);
        Fly();
        EXPECT_EQ(80 - Health(dummy), damage) << drawTime;
        EXPECT_FALSE(hero.States().Values()["heavyload"].Activated());
    }
    // Four draws but three arrows: one of the harmless draws looses none, the other an arrow that
    // goes astray.
    EXPECT_EQ(arrows.released, 3);
}

TEST_F(WeaponAttackActionTest, SecondArrowIntoACorpseOnlySticks) {
    Hold("bow");
    CharacterModel& dummy = Dummy({0, 0, 8});
    dummy.Stats()["health"].SetAmount(5);
    int drops = 0;
    dummy.OnMakeDrop.Add(&hero, [&](CharacterModel&) { ++drops; });
    // Both arrows are loosed before Fly moves them, so the dummy is still alive at the second shot
    // and dead when that arrow arrives.
    Loose(&dummy, 1);
    Loose(&dummy, 1);
    Fly();
    EXPECT_EQ(arrows.released, 2);
    EXPECT_EQ(drops, 1);
}

TEST_F(WeaponAttackActionTest, MinigunSpinsUpOverheatsAndCoolsBetweenAttacks) {
    const auto& gun = Hold<OverheatInventoryStack>("minigun");
    CharacterModel& dummy = Dummy({0, 0, 5});
    // Enough armour for the dummy to outlast some 38 shots, as its death would disturb the count.
    dummy.Stats()["armor"].SetAmount(1000);
    hero.States().Activate("has_target");
    hero.States().Activate("attack_pressed");
    Attack(hero, &dummy);
    // The first second goes into spinning up, without a shot.
    Simulate(hero, 1);
    EXPECT_EQ(hits, "");
    Simulate(hero, 4.1);
    EXPECT_NEAR(hits.size(), 38, 3);
    EXPECT_TRUE(gun.CurrentOverheatState());
    hits.clear();
    // The button is still held, so it is the overheating alone that keeps the gun silent.
    Simulate(hero, 1);
    EXPECT_EQ(hits, "");

    hero.States().Deactivate("attack_pressed");
    Simulate(hero, 0.1);
    EXPECT_TRUE(hero.Actions().IsEmpty());
    EXPECT_FALSE(gun.AttackActionActive());
    // Only the clock moves and no update runs, so the gun has to work out its cooling and slowing
    // down from the time that passed.
    now += 10;
    Attack(hero, &dummy);
    EXPECT_EQ(gun.Temperature(), 0);
    EXPECT_EQ(gun.Rotation(), 0);
}

}  // namespace
}  // namespace game
