#pragma once

#include "platform/navigation/GroundPlan.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

class dtNavMeshQuery;

namespace platform {

class GroundTiles;
class PathObstacle;
class World;

/// Finds ways over the walkable ground of one world: `world.Single<Paths>()`. Obstacles may come and go at
/// any time; the ground around them follows within a few frames, one tile in each.
class Paths {
 public:
    explicit Paths(World& world);
    ~Paths();

    /// Makes the ground anew, with all obstacles that are there.
    void Build(const GroundPlan& plan);
    /// Takes over all changes at once: when a place is loaded, before anybody walks.
    void Settle();

    /// The corners of the shortest way: `source`, then points of the ground. A goal that cannot be reached
    /// gives the way to the nearest point that can. Empty while there is no ground.
    std::vector<Vector3> Find(Vector3 source, Vector3 goal);

 private:
    friend class PathObstacle;

    struct Place;
    struct Search;
    struct Tile {
        std::vector<PathObstacle*> obstacles;
        bool stale = false;
    };

    void NoteChanged(PathObstacle& obstacle);
    void Remove(PathObstacle& obstacle);
    void Lift(PathObstacle& obstacle);
    void Lay(PathObstacle& obstacle);
    void MakeStale(int tile);
    void TakeChanges();
    bool MakeNextTile();

    void FindIslands();
    uint32_t& IslandOf(uint32_t polygon);
    Place Nearest(Vector3 point, uint32_t island);
    bool IsClear(const Place& from, const Place& to) const;
    std::vector<Place> Corners(const Place& from, const Place& to) const;

    std::unique_ptr<GroundTiles> _ground;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
    std::vector<Tile> _tiles;
    std::vector<PathObstacle*> _changed;
    std::deque<int> _stale;

    // Parts of the ground without a way between them, by number, for each polygon of each of the library's
    // tiles.
    std::vector<std::vector<uint32_t>> _islands;
    bool _islandsKnown = false;

    World& _world;
    Box _area;
    Walker _walker;
};

}  // namespace platform
