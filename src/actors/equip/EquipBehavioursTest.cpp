/*
 * Dresses a character by putting boots into the feet cell and checks what the configured equip
 * behaviour does to stats, states and inventories. Each test calls Describe before it makes the
 * boots, then moves stacks through `feet` and `bag` and compares text snapshots taken with State
 * or Content. The fixture's members form one character, so a change made through a stack shows up
 * in the shared stats, states and bag.
 */
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

/// A character with pockets and a cell for boots.
struct EquipBehavioursTest : ModelTest {
    EquipBehavioursTest() : ModelTest(TestDesign::Items) {
        // The body runs after all members are constructed, so these pointers refer to finished
        // objects.
        character.AddProperty("stats", &stats);
        character.AddProperty("states", &states);
        // Only the bag is registered on the character, which is why a worn backpack's cells show
        // up in `bag` and not in `feet`.
        character.AddProperty("inventories", &bag);
    }
    void Describe(std::string_view equipBehaviour) {
        design.Items.Build(
            Node(R"({"boots":{"type":"equip","equip_behaviour":)" + std::string(equipBehaviour) + "}}"));
    }
    // Lists the rounded stats first and then the ids of the active states. Each entry ends with a
    // space, so the expected strings do too.
    std::string State() const {
        std::string state;
        for (const auto& [id, stat] : stats)
            state += id + " " + std::to_string(std::lround(stat->Amount())) + " ";
        for (const auto& [id, it] : states.Values()) state += it->Activated() ? id + " " : "";
        return state;
    }
    // The boots must be in the feet cell. The cast to a reference throws std::bad_cast for a stack
    // of another kind.
    DurabilityInventoryStack& Boots() {
        return dynamic_cast<DurabilityInventoryStack&>(*feet.InventoryParts()[0]->Cells()[0]->Stack());
    }

    // Declaration order matters: the states and inventories take the character, and the states
    // also take their descriptions, so those have to be constructed first.
    Entity character{"default"};
    ResourceCollection stats{
        Node(R"({"armor":{"type":"static_resource"},"move_speed":{"type":"static_resource"}})"),
        Node(R"({"armor":{"amount":10},"move_speed":{"amount":5}})")};
    Descriptions<IStateDescription> stateDescriptions =
        Description::BuildTypedDictionaryDescription<IStateDescription>(
            Node(R"({"heavyload":{"type":"simple"},"auto":{"type":"simple"}})"));
    States states{character, stateDescriptions, {"heavyload", "auto"}, JsonNode::Make()};
    Inventories bag{&character, Node(R"({"0":{"id":"chest"}})")},
        feet{&character, Node(R"({"0":{"id":"feet"}})")};
};

TEST_F(EquipBehavioursTest, EquipmentBonusesLastUntilItBreaks) {
    Describe(R"({"type":"durability","stats":{"armor":5},"stats_modifiers":{"move_speed":2},
                 "activate_states":["heavyload"],"deactivate_states":["auto"]})");
    states.Activate("auto");
    feet.Add(*Stack("boots"));
    // Armor is 10 + 5 and move speed is 5 * 2.
    EXPECT_EQ(State(), "armor 15 move_speed 10 heavyload ");
    Boots().ChangeDurability(-49);
    EXPECT_EQ(State(), "armor 15 move_speed 10 heavyload ");
    // The bonus is still whole after 49 points of wear; the fiftieth breaks the boots.
    Boots().ChangeDurability(-1);
    // Both stats are back at their start, but "auto" is not switched on again.
    EXPECT_EQ(State(), "armor 10 move_speed 5 ");
    // Taking off boots that are already broken must not subtract the bonus a second time.
    feet.RemoveStack(0, 0);
    EXPECT_EQ(State(), "armor 10 move_speed 5 ");
}

TEST_F(EquipBehavioursTest, BackpackComesOffWhenItIsEmpty) {
    Describe(R"({"type":"composite","behaviours":[{"type":"backpack","inventory":"shop"},{}]})");
    feet.Add(*Stack("boots"));
    // Three pockets come first, then the two cells that the backpack adds as part 1.
    EXPECT_EQ(Content(bag), "-, -, -, -, -");
    bag.InventoryParts()[1]->Cells()[0]->Add(*Stack("wood"));
    EXPECT_FALSE(feet.CheckDragItemTo(0, 0, bag, 0, 0));
    // The move is refused even when the caller skips the check, so the wood stays in the fourth
    // cell.
    feet.DragItemTo(0, 0, bag, 0, 0, false);
    EXPECT_EQ(Content(feet) + "; " + Content(bag), "boots 1; -, -, -, wood 1, -");
    bag.RemoveStack(1, 0);
    // Part 1 belongs to the backpack itself, while part 0 is the pockets.
    EXPECT_FALSE(feet.CheckDragItemTo(0, 0, bag, 1, 0));  // into itself
    EXPECT_TRUE(feet.CheckDragItemTo(0, 0, bag, 0, 0));
    feet.DragItemTo(0, 0, bag, 0, 0, false);
    EXPECT_EQ(Content(bag), "boots 1, -, -");
}

TEST_F(EquipBehavioursTest, BackpackPaidAwaySpillsIntoPockets) {
    Describe(R"({"type":"backpack","inventory":"shop"})");
    feet.Add(*Stack("boots"));
    bag.InventoryParts()[1]->Cells()[1]->Add(*Stack("wood", 7));
    // Paying takes the boots without a drag, so a full backpack cannot refuse; its wood moves to
    // the first pocket.
    feet.RemoveStackAmount("boots", 1);
    EXPECT_EQ(Content(bag), "wood 7, -, -");
}

TEST_F(EquipBehavioursTest, EquippingAwardsTheEffectReward) {
    Describe(R"({"type":"effect","effect_reward":{"type":"stat","resource":"armor",
                 "amount":{"type":"single","amount":3}}})");
    feet.Add(*Stack("boots"));
    feet.RemoveStack(0, 0);
    // The reward of 3 stays after the boots come off.
    EXPECT_EQ(State(), "armor 13 move_speed 5 ");
}

TEST_F(EquipBehavioursTest, ArmorThatBreaksLosesItsBonusOnce) {
    design.GetNode("inventory_stacks")->Find("boots")->AsNode()->Set("brokeable", true);
    Describe(R"({"type":"durability","stats":{"armor":5}})");
    feet.Add(*Stack("boots"));
    Boots().ChangeDurability(-50);
    // The break already took the 5 off; a second subtraction here would leave armor at 5.
    feet.RemoveStack(Boots());
    EXPECT_EQ(State(), "armor 10 move_speed 5 ");
}

}  // namespace
}  // namespace game
