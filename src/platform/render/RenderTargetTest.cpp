/*
 * Checks drawing by rendering into the window or small textures and comparing single pixels that
 * are read back. The fixture binds and clears the window before each test; Fill draws with a
 * material, and PixelAt reads from whichever target is bound by then. The tests of compilation and
 * pooling compare error texts and texture names instead.
 */
#include "platform/render/Blit.h"
#include "platform/render/Material.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Shader.h"
#include "platform/render/VertexBuffer.h"
#include "platform/resources/Resources.h"
#include "tests/support/Picture.h"

#include <filesystem>

namespace platform {
namespace {

// Position takes 12 bytes, so uv starts at offset 12, as the attribute list in Fill states.
struct Vertex {
    Vector3 position;
    Vector2 uv;
};

class RenderTargetTest : public testing::Test {
 protected:
    RenderTargetTest() {
        // Also lifts a scissor that an earlier test left, so the clear reaches the whole window.
        SetRenderTarget(nullptr);
        Clear({0, 0, 0, 1});
        GlobalUniforms().SetMatrix("_ViewProjection", Matrix(1));  // the last camera's would remain
    }

    /// Draws a full-screen quad with the material.
    static void Fill(const Material& material, const Uniforms* object = nullptr) {
        VertexBuffer square({{VertexAttribute::Position, AttributeType::Float, 3, 0},
                             {VertexAttribute::Uv, AttributeType::Float, 2, 12}},
                            sizeof(Vertex));
        // The corners are in clip space already and cover the whole viewport; the two triangles
        // share the diagonal from lower left to upper right.
        const Vertex vertices[] = {
            {{-1, -1, 0}, {0, 0}}, {{-1, 1, 0}, {0, 1}}, {{1, 1, 0}, {1, 1}}, {{1, -1, 0}, {1, 0}}};
        const uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
        square.SetVertices(std::span<const Vertex>(vertices));
        square.SetIndices(triangles);
        material.Use(0, {object});
        square.Draw();
    }

    static Color PixelAt(int x, int y) {
        const Bitmap image = ReadPixels();
        const uint8_t* pixel = image.At(x, y);
        // Bytes 0 and 255 become exactly 0 and 1, so the tests can compare such colours for
        // equality.
        return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
    }

    static ShaderPtr Make(std::string_view text) { return std::make_shared<Shader>("Test", text); }

    // Initialised before the constructor body runs, whose SetRenderTarget asks the current window
    // for its size.
    Window& window = test::DrawingWindow();
};

TEST_F(RenderTargetTest, TextureRowZeroIsAtTheBottom) {
    Bitmap image(1, 2);
    // One red texel in row 0 and one green in row 1. Point filtering keeps them unmixed, so rows 0
    // and 3 of the 4 pixel high target show one pure colour each.
    image.pixels = {255, 0, 0, 255, 0, 255, 0, 255};
    Material material("Unlit");
    material.SetTexture(MainTexture, std::make_shared<Texture>(image, Texture::Filter::Point));
    RenderTexture target(4, 4);
    SetRenderTarget(&target);
    Fill(material);
    EXPECT_EQ(PixelAt(1, 0), (Color{1, 0, 0, 1}));
    EXPECT_EQ(PixelAt(1, 3), (Color{0, 1, 0, 1}));
    material.SetTexture(MainTexture, nullptr);
}

TEST_F(RenderTargetTest, UniformPriorityIsObjectMaterialGlobal) {
    Material material(
        Make("uniform vec4 _Tint;\n@vertex\nvoid main() { gl_Position = vec4(position, 1.0); }\n"
             "@fragment\nvoid main() { fragColor = _Tint; }"));
    // Each step adds a value of higher priority while the lower ones stay set, so the colour goes
    // from red to green to blue.
    GlobalUniforms().SetColor("_Tint", {1, 0, 0, 1});
    Fill(material);
    EXPECT_EQ(PixelAt(5, 5), (Color{1, 0, 0, 1}));
    material.SetColor("_Tint", {0, 1, 0, 1});
    Fill(material);
    EXPECT_EQ(PixelAt(5, 5), (Color{0, 1, 0, 1}));
    Uniforms object;
    object.SetColor("_Tint", {0, 0, 1, 1});
    Fill(material, &object);
    EXPECT_EQ(PixelAt(5, 5), (Color{0, 0, 1, 1}));
}

TEST_F(RenderTargetTest, MaterialAndGlobalKeywordsSelectTheVariant) {
    Material material(
        Make("@keywords WET DARK\n@vertex\nvoid main() { gl_Position = vec4(position, 1.0); }\n@fragment\n"
             "void main() {\n fragColor = vec4(0, 0, 0, 1);\n#ifdef WET\n fragColor.b = 1.0;\n#endif\n"
             "#ifdef DARK\n fragColor.r = 1.0;\n#endif\n}"));
    material.EnableKeyword("WET");
    // WET is bit 0 and DARK bit 1, so variant 3 is drawn: red from DARK and blue from WET.
    SetGlobalKeyword("DARK", true);
    Fill(material);
    EXPECT_EQ(PixelAt(5, 5), (Color{1, 0, 1, 1}));
    material.DisableKeyword("WET");
    // Global keywords outlive the test, so this also keeps DARK out of later ones.
    SetGlobalKeyword("DARK", false);
    Fill(material);
    EXPECT_EQ(PixelAt(5, 5), (Color{0, 0, 0, 1}));
}

TEST_F(RenderTargetTest, ShaderErrorNamesFileAndLine) {
    const struct {
        const char* text;
        const char* infoLog;
    } cases[] = {
        {"@vertex\nvoid main() {}\n@fragment\nvoid main() {\n  fragColor = nothing;\n}",
         "shaders/Test.glsl:5"},
        {"// one\n@blend wrong\n@vertex\n@fragment",
         "shaders/Test.glsl:2: \"wrong\" is none of alpha, add, multiply"},
        {"@vertex\nvoid main() {}", "shaders/Test.glsl: a pass lacks its @fragment stage"},
        {"\n\n@include Nowhere", "shaders/Test.glsl:3: there is no shaders/include/Nowhere.glsl"},
    };
    for (const auto& it : cases) {
        try {
            // The first case fails only in CompileAll; the others already throw while Make parses
            // the source.
            Make(it.text)->CompileAll();
            ADD_FAILURE() << "was taken: " << it.text;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(it.infoLog));
        }
    }
}

TEST_F(RenderTargetTest, ShippedShadersCompileInAllVariants) {
    const std::filesystem::path root = Resources::Root() / "shaders";
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
        const std::string name = std::filesystem::relative(file.path(), root).replace_extension().string();
        // Included files are no shaders of their own and cannot be compiled alone.
        if (!file.is_regular_file() || name.starts_with("include")) continue;
        EXPECT_NO_THROW(Shader::Find(name)->CompileAll()) << name;
    }
}

