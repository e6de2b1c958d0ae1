/*
 * Tests a single character from load to death and loot: what its save contains, what Init takes
 * from the avatar, how hits, needs and broken weapons change it, and what its events show to their
 * handlers. Tests start from Create, which gives a character with its avatar applied, or from
 * Load, which restores one from a save node. They then change its stats, inventories or AI state
 * and compare the results, in places as the whole save text. Time is the fixture's `now`, which a
 * test moves forward itself.
 */
#include "actors/CharacterModel.h"
#include "actors/ai/IBehaviour.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/weapons/WeaponDescription.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/effects/Effects.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct CharacterModelTest : ModelTest {
    CharacterModelTest() : ModelTest(TestDesign::Characters) {}

    // Returns text, so that one comparison covers the saved values, the order of the keys and the
    // way numbers are written.
    std::string Saved(const CharacterModel& character) { return WriteJson(character.Serialize()); }
    // `stack` must not be null. A stack of another kind ends the test with std::bad_cast.
    static DurabilityInventoryStack& Durable(IInventoryStack* stack) {
        return dynamic_cast<DurabilityInventoryStack&>(*stack);
    }
};

// Loaded from an empty node without Init, so there is no avatar yet and health is 0; only the
// creation time is filled in, from the clock.
TEST_F(CharacterModelTest, NewCharacterHasAllKeysInTheirOrder) {
    EXPECT_EQ(
        Saved(*Load("animal", JsonNode::Make())),
        R"({"avatar_id":"","name":"","stats":{"health":{"amount":0.0,"boost":0.0}},"inventories":{},"equip":{},)"
        R"("effects":{"effects":[]},"states":{},"ts_create":1000.0,"is_player_created":false,)"
        R"("inited_position":false,"position":[0.0,0.0,0.0],"rotation":[0.0,0.0,0.0],"prefab_index":0,"luid":"",)"
        R"("points_of_interest":{},"triggers":{},"behaviour":"","parties":[],"behaviour_vars":{}})");
}

TEST_F(CharacterModelTest, SaveRoundTrips) {
    const auto character = Create("player");
    const std::string fresh = Saved(*character);
    character->Stats()["hunger"].SetAmount(30);
    character->States().Activate("sneaking");
    Build<IReward>(R"({"type":"effect","effect":"bleeding"})")->Award(character.get());
    character->InitPosition();
    character->Move({1.1f, 5, -2.7f}, {0, 90.3f, 0});
    character->Ai().SetPointOfInterest("den", {3, 4, 5});
    character->Ai().SetTriggerAssociations(Node(R"({"door":"gate_2"})"));
    character->SetBehaviour("trader");
    character->Ai().SetParties("pack");
    character->Ai().SetVar("rage", 2.5);
    const std::string saved = Saved(*character);
    // If the edits above did not reach the save, the round trip below would prove nothing.
    EXPECT_NE(saved, fresh);

    // Time passes between save and load, so a load that took a value from the clock would alter
    // the text.
    now += 100;
    const auto loaded = Load("default", Node(saved));
    EXPECT_EQ(Saved(*loaded), saved);
    // Move was given a height of 5, yet the position has 0: only x and z are taken.
    EXPECT_EQ(loaded->Position(), Vector3(1.1f, 0, -2.7f));
    EXPECT_EQ(loaded->Ai().GetPointOfInterest("den"), Vector3(3, 4, 5));
    // A trigger without an association yields its own name, here "window".
    EXPECT_EQ(loaded->Ai().GetTrigger("door") + loaded->Ai().GetTrigger("window"), "gate_2window");
    // Comparing addresses shows that the design's own "trader" is in use, not merely a behaviour
    // of the same type.
    EXPECT_EQ(&loaded->Behaviour()->Description(), &design.Behaviours()["trader"].Behaviour());
    EXPECT_EQ(&loaded->Weapon(), &design.Weapons()["axe"]);
    EXPECT_THROW(loaded->Ai().GetPointOfInterest("cave"), std::out_of_range);
}

TEST_F(CharacterModelTest, MalformedSaveLoadsSafely) {
    const auto character =
        Load("animal", Node(R"({"position":[1,2],"rotation":[1,2,3],"behaviour_vars":{"rage":-1}})"));
    // Two numbers in place of three discard the whole position, while the valid rotation beside it
    // is kept.
    EXPECT_EQ(character->Position(), Vector3(0));
    EXPECT_EQ(character->Rotation(), Vector3(1, 2, 3));
    EXPECT_EQ(character->Ai().GetVar("rage"), -1);
    // The loaded -1 stays negative, but SetVar turns -3 into 0. An unset variable reads 0 too,
    // hence the sum.
    character->Ai().SetVar("rage", -3);
    EXPECT_EQ(character->Ai().GetVar("rage") + character->Ai().GetVar("unset"), 0);

    const NodePtr unarmed = Node(Saved(*Create("player")));
    unarmed->Remove("equip");
    EXPECT_THROW(Load("default", unarmed), std::invalid_argument) << "no scene could show it";
}

