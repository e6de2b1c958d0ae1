#pragma once

#include "dialogs/frame/InventoryDialog.h"

namespace game {

class BaseCollectionItemController;
class BuildingCollection;
class CollectionStructureController;

/// The parts of a collection panel (template "inventory/CollectionPanel"); its tiles lie below it.
class CollectionContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> Root;
    Handle<Label> TitleLabel, DescriptionLabel;
    Handle<Image> TitleIcon;
    Handle<Button> FinalizeButton;
    Handle<SceneObject> Hint;
    Handle<Image> BlueprintBack, BlueprintIcon;  ///< optional
};

/// A building project: a tile for each item that it needs, and a button that finishes it. Both work only at
/// home. Parameters: "collection" (BuildingCollection*) and "collection_controller"
/// (CollectionStructureController*).
class BaseCollectionDialog : public InventoryDialog {
 protected:
    virtual const CollectionContainer& Container() const = 0;
    virtual bool CheckUse() const;
    /// Every amount is reached.
    virtual void CollectionOnBuilded();
    virtual void OnCompleted();

 private:
    SceneObject& Panel() const final { return *Container().Root; }
    void OnOpen() final;
    void OnClose() final;

    void ShowView();
    void OnItemComplete(const std::string& itemId) { _completedItem.push_back(itemId); }
    void OnFinalizeClick();

    Handle<BuildingCollection> _collection;
    Handle<CollectionStructureController> _collectionStructureController;
    std::vector<std::string> _completedItem;  // during this showing
    bool _isCompleted = false;                // when it began
};

/// The dialog "collection".
class CollectionDialog final : public BaseCollectionDialog {
 private:
    void OnInit() override { SetDialogId("collection"); }
    const CollectionContainer& Container() const override { return *Ui().CollectionContainer; }
};

/// The dialog "dino_incubator_collection", of the rook's nest.
class DinoIncubatorCollectionDialog final : public BaseCollectionDialog {
 private:
    void OnInit() override { SetDialogId("dino_incubator_collection"); }
    const CollectionContainer& Container() const override { return *Ui().DinoIncubatorContainer; }
    void OnCompleted() override;
};

}  // namespace game
