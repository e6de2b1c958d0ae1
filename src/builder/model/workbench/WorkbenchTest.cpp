/*
 * Checks production, fuel, skipping and skip prices on a clock that the tests move by hand. Start
 * places a bench and adds wood, which already picks a recipe, because a placed bench follows its
 * inventories. Wait moves the clock and updates; a bare change of now leaves the time to be caught
 * up by the next call that updates. The expected numbers follow from a saw that turns 2 wood into
 * 3 planks every 60 seconds.
 */
#include "builder/model/BuilderTest.h"
#include "builder/model/workbench/WorkbenchSkipTimerDescription.h"

namespace game {
namespace {

struct WorkbenchTest : BuilderTest {
    IWorkbench& Bench() const { return PieceAt<WorkbenchFurnitureBuilding>(0, 0).Workbench(); }
    FuelWorkbench& Kiln() const { return dynamic_cast<FuelWorkbench&>(Bench()); }

    void Start(std::string_view id, int wood) {
        Place(id);
        Bench().InputInventories().Add(*Stack("wood", wood));
    }
    void Wait(double seconds) {
        now += seconds;
        Bench().Update();
    }
    /// "input > output"
    std::string Items() const {
        return Content(Bench().InputInventories()) + " > " + Content(Bench().OutputInventories());
    }
};

TEST_F(WorkbenchTest, ProducesWholePeriodsAndKeepsTheRemainder) {
    Start("saw", 10);
    Wait(135);
    // 135 seconds are 2 periods of 60 and 15 over, so 4 wood became 6 planks; 15 / 60 is the 0.25
    // below.
    EXPECT_EQ(Items(), "wood 6 > plank 6");
    EXPECT_EQ(Bench().InverseProgress(), 45);
    EXPECT_EQ(Bench().ClampProgress(), 0.25);
}

TEST_F(WorkbenchTest, FullOutputStopsWorkUntilItIsEmptied) {
    Start("saw", 100);
    Reload();
    Wait(30 * 86400);
    // The 100 wood would pay for 50 periods, but after 10 the output has no room for 3 more
    // planks.
    EXPECT_EQ(Items(), "wood 80 > plank 30");
    EXPECT_FALSE(Bench().Working());
    now += 1000;
    // Clearing first updates with the output still full, which drops the 1000 seconds; the new
    // period then starts at 0 and is one second short after Wait(59).
    Bench().OutputInventories().ClearCells();
    EXPECT_TRUE(Bench().Working());
    Wait(59);
    EXPECT_EQ(Items(), "wood 80 > -");
}

TEST_F(WorkbenchTest, SwitchesRecipeOnceEvenWhenAHandlerUpdatesAgain) {
    Start("saw", 3);
    std::string events;
    Bench().Stoped.Add(&player, [&](auto&) { events += "stopped "; });
    Bench().Started.Add(&player, [&](IWorkbench& bench) {
        events += "started";
        // Runs inside the outer Update, which has not stored its time yet; unguarded, the same 65
        // seconds would count again.
        bench.Update();
    });
    Wait(65);
    EXPECT_EQ(events, "stopped started");
    EXPECT_EQ(Items(), "wood 1 > plank 3");
    EXPECT_EQ(Bench().Recipe()->Id(), "offcut");
    EXPECT_EQ(Bench().Progress(), 0);
}

TEST_F(WorkbenchTest, InventoryChangeFirstProducesWithTheOldContent) {
    Start("saw", 2);
    now += 600;
    Bench().InputInventories().Add(*Stack("wood", 10));
    // The old 2 wood pay for one period of the 600 seconds; the 10 new ones arrive after it.
    EXPECT_EQ(Items(), "wood 10 > plank 3");
}

TEST_F(WorkbenchTest, AttachAndDetachAreIdempotent) {
    Place("saw");
    Bench().Attach();
    Bench().Detach();
    Bench().InputInventories().Add(*Stack("wood", 2));
    EXPECT_FALSE(Bench().Working());
    // Attaches again but picks no recipe; that takes the next inventory change.
    Bench().Update();
    Bench().InputInventories().Add(*Stack("wood", 2));
    EXPECT_TRUE(Bench().Working());
}

TEST_F(WorkbenchTest, UnknownSavedRecipeMeansNoRecipe) {
    Start("saw", 4);
    std::string save = Saved();
    Reload(Node(save.replace(save.find("planks"), 6, "gone")));
    EXPECT_FALSE(Bench().Recipe());
    Wait(600);
    EXPECT_FALSE(Bench().Working());
    EXPECT_EQ(Items(), "wood 4 > -");
}

TEST_F(WorkbenchTest, FuelLimitsProduction) {
    Start("kiln", 20);
    EXPECT_FALSE(Bench().Working());
    Kiln().FuelInventories().Add(*Stack("peat", 2));
    EXPECT_TRUE(Bench().Working());
    Wait(70);
    EXPECT_EQ(Kiln().Fuel(), 30);
    EXPECT_EQ(Kiln().FuelMax(), 100);
    EXPECT_EQ(Content(Kiln().FuelInventories()), "peat 1");
    Reload();
    // The 30 seconds left and the second peat give 130 more, 200 in all: 3 periods of 60 and a
    // progress of 20.
    Wait(30 * 86400);
    EXPECT_EQ(Items(), "wood 14 > plank 9");
    EXPECT_EQ(Bench().Progress(), 20);
    EXPECT_TRUE(Kiln().FuelInventories().IsEmpty());
    EXPECT_FALSE(Bench().Working());
}

TEST_F(WorkbenchTest, IdleFireBurnsDownButTakesNoNewFuel) {
    Start("kiln", 2);
    Kiln().FuelInventories().Add(*Stack("peat", 2));
    Wait(60);
    Wait(-5000);
    EXPECT_EQ(Kiln().Fuel(), 40) << "setting the clock back added fuel";
    Wait(5000);
    EXPECT_EQ(Kiln().Fuel(), 0);
    Bench().OutputInventories().ClearCells();
    // The second peat was not burnt, and fuel counts as content.
    EXPECT_FALSE(Bench().IsEmpty());
}

TEST_F(WorkbenchTest, SkipNeedsMoreThanItsPriceAndSkipAllTheExactPrice) {
    Start("saw", 8);
    Coins().SetAmount(1);
    EXPECT_EQ(Bench().SkipPriceAmount(hero), 1);
    EXPECT_FALSE(Bench().CheckSkip(hero));
    Coins().SetAmount(4);
    ASSERT_TRUE(Bench().CheckSkip(hero));
    Bench().Skip(hero);
    EXPECT_EQ(Items(), "wood 6 > plank 3");
    EXPECT_EQ(Bench().SkipAllPriceAmount(hero), 3);
    ASSERT_TRUE(Bench().CheckSkipAll(hero));
    // 3 periods cost exactly the 3 coins left after the first skip.
    Bench().SkipAll(hero);
    EXPECT_EQ(Items(), "- > plank 12");
    EXPECT_EQ(Coins().Amount(), 0);
}

TEST_F(WorkbenchTest, SkipAfterTheWorkFinishedCostsNothing) {
    Start("saw", 2);
    ASSERT_TRUE(Bench().CheckSkip(hero));
    now += 60;
    // Skip updates first, which finishes the last period, so nothing is left to pay for.
    Bench().Skip(hero);
    Bench().SkipAll(hero);
    EXPECT_EQ(Items(), "- > plank 3");
    EXPECT_EQ(Coins().Amount(), 99);
}

TEST_F(WorkbenchTest, RecipeWithoutYieldCannotBeSkippedAll) {
    for (const char* id : {"", "plank"}) {
        // Both recipes yield an amount of 0, which SkipAllCount must not divide by.
        const std::string recipe = R"({"price": ["wood", 1], "skip_timer": "minute", "reward_stack": [")";
        design.WorkbenchRecipes.Set(
            Description::BuildInjectedDictionaryDescription<IWorkbenchRecipeDescription,
                                                            WorkbenchRecipeDescription>(
                Node(R"({"planks": )" + recipe + id + R"(", 0]}})")));
        Reload(JsonNode::Make());
        Start("kiln", 5);
        EXPECT_EQ(Kiln().SkipAllCount(), 0);
        EXPECT_FALSE(Bench().CheckSkipAll(hero));
    }
}

