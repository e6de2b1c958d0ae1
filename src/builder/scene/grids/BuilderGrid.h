#pragma once

#include "builder/scene/grids/BuilderChunks.h"
#include "platform/base/Event.h"
#include "platform/base/Vector.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

namespace game {

class BuilderController;
class BuilderStructureControllerBase;
class Building;
class IGradeableBuildingDescription;
class StructureView;
enum class ECheckBuilding;

/// Where a grid's objects hang, and the materials of its chunks.
struct BuilderGridContainer {
    void Read(Fields& fields);

    Handle<SceneObject> ParentTransform;
    std::shared_ptr<Material> ParentDefaultMaterial, ParentDisabledMaterial;
};

/// The placed structures of one kind by cell, centred on the world origin. It converts between ground points
/// and cells and proposes free cells for drafts. Owned by the BuilderController; it does not watch the model,
/// and changes only when the controller calls it.
class BuilderGrid {
 public:
    virtual ~BuilderGrid() = default;
    void Dispose();

    /// World units per cell side.
    int CellSize() const { return _layout.cellSize; }
    int GridSizeX() const { return _gridSizeX; }
    int GridSizeZ() const { return _gridSizeZ; }

    /// Does nothing on an occupied cell.
    void AddStructure(Building& model, const StructureView& structureView, BuilderCellCoords cell,
                      int rotationIndex);
    /// Does nothing unless `from` is occupied and `to` is free.
    void MoveStructure(BuilderCellCoords from, BuilderCellCoords to);
    void RemoveStructure(BuilderCellCoords cell, bool useSfx);
    /// Null on an empty cell and outside the borders.
    BuilderStructureControllerBase* GetBuilderStructure(BuilderCellCoords cell) const;
    bool GridContainsElement(BuilderCellCoords cell) const { return GetBuilderStructure(cell) != nullptr; }
    /// The occupied cells, in the order in which they were filled.
    const std::vector<BuilderCellCoords>& Cells() const { return _cells; }

    /// Queues the chunk of the cell, or all chunks, for the next `RecombineGridMesh`.
    void InvalidateMesh(OptionalCell cell);
    void RecombineGridMesh() { _chunks.MergeDirty(); }
    /// Structures that are not selectable take their disabled look, and taps pass through them.
    void Selectable(bool selectable);

    /// The result may lie outside the grid.
    virtual BuilderCellCoords GetGridCellCoords(Vector3 point) const;
    virtual Vector3 GetGridCellPosition(BuilderCellCoords cell) const;
    /// The yaw in degrees.
    virtual float GetGridCellRotation(BuilderCellCoords) const { return 0; }
    bool CheckCellCoordsInBorders(BuilderCellCoords cell) const;
    virtual BuilderCellCoords ClampCellCoords(BuilderCellCoords cell) const;
    /// Whether a structure of this kind may stand there. `current`: the cell of the piece that is being
    /// moved.
    virtual bool CheckAvailable(BuilderCellCoords cell, bool checkFree, OptionalCell current) const;
    OptionalCell GetDirectCellCoords(BuilderCellCoords start, bool checkFree, OptionalCell current) const {
        return CheckAvailable(start, checkFree, current) ? OptionalCell(start) : std::nullopt;
    }
    /// A cell near `start` for a new structure.
    virtual OptionalCell GetFreeCellCoords(BuilderCellCoords start) = 0;
    /// Where a draft of that structure begins. `firstTime`: the player has just chosen it, and `start` is
    /// what they look at.
    virtual OptionalCell GetDraftCellCoords(const StructureView&, BuilderCellCoords start,
                                            bool /*firstTime*/) {
        return GetFreeCellCoords(start);
    }

    int Key(BuilderCellCoords cell) const { return cell.X * KeyStride() + cell.Z; }
    BuilderCellCoords KeyCoords(int key) const { return {key / KeyStride(), key % KeyStride()}; }

    /// After every add, move and removal.
    Event<> OnChange;

 protected:
    struct Layout {
        int cellSize;
        int border;     ///< cells around the model's grid
        int extra;      ///< walls need one more cell than the area is wide
        int chunkSize;  ///< in cells
        bool useCombine;
        const char* layer;
    };

    BuilderGrid(BuilderController& builderController, const BuilderGridContainer& container,
                const Layout& layout);

    /// Runs before the structure is attached to its model.
    virtual void Prepare(BuilderStructureControllerBase&, BuilderCellCoords, int /*rotationIndex*/) {}
    bool IsFree(BuilderCellCoords cell) const { return CheckAvailable(cell, true, std::nullopt); }
    /// Spiral search over the whole grid, from the cell inside the borders that is nearest to `start`.
    OptionalCell SpiralCheck(BuilderCellCoords start,
                             const std::function<bool(BuilderCellCoords)>& test) const;

    /// The model's verdict on building the first grade of that foundation or wall on the cell.
    ECheckBuilding CheckBuild(const IGradeableBuildingDescription& description, BuilderCellCoords cell) const;

    BuilderController& _builderController;

 private:
    int KeyStride() const { return std::max(_gridSizeX, _gridSizeZ); }
    BuilderStructureControllerBase* GridGetElement(BuilderCellCoords cell) const;
    void GridAddElement(BuilderCellCoords cell, BuilderStructureControllerBase& structure);
    void GridRemoveElement(BuilderCellCoords cell);

    const BuilderGridContainer& _container;
    Layout _layout;
    int _gridSizeX, _gridSizeZ;
    std::unordered_map<int, Handle<BuilderStructureControllerBase>> _grid;
    std::vector<BuilderCellCoords> _cells;
    BuilderChunks _chunks;
    bool _selectable = true;
};

/// Foundations, on cells of 2 x 2 units, turned in a checkerboard so that their pattern does not repeat.
class BuilderGridFoundation final : public BuilderGrid {
 public:
    BuilderGridFoundation(BuilderController& builderController, const BuilderGridContainer& container);

    float GetGridCellRotation(BuilderCellCoords cell) const override {
        return (cell.X + cell.Z) % 2 == 0 ? 0 : 90;
    }
    /// The nearest cell on which the player could build the default foundation now.
    OptionalCell GetFreeCellCoords(BuilderCellCoords start) override;
    bool CheckAvailableModel(BuilderCellCoords cell) const;
};

/// Furniture, on the foundation cells. A piece is registered at its origin cell alone; the model checks its
/// footprint. Not merged, since pieces move, turn and glow.
class BuilderGridFurniture final : public BuilderGrid {
 public:
    BuilderGridFurniture(BuilderController& builderController, const BuilderGridContainer& container,
                         const BuilderGrid& parentGrid);

    Vector3 GetGridCellPosition(BuilderCellCoords cell) const override;
    bool CheckAvailable(BuilderCellCoords cell, bool checkFree, OptionalCell current) const override;
    OptionalCell GetFreeCellCoords(BuilderCellCoords start) override;
    /// The nearest cell on which the piece may stand; without any, the nearest free one.
    OptionalCell GetDraftCellCoords(const StructureView& structureView, BuilderCellCoords start,
                                    bool firstTime) override;

 private:
    void Prepare(BuilderStructureControllerBase& structure, BuilderCellCoords cell,
                 int rotationIndex) override;

    const BuilderGrid& _parentGrid;
};

}  // namespace game
