/*
 * Answers path, standing and sliding queries on a Detour navmesh that follows moving obstacles.
 * Obstacles queue in `_changed`; a world step moves them from the tiles under their old footprint
 * to those under the new one, and these tiles queue in `_dirty` to be rebuilt. Rebuilding a tile
 * invalidates the island labels, which FindPath and CanStand recompute when they next need them.
 * FindPath compares the labels of start and goal first, so that A* runs between two connected
 * points. Until Build has run, and after Clear, the queries return early.
 */
#include "platform/navigation/Pathfinder.h"

#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshObstacle.h"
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

// Doubles as the mark of a polygon that has no label yet, so real labels start at 1.
constexpr uint32_t AnyIsland = 0;
constexpr float GoalTolerance = 0.05f;  // a path that ends farther from its goal is a partial one

dtQueryFilter Without(unsigned short flags) {
    dtQueryFilter filter;
    filter.setExcludeFlags(flags);
    return filter;
}
// A polygon is refused if it carries any excluded flag. `doorless` still admits hazards, and
// `harmless` still admits doors.
const dtQueryFilter everything;
const dtQueryFilter doorless = Without(NavMesh::Flag(NavArea::Door));
const dtQueryFilter harmless = Without(NavMesh::Flag(NavArea::Hazard));
const dtQueryFilter openGround = Without(NavMesh::Flag(NavArea::Door) | NavMesh::Flag(NavArea::Hazard));

const dtQueryFilter& FilterFor(bool player) { return player ? everything : doorless; }

/// Whether a collider is baked into the navmesh.
bool IsStatic(const Collider& collider) {
    // Things that move or get carved out later must stay out of the baked layers, or their shape
    // would remain in the mesh after they have gone. An obstacle component counts even while it is
    // disabled.
    const SceneObject& object = *collider.Object();
    return !object.FindAbove<NavMeshObstacle>() && !object.FindAbove<RigidBody>() &&
           !object.FindAbove<CharacterMover>();
}

}  // namespace

/// A point on the navmesh.
struct Pathfinder::NavPoint {
    Vector3 point{0, 0, 0};
    dtPolyRef polygon = 0;
    float distance = std::numeric_limits<float>::max();  // from the query point
};

// Keeps the closest polygon seen so far. Detour may deliver the polygons in several batches, and
// Nearest runs several searches with one object, so `nearest` must survive between calls to
// process.
struct Pathfinder::NearestQuery : dtPolyQuery {
    NearestQuery(Pathfinder& owner, Vector3 where, uint32_t onIsland, bool player)
        : pathfinder(owner), point(where), island(onIsland), forPlayer(player) {}

    void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
        for (int i = 0; i < count; ++i) {
            // Reads the labels, so FindIslands must have run for this `forPlayer` unless the
            // island is AnyIsland.
            if (island != AnyIsland && pathfinder.IslandOf(polygons[i], forPlayer) != island) continue;
            Vector3 closest;
            if (dtStatusFailed(
                    pathfinder._query->closestPointOnPoly(polygons[i], &point.x, &closest.x, nullptr)))
                continue;
            const float distance = Distance(closest, point);
            if (distance < nearest.distance) nearest = {closest, polygons[i], distance};
        }
    }

    Pathfinder& pathfinder;
    Vector3 point;
    uint32_t island;
    bool forPlayer;
    NavPoint nearest;
};

Pathfinder::Pathfinder(World& world) : _query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery), _world(world) {
    // Changes are applied in full before a tile is rebuilt, so the tile sees the latest
    // footprints. Rebuilding is the expensive part and is spread over frames.
    world.AddStep(Stage::Input, [this] {
        ApplyObstacleChanges();
        RebuildNextTile();
    });
}

// Defined here because the unique_ptr needs the complete NavMesh type to delete it.
Pathfinder::~Pathfinder() = default;

