#pragma once

#include "platform/navigation/NavMeshSource.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

class dtNavMeshQuery;
class dtQueryFilter;

namespace platform {

class NavMesh;
class NavMeshObstacle;
class World;

/// Pathfinding on the navmesh of one world: `world.Single<Pathfinder>()`. Obstacles may change at any time;
/// one dirty tile is rebuilt per frame.
class Pathfinder {
 public:
    explicit Pathfinder(World& world);
    ~Pathfinder();

    /// Bakes the navmesh, with all current obstacles.
    void Build(const NavMeshSource& source);
    /// Frees the navmesh.
    void Clear();
    /// Rebuilds all dirty tiles now, for example after loading a location.
    void Flush();

    /// The corners of the shortest path, `source` first. For an unreachable goal, the partial path to the
    /// nearest reachable point. Empty without a navmesh. With `avoidHazards` it crosses a hazard only when
    /// there is no other way.
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool avoidHazards = false);
    /// Grows with every tile rebuild: while it stays the same, so do the paths.
    int Revision() const { return _revision; }

 private:
    friend class NavMeshObstacle;

    struct NavPoint;
    struct NearestQuery;
    struct Tile {
        std::vector<NavMeshObstacle*> obstacles;
        bool dirty = false;
    };

    void MarkChanged(NavMeshObstacle& obstacle);
    void Remove(NavMeshObstacle& obstacle);
    void RemoveFromTiles(NavMeshObstacle& obstacle);
    void AddToTiles(NavMeshObstacle& obstacle);
    void MarkDirty(int tile);
    void ApplyObstacleChanges();
    bool RebuildNextTile();

    void FindIslands();
    uint32_t& IslandOf(uint32_t polygon);
    NavPoint Nearest(Vector3 point, uint32_t island);
    bool HasLineOfSight(const NavPoint& from, const NavPoint& to, const dtQueryFilter& filter) const;
    std::vector<NavPoint> StraightPath(const NavPoint& from, const NavPoint& to,
                                       const dtQueryFilter& filter) const;

    std::unique_ptr<NavMesh> _navMesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
    std::vector<Tile> _tiles;
    std::vector<NavMeshObstacle*> _changed;
    std::deque<int> _dirty;
    int _revision = 0;

    // Connected-component id of each polygon of each Detour tile.
    std::vector<std::vector<uint32_t>> _islands;
    bool _islandsKnown = false;

    World& _world;
    Box _area;
    NavAgent _agent;
};

}  // namespace platform
