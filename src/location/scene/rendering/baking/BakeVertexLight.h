#pragma once

#include "location/scene/rendering/baking/BakeComponents.h"
#include "ui/ControllerBase.h"

namespace platform {
class Camera;
}

namespace game {

class SunLightSystem;

/// Bakes every CustomPointLight into the vertices of every VertexBakeObject. Init bakes all of them at once;
/// after that, one job at a time bakes again the visible meshes that a dirty or animated light reaches.
class BakeVertexLight final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void OnDisable() override;

    /// Takes the lights and meshes that are active now.
    void Init();
    /// Frees the mesh copies, which leaves the baked objects without a mesh.
    void Dispose() override;

    Handle<Light> SunLight;
    Handle<Camera> MainCamera;  ///< without one, visibility keeps its last values

 private:
    void CollectLights();
    void CollectMeshes();
    void FindMeshesInRange(CustomPointLight& light) const;
    void RefreshDirtyLights();
    void CheckVisibility();
    void PublishSunIntensity() const;
    Routine Bake();
    void SetColor(bool inited);

    std::vector<Handle<CustomPointLight>> _lights;
    std::vector<std::shared_ptr<BakeMeshContainer>> _containers;
    RoutineHandle _bake;
};

/// Holds a reference to a baker, for other objects of a scene.
class BakeVertexLightHelper final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<BakeVertexLight> Baker;
};

/// Lighting of the mine: once the scene has initialised its SunLightSystem, which it does after generating
/// the location, this starts dungeon mode and the baker.
class UndergroundLighting final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override;

 private:
    Handle<SunLightSystem> _sunLightSystem;
    Handle<BakeVertexLight> _baker;
};

}  // namespace game
