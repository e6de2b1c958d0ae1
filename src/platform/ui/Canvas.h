#pragma once

#include "platform/base/Life.h"
#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <memory>
#include <optional>
#include <vector>

namespace platform {

class Camera;
class Painter;
class CanvasMesh;
class RectTransform;

/// The root of a UI tree. Its elements are laid out in its rectangle and batched into one mesh, children over
/// their parents and later siblings over earlier ones. Any change rebuilds the whole mesh.
///
/// A nested canvas keeps what changes often in a mesh of its own. It takes mode, camera and scale from the
/// root canvas, is laid out like any element (filling its parent unless it has a RectTransform), and inherits
/// alpha, masks and hit-testing. It is drawn at its place in the hierarchy, unless it has an order other than
/// 0.
class Canvas final : public Component {
 public:
    enum class Mode {
        Overlay,  ///< screen space; a world unit is a pixel
        Camera,   ///< in front of its camera, filling the view
        World,    ///< a rectangle of its own size in world space; never nested
    };

    static constexpr int FrameOrder = -1001;  // same as RectTransform
    /// The widest aspect ratio for which "narrowMatch" replaces "match".
    static constexpr float NarrowAspect = 1.6f;

    Canvas();
    ~Canvas() override;

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnTreeChanged(Keep) override { UpdateParent(); }

    Mode GetMode() const { return Root()._mode; }
    void SetMode(Mode mode);
    /// Without a camera, Mode::Camera acts as Overlay and Mode::World is not drawn.
    Camera* GetCamera() const { return GetMode() == Mode::Overlay ? nullptr : Root()._camera.Get(); }
    void SetCamera(Camera* camera);
    bool IsOverlay() const { return GetMode() != Mode::World && !GetCamera(); }

    /// Sorting order: a higher one is drawn later and hit-tested first.
    int Order() const { return _order; }
    void SetOrder(int order);
    bool IsNested() const { return bool(_parent); }
    /// Nested, and drawn by its parent instead of being sorted.
    bool IsInline() const { return _parent && _order == 0; }
    /// Whether a child of one of its elements is drawn with it.
    bool Draws(const RectTransform& child) const;

    /// Scales the canvas as if the screen had this size. For another aspect ratio, `match` 0 keeps the width
    /// and 1 the height; without it the whole reference size stays on the screen. Without a size a unit is a
    /// pixel.
    void SetReferenceSize(Vector2 size, std::optional<float> match = {});
    /// Screen pixels per canvas unit.
    float ScaleFactor() const { return Root()._scaleFactor; }
    /// Of the screen, or of the camera's target.
    Vector2 PixelSize() const;
    bool IsPortrait() const { return PixelSize().x < PixelSize().y; }

    RectTransform* GetRect() const { return _rect; }
    /// Drawn to the window, not to a render texture.
    bool IsOnScreen() const;
    /// The world ray through a screen point. Only for a canvas that IsOnScreen.
    Ray ScreenRay(Vector2 screenPoint) const;
    Vector2 ToScreen(Vector3 worldPoint) const;

    /// Rasterises the sprites and glyphs of its hidden elements into the atlas, ahead of their first frame.
    void Prewarm();

    const CanvasMesh& GetMesh() const { return *_mesh; }
    /// How often the mesh was rebuilt.
    int RebuildCount() const { return _rebuildCount; }

    // For its elements.
    void MarkDirty() { _dirty = true; }
    void MarkTransformDirty() { _transformDirty = true; }
    void AddLayout(RectTransform* root);

 private:
    friend class Canvases;
    friend class RectTransform;

    /// The local transform with which an element was batched.
    struct TransformSnapshot {
        const SceneObject* object;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };
    struct InlineCanvas {
        Handle<Canvas> canvas;
        size_t batch;  // it is drawn before this batch of the mesh
    };

    const Canvas& Root() const { return _parent ? _parent->Root() : *this; }
    void UpdateParent();
    void Fit();
    void FitToScreen();
    void FitToCamera(const Camera& camera);
    void SetScaleFactor(Vector2 pixels);
    void UpdateLayout();
    /// Rebuilds its mesh and those of its inline canvases, where needed.
    void UpdateMesh();
    void Draw(const Matrix& rootToClip);
    bool HasMoved() const;
    void Rebuild();
    Color PushAncestors(Painter& painter, const RectTransform* element, const Matrix& toRoot) const;
    void PaintElement(Painter& painter, const RectTransform& element, const Matrix& toRoot, Color tint);

    Mode _mode = Mode::Overlay;
    Handle<Camera> _camera;
    float _distance = 100;  // from the camera
    int _order = 0;
    Vector2 _referenceSize{0, 0};
    Vector2 _portraitSize{0, 0};  // the reference size of a screen taller than wide, if it has its own
    std::optional<float> _match, _narrowMatch;
    float _scaleFactor = 1;

    RectTransform* _rect = nullptr;
    bool _fillsParent = false;  // when nested
    Handle<Canvas> _parent;
    std::vector<InlineCanvas> _inline;
    std::unique_ptr<CanvasMesh> _mesh;            // in the space of the root canvas
    std::vector<Handle<RectTransform>> _layouts;  // queued for a rebuild
    std::vector<TransformSnapshot> _snapshots;
    bool _dirty = true;
    bool _transformDirty = false;  // an element's transform was written, perhaps with the same value
    int _rebuildCount = 0;
    int _parentRebuildCount = 0;  // at the last own rebuild
};

}  // namespace platform
