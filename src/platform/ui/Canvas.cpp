/*
 * Builds the mesh of a UI tree and fits its root to the screen or camera. Changes to elements set
 * flags or queue layouts; UpdateLayout then works off the queue, UpdateMesh rebuilds when a flag,
 * a parent's rebuild or a moved element calls for it, and Draw issues the batches with the inline
 * canvases between them. Rebuild walks the elements depth first and records their transforms and
 * the inline canvases for the later HasMoved and Draw. Fit works only on a canvas without a
 * parent, as a nested one takes scale, mode and camera from its root.
 */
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
namespace {

// Tints multiply on the way down the tree, and a running group multiplies in its alpha: 0.5 from
// above, a tint alpha of 1 and a group at 0.5 give 0.25.
Color ApplyTint(Color tint, const ElementComponents& parts) {
    const float alpha = parts.group && parts.group->IsRunning() ? parts.group->Alpha() : 1;
    return {tint.r * parts.tint.r, tint.g * parts.tint.g, tint.b * parts.tint.b,
            tint.a * parts.tint.a * alpha};
}

}  // namespace

Canvas::Canvas() : _mesh(std::make_unique<CanvasMesh>()) {}
Canvas::~Canvas() = default;

void Canvas::Read(Fields& fields) {
    fields.Choice("mode", _mode, {"overlay", "camera", "world"});
    fields.Get("camera", _camera);
    fields.Get("distance", _distance);
    fields.Get("order", _order);
    fields.Get("referenceSize", _referenceSize);
    fields.Get("portraitSize", _portraitSize);
    // -1 stands for an absent key, so a `match` of 0, which keeps the width, stays distinct from
    // none at all.
    const auto getMatch = [&](const char* key, std::optional<float>& match) {
        float value = match.value_or(-1);
        fields.Get(key, value);
        if (value >= 0) match = value;
    };
    getMatch("match", _match);
    getMatch("narrowMatch", _narrowMatch);
}

void Canvas::OnCreate() {
    _rect = Object()->Find<RectTransform>();
    _fillsParent = !_rect;
    if (!_rect) _rect = Object()->Add<RectTransform>();
    _rect->SetCanvas(this);
    UpdateParent();
}

void Canvas::UpdateParent() {
    if (!_rect) return;  // not created yet
    const SceneObject* above = Object()->Parent();
    const auto* parentRect = above && _mode != Mode::World ? above->Find<RectTransform>() : nullptr;
    // Read before `_parent` changes, so the stretching below happens on entering a parent and not
    // at every later change of the tree.
    const bool wasNested = IsNested();
    // The old parent has to drop this canvas from its drawing order, and the new one below has to
    // take it in.
    if (_parent) _parent->MarkDirty();
    _parent = parentRect ? parentRect->GetCanvas() : nullptr;
    MarkDirty();
    if (!_parent) return Fit();
    _parent->MarkDirty();
    if (wasNested || !_fillsParent) return;
    // Fit may have scaled the canvas while it was a root; left in place, that scale would multiply
    // with the parent's.
    Object()->SetLocalScale(Vector3(1));
    _rect->SetAnchorMin({0, 0});
    _rect->SetAnchorMax({1, 1});
    _rect->SetSizeDelta({0, 0});
    _rect->SetAnchoredPosition({0, 0});
}

bool Canvas::Draws(const RectTransform& child) const {
    const Canvas* canvas = child.GetCanvas();
    return canvas == this || (canvas && canvas->IsInline() && canvas->IsRunning());
}

void Canvas::SetOrder(int order) {
    _order = order;
    // Order 0 makes a nested canvas inline, so a change may add it to the parent's list or take it
    // out.
    if (_parent) _parent->MarkDirty();
}

void Canvas::OnEnable() {
    UpdateParent();
    GetWorld().Single<Canvases>().Add(this);
}

void Canvas::OnDisable() {
    if (_parent) _parent->MarkDirty();
    GetWorld().Single<Canvases>().Remove(this);
}

void Canvas::OnDestroy() { _rect->SetCanvas(nullptr); }

void Canvas::SetMode(Mode mode) {
    _mode = mode;
    UpdateParent();
}

void Canvas::SetCamera(Camera* camera) {
    _camera = camera;
    MarkDirty();
    Fit();
}

