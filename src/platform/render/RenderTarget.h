#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"

#include <optional>

namespace platform {

class RenderTexture;

// The current framebuffer. Rectangles are in its pixels, from the lower left corner.

/// Null is the window. Resets the viewport and the scissor.
void SetRenderTarget(RenderTexture* target);
/// Null for the window.
RenderTexture* CurrentRenderTarget();
Vector2 RenderTargetSize();
void SetViewport(const Rect& pixels);
/// Nullopt disables the scissor test.
void SetScissor(const std::optional<Rect>& pixels);

/// Restores render target, viewport and scissor at the end of its scope.
class RenderTargetScope {
 public:
    RenderTargetScope();
    ~RenderTargetScope();
    RenderTargetScope(const RenderTargetScope&) = delete;
    RenderTargetScope& operator=(const RenderTargetScope&) = delete;

 private:
    RenderTexture* _target;
    Rect _viewport;
    std::optional<Rect> _clip;
};

/// Clears colour, depth and stencil inside the scissor rectangle.
void Clear(Color color);
void ClearDepth();
/// Reads back the whole render target.
Bitmap ReadPixels();

/// Swaps front and back faces, for mirrored views.
void SetWindingFlipped(bool swapped);
bool IsWindingFlipped();

/// Rendering statistics. A software driver works on the calling thread, so its time is counted separately.
struct DrawStats {
    int calls = 0;
    long triangles = 0;
    double driverSeconds = 0;  ///< CPU time of this thread inside GL calls
};
/// Returns the statistics and resets them.
DrawStats TakeDrawStats();

}  // namespace platform
