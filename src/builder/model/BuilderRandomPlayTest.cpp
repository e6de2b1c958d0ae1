/*
 * Plays up to 6000 random steps on one base and compares the game with its ledger after each. The
 * action methods book in coins, wood, planks and peat what enters or leaves by the rules, and the
 * test counts the real goods in the bag, the chests and the benches, so that a doubled or lost
 * item shows at the step that caused it. At intervals it also compares the grids with the
 * collections, and a save with the one written after loading it. Play then goes on with the loaded
 * base.
 */
#include "builder/model/BuilderTest.h"
#include "platform/base/random/Random.h"

namespace game {
namespace {

/// Random operations, each behind its check, with a ledger of what the rules allow to appear and vanish.
struct BuilderRandomPlayTest : BuilderTest {
    // The results serve as indices, so they must stay below count, and count must be positive.
    int Roll(int count) { return random.Int(0, count); }

    void ChangeStructure() {
        const int x = Roll(4), y = Roll(4);
        // Starting from a side of a foundation yields only real wall cells, no corners or centres.
        const auto [wallX, wallY] = base->FoundamentToWallCoords(x, y, Roll(4));
        const auto allowed = [](ECheckBuilding result) { return result == ECheckBuilding::OK; };
        const int action = Roll(6);
        if (action == 0 && allowed(base->CheckBuildFoundament(hero, x, y, Floor()))) {
            base->BuildFoundament(hero, x, y, Floor());
        } else if (action == 1 && allowed(base->CheckFoundamentGrade(hero, x, y))) {
            base->FoundamentGrade(hero, x, y);
        } else if (action == 2 && allowed(base->CheckBuildWall(hero, wallX, wallY, Wall()))) {
            base->BuildWall(hero, wallX, wallY, Wall());
        } else if (action == 3 && allowed(base->CheckWallGrade(hero, wallX, wallY))) {
            base->WallGrade(hero, wallX, wallY);
        } else {
            // A paid action that its check refused also lands here, matches neither number and
            // returns without a charge.
            if (action == 4 && allowed(base->CheckRemoveFoundament(x, y))) base->RemoveFoundament(x, y);
            if (action == 5 && base->CheckRemoveWall(wallX, wallY)) base->RemoveWall(wallX, wallY);
            return;
        }
        // Reached only after one of the four paid actions, at one coin each. Removals refund
        // nothing and have returned above.
        --coins;
    }

    void ChangeFurniture() {
        const int x = Roll(4), y = Roll(4), newX = Roll(4), newY = Roll(4);
        const IFurnitureBuilding* piece = base->GetFurnitureModel(x, y);
        if (!piece) {
            const auto& description = Furniture(std::array{"crate", "table", "saw", "kiln"}[Roll(4)]);
            if (base->CheckBuildFurniture(hero, x, y, description) != ECheckPlaceFurnitureState::OK) return;
            base->BuildFurniture(hero, x, y, description);
            // A crate is paid with an item instead, which the crate count in the test follows.
            if (description.Id() != "crate") --coins;
        } else if (const int originX = piece->X(), originY = piece->Y(); Roll(2) == 0) {
            // The rolled cell may be the second square of a table, but the checks accept a piece
            // only at its origin.
            if (base->CheckTranslateFurniture(originX, originY, newX, newY)) {
                base->TranslateFurniture(originX, originY, newX, newY);
            }
        } else if (base->CheckRemoveFurniture(hero, originX, originY) == ECheckRemoveFurnitureState::OK) {
            // Nothing is booked here: if wood or planks could vanish with a piece, the sums in the
            // test would stop agreeing.
            base->RemoveFurniture(hero, originX, originY);
        }
    }

    void DragItem() {
        const std::vector<Inventories*> all = AllInventories();
        Inventories& from = *all[Roll(std::ssize(all))];
        Inventories& to = *all[Roll(std::ssize(all))];
        const int fromCell = Roll(from.CellsCount()), toCell = Roll(to.CellsCount());
        if (from.IsEmpty() && &from != &Bag()) {
            // A delivery, small enough to fit the empty cell.
            const char* id = Roll(3) == 0 ? "peat" : "wood";
            // Even amounts from 2 to 10. A single wood would let the saw run its offcut recipe,
            // which breaks the fixed ratio of wood to planks.
            const int amount = 2 * (1 + Roll(5));
            // The delivery is booked only if the inventory accepts it.
            if (from.Add(*Stack(id, amount))) (id[0] == 'w' ? wood : peat) += amount;
        } else if (&from != &to && from.CheckDragItemTo(0, fromCell, to, 0, toCell)) {
            from.DragItemTo(0, fromCell, to, 0, toCell, true);
        } else if (Roll(4) == 0) {
            // The player carries the goods away.
            for (IWorkbench* bench : Benches()) bench->Update();
            // The amounts are read after the benches have been updated and before the removal, so
            // the ledger drops what is really taken away.
            wood -= from.StackAmount("wood");
            planks -= from.StackAmount("plank");
            peat -= from.StackAmount("peat");
            // 1000 stands for all that is held, so the ledger is right only while no inventory has
            // more of one id. Crates stay, as their number must not change.
            for (const char* id : {"wood", "plank", "peat"}) from.RemoveStackAmount(id, 1000);
        }
    }

    void SkipTime() {
        const std::vector<IWorkbench*> benches = Benches();
        if (benches.empty()) return;
        IWorkbench& bench = *benches[Roll(std::ssize(benches))];
        if (Roll(4) > 0 && bench.CheckSkip(hero)) {
            // The price must be read before the skip, which uses up the time it is charged for.
            coins -= bench.SkipPriceAmount(hero);
            bench.Skip(hero);
        } else if (bench.CheckSkipAll(hero)) {
            coins -= bench.SkipAllPriceAmount(hero);
            bench.SkipAll(hero);
        }
    }

