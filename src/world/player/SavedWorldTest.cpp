/*
 * Checks that a late game built from the shipped design data comes back from its save unchanged,
 * and that long absences and random play neither lose nor invent items. SavedWorldTest keeps one
 * open game; Restart saves it, moves the clock and opens the result as a new game, and
 * ExpectReloadChangesNothing compares the documents on both sides of that. RandomPlayTest adds
 * operations that book expected gains and losses in a ledger, compared with the real items after
 * each step. A Restart destroys the old game, so models have to be fetched again after it.
 */
#include "actors/Characters.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "design/content/IReadWatch.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/events/GlobalMapEventDescription.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "inventory/Inventories.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "platform/base/random/Random.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/Reward.h"
#include "tests/support/ModelTest.h"
#include "tests/support/fixtures/LateGame.h"
#include "transport/TransportModels.h"
#include "world/player/Player.h"

#include <cstdlib>
#include <map>
#include <optional>
#include <set>

namespace game {
namespace {

using Counts = std::map<std::string, int>;

// Adds to what `counts` already holds, so calls for several inventories build one total. Cells
// with 5, 5 and 2 wood add 12 under one key.
void AddTo(Counts& counts, const Inventories& inventories) {
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (!cell->IsEmpty()) counts[cell->Stack()->Id()] += cell->Stack()->GetAmount();
        }
    }
}

/// A cell that was emptied saves an empty item id, and loads as a cell that never held anything.
NodePtr WithEmptiedCellsReset(const NodePtr& save) {
    // The match is made on text to reach cells at any depth. It relies on WriteJson putting no
    // spaces here, and finds only nodes whose single key is `stack_id`.
    constexpr std::string_view Emptied = R"({"stack_id":""})";
    std::string text = WriteJson(save);
    // The search resumes where the replacement was written. `{}` cannot match the pattern, so each
    // round removes one occurrence and the loop ends.
    for (size_t at = text.find(Emptied); at != std::string::npos; at = text.find(Emptied, at)) {
        text.replace(at, Emptied.size(), "{}");
    }
    return ParseJson(text).AsNode();
}

/// The path of the first value that differs; empty when the documents are equal, key order included.
std::string FirstDifference(const JsonValue& a, const JsonValue& b) {
    // Equality is judged on the written text, which is why key order counts. For {"x":{"y":1}} and
    // {"x":{"y":2}} the result is "/x/y: 1 became 2".
    if (WriteJson(a) == WriteJson(b)) return "";
    if (a.GetKind() == JsonValue::Kind::Node && b.GetKind() == JsonValue::Kind::Node) {
        for (const JsonEntry& entry : a.AsNode()) {
            const JsonValue* other = b.AsNode()->Find(entry.Key());
            const std::string below = other ? FirstDifference(entry.Value(), *other) : " is missing";
            if (!below.empty()) return "/" + std::string(entry.Key()) + below;
        }
    }
    // Reached by plain values and lists, and by nodes whose entries in `a` all agree with `b`:
    // there `b` has an additional key or another order, so the whole node is shown.
    return ": " + WriteJson(a).substr(0, 200) + " became " + WriteJson(b).substr(0, 200);
}

struct SavedWorldTest : ModelTest {
    // The game is opened in the body, once the base class it uses is ready. As a member it is also
    // destroyed before that base.
    SavedWorldTest() : ModelTest(TestDesign::Shipped) { game.emplace(*this, MakeLateGameSave(*this)); }

