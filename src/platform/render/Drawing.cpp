/*
 * Keeps the current target, viewport and clip rectangle in file variables beside the OpenGL state,
 * so that KeepTarget can save them and put them back. DrawTo switches the target and resets the
 * other two; clearing and reading then work on that target.
 */
#include "platform/render/Drawing.h"

#include "platform/render/DrawingState.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Window.h"

#include <epoxy/gl.h>

namespace platform {
namespace {

RenderTexture* target = nullptr;
Rect viewport;
std::optional<Rect> clip;

}  // namespace

void DrawTo(RenderTexture* texture) {
    target = texture;
    glBindFramebuffer(GL_FRAMEBUFFER, texture ? texture->Framebuffer() : 0);
    // TargetSize reads the variable set above, so the assignment has to come first.
    SetViewport({0, 0, TargetSize().x, TargetSize().y});
    ClipTo(std::nullopt);
}

RenderTexture* DrawTarget() { return target; }

Vector2 TargetSize() {
    if (target) return {target->Width(), target->Height()};
    return {Window::Current()->Width(), Window::Current()->Height()};
}

void SetViewport(const Rect& pixels) {
    viewport = pixels;
    glViewport(int(pixels.x), int(pixels.y), int(pixels.width), int(pixels.height));
}

void ClipTo(const std::optional<Rect>& pixels) {
    clip = pixels;
    clip ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
    if (clip) glScissor(int(clip->x), int(clip->y), int(clip->width), int(clip->height));
}

KeepTarget::KeepTarget() : _target(target), _viewport(viewport), _clip(clip) {}

KeepTarget::~KeepTarget() {
    // Target first: DrawTo resets viewport and clipping, which would undo the other two. The kept
    // texture must still exist by now.
    DrawTo(_target);
    SetViewport(_viewport);
    ClipTo(_clip);
}

void Clear(Color color) {
    const DriverTime timed;
    DrawingState::Use({});  // the depth buffer is cleared only while it may be written
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void ClearDepth() {
    const DriverTime timed;
    DrawingState::Use({});
    glClear(GL_DEPTH_BUFFER_BIT);
}

Bitmap ReadPixels() {
    Bitmap image(int(TargetSize().x), int(TargetSize().y));
    // OpenGL starts at the lower left, which matches row 0 of a Bitmap.
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

}  // namespace platform
