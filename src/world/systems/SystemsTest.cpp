/*
 * Tests the character systems by stepping them with chosen time steps and checking the state of
 * the characters afterwards. The fixtures build on ModelTest and differ in the test design they
 * load. Effects are built from small descriptions, while needs and health are set directly.
 * Several tests count passes of a rate system, which come in the update after the period has
 * filled, not in the one that fills it.
 */
#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/effects/Effects.h"
#include "rules/effects/TickEffect.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"
#include "world/systems/ActionSystem.h"
#include "world/systems/ConsumableSystem.h"
#include "world/systems/EffectSystem.h"
#include "world/systems/UseDurabilitySystem.h"

namespace game {
namespace {

// The system is declared after the character, so it is destroyed first and does not outlive what
// it refers to.
struct EffectSystemTest : ModelTest {
    EffectSystemTest() : ModelTest(TestDesign::Characters) { system.Add(*character); }
    // Each call builds a new effect with empty saved data, so two effects with one id keep
    // separate time.
    Owned<IEffect> Make(const std::string& id) {
        return FactoryManager::Factory().Build<IEffect>("tick", *character, descriptions[id],
                                                        JsonNode::Make());
    }

    // "cure", "poison" and "bandage" are over after one tick, at one second. The poison's 100
    // damage is enough to kill, and the bandage would give back 5 health.
    Descriptions<IEffectDescription> descriptions =
        Description::BuildTypedDictionaryDescription<IEffectDescription>(Node(R"({
            "cure": {"type": "tick", "time": 1, "ticks_inc": 1, "reward": {"type": "empty"}},
            "antidote": {"type": "tick", "time": 1, "reward": {"type": "empty"}},
            "poison": {"type": "tick", "time": 1, "ticks_inc": 1,
                       "reward": {"type": "damage", "amount": {"type": "single", "amount": 100}}},
            "bandage": {"type": "tick", "time": 1, "ticks_inc": 1,
                        "reward": {"type": "stat", "resource": "health",
                                   "amount": {"type": "single", "amount": 5}}}
        })"));
    Owned<CharacterModel> character = Create("player");
    Effects& effects = character->Effects();
    EffectSystem system;
};

TEST_F(EffectSystemTest, FinishedEffectsAreRemovedInTheSameTick) {
    effects.Add(Make("cure"));
    effects.Add(Make("cure"));
    system.Update(0.9);
    EXPECT_EQ(effects.EffectsData().size(), 2);
    effects.Add(Make("cure"));
    system.Update(0.1);
    EXPECT_EQ(effects.EffectsData().size(), 1);
}

// The cure finishes first and is noted for removal, then the antidote removes it in the same pass.
// The system's handle must be empty by then, or the cure would be removed twice.
TEST_F(EffectSystemTest, EffectMayRemoveAFinishedEffect) {
    struct Antidote : TickEffect {
        using TickEffect::TickEffect;
        // The base Update is not called, so the antidote does not tick and is the one effect left
        // at the end.
        void Update(double) override {
            auto& effects = *Entity().Get<Effects>("effects");
            // With one effect left, index 0 would be the antidote itself.
            if (effects.EffectsData().size() > 1) effects.Remove(*effects.EffectsData()[0]);
        }
    };
    effects.Add(Make("cure"));
    effects.Add(MakeOwned<Antidote>(*character, descriptions["antidote"], JsonNode::Make()));
    system.Update(1);
    EXPECT_EQ(effects.EffectsData().size(), 1);
}

// The order of adding matters: the poison is updated first and kills, so the loop ends before the
// bandage's turn.
TEST_F(EffectSystemTest, BandageDoesNotReviveTheDead) {
    effects.Add(Make("poison"));
    effects.Add(Make("bandage"));
    system.Update(1);
    EXPECT_TRUE(character->IsDead());
}

struct SystemsTest : ModelTest {
    SystemsTest() : ModelTest(TestDesign::Items) {}
};

// Durability goes 5, 2, -1. The passes come in the fifth and the ninth update, so four updates
// still show 5 and eight show 2. The ninth brings it below 1 and the stack is removed.
TEST_F(SystemsTest, EquippedWeaponsLoseDurabilityEveryFourSeconds) {
    Inventories equip(&player, JsonNode::Make());
    equip.AddInventory(MakeOwned<Inventory>(
        &player, "equip", 0,
        ParseJson(R"({"cells":{"0":{"type":"tag","tag":"head"},"1":{"type":"tag","tag":"weapon"}}})")
            .AsNode(),
        JsonNode::Make()));
    player.AddProperty("equip", &equip);
    const UseDurabilityInventoryStack torch(
        "torch", ParseJson(R"({"type":"use_durability","max_durability":5,"dot":3})").AsNode(),
        JsonNode::Make());
    const auto& cells = equip.InventoryParts()[0]->Cells();
    // The head cell gets a torch too. Its tag is not in the system's list, so it has to keep all
    // 5.
    for (const auto& cell : cells) cell->Add(torch);

    UseDurabilitySystem system({"weapon"});
    system.Add(player);
    // Needs a filled cell, because it dereferences the stack. The emptied cell is therefore
    // checked with IsEmpty.
    const auto durability = [&](int cell) {
        return dynamic_cast<DurabilityInventoryStack&>(*cells[cell]->Stack()).Durability();
    };
    for (int i = 0; i < 4; ++i) system.Update(1);
    EXPECT_EQ(durability(1), 5);
    for (int i = 0; i < 4; ++i) system.Update(1);
    EXPECT_EQ(durability(1), 2);
    system.Update(1);
    EXPECT_TRUE(cells[1]->IsEmpty());
    EXPECT_EQ(durability(0), 5);
}

struct CharacterSystemsTest : ModelTest {
    CharacterSystemsTest() : ModelTest(TestDesign::Characters) {}

