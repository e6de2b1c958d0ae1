#include "platform/render/Copying.h"

#include "platform/render/Drawing.h"
#include "platform/render/Material.h"
#include "platform/render/VertexBuffer.h"

#include <stdexcept>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct Corner {
    Vector3 position;
    Vector2 uv;
};

/// One triangle that reaches beyond the target on two sides: cheaper than two, and without a seam.
const VertexBuffer& WholeTarget() {
    static std::unique_ptr<VertexBuffer> triangle;
    static int window = 0;
    if (window != DrawingState::WindowNumber()) {
        window = DrawingState::WindowNumber();
        triangle = std::make_unique<VertexBuffer>(
            std::vector<VertexField>{{VertexPart::Position, VertexNumber::Float, 3, 0},
                                     {VertexPart::Uv, VertexNumber::Float, 2, sizeof(Vector3)}},
            int(sizeof(Corner)));
        const Corner corners[] = {{{-1, -1, 0}, {0, 0}}, {{-1, 3, 0}, {0, 2}}, {{3, -1, 0}, {2, 0}}};
        const uint32_t order[] = {0, 1, 2};
        triangle->SetVertices(std::span<const Corner>(corners));
        triangle->SetTriangles(order);
    }
    return *triangle;
}

}  // namespace

void Copy(const TexturePtr& source, RenderTexture* target, const Material* through, int pass) {
    if (source.get() == target) throw std::logic_error("a texture cannot be copied into itself");
    static const Material plain("Copy");
    RenderTexture* before = DrawTarget();
    DrawTo(target);
    ShaderValues values;
    values.SetTexture(MainTexture, source);
    (through ? through : &plain)->Use(pass, {&values});
    WholeTarget().Draw();
    DrawTo(before);
}

void CopyTargetInto(RenderTexture& texture) {
    RenderTexture* before = DrawTarget();
    const Vector2 size = TargetSize();
    const DriverTime timed;
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, texture.Framebuffer());
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, int(size.x), int(size.y), 0, 0, texture.Width(), texture.Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
    DrawTo(before);
}

}  // namespace platform