    std::vector<IWorkbench*> Benches() const {
        std::vector<IWorkbench*> benches;
        for (IFurnitureBuilding* piece : base->Furnitures().Get("workbench")) {
            benches.push_back(&dynamic_cast<WorkbenchFurnitureBuilding&>(*piece).Workbench());
        }
        return benches;
    }

    std::vector<Inventories*> AllInventories() const {
        // Each inventory must be listed exactly once, because Count adds them up: a missing one
        // would look like a loss, a repeated one like a gain. The pointers hold only until a piece
        // is removed or the base reloaded, so the list is built anew for each use.
        std::vector<Inventories*> all{&Bag()};
        for (IFurnitureBuilding* chest : base->Furnitures().Get("container")) {
            all.push_back(chest->Get<Inventories>("inventories"));
        }
        for (IWorkbench* bench : Benches()) {
            all.insert(all.end(), {&bench->InputInventories(), &bench->OutputInventories()});
            // For a bench without fuel the cast gives null.
            if (auto* kiln = dynamic_cast<FuelWorkbench*>(bench)) all.push_back(&kiln->FuelInventories());
        }
        return all;
    }

    int Count(std::string_view id) const {
        int count = 0;
        for (const Inventories* inventories : AllInventories()) count += inventories->StackAmount(id);
        return count;
    }

    /// Every building is referenced by exactly the cells that it covers.
    void ExpectGridsMatchCollections() const {
        for (const GradeableBuilding* it : base->Foundaments().Values()) {
            EXPECT_EQ(base->GetFoundamentModel(it->X(), it->Y()), it);
        }
        for (const GradeableBuilding* it : base->Walls().Values()) {
            EXPECT_EQ(base->GetWallModel(it->X(), it->Y()), it);
        }
        int covered = 0;
        for (const IFurnitureBuilding* it : base->Furnitures().Values()) {
            // The pieces here are one row deep, so the width is the number of squares. A table at
            // (1, 0) adds 2 and is looked up at its far square (2, 0); the total below then
            // reveals stray or missing cells.
            covered += it->Description().SizeX();
            EXPECT_EQ(base->GetFurnitureModel(it->X() + it->Description().SizeX() - 1, it->Y()), it);
        }
        EXPECT_EQ(base->FoundamentGrid().GetRectItems(0, 0, 4, 4).size(), base->Foundaments().Keys().size());
        // A wall grid for 4 squares has 2 * 4 + 1 = 9 cells each way.
        EXPECT_EQ(base->WallGrid().GetRectItems(0, 0, 9, 9).size(), base->Walls().Keys().size());
        EXPECT_EQ(std::ssize(base->FurnitureGrid().GetRectItems(0, 0, 4, 4)), covered);
    }

    // The fixed seed repeats the same play, so a failing step can be reached again.
    Random random{7};
    // What entered the game, less what left it.
    int coins = 100000, wood = 0, planks = 0, peat = 0;
};

TEST_F(BuilderRandomPlayTest, ItemsAreConservedAndSavesRoundTrip) {
    Coins().SetAmount(coins);
    // These are the only crates that enter the game; from here on each is either an item or a
    // placed chest.
    Bag().Add(*Stack("crate", 3));
    int sawn = 0, burnt = 0;
    for (int step = 0; step < 6000 && !HasFailure(); ++step) {
        SCOPED_TRACE(step);
        // Rolls 4 to 7, half of them, move goods.
        const int action = Roll(8);
        if (action == 0) ChangeStructure();
        if (action == 1) ChangeFurniture();
        if (action == 2) SkipTime();
        // Up to 89 seconds pass, or one time in 50 a whole 30 days, which the benches must catch
        // up on in one go.
        if (action == 3) now += Roll(50) == 0 ? 30 * 86400 : Roll(90);
        if (action > 3) DragItem();

        EXPECT_EQ(Coins().Amount(), coins);
        EXPECT_EQ(Count("crate") + base->Furnitures().CountFurniture(Furniture("crate")), 3);
        // Wood comes in even amounts, so only the recipe of 2 wood to 3 planks ever runs.
        sawn = wood - Count("wood");
        // The planks ledger only falls from 0 by what was carried away, so the difference is the
        // number made. For 10 wood used it is 15: 2 * 15 = 3 * 10. As this holds after each step,
        // wood must vanish and planks appear together.
        EXPECT_EQ(2 * (Count("plank") - planks), 3 * sawn);
        // The new total is stored and the old one returned: burnt peat may grow but never come
        // back.
        const int burntBefore = std::exchange(burnt, peat - Count("peat"));
        EXPECT_GE(burnt, burntBefore);

        if (step % 40 > 0) continue;
        ExpectGridsMatchCollections();
        // Taken before the base is replaced, so that both texts describe the same moment.
        std::string save = Saved();
        Reload();
        // The one intended difference: an emptied inventory cell loads as one that was never filled.
        constexpr std::string_view Emptied = R"("stack_id":"")";
        for (size_t at; (at = save.find(Emptied)) != save.npos;) save.erase(at, Emptied.size());
        EXPECT_EQ(Saved(), save);
        FreeReleased();
    }
    // An idle run would meet the equations above with zeros. More than 100 wood means over 50 runs
    // of the recipe.
    EXPECT_GT(sawn, 100);
    EXPECT_GT(burnt, 5);
}

}  // namespace
}  // namespace game
