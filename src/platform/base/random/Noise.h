#pragma once

namespace platform {

/// Smooth noise in the plane, 0 to 1 and 0.5 on average; 0.5 at whole numbers, and the same for ever at the
/// same place. For things that sway and shake. The ground is laid out with other noise.
float PerlinNoise(float x, float y);

}  // namespace platform
