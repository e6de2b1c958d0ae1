/*
 * Tests containers by comparing their contents as text, such as "wood 15, -, stone 3", where "-"
 * is an empty cell. Fill sets up the fixture's chest of three cells, a, b and c, and Record
 * appends its events to `raised`, so that tests can compare their exact order. Further tests cover
 * merging and swapping, cells that restrict what they take, saving and loading, and handlers that
 * change or release the container in the middle of an operation.
 */
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct InventoriesTest : ModelTest {
    InventoriesTest() : ModelTest(TestDesign::Items) { Fill("wood 15", "-", "stone 3"); }

    /// Replaces the chest's contents.
    template <class... Texts>
    void Fill(Texts... texts) {
        chest->ClearCells();
        // The fold over the comma runs from left to right, so the texts land in cells 0, 1, 2.
        // Fewer texts leave the remaining cells empty; more than the chest has cells would index
        // past the end.
        size_t cell = 0;
        (Put(*chest->InventoryParts()[0]->Cells()[cell++], texts), ...);
    }
    // A text without a space, such as "-", leaves the cell as it is, so the cell must have been
    // cleared before.
    static void Put(IInventoryCell& cell, std::string_view text) {
        const size_t space = text.find(' ');
        if (space != text.npos) {
            // The number part keeps its leading space, which stoi skips: "wood 15" gives "wood"
            // and 15.
            cell.Add(*Stack(std::string(text.substr(0, space)), std::stoi(std::string(text.substr(space)))));
        }
    }

    /// Records every event of the chest, its cells and its current stacks.
    void Record() {
        chest->InventoryChange.Add(&player, [this](Inventories&) { raised += "change\n"; });
        chest->InventoryChanged.Add(&player, [this](Inventories&) { raised += "changed\n"; });
        for (const auto& cell : chest->InventoryParts()[0]->Cells()) {
            cell->StackAdded.Add(&player, [this](IInventoryCell& it, IInventoryStack& stack) {
                raised += it.Id() + " gets " + stack.Id() + " " + std::to_string(stack.GetAmount()) + "\n";
            });
            cell->StackRemoved.Add(&player, [this](IInventoryCell& it, IInventoryStack& stack) {
                raised += it.Id() + " loses " + stack.Id() + "\n";
            });
            cell->Changed.Add(&player, [this](IInventoryCell& it) { raised += it.Id() + " changed\n"; });
            // Amounts are followed only for stacks present now, so call Record after Fill. A stack
            // added later reports its arrival but not its later amounts.
            if (cell->IsEmpty()) continue;
            cell->Stack()->AmountChanged.Add(&player, [this](IInventoryStack& stack, int old, int now) {
                raised += stack.Id() + " " + std::to_string(old) + " to " + std::to_string(now) + "\n";
            });
        }
    }

    // Built after the ModelTest base and before the constructor body, which already fills it.
    Owned<Inventories> chest = Container("chest");
    std::string raised;
};

TEST_F(InventoriesTest, AddRaisesEventsInOrder) {
    Record();
    const auto wood = Stack("wood", 10);
    EXPECT_TRUE(chest->Add(*wood));
    EXPECT_EQ(Content(*chest), "wood 20, wood 5, stone 3");
    // Of the 10 units, 5 top up the first stack. The other 5 are copied into cell b, so the
    // caller's stack still shows them.
    EXPECT_EQ(wood->GetAmount(), 5);
    // The first and last lines come from Add itself; the "changed" lines between them are
    // forwarded from the part, one for the merge and one for the new stack.
    EXPECT_EQ(raised,
              "change\n"
              "wood 15 to 20\n"
              "changed\n"
              "a changed\n"
              "b gets wood 5\n"
              "changed\n"
              "b changed\n"
              "changed\n");
}

TEST_F(InventoriesTest, SplitRaisesEventsInOrder) {
    Record();
    EXPECT_TRUE(chest->CheckSplit(0, 0));
    chest->Split(0, 0);
    EXPECT_EQ(Content(*chest), "wood 8, wood 7, stone 3");
    // The clone's own drop from 15 to 7 leaves no line; it first appears when cell b gets it.
    EXPECT_EQ(raised,
              "change\n"
              "wood 15 to 8\n"
              "changed\n"
              "a changed\n"
              "b gets wood 7\n"
              "changed\n"
              "b changed\n"
              "changed\n");
}

TEST_F(InventoriesTest, SwapRaisesEventsInOrder) {
    Record();
    EXPECT_TRUE(chest->CheckDragItemTo(0, 0, *chest, 0, 2));
    chest->DragItemTo(0, 0, *chest, 0, 2, false);
    EXPECT_EQ(Content(*chest), "stone 3, -, wood 15");
    // Both cells lose their stacks before either gets one, and the stack coming back to a is added
    // first.
    EXPECT_EQ(raised,
              "change\n"
              "a loses wood\n"
              "changed\n"
              "a changed\n"
              "c loses stone\n"
              "changed\n"
              "c changed\n"
              "a gets stone 3\n"
              "changed\n"
              "a changed\n"
              "c gets wood 15\n"
              "changed\n"
              "c changed\n"
              "changed\n");
}

