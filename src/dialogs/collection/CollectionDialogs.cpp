/*
 * Runs a building project's panel: it fills one tile per needed item, offers the finishing button
 * and closes once the collection is completed. OnOpen takes the collection from the parameters,
 * notes whether it was completed already and subscribes to its events and to the tiles. Items that
 * become complete meanwhile gather in `_completedItem`. OnClose hands them to the structure's
 * controller, which plays the effects after the panel has closed.
 */
#include "dialogs/collection/CollectionDialogs.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/DialogsController.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/scene/structures/CollectionStructureControllers.h"
#include "design/References.h"
#include "dialogs/collection/CollectionItemController.h"
#include "dialogs/common/Repeater.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void CollectionContainer::Read(Fields& fields) {
    Root = Object();
    fields.Need("titleLabel", TitleLabel);
    fields.Need("finalizeButton", FinalizeButton);
    fields.Need("hint", Hint);
    fields.Need("titleIcon", TitleIcon);
    fields.Need("descriptionLabel", DescriptionLabel);
    // Optional, unlike the fields above. ShowView tests the icon alone before it uses both, so a
    // panel that names the icon must name the back too.
    fields.Get("blueprintBack", BlueprintBack);
    fields.Get("blueprintIcon", BlueprintIcon);
}

bool BaseCollectionDialog::CheckUse() const {
    return Manager().Player()->GlobalMapMovement().InsideHomeLocation();
}

void BaseCollectionDialog::OnOpen() {
    // The collection is required, as it is used right away. The controller may be absent; then
    // OnClose plays no effects.
    _collection = GetParam<BuildingCollection*>("collection", nullptr);
    _collectionStructureController =
        GetParam<CollectionStructureController*>("collection_controller", nullptr);
    // Must precede ShowView, which picks the description by it. OnClose compares against it to see
    // whether the project was finished meanwhile.
    _isCompleted = _collection->IsCompleted();
    ShowView();

    const StackCounts& needed = _collection->Description().Collections();
    const auto tiles = ViewsBelow<BaseCollectionItemController>(Panel());
    // Tiles beyond the count are hidden: with 3 needed items and 5 tiles, tiles 0 to 2 are filled
    // and 3 and 4 switched off.
    const size_t count = ClampToViews(needed.size(), tiles.size(), "collection items");
    for (size_t i = 0; i < tiles.size(); ++i) {
        tiles[i]->SetActive(i < count);
        if (i >= count) continue;
        tiles[i]->Init(Manager(), ViewModel(), *_collection, needed[i].first, CheckUse());
        // Subscribed after Init on purpose: Init raises OnComplete for an item that is already
        // complete, and that must not count as progress of this showing.
        _whileShown.Add<&BaseCollectionDialog::OnItemComplete>(tiles[i]->OnComplete, this);
    }

    _whileShown.Add<&BaseCollectionDialog::OnFinalizeClick>(Container().FinalizeButton->Clicked, this);
    _whileShown.Add<&BaseCollectionDialog::CollectionOnBuilded>(_collection->Builded, this);
    _whileShown.Add<&BaseCollectionDialog::OnCompleted>(_collection->Completed, this);
    // The nest still opens once it is completed.
    Container().FinalizeButton->Object()->SetActive(!_isCompleted);
    Container().Hint->SetActive(!_collection->IsBuilded());
    Container().FinalizeButton->SetInteractable(CheckUse() && _collection->CheckComplete());
}

void BaseCollectionDialog::ShowView() {
    const CollectionView& view = Manager().References().CollectionViews()[_collection->Description().Id()];
    Container().TitleLabel->SetText(TextHelper::Translate(view.Name()));
    ShowSprite(Manager(), *Container().TitleIcon, view.TitleIcon());
    Container().DescriptionLabel->SetText(
        TextHelper::Translate(_isCompleted ? view.CompletedDescription() : view.Description()));
    if (!Container().BlueprintIcon) return;
    Container().BlueprintBack->SetEnabled(!view.HideBackground());
    ShowSprite(Manager(), *Container().BlueprintIcon, view.Sprite());
    Container().BlueprintIcon->Object()->SetLocalScale(Vector3(view.SpriteSize()));
}

void BaseCollectionDialog::OnClose() {
    for (const auto& tile : ViewsBelow<BaseCollectionItemController>(Panel())) tile->Dispose();
    // Taking the list out also empties it, so the next showing starts without these items.
    const std::vector<std::string> completed = std::exchange(_completedItem, {});
    // Finishing may have replaced the structure and its collection.
    const bool hasProgress =
        !completed.empty() || (_collection && _collection->IsCompleted() != _isCompleted);
    if (hasProgress && _collectionStructureController) _collectionStructureController->CompleteFx(completed);
}

void BaseCollectionDialog::CollectionOnBuilded() {
    Container().FinalizeButton->SetInteractable(_collection->IsBuilded());
    Container().Hint->SetActive(false);
}

void BaseCollectionDialog::OnFinalizeClick() {
    // Place and amounts are checked again at the click, because the button's state dates from the
    // opening or from the moment the amounts were reached.
    if (CheckUse() && _collection->CheckComplete()) _collection->Complete(Manager().Player());
}

void BaseCollectionDialog::OnCompleted() { Dialogs().HideDialog(); }

// Adds a notification to the base's behaviour; the dialog is told to hide first.
void DinoIncubatorCollectionDialog::OnCompleted() {
    BaseCollectionDialog::OnCompleted();
    Scene().UiController()->Notify(TextHelper::Translate("collection_rook_nest_paid"), NotifyHudType::Good,
                                   false);
}

}  // namespace game
