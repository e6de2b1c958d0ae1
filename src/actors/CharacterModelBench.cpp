/*
 * Times two operations on a character: loading it from a save and serializing it again, and
 * looking up its weapon. `Survivor` prepares the design data and one save, and each benchmark
 * builds its characters from these. That preparation stays outside the timed loops.
 */
#include "actors/CharacterModel.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "design/content/DesignFiles.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "model/RegisterModel.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

/// The shipped survivor, fully dressed and with a full bag.
struct Survivor : ITsNow {
    Survivor() {
        FactoryManager::Init(RegisterModel);
        // The clock and the design go into the context before any character is built, since the
        // constructor of `CharacterModel` reads both from there.
        context.SetTsNow(this);
        context.SetDesign(&design);
        RegisterModel(design);
        design.CreateReference(DesignFiles().Document());

        // Copied, because the loop below adds stats that must not end up in the shared design
        // data.
        description = design.GetNode("characters")->Find("default")->AsNode()->Copy();
        const NodePtr stats = description->Find("stats")->AsNode();
        // Tops the stats up to 20: an entry with 12 gets `stat_0` to `stat_7`, one with 20 or more
        // gets none.
        for (int i = 0; stats->Size() < 20; ++i) {
            stats->Set("stat_" + std::to_string(i), ParseJson(R"({"type":"static_resource"})"));
        }
        CharacterModel character("default", description,
                                 ParseJson(R"({"avatar_id":"player","inventories":{"0":{"id":"pockets"}},
                                               "equip":{"0":{"id":"character_equip"}}})")
                                     .AsNode());
        const auto give = [](Inventories& inventories, std::initializer_list<const char*> items) {
            for (const char* item : items) {
                const auto stack = InventoryStack::Build(item);
                stack->ChangeAmount(1);
                inventories.Add(*stack);
            }
        };
        give(character.Equip(), {"axe", "backpack", "boots", "hat", "shirt", "trousers", "berries"});
        give(character.Inventories(), {"wood", "stone", "meat", "bandage", "club"});
        // The character itself ends with this constructor; only its serialized form is kept for
        // the benchmarks.
        save = character.Serialize();
    }
    // A fixed time, so every run works with the same clock.
    double Now() const override { return 1000; }

    GameContext context;
    References design;
    NodePtr description, save;
};

/// 20 stats, 24 cells, 7 worn items.
void LoadACharacter(benchmark::State& state) {
    const Survivor survivor;
    for (auto _ : state) {
        const CharacterModel character("default", survivor.description, survivor.save);
        benchmark::DoNotOptimize(character.Serialize());
        // Called inside the loop, so its cost is part of the measured time.
        FreeReleased();
    }
    bench::Target::Time(state, 60);
}
BENCHMARK(LoadACharacter)->Unit(benchmark::kMicrosecond);

/// Behaviours and followers read it many times a second.
void TheWeaponOfACharacter(benchmark::State& state) {
    const Survivor survivor;
    const CharacterModel character("default", survivor.description, survivor.save);
    // Takes the address, so that the lookup is timed and not a copy of the description.
    for (auto _ : state) benchmark::DoNotOptimize(&character.Weapon());
    bench::Target::Time(state, 100);
}
BENCHMARK(TheWeaponOfACharacter);

}  // namespace
}  // namespace game