void Canvas::SetReferenceSize(Vector2 size, std::optional<float> match) {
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

/// `match` interpolates logarithmically: halfway between half and double size is the original size.
void Canvas::SetScaleFactor(Vector2 pixels) {
    float factor = 1;
    const Vector2 reference = pixels.x < pixels.y && _portraitSize.x > 0 ? _portraitSize : _referenceSize;
    if (reference.x > 0 && reference.y > 0) {
        const Vector2 ratio = pixels / reference;
        const bool isNarrow = pixels.x / pixels.y <= NarrowAspect;
        const std::optional<float> match = isNarrow && _narrowMatch ? _narrowMatch : _match;
        // For a reference of 1000 by 500 and 2000 by 2000 pixels the ratios are 2 and 4: a match
        // of 0 gives 2, 1 gives 4, 0.5 gives about 2.83, and no match gives 2, the smaller ratio.
        factor = match ? ratio.x * std::pow(ratio.y / ratio.x, *match) : std::min(ratio.x, ratio.y);
    }
    if (factor != _scaleFactor) MarkDirty();
    _scaleFactor = factor;
}

void Canvas::Fit() {
    if (!_rect || _parent) return;
    if (IsOverlay()) {
        FitToScreen();
    } else if (_mode == Mode::Camera) {
        // IsOverlay has already covered the case without a camera, so the pointer is not null
        // here.
        FitToCamera(*GetCamera());
    }
}

void Canvas::FitToScreen() {
    const Vector2 pixels = PixelSize();
    SetScaleFactor(pixels);
    Object()->SetLocalScale(Vector3(_scaleFactor));
    // Size times scale covers the screen: 1920 by 1080 pixels at a factor of 2 give a rectangle of
    // 960 by 540 units.
    _rect->SetSize(pixels / _scaleFactor);
    Object()->SetPosition({pixels * _rect->Pivot(), 0});
}

/// Fills the view at its distance, and follows the camera.
void Canvas::FitToCamera(const Camera& camera) {
    if (!camera.target && !Window::Current()) return;
    const Vector2 pixels = camera.PixelSize();
    SetScaleFactor(pixels);
    const Vector3 low = camera.ScreenToWorld({0, 0, _distance});
    // The world size of one pixel at `_distance`: a view 10 units high on 1000 pixels gives 0.01.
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

void Canvas::UpdateLayout() {
    if (_mode == Mode::Camera) Fit();
    // The queue is emptied first, so a layout that is queued during a rebuild goes into a new list
    // and waits for the next call.
    for (const Handle<RectTransform>& layout : std::exchange(_layouts, {})) {
        if (!layout) continue;
        layout->_layoutQueued = false;
        if (layout->GetCanvas() == this) RebuildLayout(*layout);
    }
}

void Canvas::UpdateMesh() {
    // A nested canvas bakes in the transform, alpha and masks of its ancestors.
    if (_parent && !IsInline()) _parent->UpdateMesh();
    if (_parent && _parent->_rebuildCount != _parentRebuildCount) _dirty = true;
    if (std::exchange(_transformDirty, false) && !_dirty) _dirty = HasMoved();
    // A canvas that is scaled to zero has no inverse matrix.
    if ((_dirty || _mesh->IsStale()) &&
        (IsOverlay() || glm::determinant(Root().Object()->WorldMatrix()) != 0))
        Rebuild();
    // This comes after Rebuild, which fills the list anew. It is also why an inline canvas does
    // not update its parent above: the two would call each other without end.
    for (const InlineCanvas& child : _inline) {
        if (child.canvas && child.canvas->IsInline()) child.canvas->UpdateMesh();
    }
}

void Canvas::Draw(const Matrix& rootToClip) {
    const auto depth = IsOverlay() ? CanvasMesh::Depth::Ignored : CanvasMesh::Depth::Tested;
    size_t drawn = 0;
    for (const InlineCanvas& child : _inline) {
        // Draws the batches since the previous inline canvas: with canvases at 2 and 5 these are 0
        // and 1, then 2 to 4, and the call after the loop draws the rest.
        _mesh->Draw(rootToClip, depth, std::exchange(drawn, child.batch), child.batch);
        if (child.canvas) child.canvas->Draw(rootToClip);
    }
    _mesh->Draw(rootToClip, depth, drawn);
}

/// Followers write their transform in every frame, even while their target stands still.
bool Canvas::HasMoved() const {
    for (const TransformSnapshot& it : _snapshots) {
        if (it.object->LocalPosition() != it.position || it.object->LocalRotation() != it.rotation ||
            it.object->LocalScale() != it.scale) {
            return true;
        }
    }
    return false;
}

void Canvas::Rebuild() {
    _dirty = false;
    ++_rebuildCount;
    _parentRebuildCount = _parent ? _parent->_rebuildCount : 0;
    _snapshots.clear();
    _inline.clear();
    Painter painter(*_mesh, {.pixelsPerUnit = ScaleFactor(), .isScreen = IsOverlay()});
    // In the space of the root, a canvas in the world moves without a rebuild.
    const Matrix toRoot = IsOverlay() ? Matrix(1) : glm::inverse(Root().Object()->WorldMatrix());
    const Color tint = PushAncestors(painter, _parent ? _rect->ParentRect() : nullptr, toRoot);
    PaintElement(painter, *_rect, toRoot, tint);
}

void Canvas::Prewarm() {
    if (!IsOverlay()) return;
    // This mesh is thrown away; the painting is done for what it leaves in the atlas.
    CanvasMesh scratch;
    Painter painter(scratch, {.pixelsPerUnit = ScaleFactor()});
    for (Graphic* graphic : Object()->FindAllBelow<Graphic>(Inactive::Include)) {
        const SceneObject& object = *graphic->Object();
        // Elements that are active are left to the normal rebuild, and those under another canvas
        // to that canvas's own Prewarm.
        if (object.IsActiveInHierarchy() || object.FindAbove<Canvas>() != this) continue;
        const auto* rect = object.Find<RectTransform>();
        if (!rect) continue;
        // An illustration would hold megabytes for a dialog that is rarely shown.
        const Vector2 pixels = rect->Size() * ScaleFactor();
        if (pixels.x * pixels.y > Atlas::MaxSharedArea) continue;
        painter.SetTransform(object.WorldMatrix());
        graphic->Paint(painter, {});
    }
}

/// Pushes the masks of the element and its ancestors, and returns their combined tint.
Color Canvas::PushAncestors(Painter& painter, const RectTransform* element, const Matrix& toRoot) const {
    Color tint;
    for (; element; element = element->ParentRect()) {
        const ElementComponents& parts = element->Components();
        tint = ApplyTint(tint, parts);
        if (!parts.mask || !parts.mask->IsRunning()) continue;
        painter.SetTransform(toRoot * element->Object()->WorldMatrix());
        parts.mask->Push(painter);
    }
    return tint;
}

void Canvas::PaintElement(Painter& painter, const RectTransform& element, const Matrix& toRoot, Color tint) {
    const SceneObject& object = *element.Object();
    const ElementComponents& parts = element.Components();
    // The transform of a root canvas is not recorded: Fit writes it for a screen or camera, and in
    // the world the mesh is relative to the root, so moving it needs no rebuild.
    if (&element != _rect || _parent) {
        _snapshots.push_back({&object, object.LocalPosition(), object.LocalRotation(), object.LocalScale()});
    }
    tint = ApplyTint(tint, parts);
    // Alpha multiplies downwards, so nothing below a fully transparent element could show, and the
    // whole branch is skipped.
    if (tint.a <= 0) return;

    const bool isMask = parts.mask && parts.mask->IsRunning();
    if (isMask || !parts.graphics.empty()) painter.SetTransform(toRoot * object.WorldMatrix());
    for (Graphic* graphic : parts.graphics) {
        if (!graphic->IsRunning()) continue;
        const Color color = graphic->EffectiveColor();
        painter.SetAlpha(tint.a);
        painter.SetMaterial(graphic->GetMaterial());
        graphic->Paint(painter, {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a});
    }
    // Pushed after the element's own graphics, so this mask clips only the children; the PopClip
    // below must match it, or later siblings would be clipped too.
    if (isMask) parts.mask->Push(painter);
    for (const SceneObject* child : object.Children()) {
        const auto* rect = child->IsActive() ? child->Find<RectTransform>() : nullptr;
        if (!rect || !Draws(*rect)) continue;
        if (rect->GetCanvas() == this) {
            PaintElement(painter, *rect, toRoot, tint);
        } else {
            // The break makes later elements start a new batch, so Draw can put the other canvas
            // between them and the earlier ones.
            _inline.push_back({rect->GetCanvas(), _mesh->BreakBatches()});
        }
    }
    if (isMask) painter.PopClip();
}

}  // namespace platform