    /// Closes the game and starts it again `seconds` later. Returns the save in between.
    NodePtr Restart(double seconds = 0) {
        // Going through text gives a document that shares no node with the running game.
        const NodePtr save = Node(WriteJson(game->Save()));
        now += seconds;
        // emplace destroys the old game before it builds the new one, so the save has to be taken
        // first. The new game gets a copy, which leaves the returned document as it was.
        game.emplace(*this, save->Copy());
        FreeReleased();
        return save;
    }
    void ExpectReloadChangesNothing() {
        // Only this side needs its emptied cells reset, since `after` is written by a game that
        // has just been loaded. That reloaded game stays open, so later steps of a test play on
        // from it.
        const NodePtr before = WithEmptiedCellsReset(Restart());
        const NodePtr after = Node(WriteJson(game->Save()));
        // Loading pauses an ended event at the player's place again. An event site has its event's id.
        const std::string& here = Movement().GlobalMapLocationDescription().Id();
        if (Movement().Events().Contains(here) && !Movement().Events()[here].IsVisible()) {
            // `node` is a copy of the pointer: walking down leaves `before` and `after` at their
            // roots, while Remove still edits the documents they point to.
            for (NodePtr node : {before, after}) {
                for (const char* key : {"player", "global_map", "events", here.c_str()})
                    node = Raw::GetNode(node, key);
                node->Remove("pause_delta_time");
            }
        }
        EXPECT_EQ(FirstDifference(before, after), "");
    }
    // Looked up on each call, because a reference kept across a Restart would point into the
    // closed game.
    GlobalMapMovement& Movement() const { return game->player.GlobalMapMovement(); }

    std::optional<LoadedGame> game;
};

TEST_F(SavedWorldTest, LateGameReloadsToTheSameDocument) {
    const BuilderModel& home = game->Home();
    // These sizes guard the fixture: a nearly empty save would reload unchanged without proving
    // much.
    EXPECT_GE(home.Foundaments().Count() + home.Walls().Count() + home.Furnitures().Count(), 400);
    EXPECT_EQ(game->Workbenches().size(), 20u);
    EXPECT_EQ(game->map->Serialize()->Size(), 5u);
    ExpectReloadChangesNothing();
}

/// Collects the keys that loading looks for and the save does not have.
struct MissingKeys : IReadWatch {
    explicit MissingKeys(const NodePtr& save) {
        AddPaths(save, "");
        RawNodeExtension::SetWatch(this);
    }
    // The watch is a bare pointer to this object, so it must be cleared before the object goes
    // away.
    ~MissingKeys() override { RawNodeExtension::SetWatch(nullptr); }
    void OnRead(const JsonNode& node, std::string_view key) override {
        // Nodes are recognised by address. Reads of nodes outside the save, or of a copy of it,
        // are not found here and are ignored.
        const auto path = paths.find(&node);
        if (path != paths.end() && !node.Find(key)) found.emplace(key, path->second);
    }
    void OnName(const JsonNode& node, std::string_view key, std::string_view, std::string_view) override {
        OnRead(node, key);
    }
    // Items of one list share a path: {"a":{"b":[{},{}]}} files its nodes under "", "/a" and twice
    // under "/a/b[]".
    void AddPaths(const NodePtr& node, const std::string& path) {
        paths[node.Get()] = path;
        for (const JsonEntry& entry : *node) {
            if (entry.Value().GetKind() == JsonValue::Kind::Node) {
                AddPaths(entry.Value().AsNode(), path + "/" + std::string(entry.Key()));
            } else if (entry.Value().GetKind() == JsonValue::Kind::List) {
                for (const JsonValue& item : entry.Value().AsList()) {
                    if (item.GetKind() == JsonValue::Kind::Node)
                        AddPaths(item.AsNode(), path + "/" + std::string(entry.Key()) + "[]");
                }
            }
        }
    }

    std::map<const JsonNode*, std::string> paths;
    std::map<std::string, std::string, std::less<>> found;  // the first path of each key
};

TEST_F(SavedWorldTest, EveryKeyThatLoadingReadsIsSaved) {
    Restart();
    const NodePtr save = game->Save()->Copy();
    // The old game is closed before the watch starts, so its own reads cannot be reported.
    game.reset();
    const MissingKeys missing(save);
    // Passes the very nodes that `missing` has indexed. A copy would have other addresses, and the
    // test would pass without seeing a single read.
    game.emplace(*this, save);
    const std::set<std::string> optional{
        "stack_id",              // of an empty cell
        "map_location_id",       // of an event without a place
        "init_empty_character",  // only a new game has it
        "fb_locale",             // read from older saves, never written
    };
    // Exceptions go by key alone, so a key listed above is excused wherever it occurs.
    for (const auto& [key, path] : missing.found) EXPECT_TRUE(optional.contains(key)) << path << "/" << key;
}

