/*
 * Shows the progress of a collection project and decides what happens when it is finished.
 * Attaching subscribes to the model's collection, whose item changes refresh the visible objects
 * and whose completion calls a hook that does nothing by default. Two subclasses use that hook to
 * remove the piece, and one of them then puts another piece of furniture in its place.
 */
#include "builder/scene/structures/CollectionStructureControllers.h"

#include "app/GameManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "builder/scene/BuilderController.h"
#include "design/References.h"
#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "world/player/Player.h"

namespace game {

void CollectionStructureController::Read(Fields& fields) {
    fields.Get("collectionObjects", CollectionObjects);
}

void CollectionStructureController::OnInit() {
    // Everything starts hidden, and a draft stays that way because only OnAttach calls UpdateView.
    for (const Handle<SceneObject>& object : CollectionObjects) object->SetActive(false);
}

void CollectionStructureController::OnAttach() {
    _collectionFurniture = &dynamic_cast<CollectionFurnitureBuilding&>(*Building());
    BuildingCollection& collection = _collectionFurniture->Collection();
    _subscriptions.Add<&CollectionStructureController::UpdateView>(collection.CollectionItemChanged, this);
    _subscriptions.Add<&CollectionStructureController::OnCollectionIsCompleted>(collection.Completed, this);
    // The events report only later changes, so progress already in the model has to be shown here.
    UpdateView();
}

void CollectionStructureController::UpdateView() {
    const BuildingCollection& collection = _collectionFurniture->Collection();
    // A built project shows all its objects without looking at the amounts.
    if (collection.IsBuilded()) {
        for (const Handle<SceneObject>& object : CollectionObjects) object->SetActive(true);
        return;
    }
    const CollectionView& view = Manager().References().CollectionViews()[collection.Description().Id()];
    for (const auto& [id, required] : collection.Description().Collections()) {
        // The view maps an item id to a position in CollectionObjects; an id it doesn't list gives
        // -1 and is skipped.
        const int index = CountOf(view.Collections(), id, -1);
        // An object appears only when its item is complete: with 5 required, an amount of 4 keeps
        // it hidden and 5 shows it. A position beyond the end of CollectionObjects throws.
        if (index >= 0) CollectionObjects.at(index)->SetActive(collection.Amounts().at(id) == required);
    }
}

void CollectionStructureController::RemoveCompleted() {
    const CollectionFurnitureBuilding& piece = *_collectionFurniture;
    piece.Description().RemoveReward().Award(Manager().Player());
    BuilderController().FurnitureDestroyInModel({piece.X(), piece.Y()});
    BuilderController().DestroyBuilding(StructureView(),
                                        BuilderController::GetViewCoords(piece.X(), piece.Y()), false);
}

void TransportCollectionStructureController::Read(Fields& fields) {
    // The base class reads the collection objects, which UpdateView needs here too.
    CollectionStructureController::Read(fields);
    fields.Need("transportRoot", TransportRoot);
    fields.Need("mesh", MeshGo);
}

void RadioStructureController::ShowCompleteMessage() {
    Manager().ModelView.DialogsModel.OverlayDialogs()->CompleteRadioDialog->Show();
}

void RadioStructureController::CompleteFx(const std::vector<std::string>&) {
    if (CollectionFurniture()->Collection().IsCompleted()) ShowCompleteMessage();
}

void ReplaceCollectionStructureController::OnCollectionIsCompleted() {
    const CollectionFurnitureBuilding& piece = *CollectionFurniture();
    // Cell, rotation and replacement view are taken from the piece now, because RemoveCompleted
    // takes it out of the model.
    const BuilderCellCoords cell = BuilderController::GetViewCoords(piece.X(), piece.Y());
    const int rotation = piece.Rotation();
    const game::StructureView& view =
        Manager().References().FurnitureViews()[piece.Description().ReplaceFurnitureId()];
    // The old piece has to go first, since the replacement is placed on the same cell.
    RemoveCompleted();

    game::BuilderController& builder = BuilderController();
    game::Building* replacement = nullptr;
    // The model decides first and fills in the replacement; the scene object is built only on OK.
    // On failure the error is logged and the cell is left without the replacement, as the old
    // piece is already removed.
    if (builder.TryCompleteFurnitureBuildingInModel(view, rotation, replacement, false, cell) !=
        ECheckPlaceFurnitureState::OK) {
        return LogError("\"" + view.Id() + "\" cannot be placed where \"" + StructureView().Id() +
                        "\" stood");
    }
    builder.CompleteBuilding(*replacement, view, cell, rotation, true);
}

}  // namespace game
