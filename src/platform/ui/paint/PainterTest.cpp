#include "platform/render/Drawing.h"
#include "platform/render/Bitmap.h"
#include "platform/render/Window.h"
#include "platform/ui/paint/Painter.h"
#include "platform/ui/paint/Painting.h"

#include <glm/gtc/matrix_transform.hpp>

namespace platform {
namespace {

class PainterTest : public testing::Test {
 protected:
    static constexpr int Width = 160, Height = 90;
    Bitmap Draw() {
        Clear({0, 0, 0, 1});
        painting.Draw(glm::ortho(0.0f, float(Width), 0.0f, float(Height)));
        return window.ReadPixels();
    }

    Window window{"test", Width, Height};
    Painting painting;
};

TEST_F(PainterTest, ACanvasOfShapesAndTextIsOneDrawCall) {
    TextLayout text;
    text.Set("Привет", {});
    {
        Painter painter(painting, {});
        painter.AddRectangle({10, 10, 100, 60}, {1, 0, 0, 1}, 10);
        painter.AddText(text, {10, 10, 100, 60}, {0, 1, 0, 1});
        painter.AddRectangle({100, 10, 20, 20}, {0, 0, 1, 1});
    }
    EXPECT_EQ(painting.DrawCalls(), 1u);
    const Bitmap seen = Draw();
    EXPECT_EQ(seen.At(60, 15)[0], 255);
    EXPECT_LT(seen.At(10, 10)[0], 50) << "the corner is round";
    EXPECT_EQ(seen.At(110, 15)[2], 255);
    int green = 0;
    for (int x = 10; x < 110; ++x) green += seen.At(x, 50)[1] > 200;
    EXPECT_GT(green, 5);
}

}  // namespace
}  // namespace platform
