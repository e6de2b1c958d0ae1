#pragma once

#include "design/Namespace.h"
#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace platform {
class Drawable;
class Material;
class NavMeshObstacle;
class SphereCollider;
}  // namespace platform

namespace game {

class BuilderHatchController;
class BuilderRotationController;
class BuilderStructureControllerBase;
class SfxDissolveController;

/// On the trigger by which a tap selects a structure. Every collider of the layer "BuilderCollider" has one.
class BuilderCollider final : public Component {
 public:
    void OnCreate() override;

    Handle<BuilderStructureControllerBase> Controller;
    Handle<Collider> TriggerCollider;
};

/// The parts that all structures share. A component of its own, so that the template "builder/base/Structure"
/// wires it once for every kind of controller, and a roof tile has one without a controller.
class BuilderStructureContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    /// The root, which stands on the centre of the structure's cell and never turns.
    SceneObject* GameObject() const { return Object(); }
    SceneObject* Transform() const { return Object(); }

    float UseRadius() const;
    NavMeshObstacle* FirstObstacle() const;
    void SetMaterial(const std::shared_ptr<Material>& material);
    /// Gives the structure a private copy of its default material, if it asks for one.
    void InstantiateMaterial();
    /// A draft blocks nothing, triggers nothing and stays off the minimap.
    void MakeDraft();

    Handle<BuilderRotationController> RotatorController;
    Handle<SceneObject> UseTransform;
    Handle<platform::Collider> Collider;
    Handle<SphereCollider>
        UseCollider;  ///< on the root, where the player's use zone looks for the controller
    Handle<BuilderCollider> SelectorCollider;
    Handle<SceneObject> SelectorObject;
    std::vector<Handle<Drawable>> Renderers;
    bool InstantiateDefaultMaterial = false;
    std::shared_ptr<Material> DefaultMaterial, DraftAvailableMaterial, DraftUnavailableMaterial,
        DisabledMaterial;
    /// Shown in place of the renderers while the structure's grid is not selectable; optional.
    Handle<SceneObject> SchemeObject;
    Handle<BuilderHatchController> HatchController;
    Handle<SceneObject> HatchTransform;
    Handle<platform::Collider> HatchCollider;
    Handle<NavMeshObstacle> HatchObstacle;
    Handle<platform::Collider> AttackCollider;
    std::vector<Handle<NavMeshObstacle>> Obstacles;
    Handle<SceneObject> MiniMapIconLive;
    std::vector<int> Rotations;  ///< yaw angles in degrees, in turning order
    Handle<SfxDissolveController> SfxDestroy;
    int RotationIndex = 0;
};

}  // namespace game
