#pragma once

#include "platform/navigation/NavMeshSource.h"

#include <array>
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
    /// nearest reachable point. Empty without a navmesh. `forPlayer`, it leads through doors, and crosses a
    /// hazard only when there is no other way.
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal, bool forPlayer = false);
    /// Whether the player can stand there, off doorways and hazards, and walk on to `exit`.
    bool CanStand(Vector3 point, Vector3 exit);

    /// How far an agent at `source` gets with a motion of a step or two, sliding along whatever blocks it. It
    /// enters neither doors nor hazards. All of it without a navmesh.
    Vector3 Slide(Vector3 source, Vector3 motion) const;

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

    void FindIslands(bool forPlayer);
    uint32_t& IslandOf(uint32_t polygon, bool forPlayer);
    NavPoint Nearest(Vector3 point, uint32_t island, bool forPlayer);
    bool HasLineOfSight(const NavPoint& from, const NavPoint& to, const dtQueryFilter& filter) const;
    std::vector<NavPoint> StraightPath(const NavPoint& from, const NavPoint& to,
                                       const dtQueryFilter& filter) const;

    std::unique_ptr<NavMesh> _navMesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
    std::vector<Tile> _tiles;
    std::vector<NavMeshObstacle*> _changed;
    std::deque<int> _dirty;

    struct Islands {
        std::vector<std::vector<uint32_t>> ids;  // connected component of each polygon of each Detour tile
        bool known = false;
    };
    std::array<Islands, 2> _islands;  // without doors, and through them for the player

    World& _world;
    Box _area;
    NavAgent _agent;
};

}  // namespace platform