TEST_F(SavedWorldTest, SaveThatNoSceneCouldShowIsRefused) {
    const std::string save = WriteJson(Restart());
    struct Case {
        std::string text, damaged, error;
    };
    // Renaming a key makes it absent, so `avatar_if` must raise an error that names `avatar_id`.
    // The last case puts a 9 in front of the x of the first building found, so 12 would become
    // 912, and the error must name the foundaments.
    const Case cases[] = {
        {R"("home_global_map_id":"home")", R"("home_global_map_id":"hole")", "\"hole\""},
        {R"("avatar_id":"player")", R"("avatar_if":"player")", "\"avatar_id\""},
        {R"("avatar_id":"wolf")", R"("avatar_if":"wolf")", "\"avatar_id\""},
        {R"("workbench":)", R"("workbenah":)", "\"workbench\""},
        {R"("input_inventories":)", R"("input_inventorier":)", "\"workbench\""},
        {R"("building":{"x":)", R"("building":{"x":9)", "\"foundaments\""},
    };
    for (const auto& [text, damaged, error] : cases) {
        SCOPED_TRACE(damaged);
        std::string document = save;
        // Only the first occurrence is damaged. Without a match the case would have nothing to
        // damage, so the test stops there.
        const size_t at = document.find(text);
        ASSERT_NE(at, std::string::npos);
        document.replace(at, text.size(), damaged);
        EXPECT_THAT([&] { const LoadedGame reloaded(*this, Node(document)); },
                    testing::ThrowsMessage<std::exception>(testing::HasSubstr(error)));
    }
}

TEST_F(SavedWorldTest, AfterThirtyDaysWorkbenchesHaveRunDry) {
    // These pointers belong to the open game, so findFires has to run again after the Restart.
    std::vector<FuelWorkbench*> fires;
    const auto findFires = [&] {
        fires.clear();
        for (IWorkbench* workbench : game->Workbenches()) {
            if (workbench->Id() == "campfire") fires.push_back(dynamic_cast<FuelWorkbench*>(workbench));
        }
    };
    struct Case {
        int meat, wood, roastsBefore, roastsAfter;
    };
    // A log burns for two roasts and the output holds ten: limited by input, by fuel, by room.
    const Case cases[] = {{3, 20, 0, 3}, {10, 2, 0, 4}, {10, 20, 8, 10}};
    const auto& campfire = design.BuilderFurnitures()["campfire"];
    // Removes the campfires of the late game, so that index i in `fires` is the fire of case i.
    game->Home().ClearAll();
    for (int x = 0; const Case& it : cases) {
        // Building takes the campfire item out of the bag, so each fire needs one of its own.
        game->player.Character().Inventories().Add(*Stack("campfire"));
        // The fires stand at x = 3, 6 and 9, which keeps them apart.
        game->Home().BuildFurniture(&game->player, x += 3, 0, campfire);
        findFires();
        fires.back()->Update();
        IInventoryCell& output = *fires.back()->OutputInventories().InventoryParts()[0]->Cells()[0];
        if (it.roastsBefore > 0) output.Add(*Stack("roast_meat", it.roastsBefore));
        fires.back()->InputInventories().Add(*Stack("meat", it.meat));
        fires.back()->FuelInventories().Add(*Stack("wood", it.wood));
    }

    Restart(30 * 86400);
    findFires();
    ASSERT_EQ(fires.size(), std::size(cases));
    for (size_t i = 0; i < fires.size(); ++i) {
        fires[i]->Update();
        const int made = cases[i].roastsAfter - cases[i].roastsBefore;
        EXPECT_EQ(fires[i]->OutputInventories().StackAmount("roast_meat"), cases[i].roastsAfter) << i;
        EXPECT_EQ(fires[i]->InputInventories().StackAmount("meat"), cases[i].meat - made) << i;
        // Rounds up, since a log that was lit is gone even if half used: 3 roasts take 2 of 20
        // logs and leave 18, 4 roasts take both of 2, and 2 roasts take 1 and leave 19.
        EXPECT_EQ(fires[i]->FuelInventories().StackAmount("wood"), cases[i].wood - (made + 1) / 2) << i;
    }
}

