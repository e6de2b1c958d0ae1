#include "inventory/InventoryTest.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "rules/effects/Effects.h"
#include "rules/effects/TickEffect.h"
#include "world/systems/EffectSystem.h"
#include "world/systems/UseDurabilitySystem.h"

namespace game {
namespace {

struct EffectSystemTest : RuleTest {
    EffectSystemTest() {
        player.AddProperty("effects", &effects);
        system.Add(player);
    }
    /// Ends after a second.
    Owned<IEffect> Cure() {
        return FactoryManager::Factory().Build<IEffect>("tick", player, descriptions["cure"],
                                                        JsonNode::Make());
    }

    Descriptions<IEffectDescription> descriptions =
        Description::BuildTypedDictionaryDescription<IEffectDescription>(
            ParseJson(R"({"cure":{"type":"tick","time":1,"ticks":1,"ticks_inc":1,"reward":{"type":"empty"}},
                          "antidote":{"type":"tick","time":1,"reward":{"type":"empty"}}})")
                .AsNode());
    Effects effects{player, descriptions, JsonNode::Make()};
    EffectSystem system;
};

TEST_F(EffectSystemTest, EffectsThatAreOverLeaveInTheSameTick) {
    effects.Add(Cure());
    effects.Add(Cure());
    system.Update(0.9);
    EXPECT_EQ(effects.EffectsData().size(), 2);
    effects.Add(Cure());
    system.Update(0.1);
    EXPECT_EQ(effects.EffectsData().size(), 1);
}

TEST_F(EffectSystemTest, AnEffectMayTakeOffOneThatIsOver) {
    struct Antidote : TickEffect {
        using TickEffect::TickEffect;
        void Update(double) override {
            auto& effects = *Entity().Get<IEffects>("effects");
            if (effects.EffectsData().size() > 1) effects.Remove(*effects.EffectsData()[0]);
        }
    };
    effects.Add(Cure());
    effects.Add(MakeOwned<Antidote>(player, descriptions["antidote"], JsonNode::Make()));
    system.Update(1);
    EXPECT_EQ(effects.EffectsData().size(), 1);
}

TEST_F(InventoryTest, WornWeaponsWearOutEveryFourSeconds) {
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
    for (const auto& cell : cells) cell->Add(torch);

    UseDurabilitySystem system({"weapon"});
    system.Add(player);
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

}  // namespace
}  // namespace game
