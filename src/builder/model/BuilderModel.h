#pragma once

#include "builder/model/BuilderChecks.h"
#include "builder/model/BuilderGridModel.h"
#include "builder/model/Buildings.h"

#include <optional>
#include <utility>
#include <vector>

namespace game {

class IBuildingFurnitureLocationDescription;
class References;

/// The base of one location: foundations ("foundaments"), walls and furniture, and the three grids that say
/// where they stand. Owned by LocationModel as its property "builder".
///
/// Every player action is a pair: a check that answers why not, and an operation that pays and performs it
/// without checking again. A cell outside its grid throws, as does an operation on an empty cell.
///
/// Foundation and furniture cell (x, y) are the same square. The wall grid has twice the resolution: its cell
/// (2x+1, 2y+1) is the centre of that square, and the four cells beside the centre are the square's walls.
///
///     (0,0) (1,0) (2,0)      +  -  +
///     (0,1) (1,1) (2,1)      |     |
///     (0,2) (1,2) (2,2)      +  -  +
class BuilderModel : public IModel, public ILiveModel {
 public:
    using Coords = std::pair<int, int>;

    BuilderModel(int sizeX, int sizeY, const References& references, const ITsNow& tsNow,
                 const NodePtr& save);

    GradeableBuildings& Foundaments() { return _foundaments; }
    GradeableBuildings& Walls() { return _walls; }
    FurnitureBuildings& Furnitures() { return _furnitures; }
    BuilderGridModel& FoundamentGrid() { return _foundamentGrid; }
    BuilderGridModel& WallGrid() { return _wallGrid; }
    BuilderGridModel& FurnitureGrid() { return _furnitureGrid; }
    const GradeableBuildings& Foundaments() const { return _foundaments; }
    const GradeableBuildings& Walls() const { return _walls; }
    const FurnitureBuildings& Furnitures() const { return _furnitures; }
    const BuilderGridModel& FoundamentGrid() const { return _foundamentGrid; }
    const BuilderGridModel& WallGrid() const { return _wallGrid; }
    const BuilderGridModel& FurnitureGrid() const { return _furnitureGrid; }

    // Null for an empty cell.
    GradeableBuilding* GetFoundamentModel(int x, int y) const;
    GradeableBuilding* GetWallModel(int x, int y) const;
    IFurnitureBuilding* GetFurnitureModel(int x, int y) const;
    /// The foundation's grade index + 1; 0 on bare ground.
    int FoundamentLevel(int x, int y) const;

    ECheckBuilding CheckBuildFoundament(const IEntity* player, int x, int y,
                                        const IGradeableBuildingDescription& description) const;
    void BuildFoundament(IEntity* player, int x, int y, const IGradeableBuildingDescription& description);
    ECheckBuilding CheckRemoveFoundament(int x, int y) const;
    /// The wall cells whose walls no other foundation carries.
    std::vector<Coords> WallsCarriedBy(int x, int y) const;
    /// Also removes the walls that lose their support. Nothing is refunded.
    void RemoveFoundament(int x, int y);
    ECheckBuilding CheckFoundamentGrade(const IEntity* player, int x, int y) const;
    void FoundamentGrade(IEntity* player, int x, int y);

    ECheckBuilding CheckBuildWall(const IEntity* player, int x, int y,
                                  const IGradeableBuildingDescription& description) const;
    void BuildWall(IEntity* player, int x, int y, const IGradeableBuildingDescription& description);
    bool CheckRemoveWall(int x, int y) const { return _wallGrid.Item(x, y) != nullptr; }
    void RemoveWall(int x, int y) { UnsetWall(x, y); }
    ECheckBuilding CheckWallGrade(const IEntity* player, int x, int y) const;
    /// Whether a foundation beside the wall cell carries that grade; the one on `removed` counts as gone.
    bool CheckWallFoundamentRequirement(int x, int y, const GradeDescription& grade,
                                        std::optional<Coords> removed = {}) const;
    void WallGrade(IEntity* player, int x, int y);

