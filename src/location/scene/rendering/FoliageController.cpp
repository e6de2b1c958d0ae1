/*
 * Drives the wind of foliage and grass through global shader uniforms. Each fixed step moves the
 * wind phases on, eases the working frequencies towards the configured ones and publishes the
 * results. UpdateFoliage must run before UpdateGrass, which takes its gusts from the phase that
 * the former has just advanced.
 */
#include "location/scene/rendering/FoliageController.h"

#include "platform/base/Math.h"
#include "platform/render/Uniforms.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <cmath>

namespace game {
namespace {

/// Not wrapped into one period: the result swings well outside 0 to 1, which makes the gusts.
float SmoothTriangleWave(float x) {
    // The inner term reduces to 2x. An input of 0.5 gives t = 1 and a result of 1, while an input
    // of 1 gives t = 2 and 4 * (3 - 4) = -4.
    const float t = std::abs((x + 0.5f) * 2 - 1);
    return t * t * (3 - 2 * t);
}

}  // namespace

void FoliageController::Read(Fields& fields) {
    fields.Get("wind", Wind);
    fields.Get("syncWindDir", SyncWindDir);
    fields.Get("windFrequency", WindFrequency);
    fields.Get("foliageWaveSize", WaveSizeFoliageShader);
    fields.Get("leafTurbulence", LeafTurbulenceFoliageShader);
    fields.Get("grassJitterScale", WindJitterScaleForGrassshader);
    fields.Get("grassWindMultiplier", WindMultiplierForGrassshader);
    fields.Get("grassJitterFrequency", WindJitterFrequencyForGrassshader);
    fields.Get("grassWaveSize", WaveSizeForGrassshader);
    fields.Get("grassDetailDistance", DetailDistanceForGrassShader);
    fields.Get("grassTint", GrassTint);
}

// Takes one step right away, so the uniforms hold values before the first regular step.
void FoliageController::OnCreate() {
    SyncFrequencies();
    OnFixedStep();
}

void FoliageController::OnFixedStep() {
    // Only the direction follows the object; the strength in w is kept.
    if (SyncWindDir) Wind = Vector4(Object()->Forward(), Wind.w);
    UpdateFoliage(static_cast<float>(World::FixedDelta));
    UpdateGrass(static_cast<float>(World::FixedDelta));
}

// Starts the working frequencies at their targets, so nothing is eased in at creation.
void FoliageController::SyncFrequencies() {
    temp_WindFrequency = WindFrequency;
    temp_WindJitterFrequency = WindJitterFrequencyForGrassshader;
    domainTime_Wind = domainTime_2ndBending = domainTime_Grass = 0;
}

void FoliageController::UpdateFoliage(float delta) {
    static const ShaderName wind("_Wind"), timeFrequency("_TimeFrequency"), waveSize("_WaveSize");
    // The phase is summed up instead of computed as time times frequency, so a new frequency
    // changes the pace without a jump in the motion.
    domainTime_Wind += temp_WindFrequency * delta * 2;
    domainTime_2ndBending += delta;
    const float turbulence = temp_WindFrequency * LeafTurbulenceFoliageShader + 1;
    // The change is limited per step and not scaled by `delta`, so the easing time depends on the
    // length of the fixed step.
    temp_WindFrequency = MoveTowards(temp_WindFrequency, WindFrequency, freqSpeed);

    Uniforms& uniforms = GlobalUniforms();
    uniforms.SetVector(wind, Wind);
    uniforms.SetVector(timeFrequency,
                       {domainTime_Wind, domainTime_2ndBending, turbulence * 0.375f, turbulence * 0.193f});
    // The size is inverted: 10 gives 0.05. It must not be 0.
    uniforms.SetFloat(waveSize, 0.5f / WaveSizeFoliageShader);
}

void FoliageController::UpdateGrass(float delta) {
    static const ShaderName jitterScale("_WindJitterScale"), grassWind("_GrassWind"),
        waveAndDistance("_WaveAndDistance"), tint("_WavingTint");
    SinusWave = std::sin(domainTime_Wind);
    TriangleWaves = {SmoothTriangleWave(SinusWave), SmoothTriangleWave(0.8f * SinusWave), 0, 0};
    // At a sine of 0 both waves are 0 and the result is exactly Wind.w. At a sine of 1 they are -4
    // and about -0.51, which gives about 0.53 of it.
    Oscillation = Wind.w * (TriangleWaves.x + TriangleWaves.y * TriangleWaves.y + 8) * 0.125f;
    // The gust scales x and z; y and the strength in w pass unchanged.
    TempWind = Wind * Vector4(Oscillation, 1, Oscillation, 1);
    domainTime_Grass += temp_WindJitterFrequency * delta;
    // Holds a growing phase, not a speed, despite its name.
    GrassWindSpeed = domainTime_Grass * 0.1f;
    temp_WindJitterFrequency =
        MoveTowards(temp_WindJitterFrequency, WindJitterFrequencyForGrassshader, freqSpeed);

    Uniforms& uniforms = GlobalUniforms();
    uniforms.SetFloat(jitterScale, WindJitterScaleForGrassshader);
    // The multiplier applies here, whereas the TempWind.w sent below goes out without it.
    uniforms.SetVector(grassWind, TempWind * WindMultiplierForGrassshader);
    uniforms.SetVector(waveAndDistance,
                       {GrassWindSpeed, WaveSizeForGrassshader, TempWind.w, DetailDistanceForGrassShader});
    uniforms.SetColor(tint, GrassTint);
}

}  // namespace game
