#pragma once

#include "platform/base/Life.h"
#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace platform {

class Camera;
class Painter;
class CanvasMesh;
class RectTransform;

/// The root of interface elements: everything below its object is laid out in its rectangle and drawn
/// together, children over their parents and later siblings over earlier ones.
///
/// A canvas paints again when something on it has changed, and only then, but all of it: keep what changes
/// all the time apart from what stands still.
class Canvas final : public Component {
 public:
    enum class Mode {
        Overlay,  ///< over the whole screen; a world unit is a pixel
        Camera,   ///< in front of its camera, filling the camera's view
        World,    ///< a rectangle of its own size somewhere in the world
    };

    static constexpr int FrameOrder = -1001;  // as its rectangle

    Canvas();
    ~Canvas() override;

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    Mode GetMode() const { return _mode; }
    void SetMode(Mode mode);
    /// The camera that sees this canvas. Without one, a canvas in front of the camera lies over the screen,
    /// and one in the world is not seen.
    Camera* GetCamera() const { return _mode == Mode::Overlay ? nullptr : _camera.Get(); }
    void SetCamera(Camera* camera);
    bool IsOverlay() const { return _mode != Mode::World && !GetCamera(); }

    /// Canvases with a higher number are drawn over those with a lower one and are hit first.
    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }

    /// The canvas is laid out as if the screen had this size. Where the proportions differ, `match` 0 keeps
    /// the width and 1 keeps the height. Without a size, a unit is a pixel.
    void SetReferenceSize(Vector2 size, float match);
    /// Pixels of the screen for a unit of the canvas.
    float ScaleFactor() const { return _scaleFactor; }
    /// The screen, or the picture of the camera, in pixels.
    Vector2 PixelSize() const;

    RectTransform* GetRect() const { return _rect; }
    /// On the screen, not in a picture that a camera draws for something else.
    bool IsOnScreen() const;
    /// What lies under a point of the screen, as a line through the world. Only for a canvas that IsSeen.
    Ray ScreenRay(Vector2 screenPoint) const;
    /// Where a point of the world shows on the screen, as this canvas is seen.
    Vector2 ToScreen(Vector3 point) const;

    const CanvasMesh& GetMesh() const { return *_mesh; }
    /// How often it painted so far; stands still while nothing changes.
    int RebuildCount() const { return _rebuildCount; }

    // For its elements.
    void MarkDirty() { _dirty = true; }
    void MarkTransformDirty() { _transformDirty = true; }
    void AddLayout(RectTransform* root);

 private:
    friend class Canvases;

    /// A placement that the painting shows.
    struct TransformSnapshot {
        const SceneObject* object;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };

    void Fit();
    void FitToScreen();
    void FitToCamera(const Camera& camera);
    void SetScaleFactor(Vector2 pixels);
    /// Settles layouts and paints, if anything calls for it.
    void Update();
    void RebuildLayouts();
    bool HasMoved() const;
    void Paint();
    void PaintElement(Painter& painter, const RectTransform& element, const Matrix& toCanvas, Color tint);

    Mode _mode = Mode::Overlay;
    Handle<Camera> _camera;
    float _distance = 100;  // from the camera
    int _order = 0;
    Vector2 _referenceSize{0, 0};
    float _match = 0.5f;
    float _scaleFactor = 1;

    RectTransform* _rect = nullptr;
    std::unique_ptr<CanvasMesh> _mesh;
    std::vector<Handle<RectTransform>> _layouts;  // that have to settle
    std::vector<TransformSnapshot> _snapshots;
    bool _dirty = true;
    bool _transformDirty = false;  // somebody wrote the placement of an element, maybe the one that it had
    int _rebuildCount = 0;
};

}  // namespace platform
