#pragma once

#include "design/Namespace.h"
#include "platform/render/Mesh.h"

#include <vector>

namespace platform {
class Fields;
}

namespace game {

// What the template of a MapTerrain lists. Positions are map positions. Each may have a "name" for its
// reader.

/// Perlin noise in -1..1 with features about `size` units wide; each `channel` is independent.
float MapNoise(Vector2 point, float size, float channel);

/// An ellipse with a noisy outline. It may raise or lower the ground, paint it and scatter props.
struct MapRegion {
    void Read(Fields& fields);
    /// 1 at the centre, falling to 0 at the outline.
    float Weight(Vector2 point) const;

    Vector2 center{0, 0}, radius{1, 1};
    float height = 0;
    Color color{0, 0, 0, 0};
    std::vector<MeshPtr> props;
    float density = 0;  ///< props per square unit
};

struct MapRiver {
    void Read(Fields& fields);
    float DistanceTo(Vector2 point) const;

    std::vector<Vector2> points;
    float width = 1;
};

/// A Catmull-Rom spline through its points. With a width it is a cart track; with a prop, a row of them, such
/// as a wall or telegraph poles.
struct MapPath {
    static constexpr float SampleSpacing = 0.4f;

    struct Sample {
        Vector2 point;
        Vector2 direction;  ///< unit length
    };

    void Read(Fields& fields);

    std::vector<Sample> samples;  ///< evenly spaced
    float width = 0;
    MeshPtr prop;          ///< its z axis follows the path
    int propInterval = 1;  ///< in samples
    float propOffset = 0;  ///< to the right of the path
};

/// A prop placed by hand, such as a ruin.
struct MapSetPiece {
    void Read(Fields& fields);

    MeshPtr mesh;
    Vector2 position{0, 0};
    float heading = 0;
    float clearance = 1.6f;  ///< radius that is kept free of scattered props
};

}  // namespace game
