#pragma once

#include "platform/render/RenderTexture.h"

namespace platform {

class Material;

/// Draws `source` over the whole target (null: the window), optionally through a material, which sees it as
/// _MainTex. Restores the previous render target.
void Blit(const TexturePtr& source, RenderTexture* target, const Material* material = nullptr, int pass = 0);

/// Draws a quad in pixels of the current render target, with UVs from 0 to 1.
void DrawRect(const Material& material, const Rect& pixels, int pass = 0);

/// Copies the current render target into the texture, scaled with nearest filtering.
void CopyFramebufferTo(RenderTexture& texture);

}  // namespace platform
