/*
 * Keeps the bound render target, viewport and scissor in variables beside the GL state and sets
 * both together. RenderTargetScope copies the three values and later puts them back without asking
 * the driver. Clear, ClearDepth and ReadPixels act on whatever target is bound at the time.
 */
#include "platform/render/RenderTarget.h"

#include "platform/render/GlStateCache.h"
#include "platform/render/RenderTexture.h"
#include "platform/render/Window.h"

#include <epoxy/gl.h>

namespace platform {
namespace {

RenderTexture* target = nullptr;
Rect viewport;
std::optional<Rect> clip;

}  // namespace

void SetRenderTarget(RenderTexture* texture) {
    target = texture;
    glBindFramebuffer(GL_FRAMEBUFFER, texture ? texture->Framebuffer() : 0);
    // RenderTargetSize reads target, so target has to be set before this line: a 40 x 20 texture
    // gives the viewport 0, 0, 40, 20.
    SetViewport({0, 0, RenderTargetSize().x, RenderTargetSize().y});
    SetScissor(std::nullopt);
}

RenderTexture* CurrentRenderTarget() { return target; }

Vector2 RenderTargetSize() {
    if (target) return {target->Width(), target->Height()};
    return {Window::Current()->Width(), Window::Current()->Height()};
}

void SetViewport(const Rect& pixels) {
    viewport = pixels;
    glViewport(int(pixels.x), int(pixels.y), int(pixels.width), int(pixels.height));
}

void SetScissor(const std::optional<Rect>& pixels) {
    clip = pixels;
    clip ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
    if (clip) glScissor(int(clip->x), int(clip->y), int(clip->width), int(clip->height));
}

RenderTargetScope::RenderTargetScope() : _target(target), _viewport(viewport), _clip(clip) {}

RenderTargetScope::~RenderTargetScope() {
    // Goes first, because it resets the viewport and the scissor that the next two lines restore.
    SetRenderTarget(_target);
    SetViewport(_viewport);
    SetScissor(_clip);
}

void Clear(Color color) {
    const DriverTimer timed;
    GlStateCache::Use({});  // glClear obeys the depth mask
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void ClearDepth() {
    const DriverTimer timed;
    GlStateCache::Use({});
    glClear(GL_DEPTH_BUFFER_BIT);
}

Bitmap ReadPixels() {
    Bitmap image(int(RenderTargetSize().x), int(RenderTargetSize().y));
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

}  // namespace platform
