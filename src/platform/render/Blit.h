#pragma once

#include "platform/render/RenderTexture.h"

namespace platform {

class Material;

/// Draws the whole source over the whole target; none is the window. The material sees the source as
/// _MainTex; without a material it is copied as it is. Drawing goes on in the target that was set before.
void Blit(const TexturePtr& source, RenderTexture* target, const Material* material = nullptr, int pass = 0);

/// Draws a rectangle of the present target, in its pixels, with texture coordinates from 0 to 1 over it.
void DrawRect(const Material& material, const Rect& pixels, int pass = 0);

/// Takes what the present target shows, of whatever size.
void CopyFramebufferTo(RenderTexture& texture);

}  // namespace platform
