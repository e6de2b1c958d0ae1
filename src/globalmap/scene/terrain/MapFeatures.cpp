/*
 * Reads the features that shape the map's scenery and answers geometric questions about them.
 * Regions and rivers keep their template values and are evaluated for a point on demand, through
 * Weight and DistanceTo. A path is instead resampled once, in Read, and its control points are
 * then discarded.
 */
#include "globalmap/scene/terrain/MapFeatures.h"

#include "platform/base/Math.h"
#include "platform/base/random/Noise.h"
#include "platform/render/models/Model.h"
#include "platform/scene/Fields.h"

#include <cmath>
#include <limits>

namespace game {
namespace {

void SkipName(Fields& fields) {
    std::string name;
    fields.Get("name", name);
}

/// The point between b and c, for t in 0..1.
Vector2 CatmullRom(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) {
    // Gives b at t = 0 and c at t = 1; a and d only bend the curve between them.
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
}

}  // namespace

float MapNoise(Vector2 point, float size, float channel) {
    // The channel shifts the lookup along x, so that equal points read different parts of the
    // noise.
    return PerlinNoise(point.x / size + 100.3f + channel * 17.7f, point.y / size + 100.7f) * 2 - 1;
}

void MapRegion::Read(Fields& fields) {
    SkipName(fields);
    fields.Need("center", center);
    fields.Need("radius", radius);
    fields.Get("height", height);
    fields.Get("color", color);
    fields.Get("props", props);
    fields.Get("density", density);
}

float MapRegion::Weight(Vector2 point) const {
    // Measured in radii, so 1 is the plain ellipse. Noise of 1 pulls the outline in to 1 / 1.45,
    // about 0.69 radii; noise of 0 leaves it at 1.
    const float distance = Length((point - center) / radius);
    if (distance > 1.5f) return 0;
    return Clamp01(1 - distance * (1 + 0.45f * MapNoise(point, 4.5f, 1)));
}

void MapRiver::Read(Fields& fields) {
    SkipName(fields);
    fields.Need("points", points);
    fields.Get("width", width);
}

float MapRiver::DistanceTo(Vector2 point) const {
    float nearest = std::numeric_limits<float>::max();
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector2 along = points[i] - points[i - 1], offset = point - points[i - 1];
        // Clamping keeps the nearest point on this piece instead of on its endless line.
        const Vector2 away = offset - along * Clamp01(glm::dot(offset, along) / glm::dot(along, along));
        nearest = std::min(nearest, glm::dot(away, away));
    }
    // With fewer than two points this is enormous, so such a river affects no ground.
    return std::sqrt(nearest);
}

void MapPath::Read(Fields& fields) {
    std::vector<Vector2> points;
    SkipName(fields);
    fields.Need("points", points);
    fields.Get("width", width);
    fields.Get("prop", prop);
    fields.Get("propInterval", propInterval);
    fields.Get("propOffset", propOffset);
    if (points.size() < 2 || propInterval < 1)
        return fields.Report("needs two points and an interval above 0");

    // Steps along the spline finely and emits a sample each time it has covered the spacing.
    constexpr int Steps = 64;
    // Repeats the end points as the missing neighbours of the first and last piece.
    const auto at = [&](int i) { return points[size_t(std::clamp(i, 0, int(points.size()) - 1))]; };
    Vector2 last = points.front();
    for (int i = 0; i + 1 < std::ssize(points); ++i) {
        for (int step = 1; step <= Steps; ++step) {
            const Vector2 point = CatmullRom(at(i - 1), at(i), at(i + 1), at(i + 2), float(step) / Steps);
            if (Length(point - last) < SampleSpacing) continue;
            samples.push_back({last, glm::normalize(point - last)});
            // Advances by exactly the spacing, not to the point, so the overshoot counts towards
            // the next sample. A remainder shorter than 0.4 at the end gets none.
            last += samples.back().direction * SampleSpacing;
        }
    }
}

void MapSetPiece::Read(Fields& fields) {
    fields.Need("mesh", mesh);
    fields.Need("position", position);
    fields.Get("heading", heading);
    fields.Get("clearance", clearance);
}

}  // namespace game
