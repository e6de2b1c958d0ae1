#pragma once

namespace platform {

/// Deterministic 2D Perlin noise in 0 to 1; 0.5 on the integer lattice. For sway, shake and flicker: terrain
/// generation uses other noise.
float PerlinNoise(float x, float y);

}  // namespace platform
