/*
 * Holds mesh data on the CPU and uploads it when the vertex buffer is asked for. Setters validate
 * their input and mark the mesh as changed; Vertices then calls Upload if there is a change or the
 * GL context is a new one. Upload interleaves the attributes that are present into one buffer and
 * joins the submesh index lists in the order that `_ranges` describes. Merge and ComputeNormals
 * work on plain MeshData and need no GL.
 */
#include "platform/render/Mesh.h"

#include "platform/render/GlStateCache.h"
#include "platform/render/VertexBuffer.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_inverse.hpp>

namespace platform {
namespace {

/// Interleaves one attribute into the vertex buffer.
template <class T>
void Pack(std::vector<std::byte>& packed, size_t stride, size_t offset, const std::vector<T>& list) {
    // Writes one value per stride, starting at this attribute's offset; the bytes between belong
    // to other attributes.
    std::byte* to = packed.data() + offset;
    for (const T& value : list) {
        std::memcpy(to, &value, sizeof(T));
        to += stride;
    }
}

/// Pads an attribute that only some of the merged meshes have.
template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more, size_t before, size_t count, T absent) {
    // An attribute that no mesh has had so far stays empty. If a mesh of 4 vertices is the first
    // with uvs and follows 3 vertices without, the list gets 3 default values and then its 4. The
    // last resize pads a mesh that lacks the attribute.
    if (more.empty() && list.empty()) return;
    list.resize(before, absent);
    list.insert(list.end(), more.begin(), more.end());
    list.resize(before + count, absent);
}

}  // namespace

Mesh::Mesh(MeshData data) { SetData(std::move(data)); }
Mesh::~Mesh() = default;

void Mesh::SetData(MeshData data) {
    const size_t count = data.positions.size();
    for (const size_t length :
         {data.normals.size(), data.uvs.size(), data.colors.size(), data.light.size(), data.weights.size()}) {
        if (length != 0 && length != count)
            throw std::invalid_argument("the attributes of a mesh differ in length");
    }
    _ranges.clear();
    int first = 0;
    for (const auto& triangles : data.triangles) {
        for (const uint32_t vertex : triangles) {
            if (vertex >= count) throw std::invalid_argument("a mesh index is out of range");
        }
        // Ranges count indices, not triangles: submeshes of 6 and 3 indices give {0, 6} and {6,
        // 3}.
        _ranges.push_back({first, int(triangles.size())});
        first += int(triangles.size());
    }
    _data = std::move(data);
    ShapeChanged();
}

void Mesh::ShapeChanged() {
    _serial.Renew();
    _bounds = {};
    // Starts at the first vertex, because a box that starts at the origin would include the origin
    // even for a mesh far from it.
    if (!_data.positions.empty()) _bounds = {_data.positions[0], _data.positions[0]};
    for (const Vector3 position : _data.positions) _bounds.Include(position);
    _changed = true;
}

// The check comes first, so a wrong length throws and leaves the mesh as it was. An empty list is
// refused too, unless the mesh has no vertices. The id is not renewed here, so SetLight keeps it.
template <class T>
void Mesh::Replace(std::vector<T>& list, std::vector<T> values) {
    if (values.size() != _data.positions.size())
        throw std::invalid_argument("a mesh needs one value for each vertex");
    list = std::move(values);
    _changed = true;
}

void Mesh::SetPositions(std::vector<Vector3> positions) {
    Replace(_data.positions, std::move(positions));
    // Has to follow Replace, since the bounds are computed from the stored positions.
    ShapeChanged();
}

void Mesh::SetLight(std::vector<Color> light) { Replace(_data.light, std::move(light)); }

const VertexBuffer& Mesh::Vertices() const {
    // A buffer from an earlier context is useless in the current one, so a new context id forces
    // an upload even of unchanged data.
    if (_changed || _context != GlStateCache::ContextId()) Upload();
    return *_vertices;
}

