#pragma once

#include "platform/render/Bitmap.h"

#include <string>

struct SDL_Window;

namespace platform {

/// The SDL window and its OpenGL ES context. Create it before any GPU resource; resources may outlive it.
///
/// With SDL_VIDEODRIVER=offscreen it renders without a display.
class Window {
 public:
    /// Throws with a one-line reason if the machine cannot render.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// In pixels; follows resizing.
    int Width() const { return Size().width; }
    int Height() const { return Size().height; }

    /// Presents the back buffer.
    void Swap();
    /// Reads the back buffer.
    Bitmap ReadPixels() const;

    SDL_Window* Handle() const { return _window; }
    /// Null while no window exists.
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
    void* _lastFrame = nullptr;  // GLsync fence
};

}  // namespace platform
