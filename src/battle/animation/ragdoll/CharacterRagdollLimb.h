#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

#include <vector>

namespace platform {
class Joint;
class RigidBody;
}  // namespace platform

namespace game {

class SfxInstanceController;

/// A limb that a killing blow can cut off. The piece is the limb's own bone and ragdoll body: cutting
/// releases its joint and moves it out of the skeleton, and the skinned mesh follows.
class CharacterRagdollLimb {
 public:
    void Read(Fields& fields);
    /// After the ragdoll has been built, in the rest pose.
    void Init(SceneObject& cutLimbsContainer);
    void CutLimb(bool cut);

    Handle<SceneObject> CutLimbTransform;
    Handle<Joint> MainLimbJoint;
    Handle<RigidBody> CutLimbRigidbody;
    std::vector<Handle<SfxInstanceController>> LimbBloodSfx;

 private:
    Handle<SceneObject> _characterTransform;  // parent of the piece once it is cut
    Handle<RigidBody> _mainLimbConnectedBody;
    Handle<SceneObject> _cutLimbParentTransform;
    Vector3 _cutLimbLocalPosition{0, 0, 0};
    Quaternion _cutLimbLocalRotation = NoRotation;
    Vector3 _cutLimbLocalScale{1, 1, 1};
};

}  // namespace game
