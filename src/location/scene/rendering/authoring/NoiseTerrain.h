#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/base/math/Curve.h"

namespace platform {
class Fields;
}

namespace game {

/// Settings of fractal Perlin noise.
struct NoiseParam {
    float Scale = 0.15f;
    Vector2 Offset{0, 0};
    int Octaves = 4;
    float Persistance = 0.2f;  ///< persistence: the amplitude ratio between octaves
    float Lacunarity = 1;
    Curve RemapCurve{{0, 0}, {1, 1}};
    bool RandomizeOffset = true;
    bool InvertCurve = false;

    void Read(Fields& fields);
};

namespace NoiseTerrain {

float GetNoiseValue(float x, float y, const NoiseParam& noise);
/// Rejection sampling: true with probability v^4, where v is the first noise, modulated by the optional
/// second.
bool CheckValidNoiseValue(float x, float z, const NoiseParam& first, const NoiseParam* second, bool invert);
/// Copies everything but the curve and the flags.
void SyncNoise(NoiseParam& to, const NoiseParam& from);

}  // namespace NoiseTerrain

}  // namespace game
