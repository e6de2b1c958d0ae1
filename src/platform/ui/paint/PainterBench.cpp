/*
 * Measures how long it takes to paint a full screen of sprites and texts into a mesh. FullScreen
 * keeps the texts and the mesh, and each Paint makes a new Painter, which clears the mesh and
 * fills it again. One benchmark repeats this with unchanged texts, the other replaces them before
 * each pass.
 */
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/paint/Painter.h"
#include "platform/ui/sprites/Sprite.h"
#include "tests/support/Bench.h"

#include <deque>

namespace platform {
namespace {

/// 600 elements, of which 300 are texts with 3,000 glyphs. Half of them are clipped, as in most dialogs.
class FullScreen {
 public:
    FullScreen() : _panel(Sprite::Get("Kit/raised")), _icon(Sprite::Get("UI/axe")) { SetTexts(0); }

    void SetTexts(int number) {
        for (int i = 0; i < Texts; ++i) {
            // Call n uses the numbers from 300 n to 300 n + 299, so texts do not recur between
            // calls. Padding to 10 characters keeps the glyph count fixed.
            std::string text = std::to_string(number * Texts + i);
            text.resize(10, 'a');
            _texts[static_cast<size_t>(i)].Set(text, {});
        }
    }

    void Paint() {
        Painter painter(_mesh, {});
        const Rect cell{0, 0, 120, 64};
        for (int i = 0; i < Texts; ++i) {
            Matrix transform(1);
            // A pure translation keeps the painter on its pixel-aligned path.
            transform[3] = Vector4(static_cast<float>(i % 15) * 125, static_cast<float>(i / 15) * 52, 0, 1);
            painter.SetTransform(transform);
            // Cells are 64 high, so a clip that starts at 20 cuts through them.
            if (i % 2 == 0) painter.PushClip({0, 20, 120, 64});
            painter.AddSprite(i % 3 == 0 ? *_icon : *_panel, cell, {}, SpriteMode::Sliced);
            painter.AddText(_texts[static_cast<size_t>(i)], cell);
            if (i % 2 == 0) painter.PopClip();
        }
    }
    const CanvasMesh& Result() const { return _mesh; }

 private:
    static constexpr int Texts = 300;
    const Sprite *_panel, *_icon;
    std::deque<TextLayout> _texts = std::deque<TextLayout>(Texts);
    CanvasMesh _mesh;
};

/// A full mesh rebuild.
void PaintFullScreen(benchmark::State& state) {
    FullScreen screen;
    for (auto _ : state) screen.Paint();
    bench::Target::Time(state, 2);
}
BENCHMARK(PaintFullScreen)->Unit(benchmark::kMillisecond);

/// The same, with every text new: a dialog that opens.
void PaintFullScreenOfNewTexts(benchmark::State& state) {
    FullScreen screen;
    int number = 0;
    for (auto _ : state) {
        // Inside the loop, so that setting the texts is timed too. Counting starts at 1, since the
        // constructor has used 0.
        screen.SetTexts(++number);
        screen.Paint();
    }
    bench::Target::AtMost(state, static_cast<double>(screen.Result().DrawCalls()), 20);
}
BENCHMARK(PaintFullScreenOfNewTexts)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
