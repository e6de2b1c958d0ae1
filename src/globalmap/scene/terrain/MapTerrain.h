#pragma once

#include "design/Namespace.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"
#include "platform/scene/Component.h"

#include <vector>

namespace game {

/// The scenery of the global map, generated from the features that its template lists: a jittered heightfield
/// with vertex colours, and props scattered over it. Both are merged into square chunks for frustum culling.
///
/// It is only a picture. Travel, taps and drags use the flat collider at height 0, so the ground is levelled
/// to 0 around every map location and should stay low between them.
class MapTerrain final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnEnable() override;
    /// Call once. `sites` are the map locations, which are levelled and kept free of props.
    void Build(std::vector<Vector2> sites);

 private:
    /// An ellipse with a noisy outline. It may raise or lower the ground, paint it and scatter props.
    struct Region {
        void Read(Fields& fields);
        /// 1 at the centre, falling to 0 at the outline.
        float Weight(Vector2 point) const;

        Vector2 center{0, 0}, radius{1, 1};
        float height = 0;
        Color color{0, 0, 0, 0};
        std::vector<MeshPtr> props;
        float density = 0;  // props per square unit
    };
    struct River {
        void Read(Fields& fields);
        float DistanceTo(Vector2 point) const;

        std::vector<Vector2> points;
        float width = 1;
    };
    using Chunks = std::vector<std::vector<MeshInstance>>;

    float DistanceToSite(Vector2 point) const;
    float HeightAt(Vector2 point) const;
    Color ColorAt(Vector2 point, float height) const;
    Vector3 GridVertex(int x, int z) const;
    MeshData BuildGround(int chunkX, int chunkZ) const;
    Chunks ScatterProps() const;
    void AddRenderer(const char* name, MeshData mesh, const MaterialPtr& material, int sortingOrder);

    Vector2 _origin{0, 0};  // the south-west corner
    int _chunksPerSide = 1;
    float _waterLevel = 0;
    Color _grass, _dryGrass, _rock, _shore;
    Color _ambient;
    MaterialPtr _groundMaterial, _propMaterial;
    std::vector<Region> _regions;
    std::vector<River> _rivers;
    std::vector<Vector2> _sites;
};

}  // namespace game
