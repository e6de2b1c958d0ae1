#pragma once

#include "design/Namespace.h"
#include "platform/base/Selection.h"
#include "platform/base/Vector.h"

#include <cstdint>

namespace platform {
class Camera;
class Fields;
class SceneObject;
class World;
}  // namespace platform

namespace game {

class GraphicsQuality;

using QualitySelection = Selection<const GraphicsQuality*>;

/// Sets the four global uniforms of the linear distance fog.
void SetFogUniforms(float near, float far);
/// Sets the global keyword FOG; at Low quality it stays off.
void SetFogKeyword(bool enable, const GraphicsQuality* quality);

/// Reads a list of layer names; leaves the mask as it is when the field is absent.
void ReadLayerMask(Fields& fields, const char* key, uint32_t& mask);
/// A disabled camera on an object of its own, which renders only on request.
Camera* MakeOffscreenCamera(World& world, const char* name, SceneObject* parent = nullptr);
/// Destroys the camera's object, if it still exists, and releases its target at once.
void DestroyOffscreenCamera(Handle<Camera>& camera);

}  // namespace game
