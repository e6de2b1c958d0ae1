/*
 * Checks how items find their weapon and tool. The fixture defines an axe as weapon, tool and item
 * under the same id, and the tests read it back through the item or build items with wrong ids.
 */
#include "actors/weapons/WeaponDescription.h"
#include "inventory/Inventories.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

/// An axe to cut trees with.
struct ItemDescriptionTest : ModelTest {
    ItemDescriptionTest() : ModelTest(TestDesign::Items) {
        // Weapons and tools are built before the items, which look them up in their constructors.
        design.Weapons.Build(Node(R"({"axe":{"damage":12,"attack_range":2,
            "custom_attack_range_offset":{"deer":-0.5},
            "attack_action":{"type":"simple"},
            "critical_character_requirement":{"type":"false"},"critical_target_requirement":{"type":"true"},
            "critical_modifier":{"type":"single","amount":2},"default_modifier":{"type":"single","amount":1}}})"));
        design.Tools.Build(Node(R"({"axe":{"durability_price":3,"speed_modifier":1}})"));
        design.Items.Build(Node(R"({"axe":{"type":"gathering","tool":"axe","weapon":"axe"}})"));
    }
};

TEST_F(ItemDescriptionTest, ToolIsAWeaponToo) {
    const auto& axe = design.Items().Get<GatheringItemDescription>("axe");
    EXPECT_EQ(axe.ToolDescription().ToolDamage(), 1);
    ASSERT_TRUE(axe.WeaponDescription());
    EXPECT_EQ(axe.WeaponDescription()->GetAttackRange("wolf"), 2);
    // The range of 2 plus the deer's offset of -0.5 gives 1.5; the wolf has no offset and keeps 2.
    EXPECT_EQ(axe.WeaponDescription()->GetAttackRange("deer"), 1.5);
}

TEST_F(ItemDescriptionTest, ItemWithoutItsWeaponLoadsAndIsReported) {
    // Announced before the build, as the error is logged while the item is constructed.
    test::ExpectError("weapon_description: References.Instance = False descrNode = False");
    design.Items.Build(Node(R"({"club":{"type":"weapon","weapon":"clib"}})"));
    EXPECT_EQ(design.Items().Get<WeaponItemDescription>("club").WeaponDescription(), nullptr);
    // Only the tool id is wrong here, so the throw comes from the tool and not from the weapon.
    EXPECT_ANY_THROW(design.Items.Build(Node(R"({"axe":{"type":"gathering","tool":"aks","weapon":"axe"}})")));
}

}  // namespace
}  // namespace game
