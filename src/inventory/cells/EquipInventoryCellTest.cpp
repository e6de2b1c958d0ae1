/*
 * Tests when an equipment cell calls its item's behaviour, and in what order with the cell's own
 * events. The logging behaviour and the event handlers write to one shared string, so its text
 * shows the sequence. The last test uses a cell without a character, which makes the behaviour
 * throw, to see that the items survive.
 */
#include "inventory/IEquipBehaviour.h"
#include "inventory/Inventories.h"
#include "inventory/RegisterInventory.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

// Outlives a single test, so the fixture clears it.
std::string raised;

class LoggingBehaviour : public IEquipBehaviour {
 public:
    explicit LoggingBehaviour(const NodePtr&) {}
    bool CheckRemove(IEntity*, const IInventoryStack&, const IInventoryCell* other) const override {
        // Refuses a removal without a target cell, which lets a test see that `other` is passed
        // on.
        return other != nullptr;
    }
    void Weared(IEntity* character, IInventoryStack&) const override { Tell(character, "put on"); }
    void Removed(IEntity* character, IInventoryStack&) const override { Tell(character, "taken off"); }
    void Changed(IEntity* character, IInventoryStack&) const override { Tell(character, "worn down"); }

 private:
    static void Tell(IEntity* character, const std::string& what) {
        if (!character) throw std::invalid_argument("nobody wears it");
        raised += character->Id() + ": " + what + "\n";
    }
};

struct EquipInventoryCellTest : ModelTest {
    EquipInventoryCellTest() : ModelTest(TestDesign::Items) {
        FactoryManager::Init([](FactoryBuilder& factory) {
            RegisterInventory(factory);
            // The "boots" below name no behaviour of their own and get the one registered as
            // "null".
            factory.AddVariant<IEquipBehaviour, LoggingBehaviour>("null");
        });
        design.Items.Build(Node(R"({"boots":{"type":"equip"}})"));
        raised.clear();
    }
    void Wear(IEntity* character, std::string_view save = "{}") {
        // The save is read here, before the handlers below are added, so during loading only the
        // behaviour could write to `raised`.
        feet = Inventory::Build(character, "feet", 0, Node(save));
        cell = feet->Cells()[0].get();
        cell->StackAdded.Add(&player, [](IInventoryCell&, IInventoryStack&) { raised += "added\n"; });
        cell->StackRemoved.Add(&player, [](IInventoryCell&, IInventoryStack&) { raised += "removed\n"; });
        cell->Changed.Add(&player, [](IInventoryCell&) { raised += "changed\n"; });
    }

    Owned<Inventory> feet;
    // Points into `feet`, so it is good only until the next Wear.
    IInventoryCell* cell = nullptr;
};

TEST_F(EquipInventoryCellTest, EquippingCallsTheBehaviour) {
    Wear(&player);
    EXPECT_FALSE(cell->Check(*Stack("axe")));
    cell->Add(*Stack("boots"));
    dynamic_cast<DurabilityInventoryStack&>(*cell->Stack()).ChangeDurability(-1);
    EXPECT_FALSE(cell->CheckRemove(nullptr));
    EXPECT_TRUE(cell->CheckRemove(cell));
    cell->Remove();
    // On putting on, the cell raises its events before the behaviour is told. On taking off, the
    // behaviour comes first, while the stack still lies in the cell. The CheckRemove calls write
    // nothing.
    EXPECT_EQ(raised,
              "added\nchanged\nplayer: put on\n"
              "changed\nplayer: worn down\n"
              "player: taken off\nremoved\nchanged\n");
}

TEST_F(EquipInventoryCellTest, LoadingDoesNotEquipAgain) {
    Wear(&player, R"({"cells":{"0":{"stack_id":"boots","stack":{"durability":7}}}})");
    EXPECT_EQ(dynamic_cast<DurabilityInventoryStack&>(*cell->Stack()).Durability(), 7);
    EXPECT_EQ(raised, "");
}

TEST_F(EquipInventoryCellTest, FaultyItemIsNotLostBetweenTwoCells) {
    Inventories feetOfNobody(nullptr, Node(R"({"0":{"id":"feet"},"1":{"id":"chest"}})"));
    // One error for each hook that throws: the first boots are put on, the swap takes them off and
    // puts the other pair on, and RemoveStack takes that pair off. The second Add goes to the
    // chest and calls no hook.
    for (int i = 0; i < 4; ++i) test::ExpectError("nobody wears it");
    feetOfNobody.Add(*Stack("boots"));
    feetOfNobody.Add(*Stack("boots"));
    feetOfNobody.DragItemTo(1, 0, feetOfNobody, 0, 0, false);
    feetOfNobody.RemoveStack(0, 0);
    EXPECT_EQ(Content(feetOfNobody), "-, boots 1, -, -");
}

}  // namespace
}  // namespace game
