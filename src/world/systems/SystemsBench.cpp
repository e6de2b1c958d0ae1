/*
 * Measures what the character systems cost per frame. One benchmark updates the action queues of
 * many idle characters; the other runs one fully equipped character through four systems in an
 * Engine. Both take their characters from World, which registers the factories and fills the
 * context and the design in its constructor, so it has to exist before a character is created.
 * Each states its time limit after the loop.
 */
#include "actors/RegisterActors.h"
#include "ai/RegisterAi.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/RegisterInventory.h"
#include "rules/IEffect.h"
#include "rules/IState.h"
#include "rules/RegisterRules.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Bench.h"
#include "world/Engine.h"
#include "world/systems/ActionSystem.h"
#include "world/systems/ConsumableSystem.h"
#include "world/systems/EffectSystem.h"
#include "world/systems/UseDurabilitySystem.h"

namespace game {
namespace {

constexpr double Frame = 1.0 / 30;

/// Characters as the player's: with needs, equipment and an effect.
struct World : ITsNow {
    World() {
        FactoryManager::Init([](FactoryBuilder& factory) {
            RegisterRules(factory);
            RegisterInventory(factory);
            RegisterActors(factory);
            RegisterAi(factory);
        });
        context.SetTsNow(this);
        context.SetDesign(&design);
        // The torch loses 1 every four simulated seconds, which is once in 120 frames, so with
        // 1000000000 to lose it stays equipped for the whole run and the durability system keeps
        // finding work.
        design.Open(ParseJson(R"({
            "inventories": {"body": {"cells": {
                "0": {"type": "tag", "tag": "weapon"}, "1": {"type": "tag", "tag": "head"},
                "2": {"type": "tag", "tag": "body"}, "3": {"type": "tag", "tag": "legs"},
                "4": {"type": "tag", "tag": "feet"}, "5": {"type": "tag", "tag": "quick"}}}},
            "inventory_stacks": {"torch": {"type": "use_durability", "max_durability": 1000000000, "dot": 1}}})")
                        .AsNode());
        design.States.Set({});
        design.Effects.Set(Description::BuildTypedDictionaryDescription<IEffectDescription>(
            ParseJson(R"({"bleeding":{"type":"tick","time":4,"reward":{"type":"empty"}}})").AsNode()));
    }
    double Now() const override { return now; }

    // The huge maximums keep hunger and thirst from filling up. ConsumableSystem then takes its
    // early return on each pass, and the character does not die in the middle of the measurement.
    Owned<CharacterModel> Create() const {
        return MakeOwned<CharacterModel>("default",
                                         ParseJson(R"({"stats": {
                "health": {"type": "limited_resource", "max_amount": 100},
                "armor": {"type": "static_resource"},
                "move_speed": {"type": "static_resource"},
                "hunger": {"type": "consumable_resource", "period": 60, "step": 1, "maximum": 1000000000},
                "thirst": {"type": "consumable_resource", "period": 60, "step": 1, "maximum": 1000000000},
                "defecate": {"type": "consumable_resource", "period": 60, "step": 1, "maximum": 1000000000},
                "cleanliness": {"type": "consumable_resource", "period": 60, "step": 1, "maximum": 1000000000}}})")
                                             .AsNode(),
                                         ParseJson(R"({"stats": {"health": {"amount": 100}},
                          "equip": {"0": {"id": "body", "inventory": {"cells": {"0": {"stack_id": "torch"}}}}},
                          "effects": {"effects": [{"id": "bleeding"}]}})")
                                             .AsNode());
    }

    GameContext context;
    References design;
    // The clock behind Now(). It stands still unless a benchmark moves it.
    double now = 1000;
};

void ActionsOfIdleCharacters(benchmark::State& state) {
    const World world;
    std::vector<Owned<CharacterModel>> characters(state.range());
    ActionSystem system;
    // The vector owns the characters and the system gets references. The system is declared later,
    // so it is destroyed first.
    for (auto& character : characters) system.Add(*(character = world.Create()));
    for (auto _ : state) system.Update(Frame);
    // The limit grows with the number of characters: 0.03 ms for 200, 0.12 ms for 800.
    bench::Target::Time(state, 0.03 * state.range() / 200);
}
BENCHMARK(ActionsOfIdleCharacters)->Arg(200)->Arg(800)->Unit(benchmark::kMillisecond);

void PlayerCharacterSystems(benchmark::State& state) {
    World world;
    const Owned<CharacterModel> character = world.Create();
    for (const char* need : {"hunger", "thirst", "defecate", "cleanliness"}) {
        // A need that is not running fails the first test in IsAtMaximum, so its amount would not
        // even be compared.
        character->Stats().Get<ConsumableResource>(need).SetIsRunning(true);
    }
    ActionSystem action;
    EffectSystem effect;
    UseDurabilitySystem useDurability({"weapon"});
    ConsumableSystem consumable(2);
    Engine engine;
    engine.Add(action);
    engine.Add(effect);
    engine.Add(useDurability);
    engine.Add(consumable);
    action.Add(*character);
    effect.Add(*character);
    useDurability.Add(*character);
    consumable.Add(*character);
    for (auto _ : state) {
        // The clock moves by the same step as the systems, so that the needs, updated by absolute
        // time, and the systems, updated by elapsed time, stay together.
        world.now += Frame;
        character->ServerUpdate(world.now);
        engine.Update(Frame);
    }
    // The 0.01 ms covers the whole turn, ServerUpdate included, not just the engine.
    bench::Target::Time(state, 0.01);
}
BENCHMARK(PlayerCharacterSystems)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
