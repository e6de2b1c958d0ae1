/*
 * Checks the rules of a base one at a time: coordinates, structures, furniture, prebuilt pieces,
 * raids and saves. A typical test lays out a few buildings with the unchecked Set operations or
 * Place, compares the answers of the checks, then performs an operation and looks at the model,
 * the coins or the bag. Where a rule must outlast a save, Reload replaces the base, so buildings
 * are fetched again afterwards. The order in which a check reports its failures is tested too,
 * with cases that break more than one rule at once.
 */
#include "builder/model/BuilderTest.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/prebuilt/BuildingLocationDescriptions.h"
#include "rules/Arguments.h"

namespace game {
namespace {

using Check = ECheckBuilding;
using Placing = ECheckPlaceFurnitureState;
using Removing = ECheckRemoveFurnitureState;

TEST_F(BuilderTest, WallAndFoundationCoordinatesAreInverse) {
    using Coords = BuilderModel::Coords;
    // Foundation (1, 2) has its centre at wall cell (3, 5), and its sides are one row or column
    // away: up, left, down, right.
    const Coords sides[] = {{3, 4}, {2, 5}, {3, 6}, {4, 5}};
    for (int side = 0; side < 4; ++side) {
        EXPECT_EQ(base->FoundamentToWallCoords(1, 2, side), sides[side]);
        // For sides 0 and 1 the foundation is on the higher side of the wall, for 2 and 3 on the
        // lower one, hence side / 2.
        EXPECT_EQ(base->WallToFoundamentCoords(sides[side].first, sides[side].second, side / 2),
                  Coords(1, 2));
    }
    // A wall on the edge of the base has a neighbour outside the grid, which is returned as it is,
    // so the range must be tested before it is used as a cell. The centre cell (1, 1) is no wall
    // and throws.
    EXPECT_EQ(base->WallToFoundamentCoords(1, 0, 1), Coords(0, -1));
    EXPECT_ANY_THROW(base->WallToFoundamentCoords(1, 1, 0));
    EXPECT_THROW(base->GetFoundamentModel(4, 0), std::out_of_range);
}

TEST_F(BuilderTest, GridSavesEveryCellAndDropsThoseOutside) {
    // The outer key is the row and the inner one the column. A grid of 2 x 1 keeps column 1 of row
    // 0 and drops column 2 and row 1; column 0, absent here, is still written as an empty node.
    BuilderGridModel grid(2, 1, Node(R"({"0": {"1": {"item": {"id": "a", "index": "7"}},
                                               "2": {"item": {"id": "b", "index": "8"}}}, "1": {}})"));
    EXPECT_EQ(WriteJson(grid.Serialize()), R"({"0":{"0":{},"1":{"item":{"id":"a","index":"7"}}}})");
    int changes = 0;
    grid.Changed.Add(&grid, [&](auto&) { ++changes; });
    grid.RemoveRectItem(0, 0, 2, 1);
    // Clearing two cells, one of them filled, raises Changed five times, so a listener must not
    // take one call for one changed cell.
    EXPECT_EQ(changes, 5);
    EXPECT_EQ(WriteJson(grid.Serialize()), R"({"0":{"0":{},"1":{}}})");
}

TEST_F(BuilderTest, BuildingPaysAndSavesAndKeysRestartOnlyAfterClear) {
    const std::string empty = Saved();
    // This foundation takes key 0 and does not give it back when removed, so the next one is saved
    // under 1 and the index stands at 2. Two builds and one upgrade cost 3 coins: 100 - 3 = 97.
    base->BuildFoundament(hero, 0, 0, Floor());
    base->RemoveFoundament(0, 0);
    base->BuildFoundament(hero, 1, 2, Floor());
    base->FoundamentGrade(hero, 1, 2);
    EXPECT_EQ(Coins().Amount(), 97);
    EXPECT_EQ(WriteJson(base->Foundaments().Serialize()),
              R"({"index":2,"items":{"1":{"description_id":"floor","building":{"x":1,"y":2,"grade":1}}}})");
    EXPECT_EQ(base->CheckBuildFoundament(hero, 1, 2, Floor()), Check::ERROR_REQUIREMENT);
    // Grade 1 is the last floor grade. With no grade left to buy the answer is the price error,
    // although 97 coins remain.
    EXPECT_EQ(base->CheckFoundamentGrade(hero, 1, 2), Check::ERROR_PRICE);
    EXPECT_EQ(base->CheckFoundamentGrade(hero, 0, 0), Check::ERROR);
    base->ClearAll();
    // ClearAll also resets the key counter, or the index in the save would still differ.
    EXPECT_EQ(Saved(), empty);
}

TEST_F(BuilderTest, WallFallsWithItsLastSupportingFoundation) {
    base->SetFoundament(0, 0, Floor(), 0);
    base->SetFoundament(1, 0, Floor(), 0);
    // Wall (0, 1) is on the edge and has only foundation (0, 0) beside it, while (2, 1) stands
    // between both foundations and needs just one of them.
    base->BuildWall(hero, 0, 1, Wall());
    base->BuildWall(hero, 2, 1, Wall());
    base->RemoveFoundament(0, 0);
    EXPECT_FALSE(base->GetWallModel(0, 1));
    EXPECT_TRUE(base->GetWallModel(2, 1));
    base->RemoveFoundament(1, 0);
    EXPECT_EQ(base->Walls().Count(), 0);
}

TEST_F(BuilderTest, NewWallChecksPlaceFirstAndUpgradeChecksPriceFirst) {
    base->SetFoundament(0, 0, Floor(), 0);
    base->SetFoundament(1, 0, Floor(), 0);
    base->SetWall(1, 0, Wall(), 0);
    Place("table");
    // Foundations of grade 0 have level 1. The next wall grade asks for level 2 and is refused,
    // while a new wall asks for level 1 and fits at (4, 1).
    EXPECT_EQ(base->CheckWallGrade(hero, 1, 0), Check::ERROR_REQUIREMENT);
    EXPECT_EQ(base->CheckBuildWall(hero, 4, 1, Wall()), Check::OK);
    Coins().SetAmount(0);
    // The same upgrade still lacks its foundation level, but now reports the price, which is
    // therefore checked first.
    EXPECT_EQ(base->CheckWallGrade(hero, 1, 0), Check::ERROR_PRICE);
    EXPECT_EQ(base->CheckBuildWall(hero, 4, 1, Wall()), Check::ERROR_PRICE);
    // Occupied, a corner, a centre, through the table, without a foundation.
    for (const auto& [x, y] : {std::pair(1, 0), {0, 0}, {1, 1}, {2, 1}, {6, 1}}) {
        // With no coins left these cells still give the requirement error, so a new wall checks
        // its place before its price.
        EXPECT_EQ(base->CheckBuildWall(hero, x, y, Wall()), Check::ERROR_REQUIREMENT) << x << ", " << y;
    }
}

TEST_F(BuilderTest, WallHealthIsFullAfterLoading) {
    base->SetWall(1, 0, Wall(), 1);
    // Damage of 500 on 160 health stops at 0 instead of going negative.
    base->GetWallModel(1, 0)->DamageBuilding(500);
    EXPECT_EQ(base->GetWallModel(1, 0)->Health(), 0);
    Reload();
    EXPECT_EQ(base->GetWallModel(1, 0)->Health(), 160);
}

TEST_F(BuilderTest, SaveThatDoesNotFitTheDesignThrows) {
    // Each entry breaks one rule: an id that the design lacks, no "building" node, and grade 2
    // where the wall has only 0 and 1. The load throws rather than dropping the wall.
    for (const char* entry :
         {R"({"description_id": "gone", "building": {}})", R"({"description_id": "wall"})",
          R"({"description_id": "wall", "building": {"grade": 2}})"}) {
        EXPECT_ANY_THROW(Reload(Node(std::string(R"({"walls": {"items": {"0": )") + entry + "}}}"))) << entry;
    }
}

TEST_F(BuilderTest, FurniturePlacementReportsTheFirstFailure) {
    base->SetFoundament(0, 0, Floor(), 0);
    base->SetFoundament(1, 0, Floor(), 1);
    // This wall separates squares (0, 1) and (1, 1). The table below takes (0, 3) and (1, 3).
    base->SetWall(2, 3, Wall(), 0);
    Place("table", 0, 3);
    // Throne and crate are off the grid at (9, 9) and still report the requirement and the price,
    // so both come before the place. A table may stand across levels 1 and 2 or wholly on bare
    // ground, but not half on each.
    const std::tuple<const char*, int, int, Placing> cases[] = {
        {"throne", 9, 9, Placing::ERROR_RRQUIREMENT},
        {"crate", 9, 9, Placing::ERROR_PRICE},
        {"table", 3, 0, Placing::ERROR_PLACE},             // leaves the grid
        {"table", 0, 1, Placing::ERROR_PLACE},             // crosses the wall
        {"table", 1, 3, Placing::ERROR_PLACE},             // overlaps
        {"table", 1, 1, Placing::OK},                      // the wall is on its outline
        {"table", 1, 0, Placing::ERROR_FOUNDAMENT_LEVEL},  // half on a foundation
        {"table", 0, 0, Placing::OK},
        {"bed", 0, 0, Placing::ERROR_FOUNDAMENT_LEVEL},
        {"bed", 1, 0, Placing::OK},
        {"plot", 0, 0, Placing::ERROR_FOUNDAMENT_LEVEL},
        {"plot", 2, 0, Placing::OK},
    };
    for (const auto& [id, x, y, expected] : cases) {
        EXPECT_EQ(base->CheckBuildFurniture(hero, x, y, Furniture(id)), expected) << id << x << y;
    }
    // The second table reaches the max_amount of 2, so (0, 0), which was fine for a table above,
    // now reports the limit.
    Place("table", 2, 3);
    EXPECT_EQ(base->CheckBuildFurniture(hero, 0, 0, Furniture("table")), Placing::ERROR_LIMIT);
}

TEST_F(BuilderTest, FurnitureMovesOnlyFromItsOriginAndMayOverlapItself) {
    IFurnitureBuilding& table = Place("table");
    Place("table", 0, 1);
    // The target squares would be (1, 1) and (2, 1), and the second table already covers (1, 1).
    EXPECT_FALSE(base->CheckTranslateFurniture(0, 0, 1, 1));
    // Counted from (1, 0), the footprint would include the empty square (2, 0), so this cell is
    // not accepted as the origin.
    EXPECT_FALSE(base->CheckTranslateFurniture(1, 0, 2, 2));
    EXPECT_EQ(base->CheckRemoveFurniture(hero, 1, 0), Removing::ERROR_WRONG_FURNITURE);
    // The new squares (1, 0) and (2, 0) share (1, 0) with the old ones; a piece must not block
    // itself.
    ASSERT_TRUE(base->CheckTranslateFurniture(0, 0, 1, 0));
    base->TranslateFurniture(0, 0, 1, 0);
    EXPECT_EQ(table.X(), 1);
    EXPECT_EQ(base->GetFurnitureModel(2, 0), &table);
    EXPECT_EQ(base->CheckRemoveFurniture(hero, 0, 0), Removing::ERROR_NO_FURNITURE);
}

TEST_F(BuilderTest, ChestIsPickedUpOnlyWhenEmptyAndTheBagHasRoom) {
    // Building spends this crate and removal returns one, so the bag ends with a single crate.
    Bag().Add(*Stack("crate"));
    Inventories& chest = Place<ContainerFurnitureBuilding>("crate").Inventories();
    chest.Add(*Stack("wood"));
    EXPECT_EQ(base->CheckRemoveFurniture(hero, 0, 0), Removing::ERROR_SOMETHING_INSIDE);
    chest.ClearCells();
    while (Bag().Add(*Stack("axe"))) continue;
    // The bag is now full of axes and has no cell for the crate that the removal would hand back.
    EXPECT_EQ(base->CheckRemoveFurniture(hero, 0, 0), Removing::ERROR_NO_INVENTORY_PLACE);
    Bag().ClearCells();
    ASSERT_EQ(base->CheckRemoveFurniture(hero, 0, 0), Removing::OK);
    base->RemoveFurniture(hero, 0, 0);
    EXPECT_EQ(Content(Bag()), "crate 1, -, -");
}

TEST_F(BuilderTest, ChestColourIsPaidAndSaved) {
    auto& chest = Place<ContainerFurnitureBuilding>("crate");
    Coins().SetAmount(0);
    // Without the coin BuyColor changes nothing and does not throw.
    chest.BuyColor(hero, "red");
    EXPECT_EQ(chest.ColorId(), "plain");
    Coins().SetAmount(1);
    chest.BuyColor(hero, "red");
    // The chest reference is dead after this, hence the new PieceAt. The coins belong to the
    // player and are not reloaded.
    Reload();
    EXPECT_EQ(PieceAt<ContainerFurnitureBuilding>(0, 0).ColorId(), "red");
    EXPECT_EQ(Coins().Amount(), 0);
}

TEST_F(BuilderTest, CollectionTakesOnlyWhatIsMissingAndRewardsOnce) {
    BuildingCollection& site = Place<CollectionFurnitureBuilding>("site").Collection();
    EXPECT_EQ(base->CheckRemoveFurniture(hero, 0, 0), Removing::ERROR_NOT_PICKABLE);
    int builded = 0;
    site.Builded.Add(&site, [&](auto&) { ++builded; });
    // With 7 of 10 wood already in, 3 of the 5 in the bag are taken and 2 stay.
    site.Set("wood", 7);
    for (const char* id : {"wood", "axe", "peat"}) Bag().Add(*Stack(id, 5));
    // The second pass offers the leftovers again: nothing more may be taken, and Builded must not
    // fire twice.
    for (int pass = 0; pass < 2; ++pass) {
        for (const auto& cell : Bag().InventoryParts()[0]->Cells()) {
            if (site.CheckCollect(Bag(), cell->Stack())) site.Collect(Bag(), *cell->Stack());
        }
    }
    EXPECT_EQ(Content(Bag()), "wood 2, -, peat 5");
    EXPECT_EQ(builded, 1);
    ASSERT_TRUE(site.CheckComplete());
    site.Complete(hero);
    // 100 coins, less 1 for the site, plus the reward of 50. The saved state must keep the reward
    // from being claimed again after loading.
    EXPECT_EQ(Coins().Amount(), 149);
    Reload();
    const BuildingCollection& loaded = PieceAt<CollectionFurnitureBuilding>(0, 0).Collection();
    EXPECT_TRUE(loaded.IsBuilded());
    EXPECT_FALSE(loaded.CheckComplete());
}

TEST_F(BuilderTest, PrebuiltFurnitureStartsFilled) {
    const auto prebuild = [&](std::string_view text) {
        const auto placement = Build<IBuildingFurnitureLocationDescription>(text);
        // The amounts in this test are fixed, so no entity is needed to draw them.
        base->SetFurniture(nullptr, Furniture(placement->Id()), *placement);
    };
    // The stack with probability 0 is left out, while the one that names no probability is placed.
    prebuild(R"({"type": "container", "id": "crate", "position": [0, 0], "rotation": 2, "stacks": [
        {"stack_id": "peat", "stack": {}, "probability": 0},
        {"stack_id": "wood", "stack": {"amount": {"type": "single", "amount": 4}}}]})");
    prebuild(R"({"type": "workbench", "id": "kiln", "position": [1, 0],
        "input_stack": {"stack_id": "wood", "stack": {"amount": {"type": "single", "amount": 2}}},
        "fuel_stack": {"stack_id": "peat", "stack": {"amount": {"type": "single", "amount": 1}}}})");
    prebuild(R"({"type": "collection", "id": "site", "position": [2, 0], "collection": {"wood": 99}})");

    EXPECT_EQ(Content(PieceAt<ContainerFurnitureBuilding>(0, 0).Inventories()), "wood 4, -, -");
    EXPECT_EQ(PieceAt(0, 0).Rotation(), 2);
    // Input and fuel are both present, so the kiln runs without a further call. The 99 wood of the
    // site is cut to the 10 it asks for.
    EXPECT_TRUE(PieceAt<WorkbenchFurnitureBuilding>(1, 0).Workbench().Working());
    EXPECT_EQ(PieceAt<CollectionFurnitureBuilding>(2, 0).Collection().Amounts().at("wood"), 10);
    EXPECT_ANY_THROW(prebuild(R"({"type": "decoration", "id": "crate", "position": [3, 0]})"));
}

