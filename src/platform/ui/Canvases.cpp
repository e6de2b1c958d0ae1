#include "platform/ui/Canvases.h"

#include "platform/ui/Canvas.h"
#include "platform/ui/paint/Painting.h"

#include <algorithm>

namespace platform {

void Canvases::SetScreenSize(Vector2 size) {
    if (size == _screenSize || size.x <= 0 || size.y <= 0) return;  // a minimised window has no size
    _screenSize = size;
    for (Canvas* canvas : std::vector(_shown)) canvas->Fit();
}

void Canvases::Add(Canvas* canvas) {
    _shown.insert(std::ranges::upper_bound(_shown, canvas->Order(), {}, &Canvas::Order), canvas);
}

void Canvases::Remove(Canvas* canvas) { std::erase(_shown, canvas); }

void Canvases::Update() {
    for (Canvas* canvas : _shown) canvas->Update();
}

void Canvases::DrawOverlays() {
    Matrix toClip(1);
    toClip[0][0] = 2 / _screenSize.x;
    toClip[1][1] = 2 / _screenSize.y;
    toClip[2][2] = 0;  // elements may stand at any depth
    toClip[3] = {-1, -1, 0, 1};
    for (Canvas* canvas : _shown) {
        if (canvas->GetMode() == Canvas::Mode::Overlay) canvas->_painting->Draw(toClip);
    }
}

}  // namespace platform