TEST_F(CharacterModelTest, InitAppliesTheAvatar) {
    const auto character = Create("player");
    EXPECT_EQ(character->Stats()["move_speed"].Amount(), 4);
    // Cells are listed in order, with "-" for an empty one. The axe always starts at 40, while the
    // number of berries is random, so only its bounds can be tested.
    EXPECT_EQ(Content(character->Equip()), "axe 1, hat 1, -");
    EXPECT_EQ(Durable(character->WeaponStack()).Durability(), 40);
    const int berries = character->Inventories().StackAmount("berries");
    EXPECT_TRUE(berries >= 2 && berries <= 4) << berries;
}

TEST_F(CharacterModelTest, BrokenWeaponFallsBackToTheDefault) {
    const auto character = Create("player");
    EXPECT_EQ(character->Weapon().Id(), "axe");
    // The axe starts at 40, so this takes it to exactly 0, where Weapon() stops returning it.
    Durable(character->WeaponStack()).ChangeDurability(-40);
    EXPECT_EQ(character->Weapon().Id(), "fist");
    character->SwitchDefaultWeapon("bite");
    EXPECT_EQ(character->Weapon().Id(), "bite");
    // The switch replaces the fallback in use, not the default that the avatar defines.
    EXPECT_EQ(character->DefaultWeaponDescription().Id(), "fist");
}

// The wolf starts with 50 health, so the hits leave 30 and then -10. Each hit raises both events,
// and IsDead must already match the new amount in whichever comes first.
TEST_F(CharacterModelTest, IsDeadIsCurrentInEveryHandler) {
    const auto character = Create("wolf");
    std::string raised;
    character->Stats()["health"].AmountChanged.Add(
        &player, [&](IResource&, double, double) { raised += character->IsDead() ? "dead " : "alive "; });
    character->Changed.Add(&player,
                           [&](CharacterModel&) { raised += character->IsDead() ? "dead " : "alive "; });
    character->Hit(20, {}, nullptr, 0, "", "");
    character->Hit(40, {}, nullptr, 0, "", "");
    EXPECT_EQ(raised, "alive alive dead dead ");
}

TEST_F(CharacterModelTest, TimeAliveEndsAtDeath) {
    const auto character = Create("player");
    now += 60;
    EXPECT_EQ(character->TimeAlive(), 60);
    character->Stats()["health"].SetAmount(0);
    now += 100;
    // A further loss after death must not move the time of death: 60, not 160.
    character->Stats()["health"].SetAmount(-5);
    EXPECT_EQ(character->TimeAlive(), 60);
}

TEST_F(CharacterModelTest, CorpseCanBeHitButNotHurt) {
    const auto wolf = Create("wolf");
    int hits = 0;
    wolf->OnHit.Add(&player, [&](auto&&...) { ++hits; });
    // This hit kills: 50 - 60 = -10. The later ones still raise OnHit, but leave health, attacker,
    // hit state and aggression as they were.
    wolf->Hit(60, {1, 0, 0}, &wolf->Weapon(), 2, "player", "Eira");
    wolf->Hit(5, {2, 0, 0}, &wolf->Weapon(), 1, "bandit", "Birk");
    wolf->Hit(5, {2, 0, 0}, nullptr, 0, "", "");
    EXPECT_EQ(wolf->Stats()["health"].Amount(), -10);
    EXPECT_EQ(wolf->LastAvatarId() + wolf->LastTargetName() + std::to_string(wolf->LastHitState()),
              "playerEira2");
    EXPECT_EQ(wolf->AggressionLevel(), 2);
    EXPECT_EQ(hits, 3);
}

TEST_F(CharacterModelTest, MakeDropCollectsAllItemsAndKeepsTheEquipment) {
    const auto character = Create("player");
    character->Equip().Add(*Stack("berries", 9));
    character->Inventories().Add(*Stack("berries", 10));
    // The pockets hold 2 to 4 berries from Init plus 10, and the equipment 9, so the loot must
    // have 21 to 23.
    const int berries = character->Inventories().StackAmount("berries") + 9;
    character->MakeDrop();
    ASSERT_EQ(character->Inventories().InventoryParts().size(), 1);
    EXPECT_EQ(character->Inventories().InventoryParts()[0]->Id(), "loot_16");
    EXPECT_EQ(character->Inventories().StackAmount("berries"), berries);
    EXPECT_EQ(Durable(character->Inventories().GetStacks<IInventoryStack>("weapon")[0]).Durability(), 40);
    // What was worn is now in the loot and still in the equipment.
    EXPECT_EQ(Content(character->Equip()), "axe 1, hat 1, berries 9");
}

