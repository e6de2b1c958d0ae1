/*
 * Creates textures that can be drawn into and recycles temporary ones through a pool. Temporary
 * takes a matching texture out of the pool or makes one, and the deleter of the returned pointer
 * puts it back, so a texture is never in the pool and in use by a caller at once.
 */
#include "platform/render/RenderTexture.h"

#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include <epoxy/gl.h>

namespace platform {
namespace {

// Depth, filter and format are kept beside the texture as part of the key that Temporary compares;
// the size comes from the texture itself.
struct Pooled {
    std::unique_ptr<RenderTexture> texture;
    RenderTexture::DepthBuffer depth;
    Texture::Filter filter;
    Texture::Format format;
    int context;
};

/// Leaked on purpose: global uniforms return their textures during static destruction.
std::vector<Pooled>& Pool() {
    static auto& pool = *new std::vector<Pooled>;
    return pool;
}

/// More than any effect uses at once; the least recently used texture is evicted.
constexpr size_t MaxPoolSize = 12;

}  // namespace

RenderTexture::RenderTexture(int width, int height, DepthBuffer depth, Filter filter, Format format)
    : Texture(width, height, filter, Wrap::Clamp, format), _framebuffer(GlObject::Kind::Framebuffer) {
    // Gives the caller its target, viewport and scissor back on every way out, the exception
    // included.
    const RenderTargetScope keep;
    glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(), 0);
    if (depth == DepthBuffer::Present) {
        const DriverTimer timed;
        _depth = GlObject(GlObject::Kind::Renderbuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, _depth.Name());
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER,
                                  _depth.Name());
    }
    const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (complete) {  // new storage is uninitialised
        // Also lifts the caller's scissor, which would otherwise limit the clear to part of the
        // texture.
        SetRenderTarget(this);
        Clear({0, 0, 0, 0});
    }
    if (!complete) {
        throw std::runtime_error("incomplete framebuffer for a render texture of " + std::to_string(width) +
                                 " x " + std::to_string(height) + " pixels");
    }
}

RenderTexture::~RenderTexture() {
    // Otherwise the current target would point to a destroyed object.
    if (CurrentRenderTarget() == this) SetRenderTarget(nullptr);
}

std::shared_ptr<RenderTexture> RenderTexture::Temporary(int width, int height, DepthBuffer depth,
                                                        Filter filter, Format format) {
    std::vector<Pooled>& pool = Pool();
    const int context = GlStateCache::ContextId();
    // GL names belong to their context, so textures of another one must not be handed out.
    std::erase_if(pool, [&](const Pooled& it) { return it.context != context; });
    const auto found = std::ranges::find_if(pool, [&](const Pooled& it) {
        return it.texture->Width() == width && it.texture->Height() == height && it.depth == depth &&
               it.filter == filter && it.format == format;
    });
    std::unique_ptr<RenderTexture> texture;
    if (found != pool.end()) {
        // Moved out first, since erase would destroy a texture that the entry still owns.
        texture = std::move(found->texture);
        pool.erase(found);
    } else {
        texture = std::make_unique<RenderTexture>(width, height, depth, filter, format);
    }
    return {texture.release(), [=](RenderTexture* it) {
                // Textures are appended on return, so the front one has lain unused the longest.
                // With 12 in the pool, the next return destroys it.
                if (Pool().size() == MaxPoolSize) Pool().erase(Pool().begin());
                Pool().push_back({std::unique_ptr<RenderTexture>(it), depth, filter, format, context});
            }};
}

}  // namespace platform
