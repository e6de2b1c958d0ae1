/*
 * Measures what one full screen of UI costs: rebuilding after one change or after many, an idle
 * frame, a hit test and the number of draw calls. Each benchmark builds its screen before the
 * timed loop. Where meshes are measured, the loop calls Canvases::Update, which brings layouts and
 * then meshes up to date.
 */
#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/layout/LineLayout.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/sprites/Sprite.h"
#include "tests/support/Bench.h"

namespace platform {
namespace {

/// A worst-case screen: 20 rows of 30 elements, half of them labels of ten letters.
struct FullScreen {
    FullScreen() {
        canvas = world.Make("canvas")->Add<Canvas>();
        world.Single<Pointers>().ReadFrom(input);
        SceneObject* column = Make("column", canvas->Object(), {1920, 1080});
        column->Add<VerticalLayout>();
        // Everything fits the column: 20 rows of 50 make 1000 of its 1080 units, and 15 cells of
        // 120 make 1800 of the row's 1920.
        for (int row = 0; row < 20; ++row) {
            SceneObject* line = Make("row", column, {1920, 50});
            line->Add<HorizontalLayout>();
            for (int i = 0; i < 15; ++i) {
                SceneObject* cell = Make("cell", line, {120, 48});
                cell->Add<Image>()->SetSprite(Sprite::Get(i % 2 ? "Kit/raised" : "UI/axe"));
                auto* label = Make("text", cell, {110, 40})->Add<Label>();
                // The number runs from 100 to 399 here, so each label has its own text of ten
                // characters.
                label->SetText("abcdefg" + std::to_string(100 + (row * 15 + i) % 900));
                labels.push_back(label);
            }
        }
        // The first build of layouts and meshes happens here, so that the benchmarks don't time
        // it.
        world.Frame(0.03);
        world.Single<Canvases>().Update();
    }
    // Adds the RectTransform before other UI components, which then find this one instead of
    // adding their own.
    SceneObject* Make(const char* name, SceneObject* parent, Vector2 size) {
        SceneObject* object = world.Make(name, parent);
        object->Add<RectTransform>()->SetSize(size);
        return object;
    }

    World world;
    Input input;
    Canvas* canvas;
    std::vector<Label*> labels;
};

/// One colour changes, so the whole mesh is rebuilt.
void CanvasOneChange(benchmark::State& state) {
    FullScreen screen;
    bool on = false;
    for (auto _ : state) {
        // Alternates the colour, because SetColor returns early for an equal one and the mesh
        // would stay clean.
        on = !on;
        screen.labels[0]->SetColor(on ? Color{1, 0, 0, 1} : Color());
        screen.world.Single<Canvases>().Update();
    }
    bench::Target::Time(state, 2);
}
BENCHMARK(CanvasOneChange)->Unit(benchmark::kMillisecond);

void CanvasDrawCalls(benchmark::State& state) {
    const FullScreen screen;
    size_t calls = 0;
    for (auto _ : state) calls = screen.canvas->GetMesh().DrawCalls();
    bench::Target::AtMost(state, static_cast<double>(calls), 20);
}
BENCHMARK(CanvasDrawCalls);

/// Every text changes, and all layouts are rebuilt.
void CanvasAllTextsChange(benchmark::State& state) {
    FullScreen screen;
    int number = 0;
    for (auto _ : state) {
        for (Label* label : screen.labels) {
            // Cycles through 100 to 999. A pass over the 300 labels advances it by 300, so a
            // label's text differs from its last one: the first gets 101, 401, 701, then 101
            // again.
            label->SetText("abcdefg" + std::to_string(100 + ++number % 900));
            label->GetRect()->ParentRect()->SetSize({120 + number % 2, 48});
        }
        screen.world.Single<Canvases>().Update();
    }
    bench::Target::Time(state, 2);
}
BENCHMARK(CanvasAllTextsChange)->Unit(benchmark::kMillisecond);

/// A frame in which nothing changes.
void CanvasIdle(benchmark::State& state) {
    FullScreen screen;
    for (auto _ : state) {
        screen.world.Frame(0.03);
        screen.world.Single<Canvases>().Update();
    }
    bench::Target::Time(state, 5);
}
BENCHMARK(CanvasIdle)->Unit(benchmark::kMicrosecond);

/// One hit test.
void CanvasTouched(benchmark::State& state) {
    FullScreen screen;
    for (auto _ : state) benchmark::DoNotOptimize(screen.world.Single<Pointers>().HitTest({1900, 1070}));
    bench::Target::Time(state, 100);
}
BENCHMARK(CanvasTouched)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace platform
