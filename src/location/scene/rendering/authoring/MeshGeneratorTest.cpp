/*
 * Checks integer vector lengths, the Halton sequence, and that generated grass lands in the right
 * cluster and disappears when the noise is 0.
 */
#include "location/scene/rendering/authoring/MeshGenerator.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/scene/World.h"

namespace game {
namespace {

TEST(Vector2IntTest, LengthsAreTruncated) {
    EXPECT_EQ((Vector2Int{3, 4}.magnitude()), 5);
    // The exact result is 0.6, 0.8, and both parts are cut to 0.
    EXPECT_EQ((Vector2Int{3, 4}.normalized()), Vector2Int::zero);
    EXPECT_EQ((Vector2Int{7, 0}.normalized()), Vector2Int::right);
    EXPECT_EQ(Vector2Int::zero.normalized(), Vector2Int::zero);
    EXPECT_EQ((Vector2Int{1, -2}.ToString()), "(1, -2)");
}

TEST(MeshGeneratorTest, HaltonSequenceMirrorsTheDigits) {
    // In base 2, 20 is 10100; mirrored, that is 1/8 + 1/32.
    EXPECT_FLOAT_EQ(MeshGenerator::HaltonSequence(20, 2), 0.15625f);
    EXPECT_FLOAT_EQ(MeshGenerator::HaltonSequence(20, 3), 0.7407407f);
}

TEST(MeshGeneratorTest, GrassGrowsOverTheColliderInItsClusters) {
    World world;
    auto* ground = world.Make("Ground")->Add<BoxCollider>();
    // Covers 0.5 to 14.5 on both axes, which lies wholly in the last of the four 15 x 15 cells,
    // index 3.
    ground->SetBox({7.5f, 0, 7.5f}, {14, 1, 14});
    GrassData grass;
    grass.GrassGrowthNoise.RemapCurve = {{0, 1}};
    const auto generate = [&] {
        return MeshGenerator::GenerateGrassMesh({30, 30}, {}, 50, grass, *ground, true,
                                                std::vector<Vector3>(4), 15);
    };
    const std::vector<ClusterData> clusters = generate();
    ASSERT_EQ(clusters[3].vertices.size(), 50u);
    EXPECT_GE(clusters[3].vertices.front().z, clusters[3].vertices.back().z);
    MeshData mesh = clusters[3].MeshData->CreateMesh()->Data();
    EXPECT_EQ(mesh.positions.size(), 200u);
    // Computes the normals from the triangles, so the check below tests the winding and not the
    // normals that AddData stored.
    ComputeNormals(mesh);
    EXPECT_FLOAT_EQ(mesh.normals[0].y, 1);

    // A noise value of 0 gives no chance of acceptance, so this run ends at the attempt limit.
    grass.GrassGrowthNoise.RemapCurve = {{0, 0}};
    EXPECT_TRUE(generate()[3].vertices.empty());
}

}  // namespace

}  // namespace game