TEST_F(CharacterModelTest, FullDefecateSlowsMovement) {
    auto character = Create("player");
    IResource& need = character->Stats()["defecate"];
    IResource& speed = character->Stats()["move_speed"];
    need.SetAmount(100);
    // The factor is the float nearest to 0.275, widened to double. An exact comparison with a
    // plain 0.275 would fail.
    EXPECT_EQ(speed.Amount(), 4 * 0.2750000059604645);
    // Loading at 100 must neither slow the character a second time nor forget that it is slowed,
    // or the speed could not return to 4 below.
    const auto loaded = Load("default", character->Serialize());
    EXPECT_EQ(loaded->Stats()["move_speed"].Amount(), speed.Amount());
    need.SetAmount(50);
    EXPECT_DOUBLE_EQ(speed.Amount(), 4);
    loaded->Stats()["defecate"].SetAmount(0);
    EXPECT_DOUBLE_EQ(loaded->Stats()["move_speed"].Amount(), 4);
}

TEST_F(CharacterModelTest, NeedsGrowWithTheServerTime) {
    const auto character = Create("player");
    character->Stats().Get<ConsumableResource>("hunger").SetIsRunning(true);
    now += 35;
    character->ServerUpdate(now);
    // 35 is three whole periods of 10 with a step of 2, which makes 6; the remaining 5 is kept as
    // ts.
    EXPECT_EQ(WriteJson(character->Stats()["hunger"].Serialize()), R"({"ts":5.0,"amount":6.0})");
}

TEST_F(CharacterModelTest, CharacterMayBeReleasedWhileItMoves) {
    auto character = Create("wolf");
    const Handle<CharacterModel> wolf = character.get();
    // The handler gives up the owner while Move is still running on the object, so the test goes
    // on through the handle, which must then read as null.
    character->OnChangePosition.Add(&player, [&](Vector3, Vector3, bool) { character.reset(); });
    wolf->Move({1, 0, 1}, {0, 45, 0});
    EXPECT_FALSE(wolf);
    FreeReleased();
}

TEST_F(CharacterModelTest, SeventeenStacksNeedTheLargerLootInventory) {
    std::string cells = R"("0": {"type": "simple"})";
    // Adds cells "1" to "23". The pockets get them too, as they must hold up to 17 separate
    // stacks.
    for (int i = 1; i < 24; ++i) cells += ", \"" + std::to_string(i) + R"(": {"type": "simple"})";
    const std::string large = R"({"cells": {)" + cells + "}}";
    BuildDesign(R"({"inventories": {"pockets": )" + large + R"(, "loot_24": )" + large + "}}");
    for (const auto& [stacks, inventory] : {std::pair(16, "loot_16"), {17, "loot_24"}}) {
        const auto wolf = Create("wolf");
        for (int i = 0; i < stacks; ++i) wolf->Inventories().Add(*Stack("hat"));
        wolf->MakeDrop();
        EXPECT_EQ(wolf->Inventories().InventoryParts()[0]->Id(), inventory);
    }
}

// The sanitized build turns each overflow into a failure.
TEST_F(CharacterModelTest, ExtremeAmountsDoNotOverflow) {
    BuildDesign(R"({
        "inventory_stacks": {"berries": {"type": "limited", "max_amount": 2147483647}},
        "avatars": {"wolf": {"character": "animal", "behaviour": {"type": "null"}, "default_weapon": "bite",
            "default_tool": "hands", "stats": {}, "inventory": "pockets", "equip": "body",
            "equip_items": [["hat", [-2147483648, -2147483648]]], "inventory_items": [["berries", [1, 2147483647]]],
            "kill_reward": {"type": "empty"}, "creation_reward": {"type": "empty"}}}})");
    const auto wolf = Create("wolf");
    EXPECT_GT(wolf->Inventories().StackAmount("berries"), 0);
    // The free space of several such cells exceeds an int, so the sum has to stop at INT32_MAX.
    EXPECT_EQ(wolf->Inventories().StackAmountFreeSpace(*Stack("berries")), INT32_MAX);
    EXPECT_EQ(InventoryStack::Build("berries", Node(R"({"amount": -2147483648})"))->ChangeAmount(5), 0);
    // Already at the lowest int, the durability stays there instead of wrapping round.
    EXPECT_EQ(Durable(InventoryStack::Build("hat", Node(R"({"durability": -2147483648})")).get())
                  .ChangeDurability(-1),
              INT32_MIN);
}

}  // namespace
}  // namespace game
