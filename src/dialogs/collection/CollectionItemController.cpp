/*
 * Shows one needed item of a collection and takes donations by drag and drop. While a matching
 * stack is dragged the tile lights up; a drop passes the stack to the collection. The tile does
 * not count for itself: the collection's change event leads back through OnItemChanged to
 * UpdateState, which sets the look and reports completion. The derived tile adds the counter, a
 * scale animation and floating texts by overriding the two virtual steps.
 */
#include "dialogs/collection/CollectionItemController.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "ui/extensions/UiExtension.h"
#include "ui/tweens/TweenVector3Animation.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr std::string_view DonationSound = "sounds_interfce_drop";

}  // namespace

void BaseCollectionItemController::Read(Fields& fields) {
    fields.Need("icon", Container.ItemIcon);
    fields.Need("highlight", Container.Highlight);
    fields.Need("countLabel", Container.CountLabel);
    fields.Need("scaleAnimation", Container.ScaleAnimation);
}

void BaseCollectionItemController::Init(GameManager& manager, InventoryViewModel& viewModel,
                                        BuildingCollection& collection, const std::string& itemId,
                                        bool canUse) {
    _manager = &manager;
    _viewModel = &viewModel;
    _collection = &collection;
    _itemId = itemId;
    _canUse = canUse;
    // The tooltip sits half the tile's height above its position, so a tile 80 units high gives
    // 40.
    InitTooltip(viewModel.ShowTooltip, Object()->Find<RectTransform>()->Size().y / 2);
    SetTooltipItem(&ItemView(manager, itemId));
    ShowItemIcon(manager, *Container.ItemIcon, itemId);

    const StackCounts& needed = collection.Description().Collections();
    // The item must be among the collection's needs, since the search result is used without a
    // test for the end. BaseCollectionDialog takes the id from this same list.
    _maxCount = std::ranges::find(needed, itemId, &StackCounts::value_type::first)->second;
    // A tile that is complete already does not listen for changes, as its amount cannot grow
    // further.
    if (!UpdateState(collection.Amounts().at(itemId)))
        _subscriptions.Add<&BaseCollectionItemController::OnItemChanged>(collection.CollectionItemChanged,
                                                                         this);
    _subscriptions.Add<&BaseCollectionItemController::OnDragBegin>(viewModel.CurrentDragBegin.Selected, this);
    _subscriptions.Add<&BaseCollectionItemController::OnDragEnd>(viewModel.CurrentDragEnd.Selected, this);
    SetActive(true);
}

void BaseCollectionItemController::Dispose() {
    ItemTooltipSource::Dispose();
    _subscriptions.Clear();
    // From here Accepts refuses every cell. The highlight is switched off by hand because the
    // subscription that would do it at the end of a drag is gone.
    _canUse = false;
    OnDragEnd();
}

bool BaseCollectionItemController::UpdateState(int amount) {
    const bool isComplete = amount == _maxCount;  // the collection never stores more
    // Raised on each call with the full amount, so Init raises it too.
    if (isComplete) OnComplete.Raise(_itemId);
    UiExtension::SetAlpha(*Container.ItemIcon, isComplete ? 1 : 0.4f);
    return isComplete;
}

bool BaseCollectionItemController::Accepts(const IInventoryCell* cell) const {
    // The order matters: the cell is tested for null and for being empty before its stack is read.
    return _canUse && cell && !cell->IsEmpty() && cell->Stack()->Id() == _itemId;
}

void BaseCollectionItemController::OnDragBegin() {
    if (Accepts(_viewModel->CurrentDragBegin.Item().Get())) Container.Highlight->SetEnabled(true);
}

void BaseCollectionItemController::OnDragEnd() { Container.Highlight->SetEnabled(false); }

void BaseCollectionItemController::OnDrop(PointerEvent& event) {
    // Without `canUse` the cell stays null, and Accepts then turns the drop down.
    const IInventoryCell* cell = _canUse ? _viewModel->DraggedBy(event) : nullptr;
    if (!Accepts(cell)) return;
    Inventories& bag = _manager->Player()->Character().Inventories();
    // The collection decides whether it takes the stack. Nothing on the tile is changed here; that
    // is left to CollectionItemChanged.
    if (_collection->CheckCollect(bag, cell->Stack())) _collection->Collect(bag, *cell->Stack());
}

void BaseCollectionItemController::OnItemChanged(BuildingCollection&, const std::string& itemId,
                                                 int oldAmount, int newAmount) {
    // The event covers the whole collection, so each tile picks out its own item.
    if (itemId == _itemId) CollectionOnCollectionItemChanged(oldAmount, newAmount);
}

void BaseCollectionItemController::CollectionOnCollectionItemChanged(int, int newAmount) {
    _manager->SoundManager->PlaySound(DonationSound);
    UpdateState(newAmount);
}

// Replaces the base version instead of calling it, so it has to play the sound itself. With 8
// needed, going from 3 to 5 floats "+2" and the item's name; going from 5 to 8 floats the
// completion notice instead.
void CollectionItemController::CollectionOnCollectionItemChanged(int oldAmount, int newAmount) {
    constexpr float TextDelay = 0.6f;  // seconds
    _manager->SoundManager->PlaySound(DonationSound);
    Container.ScaleAnimation->Play();
    if (UpdateState(newAmount)) {
        ShowFloatingText(*_manager, Object()->Position(),
                         TextHelper::Translate("ui_collection_complete_notify"), TextDelay,
                         NotifyHudType::Good);
    } else {
        const std::string name = TextHelper::Translate(ItemView(*_manager, _itemId).Name());
        ShowFloatingText(*_manager, Object()->Position(), FillText(AddString, newAmount - oldAmount, name),
                         TextDelay, NotifyHudType::Neutral);
    }
}

bool CollectionItemController::UpdateState(int amount) {
    // The base decides completeness and raises OnComplete before the counter is written. With 8
    // needed, an amount of 5 reads 5/8 with the 5 coloured, and 8 reads 8/8 in plain text.
    const bool isComplete = BaseCollectionItemController::UpdateState(amount);
    Container.CountLabel->SetText(FillText(isComplete ? CompleteCountStr : CountStr, amount, _maxCount));
    return isComplete;
}

}  // namespace game
