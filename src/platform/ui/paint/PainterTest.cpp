/*
 * Paints through a Painter into a CanvasMesh, draws the mesh to the test window and reads the
 * pixels back. A whole dialog is compared with a reference picture; draw order, clipping and
 * partial fills are judged by single pixels. In each of these tests the Painter goes out of scope
 * before the mesh is drawn. The last test uses no mesh and follows an Atlas as it fills, grows and
 * resets.
 */
#include "platform/render/RenderTarget.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/paint/Painter.h"
#include "tests/support/Picture.h"

#include <glm/gtc/matrix_transform.hpp>

namespace platform {
namespace {

constexpr Color Panel{0.11f, 0.13f, 0.15f, 1}, Ink{0.91f, 0.89f, 0.85f, 1}, Red{1, 0, 0, 1},
    Green{0, 1, 0, 1};

class PainterTest : public testing::Test {
 protected:
    PainterTest() : window(test::DrawingWindow()) {}

    // The projection makes one canvas unit one pixel, with the origin at the lower left, so tests
    // paint and read with the same numbers. Whatever no quad covers stays black.
    Bitmap Draw() {
        SetRenderTarget(nullptr);
        Clear({0, 0, 0, 1});
        mesh.Draw(glm::ortho(0.0f, float(window.Width()), 0.0f, float(window.Height())));
        return ReadPixels();
    }
    // Alpha is not compared. The tolerance absorbs rounding to bytes: the red of Panel is 0.11 *
    // 255 = 28.05, so 27 to 30 pass.
    static bool Is(const Bitmap& image, int x, int y, Color color) {
        const uint8_t* pixel = image.At(x, y);
        return std::abs(pixel[0] - color.r * 255) < 2 && std::abs(pixel[1] - color.g * 255) < 2 &&
               std::abs(pixel[2] - color.b * 255) < 2;
    }

