/*
 * Parses the prebuilt base of a location and places it into a BuilderModel. Parsing turns each
 * entry into a typed description, with the random amounts kept as unevaluated rules. Place() then
 * resolves the ids against the design tables and hands everything to the model, so one parsed base
 * can be placed repeatedly with fresh draws.
 */
#include "builder/model/prebuilt/BuildingLocationDescriptions.h"

#include "builder/model/BuilderModel.h"
#include "design/References.h"
#include "inventory/rules/InventoryRules.h"

namespace game {
namespace {

// An entry with no stack_id, or an empty one, means that the slot starts empty. Only an entry that
// names a stack is parsed, and then its other keys must be valid too.
std::optional<PrebuiltStack> ReadOptionalStack(const NodePtr& node, std::string_view key) {
    const NodePtr entry = Raw::TryGetNode(node, key);
    if (Raw::GetString(entry, "stack_id", "").empty()) return std::nullopt;
    return AtPlace(key, [&] { return PrebuiltStack(entry); });
}

}  // namespace

std::pair<int, int> ReadCellCoords(const NodePtr& node, std::string_view key) {
    const std::vector<int32_t> numbers = Raw::GetIntList(node, key);
    // Fewer than two numbers is an error, but extra ones are ignored: [4, 7, 9] gives the cell (4,
    // 7).
    if (numbers.size() < 2) throw JsonError("\"" + std::string(key) + "\" needs two numbers");
    return {numbers[0], numbers[1]};
}

// Serves foundations and walls alike, so the id may belong to either table; the list that holds
// the entry decides in Place() which one is searched.
BuildingGradeLocationDescription::BuildingGradeLocationDescription(const NodePtr& node)
    : _id(Raw::GetId(node, "id", "builder_foundaments or builder_walls")),
      _grade(Raw::GetInt(node, "grade", 0)),
      _position(ReadCellCoords(node, "position")) {}

BuildingFurnitureLocationDescription::BuildingFurnitureLocationDescription(const NodePtr& node)
    : _type(Raw::GetString(node, "type", "")),
      _id(Raw::GetId(node, "id", "builder_furnitures")),
      _position(ReadCellCoords(node, "position")),
      _rotation(Raw::GetInt(node, "rotation", 0)) {}

// Without a probability the stack has 1 and is never skipped.
PrebuiltStack::PrebuiltStack(const NodePtr& node)
    : id(Raw::GetId(node, "stack_id", "inventory_stacks")),
      probability(Raw::GetFloat(node, "probability", 1)) {
    const NodePtr stack = Raw::GetNode(node, "stack");
    // Every key under "stack" becomes an amount rule, whatever its name, and is evaluated only
    // when the furniture is filled.
    for (const JsonEntry& entry : stack)
        values.emplace_back(entry.Key(), BuildRule<IAmount>(stack, entry.Key()));
}

ContainerBuildingFurnitureLocationDescription::ContainerBuildingFurnitureLocationDescription(
    const NodePtr& node)
    : BuildingFurnitureLocationDescription(node) {
    for (const NodePtr& entry : Raw::GetNodeList(node, "stacks")) _stacks.emplace_back(entry);
}

WorkbenchBuildingFurnitureLocationDescription::WorkbenchBuildingFurnitureLocationDescription(
    const NodePtr& node)
    : BuildingFurnitureLocationDescription(node),
      _inputStack(ReadOptionalStack(node, "input_stack")),
      _outputStack(ReadOptionalStack(node, "output_stack")),
      _fuelStack(ReadOptionalStack(node, "fuel_stack")) {}

// These are fixed counts, not amount rules, so nothing is drawn for a collection.
CollectionBuildingFurnitureLocationDescription::CollectionBuildingFurnitureLocationDescription(
    const NodePtr& node)
    : BuildingFurnitureLocationDescription(node), _collection(ReadRequiredStackCounts(node, "collection")) {}

PrebuiltBase::PrebuiltBase(const NodePtr& node) {
    for (const NodePtr& entry : Raw::GetNodeList(node, "foundaments")) foundaments.emplace_back(entry);
    for (const NodePtr& entry : Raw::GetNodeList(node, "walls")) walls.emplace_back(entry);
    furnitures = BuildRules<IBuildingFurnitureLocationDescription>(node, "furnitures");
}

void PrebuiltBase::Place(BuilderModel& base, const References& references, IEntity* location) const {
    for (const BuildingGradeLocationDescription& foundament : foundaments) {
        const auto [x, y] = foundament.Position();
        base.SetFoundament(x, y, references.BuilderFoundaments()[foundament.Id()], foundament.Grade());
    }
    for (const BuildingGradeLocationDescription& wall : walls) {
        const auto [x, y] = wall.Position();
        base.SetWall(x, y, references.BuilderWalls()[wall.Id()], wall.Grade());
    }
    // Furniture gets the whole placement rather than just a position, because its kind-specific
    // part describes the starting content. It also needs the location, which foundations and walls
    // do without as they draw no amounts.
    for (const auto& furniture : furnitures) {
        base.SetFurniture(location, references.BuilderFurnitures()[furniture->Id()], *furniture);
    }
}

}  // namespace game