TEST_F(SavedWorldTest, AfterThirtyDaysTripRaidAndEventsAreOverExceptAPausedOne) {
    const auto& map = Movement().GlobalMapDescription();
    const auto spawn = [&](const char* id) -> const GlobalMapLocationDescription& {
        GlobalMapEvent& event = Movement().Events()[id];
        const auto& location = map.Locations()[event.Description().Locations().front()];
        event.Set(game->player, location, 600, 0);
        return location;
    };
    // A function and not a pointer, because the raid is asked for both before and after the
    // Restart.
    const auto raid = [&] { return game->player.HomeAssaults().Get<HomeAssaultModel>("0"); };
    Movement().LeaveCurrentLocation();
    spawn("bike");
    // The player heads for the airdrop and leaves the bike event elsewhere, which gives one event
    // at the player's place and one away from it.
    Movement().MoveToPoint(spawn("airdrop"));
    raid()->Activate();
    ASSERT_EQ(raid()->State(), HomeAssaultModel::RUN);

    Restart(30 * 86400);
    for (int frame = 0; frame < 2; ++frame) game->player.UpdateTime(now += 0.1);
    EXPECT_FALSE(Movement().IsMoving());
    EXPECT_EQ(raid()->State(), HomeAssaultModel::DEACTIVE);
    // The trip ends at the airdrop, and the event where the player stands is paused, so it
    // outlives the thirty days while the others must be over.
    for (const auto& [id, event] : Movement().Events()) EXPECT_EQ(event->IsVisible(), id == "airdrop") << id;
}

/// Random play. Every operation books in `ledger` what the design data says it gives and takes, and after
/// each one the items of the player, the home and the motorcycle must match the ledger, and its fuel `tank`.
struct RandomPlayTest : SavedWorldTest {
    // The upper end is excluded: Roll(4) gives 0 to 3, so a result can serve as an index.
    int Roll(size_t count) { return random.Int(0, static_cast<int>(count)); }
    template <class List>
    auto Pick(const List& list) {
        // Stepping with std::next lets this work on maps as well as arrays. The list must not be
        // empty, as there would be no element to return.
        return *std::next(std::begin(list), Roll(std::distance(std::begin(list), std::end(list))));
    }
    template <class T>
    const T& PickFrom(const Descriptions<T>& table) {
        return *std::next(table.begin(), Roll(table.Size()))->item;
    }
    Inventories& Bag() const { return game->player.Character().Inventories(); }
    TransportModel& Bike() const { return *game->player.Transport().Get<TransportModel>("motorcycle"); }

    // Has to cover each place where an operation can put items. A drag into an inventory missing
    // from this sum would look like a loss.
    Counts CountItems() const {
        Counts counts;
        AddTo(counts, Bag());
        AddTo(counts, game->player.Character().Equip());
        AddTo(counts, Bike().Slots());
        AddTo(counts, Bike().Inventories());
        for (const auto& slot : game->player.PlayerTraderModel().Items()) {
            if (slot->Inventories()) AddTo(counts, *slot->Inventories());
        }
        for (IFurnitureBuilding* chest : game->Home().Furnitures().Get("container")) {
            AddTo(counts, *chest->Get<Inventories>("inventories"));
        }
        for (IWorkbench* workbench : game->Workbenches()) {
            AddTo(counts, workbench->InputInventories());
            AddTo(counts, workbench->OutputInventories());
            if (auto* fire = dynamic_cast<FuelWorkbench*>(workbench)) AddTo(counts, fire->FuelInventories());
        }
        return counts;
    }

