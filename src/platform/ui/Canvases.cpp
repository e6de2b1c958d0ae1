#include "platform/ui/Canvases.h"

#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/paint/Atlas.h"
#include "platform/ui/paint/CanvasMesh.h"

#include <algorithm>
#include <climits>

namespace platform {
namespace {

/// A higher key is drawn later.
std::pair<int, int> SortKey(const Canvas* canvas) {
    if (canvas->IsOverlay()) return {INT_MAX, canvas->Order()};
    return {canvas->GetCamera() ? canvas->GetCamera()->order : INT_MIN, canvas->Order()};
}

}  // namespace

Canvases::Canvases(World& world) {
    FollowWindow();
    Renderer& renderer = world.Single<Renderer>();
    // Hit-testing needs current layouts, also in frames that are not drawn.
    world.AddStep(Stage::Draw, [this] { UpdateLayouts(); });
    renderer.AfterCamera.Add<&Canvases::DrawFor>(this);
    renderer.Overlay.Add<&Canvases::DrawOverlays>(this);
}

void Canvases::SetScreenSize(Vector2 size) {
    _followsWindow = false;
    Resize(size);
}

void Canvases::FollowWindow() {
    const Window* window = Window::Current();
    if (window && _followsWindow) Resize({window->Width(), window->Height()});
}

void Canvases::Resize(Vector2 size) {
    if (size == _screenSize || size.x <= 0 || size.y <= 0) return;  // a minimised window has no size
    _screenSize = size;
    for (Canvas* canvas : Sorted()) canvas->Fit();
}

std::vector<Canvas*> Canvases::Sorted() const {
    std::vector<Canvas*> sorted;
    for (Canvas* canvas : _canvases) {
        if (canvas->IsInline()) continue;
        sorted.insert(std::ranges::upper_bound(sorted, SortKey(canvas), {}, SortKey), canvas);
    }
    return sorted;
}

/// A rebuild that fills the atlas lacks some images, and a nested canvas that then resets the atlas
/// invalidates the mesh of its parent. A second pass mends both before anything is drawn.
void Canvases::UpdateMeshOf(Canvas& canvas) {
    const Atlas& atlas = Atlas::Instance();
    const int generation = atlas.Generation();
    canvas.UpdateMesh();
    if (atlas.IsFull() || atlas.Generation() != generation) canvas.UpdateMesh();
}

void Canvases::UpdateLayouts() {
    for (size_t i = 0; i < _canvases.size(); ++i) _canvases[i]->UpdateLayout();
}

void Canvases::Update() {
    UpdateLayouts();
    for (Canvas* canvas : Sorted()) UpdateMeshOf(*canvas);
}

void Canvases::DrawFor(Camera& camera) {
    UpdateLayouts();
    const Matrix toClip = camera.Projection() * camera.WorldToCamera();
    for (Canvas* canvas : Sorted()) {
        if (canvas->GetCamera() != &camera) continue;
        UpdateMeshOf(*canvas);
        canvas->Draw(toClip * canvas->Root().Object()->WorldMatrix());
    }
}

void Canvases::DrawOverlays() {
    FollowWindow();
    UpdateLayouts();
    Matrix toClip(1);
    toClip[0][0] = 2 / _screenSize.x;
    toClip[1][1] = 2 / _screenSize.y;
    toClip[2][2] = 0;  // z is ignored
    toClip[3] = {-1, -1, 0, 1};
    for (Canvas* canvas : Sorted()) {
        if (!canvas->IsOverlay()) continue;
        UpdateMeshOf(*canvas);
        canvas->Draw(toClip);
    }
}

}  // namespace platform
