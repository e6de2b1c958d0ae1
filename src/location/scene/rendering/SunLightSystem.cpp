/*
 * Drives a location's light from the hour. Init subscribes to quality changes, applies the current
 * quality and starts a routine that passes the current time to UpdateLightColor again and again.
 * That method finds the hour's row in `Phases` and blends the row's two moods into the sun, the
 * renderer, the point light and the shadow. Dungeon mode writes fixed values instead and makes
 * UpdateLightColor return early, so the running routine cannot overwrite them.
 */
#include "location/scene/rendering/SunLightSystem.h"

#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "location/scene/rendering/MobileShadow.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "ui/GraphicsQuality.h"

#include <algorithm>

namespace game {
namespace {

/// A span of hours over which the mood, the point light and the shadow opacity blend linearly.
struct Phase {
    float start, end;
    SunLightSystem::Mood SunLightSystem::* from;
    SunLightSystem::Mood SunLightSystem::* to;
    Vector2 pointLight;  // intensity at the start and the end; off when both are 0
    Vector2 shadowOpacity;
    bool holdsShadow = false;  // shadows keep the direction of `start` while the light crosses the horizon
};

using Sun = SunLightSystem;
// The rows must stay in ascending order without gaps, because the first row whose `end` lies after
// the hour is taken. Neighbouring rows meet in the same mood and values, which avoids visible
// jumps. Shadows have faded to 0 at hour 6, so the change from the held direction back to the real
// one is not seen.
constexpr Phase Phases[] = {
    {0, 5, &Sun::Night, &Sun::Night, {0.5f, 0.5f}, {1, 1}},
    {5, 6, &Sun::Night, &Sun::Night, {0.5f, 0.5f}, {1, 0}, true},
    {6, 7, &Sun::Night, &Sun::Morning, {0.5f, 0}, {0, 1}},
    {7, 8, &Sun::Morning, &Sun::Day, {0, 0}, {1, 1}},
    {8, 16, &Sun::Day, &Sun::Day, {0, 0}, {1, 1}},
    {16, 17, &Sun::Day, &Sun::Evening, {0, 0}, {1, 1}},
    {17, 18, &Sun::Evening, &Sun::DarkestNight, {0, 1.5f}, {1, 0}},
    {18, 20, &Sun::DarkestNight, &Sun::Night, {1.5f, 0.5f}, {0, 1}},
    {20, std::numeric_limits<float>::infinity(), &Sun::Night, &Sun::Night, {0.5f, 0.5f}, {1, 1}},
};

}  // namespace

void SunLightSystem::Mood::Read(Fields& fields) {
    fields.Get("light", light);
    fields.Get("ambient", ambient);
}

void SunLightSystem::Read(Fields& fields) {
    // The light updates use both handles without a null check, so the template has to supply them.
    fields.Need("mobileShadow", MobileShadow);
    fields.Need("pointLight", PointLight);
    fields.Get("morning", Morning);
    fields.Get("day", Day);
    fields.Get("evening", Evening);
    fields.Get("darkestNight", DarkestNight);
    fields.Get("night", Night);
    fields.Get("rotationX", rotationX);
    fields.Get("rotationY", rotationY);
    fields.Get("fogDistance", FogDistance);
}

void SunLightSystem::Init(GameManager& manager) {
    // Has to come first: QualitySet reaches SetFogEnabled, which reads the manager.
    _manager = &manager;
    manager.QualityChanged.Selected.Add<&SunLightSystem::QualityChangedOnSelected>(this);
    // The subscription reports later changes, so the present quality is applied by hand. This also
    // sets UpdateLightSpeed before the routine starts.
    QualitySet(manager.QualityChanged.Item());
    SetFogDistanceScale(1);
    StartLightUpdate();
    _initialized = true;
}

void SunLightSystem::Dispose() {
    // The manager is unset if Init never ran, and then there is no subscription to remove.
    if (_manager) _manager->QualityChanged.Selected.Remove<&SunLightSystem::QualityChangedOnSelected>(this);
}

void SunLightSystem::QualityChangedOnSelected(const QualitySelection&, const GraphicsQuality* const&,
                                              const GraphicsQuality* const& quality) {
    QualitySet(quality);
}

void SunLightSystem::QualitySet(const GraphicsQuality* quality) {
    if (!quality) return;
    using enum game::MobileShadow::Dimension;
    // Qualities are compared by address, so the argument must point to the shared objects
    // themselves. Whatever is neither Low nor Ultra gets the middle settings, with a 512 texture.
    const bool low = quality == &GraphicsQuality::Low, ultra = quality == &GraphicsQuality::Ultra;
    MobileShadow->TextureSize = low ? x256 : ultra ? x1024 : x512;
    MobileShadow->SoftShadow = ultra;
    if (ultra) MobileShadow->BlurSize = 1.2f;
    // Refreshes the fog keyword for the quality; in dungeon mode SetFogEnabled still keeps the fog
    // off.
    SetFogEnabled(true);
    SetGlobalKeyword("HIGH", !low);
    SetGlobalKeyword("ULTRA", ultra);
    UpdateLightSpeed = low ? 2 : 0.1f;
}

void SunLightSystem::SetFogEnabled(bool enable) {
    SetFogKeyword(enable && !_dungeonMode, _manager->QualityChanged.Item());
}

void SunLightSystem::SetFogDistanceScale(float scale) {
    // Scales both distances alike: the default 25 and 35 become 50 and 70 at scale 2.
    SetFogUniforms(FogDistance.x * scale, FogDistance.y * scale);
}

void SunLightSystem::SetDungeonMode(bool on) {
    // Set before the fog call, which reads the flag.
    _dungeonMode = on;
    SetFogEnabled(!on);
    MobileShadow->SunLight->SetEnabled(!on);
    // On leaving, the next UpdateLightColor writes the sun's rotation, the ambient light, the
    // point light and the shadow opacity again.
    if (!on) return;
    PointLight->SetEnabled(false);
    MobileShadow->SunLight->Object()->SetEuler({90, 90, 0});
    MobileShadow->ShadowOpacity = 1;
    MobileShadow->OverrideRotation = false;
    MobileShadow->Tolerance = 0.5f;
    Renderer& renderer = GetWorld().Single<Renderer>();
    renderer.ambient = DungeonAmbient;
    renderer.pointLightScale = 1;
    renderer.saturation = 1;
    if (Camera* camera = MobileShadow->ViewCamera()) camera->background = {0, 0, 0, 1};
}

void SunLightSystem::StartLightUpdate() {
    // Without this, a restart would leave two routines updating the same lights.
    StopLightUpdate();
    _lightUpdate = StartRoutine(UpdatePeriodically());
}

Routine SunLightSystem::UpdatePeriodically() {
    for (;;) {
        UpdateLightColor(_manager->DayNightTimeManager->CurrentTime());
        // The interval is read anew each round, so a changed quality takes effect once the current
        // wait is over.
        co_await Seconds{UpdateLightSpeed};
    }
}

Quaternion SunLightSystem::SunRotationAt(float hour) const {
    // The curves run over the day as 0 to 1, so hour 6 is read at 0.25.
    return FromEuler({rotationX.At(hour / 24), rotationY.At(hour / 24), 0});
}

void SunLightSystem::UpdateLightColor(float hour) {
    if (_dungeonMode) return;
    Light& sun = *MobileShadow->SunLight;
    sun.Object()->SetRotation(SunRotationAt(hour));

    const Phase* phase = std::ranges::find_if(Phases, [&](const Phase& it) { return hour < it.end; });
    if (phase == std::end(Phases)) return;  // NaN
    // Hour 19 lies in the row from 18 to 20 and gives 0.5, so the point light is at 1.0 and the
    // shadow opacity at 0.5. In the last row the division by infinity gives 0, which keeps the
    // night values.
    const float blend = (hour - phase->start) / (phase->end - phase->start);
    const Mood& from = this->*phase->from;
    const Mood& to = this->*phase->to;
    sun.color = Lerp(from.light, to.light, blend);
    Renderer& renderer = GetWorld().Single<Renderer>();
    renderer.ambient = Lerp(from.ambient, to.ambient, blend);
    // Full at night and a quarter by day, when a fire would otherwise bleach the ground around it.
    renderer.pointLightScale = std::clamp(2 - 1.35f * (renderer.ambient.g + sun.color.g), 0.25f, 1.0f);
    // Colour fades as the two green values together drop below 1: a sum of 0.9 gives a saturation
    // of 0.75, and 0.8 or less gives 0.5.
    renderer.saturation = 1 - 0.5f * std::clamp((1 - renderer.ambient.g - sun.color.g) / 0.2f, 0.0f, 1.0f);
    PointLight->SetEnabled(phase->pointLight != Vector2(0, 0));
    PointLight->intensity = Lerp(phase->pointLight.x, phase->pointLight.y, blend);
    MobileShadow->ShadowOpacity = Lerp(phase->shadowOpacity.x, phase->shadowOpacity.y, blend);
    MobileShadow->OverrideRotation = phase->holdsShadow;
    if (phase->holdsShadow) MobileShadow->OverrideSunRotation = SunRotationAt(phase->start);
}

}  // namespace game
