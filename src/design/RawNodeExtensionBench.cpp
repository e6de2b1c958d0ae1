/*
 * Times one integer read by key from a node of twelve entries, taking the keys in rotation so that
 * the figure covers all of them and not one favourable key.
 */
#include "design/RawNodeExtension.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

void KeyedReadOfATypedValue(benchmark::State& state) {
    const NodePtr node = JsonNode::Make();
    const std::string keys[] = {"type",   "price", "weight", "durability", "stackable", "icon",
                                "reward", "tags",  "amount", "maximum",    "level",     "duration"};
    for (const std::string& key : keys) node->Set(key, 1);
    size_t i = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(RawNodeExtension::GetInt(node, keys[i], 0));
        // Wraps after index 11, the last key, without a division in the timed loop.
        i = i == 11 ? 0 : i + 1;
    }
    bench::Target::Time(state, 20);
}
BENCHMARK(KeyedReadOfATypedValue);

}  // namespace
}  // namespace game