    /// Puts items into the bag, throwing everything else away when it is full. Returns their cell.
    int Gather(const std::string& id, int amount) {
        if (Bag().OccupiedCellsCount() == Bag().CellsCount()) {
            Counts thrownAway;
            AddTo(thrownAway, Bag());
            // Booked before ClearCells, while the bag can still tell what is lost.
            for (const auto& [item, count] : thrownAway) ledger[item] -= count;
            Bag().ClearCells();
        }
        const auto stack = Stack(id, amount);
        // Books what the stack really holds, which need not be the amount asked for.
        ledger[id] += stack->GetAmount();
        Bag().Add(*stack);
        // The first cell with this id wins, so the result can be an older stack of the same item
        // instead of the one just added.
        int index = 0;
        for (const auto& cell : Bag().InventoryParts()[0]->Cells()) {
            if (!cell->IsEmpty() && cell->Stack()->Id() == id) break;
            ++index;
        }
        return index;
    }
    void Drag(Inventories& from, int fromCell, Inventories& to, int toCell) {
        // An empty source or a refused move simply does nothing. Drags run between inventories
        // that CountItems covers, so the totals stay equal and nothing is booked either way.
        if (from.InventoryParts()[0]->Cells()[fromCell]->IsEmpty()) return;
        if (from.CheckDragItemTo(0, fromCell, to, 0, toCell))
            from.DragItemTo(0, fromCell, to, 0, toCell, true);
    }

    /// Gathers the price of the first grade, and books it if `build` builds.
    template <class Build>
    bool BuildGraded(const char* section, const std::string& id, Build build) {
        const std::string grade =
            Raw::GetStringList(Raw::GetNode(design.GetNode(section), id), "grades").front();
        const NodePtr price = Raw::GetNode(
            Raw::GetNode(Raw::GetNode(design.GetNode("builder_grades"), grade), "price"), "stacks");
        const std::string item(price->begin()->Key());
        const int amount = Raw::GetInt(price, item, 0);
        Gather(item, amount);
        // Gather has already booked the material, so a refusal needs no undoing: it stays in the
        // bag. A price of 20 is booked as +20 and, once built, as -20.
        if (!build()) return false;
        ledger[item] -= amount;
        return true;
    }
    bool BuildFloor() {
        const auto& floor = PickFrom(design.BuilderFoundaments());
        const int x = Roll(Side), y = Roll(Side);
        return BuildGraded("builder_foundaments", floor.Id(), [&] {
            if (game->Home().CheckBuildFoundament(&game->player, x, y, floor) != ECheckBuilding::OK)
                return false;
            game->Home().BuildFoundament(&game->player, x, y, floor);
            return true;
        });
    }
    bool BuildWall() {
        const auto& wall = PickFrom(design.BuilderWalls());
        // Walls have coordinates of their own, derived here from a random foundament cell and one
        // of its four sides.
        const auto [x, y] = BuilderModel::FoundamentToWallCoords(Roll(Side), Roll(Side), Roll(4));
        return BuildGraded("builder_walls", wall.Id(), [&] {
            if (game->Home().CheckBuildWall(&game->player, x, y, wall) != ECheckBuilding::OK) return false;
            game->Home().BuildWall(&game->player, x, y, wall);
            return true;
        });
    }
    bool RemoveFloor() {
        const GradeableBuilding& floor = *Pick(game->Home().Foundaments().Values());
        // Removing a floor books nothing, so the test also fails if the material were handed back.
        if (game->Home().CheckRemoveFoundament(floor.X(), floor.Y()) != ECheckBuilding::OK) return false;
        game->Home().RemoveFoundament(floor.X(), floor.Y());
        return true;
    }
    bool PlaceFurniture() {
        const auto& piece =
            design.BuilderFurnitures()[Pick(std::array{"chest", "campfire", "sawhorse", "lantern"})];
        const int x = Roll(Side), y = Roll(Side);
        Gather(piece.Id(), 1);
        if (game->Home().CheckBuildFurniture(&game->player, x, y, piece) != ECheckPlaceFurnitureState::OK)
            return false;
        game->Home().BuildFurniture(&game->player, x, y, piece);
        --ledger[piece.Id()];
        return true;
    }
    bool PickUpFurniture() {
        const IFurnitureBuilding& piece = *Pick(game->Home().Furnitures().Values());
        if (game->Home().CheckRemoveFurniture(&game->player, piece.X(), piece.Y()) !=
            ECheckRemoveFurnitureState::OK)
            return false;
        // Booked before the removal, because `piece` refers to the building that is about to go.
        ++ledger[piece.Id()];
        game->Home().RemoveFurniture(&game->player, piece.X(), piece.Y());
        return true;
    }
    bool MoveFurniture() {
        const IFurnitureBuilding& piece = *Pick(game->Home().Furnitures().Values());
        const int x = Roll(Side), y = Roll(Side);
        // A move books nothing: whatever the piece holds has to move with it.
        if (!game->Home().CheckTranslateFurniture(piece.X(), piece.Y(), x, y)) return false;
        game->Home().TranslateFurniture(piece.X(), piece.Y(), x, y);
        return true;
    }

