#include "platform/ui/Canvas.h"

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/RectTransform.h"

#include <cmath>

namespace platform {

void Canvas::Read(Fields& fields) {
    fields.Choice("mode", _mode, {"overlay", "camera", "world"});
    fields.Get("distance", _distance);
    fields.Get("order", _order);
    fields.Get("reference", _referenceSize);
    fields.Get("match", _match);
}

void Canvas::OnCreate() {
    if (!GetRect()) Object()->Add<RectTransform>();
    GetRect()->SetCanvas(this);
}

void Canvas::OnEnable() {
    Fit();
    GetWorld().Single<Canvases>().Add(this);
}

void Canvas::OnDisable() { GetWorld().Single<Canvases>().Remove(this); }

void Canvas::OnDestroy() {
    if (RectTransform* rect = GetRect()) rect->SetCanvas(nullptr);
}

RectTransform* Canvas::GetRect() const { return Object()->Find<RectTransform>(); }

void Canvas::SetMode(Mode mode) {
    _mode = mode;
    Fit();
}

void Canvas::SetOrder(int order) {
    _order = order;
    if (!IsRunning()) return;
    Canvases& canvases = GetWorld().Single<Canvases>();
    canvases.Remove(this);
    canvases.Add(this);
}

void Canvas::SetReferenceSize(Vector2 size, float match) {
    _referenceSize = size;
    _match = match;
    Fit();
}

Vector2 Canvas::PixelSize() const { return GetWorld().Single<Canvases>().ScreenSize(); }

/// Between the two ways to scale it goes by ratios: half way between half and double size is the plain size.
static float ScaleToFit(Vector2 pixels, Vector2 reference, float match) {
    if (reference.x <= 0 || reference.y <= 0) return 1;
    return std::pow(pixels.x / reference.x, 1 - match) * std::pow(pixels.y / reference.y, match);
}

void Canvas::Fit() {
    MarkChanged();
    if (_mode != Mode::Overlay) return;
    const Vector2 pixels = PixelSize();
    _scaleFactor = ScaleToFit(pixels, _referenceSize, _match);
    RectTransform* rect = GetRect();
    Object()->SetLocalScale(Vector3(_scaleFactor));
    rect->SetSize(pixels / _scaleFactor);
    Object()->SetPosition({pixels * rect->Pivot(), 0});
}

}  // namespace platform
