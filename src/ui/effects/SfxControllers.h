#pragma once

#include "design/Namespace.h"
#include "platform/base/Math.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {
class Animator;
class Drawable;
class Material;
class ParticleSystem;
class RigidBody;
struct ParticleSettings;
}  // namespace platform

// "Sfx" stands for special effects: these are visual effects, not sounds.
namespace game {

class AutoDestruct;

/// A particle effect that is part of its owner's template and is played on demand, such as a muzzle flash.
class SfxController : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override { StopParticles(); }

    /// Plays at the end of the frame: at the target, facing away from the source, or else at its original
    /// place. Does nothing while the effect is inactive.
    void Activate(bool setTarget, Vector3 targetPosition, Vector3 sourcePosition);
    /// Stops emitting and destroys the effect after DestructDelayTime. Does nothing while it is inactive.
    void Destruct();
    virtual void StopParticles();
    virtual void StartParticles();

    // Each defaults to the component's own object.
    Handle<SceneObject> Root;
    Handle<SceneObject> Transform;
    Handle<ParticleSystem> Particles;
    float DestructDelayTime = 0;  ///< seconds

 private:
    Routine ActivateRoutine(bool setTarget, Vector3 targetPosition, Vector3 sourcePosition);
    Routine DestructRoutine();

    Vector3 _defaultPosition{0, 0, 0};
    Quaternion _defaultRotation = NoRotation;
};

/// Instantiates an effect template when it is first played, and owns that one instance.
class SfxInstanceController final : public Component {
 public:
    static constexpr const char* TemplateFolder = "Prefabs/LocationScreen/Sfx/PooledPrefabs/";

    void Read(Fields& fields) override;
    void OnFrame() override;

    void Play();
    /// At the target, facing away from the source.
    void Play(Vector3 targetPosition, Vector3 sourcePosition);
    /// Destroys the instance.
    void Stop();
    /// Null without an instance, or without a particle system on its root.
    ParticleSettings* GetParticleMainModule() const;

    std::string PrefabId;                 ///< a template in TemplateFolder
    Handle<SceneObject> AttachTransform;  ///< its own object by default
    bool AutoDestruction = false;
    float DestructionDelay = 0;  ///< seconds from the last Play

 private:
    Handle<SceneObject> _sfxInstance;
    Handle<ParticleSystem> _sfxInstanceParticleSystem;
    float _destructionDelayTimer = 0;
};

/// Debris: scatters its rigid bodies, then raises a dissolve uniform from 0 to 1 and destroys itself.
class SfxDissolveController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;

    Handle<SceneObject> Root;  ///< its own object by default
    std::vector<Handle<Drawable>> Renderers;
    float DelayTime = 0;     ///< seconds
    float DissolveTime = 1;  ///< seconds
    std::string DissolveShaderField = "_Dissolve";
    bool DuplicateMaterial = true;  ///< false dissolves everything that shares the material
    bool UsePhysics = true;
    bool StartOnEnable = true;  ///< for templates; no code reads it
    std::vector<Handle<RigidBody>> Rigidbodies;

 private:
    std::vector<std::shared_ptr<Material>> _materials;
    float _delayTimer = 0;
    float _dissolveTimer = 0;
};

/// The playback speed of all particle systems, animators and AutoDestruct timers on and below its object.
class SfxSpeedController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnStart() override;
    void OnFrame() override;

    void ChangeSpeed(float speed) { Speed = speed; }

    float Speed = 1;

 private:
    std::vector<Handle<ParticleSystem>> _particleSystems;
    std::vector<Handle<Animator>> _animators;
    std::vector<Handle<AutoDestruct>> _autoDestructs;
    float _speedOld = 0;
};

}  // namespace game
