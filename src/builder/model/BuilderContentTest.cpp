/*
 * Checks the shipped design data by running it through the real models. Recipes are produced,
 * preset locations are built, checked, saved and loaded, and a full base is left alone for thirty
 * days. The tests take the design and the clock `now` from the fixture; they move the clock by
 * hand and then call Update to make the workbenches act on the time that has passed.
 */
#include "builder/model/BuilderModel.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "design/views/ChestPaintViews.h"
#include "design/views/ContentViews.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/tools/ToolDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "tests/support/ModelTest.h"
#include "tests/support/fixtures/FullBase.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct BuilderContentTest : ModelTest {
    BuilderContentTest() : ModelTest(TestDesign::Shipped) {}
};

TEST_F(BuilderContentTest, EveryRecipeAndFuelWorksInItsWorkbench) {
    for (const auto& [id, description] : design.Workbenches()) {
        for (const auto& [recipeId, period] : description->Recipes()) {
            SCOPED_TRACE(id + ": " + recipeId);
            const IWorkbenchRecipeDescription& recipe = design.WorkbenchRecipes()[recipeId];
            // A new bench for each recipe keeps the output of the previous one out of the exact
            // count below.
            const auto bench = FactoryManager::Factory().Build<IWorkbench>(
                description->Type(), id, *description, *this, JsonNode::Make());
            bench->Attach();
            bench->Init();
            // The input holds the price of exactly one run, so one reward is the most that can
            // come out.
            ASSERT_TRUE(bench->InputInventories().Add(*Stack(recipe.Price().first, recipe.Price().second)));
            if (auto* stove = dynamic_cast<FuelWorkbench*>(bench.get())) {
                for (const auto& [fuel, seconds] : stove->Description().Fuel()) {
                    // Emptying the cells first lets each fuel be tried alone; the last one stays
                    // in for the run below.
                    stove->FuelInventories().ClearCells();
                    ASSERT_TRUE(stove->FuelInventories().Add(*Stack(fuel, 5)));
                }
            }
            now += period;
            bench->Update();
            EXPECT_EQ(bench->OutputInventories().StackAmount(recipe.RewardStack().first),
                      recipe.RewardStack().second);
        }
    }
}

TEST_F(BuilderContentTest, DestructToolsAndChestColoursExist) {
    for (const auto& [id, grade] : design.Grades()) {
        for (const auto& [tool, wear] : grade->DestructTools()) {
            EXPECT_TRUE(design.Items().Contains(tool) && design.Tools().Contains(tool)) << id << ": " << tool;
        }
    }
    const ChestPaintViews colors(design.ContentViews()["chest_colors"].ParamsNode());
    const auto& chest = design.BuilderFurnitures().Get<ContainerFurnitureBuildingDescription>("chest");
    for (const auto& [color, price] : chest.PaintPrices()) EXPECT_TRUE(colors.Contains(color)) << color;
}

/// Presets skip the checks, so a typo in a floor plan would otherwise show only in the scene.
TEST_F(BuilderContentTest, PrebuiltBasesObeyTheBuildRulesAndAreRestored) {
    Player& hero = NewPlayer();
    for (const auto& [id, description] : design.Locations()) {
        if (description->Furnitures().empty()) continue;
        SCOPED_TRACE(id);
        LocationModel location(id, design, *this, JsonNode::Make());
        location.Init(&hero);
        BuilderModel& base = location.BuilderModel();
        for (const GradeableBuilding* it : base.Foundaments().Values()) {
            // A building's own position and the grid are kept separately, so the lookup must lead
            // back to the very same object.
            EXPECT_EQ(base.GetFoundamentModel(it->X(), it->Y()), it);
        }
        for (const GradeableBuilding* wall : base.Walls().Values()) {
            EXPECT_EQ(base.GetWallModel(wall->X(), wall->Y()), wall);
            // FoundamentLevel throws outside the grid, so a preset wall needs a cell of the grid
            // on both sides, while CheckBuildWall also accepts one on the outer border.
            const auto level = [&](int side) {
                const auto [x, y] = base.WallToFoundamentCoords(wall->X(), wall->Y(), side);
                return base.FoundamentLevel(x, y);
            };
            EXPECT_TRUE(BuilderModel::CheckWallCoords(wall->X(), wall->Y()));
            const int support = std::max(level(0), level(1));
            if (support == 0) continue;  // the wall of a yard
            EXPECT_GE(support, wall->CurrentGradeDescription().FoundationLevelRequirement());
        }
        for (const IFurnitureBuilding* it : base.Furnitures().Values()) {
            EXPECT_EQ(base.GetFurnitureModel(it->X(), it->Y()), it);
            // Moving a piece onto its own place runs the wall, overlap and foundation checks
            // without price or limit, with its own cells counted as free.
            EXPECT_TRUE(base.CheckTranslateFurniture(it->X(), it->Y(), it->X(), it->Y())) << it->Id();
        }

        const std::string save = WriteJson(base.Serialize());
        // The copy is read from text, so the comparison covers the whole way through writing and
        // parsing.
        const LocationModel loaded(id, design, *this, Node(WriteJson(location.Serialize())));
        EXPECT_EQ(WriteJson(loaded.BuilderModel().Serialize()), save);
        location.ReloadBuilder();
        EXPECT_EQ(base.Furnitures().Count(), std::ssize(description->Furnitures()));
    }
}

TEST_F(BuilderContentTest, FullBaseCatchesUpThirtyDays) {
    BuilderModel base(30, 30, design, *this, JsonNode::Make());
    FillBase(base);
    EXPECT_EQ(base.Foundaments().Count() + base.Walls().Count() + base.Furnitures().Count(), 420);
    now += 30 * 86400;
    const BuilderModel loaded(30, 30, design, *this, Node(WriteJson(base.Serialize())));
    for (IFurnitureBuilding* piece : loaded.Furnitures().Get("workbench")) {
        IWorkbench& bench = dynamic_cast<WorkbenchFurnitureBuilding&>(*piece).Workbench();
        ASSERT_TRUE(bench.Working()) << bench.Id();
        const auto [input, price] = bench.Recipe()->Price();
        const auto [output, yield] = bench.Recipe()->RewardStack();
        // Read before Update, which consumes the input. Only whole runs count: 100 pieces of input
        // at a price of 3 allow 33, a stack of 50 at a yield of 2 allows 25, so 25 runs would give
        // 50.
        const int periods =
            std::min(bench.InputInventories().StackAmount(input) / price, Stack(output)->MaxAmount() / yield);
        bench.Update();
        EXPECT_EQ(bench.OutputInventories().StackAmount(output), periods * yield) << bench.Id();
        EXPECT_FALSE(bench.Working()) << bench.Id();
    }
}

}  // namespace
}  // namespace game
