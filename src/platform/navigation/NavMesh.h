#pragma once

#include "platform/navigation/Footprint.h"
#include "platform/navigation/NavMeshSource.h"
#include "platform/physics/colliders/ConvexShape.h"

#include <memory>
#include <vector>

class dtNavMesh;

namespace platform {

/// Tiled Recast/Detour navmesh. Static geometry is voxelised once into cached layers; a tile is rebuilt from
/// them when an obstacle on it changes. Owned by Pathfinder.
class NavMesh {
 public:
    NavMesh(const NavMeshSource& source, const std::vector<Triangle>& surface);
    ~NavMesh();

    int Count() const { return _countX * _countZ; }
    /// Indices of the tiles that an obstacle affects.
    std::vector<int> TilesUnder(const Footprint& obstacle) const;
    /// Of a polygon in that area.
    static constexpr unsigned short Flag(NavArea area) {
        return static_cast<unsigned short>(1u << static_cast<unsigned>(area));
    }

    /// Rebuilds a tile with these obstacles carved out, and doors and hazards marked.
    void RebuildTile(int tile, const std::vector<const Footprint*>& obstacles);

    const dtNavMesh& Mesh() const { return *_mesh; }

 private:
    struct Layers;

    std::vector<int> TilesAround(const Box& box, float reach) const;
    Layers Voxelize(int x, int z, const std::vector<Triangle>& surface) const;
    void RebuildLayer(int x, int z, int layer, const std::vector<const Footprint*>& obstacles);

    NavAgent _agent;
    Box _area;
    int _countX = 0;
    int _countZ = 0;
    std::vector<Layers> _tiles;
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> _mesh;
};

}  // namespace platform
