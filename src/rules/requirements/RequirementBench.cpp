/*
 * Measures one Check of a nested requirement tree. Parsing, the design table, the resources and
 * the tree are set up once before the timed loop, so only the walk through the rules counts.
 */
#include "design/GameContext.h"
#include "design/References.h"
#include "rules/Entity.h"
#include "rules/RegisterRules.h"
#include "rules/requirements/Requirement.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

constexpr const char* Resources =
    R"({"wood": {"type": "static_resource"}, "gold": {"type": "static_resource"}})";

constexpr const char* Named = R"({
    "rich": {"type": "not", "requirement": {"type": "resource", "resource": "gold", "amount": 100}}})";

// The ten include the two rules behind "rich". With gold below 5 and wood not negative, all three
// children hold, so the "and" reaches the last of them.
constexpr const char* TenRules = R"({"type": "and", "requirements": [
    {"type": "or", "requirements": [{"type": "false"}, {"type": "resource", "resource": "wood"}]},
    {"type": "external", "id": "rich"},
    {"type": "greater", "first": {"type": "single", "amount": 5},
                        "second": {"type": "resource", "resource": "gold"}}]})";

/// The AI and the UI check such trees many times a second.
void ChecksATreeOfTenRules(benchmark::State& state) {
    const auto node = [](const char* text) { return ParseJson(text).AsNode(); };
    FactoryManager::Init(RegisterRules);
    GameContext context;
    References design;
    context.SetDesign(&design);
    // The external child looks "rich" up in this table during Check, so it has to be filled before
    // the loop.
    design.Requirements.Set(Description::BuildDictionaryDescription<RequirementContainer>(node(Named)));
    ResourceCollection resources(node(Resources), JsonNode::Make());
    Entity player("player");
    // One collection stands in under all these names.
    for (const char* part : {"character", "randoms", "researches", "trader", "resources"}) {
        player.AddProperty(part, &resources);
    }
    const auto requirement = Description::BuildTypedDescription<IRequirement>(node(TenRules));

    // Keeps the compiler from dropping a check whose result is unused.
    for (auto _ : state) benchmark::DoNotOptimize(requirement->Check(&player));
    bench::Target::Time(state, 300);
}
BENCHMARK(ChecksATreeOfTenRules);

}  // namespace
}  // namespace game
