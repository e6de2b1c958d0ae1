/*
 * Holds the foundations, walls and furniture of a base and decides whether something may be built,
 * upgraded, moved or removed. A building lives in one of three collections under a key, and the
 * matching grid refers to it by that key, so placing and removing touch both. The Check methods
 * change nothing and the methods that act don't repeat them, so a player's action needs an OK
 * first. The Set and Unset methods work without price or checks. Walls have a finer grid than
 * foundations, and the functions at the end convert between the two.
 */
#include "builder/model/BuilderModel.h"

#include "builder/model/prebuilt/FurnitureInitializers.h"
#include "builder/model/workbench/IWorkbench.h"
#include "design/References.h"
#include "platform/base/text/FillText.h"

namespace game {
namespace {

/// The key of the building on a cell that must not be empty.
std::string KeyAt(const BuilderGridModel& grid, int x, int y) {
    if (const IndexedItem* item = grid.Item(x, y)) return item->Index();
    throw std::logic_error("no building stands on cell (" + std::to_string(x) + ", " + std::to_string(y) +
                           ")");
}

template <class Collection>
auto* BuildingAt(const Collection& buildings, const BuilderGridModel& grid, int x, int y) {
    const IndexedItem* item = grid.Item(x, y);
    return item ? &buildings.Item(item->Index()) : nullptr;
}

// The cell is written last, so listeners of the grid find the building in its collection and at
// its position. The cell must be free: an occupied one would lose its reference while the old
// building stayed in the collection.
GradeableBuilding& Place(GradeableBuildings& buildings, BuilderGridModel& grid, int x, int y,
                         const IGradeableBuildingDescription& description) {
    const std::string key = buildings.AddItem(description);
    GradeableBuilding& building = buildings.Item(key);
    building.SetPosition(x, y);
    grid.SetItem(x, y, IndexedItem(description.Id(), key));
    return building;
}

void Remove(GradeableBuildings& buildings, BuilderGridModel& grid, int x, int y) {
    // Copied before the cell is emptied, because the reference in the cell is destroyed with it.
    // The cell goes first, so the grid doesn't refer to a building that is gone.
    const std::string key = KeyAt(grid, x, y);
    grid.RemoveItem(x, y);
    buildings.RemoveItem(key);
}

ECheckBuilding CheckPrice(const IEntity* player, const GradeDescription* grade) {
    return grade && grade->Price().Check(player) ? ECheckBuilding::OK : ECheckBuilding::ERROR_PRICE;
}

void GradeableBuildingGrade(IEntity* player, GradeableBuilding& building) {
    // The price is that of the next grade, counted from the current index, so it is paid before
    // Grade is called. The checks refuse a building that has no next grade.
    building.Description().GradeAt(building.GradeIndex() + 1).Price().Pay(player);
    building.Grade();
}

}  // namespace

// A wall needs a cell on each side of a foundation, hence twice the size plus one: 30 by 30
// foundations give 61 by 61 wall cells.
BuilderModel::BuilderModel(int sizeX, int sizeY, const References& references, const ITsNow& tsNow,
                           const NodePtr& save)
    : _foundaments(references.BuilderFoundaments(), tsNow, Raw::TryGetNode(save, "foundaments")),
      _walls(references.BuilderWalls(), tsNow, Raw::TryGetNode(save, "walls")),
      _furnitures(references.BuilderFurnitures(), tsNow, Raw::TryGetNode(save, "furnitures")),
      _foundamentGrid(sizeX, sizeY, Raw::TryGetNode(save, "foundation_grid")),
      _wallGrid(2 * sizeX + 1, 2 * sizeY + 1, Raw::TryGetNode(save, "wall_grid")),
      _furnitureGrid(sizeX, sizeY, Raw::TryGetNode(save, "furniture_grid")) {
    // Each part is saved under its own key and passes its changes on to the model's Changed. The
    // subscription comes after the parts have loaded, so reading a save raises nothing here.
    const auto embed = [this](std::string_view key, auto& part) {
        _rawData.Embed(key, part);
        part.Changed.Add(this, [this](auto&) { Changed.Raise(*this); });
    };
    embed("foundaments", _foundaments);
    embed("walls", _walls);
    embed("furnitures", _furnitures);
    embed("foundation_grid", _foundamentGrid);
    embed("wall_grid", _wallGrid);
    embed("furniture_grid", _furnitureGrid);
}

GradeableBuilding* BuilderModel::GetFoundamentModel(int x, int y) const {
    return BuildingAt(_foundaments, _foundamentGrid, x, y);
}

GradeableBuilding* BuilderModel::GetWallModel(int x, int y) const {
    return BuildingAt(_walls, _wallGrid, x, y);
}

IFurnitureBuilding* BuilderModel::GetFurnitureModel(int x, int y) const {
    return BuildingAt(_furnitures, _furnitureGrid, x, y);
}

int BuilderModel::FoundamentLevel(int x, int y) const {
    const GradeableBuilding* foundament = GetFoundamentModel(x, y);
    // Level 0 is bare ground, so grade index 0 counts as level 1.
    return foundament ? foundament->GradeIndex() + 1 : 0;
}

// Foundations

ECheckBuilding BuilderModel::CheckBuildFoundament(const IEntity* player, int x, int y,
                                                  const IGradeableBuildingDescription& description) const {
    // Furniture on bare ground blocks the foundation too, since a piece must not end up partly on
    // foundations.
    if (_foundamentGrid.Item(x, y) || _furnitureGrid.Item(x, y)) return ECheckBuilding::ERROR_REQUIREMENT;
    return CheckPrice(player, &description.GradeAt(0));
}

void BuilderModel::BuildFoundament(IEntity* player, int x, int y,
                                   const IGradeableBuildingDescription& description) {
    description.GradeAt(0).Price().Pay(player);
    Place(_foundaments, _foundamentGrid, x, y, description);
}

ECheckBuilding BuilderModel::CheckRemoveFoundament(int x, int y) const {
    // Walls don't block the removal, because RemoveFoundament takes down those that lose their
    // support.
    const bool isRemovable = _foundamentGrid.Item(x, y) && !_furnitureGrid.Item(x, y);
    return isRemovable ? ECheckBuilding::OK : ECheckBuilding::ERROR_REQUIREMENT;
}

std::vector<BuilderModel::Coords> BuilderModel::WallsCarriedBy(int x, int y) const {
    std::vector<Coords> walls;
    for (int side = 0; side < 4; ++side) {
        const auto [wallX, wallY] = FoundamentToWallCoords(x, y, side);
        const GradeableBuilding* wall = GetWallModel(wallX, wallY);
        // A wall is listed if it fails its requirement with this cell counted as level 0. With a
        // requirement of 2 between levels 2 and 1, removing the level 1 side keeps the wall and
        // removing the level 2 side takes it along.
        if (wall &&
            !CheckWallFoundamentRequirement(wallX, wallY, wall->CurrentGradeDescription(), Coords{x, y})) {
            walls.emplace_back(wallX, wallY);
        }
    }
    return walls;
}

void BuilderModel::RemoveFoundament(int x, int y) {
    const std::vector<Coords> walls = WallsCarriedBy(x, y);
    UnsetFoundament(x, y);
    for (const auto& [wallX, wallY] : walls) RemoveWall(wallX, wallY);
}

ECheckBuilding BuilderModel::CheckFoundamentGrade(const IEntity* player, int x, int y) const {
    const GradeableBuilding* foundament = GetFoundamentModel(x, y);
    return foundament ? CheckPrice(player, foundament->NextGradeDescription()) : ECheckBuilding::ERROR;
}

void BuilderModel::FoundamentGrade(IEntity* player, int x, int y) {
    GradeableBuildingGrade(player, _foundaments.Item(KeyAt(_foundamentGrid, x, y)));
}

// Walls

ECheckBuilding BuilderModel::CheckBuildWall(const IEntity* player, int x, int y,
                                            const IGradeableBuildingDescription& description) const {
    const GradeDescription& grade = description.GradeAt(0);
    // CheckWallCoords comes first because the conversion to foundation cells throws for a cell
    // that can't hold a wall. The price is looked at last, so a bad place is reported as such even
    // when the player can't pay.
    const bool fits = CheckWallCoords(x, y) && !_wallGrid.Item(x, y) &&
                      CheckWallFoundamentRequirement(x, y, grade) && CheckWallFurnitureRequirement(x, y);
    return fits ? CheckPrice(player, &grade) : ECheckBuilding::ERROR_REQUIREMENT;
}

void BuilderModel::BuildWall(IEntity* player, int x, int y,
                             const IGradeableBuildingDescription& description) {
    description.GradeAt(0).Price().Pay(player);
    Place(_walls, _wallGrid, x, y, description);
}

ECheckBuilding BuilderModel::CheckWallGrade(const IEntity* player, int x, int y) const {
    const GradeableBuilding* wall = GetWallModel(x, y);
    if (!wall) return ECheckBuilding::ERROR;
    const GradeDescription* next = wall->NextGradeDescription();
    // This also catches the top grade, where next is null, so it can be dereferenced below.
    if (CheckPrice(player, next) != ECheckBuilding::OK) return ECheckBuilding::ERROR_PRICE;
    return CheckWallFoundamentRequirement(x, y, *next) ? ECheckBuilding::OK
                                                       : ECheckBuilding::ERROR_REQUIREMENT;
}

void BuilderModel::WallGrade(IEntity* player, int x, int y) {
    GradeableBuildingGrade(player, _walls.Item(KeyAt(_wallGrid, x, y)));
}

bool BuilderModel::CheckWallFoundamentRequirement(int x, int y, const GradeDescription& grade,
                                                  std::optional<Coords> removed) const {
    for (int side = 0; side < 2; ++side) {
        const Coords cell = WallToFoundamentCoords(x, y, side);
        const auto [column, row] = cell;
        // A wall on the border has one side outside the grid, where FoundamentLevel would throw.
        // The other side alone then decides.
        if (!_foundamentGrid.PointInsideGrid(column, row)) continue;
        // Without a removed cell the optional is empty and equals no cell, so the real level
        // counts.
        const int level = cell == removed ? 0 : FoundamentLevel(column, row);
        if (level >= grade.FoundationLevelRequirement()) return true;
    }
    return false;
}

bool BuilderModel::CheckWallFurnitureRequirement(int x, int y) const {
    const auto pieceOn = [&](int side) {
        const auto [column, row] = WallToFurnitureCoords(x, y, side);
        return _furnitureGrid.PointInsideGrid(column, row) ? _furnitureGrid.Item(column, row) : nullptr;
    };
    const IndexedItem* higher = pieceOn(0);
    const IndexedItem* lower = pieceOn(1);
    // Only one and the same piece reaching across the wall forbids it. An empty side or two
    // different neighbours are fine.
    return !higher || !lower || *higher != *lower;
}

// Furniture

ECheckPlaceFurnitureState BuilderModel::CheckBuildFurniture(
    const IEntity* player, int x, int y, const IFurnitureBuildingDescription& description) const {
    using enum ECheckPlaceFurnitureState;
    const int right = x + description.SizeX();
    const int bottom = y + description.SizeZ();
    if (!description.BuildRequirement().Check(player)) return ERROR_RRQUIREMENT;
    if (!description.BuildPrice().Check(player)) return ERROR_PRICE;
    // The wall check has to run first: it also refuses a footprint that leaves the grid, for which
    // IsRectFree would throw.
    if (!CheckFurnitureRectWallsFree(x, y, right, bottom) ||
        !_furnitureGrid.IsRectFree(x, y, right, bottom)) {
        return ERROR_PLACE;
    }
    if (_furnitures.CountFurniture(description) >= description.MaxAmount()) return ERROR_LIMIT;
    return CheckFurnitureRectFoundamentLevel(x, y, right, bottom, description) ? OK : ERROR_FOUNDAMENT_LEVEL;
}

// Covers the conditions that depend on neither the cell nor the price, so it can be asked before a
// place is chosen.
bool BuilderModel::CheckFurnitureLimit(const IEntity* player,
                                       const IFurnitureBuildingDescription& description) const {
    return description.BuildRequirement().Check(player) &&
           _furnitures.CountFurniture(description) < description.MaxAmount();
}

void BuilderModel::BuildFurniture(IEntity* player, int x, int y,
                                  const IFurnitureBuildingDescription& description) {
    const std::string key = _furnitures.AddItem(description);
    IFurnitureBuilding& piece = _furnitures.Item(key);
    piece.Init();
    piece.SetPosition(x, y);
    description.BuildPrice().Pay(player);
    description.BuildReward().Award(player);
    GridAddFurniture(x, y, description, key);
}

ECheckRemoveFurnitureState BuilderModel::CheckRemoveFurniture(const IEntity* player, int x, int y) const {
    using enum ECheckRemoveFurnitureState;
    const IFurnitureBuilding* piece = GetFurnitureModel(x, y);
    if (!piece) return ERROR_NO_FURNITURE;
    const IFurnitureBuildingDescription& description = piece->Description();
    if (description.NotPickable()) return ERROR_NOT_PICKABLE;
    if (!description.RemoveRequirement().Check(player)) return ERROR_NO_INVENTORY_PLACE;
    // Removal measures the footprint from (x, y), so a cell further inside the piece must be
    // refused.
    if (!CheckFurnitureRect(x, y, description)) return ERROR_WRONG_FURNITURE;
    return piece->CheckRemove() ? OK : ERROR_SOMETHING_INSIDE;
}

void BuilderModel::RemoveFurniture(IEntity* player, int x, int y) {
    // Fetched while the piece still exists. The reference leads into the description, which has to
    // outlive the piece.
    const IReward& reward = _furnitures.Item(KeyAt(_furnitureGrid, x, y)).Description().RemoveReward();
    UnsetFurniture(x, y);
    reward.Award(player);
}

bool BuilderModel::CheckTranslateFurniture(int oldX, int oldY, int newX, int newY) const {
    const IFurnitureBuilding* piece = GetFurnitureModel(oldX, oldY);
    if (!piece) return false;
    const IFurnitureBuildingDescription& description = piece->Description();
    // The piece's own reference goes along so that its present cells count as free and it can move
    // by less than its own size.
    return CheckTraslateSetFurniture(newX, newY, description, *_furnitureGrid.Item(oldX, oldY)) &&
           CheckTraslateRemoveFurniture(oldX, oldY, description);
}

bool BuilderModel::CheckTraslateSetFurniture(int x, int y, const IFurnitureBuildingDescription& description,
                                             const IndexedItem& item) const {
    const int right = x + description.SizeX();
    const int bottom = y + description.SizeZ();
    return CheckFurnitureRectWallsFree(x, y, right, bottom) &&
           _furnitureGrid.IsRectFree(x, y, right, bottom, item) &&
           CheckFurnitureRectFoundamentLevel(x, y, right, bottom, description);
}

bool BuilderModel::CheckTraslateRemoveFurniture(int x, int y,
                                                const IFurnitureBuildingDescription& description) const {
    return _furnitureGrid.Item(x, y) && CheckFurnitureRect(x, y, description);
}

void BuilderModel::TranslateFurniture(int oldX, int oldY, int newX, int newY) {
    // The old cells are cleared before the new ones are filled, because the two areas may overlap:
    // a 2 by 1 piece moving from (3, 4) to (4, 4) would otherwise lose cell (4, 4).
    const std::string key = GridRemoveFurniture(oldX, oldY);
    IFurnitureBuilding& piece = _furnitures.Item(key);
    GridAddFurniture(newX, newY, piece.Description(), key);
    piece.SetPosition(newX, newY);
}

// RectInsideGrid takes the last column and row, but IsRectFree takes exclusive ends, hence the
// different arithmetic. The grid test comes first, because reading a wall cell outside the grid
// throws.
bool BuilderModel::CheckFurnitureRectWallsFree(int x, int y, int right, int bottom) const {
    // Only the walls between two cells of the footprint count, not those on its outline.
    return _furnitureGrid.RectInsideGrid(x, y, right - 1, bottom - 1) &&
           _wallGrid.IsRectFree(FurnitureToLeftWallCoords(x, y).first + 1,
                                FurnitureToUpWallCoords(x, y).second + 1,
                                FurnitureToRightWallCoords(right - 1, y).first,
                                FurnitureToBottomWallCoords(x, bottom - 1).second);
}

bool BuilderModel::CheckFurnitureRectFoundamentLevel(int x, int y, int right, int bottom,
                                                     const IFurnitureBuildingDescription& description) const {
    // The checker is asked for each cell and gets null on bare ground. A 2 by 2 piece that passes
    // it everywhere still fails with 3 of its 4 cells on foundations.
    int onFoundations = 0;
    for (int row = y; row < bottom; ++row) {
        for (int column = x; column < right; ++column) {
            const GradeableBuilding* foundament = GetFoundamentModel(column, row);
            if (!description.FoundamentChecker().Check(foundament)) return false;
            if (foundament) ++onFoundations;
        }
    }
    // Wholly on foundations or wholly on bare ground.
    return onFoundations == 0 || onFoundations == (right - x) * (bottom - y);
}

bool BuilderModel::CheckFurnitureRect(int x, int y, const IFurnitureBuildingDescription& description) const {
    const auto items = _furnitureGrid.GetRectItems(x, y, x + description.SizeX(), y + description.SizeZ());
    // Only from its origin does the footprint meet the piece on all its cells: a 2 by 1 piece on
    // (3, 4) is counted twice from there but once from (4, 4). The whole footprint must lie inside
    // the grid, or GetRectItems throws.
    return std::ranges::count(items, *_furnitureGrid.Item(x, y)) == description.SizeX() * description.SizeZ();
}

void BuilderModel::GridAddFurniture(int x, int y, const IFurnitureBuildingDescription& description,
                                    const std::string& key) {
    _furnitureGrid.SetRectItem(x, y, x + description.SizeX(), y + description.SizeZ(),
                               IndexedItem(description.Id(), key));
}

// (x, y) must be the origin, since the footprint is measured from there. The piece stays in its
// collection, and the returned key lets the caller move or delete it.
std::string BuilderModel::GridRemoveFurniture(int x, int y) {
    std::string key = KeyAt(_furnitureGrid, x, y);
    const IFurnitureBuildingDescription& description = _furnitures.Item(key).Description();
    _furnitureGrid.RemoveRectItem(x, y, x + description.SizeX(), y + description.SizeZ());
    return key;
}

// Presets

void BuilderModel::SetFoundament(int x, int y, const IGradeableBuildingDescription& description, int grade) {
    Place(_foundaments, _foundamentGrid, x, y, description).SetGrade(grade);
}

void BuilderModel::UnsetFoundament(int x, int y) { Remove(_foundaments, _foundamentGrid, x, y); }

void BuilderModel::SetWall(int x, int y, const IGradeableBuildingDescription& description, int grade) {
    Place(_walls, _wallGrid, x, y, description).SetGrade(grade);
}

void BuilderModel::UnsetWall(int x, int y) { Remove(_walls, _wallGrid, x, y); }

void BuilderModel::SetFurniture(IEntity* location, const IFurnitureBuildingDescription& description,
                                const IBuildingFurnitureLocationDescription& locationDescription) {
    const auto [x, y] = locationDescription.Position();
    const std::string key = _furnitures.AddItem(description);
    IFurnitureBuilding& piece = _furnitures.Item(key);
    piece.Init();
    piece.SetPosition(x, y);
    piece.SetRotation(locationDescription.Rotation());
    GridAddFurniture(x, y, description, key);
    // The initializer is chosen by the type of the description and runs last, when the piece has
    // its position, rotation and cells.
    FactoryManager::Factory()
        .Build<IFurnitureInitializer>(description.Type(), location, piece, locationDescription)
        ->Init();
}

// The cells are emptied before the piece is deleted, because GridRemoveFurniture still needs the
// piece to learn its size.
void BuilderModel::UnsetFurniture(int x, int y) { _furnitures.RemoveItem(GridRemoveFurniture(x, y)); }

void BuilderModel::ClearAll() {
    // Both halves have to be emptied: a cell left filled would refer to a key that its collection
    // no longer has.
    _foundaments.Clear();
    _walls.Clear();
    _furnitures.Clear();
    _foundamentGrid.Clear();
    _wallGrid.Clear();
    _furnitureGrid.Clear();
}

// Repairs nothing: the first building positioned outside its grid, or the first workbench without
// its inventories, ends the check with an exception. Whether the cells agree with the collections
// is not compared.
void BuilderModel::ThrowIfDamaged() const {
    const auto requirePlaces = [](const char* key, const auto& buildings, const BuilderGridModel& grid) {
        for (const auto* building : buildings.Values()) {
            if (!grid.PointInsideGrid(building->X(), building->Y()))
                throw std::out_of_range(FillText("\"{0}\" has one outside the grid", key));
        }
    };
    requirePlaces("foundaments", _foundaments, _foundamentGrid);
    requirePlaces("walls", _walls, _wallGrid);
    requirePlaces("furnitures", _furnitures, _furnitureGrid);
    for (const IFurnitureBuilding* piece : _furnitures.Get("workbench")) {
        if (!dynamic_cast<const WorkbenchFurnitureBuilding&>(*piece).Workbench().HasInventories())
            throw std::invalid_argument("the \"workbench\" of \"" + piece->Id() + "\" lacks an inventory");
    }
}

// Coordinates

BuilderModel::Coords BuilderModel::FoundamentToWallCoords(int x, int y, int index) {
    // Foundation (3, 4) has its walls on (7, 8), (6, 9), (7, 10) and (8, 9), in the order of the
    // index. Its neighbour (4, 4) also gets (8, 9), for index 1, so the two share that wall.
    constexpr Coords Offsets[] = {{1, 0}, {0, 1}, {1, 2}, {2, 1}};
    if (index < 0 || index > 3) throw std::out_of_range("a foundation has no side " + std::to_string(index));
    return {2 * x + Offsets[index].first, 2 * y + Offsets[index].second};
}

BuilderModel::Coords BuilderModel::WallToFoundamentCoords(int x, int y, int index) {
    if (index != 0 && index != 1) throw std::out_of_range("a wall has no side " + std::to_string(index));
    if (!CheckWallCoords(x, y)) {
        throw std::invalid_argument("(" + std::to_string(x) + ", " + std::to_string(y) + ") is no wall cell");
    }
    // Index 0 is the side with the higher coordinate: wall (8, 9) gives (4, 4) and, for index 1,
    // (3, 4). On the border one side lies outside the grid, as (0, 9) gives (-1, 4) for index 1,
    // so a caller must expect such a cell.
    return x % 2 != 0 ? Coords{(x - 1) / 2, y / 2 - index} : Coords{x / 2 - index, (y - 1) / 2};
}

}  // namespace game
