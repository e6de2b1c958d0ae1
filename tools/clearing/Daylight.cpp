/*
 * Moves the hour on with each frame and derives the whole light from it: sun, ambient colour, haze
 * behind the scene, lamps and glowing material. SkyAt blends the two table rows around the hour,
 * and Show hands the result out. Show needs the sun's light, which OnStart looks up on the same
 * object.
 */
#include "Daylight.h"

#include "platform/base/Math.h"
#include "platform/base/random/Noise.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace clearing {

using namespace platform;

namespace {

struct Sky {
    float hour;
    Vector3 sun;  // where it shines to
    Color light, ambient, haze;
};

// Must stay sorted by hour, since SkyAt takes the first row that is not earlier than the hour
// asked for.
constexpr Sky Skies[] = {
    {0, {42, -38, 0}, {0.98f, 0.86f, 0.66f, 1}, {0.42f, 0.47f, 0.55f, 1}, {0.60f, 0.64f, 0.62f, 1}},
    {0.5f, {28, -54, 0}, {1.02f, 0.72f, 0.44f, 1}, {0.38f, 0.40f, 0.50f, 1}, {0.62f, 0.52f, 0.46f, 1}},
    {0.8f, {17, -66, 0}, {0.72f, 0.42f, 0.32f, 1}, {0.30f, 0.33f, 0.45f, 1}, {0.36f, 0.32f, 0.38f, 1}},
    {1, {24, -72, 0}, {0.30f, 0.33f, 0.46f, 1}, {0.24f, 0.29f, 0.41f, 1}, {0.15f, 0.18f, 0.25f, 1}}};

Sky SkyAt(float hour) {
    const Sky* next = std::ranges::find_if(Skies, [&](const Sky& it) { return it.hour >= hour; });
    if (next == std::begin(Skies)) return *next;
    if (next == std::end(Skies)) return Skies[std::size(Skies) - 1];
    const Sky& before = *(next - 1);
    // Hour 0.65 lies halfway between the rows 0.5 and 0.8, so the sun stands at (22.5, -60, 0).
    const float part = (hour - before.hour) / (next->hour - before.hour);
    return {hour, Lerp(before.sun, next->sun, part), Lerp(before.light, next->light, part),
            Lerp(before.ambient, next->ambient, part), Lerp(before.haze, next->haze, part)};
}

}  // namespace

void Daylight::AddLamp(Vector3 place, Color color, float range, float strength) {
    auto* light = GetWorld().Make("Lamp")->Add<Light>();
    light->type = Light::Type::Point;
    light->color = color;
    light->range = range;
    light->Object()->SetPosition(place);
    _lamps.push_back({light, strength});
}

void Daylight::OnStart() {
    _sun = Object()->Find<Light>();
    Show();
}

void Daylight::OnFrame() {
    // From 0 the dusk takes 150 seconds, from 0.3 it takes 105; at 1 it stays.
    hour = std::min(hour + float(Time().delta / secondsToDusk), 1.0f);
    Show();
}

void Daylight::Show() {
    const Sky sky = SkyAt(hour);
    Object()->SetEuler(sky.sun);
    _sun->color = sky.light;
    GetWorld().Single<Renderer>().ambient = sky.ambient;
    if (camera) camera->background = sky.haze;
    // Lamps burn at a quarter until hour 0.3, at 0.7 by hour 0.5, and fully from about 0.63.
    const float lit = 0.25f + 0.75f * Clamp01((hour - 0.3f) * 3);
    for (size_t i = 0; i < _lamps.size(); ++i) {
        // Each lamp reads its own row of the noise, so they do not flicker in step.
        const float flicker = 0.85f + 0.3f * PerlinNoise(float(Time().now) * 4, float(i) * 7.3f);
        _lamps[i].light->intensity = _lamps[i].strength * lit * flicker;
    }
    if (glowing) glowing->SetFloat("_EmitValue", 0.7f + lit);
}

}  // namespace clearing
