#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"

#include <vector>

namespace platform {

class Camera;
class Canvas;
class World;

/// The canvases of one world and the screen that they share: `world.Single<Canvases>()`. Made before the
/// first frame, it draws them by itself: those over the screen last, the others with their camera.
class Canvases : public Tracked {
 public:
    explicit Canvases(World& world);

    Vector2 ScreenSize() const { return _screenSize; }
    /// In pixels. It follows the window until somebody sets it: a test, or whoever draws into a picture.
    void SetScreenSize(Vector2 size);

    /// Enabled canvases in drawing order, without the inline ones.
    std::vector<Canvas*> Sorted() const;

    /// Settles layouts and paints what has changed, as drawing does.
    void Update();
    /// Into the present target.
    void DrawOverlays();

 private:
    friend class Canvas;

    void Add(Canvas* canvas) { _canvases.push_back(canvas); }
    void Remove(Canvas* canvas) { std::erase(_canvases, canvas); }
    void DrawFor(Camera& camera);
    void UpdateLayouts();
    void FollowWindow();
    void Resize(Vector2 size);

    Vector2 _screenSize{1920, 1080};
    bool _followsWindow = true;
    std::vector<Canvas*> _canvases;
};

}  // namespace platform
