#pragma once

#include "platform/render/Texture.h"

namespace platform {

/// A texture that can be drawn into, see `SetRenderTarget`.
class RenderTexture : public Texture {
 public:
    enum class DepthBuffer { None, Present };

    RenderTexture(int width, int height, DepthBuffer depth = DepthBuffer::Present,
                  Filter filter = Filter::Bilinear, Format format = Format::Color);
    ~RenderTexture() override;

    /// Takes one of that kind from the pool. It goes back by itself when the last user lets go of it, and
    /// holds whatever was drawn into it before.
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