    /// Runs `produce`, and books one reward for every whole price that left the input, and the fuel that
    /// burnt.
    template <class Produce>
    void BookProduction(IWorkbench& workbench, Produce produce) {
        auto* fire = dynamic_cast<FuelWorkbench*>(&workbench);
        // Taken before `produce` runs, since only the difference shows what was used.
        Counts input, fuel;
        AddTo(input, workbench.InputInventories());
        if (fire) AddTo(fuel, fire->FuelInventories());
        produce();
        for (const auto& [id, seconds] : workbench.Description().Recipes()) {
            const auto& recipe = design.WorkbenchRecipes()[id];
            const auto& [item, price] = recipe.Price();
            // With a price of 2, an input that falls from 7 to 3 gives 2 periods: 4 items are
            // booked out and 2 rewards in. A fall to 2 also gives 2 periods, and the fifth item
            // then shows up as a ledger mismatch. No two recipes of a workbench may share an input
            // item, or its use would be booked twice.
            const int periods = (input[item] - workbench.InputInventories().StackAmount(item)) / price;
            EXPECT_GE(periods, 0) << id;
            ledger[item] -= periods * price;
            ledger[recipe.RewardStack().first] += periods * recipe.RewardStack().second;
        }
        // For a workbench without fire `fuel` is empty, so the null `fire` is not touched.
        for (const auto& [item, before] : fuel)
            ledger[item] -= std::max(0, before - fire->FuelInventories().StackAmount(item));
    }
    IWorkbench& OpenWorkbench() {
        IWorkbench& workbench = *Pick(game->Workbenches());
        // Production that is due since the last visit is booked first, so that callers measure
        // only the effect of their own actions.
        BookProduction(workbench, [&] { workbench.Update(); });
        return workbench;
    }
    bool LoadWorkbench() {
        IWorkbench& workbench = OpenWorkbench();
        const auto& recipe = design.WorkbenchRecipes()[Pick(workbench.Description().Recipes()).first];
        auto* fire = dynamic_cast<FuelWorkbench*>(&workbench);
        // No time passes here, so the fire's seconds rise only by lighting a fuel item.
        const double seconds = fire ? fire->Fuel() : 0;
        Drag(Bag(), Gather(recipe.Price().first, 1 + Roll(8)), workbench.InputInventories(), 0);
        // Makes room in the output now and then; the target cell is random, so the move may be
        // refused.
        Drag(workbench.OutputInventories(), 0, Bag(), Roll(Bag().CellsCount()));
        if (!fire) return true;
        Drag(Bag(), Gather(Pick(fire->Description().Fuel()).first, 1 + Roll(3)), fire->FuelInventories(), 0);
        // The rise in seconds tells which fuel was lit: if it equals the burning time of an item,
        // one of that item is gone. This needs fuels with different burning times, and the
        // tolerance absorbs rounding.
        for (const auto& [item, burns] : fire->Description().Fuel()) {
            if (std::abs(fire->Fuel() - seconds - burns) < 1e-3) --ledger[item];
        }
        return true;
    }
    bool Skip() {
        IWorkbench& workbench = OpenWorkbench();
        const bool all = Roll(2);
        if (!(all ? workbench.CheckSkipAll(&game->player) : workbench.CheckSkip(&game->player))) return false;
        // OpenWorkbench has booked the regular production already, so what is booked here comes
        // from the skip alone.
        BookProduction(workbench,
                       [&] { all ? workbench.SkipAll(&game->player) : workbench.Skip(&game->player); });
        return true;
    }

