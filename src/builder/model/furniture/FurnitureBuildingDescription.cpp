/*
 * Reads the furniture entries of the design data into immutable descriptions. The base constructor
 * parses what every kind shares, and the container, workbench and collection kinds then add their
 * own keys. Links to other tables are kept as ids and looked up when a piece is built, while
 * prices, requirements and rewards become rule objects owned by the description.
 */
#include "builder/model/furniture/FurnitureBuildingDescription.h"

#include "rules/Rule.h"

namespace game {

// Only the build requirement and the build reward have a fallback rule: without them a piece has
// the requirement "true" and the reward "empty". The foundation checker, the build price and both
// remove rules have no such default here. A missing max_amount gives 0, which leaves the piece to
// prebuilt bases.
FurnitureBuildingDescription::FurnitureBuildingDescription(const std::string& id, const NodePtr& node)
    : IFurnitureBuildingDescription(id, node),
      _sizeX(Raw::GetInt(node, "size_x", 0)),
      _sizeZ(Raw::GetInt(node, "size_z", 0)),
      _maxAmount(Raw::GetInt(node, "max_amount", 0)),
      _notPickable(Raw::GetBool(node, "not_pickable", false)),
      _foundamentChecker(BuildRule<IFoundamentChecker>(node, "foundament_checker")),
      _buildPrice(BuildRule<IPrice>(node, "build_price")),
      _buildRequirement(BuildRuleOr<IRequirement>(node, "build_requirement", "true")),
      _buildReward(BuildRuleOr<IReward>(node, "build_reward", "empty")),
      _removeRequirement(BuildRule<IRequirement>(node, "remove_requirement")),
      _removeReward(BuildRule<IReward>(node, "remove_reward")) {}

ContainerFurnitureBuildingDescription::ContainerFurnitureBuildingDescription(const std::string& id,
                                                                             const NodePtr& node)
    : FurnitureBuildingDescription(id, node),
      _inventory(Raw::GetId(node, "inventory", "inventories")),
      _defaultColorId(Raw::GetString(node, "default_color", "")) {
    const NodePtr prices = Raw::TryGetNode(node, "paint_prices");
    // Each key is a colour id and its value the price rule; adding them in node order keeps the
    // order in which colours are offered.
    for (const JsonEntry& color : prices) {
        _paintPrices.Add(std::string(color.Key()), BuildRule<IPrice>(prices, color.Key()));
    }
}

WorkbenchFurnitureBuildingDescription::WorkbenchFurnitureBuildingDescription(const std::string& id,
                                                                             const NodePtr& node)
    : FurnitureBuildingDescription(id, node), _workbench(Raw::GetId(node, "workbench", "workbenches")) {}

CollectionFurnitureBuildingDescription::CollectionFurnitureBuildingDescription(const std::string& id,
                                                                               const NodePtr& node)
    : FurnitureBuildingDescription(id, node),
      _collectionId(Raw::GetId(node, "collection", "builder_collections")),
      // A furniture view has the id of its furniture.
      _replaceFurnitureId(Raw::TryGetId(node, "replace_furniture_id", "builder_furnitures")) {}

}  // namespace game
