/*
 * Pairs each kind of prebuilt furniture with the placement entry that describes its content. The
 * template base casts both to their concrete types in its constructor and rejects a mismatch, so
 * the Init() of a derived class can use the two pointers without testing them. An initializer is
 * meant to be created for one placed piece, run once and dropped.
 */
#pragma once

#include "builder/model/furniture/FurnitureBuilding.h"
#include "builder/model/prebuilt/BuildingLocationDescriptions.h"

namespace game {

/// Fills a prebuilt furniture piece with its starting content, once, right after BuilderModel has placed it.
class IFurnitureInitializer {
 public:
    using Creation =
        std::unique_ptr<IFurnitureInitializer>(IEntity* location, IFurnitureBuilding& furniture,
                                               const IBuildingFurnitureLocationDescription& placement);

    // Initializers are owned through a unique_ptr to this interface, so deleting one must reach
    // the derived destructor.
    virtual ~IFurnitureInitializer() = default;
    virtual void Init() = 0;
};

template <class TFurnitureModel, class TFurnitureLocationDescription>
class FurnitureInitializer : public IFurnitureInitializer {
 public:
    // A pointer dynamic_cast yields null on a mismatch instead of throwing, which lets the
    // constructor report both types. If the furniture is a workbench but its placement entry is of
    // the container kind, the second cast gives null and the exception names the piece, the
    // entry's type and the expected type.
    FurnitureInitializer(IEntity* location, IFurnitureBuilding& furniture,
                         const IBuildingFurnitureLocationDescription& placement)
        : _location(location),
          _furnitureModel(dynamic_cast<TFurnitureModel*>(&furniture)),
          _furnitureLocationDescription(dynamic_cast<const TFurnitureLocationDescription*>(&placement)) {
        if (_furnitureModel && _furnitureLocationDescription) return;
        throw std::invalid_argument("prebuilt \"" + furniture.Id() + "\" has the type \"" + placement.Type() +
                                    "\" instead of \"" + furniture.Description().Type() + "\"");
    }

 protected:
    IEntity* const _location;  // the entity for which amounts are drawn
    // Both pointers refer to objects owned elsewhere, so the piece and its placement entry must
    // outlive the initializer.
    TFurnitureModel* const _furnitureModel;
    const TFurnitureLocationDescription* const _furnitureLocationDescription;
};

class ContainerFurnitureInitializer
    : public FurnitureInitializer<ContainerFurnitureBuilding, ContainerBuildingFurnitureLocationDescription> {
 public:
    using FurnitureInitializer::FurnitureInitializer;
    void Init() override;
};

class WorkbenchFurnitureInitializer
    : public FurnitureInitializer<WorkbenchFurnitureBuilding, WorkbenchBuildingFurnitureLocationDescription> {
 public:
    using FurnitureInitializer::FurnitureInitializer;
    void Init() override;
};

class CollectionFurnitureInitializer
    : public FurnitureInitializer<CollectionFurnitureBuilding,
                                  CollectionBuildingFurnitureLocationDescription> {
 public:
    using FurnitureInitializer::FurnitureInitializer;
    void Init() override;
};

// Has no content to add, yet is still needed: constructing it checks that the placement entry is
// of the decoration kind.
class DecorationFurnitureInitializer
    : public FurnitureInitializer<DecorationFurnitureBuilding,
                                  DecorationBuildingFurnitureLocationDescription> {
 public:
    using FurnitureInitializer::FurnitureInitializer;
    void Init() override {}
};

// As with decorations, only the type check in the constructor has an effect.
class SpawnPointFurnitureInitializer
    : public FurnitureInitializer<SpawnPointFurnitureBuilding,
                                  SpawnPointBuildingFurnitureLocationDescription> {
 public:
    using FurnitureInitializer::FurnitureInitializer;
    void Init() override {}
};

}  // namespace game