    bool Trade() {
        PlayerTraderItemModel& slot = *game->player.PlayerTraderModel().Items()[Roll(3)];
        // A slot with no offer or no trades left is restocked first; otherwise this operation
        // would soon be refused each time.
        if (!slot.CheckTraderInfo() || !slot.CheckTradeCount())
            design.Rewards()["pedlar_arrives"].Reward().Award(&game->player);
        // Copies, so that the booking after Trade still uses the terms that were traded on.
        const TradeGoods price = *slot.RecipePrice(), reward = *slot.RecipeReward();
        // Gathers between 1 and twice the price, so that both refused and accepted trades occur.
        // For a price of 5 that is 1 to 10.
        Drag(Bag(), Gather(price.stackId, 1 + Roll(2 * price.amount)), *slot.Inventories(), 0);
        const bool trades = slot.CheckTrade(&game->player);
        if (trades) {
            slot.Trade(&game->player);
            ledger[price.stackId] -= price.amount;
            ledger[reward.stackId] += reward.amount;
        }
        // What stays in the slot would leave with the trader.
        ledger[price.stackId] -= slot.Inventories()->StackAmount(price.stackId);
        slot.Inventories()->ClearCells();
        return trades;
    }
    /// Pours a spirit into the tank, or drains the tank into a flask, and unloads a cargo cell.
    bool Refuel() {
        constexpr int Cell = TransportModel::FuelCellIndex;
        // Three rolls out of four fill the tank, which gives the rides fuel to use.
        const bool fills = Roll(4) > 0;
        Drag(Bag(), Gather(fills ? "spirit" : "empty_bottle", 1 + Roll(2)), Bike().Slots(), Cell);
        Drag(Bike().Inventories(), Roll(Bike().Inventories().CellsCount()), Bag(), Roll(Bag().CellsCount()));
        if (!Bike().CheckAvailableToFuel(game->player)) return false;
        // Read from the cell and not taken from `fills`, because the drag may have been refused
        // and left an item from an earlier step there. It is read before UseFuel changes the cell.
        const bool isSpirit = Bike().Slots().InventoryParts()[0]->Cells()[Cell]->Stack()->Id() == "spirit";
        const int poured = isSpirit ? 1 : -1;
        Bike().UseFuel(game->player);
        // Filling turns one spirit into an empty bottle and adds 10 to the tank; with `poured` at
        // -1 the same lines book the reverse.
        ledger["spirit"] -= poured;
        ledger["empty_bottle"] += poured;
        tank += 10 * poured;
        return true;
    }
    /// Leaves the location that the player is inside, on foot.
    bool SetOff(const GlobalMapLocationDescription& destination) {
        if (!Movement().IsInsideLocation() || destination.Levels().empty()) return false;
        Movement().LeaveCurrentLocation();
        // The check follows the departure, so a refusal leaves the player outside the location.
        // The next Travel then enters it again.
        if (!Movement().CheckMoveToPoint(destination)) return false;
        // Comes before MoveToPoint, while the current location is still the one being left.
        game->map->FreeLocation(Movement().GlobalMapLocationDescription().Id(), 0, false);
        Movement().MoveToPoint(destination);
        return true;
    }
    /// One fuel lasts 12 units; a tank that runs dry leaves the rest to be walked.
    bool Ride() {
        Bike().Ride();
        const auto& destination = PickFrom(Movement().GlobalMapDescription().Locations());
        const TransportModel* vehicle = game->player.Transport().GetCurrent();
        if (Movement().CheckRideToPoint(destination, vehicle) != CheckRideResult::Avalable) return false;
        // Measured before SetOff starts the movement, as the expectations below depend on the
        // distance from the starting point.
        const double distance = Movement().GetStartDistance(destination);
        if (!SetOff(destination)) return false;
        Movement().Ride(Bike());
        // A tank of 10 reaches 120 units. For a distance of 150 the expected value is 120 / 6 + 30
        // / 0.5 = 80.
        const double ridden = std::min(distance, 12 * tank);
        EXPECT_NEAR(Movement().TsLast(), ridden / 6 + (distance - ridden) / 0.5, 0.02);
        // Each started stretch of 12 units costs one fuel: a distance of 100 gives 8.33 and costs
        // 9. Rounding to hundredths first keeps a distance of 120.0000001 at 10 instead of 11.
        tank = std::max(0.0, tank - std::ceil(std::round(distance * 100) / 1200));
        return true;
    }
    bool Travel() {
        // Each call takes one step of a trip: it enters the place where the player has arrived, or
        // sets off from inside one. On the way it is refused until time has passed.
        if (Movement().IsMoving()) return false;
        const std::string here = Movement().GlobalMapLocationDescription().Id();
        if (!Movement().IsInsideLocation()) {
            Movement().EnterCurrentLocation();
            game->map->GetLocation(game->player, here, 0);
            if (here == "home") game->player.Transport().ResetRide();
            return true;
        }
        if (!SetOff(PickFrom(Movement().GlobalMapDescription().Locations()))) return false;
        if (Roll(2) && Movement().CheckBoostMovement()) Movement().BoostMovement();
        return true;
    }
    bool PassTime() {
        // Books nothing, so UpdateTime must not move items by itself. What workbenches produce
        // meanwhile is booked when OpenWorkbench updates them.
        game->player.UpdateTime(now += random.Float(0.1f, 90));
        return true;
    }

