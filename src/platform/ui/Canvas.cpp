#include "platform/ui/Canvas.h"

#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"
#include "platform/ui/layout/Layout.h"
#include "platform/ui/paint/CanvasMesh.h"
#include "platform/ui/paint/Painter.h"

#include <cmath>
#include <utility>

#include <glm/matrix.hpp>

namespace platform {

Canvas::Canvas() : _mesh(std::make_unique<CanvasMesh>()) {}
Canvas::~Canvas() = default;

void Canvas::Read(Fields& fields) {
    fields.Choice("mode", _mode, {"overlay", "camera", "world"});
    fields.Get("camera", _camera);
    fields.Get("distance", _distance);
    fields.Get("order", _order);
    fields.Get("referenceSize", _referenceSize);
    fields.Get("match", _match);
}

void Canvas::OnCreate() {
    _rect = Object()->Find<RectTransform>();
    if (!_rect) _rect = Object()->Add<RectTransform>();
    _rect->SetCanvas(this);
    Fit();
}

void Canvas::OnEnable() {
    Fit();
    GetWorld().Single<Canvases>().Add(this);
}

void Canvas::OnDisable() { GetWorld().Single<Canvases>().Remove(this); }
void Canvas::OnDestroy() { _rect->SetCanvas(nullptr); }

void Canvas::SetMode(Mode mode) {
    _mode = mode;
    MarkDirty();
    Fit();
}

void Canvas::SetCamera(Camera* camera) {
    _camera = camera;
    MarkDirty();
    Fit();
}

void Canvas::SetReferenceSize(Vector2 size, float match) {
    _referenceSize = size;
    _match = match;
    Fit();
}

bool Canvas::IsOnScreen() const {
    const Camera* camera = GetCamera();
    return IsOverlay() || (camera && camera->IsRunning() && !camera->target);
}

Vector2 Canvas::PixelSize() const {
    return IsOverlay() || !GetCamera() ? GetWorld().Single<Canvases>().ScreenSize()
                                       : GetCamera()->PixelSize();
}

/// Between the two ways to scale it goes by ratios: half way between half and double size is the plain size.
void Canvas::SetScaleFactor(Vector2 pixels) {
    float factor = 1;
    if (_referenceSize.x > 0 && _referenceSize.y > 0) {
        const Vector2 ratio = pixels / _referenceSize;
        factor = ratio.x * std::pow(ratio.y / ratio.x, _match);  // exact when the proportions are the same
    }
    if (factor != _scaleFactor) MarkDirty();
    _scaleFactor = factor;
}

void Canvas::Fit() {
    if (!_rect) return;  // not created yet
    if (IsOverlay()) {
        FitToScreen();
    } else if (_mode == Mode::Camera) {
        FitToCamera(*GetCamera());
    }
}

void Canvas::FitToScreen() {
    const Vector2 pixels = PixelSize();
    SetScaleFactor(pixels);
    Object()->SetLocalScale(Vector3(_scaleFactor));
    _rect->SetSize(pixels / _scaleFactor);
    Object()->SetPosition({pixels * _rect->Pivot(), 0});
}

/// Fills the view at its distance, and goes along when the camera moves.
void Canvas::FitToCamera(const Camera& camera) {
    if (!camera.target && !Window::Current()) return;
    const Vector2 pixels = camera.PixelSize();
    SetScaleFactor(pixels);
    const Vector3 low = camera.ScreenToWorld({0, 0, _distance});
    const float pixel = Distance(low, camera.ScreenToWorld({0, pixels.y, _distance})) / pixels.y;
    Object()->SetLocalScale(Vector3(pixel * _scaleFactor));
    _rect->SetSize(pixels / _scaleFactor);
    Object()->SetPosition(camera.ScreenToWorld({pixels * _rect->Pivot(), _distance}));
    Object()->SetRotation(camera.Object()->Rotation());
}

Ray Canvas::ScreenRay(Vector2 screenPoint) const {
    if (const Camera* camera = GetCamera()) return camera->ScreenRay(screenPoint);
    return {{screenPoint, 0}, {0, 0, 1}};
}

Vector2 Canvas::ToScreen(Vector3 point) const {
    const Camera* camera = GetCamera();
    return camera ? camera->WorldToScreen(point) : point;
}

void Canvas::AddLayout(RectTransform* root) { _layouts.push_back(root); }

void Canvas::Update() {
    if (_mode == Mode::Camera) Fit();
    RebuildLayouts();
    if (std::exchange(_transformDirty, false) && !_dirty) _dirty = HasMoved();
    if (!_dirty && !_mesh->IsStale()) return;
    // One that opens from nothing has no inside to paint in before it has begun to grow.
    if (IsOverlay() || glm::determinant(Object()->WorldMatrix()) != 0) Paint();
}

void Canvas::RebuildLayouts() {
    for (const Handle<RectTransform>& layout : std::exchange(_layouts, {})) {
        if (!layout) continue;
        layout->_layoutQueued = false;
        if (layout->GetCanvas() == this) RebuildLayout(*layout);
    }
}

/// Followers write their placement in every frame, also while their target stands still.
bool Canvas::HasMoved() const {
    for (const TransformSnapshot& it : _snapshots) {
        if (it.object->LocalPosition() != it.position || it.object->LocalRotation() != it.rotation ||
            it.object->LocalScale() != it.scale) {
            return true;
        }
    }
    return false;
}

void Canvas::Paint() {
    _dirty = false;
    ++_rebuildCount;
    _snapshots.clear();
    Painter painter(*_mesh, {.pixelsPerUnit = _scaleFactor, .isScreen = IsOverlay()});
    // A canvas in the world may move without looking different.
    const Matrix toCanvas = IsOverlay() ? Matrix(1) : glm::inverse(Object()->WorldMatrix());
    PaintElement(painter, *_rect, toCanvas, Color());
}

void Canvas::PaintElement(Painter& painter, const RectTransform& element, const Matrix& toCanvas,
                          Color tint) {
    const SceneObject& object = *element.Object();
    const ElementComponents& parts = element.Components();
    if (&element != _rect) {
        _snapshots.push_back({&object, object.LocalPosition(), object.LocalRotation(), object.LocalScale()});
    }
    tint = {tint.r * parts.tint.r, tint.g * parts.tint.g, tint.b * parts.tint.b, tint.a * parts.tint.a};
    if (parts.group && parts.group->IsRunning()) tint.a *= parts.group->Alpha();
    if (tint.a <= 0) return;

    const bool isMask = parts.mask && parts.mask->IsRunning();
    if (isMask || !parts.graphics.empty()) painter.SetTransform(toCanvas * object.WorldMatrix());
    for (Graphic* graphic : parts.graphics) {
        if (!graphic->IsRunning()) continue;
        const Color color = graphic->EffectiveColor();
        painter.SetAlpha(tint.a);
        painter.SetMaterial(graphic->GetMaterial());
        graphic->Paint(painter, {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a});
    }
    if (isMask) painter.PushClip(element.LocalRect());
    for (const SceneObject* child : object.Children()) {
        if (!child->IsActive()) continue;
        const auto* rect = child->Find<RectTransform>();
        if (rect && rect->GetCanvas() == this) PaintElement(painter, *rect, toCanvas, tint);
    }
    if (isMask) painter.PopClip();
}

}  // namespace platform
