#pragma once

#include "platform/render/Bitmap.h"

#include <string>

struct SDL_Window;

namespace platform {

/// The one window with its drawing context. It is made before anything that lives on the graphics card, and
/// may go before it: what outlives the window then has nothing left to free.
///
/// With SDL_VIDEODRIVER=offscreen there is no window to be seen, but everything is drawn all the same.
class Window {
 public:
    /// Raises an error that says in one line why this machine cannot draw.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// In pixels; follows the player who drags its edge.
    int Width() const { return Size().width; }
    int Height() const { return Size().height; }

    /// Shows what was drawn since the last time.
    void Swap();
    /// What was drawn since the last swap.
    Bitmap ReadPixels() const;

    SDL_Window* Handle() const { return _window; }
    /// None before the window is made and after it is gone.
    static Window* Current();

 private:
    struct Pixels {
        int width, height;
    };
    Pixels Size() const;
    /// Replaces the SDL window and its context. `samples` is the MSAA sample count, 0 for none.
    bool Open(const std::string& title, int width, int height, int samples);

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    void* _lastFrame = nullptr;  // tells when it is drawn
};

}  // namespace platform
