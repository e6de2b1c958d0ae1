/*
 * Keeps a set of roof tiles in step with the walls and shapes their merged mesh. OnFrame turns a
 * pending request into a routine that has a BuilderRoofChecker find the enclosed cells, lets
 * GenerateRoof compare them with the present tiles and, if something changed, has RecombineRoof
 * merge the chunks and move each vertex by PitchOffset. InitRoofChunks has to run after Read and
 * before any of this, and its wall grid must live until DisposeRoof.
 */
#include "builder/scene/BuilderRoof.h"

#include "builder/scene/BuilderRoofChecker.h"
#include "builder/scene/grids/BuilderGrid.h"
#include "builder/scene/structures/BuilderStructureContainer.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"

namespace game {

// With slopeWidth left at 0, PitchOffset returns zero for every vertex and the roof stays flat,
// without an overhang.
void BuilderRoof::Read(Fields& fields) {
    fields.Need("material", RoofDefaultMaterial);
    fields.Need("prefab", RoofPrefab);
    fields.Get("slope", _slope);
    fields.Get("slopeWidth", _slopeWidth);
    fields.Get("overhang", _overhang);
}

void BuilderRoof::InitRoofChunks(const BuilderGrid& wallGrid, bool isHome) {
    constexpr int ChunkSize = 10;
    _wallGrid = &wallGrid;
    _showRoofMinimap = !isHome;
    _roofChunks.Init(*Object(), wallGrid.GridSizeX(), wallGrid.GridSizeZ(), ChunkSize, "ShadowCasterDynamic");
    _roofChunks.SetMaterial(RoofDefaultMaterial);
    ShowRoof(!isHome);
}

void BuilderRoof::DisposeRoof() {
    // Routines stop first, because they go on using _wallGrid after each wait.
    StopRoutines();
    _wallGrid = nullptr;
    _roof.clear();
    _roofChunks.Dispose();
}

void BuilderRoof::ShowRoof(bool show) {
    _showRoof = show;
    _roofChunks.SetVisible(show);
}

void BuilderRoof::OnFrame() {
    // A request made during a check stays set and starts the next check once this one is done.
    if (!_wallGrid || !_updateRoofRequest || _updateRoofProcess) return;
    _updateRoofRequest = false;
    StartRoutine(UpdateRoofProcess());
}

Routine BuilderRoof::UpdateRoofProcess() {
    _updateRoofProcess = true;
    const auto job =
        MakeJob<BuilderRoofChecker>(_wallGrid->GridSizeX(), _wallGrid->GridSizeZ(), _wallGrid->Cells());
    job->Start();
    co_await job->WaitFor();
    // The flag covers the check alone and is cleared on failure too, so a later request can try
    // again.
    _updateRoofProcess = false;
    if (!job->GetError().empty()) {
        LogWarning("the roof check failed, so the roof stays as it is: " + job->GetError());
    } else if (GenerateRoof(job->GetResult())) {
        co_await RecombineRoof();
    }
}

bool BuilderRoof::GenerateRoof(const std::vector<BuilderCellCoords>& cells) {
    auto stale = std::exchange(_roof, {});
    bool added = false;
    for (const BuilderCellCoords cell : cells) {
        const int key = _wallGrid->Key(cell);
        // Moves a tile that stays out of stale. For an unknown key extract gives an empty node,
        // whose insert reports false, and a new tile is made below.
        if (_roof.insert(stale.extract(key)).inserted) continue;
        SceneObject* tile = Template::Make(GetWorld(), RoofPrefab, _roofChunks.At(cell).Renderer->Object());
        if (!tile) continue;
        tile->SetPosition(_wallGrid->GetGridCellPosition(cell));
        const BuilderStructureContainer& container = *tile->Find<BuilderStructureContainer>();
        container.MiniMapIconLive->SetActive(_showRoofMinimap);
        // The merged chunk mesh is drawn in place of the tile's own renderers.
        for (const Handle<Drawable>& renderer : container.Renderers) renderer->SetEnabled(false);
        _roof.emplace(key, tile);
        added = true;
    }
    // What is left in stale has no cell in the new result.
    for (const auto& [key, tile] : stale) tile->Destroy();
    return added || !stale.empty();
}

Routine BuilderRoof::RecombineRoof() {
    co_await EndOfFrame{};
    _roofChunks.MarkDirty(std::nullopt);  // the pitch of a tile depends on its neighbours
    const Vector3 origin = _wallGrid->GetGridCellPosition({0, 0});
    // Shared by all chunks, so vertices on the same node move alike and no gap opens at a chunk
    // border.
    std::map<int, Vector3> offsets;
    for (MeshRenderer* chunk : _roofChunks.MergeDirty()) {
        std::vector<Vector3> vertices = chunk->GetMesh()->Data().positions;
        for (Vector3& vertex : vertices) {
            // Wall cells are one unit apart here: with origin.x 10, a vertex at 13.02 belongs to
            // node X 3.
            const BuilderCellCoords node{RoundToInt(vertex.x - origin.x), RoundToInt(vertex.z - origin.z)};
            const auto [offset, isNew] = offsets.try_emplace(_wallGrid->Key(node));
            if (isNew) offset->second = PitchOffset(node);
            vertex += offset->second;
        }
        chunk->GetMesh()->SetPositions(std::move(vertices));
    }
    ShowRoof(_showRoof);
}

/// Whether a tile covers the unit square that lies diagonally from a wall cell, in the direction of the
/// steps.
bool BuilderRoof::IsRoofed(BuilderCellCoords node, int stepX, int stepZ) const {
    // Tile centres have odd coordinates. An odd coordinate is kept and an even one takes the step,
    // so node {4, 5} with steps 1 and -1 gives tile {5, 5}.
    const auto centre = [](int coordinate, int step) {
        return coordinate % 2 != 0 ? coordinate : coordinate + step;
    };
    const BuilderCellCoords tile{centre(node.X, stepX), centre(node.Z, stepZ)};
    return _wallGrid->CheckCellCoordsInBorders(tile) && _roof.contains(_wallGrid->Key(tile));
}

/// A tile is flat, with vertices on the wall cells and its triangles fanned around its centre. Lifting each
/// vertex by its Chebyshev distance from the eaves gives a hipped roof on any floor plan: hips, valleys and
/// ridges all fall on triangle edges. Vertices on the eaves move outwards instead.
Vector3 BuilderRoof::PitchOffset(BuilderCellCoords node) const {
    for (int distance = 0; distance < _slopeWidth; ++distance) {
        Vector2 outwards(0);
        bool isNearEaves = false;
        for (int x = -distance; x <= distance; ++x) {
            for (int z = -distance; z <= distance; ++z) {
                // Skips the inside of the square, which smaller distances have already searched.
                if (std::max(std::abs(x), std::abs(z)) < distance) continue;
                for (const auto [stepX, stepZ] : {BuilderCellCoords{1, 1}, {1, -1}, {-1, 1}, {-1, -1}}) {
                    if (IsRoofed(node + BuilderCellCoords{x, z}, stepX, stepZ)) continue;
                    isNearEaves = true;
                    outwards += Vector2(stepX, stepZ);
                }
            }
        }
        if (!isNearEaves) continue;
        if (distance > 0) return {0, _slope * static_cast<float>(distance), 0};
        // With open squares only towards +X, outwards is {2, 0} and its sign {1, 0}, so the vertex
        // moves out by the overhang and down by slope times overhang, which continues the pitch.
        return Vector3(glm::sign(outwards.x), -_slope, glm::sign(outwards.y)) * _overhang;
    }
    // No eaves within reach: a slope of 0.5 and a width of 4 put the flat top at 2.
    return {0, _slope * static_cast<float>(_slopeWidth), 0};
}

}  // namespace game
