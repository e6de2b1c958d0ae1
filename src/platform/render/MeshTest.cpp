/*
 * Checks attribute replacement, merging and normal computation on small hand-made meshes. None of
 * the tests calls Vertices, so they run without a GL context.
 */
#include "platform/base/Math.h"
#include "platform/render/Mesh.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace platform {
namespace {

using testing::ElementsAre;

MeshData Triangle(uint8_t bone) {
    MeshData data;
    data.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
    data.weights.assign(3, BoneWeights{{bone, 0}, {255, 0}});
    // The matrices depend on `bone`, so the merge test can tell whose bind poses were kept.
    data.bindPoses.assign(size_t(bone) + 1, Matrix(float(bone)));
    data.triangles = {{0, 1, 2}};
    return data;
}

TEST(MeshTest, SetPositionsKeepsOtherAttributes) {
    MeshData data = Triangle(0);
    data.colors.assign(3, Color{2, 0, 0, 1});
    Mesh mesh(data);
    const int before = mesh.Id();
    mesh.SetPositions({{0, -5, 0}, {0, -4, 0}, {1, -5, 0}});
    EXPECT_EQ(mesh.Bounds().min, Vector3(0, -5, 0));
    EXPECT_EQ(mesh.Data().colors[1].r, 2);
    EXPECT_NE(mesh.Id(), before);  // so that colliders and renderers refresh
    // One position for three vertices must be refused.
    EXPECT_THROW(mesh.SetPositions({{0, 0, 0}}), std::invalid_argument);
}

TEST(MeshTest, MergeKeepsSkinWeights) {
    const MeshData head = Triangle(3), boots = Triangle(7);
    const MeshData body = Merge({{&head}, {&boots}});
    ASSERT_EQ(body.weights.size(), 6u);
    EXPECT_EQ(body.weights[2].bones[0], 3);
    // Vertex 3 is the first of the second mesh.
    EXPECT_EQ(body.weights[3].bones[0], 7);
    EXPECT_THAT(body.triangles, ElementsAre(ElementsAre(0, 1, 2, 3, 4, 5)));
    EXPECT_EQ(body.bindPoses, head.bindPoses);
}

TEST(MeshTest, ComputedNormalsAreAreaWeighted) {
    MeshData roof;  // its ridge runs along z; one side is broad, the other one narrow
    roof.positions = {{-3, 0, 0}, {0, 3, 0}, {0, 3, 1}, {1, 2, 0}};
    roof.triangles = {{0, 2, 1}, {1, 2, 3}};
    ComputeNormals(roof);
    EXPECT_LT(Distance(roof.normals[0], Normalized(Vector3(-1, 1, 0))), 1e-5f);
    EXPECT_LT(Distance(roof.normals[3], Normalized(Vector3(1, 1, 0))), 1e-5f);
    // The broad side adds (-3, 3, 0) and the narrow one (1, 1, 0), which makes (-2, 4, 0). Normals
    // of equal weight would sum to (0, 1.41, 0) and point straight up.
    EXPECT_LT(Distance(roof.normals[1], Normalized(Vector3(-2, 4, 0))), 1e-5f);
}

}  // namespace
}  // namespace platform
