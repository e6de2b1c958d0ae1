#pragma once

#include "builder/model/Building.h"
#include "builder/model/furniture/FurnitureBuildingDescription.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class BuildingCollection;
class ITsNow;
class IWorkbench;
class Inventories;

/// A furniture piece of a base. Saved as {"x", "y", "rotation"} and the keys of its kind.
class IFurnitureBuilding : public Building {
 public:
    using Creation = Owned<IFurnitureBuilding>(const std::string& id,
                                               const IFurnitureBuildingDescription& description,
                                               const ITsNow& tsNow, const NodePtr& save);

    virtual const IFurnitureBuildingDescription& Description() const = 0;
    /// The rotation step that the scene chose.
    virtual int Rotation() const = 0;
    virtual void SetRotation(int rotation) = 0;
    /// False while it holds items.
    virtual bool CheckRemove() const { return true; }
    /// Creates the content of a newly placed piece; never called on load.
    virtual void Init() {}

    Event<IFurnitureBuilding&> Changed;

 protected:
    using Building::Building;
};

template <class TDescription>
class FurnitureBuilding : public IFurnitureBuilding {
 public:
    FurnitureBuilding(const std::string& id, const IFurnitureBuildingDescription& description, const ITsNow&,
                      const NodePtr& save)
        : IFurnitureBuilding(id, save),
          _description(dynamic_cast<const TDescription&>(description)),
          _rotation(_rawData, "rotation", RawNodeExtension::GetInt(save, "rotation", 0)) {}

    const TDescription& Description() const override { return _description; }
    int Rotation() const override { return _rotation; }
    void SetRotation(int rotation) override {
        _rotation = rotation;
        Changed.Raise(*this);
    }

 protected:
    /// Saves the piece's content under `key` and forwards the content's event as Changed.
    template <class Content>
    void Embed(std::string_view key, const Content& content, Event<Content&>& changed) {
        _rawData.Embed(key, content);
        changed.Add(this, [this](Content&) { Changed.Raise(*this); });
    }

 private:
    const TDescription& _description;
    Saved<int> _rotation;
};

/// A chest. Its inventories are its property "inventories".
class ContainerFurnitureBuilding : public FurnitureBuilding<ContainerFurnitureBuildingDescription> {
 public:
    ContainerFurnitureBuilding(const std::string& id, const IFurnitureBuildingDescription& description,
                               const ITsNow& tsNow, const NodePtr& save);
    ~ContainerFurnitureBuilding() override;

    game::Inventories& Inventories() const { return *_inventories; }
    const std::string& ColorId() const { return _colorId; }
    /// Does nothing when the entity cannot pay; a colour without a price throws.
    void BuyColor(IEntity* entity, const std::string& colorId);

    bool CheckRemove() const override;
    void Init() override;

 private:
    Owned<game::Inventories> LoadInventories(const NodePtr& save);

    Owned<game::Inventories> _inventories;
    Saved<std::string> _colorId;
};

class WorkbenchFurnitureBuilding : public FurnitureBuilding<WorkbenchFurnitureBuildingDescription> {
 public:
    WorkbenchFurnitureBuilding(const std::string& id, const IFurnitureBuildingDescription& description,
                               const ITsNow& tsNow, const NodePtr& save);
    ~WorkbenchFurnitureBuilding() override;

    IWorkbench& Workbench() const { return *_workbench; }

    bool CheckRemove() const override;
    void Init() override;

 private:
    Owned<IWorkbench> _workbench;
};

class CollectionFurnitureBuilding : public FurnitureBuilding<CollectionFurnitureBuildingDescription> {
 public:
    CollectionFurnitureBuilding(const std::string& id, const IFurnitureBuildingDescription& description,
                                const ITsNow& tsNow, const NodePtr& save);
    ~CollectionFurnitureBuilding() override;

    BuildingCollection& Collection() const { return *_collection; }

 private:
    Owned<BuildingCollection> _collection;
};

class DecorationFurnitureBuilding : public FurnitureBuilding<DecorationFurnitureBuildingDescription> {
 public:
    using FurnitureBuilding::FurnitureBuilding;
};

/// Where the battle scene places the player.
class SpawnPointFurnitureBuilding : public FurnitureBuilding<SpawnPointFurnitureBuildingDescription> {
 public:
    using FurnitureBuilding::FurnitureBuilding;
};

}  // namespace game
