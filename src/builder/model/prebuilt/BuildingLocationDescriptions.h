#pragma once

#include "design/Model.h"
#include "rules/IAmount.h"

#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace game {

class BuilderModel;
class References;

// The entries of a location's "buildings": what stands there when the location is created.

/// A required [x, z] pair of builder cells.
std::pair<int, int> ReadCellCoords(const NodePtr& node, std::string_view key);

/// A prebuilt foundation or wall.
class BuildingGradeLocationDescription {
 public:
    explicit BuildingGradeLocationDescription(const NodePtr& node);

    const std::string& Id() const { return _id; }
    int Grade() const { return _grade; }
    /// A foundation cell or a wall grid cell.
    std::pair<int, int> Position() const { return _position; }

 private:
    std::string _id;
    int _grade;
    std::pair<int, int> _position;
};

/// A prebuilt furniture piece. Its type must be that of the furniture that its id names.
class IBuildingFurnitureLocationDescription : public ITyped, public IIdentified {
 public:
    using Creation = std::unique_ptr<IBuildingFurnitureLocationDescription>(const NodePtr& node);

    virtual std::pair<int, int> Position() const = 0;
    virtual int Rotation() const = 0;
};

class BuildingFurnitureLocationDescription : public IBuildingFurnitureLocationDescription {
 public:
    explicit BuildingFurnitureLocationDescription(const NodePtr& node);

    const std::string& Type() const override { return _type; }
    const std::string& Id() const override { return _id; }
    std::pair<int, int> Position() const override { return _position; }
    int Rotation() const override { return _rotation; }

 private:
    std::string _type;
    std::string _id;
    std::pair<int, int> _position;
    int _rotation;
};

/// A stack that prebuilt furniture starts with. Parsed with the design data, so that its mistakes show then.
struct PrebuiltStack {
    explicit PrebuiltStack(const NodePtr& node);

    std::string id;
    /// Keys of the stack's save node, such as "amount" or "durability", each drawn once.
    std::vector<std::pair<std::string, std::unique_ptr<const IAmount>>> values;
    /// Counts only in chests.
    float probability;
};

class ContainerBuildingFurnitureLocationDescription : public BuildingFurnitureLocationDescription {
 public:
    explicit ContainerBuildingFurnitureLocationDescription(const NodePtr& node);
    const std::vector<PrebuiltStack>& Stacks() const { return _stacks; }

 private:
    std::vector<PrebuiltStack> _stacks;
};

class WorkbenchBuildingFurnitureLocationDescription : public BuildingFurnitureLocationDescription {
 public:
    explicit WorkbenchBuildingFurnitureLocationDescription(const NodePtr& node);

    const std::optional<PrebuiltStack>& InputStack() const { return _inputStack; }
    const std::optional<PrebuiltStack>& OutputStack() const { return _outputStack; }
    const std::optional<PrebuiltStack>& FuelStack() const { return _fuelStack; }

 private:
    std::optional<PrebuiltStack> _inputStack, _outputStack, _fuelStack;
};

class CollectionBuildingFurnitureLocationDescription : public BuildingFurnitureLocationDescription {
 public:
    explicit CollectionBuildingFurnitureLocationDescription(const NodePtr& node);
    /// The amounts that are collected already.
    const std::vector<std::pair<std::string, int>>& Collection() const { return _collection; }

 private:
    std::vector<std::pair<std::string, int>> _collection;
};

class DecorationBuildingFurnitureLocationDescription : public BuildingFurnitureLocationDescription {
 public:
    using BuildingFurnitureLocationDescription::BuildingFurnitureLocationDescription;
};

class SpawnPointBuildingFurnitureLocationDescription : public BuildingFurnitureLocationDescription {
 public:
    using BuildingFurnitureLocationDescription::BuildingFurnitureLocationDescription;
};

/// A "buildings" node: the whole prebuilt base.
struct PrebuiltBase {
    explicit PrebuiltBase(const NodePtr& node);
    /// Foundations, then walls, then furniture. `location` is the entity for which amounts are drawn.
    void Place(BuilderModel& base, const References& references, IEntity* location) const;

    std::vector<BuildingGradeLocationDescription> foundaments, walls;
    std::vector<std::unique_ptr<const IBuildingFurnitureLocationDescription>> furnitures;
};

}  // namespace game