TEST_F(InventoriesTest, FullContainerKeepsWhatFitsAndLeavesTheRest) {
    Fill("wood 15", "axe 1", "stone 3");
    const auto wood = Stack("wood", 10);
    // Only the wood stack has room, 20 - 15 = 5. That is too little for CheckMerge, which wants
    // all 10 to fit, but Add still merges the 5 before it reports failure.
    EXPECT_EQ(chest->StackAmountFreeSpace(*wood), 5);
    EXPECT_FALSE(chest->CheckMerge(*wood));
    EXPECT_FALSE(chest->Add(*wood));
    EXPECT_EQ(Content(*chest), "wood 20, axe 1, stone 3");
    EXPECT_EQ(wood->GetAmount(), 5);
}

TEST_F(InventoriesTest, RemoveStackAmountGoesInCellOrder) {
    const struct {
        int amount;
        const char* left;
    } cases[] = {{0, "wood 20, axe 1, wood 15"},
                 {20, "-, axe 1, wood 15"},
                 {30, "-, axe 1, wood 5"},
                 {99, "-, axe 1, -"}};
    for (const auto& [amount, left] : cases) {
        Fill("wood 20", "axe 1", "wood 15");
        // The chest holds 20 + 15 = 35 wood, so only the case of 99 fails the check; the removal
        // then takes all there is.
        EXPECT_EQ(chest->CheckStackAmount("wood", amount), amount <= 35);
        chest->RemoveStackAmount("wood", amount);
        EXPECT_EQ(Content(*chest), left) << amount;
    }
}

TEST_F(InventoriesTest, DraggingMergesOrSwaps) {
    // Rows two and three differ only in `create`: 2 of the 5 units fit, and the other 3 either
    // stay in the source or move to the next cell of the other chest.
    const struct {
        const char *from, *to;
        bool create;
        const char *fromAfter, *toAfter;
    } cases[] = {
        {"wood 5", "-", false, "-, -, -", "wood 5, -, -"},
        {"wood 5", "wood 18", false, "wood 3, -, -", "wood 20, -, -"},
        {"wood 5", "wood 18", true, "-, -, -", "wood 20, wood 3, -"},
        {"wood 2", "wood 18", false, "-, -, -", "wood 20, -, -"},
        {"axe 1", "axe 1", false, "axe 1, -, -", "axe 1, -, -"},
        {"wood 5", "stone 3", false, "stone 3, -, -", "wood 5, -, -"},
    };
    const auto other = Container("chest");
    for (const auto& it : cases) {
        Fill(it.from);
        other->ClearCells();
        Put(*other->InventoryParts()[0]->Cells()[0], it.to);
        EXPECT_TRUE(chest->CheckDragItemTo(0, 0, *other, 0, 0));
        chest->DragItemTo(0, 0, *other, 0, 0, it.create);
        EXPECT_EQ(Content(*chest), it.fromAfter) << it.from << " to " << it.to;
        EXPECT_EQ(Content(*other), it.toAfter) << it.from << " to " << it.to;
    }
    // Dragging a stack onto its own cell must neither lose nor double it.
    Fill("wood 5");
    chest->DragItemTo(0, 0, *chest, 0, 0, true);
    EXPECT_EQ(Content(*chest), "wood 5, -, -");
}

TEST_F(InventoriesTest, CellsRestrictDragging) {
    const auto belt = Container("belt");
    const auto shop = Container("shop");
    Fill("axe 1", "stone 3", "wood 5");
    // The belt's first cell takes the axe but not the stone, and its second takes the stone but
    // not the wood.
    EXPECT_TRUE(chest->CheckDragItemTo(0, 0, *belt, 0, 0));
    EXPECT_FALSE(chest->CheckDragItemTo(0, 1, *belt, 0, 0));
    EXPECT_TRUE(chest->CheckDragItemTo(0, 1, *belt, 0, 1));
    EXPECT_FALSE(chest->CheckDragItemTo(0, 2, *belt, 0, 1));
    EXPECT_FALSE(chest->CheckDragItemTo(0, 2, *shop, 0, 0));  // cannot be written
    EXPECT_TRUE(chest->CheckDragItemTo(0, 2, *shop, 0, 1));
    Put(*shop->InventoryParts()[0]->Cells()[1], "stone 3");
    EXPECT_FALSE(chest->CheckDragItemTo(0, 2, *shop, 0, 1));  // the stone could not be taken out in exchange
    // Stone onto stone merges, so nothing has to come out of the shop's cell, unlike the wood
    // above.
    EXPECT_TRUE(chest->CheckDragItemTo(0, 1, *shop, 0, 1));
    EXPECT_TRUE(belt->Add(*Stack("axe")));
    // The second cell is still empty but refuses an axe.
    EXPECT_FALSE(belt->Add(*Stack("axe")));
    EXPECT_EQ(belt->FreeCellsCount(*Stack("stone")), 1);
}

