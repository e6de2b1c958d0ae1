#pragma once

#include "platform/base/random/Random.h"
#include "platform/render/Gradient.h"
#include "platform/render/scene/BillboardBatch.h"
#include "platform/render/scene/Drawable.h"

#include <vector>

namespace platform {

/// Emitter settings. A Vector2 is the range of a per-particle random value.
struct ParticleSettings {
    float duration = 1;  ///< seconds of emission per cycle
    bool looping = true;
    float rate = 10;         ///< particles per second
    int burst = 0;           ///< particles at the start of each cycle
    Vector2 lifetime{1, 1};  ///< seconds
    Vector2 speed{1, 1};     ///< along the forward axis of the object
    float speedFactor = 1;   ///< scales the start speed
    float spread = 15;       ///< cone half-angle in degrees
    float radius = 0;        ///< of the spawn sphere
    Vector2 size{0.2f, 0.2f};
    float growth = 1;         ///< end size over start size
    float gravity = 0;        ///< downward acceleration; negative for smoke
    float drag = 0;           ///< fraction of speed lost per second
    Gradient colors = {};     ///< colour over lifetime
    bool localSpace = false;  ///< particles move with the object
};

/// CPU particle emitter that draws billboards: smoke, sparks, leaves, blood.
class ParticleSystem final : public Drawable {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    /// Restarts this system and those below it.
    void Play();
    /// Stops emission here and below; live particles finish.
    void Stop();
    /// Whether it plays by itself whenever it is enabled.
    void SetAutoPlay(bool autoPlay) { _autoPlay = autoPlay; }
    bool IsPlaying() const { return _playing; }
    int Count() const { return int(_particles.size()); }

    ParticleSettings settings;
    bool emits = true;  ///< false suspends emission while playing
    float playbackSpeed = 1;

    Box WorldBounds() override;
    void Collect(DrawList& list, const Camera& camera) override;

 private:
    struct Particle {
        Vector3 position;
        Vector3 velocity;
        float age, lifetime, size;
    };
    void Emit(float seconds);
    void Spawn();
    void Move(float seconds);

    std::vector<Particle> _particles;
    BillboardBatch _billboards;
    Random _random;
    bool _autoPlay = true;  // on every enable
    bool _playPending = false;
    bool _playing = false;
    float _time = 0;          // within the cycle
    float _pendingCount = 0;  // fractional emission carried over
};

}  // namespace platform