    // (x, y) is the origin of the footprint: its lowest column and row. Rotation never turns a footprint.
    ECheckPlaceFurnitureState CheckBuildFurniture(const IEntity* player, int x, int y,
                                                  const IFurnitureBuildingDescription& description) const;
    /// Whether the base takes another piece at all, wherever it is put.
    bool CheckFurnitureLimit(const IEntity* player, const IFurnitureBuildingDescription& description) const;
    void BuildFurniture(IEntity* player, int x, int y, const IFurnitureBuildingDescription& description);
    ECheckRemoveFurnitureState CheckRemoveFurniture(const IEntity* player, int x, int y) const;
    /// Awards the piece's remove reward.
    void RemoveFurniture(IEntity* player, int x, int y);
    bool CheckTranslateFurniture(int oldX, int oldY, int newX, int newY) const;
    /// The piece keeps its key and its content.
    void TranslateFurniture(int oldX, int oldY, int newX, int newY);

    // Presets, for the prebuilt base of a location: no checks, prices or rewards.
    void SetFoundament(int x, int y, const IGradeableBuildingDescription& description, int grade);
    /// Leaves the walls standing.
    void UnsetFoundament(int x, int y);
    void SetWall(int x, int y, const IGradeableBuildingDescription& description, int grade);
    void UnsetWall(int x, int y);
    /// Places the piece and fills it; `location` is the entity for which the amounts are drawn.
    void SetFurniture(IEntity* location, const IFurnitureBuildingDescription& description,
                      const IBuildingFurnitureLocationDescription& locationDescription);
    void UnsetFurniture(int x, int y);
    /// Raises no Removed events.
    void ClearAll();

    /// Throws for a base from a damaged save that no scene could show.
    void ThrowIfDamaged() const;

    /// One coordinate is odd and the other even.
    static bool CheckWallCoords(int x, int y) { return (x % 2 == 0) != (y % 2 == 0); }
    /// The wall cell on a side of a foundation: 0 towards row y-1, 1 column x-1, 2 row y+1, 3 column x+1.
    static Coords FoundamentToWallCoords(int x, int y, int index);
    /// The foundation cell on the higher (0) or lower (1) side of a wall. It may lie outside the grid.
    static Coords WallToFoundamentCoords(int x, int y, int index);
    static Coords WallToFurnitureCoords(int x, int y, int index) {
        return WallToFoundamentCoords(x, y, index);
    }
    // The same four sides of a furniture cell; "up" is towards row y-1.
    static Coords FurnitureToUpWallCoords(int x, int y) { return FoundamentToWallCoords(x, y, 0); }
    static Coords FurnitureToLeftWallCoords(int x, int y) { return FoundamentToWallCoords(x, y, 1); }
    static Coords FurnitureToBottomWallCoords(int x, int y) { return FoundamentToWallCoords(x, y, 2); }
    static Coords FurnitureToRightWallCoords(int x, int y) { return FoundamentToWallCoords(x, y, 3); }

    const LiveNode& Node() const override { return _rawData; }

    /// Any change of a collection or a grid: several times per operation.
    Event<BuilderModel&> Changed;

 private:
    bool CheckWallFurnitureRequirement(int x, int y) const;

    /// Inside the grid, and not across a wall.
    bool CheckFurnitureRectWallsFree(int x, int y, int right, int bottom) const;
    bool CheckFurnitureRectFoundamentLevel(int x, int y, int right, int bottom,
                                           const IFurnitureBuildingDescription& description) const;
    /// The whole footprint from (x, y) belongs to the piece on that cell.
    bool CheckFurnitureRect(int x, int y, const IFurnitureBuildingDescription& description) const;
    /// The two halves of a translation check: the new footprint, and the old one.
    bool CheckTraslateSetFurniture(int x, int y, const IFurnitureBuildingDescription& description,
                                   const IndexedItem& item) const;
    bool CheckTraslateRemoveFurniture(int x, int y, const IFurnitureBuildingDescription& description) const;
    void GridAddFurniture(int x, int y, const IFurnitureBuildingDescription& description,
                          const std::string& key);
    /// Returns the key of the piece.
    std::string GridRemoveFurniture(int x, int y);

    GradeableBuildings _foundaments;
    GradeableBuildings _walls;
    FurnitureBuildings _furnitures;
    BuilderGridModel _foundamentGrid;
    BuilderGridModel _wallGrid;
    BuilderGridModel _furnitureGrid;
    LiveNode _rawData{6};
};

}  // namespace game
