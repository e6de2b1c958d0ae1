#include "actors/RegisterActors.h"
#include "actors/weapons/WeaponDescription.h"
#include "inventory/InventoryTest.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"
#include "inventory/tools/ToolFinder.h"
#include "rules/IPrice.h"
#include "tests/support/ExpectedLog.h"

namespace game {
namespace {

/// An axe to cut trees with, one on the belt of a character and one in his bag.
struct ItemDescriptionTest : InventoryTest {
    ItemDescriptionTest() {
        FactoryManager::Init([](FactoryBuilder& factory) {
            RegisterRules(factory);
            RegisterInventory(factory);
            RegisterActors(factory);
        });
        RegisterActors(design);
        design.Weapons.Build(Node(R"({"axe":{"damage":12,"attack_range":2,
            "custom_attack_range_offset":{"deer":-0.5},
            "attack_action":{"type":"simple"},
            "critical_character_requirement":{"type":"false"},"critical_target_requirement":{"type":"true"},
            "critical_modifier":{"type":"single","amount":2},"default_modifier":{"type":"single","amount":1}}})"));
        design.Tools.Build(Node(R"({"axe":{"durability_price":3,"speed_modifier":1}})"));
        design.Items.Build(Node(R"({"axe":{"type":"gathering","tool":"axe","weapon":"axe"}})"));
        character.AddProperty("inventories", bag.get());
        character.AddProperty("equip", belt.get());
        bag->Add(*Stack("axe"));
        belt->Add(*Stack("axe"));
    }
    static int Durability(const IInventories& inventories) {
        const auto axes = inventories.GetStacks<DurabilityInventoryStack>("hatchet");
        return axes.empty() ? -1 : axes[0]->Durability();
    }

    Entity character{"default"};
    Owned<Inventories> bag = Container("chest"), belt = Container("belt");
    std::unique_ptr<IToolFinder> finder = Build<IToolFinder>(R"({"type":"tag","tag":"hatchet"})");
};

TEST_F(ItemDescriptionTest, AToolIsAWeaponToo) {
    const auto& axe = design.Items().Get<GatheringItemDescription>("axe");
    EXPECT_EQ(axe.ToolDescription().ToolDamage(), 1);
    ASSERT_TRUE(axe.WeaponDescription());
    EXPECT_EQ(axe.WeaponDescription()->GetAttackRange("wolf"), 2);
    EXPECT_EQ(axe.WeaponDescription()->GetAttackRange("deer"), 1.5);
}

TEST_F(ItemDescriptionTest, AnItemWithoutItsWeaponLoadsAndIsReported) {
    test::ExpectError("weapon_description: References.Instance = False descrNode = False");
    design.Items.Build(Node(R"({"club":{"type":"weapon","weapon":"clib"}})"));
    EXPECT_EQ(design.Items().Get<WeaponItemDescription>("club").WeaponDescription(), nullptr);
    EXPECT_ANY_THROW(design.Items.Build(Node(R"({"axe":{"type":"gathering","tool":"aks","weapon":"axe"}})")));
}

TEST_F(ItemDescriptionTest, TheWornToolIsUsedFirstAndGoesWhenItIsBroken) {
    const auto tool = finder->GetTool(character);
    EXPECT_EQ(tool->Description().Id(), "axe");
    tool->Use(character, 2);
    EXPECT_EQ(Durability(*belt), 94);
    tool->Use(character, 99);
    EXPECT_TRUE(tool->IsBroken());
    tool->Use(character, 1);
    EXPECT_EQ(Durability(*belt), -1);
    EXPECT_EQ(Durability(*bag), 100);
}

TEST_F(ItemDescriptionTest, ABrokenToolDoesNotHideAWorkingOne) {
    belt->GetStacks<DurabilityInventoryStack>("hatchet")[0]->ChangeDurability(-100);
    Entity owner("player");
    owner.AddProperty("character", &character);
    Build<IPrice>(R"({"type":"gathering_tool_durability","tool_tag":"hatchet"})")->Pay(&owner);
    EXPECT_EQ(Durability(*bag), 97);
    finder->GetTool(character)->Use(character, 1);
    EXPECT_EQ(Durability(*bag), 94);
    bag->ClearCells();
    EXPECT_FALSE(finder->CheckTool(character));
    EXPECT_EQ(finder->GetTool(character), nullptr);
}

}  // namespace
}  // namespace game
