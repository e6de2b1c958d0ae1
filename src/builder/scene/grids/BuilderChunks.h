#pragma once

#include "builder/scene/BuilderCellCoords.h"
#include "design/Namespace.h"
#include "platform/scene/Component.h"

#include <memory>
#include <string_view>
#include <vector>

namespace platform {
class Material;
class MeshRenderer;
}  // namespace platform

namespace game {

/// One square of static batching: it draws the meshes of its children as one.
struct BuilderChunk {
    Handle<MeshRenderer> Renderer;
    bool IsDirty = false;
};

/// The chunks that cover a scene grid or the roof.
class BuilderChunks {
 public:
    /// Sizes are in cells.
    void Init(SceneObject& parent, int gridSizeX, int gridSizeZ, int chunkSize, std::string_view layer);
    void Dispose();

    /// Throws for a cell outside the grid.
    BuilderChunk& At(BuilderCellCoords cell);
    /// The chunk of the cell, or without one every chunk that draws something.
    void MarkDirty(OptionalCell cell);
    /// Merges the dirty chunks, and returns their renderers.
    std::vector<MeshRenderer*> MergeDirty();
    void SetMaterial(const std::shared_ptr<Material>& material);
    void SetVisible(bool visible);

 private:
    std::vector<BuilderChunk> _chunks;  // x outer, z inner
    int _countZ = 0;
    int _chunkSize = 1;
};

}  // namespace game
