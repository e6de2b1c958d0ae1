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

/// Two bone influences of a vertex; the weights add up to 255.
struct BoneWeights {
    std::array<uint8_t, 2> bones{};
    std::array<uint8_t, 2> weights{255, 0};
};

/// CPU-side mesh data. Every attribute is either empty or as long as `positions`.
struct MeshData {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;  ///< optional: flat shading needs none
    std::vector<Vector2> uvs;
    std::vector<Color> colors;  ///< not clamped to 1
    std::vector<Color> light;   ///< baked vertex light
    std::vector<BoneWeights> weights;
    /// Inverse bind matrices: mesh space to bone space.
    std::vector<Matrix> bindPoses;
    /// Index lists, one per submesh, with clockwise front faces.
    std::vector<std::vector<uint32_t>> triangles;
};

/// A drawable mesh, shared between renderers and uploaded on first use.
class Mesh {
 public:
    Mesh() = default;
    explicit Mesh(MeshData data);
    ~Mesh();

    const MeshData& Data() const { return _data; }
    /// Replaces the data, recomputes the bounds and schedules an upload.
    void SetData(MeshData data);
    // Replace one attribute; the vertex count must stay the same.
    void SetPositions(std::vector<Vector3> positions);
    void SetLight(std::vector<Color> light);

    /// Local-space bounds.
    const Box& Bounds() const { return _bounds; }
    /// Unique id; changes whenever the geometry does.
    int Id() const { return _serial.Id(); }

    struct Range {
        int first = 0, count = 0;
    };
    /// The GPU buffer, with one index range per submesh.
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
    mutable int _layout = 0;  // bit mask of the uploaded attributes
    mutable bool _changed = true;
    mutable int _context = 0;
};

using MeshPtr = std::shared_ptr<Mesh>;

struct MeshInstance {
    const MeshData* mesh;
    Matrix transform{1};
};

/// Combines transformed meshes into one submesh, flipping the winding of mirrored ones. Bind poses are those
/// of the first mesh.
MeshData Merge(const std::vector<MeshInstance>& meshes);

/// Area-weighted smooth vertex normals. Models are loaded without normals.
void ComputeNormals(MeshData& mesh);

}  // namespace platform
