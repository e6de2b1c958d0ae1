#pragma once

#include "platform/render/Texture.h"

namespace platform {

/// A texture with a framebuffer; see `SetRenderTarget`.
class RenderTexture : public Texture {
 public:
    enum class DepthBuffer { None, Present };

    RenderTexture(int width, int height, DepthBuffer depth = DepthBuffer::Present,
                  Filter filter = Filter::Bilinear, Format format = Format::Color);
    ~RenderTexture() override;

    /// A pooled texture with undefined contents. It returns to the pool with its last reference.
    static std::shared_ptr<RenderTexture> Temporary(int width, int height,
                                                    DepthBuffer depth = DepthBuffer::None,
                                                    Filter filter = Filter::Bilinear,
                                                    Format format = Format::Color);

    unsigned Framebuffer() const { return _framebuffer.Name(); }

 private:
    GlObject _framebuffer;
    GlObject _depth;
};

using RenderTexturePtr = std::shared_ptr<RenderTexture>;

}  // namespace platform
