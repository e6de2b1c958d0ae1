#pragma once

#include "platform/base/Life.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace platform {

class Camera;
class RectTransform;

/// The root of interface elements: everything below its object is laid out in its rectangle and drawn
/// together, children over their parents and later siblings over earlier ones.
///
/// A canvas is rebuilt when something on it has changed, and only then: keep what changes all the time apart
/// from what stands still.
class Canvas final : public Component {
 public:
    enum class Mode {
        Overlay,  ///< over the whole screen; a world unit is a pixel
        Camera,   ///< in front of its camera, filling the camera's view
        World,    ///< a rectangle of its own size somewhere in the world
    };

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    Mode GetMode() const { return _mode; }
    void SetMode(Mode mode);
    /// The camera that sees this canvas; none for one over the screen.
    Camera* GetCamera() const { return _camera.Get(); }

    /// Canvases with a higher number are drawn over those with a lower one and are hit first.
    int Order() const { return _order; }
    void SetOrder(int order);

    /// The canvas is laid out as if the screen had this size. Where the proportions differ, `match` 0 keeps
    /// the width and 1 keeps the height. Without a size, a unit is a pixel.
    void SetReferenceSize(Vector2 size, float match);
    /// Pixels of the screen for a unit of the canvas.
    float ScaleFactor() const { return _scaleFactor; }
    /// The screen, or the picture of the camera, in pixels.
    Vector2 PixelSize() const;

    RectTransform* GetRect() const;

    /// Called by whatever on this canvas looks different from now on.
    void MarkChanged() { _changed = true; }

 private:
    friend class Canvases;

    void Fit();

    Mode _mode = Mode::Overlay;
    Handle<Camera> _camera;
    float _distance = 100;  // from the camera
    int _order = 0;
    Vector2 _referenceSize{0, 0};
    float _match = 0.5f;
    float _scaleFactor = 1;
    bool _changed = true;
};

}  // namespace platform
