/*
 * Measures how long the game needs to turn encoded design data into built tables. A generated
 * document of about four megabytes is encoded once before the loop; each pass then decodes, parses
 * and builds it with a new References. The factory is filled first, since the rules are created by
 * their type keys.
 */
#include "design/Codecs.h"
#include "design/Factory.h"
#include "design/References.h"
#include "rules/RegisterRules.h"
#include "tests/support/Bench.h"

namespace game {
namespace {

/// As many small rules as make four megabytes of text, all other sections empty.
NodePtr LargeDocument() {
    const References design;
    const NodePtr document = JsonNode::Make();
    for (const ReferenceSection* section : design.Sections()) document->Set(section->Key(), JsonNode::Make());
    const NodePtr rules = document->Find("requirements")->AsNode();
    const std::string_view rule = R"({"type":"and","requirements":[{"type":"probability","probability":0.5},
        {"type":"not","requirement":{"type":"external","id":"night"}}]})";
    // The 12 stands for a quoted key such as "rule_12345". Together with the text of the rule that
    // makes 155 characters, so the loop adds about 25,800 rules.
    for (size_t i = 0; i * (rule.size() + 12) < 4'000'000; ++i) {
        rules->Set("rule_" + std::to_string(i), ParseJson(rule));
    }
    return document;
}

/// The main thread blocks meanwhile, behind its loading screen.
void BuildTablesFromDownloadedDesignData(benchmark::State& state) {
    FactoryManager::Init(RegisterRules);
    const std::string bytes = Codecs::CryptSourceReferences(WriteJson(LargeDocument()), 7);
    for (auto _ : state) {
        References design(RegisterRules);
        design.CreateReference(ParseJson(Codecs::GetSourceReferences(bytes, 7)).AsNode());
        benchmark::DoNotOptimize(design);
    }
    bench::Target::Time(state, 150);
}
BENCHMARK(BuildTablesFromDownloadedDesignData)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