TEST_F(BuilderTest, RaidRobsByPriorityWithinItsBudget) {
    const auto raid = Build<IReward>(R"({"type": "builder_container_raid_target",
        "weight_power_argument": "power", "loot_priority": {"plank": 3, "peat": 9},
        "default_loot_weight": 2, "loot_weight": {"plank": 5}, "not_needed_loot": ["peat"]})");
    auto& chest = Place<ContainerFurnitureBuilding>("crate");
    // A plank weighs 5 and wood the default 2. Budget 12 takes 3 planks, as 12 / 5 = 2.4 and a
    // begun unit goes whole. Budget 60 takes 10 planks for 50, then 5 wood for the other 10. A
    // negative budget takes nothing, and 1e12 must be limited to what the chest holds, since 1e12
    // / 2 does not fit a 32-bit int.
    const std::pair<double, const char*> cases[] = {{-20, "wood 10, plank 10, peat 10"},
                                                    {12, "wood 10, plank 7, peat 10"},
                                                    {60, "wood 5, -, peat 10"},
                                                    {1e12, "-, -, peat 10"}};
    for (const auto& [budget, left] : cases) {
        chest.Inventories().ClearCells();
        for (const char* id : {"wood", "plank", "peat"}) chest.Inventories().Add(*Stack(id, 10));
        Arguments arguments;
        arguments.AddDouble("power", budget);
        raid->Award(&chest, &arguments);
        EXPECT_EQ(Content(chest.Inventories()), left) << budget;
    }
}

TEST(StructureViewTest, NeedsCoordsAndAKnownStructureType) {
    const auto read = [](std::string_view text) { return StructureView("hut", TestWorld::Node(text)); };
    // A missing structure_type reads as None, but an unknown one throws, as do coords with a
    // single number.
    EXPECT_EQ(read(R"({"coords": [0, 1]})").StructureType(), StructureType::None);
    EXPECT_EQ(read(R"({"coords": [0, 1], "structure_type": "wall"})").StructureType(), StructureType::Wall);
    EXPECT_ANY_THROW(read(R"({"coords": [0]})"));
    EXPECT_ANY_THROW(read(R"({"coords": [0, 1], "structure_type": "roof"})"));
}

}  // namespace
}  // namespace game
