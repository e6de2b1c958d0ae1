#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace game {

/// The wind of a scene: advances its phases every fixed step and publishes the uniforms of include/Wind.glsl.
/// Frequencies ease towards their targets, so that the phases never jump.
class FoliageController final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnFixedStep() override;

    /// Jumps to the target frequencies and restarts the phases.
    void SyncFrequencies();

    Vector4 Wind{0.85f, 0.075f, 0.4f, 1};  ///< direction, strength
    bool SyncWindDir = false;              ///< take the direction from the object's forward axis
    float WindFrequency = 0.25f;
    float WaveSizeFoliageShader = 10;
    float LeafTurbulenceFoliageShader = 4;
    float WindJitterScaleForGrassshader = 0.15f;
    float WindMultiplierForGrassshader = 1;
    float WindJitterFrequencyForGrassshader = 0.25f;
    float freqSpeed = 0.05f;  ///< largest change of a frequency per update
    float WaveSizeForGrassshader = 1;
    float DetailDistanceForGrassShader = 40;
    Color GrassTint{0.5f, 0.5f, 0.5f, 1};

 private:
    void UpdateFoliage(float delta);
    void UpdateGrass(float delta);

    // The frequencies in use.
    float temp_WindFrequency = 0.25f;
    float temp_WindJitterFrequency = 0.25f;
    // Phases.
    float domainTime_Wind = 0;
    float domainTime_2ndBending = 0;
    float domainTime_Grass = 0;
    // The gust of the last update.
    Vector4 TempWind{0, 0, 0, 0}, TriangleWaves{0, 0, 0, 0};
    float SinusWave = 0, Oscillation = 0, GrassWindSpeed = 0;
};

}  // namespace game
