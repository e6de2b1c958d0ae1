/*
 * Drives visual effects in four ways. One component moves and plays particles that already exist,
 * using routines for its delays; another makes an effect from a template on demand and reuses it
 * until its timer runs out. A third fades materials through a shader field and then destroys its
 * root, and the last passes one speed on to the particles, animators and AutoDestruct components
 * it finds. Timers count scaled frame time, and handles are tested before use where an effect may
 * already be gone.
 */
#include "ui/effects/SfxControllers.h"

#include "platform/animation/Animator.h"
#include "platform/base/random/Random.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "ui/effects/AutoDestruct.h"

#include <cmath>

namespace game {
namespace {

constexpr float MaxScatterTorque = 0.1f;
constexpr float SpeedTolerance = 1e-6f;

// Turns the found pointers into handles. Unlike the search in SfxController::OnCreate, it does not
// ask for inactive objects.
template <class T>
std::vector<Handle<T>> HandlesBelow(const SceneObject& object) {
    const std::vector<T*> found = object.FindAllBelow<T>();
    return {found.begin(), found.end()};
}

}  // namespace

void SfxController::Read(Fields& fields) {
    fields.Get("root", Root);
    fields.Get("transform", Transform);
    fields.Get("particles", Particles);
    fields.Get("destructDelayTime", DestructDelayTime);
}

// Fills references the template left out from the component's own object, then records the resting
// place. Root is what gets destroyed, while Transform is what gets moved, so the two may differ.
void SfxController::OnCreate() {
    if (!Root) Root = Object();
    if (!Transform) Transform = Object();
    if (!Particles) Particles = Object()->Find<ParticleSystem>();
    if (Particles) {  // they may be enabled after this component
        for (auto* system : Particles->Object()->FindAllBelow<ParticleSystem>(Inactive::Include))
            system->SetAutoPlay(false);
    }
    // Kept in local space, so a later return to this place follows the parent if that has moved.
    _defaultPosition = Transform->LocalPosition();
    _defaultRotation = Transform->LocalRotation();
    StopParticles();
}

void SfxController::StopParticles() {
    if (Particles) Particles->Stop();
}

void SfxController::StartParticles() {
    if (Particles) Particles->Play();
}

// Nothing moves or plays yet: the routine does both at the end of the frame. With an inactive Root
// the call has no effect.
void SfxController::Activate(bool setTarget, Vector3 targetPosition, Vector3 sourcePosition) {
    if (Root->IsActiveInHierarchy()) StartRoutine(ActivateRoutine(setTarget, targetPosition, sourcePosition));
}

// The positions are taken by value because the routine suspends before using them; references to
// the caller's arguments could dangle by then.
Routine SfxController::ActivateRoutine(bool setTarget, Vector3 targetPosition, Vector3 sourcePosition) {
    co_await EndOfFrame{};
    if (setTarget) {
        Transform->SetPosition(targetPosition);
        // Only the yaw is kept. From (0, 0, 0) to (5, 3, 0) the effect turns towards x but stays
        // upright.
        Transform->SetEuler({0, ToEuler(LookRotation(targetPosition - sourcePosition)).y, 0});
    } else {
        Transform->SetLocalPosition(_defaultPosition);
        Transform->SetLocalRotation(_defaultRotation);
    }
    StartParticles();
}

void SfxController::Destruct() {
    if (Root->IsActiveInHierarchy()) StartRoutine(DestructRoutine());
}

Routine SfxController::DestructRoutine() {
    StopParticles();
    co_await Seconds{DestructDelayTime};
    Root->Destroy();
}

void SfxInstanceController::Read(Fields& fields) {
    fields.Need("prefabId", PrefabId);
    // The template is not instantiated until Play, so checking here reports a wrong name already
    // at load. An empty id skips the check.
    if (!PrefabId.empty()) {
        const auto file = Resources::Locate("templates/" + (TemplateFolder + PrefabId) + ".json");
        if (!file || !std::filesystem::exists(*file))
            fields.Report("names an effect template that does not exist");
    }
    fields.Get("attachTransform", AttachTransform);
    fields.Get("autoDestruction", AutoDestruction);
    fields.Get("destructionDelay", DestructionDelay);
}

// Creates the instance on the first call, or again after it was destroyed, and otherwise restarts
// the existing one. Every call reloads the timer, so with a delay of 1 s, replays every 0.75 s
// keep the same instance alive.
void SfxInstanceController::Play() {
    if (!_sfxInstance) {
        _sfxInstance = Template::Make(GetWorld(), TemplateFolder + PrefabId,
                                      AttachTransform ? AttachTransform.Get() : Object());
        _sfxInstanceParticleSystem = _sfxInstance ? _sfxInstance->Find<ParticleSystem>() : nullptr;
    }
    if (_sfxInstanceParticleSystem) _sfxInstanceParticleSystem->Play();
    _destructionDelayTimer = DestructionDelay;
}

void SfxInstanceController::Play(Vector3 targetPosition, Vector3 sourcePosition) {
    // The instance has to exist before it can be placed. Unlike SfxController, this applies the
    // full look rotation, pitch included.
    Play();
    if (!_sfxInstance) return;
    _sfxInstance->SetPosition(targetPosition);
    _sfxInstance->SetRotation(LookRotation(targetPosition - sourcePosition));
}

// Destroys the instance instead of merely halting its particles, so the next Play builds a new
// one.
void SfxInstanceController::Stop() {
    if (_sfxInstance) _sfxInstance->Destroy();
}

// The pointer leads into the live particle system, so fetch it anew for each use; it is null while
// there is no instance.
ParticleSettings* SfxInstanceController::GetParticleMainModule() const {
    return _sfxInstanceParticleSystem ? &_sfxInstanceParticleSystem->settings : nullptr;
}

void SfxInstanceController::OnFrame() {
    if (!AutoDestruction || !_sfxInstance) return;
    // Tested before the subtraction, so the instance lasts one frame beyond the countdown: with a
    // delay of 1 and frames of 0.25 s, the fourth reaches 0 and the fifth destroys it.
    if (_destructionDelayTimer <= 0) return Stop();
    _destructionDelayTimer -= static_cast<float>(Time().delta);
}

void SfxDissolveController::Read(Fields& fields) {
    fields.Get("root", Root);
    fields.Get("renderers", Renderers);
    fields.Get("delayTime", DelayTime);
    fields.Get("dissolveTime", DissolveTime);
    fields.Get("dissolveShaderField", DissolveShaderField);
    fields.Get("duplicateMaterial", DuplicateMaterial);
    fields.Get("usePhysics", UsePhysics);
    fields.Get("startOnEnable", StartOnEnable);
    fields.Get("rigidbodies", Rigidbodies);
}

void SfxDissolveController::OnCreate() {
    if (!Root) Root = Object();
    for (const Handle<Drawable>& renderer : Renderers) {
        MaterialPtr material = renderer->SharedMaterial();
        // Renderers without a material at this moment are left out of the fade for good, as the
        // list is built only here.
        if (!material) continue;
        // The copy keeps other users of the material from fading too. Renderers that share one
        // material get a copy each.
        if (DuplicateMaterial) material = std::make_shared<Material>(*material);
        renderer->SetSharedMaterial(material);
        _materials.push_back(std::move(material));
    }
}

// Enabling the component again restarts both countdowns.
void SfxDissolveController::OnEnable() {
    _delayTimer = DelayTime;
    _dissolveTimer = DissolveTime;
}

/// Not in OnCreate: a rigid body takes impulses only once it is enabled.
void SfxDissolveController::OnStart() {
    if (!UsePhysics) return;
    Random& random = Random::Shared();
    const auto torque = [&] { return random.Float(-MaxScatterTorque, MaxScatterTorque); };
    for (const Handle<RigidBody>& body : Rigidbodies) {
        // Normalizing leaves only the random direction, so each body gets an impulse of length 1.
        body->AddImpulse(Normalized(random.InsideUnitSphere()));
        body->AddAngularImpulse({torque(), torque(), torque()});
    }
}

void SfxDissolveController::OnFrame() {
    const auto delta = static_cast<float>(Time().delta);
    if (_delayTimer > 0) {
        _delayTimer -= delta;
        // The frame that ends the delay does not dissolve yet; the fade starts with the next one
        // at its full time.
        return;
    }
    const ShaderName field(DissolveShaderField);
    // The field rises from 0 to 1: with a dissolve time of 2 and 1.5 left it is 0.25. A time of 0
    // gives 1 at once and avoids the division.
    for (const MaterialPtr& material : _materials)
        material->SetFloat(field, DissolveTime > 0 ? 1 - _dissolveTimer / DissolveTime : 1);
    // Comes after the write, so the materials reach their final value before the root is
    // destroyed.
    if (_dissolveTimer <= 0) return Root->Destroy();
    _dissolveTimer -= delta;
}

void SfxSpeedController::Read(Fields& fields) { fields.Get("speed", Speed); }

// The lists are built once; components added below the object later do not receive the speed.
void SfxSpeedController::OnStart() {
    _particleSystems = HandlesBelow<ParticleSystem>(*Object());
    _animators = HandlesBelow<Animator>(*Object());
    _autoDestructs = HandlesBelow<AutoDestruct>(*Object());
}

void SfxSpeedController::OnFrame() {
    // Writes only after a change, so a speed set directly on one of the components stays until
    // Speed itself changes.
    if (std::abs(Speed - _speedOld) < SpeedTolerance) return;
    for (const auto& particles : _particleSystems) particles->playbackSpeed = Speed;
    for (const auto& animator : _animators) animator->speed = Speed;
    for (const auto& autoDestruct : _autoDestructs) autoDestruct->SpeedControl = Speed;
    _speedOld = Speed;
}

}  // namespace game
