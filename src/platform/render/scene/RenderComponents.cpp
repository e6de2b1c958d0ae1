/*
 * Enters the camera, light and drawable components into the given registry in one call. A new
 * rendering component that templates should be able to name belongs in this list, with its header
 * included above.
 */
#include "platform/render/scene/RenderComponents.h"

#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/render/scene/TrailRenderer.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterRenderComponents(ComponentTypes& types) {
    types
        .Add<Camera, Light, LineRenderer, MeshRenderer, ParticleSystem, SkinnedMeshRenderer, TrailRenderer>();
}

}  // namespace platform
