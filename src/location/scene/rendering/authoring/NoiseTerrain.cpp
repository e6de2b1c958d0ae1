/*
 * Turns layered Perlin noise into a yes or no for a point. GetNoiseValue sums the octaves and
 * remaps the sum, and CheckValidNoiseValue uses the result as a chance.
 */
#include "location/scene/rendering/authoring/NoiseTerrain.h"

#include "platform/base/random/Noise.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Fields.h"

namespace game {

void NoiseParam::Read(Fields& fields) {
    fields.Get("scale", Scale);
    fields.Get("offset", Offset);
    fields.Get("octaves", Octaves);
    fields.Get("persistence", Persistance);
    fields.Get("lacunarity", Lacunarity);
    fields.Get("remapCurve", RemapCurve);
    fields.Get("randomizeOffset", RandomizeOffset);
    fields.Get("invertCurve", InvertCurve);
}

float NoiseTerrain::GetNoiseValue(float x, float y, const NoiseParam& noise) {
    float sum = 0, amplitude = 1, frequency = 1;
    for (int octave = 0; octave < noise.Octaves; ++octave) {
        sum += amplitude * PerlinNoise(frequency * (noise.Offset.x + x) * noise.Scale,
                                       frequency * noise.Scale * (noise.Offset.y + y));
        // With persistence 0.5 and lacunarity 2, three octaves have amplitudes 1, 0.5 and 0.25 at
        // frequencies 1, 2 and 4. The sum is not scaled back, so the remap curve has to cover its
        // range.
        amplitude *= noise.Persistance;
        frequency *= noise.Lacunarity;
    }
    return noise.RemapCurve.At(sum);
}

bool NoiseTerrain::CheckValidNoiseValue(float x, float z, const NoiseParam& first, const NoiseParam* second,
                                        bool invert) {
    float value = GetNoiseValue(x, z, first);
    if (second) {
        const float weight = GetNoiseValue(x, z, *second);
        // The factor 2 makes a weight of 0.5 neutral.
        value *= 2 * (invert ? 1 - weight : weight);
    }
    // The fourth power thins out weak areas: 0.5 passes about 6% of the time. The draw is random,
    // so the same point can pass once and fail later.
    return Random::Shared().Float(0, 1) < value * value * value * value;
}

// Leaves the remap curve and the two flags of `to` as they are.
void NoiseTerrain::SyncNoise(NoiseParam& to, const NoiseParam& from) {
    to.Scale = from.Scale;
    to.Offset = from.Offset;
    to.Octaves = from.Octaves;
    to.Persistance = from.Persistance;
    to.Lacunarity = from.Lacunarity;
}

}  // namespace game