TEST_F(WorkbenchTest, SkipTimersPriceTheRemainingSeconds) {
    const WorkbenchSkipTimerDescription plain("", Node(R"({"seconds": 60, "free_seconds": 45})"));
    const TableWorkbenchSkipTimerDescription table(
        "", Node(R"({"selector": {"3600": 100, "60": 10}, "min": 4})"));
    // Seconds, plain price, table price. 45 seconds are just free in the plain timer; 7200 lie
    // past the table and cost 7200 * 100 / 3600 = 200.
    const double cases[][3] = {{0, 0, 4}, {45, 0, 7}, {125, 3, 11}, {1830, 31, 55}, {7200, 120, 200}};
    for (const auto& [seconds, plainPrice, tablePrice] : cases) {
        EXPECT_EQ(plain.Generate(seconds), plainPrice) << seconds;
        EXPECT_EQ(table.Generate(seconds), tablePrice) << seconds;
    }
}

TEST_F(WorkbenchTest, DesignThatWouldDivideByZeroIsRejected) {
    EXPECT_ANY_THROW(WorkbenchDescription("", Node(R"({"recipes": {"planks": 0}})")));
    EXPECT_ANY_THROW(
        WorkbenchRecipeDescription("", Node(R"({"price": ["wood", 0], "skip_timer": "minute"})")));
    EXPECT_ANY_THROW(WorkbenchSkipTimerDescription("", Node(R"({"seconds": 0})")));
    EXPECT_ANY_THROW(TableWorkbenchSkipTimerDescription("", Node(R"({"selector": {"1.5": 1}})")));
}

}  // namespace
}  // namespace game
