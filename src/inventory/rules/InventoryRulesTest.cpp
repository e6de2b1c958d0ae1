/*
 * Runs item amounts, prices, requirements and rewards built from JSON against real containers and
 * compares the cells afterwards as text. The fixture hangs the bag and the belt on a character and
 * the character on a player, so a rule that is handed the player finds both containers from there.
 * Observer tests log events to a shared string and check its order. The expected numbers rest on
 * the test design, where a cell holds up to 20 wood or 10 stone and a sack takes a cell of its
 * own.
 */
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"
#include "rules/IPrice.h"
#include "rules/IPriceObserver.h"
#include "rules/IRequirement.h"
#include "rules/IRequirementObserver.h"
#include "rules/IReward.h"
#include "rules/rewards/RewardResult.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

/// A character with three bag cells and two belt cells, for a weapon and for stone.
struct InventoryRulesTest : ModelTest {
    // These property names are the ones the rules look up: "inventories" is the bag, "equip" the
    // belt. The entities get raw pointers, while the fixture keeps ownership of both containers.
    InventoryRulesTest() : ModelTest(TestDesign::Items) {
        character.AddProperty("inventories", bag.get());
        character.AddProperty("equip", belt.get());
        player.AddProperty("character", &character);
    }
    // Empties the bag, then puts each pair into the next cell, so two wood stacks stay apart
    // instead of merging. The list can hold three pairs at most, one for each bag cell.
    void Fill(std::initializer_list<std::pair<const char*, int>> stacks) {
        bag->ClearCells();
        size_t cell = 0;
        for (const auto& [id, amount] : stacks) {
            bag->InventoryParts()[0]->Cells()[cell++]->Add(*Stack(id, amount));
        }
    }
    // The test item has the id "axe" and is found here as "hatchet". With no such item, at(0)
    // throws.
    static DurabilityInventoryStack& Tool(const Inventories& inventories) {
        return *inventories.GetStacks<DurabilityInventoryStack>("hatchet").at(0);
    }
    /// Attaches an observer that logs + and - to `raised`.
    template <class Observer, class Rule>
    Owned<Observer> Watch(const Rule& rule) {
        // The listeners are added before Attach, so an event raised while attaching would be
        // logged too.
        auto observer = FactoryManager::Factory().Build<Observer>(rule.Type(), player, rule);
        observer->Completed.Add(&player, [this](Observer&) { raised += "+"; });
        observer->Incompleted.Add(&player, [this](Observer&) { raised += "-"; });
        observer->Attach();
        return observer;
    }

    Entity character{"default"};
    Owned<Inventories> bag = Container("chest"), belt = Container("belt");
    std::string raised;
};

// 5 wood at the listed weight 3 make 15, and 2 stone at the default weight 10 make 20, together
// 35.
TEST_F(InventoryRulesTest, ContainerWeightSumsItemWeights) {
    Fill({{"wood", 5}, {"stone", 2}});
    const auto weight = Build<IAmount>(
        R"({"type":"builder_container_weight","default_loot_weight":10,"loot_weight":{"wood":3}})");
    EXPECT_EQ(weight->Generate(&character), 35);
}

// The modifier turns 10 stone into 5.5, which is charged as 5. The 4 in the belt are too few, but
// with 3 in the bag there are 7. Payment empties the bag first and takes the other 2 from the
// belt, which keeps 2. A price without "stacks" is refused with an exception.
TEST_F(InventoryRulesTest, PriceIsPaidOutOfTheBagFirst) {
    const auto price = Build<IPrice>(
        R"({"type":"inventory_stacks","stacks":{"stone":10},"modifier":{"type":"single","amount":0.55}})");
    belt->Add(*Stack("stone", 4));
    EXPECT_FALSE(price->Check(&player));
    Fill({{"stone", 3}});
    EXPECT_TRUE(price->Check(&player));
    price->Pay(&player);
    EXPECT_EQ(Content(*bag), "-, -, -");
    EXPECT_EQ(Content(*belt), "-, stone 2");
    EXPECT_ANY_THROW(Build<IPrice>(R"({"type":"inventory_stacks","modifier":{"type":"single"}})"));
}

