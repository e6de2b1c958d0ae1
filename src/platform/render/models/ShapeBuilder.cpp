/*
 * Collects vertices and triangles in one mesh until Take hands it out and starts an empty one.
 * Tube, Face, Blade and the appending of a whole mesh all go through the private Add, which
 * applies the current transform, and through Triangle, which corrects the winding for it.
 * Transform and jitter therefore affect only what is added after they are set, and both outlast
 * Take.
 */
#include "platform/render/models/ShapeBuilder.h"

#include "platform/base/Math.h"

#include <cmath>
#include <numbers>
#include <utility>

#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace platform {
namespace {

/// Reference side vector of a tube: +x, unless the tube runs along x.
Vector3 SideOf(const std::vector<Ring>& rings) {
    const Vector3 tangent = Normalized(rings.back().center - rings.front().center);
    // The sign of z depends on the direction so that a tube along +x and one along -x both get an
    // up vector of +y from the cross product in Frame.
    return std::abs(tangent.x) < 0.8f ? Vector3(1, 0, 0) : Vector3(0, 0, tangent.x > 0 ? -1 : 1);
}

/// The basis of a ring, perpendicular to the tube's tangent.
struct Frame {
    Vector3 right, up;
    Frame(Vector3 tangent, Vector3 side) {
        right = Normalized(side - tangent * glm::dot(tangent, side));
        // The side vector vanishes when the tangent is parallel to it. The tangent then lies along
        // x or z, so its cross product with +y cannot vanish too.
        if (right == Vector3(0, 0, 0)) right = Normalized(glm::cross(tangent, Vector3(0, 1, 0)));
        up = glm::cross(tangent, right);
    }
};

Vector3 TangentAt(const std::vector<Ring>& rings, size_t i) {
    const Vector3 before = rings[i == 0 ? 0 : i - 1].center;
    const Vector3 after = rings[std::min(i + 1, rings.size() - 1)].center;
    const Vector3 tangent = Normalized(after - before);
    // End rings use their single neighbour, inner rings the line between both. A lone ring, or
    // neighbours at the same place, give no direction and count as upright.
    return tangent == Vector3(0, 0, 0) ? Vector3(0, 1, 0) : tangent;
}

}  // namespace

void ShapeBuilder::SetJitter(float part, int seed) {
    _jitter = part;
    // Restarting the generator makes the same shapes get the same displacements on every build.
    _random = Random(uint64_t(seed));
}

uint32_t ShapeBuilder::Add(Vector3 position, Color color, BoneWeights weights) {
    // Positions, colours and weights grow together here, so one index is valid in all three. UVs
    // are left behind and padded later.
    _mesh.positions.push_back(_transform * Vector4(position, 1));
    _mesh.colors.push_back(color);
    _mesh.weights.push_back(weights);
    return uint32_t(_mesh.positions.size() - 1);
}

void ShapeBuilder::Triangle(uint32_t a, uint32_t b, uint32_t c) {
    if (_mesh.triangles.empty()) _mesh.triangles.emplace_back();
    // A negative determinant means that the transform mirrors, which would turn front faces
    // inward; a, b, c is then stored as a, c, b. Two nested mirrorings give a positive one and
    // need no swap.
    const bool mirrored = glm::determinant(glm::mat3(_transform)) < 0;
    for (const uint32_t corner : {a, mirrored ? c : b, mirrored ? b : c})
        _mesh.triangles[0].push_back(corner);
}