void Pathfinder::Build(const NavMeshSource& source) {
    _area = source.area;
    _agent = source.agent;
    std::vector<Triangle> surface;
    const MeshData meshes = Merge(source.meshes);
    for (const std::vector<uint32_t>& triangles : meshes.triangles) {
        for (size_t i = 0; i < triangles.size(); i += 3) {
            surface.push_back({meshes.positions[triangles[i]], meshes.positions[triangles[i + 1]],
                               meshes.positions[triangles[i + 2]]});
        }
    }
    for (const Collider* collider : _world.Single<Physics>().OverlapBox(source.area, source.layers)) {
        if (IsStatic(*collider)) collider->AppendTriangles(surface);
    }

    _navMesh = std::make_unique<NavMesh>(source, surface);
    // Detour allows at most 65535 search nodes: 100 tiles get 25600, while 300 tiles would ask for
    // 76800 and are capped.
    _query->init(&_navMesh->Mesh(), std::min(_navMesh->Count() * 256, 65535));
    _tiles.assign(_navMesh->Count(), {});
    _dirty.clear();
    _changed.clear();
    // The obstacles are entered directly, so the pending list is dropped and its flags are reset
    // with it. An obstacle left flagged but not listed would ignore its later moves.
    for (NavMeshObstacle* obstacle : _world.All<NavMeshObstacle>()) {
        obstacle->_changed = false;
        obstacle->_footprint = obstacle->ComputeFootprint();
        AddToTiles(*obstacle);
    }
    for (int tile = 0; tile < _navMesh->Count(); ++tile) MarkDirty(tile);
    Flush();
}

void Pathfinder::Clear() {
    _navMesh = nullptr;
    // The old query still refers to the freed mesh, so a fresh one takes its place, to be
    // initialised by the next Build.
    _query.reset(dtAllocNavMeshQuery());
    _tiles.clear();
    _dirty.clear();
    _islands = {};
}

// Obstacles.

void Pathfinder::MarkChanged(NavMeshObstacle& obstacle) {
    obstacle._changed = true;
    _changed.push_back(&obstacle);
}

void Pathfinder::Remove(NavMeshObstacle& obstacle) {
    // Both the tiles and `_changed` hold raw pointers, so an obstacle has to leave both before it
    // may be destroyed.
    RemoveFromTiles(obstacle);
    if (obstacle._changed) std::erase(_changed, &obstacle);
    obstacle._changed = false;
}

void Pathfinder::RemoveFromTiles(NavMeshObstacle& obstacle) {
    if (!_navMesh) return;
    // Looks under the footprint that was last applied, so this must run before `_footprint` is
    // overwritten. An obstacle that was never added is found in no tile and dirties nothing.
    for (const int tile : _navMesh->TilesUnder(obstacle._footprint)) {
        if (std::erase(_tiles[tile].obstacles, &obstacle)) MarkDirty(tile);
    }
}

void Pathfinder::AddToTiles(NavMeshObstacle& obstacle) {
    if (!_navMesh) return;
    for (const int tile : _navMesh->TilesUnder(obstacle._footprint)) {
        _tiles[tile].obstacles.push_back(&obstacle);
        MarkDirty(tile);
    }
}

void Pathfinder::MarkDirty(int tile) {
    // The flag keeps a tile from being queued twice when several obstacles on it change.
    if (_tiles[tile].dirty) return;
    _tiles[tile].dirty = true;
    _dirty.push_back(tile);
}

void Pathfinder::ApplyObstacleChanges() {
    for (NavMeshObstacle* obstacle : std::exchange(_changed, {})) {
        obstacle->_changed = false;
        RemoveFromTiles(*obstacle);
        obstacle->_footprint = obstacle->ComputeFootprint();
        AddToTiles(*obstacle);
    }
}

bool Pathfinder::RebuildNextTile() {
    if (_dirty.empty()) return false;
    const int tile = _dirty.front();
    _dirty.pop_front();
    _tiles[tile].dirty = false;
    std::vector<const Footprint*> footprints;
    for (const NavMeshObstacle* obstacle : _tiles[tile].obstacles)
        footprints.push_back(&obstacle->_footprint);
    _navMesh->RebuildTile(tile, footprints);
    // A new tile has new polygons, so labels for both kinds of agent are stale.
    for (Islands& islands : _islands) islands.known = false;
    return true;
}

void Pathfinder::Flush() {
    ApplyObstacleChanges();
    while (RebuildNextTile()) {
    }
}

// Path queries.

uint32_t& Pathfinder::IslandOf(uint32_t polygon, bool forPlayer) {
    // A polygon reference encodes its tile and its index within the tile, which are the two
    // indices into `ids`. The `ids` must have been sized by FindIslands for the current mesh.
    const dtNavMesh& mesh = _navMesh->Mesh();
    return _islands[forPlayer].ids[mesh.decodePolyIdTile(polygon)][mesh.decodePolyIdPoly(polygon)];
}

