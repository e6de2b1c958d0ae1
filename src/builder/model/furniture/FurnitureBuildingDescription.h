#pragma once

#include "builder/model/furniture/FoundamentChecker.h"
#include "design/Description.h"
#include "rules/IPrice.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"

namespace game {

/// An entry of "builder_furnitures". Its type also selects the class of the piece and of its initializer.
class IFurnitureBuildingDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IFurnitureBuildingDescription>(const std::string& id,
                                                                    const NodePtr& node);
    using TypedDescription::TypedDescription;

    /// The footprint in cells.
    virtual int SizeX() const = 0;
    virtual int SizeZ() const = 0;
    /// Per base; 0 for a piece that can only be prebuilt.
    virtual int MaxAmount() const = 0;
    virtual bool NotPickable() const = 0;
    virtual const IFoundamentChecker& FoundamentChecker() const = 0;
    virtual const IPrice& BuildPrice() const = 0;
    virtual const IRequirement& BuildRequirement() const = 0;
    /// Awarded when the player has built a piece.
    virtual const IReward& BuildReward() const = 0;
    virtual const IRequirement& RemoveRequirement() const = 0;
    virtual const IReward& RemoveReward() const = 0;
};

class FurnitureBuildingDescription : public IFurnitureBuildingDescription {
 public:
    FurnitureBuildingDescription(const std::string& id, const NodePtr& node);

    int SizeX() const override { return _sizeX; }
    int SizeZ() const override { return _sizeZ; }
    int MaxAmount() const override { return _maxAmount; }
    bool NotPickable() const override { return _notPickable; }
    const IFoundamentChecker& FoundamentChecker() const override { return *_foundamentChecker; }
    const IPrice& BuildPrice() const override { return *_buildPrice; }
    const IRequirement& BuildRequirement() const override { return *_buildRequirement; }
    const IReward& BuildReward() const override { return *_buildReward; }
    const IRequirement& RemoveRequirement() const override { return *_removeRequirement; }
    const IReward& RemoveReward() const override { return *_removeReward; }

 private:
    int _sizeX;
    int _sizeZ;
    int _maxAmount;
    bool _notPickable;
    std::unique_ptr<const IFoundamentChecker> _foundamentChecker;
    std::unique_ptr<const IPrice> _buildPrice;
    std::unique_ptr<const IRequirement> _buildRequirement;
    std::unique_ptr<const IReward> _buildReward;
    std::unique_ptr<const IRequirement> _removeRequirement;
    std::unique_ptr<const IReward> _removeReward;
};

class ContainerFurnitureBuildingDescription : public FurnitureBuildingDescription {
 public:
    ContainerFurnitureBuildingDescription(const std::string& id, const NodePtr& node);

    const std::string& Inventory() const { return _inventory; }
    const std::string& DefaultColorId() const { return _defaultColorId; }
    /// By colour id, in the order in which the colours are offered.
    const Table<const IPrice>& PaintPrices() const { return _paintPrices; }

 private:
    std::string _inventory;
    std::string _defaultColorId;
    Table<const IPrice> _paintPrices;
};

class WorkbenchFurnitureBuildingDescription : public FurnitureBuildingDescription {
 public:
    WorkbenchFurnitureBuildingDescription(const std::string& id, const NodePtr& node);
    /// An id of "workbenches".
    const std::string& Workbench() const { return _workbench; }

 private:
    std::string _workbench;
};

class CollectionFurnitureBuildingDescription : public FurnitureBuildingDescription {
 public:
    CollectionFurnitureBuildingDescription(const std::string& id, const NodePtr& node);

    /// An id of "builder_collections".
    const std::string& CollectionId() const { return _collectionId; }
    /// The furniture view that takes this piece's place once the collection is complete; may be empty.
    const std::string& ReplaceFurnitureId() const { return _replaceFurnitureId; }

 private:
    std::string _collectionId;
    std::string _replaceFurnitureId;
};

class DecorationFurnitureBuildingDescription : public FurnitureBuildingDescription {
 public:
    using FurnitureBuildingDescription::FurnitureBuildingDescription;
};

class SpawnPointFurnitureBuildingDescription : public FurnitureBuildingDescription {
 public:
    using FurnitureBuildingDescription::FurnitureBuildingDescription;
};

}  // namespace game