TEST_F(InventoriesTest, SaveNodeIsAlwaysPresent) {
    // Taken before the changes and written after them, so it must follow the container without
    // another call to Serialize.
    const NodePtr save = chest->Serialize();
    chest->AddInventory(Inventory::Build(nullptr, "belt", 1));
    // The first axe takes the empty cell b. The chest is then full, so the second goes to the
    // belt.
    chest->Add(*Stack("axe"));
    chest->Add(*Stack("axe"));
    chest->RemoveStack(0, 2);
    chest->InventoryParts()[0]->Cells()[0]->Stack()->ChangeAmount(-1);
    EXPECT_EQ(
        WriteJson(save),
        R"({"0":{"id":"chest","inventory":{"cells":{"a":{"stack_id":"wood","stack":{"amount":14}},)"
        R"("b":{"stack_id":"axe","stack":{"durability":100}},"c":{"stack_id":""}}}},)"
        R"("1":{"id":"belt","inventory":{"cells":{"0":{"stack_id":"axe","stack":{"durability":100}},"1":{}}}}})");
    const Inventories loaded(nullptr, save);
    EXPECT_EQ(Content(loaded), "wood 14, axe 1, -, axe 1, -");
}

TEST_F(InventoriesTest, SaveKeysAreNeverReused) {
    const NodePtr save = ParseJson(R"({"3":{"id":"belt"},"7":{"id":"chest"}})").AsNode();
    Inventories bag(nullptr, save);
    // The saved keys "3" and "7" were renumbered to "0" and "1" on loading. This drops "0", and
    // the added part gets "2", although "0" is free.
    bag.RemoveInventory(0);
    bag.AddInventory(Inventory::Build(nullptr, "shop", 1));
    EXPECT_EQ(bag.InventoryParts()[0]->Id(), "chest");
    EXPECT_TRUE(bag.Serialize()->Contains("1"));
    EXPECT_TRUE(bag.Serialize()->Contains("2"));
    EXPECT_EQ(bag.Serialize()->Size(), 2);
}

TEST_F(InventoriesTest, PartIsRemovableWhenTheOthersHaveRoom) {
    Fill("wood 5", "axe 1", "stone 3");
    chest->AddInventory(Inventory::Build(nullptr, "belt", 1));
    // Without the belt's 2 cells, 3 of the 5 remain, just enough for three stacks. The axe added
    // next lands in the belt as the fourth, and 3 cells are too few.
    EXPECT_TRUE(chest->CheckRemoveInventory(1));
    chest->Add(*Stack("axe"));
    EXPECT_FALSE(chest->CheckRemoveInventory(1));
}

TEST_F(InventoriesTest, UnknownSavedIdThrowsWithItsPath) {
    const auto load = [](const char* text) { Inventories(nullptr, ParseJson(text).AsNode()); };
    EXPECT_THROW(load(R"({"0":{"id":"cellar"}})"), JsonError);
    try {
        load(R"({"0":{"id":"chest","inventory":{"cells":{"b":{"stack_id":"gold"}}}}})");
        // Reached only when loading throws nothing, which would otherwise pass unnoticed.
        FAIL();
    } catch (const JsonError& error) {
        // Looks for a part of the message, so the path may have more in front of it.
        EXPECT_NE(std::string(error.what()).find("chest: cell b: inventory_stacks: "), std::string::npos)
            << error.what();
        EXPECT_NE(std::string(error.what()).find("gold"), std::string::npos) << error.what();
    }
}

TEST_F(InventoriesTest, ChangeHandlerMayConsumeTheStack) {
    // Runs before each operation does its work and empties the very cell that is about to be
    // dragged or split. Both calls must then leave the stone alone and do nothing else.
    chest->InventoryChange.Add(&player,
                               [this](Inventories&) { chest->InventoryParts()[0]->Cells()[0]->Remove(); });
    chest->DragItemTo(0, 0, *chest, 0, 1, false);
    chest->Split(0, 0);
    EXPECT_EQ(Content(*chest), "-, -, stone 3");
}

TEST_F(InventoriesTest, DropDoesNotSwapWithFreshWorkbenchOutput) {
    const auto belt = Container("belt");
    belt->Add(*Stack("axe"));
    chest->ClearCells();
    // Subscribed after the chest was cleared, so the target is empty when the drag begins and
    // filled by the time the stacks would move. The axe must stay in the belt, not be exchanged
    // for the wood.
    chest->InventoryChange.Add(
        &player, [this](Inventories&) { chest->InventoryParts()[0]->Cells()[0]->Add(*Stack("wood", 2)); });
    belt->DragItemTo(0, 0, *chest, 0, 0, true);
    EXPECT_EQ(Content(*belt), "axe 1, -");
    EXPECT_EQ(Content(*chest), "wood 2, -, -");
}

TEST_F(InventoriesTest, ContainerMayBeReleasedInsideItsOwnEvent) {
    // The handler runs while Add is still at work, and Add goes on to raise more events. The
    // released container must therefore stay usable until FreeReleased.
    chest->InventoryChanged.Add(&player, [this](Inventories&) { chest = nullptr; });
    EXPECT_TRUE(chest->Add(*Stack("wood", 10)));
    FreeReleased();
}

}  // namespace
}  // namespace game
