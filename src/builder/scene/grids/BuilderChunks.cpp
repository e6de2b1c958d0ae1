/*
 * Splits a grid into squares of cells, each with one scene object whose child meshes are merged
 * into a single mesh. Init has to run before a cell is looked up. Changes set flags through
 * MarkDirty, and MergeDirty later handles the flagged squares together, so several changes in one
 * square cost one merge.
 */
#include "builder/scene/grids/BuilderChunks.h"

#include "location/scene/generation/ProceduralHelper.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/SceneObject.h"

namespace game {

void BuilderChunks::Init(SceneObject& parent, int gridSizeX, int gridSizeZ, int chunkSize,
                         std::string_view layer) {
    _chunkSize = chunkSize;
    // Rounded up, so that a partial chunk covers the rest: 12 cells in chunks of 5 give (12 + 4) /
    // 5 = 3.
    _countZ = (gridSizeZ + chunkSize - 1) / chunkSize;
    for (int x = 0; x < gridSizeX; x += chunkSize) {
        for (int z = 0; z < gridSizeZ; z += chunkSize) {
            const std::string name = "BuilderChunk(" + std::to_string(x) + "," + std::to_string(z) + ")";
            _chunks.push_back(
                {ProceduralHelper::CreateEmptyObject(parent, nullptr, name, layer).Find<MeshRenderer>()});
        }
    }
}

void BuilderChunks::Dispose() {
    for (const BuilderChunk& chunk : std::exchange(_chunks, {})) chunk.Renderer->Object()->Destroy();
}

BuilderChunk& BuilderChunks::At(BuilderCellCoords cell) {
    // Without this test a Z that is too large would land in the next column, and -1 / 5 would give
    // chunk 0. An X that is too large runs past the vector, where at() throws.
    if (cell.X < 0 || cell.Z < 0 || cell.Z / _chunkSize >= _countZ) {
        throw std::out_of_range("a builder cell lies outside the chunks");
    }
    return _chunks.at(cell.X / _chunkSize * _countZ + cell.Z / _chunkSize);
}

void BuilderChunks::MarkDirty(OptionalCell cell) {
    if (cell) {
        At(*cell).IsDirty = true;
        return;
    }
    for (BuilderChunk& chunk : _chunks) {
        // A chunk that has lost its children but still has a mesh counts too, so that the merge
        // clears that mesh.
        chunk.IsDirty = chunk.Renderer->GetMesh() || !chunk.Renderer->Object()->Children().empty();
    }
}

std::vector<MeshRenderer*> BuilderChunks::MergeDirty() {
    std::vector<MeshRenderer*> merged;
    for (BuilderChunk& chunk : _chunks) {
        if (!std::exchange(chunk.IsDirty, false)) continue;
        SceneObject& object = *chunk.Renderer->Object();
        if (object.Children().empty()) {
            chunk.Renderer->SetMesh(nullptr);
        } else {
            CombineMeshes(object, false);
            merged.push_back(chunk.Renderer.Get());
        }
    }
    return merged;
}

void BuilderChunks::SetMaterial(const MaterialPtr& material) {
    for (const BuilderChunk& chunk : _chunks) chunk.Renderer->SetSharedMaterial(material);
}

void BuilderChunks::SetVisible(bool visible) {
    for (const BuilderChunk& chunk : _chunks) chunk.Renderer->SetEnabled(visible);
}

}  // namespace game
