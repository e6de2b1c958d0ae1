/*
 * Keeps a Detour navmesh in square tiles that can be rebuilt one at a time as obstacles change.
 * The constructor sorts the triangles by tile, and `Voxelize` turns each share into cached layers
 * of walkable cells. That slow part runs once and leaves the mesh itself empty; a tile enters it
 * through `RebuildTile`. `RebuildLayer` stamps the obstacles into a copy of a cached layer, makes
 * polygons of it and swaps them in.
 */
#include "platform/navigation/NavMesh.h"

#include "platform/base/Log.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourTileCacheBuilder.h>
#include <Recast.h>
#include <glm/geometric.hpp>

namespace platform {
namespace {

// Tuned together: an agent gets within half a unit of a chest and never cuts its corners.
constexpr float CellSize = 0.2f;
constexpr float EdgeError = 0.8f;  // contour simplification error, in cells
constexpr float CellHeight = 0.1f;
constexpr int TileCells = 32;  // Detour's tile cache stores sizes in bytes
constexpr float TileSize = TileCells * CellSize;

// Rounds up, but forgives a small float error: 10.5 gives 11, while 10.0001 stays 10.
int Cells(float length, float size) { return static_cast<int>(std::ceil(length / size - 1e-3f)); }

/// The cells of size `size` that an interval overlaps, clamped to 0..count.
struct IndexRange {
    int from;
    int to;
    // `from` is included and `to` is not. With cells of 0.2, the interval 0.5 to 0.9 gives 2 and
    // 5, so cells 2, 3 and 4. An interval outside the grid gives an empty range. Clamping comes
    // before the cast, since a float too large for an `int` must not be converted.
    IndexRange(float low, float high, float size, int count)
        : from(static_cast<int>(std::clamp<float>(low / size, 0, static_cast<float>(count)))),
          to(static_cast<int>(std::clamp<float>(high / size + 1, 0, static_cast<float>(count)))) {}
};

/// The agent radius in cells. Rounded down, since a wall already fills every cell it touches and doors are
/// narrow.
int ErosionCells(const NavAgent& agent) { return std::max(static_cast<int>(agent.radius / CellSize), 1); }

/// Padding cells around a tile, so that it matches its neighbours.
int Border(const NavAgent& agent) { return ErosionCells(agent) + 3; }

// Lets a `unique_ptr` release an object through a library's own free function.
template <auto Free>
struct Deleter {
    template <class T>
    void operator()(T* object) const {
        Free(object);
    }
};

/// Layers are small and rebuilt often, so they stay uncompressed.
struct NoCompression : dtTileCacheCompressor {
    // Detour sizes the target buffer by this, so `compress` can copy `size` bytes without checking
    // the capacity it is given.
    int maxCompressedSize(int size) override { return size; }
    dtStatus compress(const unsigned char* from, int size, unsigned char* to, int, int* written) override {
        std::memcpy(to, from, size);
        *written = size;
        return DT_SUCCESS;
    }
    dtStatus decompress(const unsigned char* from, int size, unsigned char* to, int, int* written) override {
        return compress(from, size, to, 0, written);
    }
};

/// Owns Detour's temporary data while one layer is rebuilt.
struct LayerScratch {
    // Everything below is allocated from this and has to be freed through it, so it must outlive
    // them. The destructor's body runs before any member goes.
    dtTileCacheAlloc memory;
    NoCompression compression;
    // Null until the layer is decompressed, hence the check in the destructor.
    dtTileCacheLayer* layer = nullptr;
    dtTileCacheContourSet* contours = dtAllocTileCacheContourSet(&memory);
    dtTileCachePolyMesh* polygons = dtAllocTileCachePolyMesh(&memory);
    ~LayerScratch() {
        if (layer) dtFreeTileCacheLayer(&memory, layer);
        dtFreeTileCacheContourSet(&memory, contours);
        dtFreeTileCachePolyMesh(&memory, polygons);
    }
};

// Areas sort between Detour's null area, which blocks, and its walkable one: the lower wins a cell.
static_assert(static_cast<int>(NavArea::Blocked) == DT_TILECACHE_NULL_AREA);

/// Marks the cells under an obstacle, inflated by the agent radius, with its area.
void Carve(dtTileCacheLayer& layer, const Footprint& obstacle, const NavAgent& agent) {
    const dtTileCacheLayerHeader& header = *layer.header;
    // A cell counts as covered if its middle is nearer than this. The agent's radius is added here
    // because the erosion in `Voxelize` knows nothing of obstacles.
    const float reach = agent.radius + CellSize / 4;
    const Box bounds = obstacle.Bounds();
    const Vector3 low = bounds.min - Vector3(header.bmin[0], header.bmin[1], header.bmin[2]) - reach;
    const Vector3 high = low + bounds.Size() + 2 * reach;
    // The ranges only narrow the search; the distance to each cell's middle decides.
    const IndexRange columns(low.x, high.x, CellSize, header.width);
    const IndexRange rows(low.z, high.z, CellSize, header.height);
    for (int z = rows.from; z < rows.to; ++z) {
        for (int x = columns.from; x < columns.to; ++x) {
            const int cell = z * header.width + x;
            const float ground = header.bmin[1] + layer.heights[cell] * CellHeight;
            // Skips ground above the obstacle, and ground where it hangs over the agent's head:
            // with a height of 2, an obstacle that starts 2.5 above the ground is no hindrance.
            if (ground > bounds.max.y || ground + agent.height < bounds.min.y) continue;
            const Vector2 middle(header.bmin[0] + (x + 0.5f) * CellSize,
                                 header.bmin[2] + (z + 0.5f) * CellSize);
            if (obstacle.DistanceTo(middle) >= reach) continue;
            // Taking the minimum makes the result independent of the order of obstacles, and a
            // cell that was never walkable stays blocked.
            layer.areas[cell] = std::min(layer.areas[cell], static_cast<unsigned char>(obstacle.area));
        }
    }
}

}  // namespace

/// The cached heightfield layers of a tile, without obstacles; one per storey.
struct NavMesh::Layers {
    using Bytes = std::unique_ptr<unsigned char, Deleter<dtFree>>;
    struct Layer {
        Bytes bytes;
        int size = 0;
    };
    std::vector<Layer> layers;
};

NavMesh::NavMesh(const NavMeshSource& source, const std::vector<Triangle>& surface)
    : _agent(source.agent),
      _area{source.area.min - Vector3(0, 1, 0), source.area.max + Vector3(0, source.agent.height, 0)},
      _countX(std::max(Cells(source.area.Size().x, TileSize), 1)),
      _countZ(std::max(Cells(source.area.Size().z, TileSize), 1)),
      _mesh(dtAllocNavMesh(), dtFreeNavMesh) {
    std::vector<std::vector<Triangle>> parts(Count());
    for (const Triangle& triangle : surface) {
        Box bounds{triangle[0], triangle[0]};
        bounds.Include(triangle[1]);
        bounds.Include(triangle[2]);
        // A triangle goes to each tile whose padded square its bounds touch. Without the ground in
        // the padding, erosion would treat the tile's edge as a ledge and open a gap between
        // neighbours.
        for (const int tile : TilesAround(bounds, Border(_agent) * CellSize)) parts[tile].push_back(triangle);
    }
    unsigned layers = 1;
    for (int tile = 0; tile < Count(); ++tile) {
        // The position in `_tiles` is z * _countX + x, which `TilesAround` and `RebuildLayer` rely
        // on.
        _tiles.push_back(Voxelize(tile % _countX, tile / _countX, parts[tile]));
        layers += static_cast<unsigned>(_tiles.back().layers.size());
    }

    // A Detour polygon reference has 22 bits for tile and polygon index together.
    dtNavMeshParams params{};
    // Copies x, y and z at once, so the vector must hold three adjacent floats.
    std::memcpy(params.orig, &_area.min.x, sizeof(params.orig));
    params.tileWidth = params.tileHeight = TileSize;
    // Each layer takes a Detour tile of its own. The tile index uses whole bits, hence the power
    // of two: 99 layers make a count of 100, so 128 tiles of up to 32768 polygons.
    params.maxTiles = static_cast<int>(std::bit_ceil(layers));
    params.maxPolys = (1 << 22) / params.maxTiles;
    _mesh->init(&params);
}

// Defined here because destroying the tiles needs the full definition of `Layers`.
NavMesh::~NavMesh() = default;

// Returns no layers if the tile has no triangles or nothing walkable. `RebuildTile` then has
// nothing to do for it.
NavMesh::Layers NavMesh::Voxelize(int tileX, int tileZ, const std::vector<Triangle>& surface) const {
    Layers made;
    if (surface.empty()) return made;
    const int border = Border(_agent);
    const int height = Cells(_agent.height, CellHeight);
    // Height is rounded up and the step down, so rounding never admits an agent where it would not
    // fit. The small addition keeps a quotient just under 4 from becoming 3.
    const int step = static_cast<int>(_agent.stepHeight / CellHeight + 1e-3f);
    // An agent radius of 0.5 erodes 2 cells and makes a border of 5, so the grid is 42 cells wide.
    const int width = TileCells + 2 * border;
    const Vector3 low(_area.min.x + tileX * TileSize - border * CellSize, _area.min.y,
                      _area.min.z + tileZ * TileSize - border * CellSize);
    const Vector3 high(low.x + width * CellSize, _area.max.y, low.z + width * CellSize);

    const float minNormalY = std::cos(_agent.slopeLimit / DegreesPerRadian);
    std::vector<unsigned char> areas;
    for (const Triangle& triangle : surface) {
        const Vector3 normal = glm::cross(triangle[1] - triangle[0], triangle[2] - triangle[0]);
        // Compares the slope without normalising: the y of a unit normal is the cosine of the
        // slope. A triangle without area gives 0 > 0 and is not walkable. Steep triangles are
        // still rasterized, since they block the way.
        areas.push_back(normal.y > minNormalY * Length(normal) ? RC_WALKABLE_AREA : RC_NULL_AREA);
    }

    rcContext context(false);
    const std::unique_ptr<rcHeightfield, Deleter<rcFreeHeightField>> field(rcAllocHeightfield());
    rcCreateHeightfield(&context, *field, width, width, &low.x, &high.x, CellSize, CellHeight);
    // Recast reads nine floats per triangle from here, so `Triangle` must be three packed vectors.
    // The list is not empty, as checked above.
    rcRasterizeTriangles(&context, &surface[0][0].x, areas.data(), static_cast<int>(surface.size()), *field,
                         step);
    // Must be the first filter. It makes low obstacles within a step walkable again, and run later
    // it would undo what the next two remove.
    rcFilterLowHangingWalkableObstacles(&context, step, *field);
    rcFilterLedgeSpans(&context, height, step, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);

    const std::unique_ptr<rcCompactHeightfield, Deleter<rcFreeCompactHeightfield>> ground(
        rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, height, step, *field, *ground);
    // Recast counts only walkable spans here.
    if (ground->spanCount == 0) return made;
    // Keeps the agent's middle away from walls and ledges, so that paths can treat the agent as a
    // point.
    rcErodeWalkableArea(&context, ErosionCells(_agent), *ground);
    const std::unique_ptr<rcHeightfieldLayerSet, Deleter<rcFreeHeightfieldLayerSet>> set(
        rcAllocHeightfieldLayerSet());
    // Splits overlapping floors into separate layers and drops the border, which leaves 32 by 32
    // cells each.
    rcBuildHeightfieldLayers(&context, *ground, border, height, *set);

    NoCompression compression;
    for (int i = 0; i < set->nlayers; ++i) {
        const rcHeightfieldLayer& layer = set->layers[i];
        dtTileCacheLayerHeader header{};
        header.magic = DT_TILECACHE_MAGIC;
        header.version = DT_TILECACHE_VERSION;
        header.tx = tileX;
        // Detour calls the second ground axis y; here it is z.
        header.ty = tileZ;
        // The same number is the index in `layers`, and `RebuildLayer` uses it to find the Detour
        // tile.
        header.tlayer = i;
        // The heights of the cells count from this bound, as `Carve` assumes.
        std::memcpy(header.bmin, layer.bmin, sizeof(header.bmin));
        std::memcpy(header.bmax, layer.bmax, sizeof(header.bmax));
        header.width = static_cast<unsigned char>(layer.width);
        header.height = static_cast<unsigned char>(layer.height);
        header.minx = static_cast<unsigned char>(layer.minx);
        header.maxx = static_cast<unsigned char>(layer.maxx);
        header.miny = static_cast<unsigned char>(layer.miny);
        header.maxy = static_cast<unsigned char>(layer.maxy);
        header.hmin = static_cast<unsigned short>(layer.hmin);
        header.hmax = static_cast<unsigned short>(layer.hmax);
        unsigned char* bytes = nullptr;
        int size = 0;
        dtBuildTileCacheLayer(&compression, &header, layer.heights, layer.areas, layer.cons, &bytes, &size);
        // Detour allocated the bytes, so `Bytes` gives them back with `dtFree`.
        made.layers.push_back({Layers::Bytes(bytes), size});
    }
    return made;
}

// Tile indices row by row, clamped to the grid; a box far outside gives an empty list.
std::vector<int> NavMesh::TilesAround(const Box& box, float reach) const {
    const Vector3 low = box.min - _area.min - reach;
    const Vector3 high = box.max - _area.min + reach;
    const IndexRange columns(low.x, high.x, TileSize, _countX);
    const IndexRange rows(low.z, high.z, TileSize, _countZ);
    std::vector<int> tiles;
    for (int z = rows.from; z < rows.to; ++z) {
        for (int x = columns.from; x < columns.to; ++x) tiles.push_back(z * _countX + x);
    }
    return tiles;
}

std::vector<int> NavMesh::TilesUnder(const Footprint& obstacle) const {
    // A little more than the reach in `Carve`, which adds only a quarter of a cell, so no tile
    // with a marked cell is missed.
    return TilesAround(obstacle.Bounds(), _agent.radius + CellSize);
}

// `obstacles` must hold all that touch this tile, not just the changed ones, because the cached
// layers contain none. An empty list restores the bare ground.
void NavMesh::RebuildTile(int tile, const std::vector<const Footprint*>& obstacles) {
    for (int i = 0; i < static_cast<int>(_tiles[tile].layers.size()); ++i) {
        RebuildLayer(tile % _countX, tile / _countX, i, obstacles);
    }
}

void NavMesh::RebuildLayer(int x, int z, int number, const std::vector<const Footprint*>& obstacles) {
    const Layers::Layer& kept = _tiles[z * _countX + x].layers[number];
    const int step = static_cast<int>(_agent.stepHeight / CellHeight + 1e-3f);
    LayerScratch work;
    // Unpacks into a fresh copy, so carving leaves the cached layer as it was.
    dtDecompressTileCacheLayer(&work.memory, &work.compression, kept.bytes.get(), kept.size, &work.layer);
    for (const Footprint* obstacle : obstacles) Carve(*work.layer, *obstacle, _agent);
    // Each stage needs the one before, and the first failure ends the chain. All of it happens
    // before the old tile is removed, so a failure leaves the mesh unchanged.
    if (dtStatusFailed(dtBuildTileCacheRegions(&work.memory, *work.layer, step)) ||
        dtStatusFailed(
            dtBuildTileCacheContours(&work.memory, *work.layer, step, EdgeError, *work.contours)) ||
        dtStatusFailed(dtBuildTileCachePolyMesh(&work.memory, *work.contours, *work.polygons))) {
        return LogError("cannot rebuild the navmesh tile at " + std::to_string(work.layer->header->bmin[0]) +
                        ", " + std::to_string(work.layer->header->bmin[2]) +
                        ": too fragmented, keeping the old one");
    }

    // Detour refuses a tile where one already stands, so the old one goes first. On the first
    // build there is none, and the call does nothing.
    _mesh->removeTile(_mesh->getTileRefAt(x, z, number), nullptr, nullptr);
    dtTileCachePolyMesh& polygons = *work.polygons;
    // Obstacles may cover the whole layer. It then has no tile at all, and no path leads through
    // it.
    if (polygons.npolys == 0) return;
    std::transform(polygons.areas, polygons.areas + polygons.npolys, polygons.flags,
                   [](unsigned char area) -> unsigned short {
                       // A query can admit or refuse each area by its flag. Blocked cells form no
                       // polygons, so `Blocked` does not get here.
                       return area == DT_TILECACHE_WALKABLE_AREA ? 1 : Flag(static_cast<NavArea>(area));
                   });

    // Fields not set below stay zero, so there is no detail mesh and heights come from the
    // polygons themselves.
    dtNavMeshCreateParams params{};
    params.verts = polygons.verts;
    params.vertCount = polygons.nverts;
    params.polys = polygons.polys;
    params.polyAreas = polygons.areas;
    params.polyFlags = polygons.flags;
    params.polyCount = polygons.npolys;
    params.nvp = DT_VERTS_PER_POLYGON;
    // In world units, unlike the heights and steps given to Recast, which are in cells.
    params.walkableHeight = _agent.height;
    params.walkableRadius = _agent.radius;
    params.walkableClimb = _agent.stepHeight;
    params.tileX = x;
    params.tileY = z;
    params.tileLayer = number;
    params.cs = CellSize;
    params.ch = CellHeight;
    std::memcpy(params.bmin, work.layer->header->bmin, sizeof(params.bmin));
    std::memcpy(params.bmax, work.layer->header->bmax, sizeof(params.bmax));
    unsigned char* bytes = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &bytes, &size)) return;
    // Once added, the mesh owns the bytes and frees them with the tile. If adding fails they still
    // belong to this method.
    if (dtStatusFailed(_mesh->addTile(bytes, size, DT_TILE_FREE_DATA, 0, nullptr))) dtFree(bytes);
}

}  // namespace platform
