#pragma once

#include "design/Namespace.h"
#include "platform/render/Mesh.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace platform {
class Light;
class MeshRenderer;
}  // namespace platform

namespace game {

struct BakeMeshContainer;

/// Marks the point light on its object for baking. The baker copies the light's values here when it starts,
/// and from then on writes these back to the light after every bake.
class CustomPointLight final : public Component {
 public:
    void Read(Fields& fields) override;

    int RoomIndex = 0;      ///< it reaches only meshes of the same room
    bool Animated = false;  ///< meshes in range are baked again in every cycle
    bool On = true;
    float Radius = 5;
    float Intensity = 1;
    platform::Color Color;
    Vector3 Position{0, 0, 0};
    bool IsDirty = false;  ///< set it after moving or changing the light
    std::vector<std::shared_ptr<BakeMeshContainer>> MeshesInRange;
};

/// Marks a static mesh for baking. Its material needs the keyword BAKED.
class VertexBakeObject final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<MeshRenderer> MeshFilter;  ///< without one the object is skipped
    int RoomIndex = 0;
};

/// The baker's working data for one mesh, captured once. A bake job writes `ColorsList` and only reads the
/// rest.
struct BakeMeshContainer {
    MeshPtr MeshCopy;  ///< what the object draws from then on
    Box Bounds;
    Handle<game::VertexBakeObject> VertexBakeObject;
    std::vector<Vector3> VertexList;
    std::vector<Vector3> NormalsList;
    std::vector<Color> ColorsList;  ///< goes into the mesh's light channel; its vertex colours are the albedo
    Matrix LocalMatrix{1};
    Quaternion TransformRotation = NoRotation;
    bool Visible = false;
    bool NeedUpdate = false;  ///< in range of an animated light
    bool IsDirty = false;

    /// Before the baker is `inited`, everything does.
    bool NeedsBaking(bool inited) const { return !inited || (Visible && (NeedUpdate || IsDirty)); }
};

/// Publishes the light on its object as the one moving light of baked materials.
class CustomTorch final : public Component {
 public:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

 private:
    Handle<Light> _light;
};

/// Baked lights and the torch fall off as 1 / (1 + AttenuationScale * (distance / radius)^2).
inline constexpr float AttenuationScale = 25;

}  // namespace game
