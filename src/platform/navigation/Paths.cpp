/*
 * Keeps a tiled Detour mesh in step with obstacles and answers way queries on it. Building gathers
 * fixed surfaces once; obstacles are linked to the tiles under their footprints, and a change
 * queues those tiles to be made again, one in each input step. A query snaps both ends to
 * polygons, compares island numbers to settle on two ends that hang together, then searches and
 * straightens the corners. Making a tile outdates the island numbers, so the next query counts
 * them afresh before it reads them.
 */
#include "platform/navigation/Paths.h"

#include "platform/navigation/GroundTiles.h"
#include "platform/navigation/PathObstacle.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/Physics.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

namespace platform {
namespace {

constexpr uint32_t AnyIsland = 0;
const dtQueryFilter everything;

/// What stands on the ground for good.
bool IsFixed(const Collider& collider) {
    // The surface is gathered only in Build, so whatever may move has to stay out of it. Obstacles
    // come in through their footprints instead.
    const SceneObject& object = *collider.Object();
    return !object.FindAbove<PathObstacle>() && !object.FindAbove<RigidBody>() &&
           !object.FindAbove<CharacterMover>();
}

}  // namespace

/// A point of the ground.
struct Paths::Place {
    Vector3 point{0, 0, 0};
    dtPolyRef polygon = 0;
    float distance = std::numeric_limits<float>::max();  // from the point that was asked for
};

// Detour hands over polygons in batches. The nearest place is kept across batches and across
// repeated queries with a larger box, so one Search serves the whole of Nearest.
struct Paths::Search : dtPolyQuery {
    Search(Paths& owner, Vector3 where, uint32_t onIsland) : paths(owner), point(where), island(onIsland) {}

    void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
        for (int i = 0; i < count; ++i) {
            if (island != AnyIsland && paths.IslandOf(polygons[i]) != island) continue;
            Vector3 closest;
            if (dtStatusFailed(paths._query->closestPointOnPoly(polygons[i], &point.x, &closest.x, nullptr)))
                continue;
            const float distance = Distance(closest, point);
            if (distance < nearest.distance) nearest = {closest, polygons[i], distance};
        }
    }

    Paths& paths;
    Vector3 point;
    uint32_t island;
    Place nearest;
};

Paths::Paths(World& world) : _query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery), _world(world) {
    // Changes go first, so that a tile made in this step already has the new footprints. One tile
    // a step spreads the cost of a large change over several steps.
    world.AddStep(Stage::Input, [this] {
        TakeChanges();
        MakeNextTile();
    });
}

Paths::~Paths() = default;

void Paths::Build(const GroundPlan& plan) {
    _area = plan.area;
    _walker = plan.walker;
    std::vector<Triangle> surface;
    const MeshData meshes = Merge(plan.meshes);
    for (const std::vector<uint32_t>& triangles : meshes.triangles) {
        for (size_t i = 0; i < triangles.size(); i += 3) {
            surface.push_back({meshes.positions[triangles[i]], meshes.positions[triangles[i + 1]],
                               meshes.positions[triangles[i + 2]]});
        }
    }
    for (const Collider* collider : _world.Single<Physics>().Near(plan.area, plan.layers)) {
        if (IsFixed(*collider)) collider->AddSurface(surface);
    }

    _ground = std::make_unique<GroundTiles>(plan, surface);
    // The search gets 256 nodes a tile, up to the limit of Detour's 16-bit node indexes: 100 tiles
    // give 25600, while 256 tiles would give 65536 and are held at 65535.
    _query->init(&_ground->Mesh(), std::min(_ground->Count() * 256, 65535));
    _tiles.assign(_ground->Count(), {});
    _stale.clear();
    _changed.clear();
    for (PathObstacle* obstacle : _world.All<PathObstacle>()) {
        // The footprint is read right here, so a change that was still waiting is covered and its
        // flag must go along with the cleared list.
        obstacle->_changed = false;
        obstacle->_footprint = obstacle->FootprintNow();
        Lay(*obstacle);
    }
    // Tiles without an obstacle need their first making too. Those that Lay has queued already are
    // skipped by their flag.
    for (int tile = 0; tile < _ground->Count(); ++tile) MakeStale(tile);
    Settle();
}

// Obstacles.

void Paths::NoteChanged(PathObstacle& obstacle) {
    // The old footprint stays until TakeChanges, because Lift needs it to find the tiles the
    // obstacle is leaving.
    obstacle._changed = true;
    _changed.push_back(&obstacle);
}

