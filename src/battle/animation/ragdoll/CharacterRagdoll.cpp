// The death and ragdoll half of CharacterAnimatorController.

#include "actors/avatars/DeathAnimationViews.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterContainer.h"
#include "platform/animation/Animator.h"
#include "platform/physics/bodies/Ragdoll.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"

#include <algorithm>
#include <cmath>

namespace game {

/// Runs before the first animated frame: joints take their limits from the rest pose.
void CharacterAnimatorController::InitRagdoll() {
    const SkinnedMeshRenderer& renderer = *CharacterContainer->MeshRenderer;
    // The bodies are built once and kept, so a repeated call goes on to the limbs with the same
    // ones. Without a model the list stays empty.
    if (Ragdoll.empty() && renderer.GetModel()) {
        std::vector<RigidBody*> bodies = MakeRagdoll(*renderer.GetModel(), renderer);
        // Puts the bodies in the order of _controlledBones. A bone that is not in that list gets
        // the end position, and the stable sort keeps such bodies in their old order at the back.
        // SetRagdoll pairs forces with bodies by index, so the order decides which body is pushed.
        std::ranges::stable_sort(bodies, {}, [&](const RigidBody* body) {
            return std::ranges::find(_controlledBones, body->Object(), &Handle<SceneObject>::Get) -
                   _controlledBones.begin();
        });
        const int layer = LayerByName("Ragdoll");
        for (RigidBody* body : bodies) {
            body->Object()->SetLayer(layer);
            Ragdoll.emplace_back(body);
        }
    }
    // Needs the bodies from above: a limb looks up its joint here and throws if there is none.
    for (CharacterRagdollLimb& limb : Limbs)
        limb.Init(CutLimbsContainer ? *CutLimbsContainer : *CharacterContainer->Transfrom);
    SetRagdoll(false, nullptr);
}

void CharacterAnimatorController::PlayDeath(const DeathAnimationView* view) {
    // Without a view, or with a delay of practically 0, the body falls at once and no death
    // animation is triggered.
    if (view && std::abs(view->DeathAnimationDelay()) > 1e-6f) {
        StartRoutine(PlayDeathAnimation(view));
    } else {
        SetRagdoll(true, view);
    }
}

Routine CharacterAnimatorController::PlayDeathAnimation(const DeathAnimationView* view) {
    GetAnimator().SetTrigger(AnimatorId(view->DeathAnimationTrigger()));
    // The animator has to stay enabled for this long, as SetRagdoll switches it off.
    co_await Seconds{view->DeathAnimationDelay()};
    SetRagdoll(true, view);
}

void CharacterAnimatorController::SetRagdoll(bool ragdoll, const DeathAnimationView* view) {
    if (!ragdoll || !view) return SetRagdoll(ragdoll, {}, {});
    std::vector<Vector3> forces;
    for (const auto& [body, force] : view->ForcesViews()) forces.push_back(force);
    SetRagdoll(true, forces, view->CutLimbs());

    // The shortest list sets the limit: with four limbs, four flags and two sounds, all four limbs
    // can be cut but just the first two can be heard.
    const size_t count = std::min({Limbs.size(), view->CutLimbs().size(), view->CutLimbsSound().size()});
    for (size_t i = 0; i < count; ++i) {
        if (view->CutLimbs()[i]) PlaySound(view->CutLimbsSound()[i]);
    }
}

void CharacterAnimatorController::SetRagdoll(bool ragdoll, std::span<const Vector3> forces,
                                             const std::vector<bool>& cutLimbs) {
    if (ragdoll) {
        SetLeftHandTransformIK(nullptr, nullptr);
        WeaponTrailsOff(0);
        // Raised as the fall begins, not when UpdateRagdoll freezes the body later.
        OnRagdollFreezed.Raise();
    }
    _ragdollEnabled = ragdoll;
    _ragdollTimer = RagdollFreezeTime;
    _ragdollFreezed = false;
    // UpdateRagdoll hides this container when it freezes the body, so it has to be shown again for
    // the next fall.
    if (CutLimbsContainer) CutLimbsContainer->SetActive(true);
    GetAnimator().SetEnabled(!ragdoll);
    SetRigActive(false);  // switched on again, the bodies take the current pose
    SetRigActive(ragdoll || RigActive);

    const Quaternion facing = CharacterContainer->BodyTransform().Rotation();
    // A negative count is raised to 0 before the conversion, which would otherwise make it a huge
    // size.
    const size_t pushed = ragdoll ? std::min(forces.size(), size_t(std::max(ControlledRagdollCount, 0))) : 0;
    for (size_t i = 0; i < Ragdoll.size(); ++i) {
        RigidBody& body = *Ragdoll[i];
        body.SetGravity(ragdoll);
        body.SetKinematic(!ragdoll);
        // Forces are given relative to the way the character faces. One of length 2 on a body of
        // mass 3 gives a speed of 6. Bodies past the pushed ones start at rest.
        body.SetVelocity(i < pushed ? facing * forces[i] * body.Mass() : Vector3(0));
        body.SetAngularVelocity(Vector3(0));
    }
    // Limbs without a flag count as uncut, and a call with ragdoll false puts cut limbs back.
    for (size_t i = 0; i < Limbs.size(); ++i) Limbs[i].CutLimb(ragdoll && i < cutLimbs.size() && cutLimbs[i]);
}

void CharacterAnimatorController::SetRigActive(bool active) {
    std::vector<RigidBody*> bodies;
    for (const Handle<RigidBody>& body : Ragdoll) {
        if (body) bodies.push_back(body.Get());
    }
    SetRagdollEnabled(bodies, active);
}

void CharacterAnimatorController::UpdateRagdoll(float delta) {
    if (_ragdollFreezed) return;
    // The call that uses up the timer still returns, so the freeze comes one call later.
    if (_ragdollTimer > 0) {
        _ragdollTimer -= delta;
        return;
    }
    SetRigActive(false);
    if (CutLimbsContainer) CutLimbsContainer->SetActive(false);
    _ragdollFreezed = true;
}

void CharacterDeathAnimatorController::Read(Fields& fields) {
    CharacterAnimatorController::Read(fields);
    fields.Need("deathTrigger", _deathTrigger);
}

// Ignores the view and never starts the ragdoll: the whole death is an animation.
void CharacterDeathAnimatorController::PlayDeath(const DeathAnimationView*) {
    GetAnimator().SetTrigger(AnimatorId(_deathTrigger));
}

}  // namespace game
