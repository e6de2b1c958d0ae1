#pragma once

#include "platform/base/Math.h"
#include "platform/base/Vector.h"
#include "platform/render/SerialId.h"

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace platform {

class VertexBuffer;

/// The two bones that move a vertex; one of them may have no share. The shares add up to 255.
struct BoneWeights {
    std::array<uint8_t, 2> bones{};
    std::array<uint8_t, 2> weights{255, 0};
};

/// The shape of a surface in memory. Every list is as long as `positions` or empty.
struct MeshData {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;  ///< without them, shaders see each triangle as flat
    std::vector<Vector2> uvs;
    std::vector<Color> colors;  ///< any numbers, also above 1
    std::vector<Color> light;   ///< of lamps that stand still, worked out beforehand
    std::vector<BoneWeights> weights;
    /// From the space of the mesh to that of each bone, as they stood when the mesh was made.
    std::vector<Matrix> bindPoses;
    /// The sub-meshes, each with a material of its own: three vertices a triangle, clockwise from its front.
    std::vector<std::vector<uint32_t>> triangles;
};

/// A shape that can be drawn. Renderers share it; the last one to let go frees it.
class Mesh {
 public:
    Mesh() = default;
    explicit Mesh(MeshData data);
    ~Mesh();

    const MeshData& Data() const { return _data; }
    /// To write into; the graphics card gets it anew before the next drawing. The bounds are computed again.
    void SetData(MeshData data);
    // Only one list anew, as long as before.
    void SetPositions(std::vector<Vector3> positions);
    void SetColors(std::vector<Color> colors);
    void SetLight(std::vector<Color> light);

    /// The box around all vertices, as they lie in the mesh.
    const Box& Bounds() const { return _bounds; }
    /// Stands for this shape; another one gets another number.
    int Id() const { return _serial.Id(); }

    struct Range {
        int first = 0, count = 0;
    };
    /// On the graphics card, with one range of indices for each sub-mesh.
    const VertexBuffer& Vertices() const;
    const std::vector<Range>& Ranges() const { return _ranges; }

 private:
    void ShapeChanged();
    template <class T>
    void Replace(std::vector<T>& list, std::vector<T> values);
    void Upload() const;

    MeshData _data;
    Box _bounds;
    std::vector<Range> _ranges;
    SerialId _serial;
    mutable std::unique_ptr<VertexBuffer> _vertices;
    mutable int _layout = 0;  // which lists the buffer holds
    mutable bool _changed = true;
    mutable int _context = 0;
};

using MeshPtr = std::shared_ptr<Mesh>;

struct MeshInstance {
    const MeshData* mesh;
    Matrix transform{1};
};

/// Joins the shapes, each moved by its placement, into one sub-mesh. A mirrored placement turns its triangles
/// round, so that their fronts stay in front. Bind poses are those of the first shape.
MeshData Merge(const std::vector<MeshInstance>& meshes);

/// Gives each vertex the middle direction of its triangles, the larger ones counting more. Models come
/// without normals.
void ComputeNormals(MeshData& mesh);

}  // namespace platform
