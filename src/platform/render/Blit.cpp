/*
 * Draws textures, rectangles and framebuffer copies with OpenGL. Blit and DrawRect put a material
 * to use and then fill one shared vertex buffer anew for their draw; CopyFramebufferTo goes
 * without shaders and lets the driver copy the pixels. Blit and CopyFramebufferTo change the
 * render target and hold a RenderTargetScope meanwhile, while DrawRect draws into the target that
 * is current.
 */
#include "platform/render/Blit.h"

#include "platform/render/Material.h"
#include "platform/render/Projection.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/Shader.h"
#include "platform/render/VertexBuffer.h"

#include <stdexcept>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct Vertex {
    Vector3 position;
    Vector2 uv;
};

/// Shared vertex buffer, recreated for a new GL context.
const VertexBuffer& QuadBuffer(std::span<const Vertex> vertices) {
    static std::unique_ptr<VertexBuffer> buffer;
    static int context = 0;
    // A buffer from an earlier context has no meaning in the new one, so it is replaced together
    // with its indices.
    if (context != GlStateCache::ContextId()) {
        context = GlStateCache::ContextId();
        buffer = std::make_unique<VertexBuffer>(
            std::vector<AttributeLayout>{{VertexAttribute::Position, AttributeType::Float, 3, 0},
                                         {VertexAttribute::Uv, AttributeType::Float, 2, sizeof(Vector3)}},
            int(sizeof(Vertex)));
        const uint32_t order[] = {0, 1, 2, 0, 2, 3};
        buffer->SetIndices(order);
    }
    buffer->SetVertices(vertices);
    return *buffer;
}

void BlitFramebuffer(Vector2 sourceSize, RenderTexture& target) {
    const DriverTimer timed;
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target.Framebuffer());
    // The scissor clips framebuffer blits as well, so it has to be off for a full copy.
    SetScissor(std::nullopt);
    glBlitFramebuffer(0, 0, int(sourceSize.x), int(sourceSize.y), 0, 0, target.Width(), target.Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace

void Blit(const TexturePtr& source, RenderTexture* target, const Material* material, int pass) {
    if (source.get() == target) throw std::logic_error("cannot blit a texture onto itself");
    static const Material plain("Blit");
    const RenderTargetScope keep;
    SetRenderTarget(target);
    Uniforms values;
    values.SetTexture(MainTexture, source);
    (material ? material : &plain)->Use(pass, {&values});
    // A full-screen triangle: cheaper than a quad, and without a diagonal seam.
    const Vertex vertices[] = {{{-1, -1, 0}, {0, 0}}, {{-1, 3, 0}, {0, 2}}, {{3, -1, 0}, {2, 0}}};
    // Position x from -1 to 3 carries u from 0 to 2, so the visible edge at x = 1 gets u = 1.
    // Three corners are uploaded, so the draw has to end before the index of corner 3.
    QuadBuffer(vertices).Draw(0, 3);
}

void DrawRect(const Material& material, const Rect& pixels, int pass) {
    static const ShaderName viewProjection("_ViewProjection");
    const Vector2 size = RenderTargetSize();
    Uniforms values;
    // Pixels become clip space: on a target 200 wide, x = 50 lands at -0.5.
    values.SetMatrix(viewProjection, Orthographic(0, size.x, 0, size.y, -1, 1));
    material.Use(pass, &values);
    const float right = pixels.x + pixels.width;
    const float top = pixels.y + pixels.height;
    const Vertex vertices[] = {{{pixels.x, pixels.y, 0}, {0, 0}},
                               {{pixels.x, top, 0}, {0, 1}},
                               {{right, top, 0}, {1, 1}},
                               {{right, pixels.y, 0}, {1, 0}}};
    QuadBuffer(vertices).Draw();
}

void CopyFramebufferTo(RenderTexture& texture) {
    const RenderTargetScope scope;
    const Vector2 size = RenderTargetSize();
    GLint samples = 0, alphaBits = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    if (samples > 0) {
        // OpenGL ES resolves a multisampled framebuffer only into one of the same size and format.
        glGetIntegerv(GL_ALPHA_BITS, &alphaBits);
        const RenderTexturePtr resolved = RenderTexture::Temporary(
            int(size.x), int(size.y), RenderTexture::DepthBuffer::None, Texture::Filter::Point,
            alphaBits > 0 ? Texture::Format::Color : Texture::Format::Opaque);
        BlitFramebuffer(size, *resolved);
        // The second blit reads from the resolved copy and may scale, which the resolving one may
        // not.
        SetRenderTarget(resolved.get());
        return BlitFramebuffer(size, texture);
    }
    BlitFramebuffer(size, texture);
}

}  // namespace platform
