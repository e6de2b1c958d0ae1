/*
 * Times a lookup of the key added last, so the linear search passes six others first; from the
 * second call on, the cached cast is reused.
 */
#include "rules/Entity.h"
#include "rules/Property.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

void EntityPropertyLookup(benchmark::State& state) {
    Entity entity("wolf");
    PrimitiveProperty<int> part(1);
    for (const char* key : {"stats", "inventories", "equip", "effects", "states", "rotation", "position"}) {
        entity.AddProperty(key, &part);
    }
    for (auto _ : state) benchmark::DoNotOptimize(entity.Get<PrimitiveProperty<int>>("position"));
    bench::Target::Time(state, 20);
}
BENCHMARK(EntityPropertyLookup);

}  // namespace
}  // namespace game
