/*
 * Checks the finders against a character who has a worn axe with 40 durability equipped and a new
 * one with 100 in the bag. Each test gets its own fixture, builds finders from JSON as design data
 * would, and then reads durability from the two inventories to see which stack was used.
 */
#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "actors/tools/ToolFinder.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"
#include "rules/IPrice.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

/// A character with a worn axe in hand and a new one in the bag.
struct ToolFinderTest : ModelTest {
    ToolFinderTest() : ModelTest(TestDesign::Characters) { character->Inventories().Add(*Stack("axe")); }

    // Gives -1 when there is no such stack, which tells a removed axe from one that is merely worn
    // down.
    static int Durability(const Inventories& inventories) {
        const auto axes = inventories.GetStacks<DurabilityInventoryStack>("hatchet");
        return axes.empty() ? -1 : axes[0]->Durability();
    }

    Owned<CharacterModel> character = Create("player");
    std::unique_ptr<IToolFinder> finder = Build<IToolFinder>(R"({"type":"tag","tag":"hatchet"})");
};

TEST_F(ToolFinderTest, EquippedToolIsUsedFirstAndRemovedWhenBroken) {
    const auto tool = finder->GetTool(*character);
    EXPECT_EQ(tool->Description().Id(), "axe");
    // Each use costs 3, so two uses take the axe from 40 to 34.
    tool->Use(*character, 2);
    EXPECT_EQ(Durability(character->Equip()), 34);
    // 99 uses would cost 297, far more than the 34 left, so the axe breaks.
    tool->Use(*character, 99);
    EXPECT_TRUE(tool->IsBroken());
    // Using the broken tool again must not fall through to the axe in the bag, which stays at 100.
    tool->Use(*character, 1);
    EXPECT_EQ(Durability(character->Equip()), -1);
    EXPECT_EQ(Durability(character->Inventories()), 100);
}

TEST_F(ToolFinderTest, BrokenToolDoesNotHideAWorkingOne) {
    character->Equip().GetStacks<DurabilityInventoryStack>("hatchet")[0]->ChangeDurability(-100);
    // The player pays the price, so the character has to be attached to the player before Pay.
    player.AddProperty("character", character.get());
    Build<IPrice>(R"({"type":"gathering_tool_durability","tool_tag":"hatchet"})")->Pay(&player);
    EXPECT_EQ(Durability(character->Inventories()), 97);
    // The price has already taken 3 from the bag's axe, and this use takes 3 more: 100, 97, 94.
    finder->GetTool(*character)->Use(*character, 1);
    EXPECT_EQ(Durability(character->Inventories()), 94);
    // Only the broken axe remains equipped after this, so the finder must report no tool at all.
    character->Inventories().ClearCells();
    EXPECT_FALSE(finder->CheckTool(*character));
    EXPECT_EQ(finder->GetTool(*character), nullptr);
}

TEST_F(ToolFinderTest, DefaultToolIsAlwaysAvailable) {
    const auto hands = Build<IToolFinder>(R"({"type":"default"})")->GetTool(*character);
    EXPECT_EQ(hands->Description().Id(), "hands");
    hands->Use(*character, 99);
    EXPECT_FALSE(hands->IsBroken());
    EXPECT_EQ(Durability(character->Equip()), 40);
}

TEST_F(ToolFinderTest, MovedToolIsNotBroken) {
    const auto tool = finder->GetTool(*character);
    // The tool was made before the move, so this checks that leaving the equipment does not count
    // as breaking.
    character->Equip().DragItemTo(0, 0, character->Inventories(), 0, 2, false);
    EXPECT_FALSE(tool->IsBroken());
}

}  // namespace
}  // namespace game
