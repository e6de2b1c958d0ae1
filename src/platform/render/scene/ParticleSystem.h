#pragma once

#include "platform/base/random/Random.h"
#include "platform/render/Gradient.h"
#include "platform/render/scene/BillboardBatch.h"
#include "platform/render/scene/Drawable.h"

#include <vector>

namespace platform {

/// How particles come, move and go. A pair gives the least and the most of what each one draws by chance.
struct ParticleSettings {
    float duration = 1;      ///< seconds in which new ones come
    bool looping = true;     ///< begins again after that
    float rate = 10;         ///< new ones a second
    int burst = 0;           ///< at once at each beginning
    Vector2 lifetime{1, 1};  ///< seconds
    Vector2 speed{1, 1};     ///< along the forward axis of the object
    float speedFactor = 1;   ///< for all speeds, while it runs
    float spread = 15;       ///< degrees off that axis at most
    float radius = 0;        ///< of the ball in which they begin
    Vector2 size{0.2f, 0.2f};
    float growth = 1;         ///< size at the end of a life, compared with its beginning
    float gravity = 0;        ///< downwards, units a second each second; smoke has a negative one
    float drag = 0;           ///< part of its speed that a particle loses in a second
    Gradient colors = {};     ///< over the life of a particle
    bool localSpace = false;  ///< they move with the object instead of staying behind
};

/// Many small pictures: smoke, sparks, leaves, blood.
class ParticleSystem final : public Drawable {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    /// Begins anew, with all particle systems below the object.
    void Play();
    /// No new ones come, also below; those that fly live on.
    void Stop();
    /// Whether it plays by itself whenever it is enabled.
    void SetAutoPlay(bool autoPlay) { _autoPlay = autoPlay; }
    bool IsPlaying() const { return _playing; }
    int Count() const { return int(_particles.size()); }

    ParticleSettings settings;
    bool emits = true;  ///< while false, no new ones come though it plays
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
    bool _autoPlay = true;  // whenever it is switched on
    bool _playPending = false;
    bool _playing = false;
    float _time = 0;          // since the last beginning
    float _pendingCount = 0;  // particles that are owed, also in parts
};

}  // namespace platform