void Paths::Remove(PathObstacle& obstacle) {
    Lift(obstacle);
    // A pointer left in the list would be followed by the next TakeChanges, after the obstacle may
    // be gone.
    if (obstacle._changed) std::erase(_changed, &obstacle);
    obstacle._changed = false;
}

void Paths::Lift(PathObstacle& obstacle) {
    if (!_ground) return;
    // This works only while the footprint is the one that was laid. An obstacle that was never
    // laid is found in no tile and makes none stale.
    for (const int tile : _ground->TilesUnder(obstacle._footprint)) {
        if (std::erase(_tiles[tile].obstacles, &obstacle)) MakeStale(tile);
    }
}

void Paths::Lay(PathObstacle& obstacle) {
    if (!_ground) return;
    for (const int tile : _ground->TilesUnder(obstacle._footprint)) {
        _tiles[tile].obstacles.push_back(&obstacle);
        MakeStale(tile);
    }
}

void Paths::MakeStale(int tile) {
    // The flag is set exactly while the tile waits in the queue, so a tile under five changed
    // obstacles is still made once.
    if (_tiles[tile].stale) return;
    _tiles[tile].stale = true;
    _stale.push_back(tile);
}

void Paths::TakeChanges() {
    for (PathObstacle* obstacle : std::exchange(_changed, {})) {
        obstacle->_changed = false;
        // The order matters: lift with the old footprint, then replace it, then lay. Both the
        // ground left behind and the ground newly covered become stale.
        Lift(*obstacle);
        obstacle->_footprint = obstacle->FootprintNow();
        Lay(*obstacle);
    }
}

bool Paths::MakeNextTile() {
    if (_stale.empty()) return false;
    const int tile = _stale.front();
    _stale.pop_front();
    _tiles[tile].stale = false;
    std::vector<const Footprint*> footprints;
    for (const PathObstacle* obstacle : _tiles[tile].obstacles) footprints.push_back(&obstacle->_footprint);
    _ground->Make(tile, footprints);
    // New polygons may join or part islands, and their count in the tile may differ from the
    // stored lists.
    _islandsKnown = false;
    return true;
}

void Paths::Settle() {
    TakeChanges();
    while (MakeNextTile()) {
    }
}

// Ways.

uint32_t& Paths::IslandOf(uint32_t polygon) {
    const dtNavMesh& mesh = _ground->Mesh();
    return _islands[mesh.decodePolyIdTile(polygon)][mesh.decodePolyIdPoly(polygon)];
}

/// A search for a way that does not exist would look at all the ground before it gives up. Knowing what hangs
/// together saves it.
void Paths::FindIslands() {
    _islandsKnown = true;
    const dtNavMesh& mesh = _ground->Mesh();
    _islands.resize(mesh.getMaxTiles());
    for (int i = 0; i < mesh.getMaxTiles(); ++i) {
        const dtMeshTile* tile = mesh.getTile(i);
        // A slot without a header holds no tile and gets an empty list. All numbers are reset,
        // since zero marks a polygon not yet visited below.
        _islands[i].assign(tile->header ? tile->header->polyCount : 0, AnyIsland);
    }
    uint32_t last = AnyIsland;
    std::vector<dtPolyRef> open;
    for (int i = 0; i < mesh.getMaxTiles(); ++i) {
        for (size_t polygon = 0; polygon < _islands[i].size(); ++polygon) {
            if (_islands[i][polygon] != AnyIsland) continue;
            // Numbers start at 1. Each polygon without one starts a flood fill over the links, and
            // every polygon reached shares its number. Numbering before pushing keeps a polygon
            // from entering the open list twice.
            _islands[i][polygon] = ++last;
            open.push_back(mesh.getPolyRefBase(mesh.getTile(i)) | static_cast<dtPolyRef>(polygon));
            while (!open.empty()) {
                const dtMeshTile* tile = nullptr;
                const dtPoly* poly = nullptr;
                mesh.getTileAndPolyByRefUnsafe(open.back(), &tile, &poly);
                open.pop_back();
                for (unsigned link = poly->firstLink; link != DT_NULL_LINK; link = tile->links[link].next) {
                    const dtPolyRef next = tile->links[link].ref;
                    if (!next || IslandOf(next) != AnyIsland) continue;
                    IslandOf(next) = last;
                    open.push_back(next);
                }
            }
        }
    }
}