/// Labels connected components by flood fill. Without them, A* to an unreachable goal would visit the whole
/// navmesh.
void Pathfinder::FindIslands(bool forPlayer) {
    _islands[forPlayer].known = true;
    const dtNavMesh& mesh = _navMesh->Mesh();
    std::vector<std::vector<uint32_t>>& ids = _islands[forPlayer].ids;
    ids.resize(mesh.getMaxTiles());
    for (int i = 0; i < mesh.getMaxTiles(); ++i) {
        const dtMeshTile* tile = mesh.getTile(i);
        // A tile slot without a header holds no polygons and gets an empty list.
        ids[i].assign(tile->header ? tile->header->polyCount : 0, AnyIsland);
    }
    uint32_t last = AnyIsland;
    std::vector<dtPolyRef> open;
    for (int i = 0; i < mesh.getMaxTiles(); ++i) {
        for (size_t polygon = 0; polygon < ids[i].size(); ++polygon) {
            if (ids[i][polygon] != AnyIsland) continue;
            ids[i][polygon] = ++last;
            open.push_back(mesh.getPolyRefBase(mesh.getTile(i)) | static_cast<dtPolyRef>(polygon));
            while (!open.empty()) {
                const dtMeshTile* tile = nullptr;
                const dtPoly* poly = nullptr;
                mesh.getTileAndPolyByRefUnsafe(open.back(), &tile, &poly);
                open.pop_back();
                // A door polygon gets a label but is not expanded, so for agents other than the
                // player it does not join the ground on its two sides. Hazards do join it, for
                // everyone.
                if (!forPlayer && poly->flags & NavMesh::Flag(NavArea::Door)) continue;
                for (unsigned link = poly->firstLink; link != DT_NULL_LINK; link = tile->links[link].next) {
                    const dtPolyRef next = tile->links[link].ref;
                    if (!next || IslandOf(next, forPlayer) != AnyIsland) continue;
                    // Labelling on push rather than on pop keeps a polygon from entering `open`
                    // twice.
                    IslandOf(next, forPlayer) = last;
                    open.push_back(next);
                }
            }
        }
    }
}

Pathfinder::NavPoint Pathfinder::Nearest(Vector3 point, uint32_t island, bool forPlayer) {
    const Box& area = _area;
    NearestQuery search(*this, area.ClosestPoint(point), island, forPlayer);
    const float whole = Length(area.Size());
    // The box grows from 1 to 4, 16 and so on until the best hit lies within `reach`. A hit
    // farther away, near a corner of the box, does not count yet: something closer may lie just
    // outside a face. For an area of 40 x 40, the last box reaches 64, which covers it from any
    // point inside.
    for (float reach = 1; search.nearest.distance > reach && reach < whole * 4; reach *= 4) {
        const Vector3 half(reach, reach, reach);
        _query->queryPolygons(&search.point.x, &half.x, &FilterFor(forPlayer), &search);
    }
    return search.nearest;
}

/// Navmesh raycast: whether an agent can walk there in a straight line.
bool Pathfinder::HasLineOfSight(const NavPoint& from, const NavPoint& to, const dtQueryFilter& filter) const {
    // Polygons are convex, so a straight line between two points of one stays inside it.
    if (from.polygon == to.polygon) return true;
    dtPolyRef passed[256];
    dtRaycastHit hit{};
    hit.path = passed;
    hit.maxPath = static_cast<int>(std::size(passed));
    _query->raycast(from.polygon, &from.point.x, &to.point.x, &filter, 0, &hit);
    // Detour sets `t` to the largest float when the ray meets no wall. The 0.999 forgives a wall
    // touched right at the end point.
    if (hit.t < 0.999f || hit.pathCount == 0) return false;
    float height = 0;  // the ray may have ended on another storey
    _query->getPolyHeight(passed[hit.pathCount - 1], &to.point.x, &height);
    return std::abs(height - to.point.y) <= _agent.stepHeight;
}

/// A* and string pulling between two points of the same island.
std::vector<Pathfinder::NavPoint> Pathfinder::StraightPath(const NavPoint& from, const NavPoint& to,
                                                           const dtQueryFilter& filter) const {
    if (HasLineOfSight(from, to, filter)) return {from, to};
    dtPolyRef polygons[2048];
    int count = 0;
    _query->initSlicedFindPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &filter,
                               DT_FINDPATH_ANY_ANGLE);
    // The sliced search is run to its end in one go; it is used because it offers the any-angle
    // option. If the goal is not reached, Detour returns the way to the closest polygon it found,
    // and the straight path then ends on that polygon.
    _query->updateSlicedFindPath(std::numeric_limits<int>::max(), nullptr);
    _query->finalizeSlicedFindPath(polygons, &count, static_cast<int>(std::size(polygons)));
    Vector3 points[512];
    dtPolyRef pointPolygons[512];
    int corners = 0;
    _query->findStraightPath(&from.point.x, &to.point.x, polygons, count, &points[0].x, nullptr,
                             pointPolygons, &corners, static_cast<int>(std::size(points)));
    std::vector<NavPoint> path;
    for (int i = 0; i < corners; ++i) path.push_back({points[i], pointPolygons[i], 0});

    // The straight path still bends at some polygon corners in open ground: remove those.
    for (size_t i = 0; i + 2 < path.size();) {
        if (HasLineOfSight(path[i], path[i + 2], filter)) {
            path.erase(path.begin() + i + 1);
            // With one corner gone, the point before may now see farther. For A, B, C, D where A
            // cannot see C but B sees D, C is removed, and stepping back tests A against D.
            if (i > 0) --i;
        } else {
            ++i;
        }
    }
    return path;
}

