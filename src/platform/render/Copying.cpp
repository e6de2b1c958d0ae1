/*
 * Copies textures and the current target, and draws rectangles of pixels through a material. Copy
 * and DrawRect upload their corners into one shared buffer just before drawing; CopyTargetInto
 * uses a framebuffer blit instead. Where the target changes, a KeepTarget puts target, viewport
 * and clipping back on leaving.
 */
#include "platform/render/Copying.h"

#include "platform/render/Drawing.h"
#include "platform/render/Material.h"
#include "platform/render/Projection.h"
#include "platform/render/VertexBuffer.h"

#include <stdexcept>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct Corner {
    Vector3 position;
    Vector2 uv;
};

/// What copying draws, made anew for a new window.
const VertexBuffer& Piece(std::span<const Corner> corners) {
    static std::unique_ptr<VertexBuffer> buffer;
    static int window = 0;
    // WindowNumber is 0 before the first Begin, so the first call under a window finds a
    // difference and builds the buffer.
    if (window != DrawingState::WindowNumber()) {
        window = DrawingState::WindowNumber();
        buffer = std::make_unique<VertexBuffer>(
            std::vector<VertexField>{{VertexPart::Position, VertexNumber::Float, 3, 0},
                                     {VertexPart::Uv, VertexNumber::Float, 2, sizeof(Vector3)}},
            int(sizeof(Corner)));
        const uint32_t order[] = {0, 1, 2, 0, 2, 3};
        buffer->SetTriangles(order);
    }
    buffer->SetVertices(corners);
    return *buffer;
}

}  // namespace

void Copy(const TexturePtr& source, RenderTexture* target, const Material* through, int pass) {
    // Reading a texture while drawing into it is undefined in OpenGL. A null source with the
    // window as target throws here too.
    if (source.get() == target) throw std::logic_error("a texture cannot be copied into itself");
    static const Material plain("Copy");
    const KeepTarget keep;
    DrawTo(target);
    ShaderValues values;
    values.SetTexture(MainTexture, source);
    (through ? through : &plain)->Use(pass, {&values});
    // One triangle that reaches beyond the target on two sides: cheaper than two, and without a seam.
    const Corner corners[] = {{{-1, -1, 0}, {0, 0}}, {{-1, 3, 0}, {0, 2}}, {{3, -1, 0}, {2, 0}}};
    Piece(corners).Draw(0, 3);
}

void DrawRect(const Material& material, const Rect& pixels, int pass) {
    static const ShaderName viewProjection("_ViewProjection");
    const Vector2 size = TargetSize();
    ShaderValues values;
    values.SetMatrix(viewProjection, Orthographic(0, size.x, 0, size.y, -1, 1));
    material.Use(pass, &values);
    const float right = pixels.x + pixels.width;
    const float top = pixels.y + pixels.height;
    const Corner corners[] = {{{pixels.x, pixels.y, 0}, {0, 0}},
                              {{pixels.x, top, 0}, {0, 1}},
                              {{right, top, 0}, {1, 1}},
                              {{right, pixels.y, 0}, {1, 0}}};
    // The corners run clockwise, which DrawingState takes as the front while faces are not
    // swapped; the opposite order would be culled by a default pass.
    Piece(corners).Draw();
}

void CopyTargetInto(RenderTexture& texture) {
    const KeepTarget keep;
    const Vector2 size = TargetSize();
    const DriverTime timed;
    // DrawTo binds a target for both reading and drawing; replacing just the drawing side leaves
    // the current one as the source.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, texture.Framebuffer());
    ClipTo(std::nullopt);
    glBlitFramebuffer(0, 0, int(size.x), int(size.y), 0, 0, texture.Width(), texture.Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace platform
