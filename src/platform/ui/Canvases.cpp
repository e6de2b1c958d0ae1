#include "platform/ui/Canvases.h"

#include "platform/ui/Canvas.h"

#include <algorithm>

namespace platform {

Canvases::Canvases(World&) {}

void Canvases::SetScreenSize(Vector2 size) {
    if (size == _screenSize || size.x <= 0 || size.y <= 0) return;  // a minimised window has no size
    _screenSize = size;
    for (Canvas* canvas : std::vector(_shown)) canvas->Fit();
}

void Canvases::Add(Canvas* canvas) {
    _shown.insert(std::ranges::upper_bound(_shown, canvas->Order(), {}, &Canvas::Order), canvas);
}

void Canvases::Remove(Canvas* canvas) { std::erase(_shown, canvas); }

}  // namespace platform
