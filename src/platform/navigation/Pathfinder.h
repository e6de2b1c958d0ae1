#pragma once

#include "platform/navigation/NavMeshSource.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

class dtNavMeshQuery;

namespace platform {

class NavMesh;
class NavMeshObstacle;
class World;

/// Finds ways over the walkable ground of one world: `world.Single<Paths>()`. Obstacles may come and go at
/// any time; the ground around them follows within a few frames, one tile in each.
class Pathfinder {
 public:
    explicit Pathfinder(World& world);
    ~Pathfinder();

    /// Makes the ground anew, with all obstacles that are there.
    void Build(const NavMeshSource& source);
    /// Takes over all changes at once: when a place is loaded, before anybody walks.
    void Flush();

    /// The corners of the shortest way: `source`, then points of the ground. A goal that cannot be reached
    /// gives the way to the nearest point that can. Empty while there is no ground.
    std::vector<Vector3> FindPath(Vector3 source, Vector3 goal);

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
    bool HasLineOfSight(const NavPoint& from, const NavPoint& to) const;
    std::vector<NavPoint> StraightPath(const NavPoint& from, const NavPoint& to) const;

    std::unique_ptr<NavMesh> _navMesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
    std::vector<Tile> _tiles;
    std::vector<NavMeshObstacle*> _changed;
    std::deque<int> _dirty;

    // Parts of the ground without a way between them, by number, for each polygon of each of the library's
    // tiles.
    std::vector<std::vector<uint32_t>> _islands;
    bool _islandsKnown = false;

    World& _world;
    Box _area;
    NavAgent _agent;
};

}  // namespace platform