// Only a change of the answer is logged: attaching with no stone and filling in 4 leave the log
// empty, 5 stone give "+", and clearing the bag gives "-". After Detach the same fill adds
// nothing.
TEST_F(InventoryRulesTest, PriceObserverRaisesWhenAffordable) {
    const auto price = Build<IPrice>(
        R"({"type":"inventory_stacks","stacks":{"stone":5},"modifier":{"type":"single","amount":1}})");
    const auto observer = Watch<IPriceObserver>(*price);
    Fill({{"stone", 4}});
    Fill({{"stone", 5}, {"wood", 1}});
    bag->ClearCells();
    EXPECT_EQ(raised, "+-");
    observer->Detach();
    Fill({{"stone", 5}});
    EXPECT_EQ(raised, "+-");
}

// A sack cannot merge, so it needs a free cell. In the full bag a price helps only if it empties a
// cell: 3 stone do, 2 stone leave one behind.
TEST_F(InventoryRulesTest, ItemFitsWhenThePriceMakesRoomForIt) {
    const auto fits = [&](const char* price) {
        return Build<IRequirement>(R"({"type":"inventory_empty_slot","reward_stack":"sack","price_stacks":)" +
                                   std::string(price) + "}")
            ->Check(&player);
    };
    Fill({{"wood", 5}, {"wood", 1}});
    EXPECT_TRUE(fits("{}"));
    Fill({{"wood", 5}, {"wood", 1}, {"stone", 3}});
    EXPECT_FALSE(fits("{}"));
    EXPECT_TRUE(fits(R"({"stone":3})"));
    EXPECT_FALSE(fits(R"({"stone":2})"));
    EXPECT_FALSE(fits(R"({"wood":1})"));  // paid out of the first cell, which stays full
    // Stone fits the full bag without any price, since the stack of 3 still has room.
    EXPECT_TRUE(
        Build<IRequirement>(R"({"type":"inventory_empty_slot","reward_stack":"stone"})")->Check(&player));
}

// Room is summed over partly filled stacks and free cells: 20 - 5 plus 20 - 1 gives 34 wood.
// Paying the 3 stone frees their cell for 20 more, which makes 54. One unit above either limit
// fails, as a partial fit does not count.
TEST_F(InventoryRulesTest, WholeAmountHasToFit) {
    const auto fits = [&](int amount, const char* price) {
        return Build<IRequirement>(R"({"type":"inventory_empty_slot","reward_stack":"wood","amount":)" +
                                   std::to_string(amount) + R"(,"price_stacks":)" + price + "}")
            ->Check(&player);
    };
    Fill({{"wood", 5}, {"wood", 1}, {"stone", 3}});
    EXPECT_TRUE(fits(34, "{}"));
    EXPECT_FALSE(fits(35, "{}"));
    EXPECT_TRUE(fits(54, R"({"stone":3})"));
    EXPECT_FALSE(fits(55, R"({"stone":3})"));
}

// Attaching while there is room logs nothing. The first two sacks leave a cell free, so "-" comes
// with the third, and taking one out brings "+".
TEST_F(InventoryRulesTest, EmptySlotObserverRaisesOnChange) {
    const auto room = Build<IRequirement>(R"({"type":"inventory_empty_slot","reward_stack":"sack"})");
    const auto observer = Watch<IRequirementObserver>(*room);
    for (int i = 0; i < 3; ++i) bag->Add(*Stack("sack"));
    EXPECT_EQ(raised, "-");
    bag->RemoveStack(0, 1);
    EXPECT_EQ(raised, "-+");
}

// Each container is tried alone, so the check cannot depend on the bag or the belt only.
TEST_F(InventoryRulesTest, CarriedItemIsInTheBagOrWorn) {
    const auto hasStone = Build<IRequirement>(R"({"type":"carried_item","item":"stone"})");
    Fill({{"wood", 1}});
    EXPECT_FALSE(hasStone->Check(&player));
    belt->Add(*Stack("stone", 4));
    EXPECT_TRUE(hasStone->Check(&player));
    belt->ClearCells();
    Fill({{"stone", 1}});
    EXPECT_TRUE(hasStone->Check(&player));
}

// Wearing the axe down to 0 leaves it in the belt, so the rules have to look at durability and not
// just at presence. Paying without a usable tool throws. A whole axe in the bag then satisfies
// both rules, although the broken one is still worn.
TEST_F(InventoryRulesTest, BrokenToolDoesNotCount) {
    const auto hasTool = Build<IRequirement>(R"({"type":"gathering_tool","tool_tag":"hatchet"})");
    const auto oneUse = Build<IPrice>(R"({"type":"gathering_tool_durability","tool_tag":"hatchet"})");
    EXPECT_FALSE(hasTool->Check(&player));
    belt->Add(*Stack("axe"));
    Tool(*belt).ChangeDurability(-100);
    EXPECT_FALSE(hasTool->Check(&player));
    EXPECT_FALSE(oneUse->Check(&player));
    EXPECT_THROW(oneUse->Pay(&player), std::logic_error);
    bag->Add(*Stack("axe"));
    EXPECT_TRUE(hasTool->Check(&player));
    EXPECT_TRUE(oneUse->Check(&player));
}

