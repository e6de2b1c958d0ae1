/*
 * Checks sprites written to a temporary content folder: their size, border and pixels, and that
 * broken ones give null with a single warning. The fixture gathers log messages for the second
 * test.
 */
#include "platform/base/Log.h"
#include "platform/ui/sprites/Sprite.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

/// A temporary content folder, and a log sink for warnings.
class SpriteTest : public testing::Test {
 protected:
    SpriteTest() {
        _sink = AddLogSink([this](LogLevel, std::string_view text) { warnings.emplace_back(text); });
    }
    // The sink writes to warnings through this, so it has to go before the members do.
    ~SpriteTest() override { RemoveLogSink(_sink); }
    void Write(const std::string& name, std::string_view text) {
        _content.Write("sprites/Test/" + name + ".svg", text);
    }
    std::vector<std::string> warnings;

 private:
    test::TempContent _content;
    int _sink;
};

TEST_F(SpriteTest, RasterisesPremultipliedAtAnySize) {
    Write("flag", R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10" data-border="1 2 3 4">
        <rect width="20" height="5" fill="#ff0000"/><rect y="5" width="20" height="5" fill="#0000ff" opacity="0.5"/></svg>)");
    const Sprite* flag = Sprite::Get("Test/flag");
    ASSERT_TRUE(flag);
    EXPECT_EQ(flag->NativeSize(), Vector2(20, 10));
    EXPECT_EQ(flag->NineSlice().top, 4);
    // Deliberately not the native proportions: each coloured half becomes 20 rows high.
    const std::vector<uint8_t> pixels = flag->Draw(8, 40);
    ASSERT_EQ(pixels.size(), 8u * 40 * 4);
    // A row has 8 * 4 = 32 bytes.
    const auto pixel = [&](size_t row) { return std::vector<int>(&pixels[row * 32], &pixels[row * 32 + 4]); };
    // Row 10 from the bottom is in the blue half; at half opacity, premultiplied blue and alpha
    // are both about 127.
    EXPECT_THAT(pixel(10), testing::Pointwise(testing::DoubleNear(1.01), {0, 0, 127, 127}));
    EXPECT_EQ(pixel(30), (std::vector{255, 0, 0, 255}));
    EXPECT_EQ(Sprite::PathsIn("Test"), std::vector<std::string>{"Test/flag"});
}

TEST_F(SpriteTest, BrokenSpriteIsNullAndWarnsOnce) {
    Write("broken", "<svg><rect");
    Write("sizeless", R"(<svg xmlns="http://www.w3.org/2000/svg"><rect width="20" height="10"/></svg>)");
    for (const std::string name : {"Test/absent", "Test/broken", "Test/sizeless", "../../Test/flag"}) {
        warnings.clear();
        EXPECT_FALSE(Sprite::Get(name)) << name;
        EXPECT_FALSE(Sprite::Get(name));
        // One warning for two calls: the second answer comes from the cache.
        EXPECT_THAT(warnings, testing::ElementsAre(testing::HasSubstr(name))) << name;
    }
    EXPECT_FALSE(Sprite::Get(""));
}

}  // namespace
}  // namespace platform
