#include "platform/render/Window.h"

#include "platform/base/LiveHeap.h"
#include "platform/base/Log.h"
#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTarget.h"

#include <stdexcept>

#include <SDL.h>
#include <epoxy/gl.h>

namespace platform {
namespace {
Window* current = nullptr;

constexpr int HardwareSamples = 4;

/// Multisampling would multiply the frame time of these.
bool IsSoftwareRenderer() {
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view renderer = name ? name : "";
    for (const char* software : {"llvmpipe", "softpipe", "SwiftShader", "Software"}) {
        if (renderer.find(software) != renderer.npos) return true;
    }
    return false;
}

[[noreturn]] void Refuse(const std::string& reason) {
    throw std::runtime_error(
        "This machine cannot draw the game, which needs OpenGL ES 3.0 and a display (or "
        "SDL_VIDEODRIVER=offscreen to go without one): " +
        reason);
}

}  // namespace

Window::Window(const std::string& title, int width, int height) {
    if (current) throw std::logic_error("there is a window already");
    ShareHeap();  // before the driver starts its threads
    SDL_SetMainReady();
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Refuse(SDL_GetError());
    // SDL silently falls back to an invisible window; accept that only when it was requested.
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && (driver == "offscreen" || driver == "dummy")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        Refuse("there is no display");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    // The renderer is known only once a context exists, and the sample count is fixed with the window.
    if (Open(title, width, height, 0) && !IsSoftwareRenderer()) {
        if (!Open(title, width, height, HardwareSamples)) Open(title, width, height, 0);
    }
    if (!_context) {
        const std::string reason = SDL_GetError();
        if (_window) SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        Refuse(reason);
    }
    SDL_GL_SetSwapInterval(0);  // no vsync: the application paces frames
    current = this;
    GlStateCache::Begin();
    SetRenderTarget(nullptr);
}

bool Window::Open(const std::string& title, int width, int height, int samples) {
    if (_context) SDL_GL_DeleteContext(_context);
    if (_window) SDL_DestroyWindow(_window);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    return _context != nullptr;
}

Window::~Window() {
    GlStateCache::End();
    current = nullptr;
    if (_lastFrame) glDeleteSync(static_cast<GLsync>(_lastFrame));
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Window* Window::Current() { return current; }

Window::Pixels Window::Size() const {
    Pixels size{};
    SDL_GL_GetDrawableSize(_window, &size.width, &size.height);
    return size;
}

void Window::Swap() {
    const DriverTimer timed;
    SDL_GL_SwapWindow(_window);
    // The fence keeps the CPU at most one frame ahead; otherwise a slow driver queues whole frames.
    if (_lastFrame) {
        constexpr GLuint64 longest = 1'000'000'000;  // nanoseconds
        glClientWaitSync(static_cast<GLsync>(_lastFrame), GL_SYNC_FLUSH_COMMANDS_BIT, longest);
        glDeleteSync(static_cast<GLsync>(_lastFrame));
    }
    _lastFrame = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    if (const GLenum error = glGetError()) {
        LogError("OpenGL ES error in this frame: " + std::to_string(error));
    }
}

Bitmap Window::ReadPixels() const {
    SetRenderTarget(nullptr);
    return platform::ReadPixels();
}

}  // namespace platform

#if __has_feature(address_sanitizer)
// The GL driver leaks a little, and tests/lsan.supp can name it only while it is still loaded.
extern "C" int dlclose(void*) { return 0; }
#endif