    Owned<CharacterModel> character = Create("player");
};

// The queue is empty, yet the system still updates its head, and that update has to bring the
// speed from 4 down to 0.
TEST_F(CharacterSystemsTest, CharacterWithoutAnActionStandsStill) {
    ActionSystem system;
    system.Add(*character);
    character->ChangeSpeed(4);
    system.Update(0.1);
    EXPECT_EQ(character->CurrentSpeed(), 0);
}

// As when it walks off the map.
TEST_F(CharacterSystemsTest, CharacterMayBeReleasedByItsOwnAction) {
    struct Leave : EntityAction {
        explicit Leave(Owned<CharacterModel>& owner) : EntityAction("leave", *owner), owner(owner) {}
        void Init() override {}
        void Update(double) override {
            // Releases the character in the middle of its own update. The calls below still use
            // it, so it has to stay valid until FreeReleased.
            owner = nullptr;
            Character().Actions().Clear();
            Character().SetPosition({1, 0, 1}, true);
            CallCompleted();
        }
        Owned<CharacterModel>& owner;
    };
    ActionSystem system;
    system.Add(*character);
    character->Actions().Add(MakeOwned<Leave>(character));
    // The first turn releases and frees the character. The second shows that the system no longer
    // touches it.
    for (int i = 0; i < 2; ++i) {
        system.Update(0.1);
        FreeReleased();
    }
    EXPECT_EQ(character, nullptr);
}

// Nine steps of 0.25 seconds hold two passes, in the fifth and the ninth, so a harmful need costs
// 2 * 2 and leaves 96 of 100 health. Both needs at 100 cost no more than one. At 99, or when the
// need is stopped, nothing is lost.
TEST_F(CharacterSystemsTest, MaximumHungerOrThirstDamagesOnceASecond) {
    const struct {
        double hunger, thirst;
        bool running;
        double health;
    } cases[] = {
        {100, 0, true, 96},  {0, 100, true, 96},   {100, 100, true, 96},
        {99, 99, true, 100}, {100, 0, false, 100},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(testing::Message() << it.hunger << " " << it.thirst << " " << it.running);
        const auto eater = Create("player");
        for (const char* need : {"hunger", "thirst"}) {
            eater->Stats().Get<ConsumableResource>(need).SetIsRunning(it.running);
        }
        eater->Stats()["hunger"].SetAmount(it.hunger);
        eater->Stats()["thirst"].SetAmount(it.thirst);
        ConsumableSystem system(2);
        system.Add(*eater);
        for (int i = 0; i < 9; ++i) system.Update(0.25);  // a pass comes after its second
        EXPECT_EQ(eater->Stats()["health"].Amount(), it.health);
    }
}

// One health is less than the damage of 2, so the first pass kills. The four updates hold two more
// passes, which must not drop the loot again.
TEST_F(CharacterSystemsTest, StarvationDropsLootAtOnce) {
    ConsumableSystem system(2);
    system.Add(*character);
    character->Stats()["health"].SetAmount(1);
    character->Stats().Get<ConsumableResource>("hunger").SetIsRunning(true);
    character->Stats()["hunger"].SetAmount(100);
    int drops = 0;
    character->OnMakeDrop.Add(&player, [&](CharacterModel&) { ++drops; });
    for (int i = 0; i < 4; ++i) system.Update(1);
    EXPECT_TRUE(character->IsDead());
    EXPECT_EQ(drops, 1);
}

}  // namespace
}  // namespace game
