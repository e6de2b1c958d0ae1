/*
 * Simulates particles on the CPU and turns them into camera-facing quads. In each frame a pending
 * automatic start is carried out first, then live particles move and expire, and only then are new
 * ones emitted, so a particle is first drawn where it spawned. Positions and velocities are in
 * object space with localSpace and in world space otherwise; Spawn, WorldBounds and Collect must
 * agree on that.
 */
#include "platform/render/scene/ParticleSystem.h"

#include "platform/render/scene/Camera.h"
#include "platform/render/scene/DrawList.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {
namespace {
constexpr size_t MaxParticles = 1000;
}

void ParticleSystem::Read(Fields& fields) {
    Drawable::Read(fields);
    fields.Get("autoPlay", _autoPlay);
    fields.Get("duration", settings.duration);
    fields.Get("looping", settings.looping);
    fields.Get("rate", settings.rate);
    fields.Get("burst", settings.burst);
    fields.Get("lifetime", settings.lifetime);
    fields.Get("speed", settings.speed);
    fields.Get("spread", settings.spread);
    fields.Get("radius", settings.radius);
    fields.Get("size", settings.size);
    fields.Get("growth", settings.growth);
    fields.Get("gravity", settings.gravity);
    fields.Get("drag", settings.drag);
    fields.Get("colors", settings.colors.colors);
    fields.Get("localSpace", settings.localSpace);
}

void ParticleSystem::OnEnable() {
    Drawable::OnEnable();
    _playPending = _autoPlay;  // deferred, so its creator can still configure or stop it
}

void ParticleSystem::OnDisable() {
    Drawable::OnDisable();
    _particles.clear();
    _playing = false;
}

void ParticleSystem::Play() {
    for (ParticleSystem* system : Object()->FindAllBelow<ParticleSystem>(Inactive::Include)) {
        system->_playing = true;
        // Clearing the request keeps a system that was started here from restarting itself in its
        // own OnFrame. Live particles are left alone.
        system->_playPending = false;
        system->_time = 0;
        system->_pendingCount = float(system->settings.burst);
    }
}

void ParticleSystem::Stop() {
    for (ParticleSystem* system : Object()->FindAllBelow<ParticleSystem>(Inactive::Include))
        system->_playing = system->_playPending = false;
}

void ParticleSystem::OnFrame() {
    if (_playPending) Play();
    const float seconds = float(Time().delta) * playbackSpeed;
    Move(seconds);
    if (_playing) Emit(seconds);
}

void ParticleSystem::Emit(float seconds) {
    _time += seconds;
    // Fractions carry over between frames: at 10 per second and 0.03 s a frame, the fourth frame
    // reaches 1.2, spawns one particle and keeps 0.2.
    _pendingCount += settings.rate * seconds;
    // Dropping the count, bursts included, avoids a backlog that would spawn all at once when
    // emission resumes. The cycle time runs on meanwhile.
    if (!emits) _pendingCount = 0;
    for (; _pendingCount >= 1; _pendingCount -= 1) Spawn();
    if (_time < settings.duration) return;
    _playing = settings.looping;
    _time = 0;
    // This burst spawns in the next frame if the system loops. After the last cycle it stays
    // unused, as Play sets the count anew.
    _pendingCount += float(settings.burst);
}

void ParticleSystem::Spawn() {
    // The caller still counts this particle as spawned, so what exceeds the limit is dropped and
    // not made up for later.
    if (_particles.size() >= MaxParticles) return;
    const auto between = [&](Vector2 range) { return _random.Float(range.x, range.y); };
    // At a distance of 1 along the forward axis, a cone has the radius tan(spread): 45 degrees
    // gives 1, so the steepest direction is as far aside as ahead. The spread has to stay below 90
    // degrees.
    const Vector2 aside = _random.InsideUnitCircle() * std::tan(settings.spread / DegreesPerRadian);
    Particle particle;
    particle.position = _random.InsideUnitSphere() * settings.radius;
    particle.velocity = Normalized(Vector3(aside, 1)) * (between(settings.speed) * settings.speedFactor);
    if (!settings.localSpace) {
        particle.position = Object()->ToWorld(particle.position);
        // Only the rotation applies here, so the scale of the object changes the spawn positions
        // but not the speed.
        particle.velocity = Object()->Rotation() * particle.velocity;
    }
    particle.age = 0;
    particle.lifetime = between(settings.lifetime);
    particle.size = between(settings.size);
    _particles.push_back(particle);
}

void ParticleSystem::Move(float seconds) {
    // Without the lower limit, a long frame would reverse the motion: a drag of 2 over 0.6 s would
    // keep -0.2 of the velocity.
    const float kept = std::max(1 - settings.drag * seconds, 0.0f);
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.velocity = particle.velocity * kept - Vector3(0, settings.gravity * seconds, 0);
        particle.position += particle.velocity * seconds;
    }
    std::erase_if(_particles, [](const Particle& it) { return it.age >= it.lifetime; });
}

Box ParticleSystem::WorldBounds() {
    if (_particles.empty()) return {};
    Box bounds{_particles[0].position, _particles[0].position};
    for (const Particle& particle : _particles) bounds.Include(particle.position);
    // Taking size.y as the largest start size, the full end size is ample: a corner lies only
    // about 0.71 of the size from the centre.
    const float reach = settings.size.y * std::max(settings.growth, 1.0f);
    bounds = {bounds.min - reach, bounds.max + reach};
    return settings.localSpace ? bounds.Transformed(Object()->WorldMatrix()) : bounds;
}

void ParticleSystem::Collect(DrawList& list, const Camera& camera) {
    if (_particles.empty()) return;
    const Matrix toWorld = glm::inverse(camera.WorldToCamera());
    // The first two columns of the camera-to-world matrix are the camera's right and up axes,
    // which turn the quads towards it.
    const Vector3 right = toWorld[0];
    const Vector3 up = toWorld[1];
    _billboards.Clear();
    for (const Particle& particle : _particles) {
        const float age = particle.age / particle.lifetime;
        // Size 0.2 with growth 3 is 0.4 wide at half its lifetime, hence a half width of 0.2.
        const float half = particle.size * (1 + (settings.growth - 1) * age) / 2;
        const Color color = settings.colors.At(age);
        const Vector3 location =
            settings.localSpace ? Object()->ToWorld(particle.position) : particle.position;
        const auto corner = [&](float x, float y) {
            return BillboardBatch::Vertex{
                location + (right * x + up * y) * half, {x / 2 + 0.5f, y / 2 + 0.5f}, color};
        };
        _billboards.Add(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
    }
    list.AddVertices(*this, _billboards.Upload(), Object()->Position());
}

}  // namespace platform