// The amount 5.9 is cut to 5. Stone 7 has room for 3 and sacks fill the other cells, so 2 remain;
// AddAmount still reports the 5 that were asked for.
TEST_F(InventoryRulesTest, LimitedRewardReportsTheRemainder) {
    const auto award = [&](const char* amount) {
        const auto reward = Build<IReward>(
            R"({"type":"limited_inventory_stack","stack":"stone","amount":{"type":"single","amount":)" +
            std::string(amount) + "}}");
        const auto result = reward->Award(&player);
        const auto& stone = dynamic_cast<const LimitedInventoryStackRewardResult&>(*result);
        return std::pair(stone.AddAmount(), stone.RestAmount());
    };
    Fill({{"stone", 7}, {"sack", 1}, {"sack", 1}});
    EXPECT_EQ(award("5.9"), std::pair(5, 2));
    EXPECT_EQ(Content(*bag), "stone 10, sack 1, sack 1");
    bag->ClearCells();
    // The cap of one stack applies before the remainder is counted: of 15 stone 10 arrive, and the
    // rest is reported as 0.
    EXPECT_EQ(award("15"), std::pair(15, 0));
    EXPECT_EQ(Content(*bag), "stone 10, -, -");  // never more than one stack
}

// The plain kind is awarded to the player and goes through to the character, while the entity
// kinds are awarded to the character directly. "inventory" selects the belt, and leaving it out of
// the limited entity kind throws.
TEST_F(InventoryRulesTest, ItemsGoToTheCharacterOrTheRewardedEntity) {
    Build<IReward>(R"({"type":"single_inventory_stack","stack":"sack"})")->Award(&player);
    Build<IReward>(R"({"type":"entity_single_inventory_stack","stack":"sack"})")->Award(&character);
    Build<IReward>(R"({"type":"entity_limited_inventory_stack","stack":"stone","inventory":"equip",
                       "amount":{"type":"single","amount":2}})")
        ->Award(&character);
    EXPECT_ANY_THROW(Build<IReward>(R"({"type":"entity_limited_inventory_stack","stack":"stone",
                                        "amount":{"type":"single","amount":2}})")
                         ->Award(&character));
    EXPECT_EQ(Content(*bag), "sack 1, sack 1, -");
    EXPECT_EQ(Content(*belt), "-, stone 2");
}

// Values outside the range are clamped: 999 becomes the maximum 100 and -1 becomes 0. The bag is
// emptied in each round so that Tool finds the new axe and not the last one.
TEST_F(InventoryRulesTest, DurabilityRewardSetsTheDurability) {
    for (const auto& [given, durability] : {std::pair("40", 40), {"999", 100}, {"-1", 0}}) {
        Fill({});
        Build<IReward>(R"({"type":"durability_inventory_stack","stack":"axe",
                           "durability":{"type":"single","amount":)" +
                       std::string(given) + "}}")
            ->Award(&player);
        EXPECT_EQ(Tool(*bag).Durability(), durability);
    }
}

// The first 45 wood split into 20, 20 and 5. The second award uses the same arguments but finds
// room for just 15 in the last cell, so 45 - 15 = 30 are reported as the rest.
TEST_F(InventoryRulesTest, InboxGivesWholeStacksAndKeepsTheRest) {
    const auto take = Build<IReward>(R"({"type":"inbox_stack_take"})");
    Arguments arguments;
    arguments.AddString("stack", "wood");
    arguments.AddLong("amount", 45);
    const auto rest = [&] {
        const auto result = take->Award(&player, &arguments);
        return dynamic_cast<const InboxStackTakeRewardResult&>(*result).RestCount();
    };
    EXPECT_EQ(rest(), 0);
    EXPECT_EQ(Content(*bag), "wood 20, wood 20, wood 5");
    EXPECT_EQ(rest(), 30);
    EXPECT_EQ(Content(*bag), "wood 20, wood 20, wood 20");
}

}  // namespace
}  // namespace game
