/*
 * Measures how long sprites take to rasterise, alone and together with loading. The second
 * benchmark fills a temporary content folder with copies of the UI icons and makes it the resource
 * root while it runs.
 */
#include "platform/resources/Resources.h"
#include "platform/ui/sprites/Sprite.h"
#include "tests/support/Bench.h"

#include <filesystem>

namespace platform {
namespace {

/// Rasterising one icon.
void DrawSprite(benchmark::State& state) {
    const Sprite* icon = Sprite::Get("UI/backpack");
    for (auto _ : state) benchmark::DoNotOptimize(icon->Draw(96, 96));
    bench::Target::Time(state, 500);
}
BENCHMARK(DrawSprite)->Unit(benchmark::kMicrosecond);

/// Loading and rasterising 400 sprites at once must stay below 200 ms.
void OpenAndDraw400Sprites(benchmark::State& state) {
    namespace fs = std::filesystem;
    const fs::path usual = Resources::Root(), folder = fs::temp_directory_path() / "rookmoor_sprite_bench";
    fs::create_directories(folder / "sprites/Many");
    // Has to be listed before the root changes.
    const std::vector<std::string> icons = Sprite::PathsIn("UI");
    for (size_t i = 0; i < 400; ++i) {
        // The icons repeat in turn, but each copy has its own path and so misses the sprite cache.
        fs::copy_file(usual / "sprites" / (icons[i % icons.size()] + ".svg"),
                      folder / "sprites/Many" / (std::to_string(i) + ".svg"),
                      fs::copy_options::overwrite_existing);
    }
    Resources::SetRoot(folder);
    for (auto _ : state) {
        for (const std::string& path : Sprite::PathsIn("Many")) {
            benchmark::DoNotOptimize(Sprite::Get(path)->Draw(96, 96));
        }
    }
    bench::Target::Time(state, 200);
    // The root goes back before its folder is deleted.
    Resources::SetRoot(usual);
    fs::remove_all(folder);
}
// A second iteration would find all sprites cached and measure no loading.
BENCHMARK(OpenAndDraw400Sprites)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace platform