    static constexpr int Side = 30;
    // The fixed seed repeats the same play on each run, so a failing step can be reached again.
    Random random{7};
    // Starts with what the late game already holds. The base class has opened the game by the time
    // this initialiser runs.
    Counts ledger = CountItems();
    double tank = Bike().Fuel().Amount();
};

TEST_F(RandomPlayTest, ConservesItemsAndReloadsToTheSameDocument) {
    using Self = RandomPlayTest;
    // Failure messages give the position in this list, and the dice pick by it, so adding or
    // reordering entries changes the whole course of play.
    const std::array operations{&Self::BuildFloor,
                                &Self::BuildWall,
                                &Self::RemoveFloor,
                                &Self::PlaceFurniture,
                                &Self::PickUpFurniture,
                                &Self::MoveFurniture,
                                &Self::LoadWorkbench,
                                &Self::Skip,
                                &Self::Trade,
                                &Self::Travel,
                                &Self::PassTime,
                                &Self::Refuel,
                                &Self::Ride};
    std::array<int, operations.size()> performed{};
    const char* setting = std::getenv("RANDOM_PLAY_STEPS");
    // Text that is not a number gives 0 steps, and the last loop then reports each operation as
    // refused.
    const int steps = setting ? std::atoi(setting) : 3000;
    for (int step = 1; step <= steps; ++step) {
        const int operation = Roll(operations.size());
        performed[operation] += (this->*operations[operation])();
        // CountItems has no entry for an item that is gone, so entries at zero must go before the
        // maps can be equal. Negative ones stay and fail the comparison.
        std::erase_if(ledger, [](const auto& it) { return it.second == 0; });
        ASSERT_EQ(CountItems(), ledger) << "step " << step << ", operation " << operation;
        // An exact comparison works because `tank` changes by whole amounts: tens when fuelling,
        // rounded-up counts when riding.
        ASSERT_EQ(Bike().Fuel().Amount(), tank) << "step " << step << ", operation " << operation;

        if (step % 500 != 0) continue;
        // Loading rebuilds the enemy bases that are due; so does a visit.
        for (const char* base : {"Enemy_Base_01_9", "Enemy_Base_01_10", "rook_keep"})
            game->map->GetLocation(game->player, base, 0);
        // Runs six times in 3000 steps. Play goes on in the reloaded game with the same ledger, so
        // items lost in loading would also show at the next step.
        ExpectReloadChangesNothing();
    }
    // An operation that never succeeded would leave its rule untested while the test still passed.
    for (size_t i = 0; i < performed.size(); ++i)
        EXPECT_GT(performed[i], 0) << "operation " << i << " was always refused";
}

}  // namespace
}  // namespace game