void ShapeBuilder::Tube(const std::vector<Ring>& rings, int corners) {
    const auto count = uint32_t(corners);
    // The radius is the apothem, so a four-sided tube has exactly the given width.
    const float reach = 1 / std::cos(std::numbers::pi_v<float> / float(corners));
    struct Placed {
        uint32_t first;
        bool point;
        // A tip has one vertex that stands in for every corner, so the loops below can address
        // tips and full rings alike.
        uint32_t At(uint32_t corner) const { return point ? first : first + corner; }
    };
    const Vector3 side = SideOf(rings);
    std::vector<Placed> placed;
    for (size_t i = 0; i < rings.size(); ++i) {
        const Ring& ring = rings[i];
        const bool point = ring.radius == Vector2(0, 0);
        placed.push_back({uint32_t(_mesh.positions.size()), point});
        const Vector3 tangent = TangentAt(rings, i);
        const Frame frame(tangent, side);
        // Direction that gets the main colour: up for a lying tube, the model's front for an
        // upright one.
        const Vector3 bright = std::abs(tangent.y) < 0.7f ? Vector3(0, 1, 0) : Vector3(0, 0, 1);
        for (int corner = 0; corner < (point ? 1 : corners); ++corner) {
            // The half step turns flat sides, not edges, towards right and up: four sides have
            // corners at 45, 135, 225 and 315 degrees.
            const float angle = (float(corner) + 0.5f) * 360 / float(corners) + ring.twist;
            const float cosine = std::cos(angle / DegreesPerRadian);
            const float sine = std::sin(angle / DegreesPerRadian);
            const Vector3 offset = frame.right * (cosine * ring.radius.x) + frame.up * (sine * ring.radius.y);
            const Vector3 shift =
                _random.InsideUnitSphere() * (_jitter * std::max(ring.radius.x, ring.radius.y));
            const float sided = glm::dot(frame.right * cosine + frame.up * sine, bright);
            Add(ring.center + offset * reach + shift, Lerp(ring.other, ring.color, 0.5f + sided),
                ring.weights);
        }
    }
    for (size_t i = 0; i + 1 < placed.size(); ++i) {
        const Placed& low = placed[i];
        const Placed& high = placed[i + 1];
        for (uint32_t corner = 0; corner < count; ++corner) {
            const uint32_t next = (corner + 1) % count;
            // Two triangles fill each side between neighbouring rings. The one with two corners on
            // a tip would have no area and is left out, so six sides give 12 triangles, or 6 next
            // to a tip.
            if (!low.point) Triangle(low.At(corner), low.At(next), high.At(corner));
            if (!high.point) Triangle(low.At(next), high.At(next), high.At(corner));
        }
    }
    for (uint32_t corner = 1; corner + 1 < count; ++corner) {
        const Placed& start = placed.front();
        const Placed& end = placed.back();
        // Each cap is a fan around corner 0. The start cap faces against the tube's direction, so
        // its corners run the other way round.
        if (!start.point) Triangle(start.At(0), start.At(corner + 1), start.At(corner));
        if (!end.point) Triangle(end.At(0), end.At(corner), end.At(corner + 1));
    }
}

void ShapeBuilder::Face(const std::vector<Vector3>& corners, Color color, BoneWeights weights) {
    std::vector<uint32_t> added;
    for (const Vector3 corner : corners) added.push_back(Add(corner, color, weights));
    // The fan turns four corners into 0 1 2 and 0 2 3, which covers the polygon only if it is
    // convex.
    for (size_t i = 2; i < added.size(); ++i) Triangle(added[0], added[i - 1], added[i]);
}

void ShapeBuilder::Blade(Vector3 foot, Vector3 tip, float width, Color footColor, Color tipColor,
                         BoneWeights weights) {
    const Vector3 lean = tip - foot;  // the blade faces the way it leans
    const Vector3 side = Normalized(Vector3(lean.z, 0, -lean.x)) * (width / 2);
    // The three Add calls may run in any order, so the order of the vertices is not fixed; the
    // winding comes from the returned indices.
    Triangle(Add(foot - side, footColor, weights), Add(tip, tipColor, weights),
             Add(foot + side, footColor, weights));
}

void ShapeBuilder::Add(const MeshData& mesh) {
    const auto first = uint32_t(_mesh.positions.size());
    for (size_t i = 0; i < mesh.positions.size(); ++i) {
        Add(mesh.positions[i], mesh.colors[i], mesh.weights.empty() ? BoneWeights() : mesh.weights[i]);
    }
    if (!mesh.uvs.empty()) {
        // Earlier vertices may lack UVs. Appending 8 vertices with UVs after 8 without first pads
        // the list to 8, so the new ones start at the right index.
        _mesh.uvs.resize(first, Vector2(0, 0));
        _mesh.uvs.insert(_mesh.uvs.end(), mesh.uvs.begin(), mesh.uvs.end());
    }
    for (const auto& part : mesh.triangles) {
        for (size_t i = 0; i < part.size(); i += 3)
            Triangle(first + part[i], first + part[i + 1], first + part[i + 2]);
    }
}

MeshData ShapeBuilder::Take() {
    // Shapes added after the last UVs get zeros, while a mesh without any keeps an empty list.
    if (!_mesh.uvs.empty()) _mesh.uvs.resize(_mesh.positions.size(), Vector2(0, 0));
    return std::exchange(_mesh, {});
}

}  // namespace platform
