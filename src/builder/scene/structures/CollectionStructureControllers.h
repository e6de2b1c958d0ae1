#pragma once

#include "builder/scene/structures/BuilderStructureControllerBase.h"

namespace game {

class BuildingCollection;
class CollectionFurnitureBuilding;

/// A building project that shows one more object for each kind of item that is complete.
class CollectionStructureController : public UsableStructure<> {
 public:
    explicit CollectionStructureController(std::string controllerTag = "collection")
        : UsableStructure(std::move(controllerTag)) {}
    void Read(Fields& fields) override;

    /// Null on a draft, and once a finished project has been removed.
    CollectionFurnitureBuilding* CollectionFurniture() const { return _collectionFurniture.Get(); }
    /// A hook for the dialog, which calls it on closing with the ids of the items completed meanwhile.
    virtual void CompleteFx(const std::vector<std::string>&) {}

 protected:
    virtual void OnCollectionIsCompleted() {}
    /// Awards the piece's remove reward and takes it out of the model and the scene, this controller
    /// included.
    void RemoveCompleted();

 private:
    void OnInit() override;
    void OnAttach() override;
    void UpdateView();

    std::vector<Handle<SceneObject>> CollectionObjects;  // indexed by CollectionView::Collections
    Handle<CollectionFurnitureBuilding> _collectionFurniture;
};

/// The nest.
class DinoIncubatorCollectionStructureController final : public CollectionStructureController {
 public:
    DinoIncubatorCollectionStructureController()
        : CollectionStructureController("dino_incubator_collection") {}
};

class RadioStructureController final : public CollectionStructureController {
 public:
    void ShowCompleteMessage();
    /// Shows the game's ending as soon as the wireless is finished, not only on its next use.
    void CompleteFx(const std::vector<std::string>&) override;
};

/// Gives way to another furniture piece when it is completed.
class ReplaceCollectionStructureController final : public CollectionStructureController {
 private:
    void OnCollectionIsCompleted() override;
};

/// Disappears when it is completed; its reward makes the vehicle available.
class TransportCollectionStructureController final : public CollectionStructureController {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> TransportRoot;  ///< where the vehicle takes shape
    Handle<SceneObject> MeshGo;         ///< the building site around it

 private:
    void OnCollectionIsCompleted() override { RemoveCompleted(); }
};

}  // namespace game
