#pragma once

#include "platform/base/Vector.h"

#include <vector>

namespace platform {

class Canvas;
class World;

/// The canvases of one world and the screen that they share: `world.Single<Canvases>()`.
class Canvases {
 public:
    explicit Canvases(World&) {}

    /// In pixels. Whoever owns the window says it whenever it changes.
    void SetScreenSize(Vector2 size);
    Vector2 ScreenSize() const { return _screenSize; }

    /// Those that are shown, the lowest first.
    const std::vector<Canvas*>& Shown() const { return _shown; }

    // For whoever draws the frame.
    /// Settles layouts and paints what has changed. Comes before the cameras draw.
    void Update();
    /// Draws the canvases over the screen. Comes last.
    void DrawOverlays();

 private:
    friend class Canvas;

    void Add(Canvas* canvas);
    void Remove(Canvas* canvas);

    Vector2 _screenSize{1920, 1080};
    std::vector<Canvas*> _shown;
};

}  // namespace platform
