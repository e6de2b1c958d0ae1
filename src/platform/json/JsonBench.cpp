/*
 * Measures how fast JsonValue trees are parsed, written, deep-copied and searched by key, and how
 * much heap a parsed tree takes. The input is generated text shaped like design data, so no data
 * file is needed. Reading and writing are also timed against nlohmann's ordered_json on the same
 * text, and the ratio goes to bench::Target with a bound. The benchmark loops give the reported
 * times, while those ratios come from separate timings by Fastest.
 */
#include "platform/json/Json.h"
#include "tests/support/Bench.h"

#include <algorithm>
#include <chrono>

#include <malloc.h>
#include <nlohmann/json.hpp>

namespace platform {
namespace {

// The baseline: another order-preserving DOM.
using Baseline = nlohmann::ordered_json;

/// Tables like those of the design data: many small nodes, the same few keys, ids, numbers and longer texts.
std::string DesignDocument(size_t size, int tableSize = 300) {
    std::string text = "{\"table_0\":{";
    // The length is tested before an item is added, so the text ends somewhat longer than `size`.
    for (int i = 0; text.size() < size; ++i) {
        const std::string n = std::to_string(i);
        // Item 0 needs no separator because the opening text has just started its table. With 300
        // items per table, item 299 follows a comma, while item 300 closes the table and opens
        // "table_300".
        if (i > 0) text += i % tableSize == 0 ? "},\"table_" + n + "\":{" : ",";
        text +=
            "\"item_" + n + R"(":{"type":"weapon","price":)" + n +
            R"(,"weight":0.35,"durability":120.5,"stackable":false,"icon":"items/weapons/item_)" + n +
            R"(","tags":["sharp","metal"],"requirement":{"type":"and","requirements":[{"type":"level","level":)" +
            n + R"(},{"type":"research","id":"research_)" + n +
            R"("}]},"reward":{"type":"inventory_stack","stack_id":"scrap","amount":{"type":"simple","value":3}}})";
    }
    return text + "}}";
}

/// Best of several runs, in seconds: noise only ever adds time.
template <class Call>
double Fastest(Call call) {
    double fastest = 1e9;
    for (int i = 0; i < 5; ++i) {
        const auto start = std::chrono::steady_clock::now();
        call();
        fastest = std::min(fastest,
                           std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return fastest;
}

void ReadsFasterThanTheYardstick(benchmark::State& state) {
    const std::string text = DesignDocument(4'000'000);
    for (auto _ : state) benchmark::DoNotOptimize(ParseJson(text));
    const double ours = Fastest([&] { benchmark::DoNotOptimize(ParseJson(text)); });
    // Baseline time divided by ours: 80 ms against 10 ms gives 8, so a larger ratio is better.
    bench::Target::AtLeast(state, Fastest([&] { benchmark::DoNotOptimize(Baseline::parse(text)); }) / ours,
                           8);
}

void WritesFasterThanTheYardstick(benchmark::State& state) {
    const std::string text = DesignDocument(4'000'000);
    const JsonValue tree = ParseJson(text);
    const Baseline other = Baseline::parse(text);
    for (auto _ : state) benchmark::DoNotOptimize(WriteJson(tree));
    const double ours = Fastest([&] { benchmark::DoNotOptimize(WriteJson(tree)); });
    bench::Target::AtLeast(state, Fastest([&] { benchmark::DoNotOptimize(other.dump()); }) / ours, 1);
}

void MemoryForEachByteOfText(benchmark::State& state) {
    const std::string text = DesignDocument(4'000'000);
    const auto used = [] {
        const struct mallinfo2 info = mallinfo2();
        // Large blocks that malloc maps directly are counted in hblkhd and not in uordblks, so a
        // big tree needs both.
        return static_cast<double>(info.uordblks + info.hblkhd);
    };
    // The text is already allocated here, so the difference covers what parsing leaves behind: the
    // tree and any newly interned keys.
    const double before = used();
    const JsonValue tree = ParseJson(text);
    for (auto _ : state) benchmark::DoNotOptimize(tree);
    bench::Target::AtMost(state, (used() - before) / static_cast<double>(text.size()), 5);
}

void CopyOfASave(benchmark::State& state) {
    const JsonValue tree = ParseJson(DesignDocument(500'000));
    JsonValue copy;
    for (auto _ : state) {
        copy = tree.Copy();
        state.PauseTiming();  // a worker frees it
        // Freed while the timer is paused. Otherwise the next assignment would release the old
        // copy inside the timed part.
        copy = nullptr;
        state.ResumeTiming();
    }
    bench::Target::Time(state, 1);
}

void KeyedReadOfThousands(benchmark::State& state) {
    // An item takes over 300 characters, so 4,000,000 hold fewer than 14,000 items and all land in
    // the first table, the root's first entry. The pointer keeps that table alive after the
    // temporary root is gone.
    const NodePtr items = ParseJson(DesignDocument(4'000'000, 100'000)).AsNode()->begin()->Value().AsNode();
    std::vector<std::string> keys;
    for (const JsonEntry& entry : *items) keys.emplace_back(entry.Key());
    size_t i = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(items->Find(keys[i]));
        // The stride is prime, so the walk reaches every key before repeating unless the count is
        // a multiple of 7919. With 11,000 keys it visits 0, 7919, 4838.
        i = (i + 7919) % keys.size();
    }
    bench::Target::Time(state, 200);
}

BENCHMARK(ReadsFasterThanTheYardstick)->Unit(benchmark::kMillisecond);
BENCHMARK(WritesFasterThanTheYardstick)->Unit(benchmark::kMillisecond);
BENCHMARK(MemoryForEachByteOfText);
BENCHMARK(CopyOfASave)->Unit(benchmark::kMillisecond);
BENCHMARK(KeyedReadOfThousands);

}  // namespace
}  // namespace platform