Vector3 Pathfinder::Slide(Vector3 source, Vector3 motion) const {
    if (!_navMesh) return motion;
    constexpr Vector3 Reach(0.5f, 1, 0.5f);
    dtPolyRef polygon = 0;
    Vector3 start;
    // The filter leaves out doors and hazards, so a source inside one finds its nearest open
    // ground at the edge, if that is within reach.
    _query->findNearestPoly(&source.x, &Reach.x, &openGround, &polygon, &start.x);
    // Off the navmesh there is no room: the way from the nearest open ground could lead through a wall.
    if (!polygon || Length(Vector2(start.x - source.x, start.z - source.z)) > 0.2f) return {0, 0, 0};
    const Vector3 goal = start + motion;
    Vector3 end = start;
    dtPolyRef visited[16];
    int count = 0;
    _query->moveAlongSurface(polygon, &start.x, &goal.x, &openGround, &end.x, visited, &count,
                             static_cast<int>(std::size(visited)));
    // Detour links the edge of a tile to four neighbours at most. Where the right one is missing, it ends at
    // some wall, which may lie farther away than the goal.
    return MoveTowards(Vector3(0), {end.x - start.x, 0, end.z - start.z}, Length(motion));
}

std::vector<Vector3> Pathfinder::FindPath(Vector3 source, Vector3 goal, bool forPlayer) {
    if (!_navMesh) return {};
    if (!_islands[forPlayer].known) FindIslands(forPlayer);
    NavPoint from = Nearest(source, AnyIsland, forPlayer);
    NavPoint to = Nearest(goal, AnyIsland, forPlayer);
    if (!from.polygon || !to.polygon) return {};
    const float aside = _agent.radius * 2;
    const uint32_t island = IslandOf(from.polygon, forPlayer), goalIsland = IslandOf(to.polygon, forPlayer);
    if (island != goalIsland) {
        // An agent between two trees may stand on a tiny island, one step from the goal's.
        const NavPoint open = Nearest(source, goalIsland, forPlayer);
        if (open.distance < aside) {
            from = open;
        } else {
            // Otherwise the goal gives way: the path leads to the point of the agent's own island
            // that lies closest to it.
            to = Nearest(goal, island, forPlayer);
        }
    }

    // The player's islands run through hazards, so a shared island does not promise a way around
    // them. If the path without hazards falls short of `to`, the search is repeated with them
    // allowed.
    std::vector<NavPoint> corners = StraightPath(from, to, forPlayer ? harmless : doorless);
    const bool isCutOff = Distance(corners.back().point, to.point) > GoalTolerance;
    if (forPlayer && isCutOff) corners = StraightPath(from, to, everything);

    std::vector<Vector3> path;
    if (from.distance > aside) path.push_back(source);  // first back onto the navmesh
    for (const NavPoint& corner : corners) path.push_back(corner.point);
    // Replaces the first corner, which is the start snapped to the navmesh. If `source` was pushed
    // separately above, this changes nothing and the snapped point stays second.
    path[0] = source;
    // Detour rounds points on polygon edges.
    if (Length(Vector2(path.back().x - goal.x, path.back().z - goal.z)) < 1e-3f) {
        path.back() = {goal.x, path.back().y, goal.z};
    }
    return path;
}

bool Pathfinder::CanStand(Vector3 point, Vector3 exit) {
    if (!_navMesh) return true;
    if (!_islands[true].known) FindIslands(true);
    const NavPoint way = Nearest(exit, AnyIsland, true);
    if (!way.polygon) return false;
    NearestQuery search(*this, point, IslandOf(way.polygon, true), true);
    // A narrow column: the mesh must lie under the point itself, to within 5 cm sideways, but may
    // differ in height by half an agent.
    const Vector3 reach(GoalTolerance, _agent.height / 2, GoalTolerance);
    _query->queryPolygons(&point.x, &reach.x, &openGround, &search);
    const Vector3 gap = search.nearest.point - point;
    return search.nearest.polygon && Length(Vector2(gap.x, gap.z)) < GoalTolerance;
}

}  // namespace platform
