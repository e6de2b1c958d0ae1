#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"

#include <optional>

namespace platform {

class RenderTexture;

// Where drawing goes. Rectangles are in pixels of the target, counted from its lower left corner.

/// Into a texture from now on, or into the window. Its whole area is the viewport, and nothing is clipped.
void SetRenderTarget(RenderTexture* target);
/// None while the window is drawn.
RenderTexture* CurrentRenderTarget();
Vector2 RenderTargetSize();
void SetViewport(const Rect& pixels);
/// Leaves everything outside as it is; none ends that.
void SetScissor(const std::optional<Rect>& pixels);

/// Draws somewhere else for a while: target, viewport and clipping are as before at its end.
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

/// Fills the clipped area with one colour and forgets its depths.
void Clear(Color color);
void ClearDepth();
/// The whole target as it stands.
Bitmap ReadPixels();

/// Mirrored cameras see the back of everything: while set, front and back faces change places.
void SetWindingFlipped(bool swapped);
bool IsWindingFlipped();

/// What drawing cost. In software drawing the driver works on the calling thread, so its part is told apart.
struct DrawStats {
    int calls = 0;
    long triangles = 0;
    double driverSeconds = 0;  ///< that this thread has worked inside the driver
};
/// The counts since the last call.
DrawStats TakeDrawStats();

}  // namespace platform