TEST_F(RenderTargetTest, FramebufferCopyAndDrawRect) {
    Material green("Unlit");
    green.SetColor(MainColor, {0, 1, 0, 1});
    RenderTexture target(40, 20);
    SetRenderTarget(&target);
    SetScissor(Rect{0, 0, 40, 10});
    DrawRect(green, {10, 5, 20, 10});
    const auto copy = std::make_shared<RenderTexture>(20, 10);  // keeps the scissor
    // Lies at y 15 to 20, above the scissor's edge at 10, so it leaves no trace unless creating
    // the texture lost the scissor.
    DrawRect(green, {0, 15, 40, 5});
    CopyFramebufferTo(*copy);
    Blit(copy, &target);
    // Green remains at x 10 to 30 and y 5 to 10, so only the second of the four probes lies
    // inside.
    EXPECT_EQ(PixelAt(7, 7).g, 0);
    EXPECT_EQ(PixelAt(13, 7).g, 1);
    EXPECT_EQ(PixelAt(13, 13).g, 0);
    EXPECT_EQ(PixelAt(5, 17).g, 0);
}

/// On a hardware GPU the window is multisampled, which takes the resolve path.
TEST_F(RenderTargetTest, WindowIsCopiedIntoASmallerTexture) {
    Clear({0, 1, 0, 1});
    RenderTexture copy(20, 10);
    CopyFramebufferTo(copy);
    SetRenderTarget(&copy);
    EXPECT_EQ(PixelAt(5, 5), (Color{0, 1, 0, 1}));
}

TEST_F(RenderTargetTest, TemporaryTexturesArePooled) {
    auto first = RenderTexture::Temporary(16, 8);
    const unsigned name = first->Name();
    // This texture returns to the pool at the end of the statement, but its height of 9 keeps it
    // from serving the next request.
    EXPECT_NE(RenderTexture::Temporary(16, 9)->Name(), name);
    const auto second = RenderTexture::Temporary(16, 8);
    EXPECT_NE(second->Name(), name);
    first = nullptr;
    // With the last reference gone the deleter has put the first texture into the pool, so the
    // same one comes out again.
    EXPECT_EQ(RenderTexture::Temporary(16, 8)->Name(), name);
}

TEST_F(RenderTargetTest, UploadReachesItsTextureWhileAnotherUnitIsActive) {
    const auto first = std::make_shared<Texture>(Bitmap(1, 1)),
               second = std::make_shared<Texture>(Bitmap(1, 1));
    GlStateCache::BindTexture(0, first->Name());
    // Leaves unit 1 active with the second texture, where an upload that relied on the active unit
    // would land.
    GlStateCache::BindTexture(1, second->Name());
    const uint8_t red[] = {255, 0, 0, 255};
    first->SetPixels(0, 0, 1, 1, red);
    Blit(first, nullptr);
    EXPECT_EQ(PixelAt(5, 5), (Color{1, 0, 0, 1}));
}

}  // namespace
}  // namespace platform
