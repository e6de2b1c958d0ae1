/*
 * Measures two costs of the rules: building a large table of them from design data, and checking
 * one requirement again and again. The first is judged by time, the second by heap allocations.
 * Both fill the factory first and prepare their data before the loop, so that the setup stays out
 * of the result.
 */
#include "design/GameContext.h"
#include "rules/Entity.h"
#include "rules/IRequirement.h"
#include "rules/RegisterRules.h"
#include "rules/amounts/Amount.h"
#include "rules/requirements/Requirement.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Bench.h"

#include <array>

namespace game {
namespace {

/// A table of rules typical of the design data: most are small, some hold others.
NodePtr MixedRules(int count) {
    constexpr auto rules = std::to_array<std::string_view>({
        R"({"type":"true"})",
        R"({"type":"greater","first":{"type":"resource","resource":"energy"},"second":{"type":"single","amount":5}})",
        R"({"type":"and","requirements":[{"type":"probability","probability":0.5},
            {"type":"not","requirement":{"type":"external","id":"night"}}]})",
        R"({"type":"operation","operation":{"type":"lesser"},"first":{"type":"ts_now"},
            "second":{"type":"sum","amounts":[{"type":"resource","resource":"cooldown"},{"type":"single","amount":60}]}})",
        R"({"type":"string_argument","argument":"kind","value":"wolf"})",
    });
    const NodePtr table = JsonNode::Make(count);
    for (int i = 0; i < count; ++i) {
        // The texts repeat in turn: with five of them, rule_7 gets the one at index 2, the "and".
        // A count of 10000 holds each text 2000 times.
        table->Set("rule_" + std::to_string(i), ParseJson(rules[i % rules.size()]));
    }
    return table;
}

void TenThousandEntriesOfDesignData(benchmark::State& state) {
    FactoryManager::Init(RegisterRules);
    const NodePtr rules = MixedRules(10000);
    for (auto _ : state) {
        // Parsing was done by `MixedRules`, so an iteration covers building the containers and
        // destroying them again.
        benchmark::DoNotOptimize(Description::BuildDictionaryDescription<RequirementContainer>(rules));
    }
    bench::Target::Time(state, 20);
}
BENCHMARK(TenThousandEntriesOfDesignData)->Unit(benchmark::kMillisecond);

void AllocationsOfARequirementOnAResource(benchmark::State& state) {
    FactoryManager::Init(RegisterRules);
    Entity player("player");
    ResourceCollection resources(ParseJson(R"({"energy":{"type":"static_resource"}})").AsNode(),
                                 JsonNode::Make());
    // The "resource" amount finds its number through this property of the player, so it has to be
    // added before the first check.
    player.AddProperty("resources", &resources);
    const auto requirement = Description::BuildTypedDescription<IRequirement>(
        ParseJson(
            R"({"type":"greater","first":{"type":"resource","resource":"energy"},"second":{"type":"single"}})")
            .AsNode());
    // Read after all setup, so that allocations made by parsing and building do not count.
    const int64_t before = bench::Allocations();
    for (auto _ : state) benchmark::DoNotOptimize(requirement->Check(&player));
    // The difference covers the whole loop and is not divided by the iterations, so even a single
    // allocation in the first check exceeds the limit of 0.
    bench::Target::AtMost(state, bench::Allocations() - before, 0);
}
BENCHMARK(AllocationsOfARequirementOnAResource);

}  // namespace
}  // namespace game
