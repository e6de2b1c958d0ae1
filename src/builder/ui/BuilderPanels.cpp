/*
 * Fills the two builder lists and turns a choice in them into a draft in the scene. Opening a
 * panel refreshes its entries through UpdateItems, closing it clears the selection. A tapped entry
 * puts itself into _currentItem, whose event leads to OnItemSelected and from there to the
 * BuilderController. The build list is made once in Init, while the furniture list is matched to
 * the player's cells at each opening and reuses its entries.
 */
#include "builder/ui/BuilderPanels.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/BuilderController.h"
#include "design/References.h"
#include "inventory/IInventoryCell.h"
#include "inventory/Inventories.h"
#include "inventory/Inventory.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ScrollList.h"
#include "world/player/Player.h"

namespace game {

void BuilderPanelControllerBase::Read(Fields& fields) {
    fields.Need("scroll", ScrollRect);
    fields.Need("content", _content);
    fields.Need("item", _itemTemplate);
}

void BuilderPanelControllerBase::Init(GameManager& manager, BuilderController& builderController,
                                      Selection<std::string>& notify) {
    _manager = &manager;
    _builderController = &builderController;
    _notify = &notify;
    _subscriptions.Add<&BuilderPanelControllerBase::OnSelectionChanged>(_currentItem.Selected, this);
}

void BuilderPanelControllerBase::SetActive(bool state) {
    // Must precede UpdateItems, because build entries skip their update while they are inactive in
    // the hierarchy.
    Object()->SetActive(state);
    state ? UpdateItems() : ResetSelection();
}

SceneObject& BuilderPanelControllerBase::AddItem() {
    if (SceneObject* item = Template::Make(GetWorld(), _itemTemplate, _content.Get())) return *item;
    throw std::runtime_error("a builder panel cannot make \"" + _itemTemplate + "\"");
}

void BuilderPanelControllerBase::Notify(std::string_view term) {
    if (!term.empty()) _notify->SetItem(Localisation::Instance().Translate(term));
}

void BuilderPanelControllerBase::OnSelectionChanged() {
    // A cleared selection arrives here as null and leaves the scene alone, so resetting a list
    // does not itself destroy a draft.
    if (const BuilderPanelItem* item = _currentItem.Item()) OnItemSelected(*item);
}

void BuilderPanelControllerBase::OnItemSelected(const BuilderPanelItem& item) {
    // A move, a selected structure and an older draft are all ended before the new draft begins.
    _builderController->CancelMoving();
    _builderController->DeselectStructure();
    _builderController->DestroyDraft();
    _builderController->StartBuilding(item.GradeView(), true);
    // Shows only when there was no place for a draft.
    Notify(_builderController->PlacementHint(item.GradeView()));
    // Otherwise the entry would ignore the next tap, even after the player has made room.
    if (!_builderController->HasDraft()) ResetSelection();
}

void BuildPanelController::Init(GameManager& manager, BuilderController& builderController,
                                Selection<std::string>& notify) {
    BuilderPanelControllerBase::Init(manager, builderController, notify);
    const References& references = manager.References();
    for (const auto* table : {&references.BuilderFoundaments(), &references.BuilderWalls()}) {
        for (const auto& [id, description] : *table) {
            auto& item = _items.emplace_back(AddItem().Find<BuildPanelItemController>());
            item->Init(manager, _currentItem, description->GradeAt(0));
            item->TooExpensive.Add<&BuildPanelController::OnTooExpensive>(this);
        }
    }
}

void BuildPanelController::Dispose() {
    // The member is emptied before the loop, so a second Dispose finds nothing to do and a later
    // Init starts a fresh list.
    for (const auto& item : std::exchange(_items, {})) item->Dispose();
    BuilderPanelControllerBase::Dispose();
}

void BuildPanelController::UpdateItems() {
    for (const auto& item : _items) item->UpdateState();
}

void BuildPanelController::OnTooExpensive() { Notify("build_button_not_enough_materials"); }

void InventoryPanelController::Read(Fields& fields) {
    BuilderPanelControllerBase::Read(fields);
    fields.Need("prompt", PromptLabel);
}

void InventoryPanelController::Dispose() {
    ClearItems();
    BuilderPanelControllerBase::Dispose();
}

void InventoryPanelController::ClearItems() {
    // The entries stay in _items, hidden and without a cell, until UpdateItems needs them again.
    for (const auto& item : _items) item->Dispose();
}

void InventoryPanelController::UpdateItems() {
    ClearItems();
    size_t index = 0;
    for (const auto& part : _manager->Player()->Character().Inventories().InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            // Entries are made only when the kept ones run out: after 20 cells, an opening with 24
            // adds 4, and one with 18 leaves the last 2 disposed and hidden.
            if (index == _items.size()) _items.emplace_back(AddItem().Find<InventoryPanelItemController>());
            InventoryPanelItemController& item = *_items[index++];
            item.Init(*_manager, _currentItem, *cell);
            // Added after Init, so the first fill of each entry does not call back; the prompt is
            // updated once, after the loop.
            item.OnChange.Add<&InventoryPanelController::OnChange>(this);
        }
    }
    UpdatePrompt();
}

void InventoryPanelController::OnChange(bool shown) {
    // The event does not tell which entry ran out, so the selection is dropped whichever it was.
    if (!shown) ResetSelection();
    UpdatePrompt();
}

void InventoryPanelController::UpdatePrompt() {
    // Also true for an empty list, so a player without any cells sees the prompt.
    PromptLabel->SetEnabled(std::ranges::all_of(_items, [](const auto& item) { return item->IsEmpty(); }));
}

void InventoryPanelController::SetCell(const IInventoryCell& cell) {
    for (const auto& item : _items) {
        // Spare entries hold a null cell and cannot match. If the cell has no furniture, the
        // selection stays as it was.
        if (item->Cell() == &cell && !item->IsEmpty()) return _currentItem.SetItem(item.Get());
    }
}

}  // namespace game