    Window& window;
    CanvasMesh mesh;
};

TEST_F(PainterTest, DialogMatchesReferenceInTwoDrawCalls) {
    TextStyle title, body;
    title.font = &Font::Get("title");
    title.size = 32;
    body.size = 16;
    TextLayout name, story;
    name.Set("Топор / Axe", title);
    story.Set("<color=#e0a33e>Fells trees</color> in half the time and frightens wolves.", body);
    {
        Painter painter(mesh, {});
        painter.AddSprite(*Sprite::Get("Kit/panel"), {10, 10, 300, 180}, {}, SpriteMode::Sliced);
        painter.AddText(name, {26, 140, 200, 40}, Ink);
        painter.AddText(story, {26, 90, 200, 44}, Ink);
        // Cells start at x = 26, 96 and 166 with gaps of 10. Each icon is inset by 6 (6 + 48 + 6 =
        // 60), and the fills are 0.4, 0.7 and 1.
        for (int i = 0; i < 3; ++i) {
            const Rect cell{26 + 70.0f * float(i), 22, 60, 60};
            painter.AddSprite(*Sprite::Get("Kit/raised"), cell, {}, SpriteMode::Sliced);
            painter.AddSprite(*Sprite::Get("UI/axe"), {cell.x + 6, cell.y + 6, 48, 48}, {},
                              SpriteMode::Simple, {Fill::Method::Radial, 0.4f + 0.3f * float(i)});
        }
        // The rotation applies first and the move second, so the rectangle turns about its own
        // lower left corner, which lands on (240, 130).
        painter.SetTransform(
            glm::rotate(glm::translate(Matrix(1), Vector3(240, 130, 0)), 0.3f, Vector3(0, 0, 1)));
        painter.AddRectangle({0, 0, 60, 30}, {0.82f, 0.38f, 0.24f, 1}, 10);
    }
    EXPECT_EQ(mesh.DrawCalls(), 2u);
    EXPECT_TRUE(test::LooksLike(Draw(), "dialog"));
}

TEST_F(PainterTest, BatchingPreservesDrawOrder) {
    {
        Painter painter(mesh, {});
        painter.AddRectangle({0, 0, 320, 200}, Panel);
        painter.AddSprite(*Sprite::Get("Kit/accent"), {20, 20, 200, 100}, Red);
        painter.AddRectangle({40, 40, 100, 100}, Green);
        // The same sprite as the red one, but it has to stay above the green square. Merged into
        // the draw of the red one, it would vanish under the green.
        painter.AddSprite(*Sprite::Get("Kit/accent"), {60, 60, 20, 20}, {0, 0, 0, 1});
    }
    const Bitmap seen = Draw();
    // This point lies in the panel, the red sprite and the green square, so it shows that the last
    // of the three wins.
    EXPECT_TRUE(Is(seen, 50, 50, Green));
    EXPECT_TRUE(Is(seen, 70, 70, {0, 0, 0, 1}));
    EXPECT_TRUE(Is(seen, 310, 190, Panel));
}

TEST_F(PainterTest, ClipAppliesToRotatedQuadsUntilPopped) {
    {
        Painter painter(mesh, {});
        painter.PushClip({100, 0, 50, 200});
        // Nested clips intersect: together they leave x from 100 to 150 and y from 50 to 100.
        painter.PushClip({0, 50, 320, 50});
        // Set after the clips, which are expected to stay upright. The turned rectangle still
        // covers the whole clipped area, so the clip alone decides which pixels are red.
        painter.SetTransform(glm::rotate(Matrix(1), 0.1f, Vector3(0, 0, 1)));
        painter.AddRectangle({0, 0, 320, 200}, Red);
        painter.PopClip();
        painter.PopClip();
        painter.SetTransform(Matrix(1));
        painter.AddRectangle({200, 150, 20, 20}, Green);
    }
    const Bitmap seen = Draw();
    // Rows 50 and 100 are sampled themselves, the first inside and the second outside, so a
    // vertical edge that is off by one row fails.
    for (int y = 0; y < 200; y += 5) {
        for (int x = 2; x < 200; x += 5) {
            const bool isInside = x >= 100 && x < 150 && y >= 50 && y < 100;
            ASSERT_TRUE(Is(seen, x, y, isInside ? Red : Color{0, 0, 0, 1})) << x << ", " << y;
        }
    }
    // The point lies outside both clips, so it is green only if both were popped.
    EXPECT_TRUE(Is(seen, 210, 160, Green));
}

TEST_F(PainterTest, FillDrawsItsFraction) {
    using enum Fill::Method;
    struct Case {
        Fill fill;
        const char* shown;  // the quarters: upper right, lower right, lower left, upper left
    };
    // With None the amount is ignored. Radial starts at the top and runs clockwise: 0.25 shows the
    // upper right quarter, and with the third value true the upper left one.
    const Case cases[] = {
        {{None, 0}, "1111"},        {{Horizontal, 0.5f}, "0011"},    {{Horizontal, 0.5f, true}, "1100"},
        {{Vertical, 0.5f}, "0110"}, {{Radial, 0.25f}, "1000"},       {{Radial, 0.5f}, "1100"},
        {{Radial, 0.75f}, "1110"},  {{Radial, 0.25f, true}, "0001"}, {{Radial, 0}, "0000"},
        {{Radial, 1}, "1111"}};
    for (const Case& it : cases) {
        {
            Painter painter(mesh, {});
            painter.AddSprite(*Sprite::Get("Kit/accent"), {0, 0, 100, 100}, Red, SpriteMode::Simple, it.fill);
        }
        const Bitmap seen = Draw();
        std::string shown;
        // Samples the middle of each quarter in the order of Case::shown, so a left half gives
        // "0011".
        for (const auto [x, y] : {std::pair{75, 75}, {75, 25}, {25, 25}, {25, 75}}) {
            shown += seen.At(x, y)[0] > 200 ? '1' : '0';
        }
        EXPECT_EQ(shown, it.shown) << "method " << int(it.fill.method) << ", " << it.fill.amount;
    }
}

TEST(AtlasTest, FullAtlasGrowsThenResets) {
    Atlas atlas(64, 128);
    const auto fill = [&] {
        // The first disc asked for has radius 9. The result is the radius at which the atlas
        // reported itself full.
        int radius = 8;
        while (!atlas.IsFull()) atlas.GetDisc(++radius);
        return radius;
    };
    const int first = fill();
    EXPECT_EQ(atlas.GetDisc(9).width, 20) << "what has a place keeps it";
    atlas.ResetIfFull();
    EXPECT_EQ(atlas.Size(), 128);
    EXPECT_EQ(atlas.Generation(), 1);
    // Were the atlas still full after the reset, fill would return 8 at once. A larger radius than
    // before shows that the new space is used.
    EXPECT_GT(fill(), first);
    // The atlas already has its greatest size, so this reset keeps 128 and raises just the
    // generation.
    atlas.ResetIfFull();
    EXPECT_EQ(atlas.Size(), 128);
    EXPECT_EQ(atlas.Generation(), 2);
    EXPECT_EQ(atlas.GetDisc(9).x, 1);
}

}  // namespace
}  // namespace platform
