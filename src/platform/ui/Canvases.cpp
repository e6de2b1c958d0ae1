#include "platform/ui/Canvases.h"

#include "platform/render/Window.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/paint/Painting.h"

#include <algorithm>
#include <climits>

namespace platform {
namespace {

/// Later ones are drawn over earlier ones.
std::pair<int, int> DrawingOrder(const Canvas* canvas) {
    if (canvas->IsOverlay()) return {INT_MAX, canvas->Order()};
    return {canvas->GetCamera() ? canvas->GetCamera()->order : INT_MIN, canvas->Order()};
}

}  // namespace

Canvases::Canvases(World& world) {
    FollowWindow();
    Renderer& renderer = world.Single<Renderer>();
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
    for (Canvas* canvas : Shown()) canvas->Fit();
}

std::vector<Canvas*> Canvases::Shown() const {
    std::vector<Canvas*> sorted;
    for (Canvas* canvas : _shown) {
        sorted.insert(std::ranges::upper_bound(sorted, DrawingOrder(canvas), {}, DrawingOrder), canvas);
    }
    return sorted;
}

void Canvases::Update() {
    for (Canvas* canvas : Shown()) canvas->Update();
}

void Canvases::DrawFor(Camera& camera) {
    const Matrix toClip = camera.Projection() * camera.WorldToCamera();
    for (Canvas* canvas : Shown()) {
        if (canvas->GetCamera() != &camera) continue;
        canvas->Update();
        canvas->_painting->Draw(toClip * canvas->Object()->WorldMatrix(), Painting::Depth::Tested);
    }
}

void Canvases::DrawOverlays() {
    FollowWindow();
    Matrix toClip(1);
    toClip[0][0] = 2 / _screenSize.x;
    toClip[1][1] = 2 / _screenSize.y;
    toClip[2][2] = 0;  // elements may stand at any depth
    toClip[3] = {-1, -1, 0, 1};
    for (Canvas* canvas : Shown()) {
        if (!canvas->IsOverlay()) continue;
        canvas->Update();
        canvas->_painting->Draw(toClip);
    }
}

}  // namespace platform
