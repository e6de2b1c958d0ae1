/*
 * Times dragging one stack to a second container and back, including the events that both
 * containers raise to their listeners. Since the second move undoes the first, each iteration
 * starts from the same contents.
 */
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/RegisterInventory.h"
#include "inventory/stacks/InventoryStack.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

/// A loot dialog: two chests of 30 cells, each observed by a screen, a workbench and the save.
void MoveAStackToAnotherContainer(benchmark::State& state) {
    FactoryManager::Init(RegisterInventory);
    References design;
    GameContext context;
    context.SetDesign(&design);
    const NodePtr cells = JsonNode::Make(30);
    for (int i = 0; i < 30; ++i) cells->Set(std::to_string(i), ParseJson(R"({"type":"simple"})"));
    const NodePtr document = ParseJson(R"({
        "inventory_stacks": {"wood": {"type": "limited", "max_amount": 20, "tags": ["fuel", "material"],
                                      "use_behaviour": {"type": "food", "health": 1}}},
        "inventories": {"chest": {}}})")
                                 .AsNode();
    // The generated cells must be in the document before the design opens it and the containers
    // are built from it.
    document->Find("inventories")->AsNode()->Find("chest")->AsNode()->Set("cells", cells);
    design.Open(document);

    struct : Tracked {
        void OnChanged(Inventories&) { ++changes; }
        int64_t changes = 0;
    } listener;
    const NodePtr save = ParseJson(R"({"0":{"id":"chest"}})").AsNode();
    Inventories from(nullptr, save), to(nullptr, save);
    for (Inventories* it : {&from, &to}) {
        for (int i = 0; i < 3; ++i) it->InventoryChanged.Add<&decltype(listener)::OnChanged>(&listener);
    }
    from.Add(*InventoryStack::Build("wood", ParseJson(R"({"amount":7})").AsNode()));

    for (auto _ : state) {
        // Cell 29 is the last of the 30 and is empty, so this is a plain move without a merge or
        // swap.
        from.DragItemTo(0, 0, to, 0, 29, false);
        to.DragItemTo(0, 29, from, 0, 0, false);
        // Removed stacks live on until they are freed here; without this call they would pile up
        // over the iterations.
        FreeReleased();
    }
    state.counters["changes"] = static_cast<double>(listener.changes);
    // The target is 5000 nanoseconds for each move, 10000 for the pair.
    bench::Target::Time(state, 2 * 5000);  // nanoseconds for two moves
}
BENCHMARK(MoveAStackToAnotherContainer);

}  // namespace
}  // namespace game
