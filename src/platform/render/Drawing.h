#pragma once

#include "platform/base/Vector.h"
#include "platform/render/Bitmap.h"

#include <optional>

namespace platform {

class RenderTexture;

// Where drawing goes. Rectangles are in pixels of the target, counted from its lower left corner.

/// Into a texture from now on, or into the window. Its whole area is the viewport, and nothing is clipped.
void DrawTo(RenderTexture* target);
/// None while the window is drawn.
RenderTexture* DrawTarget();
Vector2 TargetSize();
void SetViewport(const Rect& pixels);
/// Leaves everything outside as it is; none ends that.
void ClipTo(const std::optional<Rect>& pixels);

/// Draws somewhere else for a while: target, viewport and clipping are as before at its end.
class KeepTarget {
 public:
    KeepTarget();
    ~KeepTarget();
    KeepTarget(const KeepTarget&) = delete;
    KeepTarget& operator=(const KeepTarget&) = delete;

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
void SwapFaces(bool swapped);
bool AreFacesSwapped();

/// What drawing cost. In software drawing the driver works on the calling thread, so its part is told apart.
struct DrawCounts {
    int calls = 0;
    long triangles = 0;
    double driverSeconds = 0;  ///< that this thread has worked inside the driver
};
/// The counts since the last call.
DrawCounts TakeDrawCounts();

}  // namespace platform