void Mesh::Upload() const {
    std::vector<AttributeLayout> fields;
    int stride = 0;
    // The running stride is the offset of the next attribute. Position, normal, bones and weights
    // land at 0, 12, 24 and 26, with a stride of 28.
    const auto add = [&](VertexAttribute attribute, AttributeType type, int count, bool present) {
        if (present) fields.push_back({attribute, type, count, stride});
        if (present) stride += type == AttributeType::Float ? count * 4 : count;
    };
    add(VertexAttribute::Position, AttributeType::Float, 3, true);
    add(VertexAttribute::Normal, AttributeType::Float, 3, !_data.normals.empty());
    add(VertexAttribute::Uv, AttributeType::Float, 2, !_data.uvs.empty());
    add(VertexAttribute::Color, AttributeType::Float, 4, !_data.colors.empty());
    add(VertexAttribute::Light, AttributeType::Float, 4, !_data.light.empty());
    // Bones and weights must stay adjacent and in this order, as one copy of the 4-byte
    // BoneWeights fills both.
    add(VertexAttribute::Bones, AttributeType::Index, 2, !_data.weights.empty());
    add(VertexAttribute::Weights, AttributeType::Byte, 2, !_data.weights.empty());

    std::vector<std::byte> packed(_data.positions.size() * size_t(stride));
    for (const AttributeLayout& field : fields) {
        const size_t offset = size_t(field.offset);
        switch (field.attribute) {
            case VertexAttribute::Position:
                Pack(packed, size_t(stride), offset, _data.positions);
                break;
            case VertexAttribute::Normal:
                Pack(packed, size_t(stride), offset, _data.normals);
                break;
            case VertexAttribute::Uv:
                Pack(packed, size_t(stride), offset, _data.uvs);
                break;
            case VertexAttribute::Color:
                Pack(packed, size_t(stride), offset, _data.colors);
                break;
            case VertexAttribute::Light:
                Pack(packed, size_t(stride), offset, _data.light);
                break;
            case VertexAttribute::Bones:
                Pack(packed, size_t(stride), offset, _data.weights);
                break;  // packs the weights too
            default:
                break;
        }
    }
    // Computed before `fields` is moved from below. The mask identifies the layout because the
    // attributes are added in a fixed order.
    int layout = 0;
    for (const AttributeLayout& field : fields) layout |= 1 << int(field.attribute);
    if (!_vertices || _layout != layout || _context != GlStateCache::ContextId()) {
        _vertices = std::make_unique<VertexBuffer>(std::move(fields), stride);
    }
    _layout = layout;
    _context = GlStateCache::ContextId();
    _changed = false;

    // Submeshes share one vertex list, so their indices are joined without an offset.
    std::vector<uint32_t> indices;
    for (const auto& triangles : _data.triangles)
        indices.insert(indices.end(), triangles.begin(), triangles.end());
    _vertices->SetVertices(packed.data(), packed.size());
    _vertices->SetIndices(indices);
}

MeshData Merge(const std::vector<MeshInstance>& meshes) {
    MeshData merged;
    // Created before the loop, so merging nothing still gives one empty submesh.
    std::vector<uint32_t>& triangles = merged.triangles.emplace_back();
    for (const auto& [mesh, transform] : meshes) {
        const size_t before = merged.positions.size();
        const size_t count = mesh->positions.size();
        for (const Vector3 position : mesh->positions)
            merged.positions.push_back(transform * Vector4(position, 1));

        std::vector<Vector3> normals = mesh->normals;
        if (!normals.empty()) {
            // The inverse transpose keeps normals perpendicular under uneven scaling: a scale of
            // (2, 1, 1) turns (1, 1, 0) into (0.5, 1, 0) before it is normalised.
            const glm::mat3 turn = glm::inverseTranspose(glm::mat3(transform));
            for (Vector3& normal : normals) normal = Normalized(turn * normal);
        }
        Append(merged.normals, normals, before, count, Vector3(0, 1, 0));
        Append(merged.uvs, mesh->uvs, before, count, Vector2(0, 0));
        Append(merged.colors, mesh->colors, before, count, Color());
        Append(merged.light, mesh->light, before, count, Color{0, 0, 0, 1});
        Append(merged.weights, mesh->weights, before, count, BoneWeights());

        // A negative determinant means a mirroring transform, which reverses the winding. Swapping
        // the last two corners, 0 1 2 to 0 2 1, restores it.
        const bool mirrored = glm::determinant(glm::mat3(transform)) < 0;
        for (const auto& attribute : mesh->triangles) {
            // Leftover indices that do not fill a triangle are dropped.
            for (size_t i = 0; i + 2 < attribute.size(); i += 3) {
                const uint32_t corners[] = {attribute[i], attribute[i + (mirrored ? 2 : 1)],
                                            attribute[i + (mirrored ? 1 : 2)]};
                // Indices move past the vertices merged earlier: after a mesh of 3 vertices, index
                // 0 becomes 3.
                for (const uint32_t corner : corners) triangles.push_back(uint32_t(before) + corner);
            }
        }
    }
    // Bone indices are copied unchanged, so skinned meshes must number their bones alike.
    if (!meshes.empty()) merged.bindPoses = meshes[0].mesh->bindPoses;
    return merged;
}

void ComputeNormals(MeshData& mesh) {
    mesh.normals.assign(mesh.positions.size(), Vector3(0, 0, 0));
    for (const auto& attribute : mesh.triangles) {
        for (size_t i = 0; i + 2 < attribute.size(); i += 3) {
            const Vector3 first = mesh.positions[attribute[i]];
            // The cross product is as long as twice the triangle's area, so the plain sum weights
            // larger triangles more. The clockwise corners (0, 0, 0), (0, 1, 0), (1, 0, 0) give
            // (0, 0, -1), towards the viewer.
            const Vector3 front = glm::cross(mesh.positions[attribute[i + 1]] - first,
                                             mesh.positions[attribute[i + 2]] - first);
            for (size_t corner = i; corner < i + 3; ++corner) mesh.normals[attribute[corner]] += front;
        }
    }
    for (Vector3& normal : mesh.normals) normal = Normalized(normal);
}

}  // namespace platform
