#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"

#include <vector>

namespace platform {

class Camera;
class Canvas;
class World;

/// All canvases of a world, and the screen size: `world.Single<Canvases>()`. It draws overlays last and the
/// others after their camera.
class Canvases : public Tracked {
 public:
    explicit Canvases(World& world);

    Vector2 ScreenSize() const { return _screenSize; }
    /// In pixels. Follows the window until it is set, by a test or for offscreen rendering.
    void SetScreenSize(Vector2 size);

    /// Enabled canvases in drawing order, without the inline ones.
    std::vector<Canvas*> Sorted() const;

    /// Rebuilds dirty layouts and meshes without drawing.
    void Update();
    /// The same without the meshes.
    void UpdateLayouts();
    /// Into the current render target.
    void DrawOverlays();

 private:
    friend class Canvas;

    void Add(Canvas* canvas) { _canvases.push_back(canvas); }
    void Remove(Canvas* canvas) { std::erase(_canvases, canvas); }
    void DrawFor(Camera& camera);
    static void UpdateMeshOf(Canvas& canvas);
    void FollowWindow();
    void Resize(Vector2 size);

    Vector2 _screenSize{1920, 1080};
    bool _followsWindow = true;
    std::vector<Canvas*> _canvases;
};

}  // namespace platform
