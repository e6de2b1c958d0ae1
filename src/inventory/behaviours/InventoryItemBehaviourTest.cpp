/*
 * Tests what using an item does to stacks, stats and containers, and whether CheckUse predicts it.
 * A test first Puts a "thing" with its own "use_behaviour" into the chest, then uses it through
 * the first cell. The counter of opened boxes belongs to the player, while the stats and the bag
 * belong to a separate character, so mixing up the two entities would show.
 */
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct InventoryItemBehaviourTest : ModelTest {
    InventoryItemBehaviourTest() : ModelTest(TestDesign::Items) {
        // The behaviours find these by property name: the counter through the player, the stats
        // and the bag through the character.
        player.AddProperty("resources", &resources);
        character.AddProperty("stats", &stats);
        character.AddProperty("inventories", bag.get());
    }
    /// An item of this design in the first cell of the chest.
    void Put(std::string_view text, int amount = 1) {
        // Replaces the entry "thing" of an earlier call. It must be set before Stack builds from
        // it.
        design.GetNode("inventory_stacks")->Set("thing", ParseJson(text));
        chest->Add(*Stack("thing", amount));
    }
    const IInventoryItemBehaviour& Behaviour() const {
        // Needs a stack in the first cell, so Put has to come first and into an empty chest.
        return chest->InventoryParts()[0]->Cells()[0]->Stack()->UseBehaviour();
    }
    void Use() { Behaviour().Use(player, character, *chest); }
    bool CheckUse() const { return Behaviour().CheckUse(player, character, *chest); }
    void FillWithSacks() {
        // A sack is "single" and takes a cell to itself. Add returns false once no cell is free,
        // which ends the loop; stacks of other items keep the space they have left.
        for (Inventories* container : {chest.get(), bag.get()}) {
            while (container->Add(*Stack("sack"))) continue;
        }
    }

    ResourceCollection resources{Node(R"({"opened":{"type":"static_resource"}})"), JsonNode::Make()};
    ResourceCollection stats{
        Node(
            R"({"health":{"type":"limited_resource","max_amount":100},"hunger":{"type":"static_resource"}})"),
        Node(R"({"health":{"amount":50},"hunger":{"amount":40}})")};
    Entity character{"default"};
    Owned<Inventories> chest = Container("chest"), bag = Container("chest");
};

TEST_F(InventoryItemBehaviourTest, EatingTakesOneUnitAndFeeds) {
    Put(R"({"type":"limited","max_amount":5,"use_behaviour":{"type":"composite","behaviours":[
              {"type":"food","health":10,"hunger":30},{"type":"consume"}]}})",
        2);
    Use();
    EXPECT_EQ(Content(*chest), "thing 1, -, -");
    // Health 50 + 10 = 60, and hunger 40 - 30 = 10.
    EXPECT_EQ(stats["health"].Amount(), 60);
    EXPECT_EQ(stats["hunger"].Amount(), 10);
    // The second of two units: the cell is emptied along with the stack.
    Use();
    EXPECT_EQ(Content(*chest), "-, -, -");
}

TEST_F(InventoryItemBehaviourTest, OnlyAPureRemedyIsWastedOnTheHealthy) {
    for (const auto& [effect, isWasted] : {std::pair(R"("health":30)", true),
                                           {R"("health":30,"hunger":5)", false},
                                           {R"("health":30,"thirst":5)", false},
                                           {R"("hunger":5)", false}}) {
        SCOPED_TRACE(effect);
        Put(R"({"type":"single","use_behaviour":{"type":"composite","behaviours":[{"type":"food",)" +
            std::string(effect) + R"(},{"type":"consume"}]}})");
        // Half a point below the maximum is enough for a remedy to be of use.
        stats["health"].SetAmount(99.5);
        EXPECT_FALSE(Behaviour().IsWasted(character));
        stats["health"].SetAmount(100);
        EXPECT_EQ(Behaviour().IsWasted(character), isWasted);
        // Frees the first cell for the next round, since Behaviour looks only there.
        chest->RemoveStackAmount("thing", 1);
    }
}

TEST_F(InventoryItemBehaviourTest, NewItemGoesToTheFirstFreeInventory) {
    Put(R"({"type":"single","use_behaviour":{"type":"composite","behaviours":[
              {"type":"new_item","item":"stone","data":{"amount":10}}]}})");
    // Nothing consumes the "thing", so it can be used seven times. Two stacks of 10 fill the
    // chest, three fill the bag, and the last two are lost.
    for (int i = 0; i < 7; ++i) Use();
    EXPECT_EQ(Content(*chest), "thing 1, stone 10, stone 10");
    EXPECT_EQ(Content(*bag), "stone 10, stone 10, stone 10");
}

TEST_F(InventoryItemBehaviourTest, OpenedCounterSeedsTheNextBox) {
    Put(R"({"type":"single","use_behaviour":{"type":"probability_reward","random":"opened","items":[
              {"item":"stone","data":{"amount":1},"weight":1},
              {"item":"wood","data":{"amount":1},"weight":3}]}})");
    // The counter starts at 0, which draws stone, and 1 draws wood. The seed fixes this order, so
    // the test can name the items.
    Use();
    EXPECT_EQ(Content(*chest), "thing 1, stone 1, -");
    Use();
    EXPECT_EQ(Content(*chest), "thing 1, stone 1, wood 1");
    EXPECT_EQ(resources["opened"].Amount(), 2);
}

TEST_F(InventoryItemBehaviourTest, CheckUseNeedsRoomForAllThatComesOut) {
    Put(R"({"type":"limited","max_amount":5,"use_behaviour":{"type":"composite","behaviours":[
              {"type":"consume"},{"type":"new_item","item":"stone","data":{"amount":3}}]}})",
        3);
    // Stone stacks hold 10, so the chest has space for 2 more and the bag for 1: exactly the 3
    // stones that come out.
    chest->Add(*Stack("stone", 8));
    bag->Add(*Stack("stone", 9));
    FillWithSacks();
    EXPECT_TRUE(CheckUse()) << "two fit the chest, one the bag";
    Use();
    // Both stone stacks are full now, and two units of "thing" remain, so consuming one does not
    // free the cell.
    EXPECT_FALSE(CheckUse());
    chest->RemoveStackAmount("thing", 1);
    EXPECT_TRUE(CheckUse()) << "the last unit frees its cell";
}

TEST_F(InventoryItemBehaviourTest, CheckUseTestsTheNextDrawWithoutAdvancingIt) {
    Put(R"({"type":"single","use_behaviour":{"type":"probability_reward","random":"opened","items":[
              {"item":"stone","data":{"amount":1},"weight":1},
              {"item":"wood","data":{"amount":1},"weight":3}]}})");
    // One stone leaves the bag space for more stone, while the sacks leave no cell for wood.
    bag->Add(*Stack("stone"));
    FillWithSacks();
    EXPECT_TRUE(CheckUse());
    Use();
    EXPECT_FALSE(CheckUse()) << "wood comes next";
    // One use and two checks: only the use has counted.
    EXPECT_EQ(resources["opened"].Amount(), 1);
}

TEST_F(InventoryItemBehaviourTest, EmptyBoxIsCountedToo) {
    // Without "items" nothing is drawn or given, but the counter still moves.
    Put(R"({"type":"single","use_behaviour":{"type":"probability_reward","random":"opened"}})");
    Use();
    EXPECT_EQ(resources["opened"].Amount(), 1);
}

}  // namespace
}  // namespace game