// Distances count from the point after it is clamped into the area. If nothing is found, the place
// keeps polygon 0.
Paths::Place Paths::Nearest(Vector3 point, uint32_t island) {
    const Box& area = _area;
    Search search(*this, area.ClosestPoint(point), island);
    const float whole = Length(area.Size());
    // The box grows by 1, 4, 16 and so on. A find at distance 1.3 in the corner of the first box
    // does not end the search, since something at 1.1 may lie just outside; the box of 4 settles
    // it. With an area 10 long, 16 is the last size tried.
    for (float reach = 1; search.nearest.distance > reach && reach < whole * 4; reach *= 4) {
        const Vector3 half(reach, reach, reach);
        _query->queryPolygons(&search.point.x, &half.x, &everything, &search);
    }
    return search.nearest;
}

/// Whether a walker gets there in a straight line.
bool Paths::IsClear(const Place& from, const Place& to) const {
    // Detour's polygons are convex, so a line within one cannot leave it.
    if (from.polygon == to.polygon) return true;
    dtPolyRef passed[256];
    dtRaycastHit hit{};
    hit.path = passed;
    hit.maxPath = static_cast<int>(std::size(passed));
    _query->raycast(from.polygon, &from.point.x, &to.point.x, &everything, 0, &hit);
    // Detour sets t to a huge value when no wall is met. A wall in the last thousandth of the line
    // still counts as arrival.
    if (hit.t < 0.999f || hit.pathCount == 0) return false;
    float height = 0;  // the line may have ended below a bridge or on it
    _query->getPolyHeight(passed[hit.pathCount - 1], &to.point.x, &height);
    return std::abs(height - to.point.y) <= _walker.step;
}

/// The corners of the way between two places that hang together.
std::vector<Paths::Place> Paths::Corners(const Place& from, const Place& to) const {
    if (IsClear(from, to)) return {from, to};
    dtPolyRef polygons[2048];
    int count = 0;
    // Detour offers any-angle search only in its sliced form, so the three calls run back to back
    // and the update gets no real limit on its iterations.
    _query->initSlicedFindPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &everything,
                               DT_FINDPATH_ANY_ANGLE);
    _query->updateSlicedFindPath(std::numeric_limits<int>::max(), nullptr);
    _query->finalizeSlicedFindPath(polygons, &count, static_cast<int>(std::size(polygons)));
    Vector3 points[512];
    dtPolyRef pointPolygons[512];
    int corners = 0;
    _query->findStraightPath(&from.point.x, &to.point.x, polygons, count, &points[0].x, nullptr,
                             pointPolygons, &corners, static_cast<int>(std::size(points)));
    std::vector<Place> way;
    for (int i = 0; i < corners; ++i) way.push_back({points[i], pointPolygons[i], 0});

    // It still bends where polygons meet, also in the open.
    for (size_t i = 0; i + 2 < way.size();) {
        // Dropping a corner gives the one before it a new neighbour to look at, so the loop steps
        // back. In A B C D, once C is dropped, A is tested against D.
        if (IsClear(way[i], way[i + 2])) {
            way.erase(way.begin() + i + 1);
            if (i > 0) --i;
        } else {
            ++i;
        }
    }
    return way;
}

std::vector<Vector3> Paths::Find(Vector3 source, Vector3 goal) {
    if (!_ground) return {};
    // Counting waits for a query, so many tiles made in between cost a single count.
    if (!_islandsKnown) FindIslands();
    Place from = Nearest(source, AnyIsland);
    Place to = Nearest(goal, AnyIsland);
    if (!from.polygon || !to.polygon) return {};
    const float aside = _walker.radius * 2;
    if (IslandOf(from.polygon) != IslandOf(to.polygon)) {
        // Between two trees a walker may stand on a scrap of ground with no way out, one step from the open.
        const Place open = Nearest(source, IslandOf(to.polygon));
        // With a radius of 0.3 the limit is 0.6: open ground 0.5 away becomes the start, while at
        // 2 the start stays and the goal moves to the nearest point of the start's island.
        if (open.distance < aside) {
            from = open;
        } else {
            to = Nearest(goal, IslandOf(from.polygon));
        }
    }

    std::vector<Vector3> way;
    // Far from the ground, the source becomes a corner of its own and the snapped start follows
    // it. Otherwise the source takes the place of the snapped start below.
    if (from.distance > aside) way.push_back(source);  // first back to the ground
    for (const Place& corner : Corners(from, to)) way.push_back(corner.point);
    way[0] = source;
    // On an edge between polygons the library rounds.
    if (Length(Vector2(way.back().x - goal.x, way.back().z - goal.z)) < 1e-3f) {
        // Only x and z are taken from the goal; the height remains that of the ground.
        way.back() = {goal.x, way.back().y, goal.z};
    }
    return way;
}

}  // namespace platform
