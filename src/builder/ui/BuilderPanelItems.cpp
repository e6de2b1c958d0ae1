/*
 * Entries of the builder lists: a base handles clicks, background and picture, and two kinds
 * decide what to show. One keeps the grade it got at Init and redraws its price; the other mirrors
 * an inventory cell and hides while that has no furniture. The whole list shares one selection,
 * and an entry is the selected one when that holds its address. InitItem has to run before
 * ShowView, which uses the manager.
 */
#include "builder/ui/BuilderPanelItems.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/loading/LoadManager.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/StructureViews.h"
#include "builder/ui/PriceItem.h"
#include "design/References.h"
#include "inventory/IInventoryCell.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "world/player/Player.h"

namespace game {

void BuilderPanelItem::Read(Fields& fields) {
    fields.Need("icon", Icon);
    fields.Need("name", Name);
    fields.Need("background", Background);
    fields.Need("activeSprite", ActiveSprite);
    fields.Need("inactiveSprite", InactiveSprite);
}

void BuilderPanelItem::InitItem(GameManager& manager, CurrentItem& currentItem) {
    _manager = &manager;
    _currentItem = &currentItem;
    _subscriptions.Add<&BuilderPanelItem::OnClick>(Object()->Find<Button>()->Clicked, this);
    _subscriptions.Add<&BuilderPanelItem::UpdateBackground>(currentItem.Selected, this);
    // The event reports later changes only, so the first background is set by hand.
    UpdateBackground();
}

void BuilderPanelItem::Dispose() {
    _subscriptions.Clear();
    Object()->SetActive(false);
}

void BuilderPanelItem::ShowView(const StructureView& view, const std::string& sprite) {
    // Only the address is kept, so the view must live as long as the entry shows it.
    _gradeView = &view;
    Object()->SetName(view.Id());  // for play scripts
    Icon->SetSprite(_manager->LoadManager->GetSprite(sprite));
    Name->SetText(Localisation::Instance().Translate(view.Name()));
}

void BuilderPanelItem::OnClick() {
    PlayClickSound(*_manager);
    // The order matters: an entry that is already selected is not asked again, so tapping it
    // cannot raise a refusal.
    if (_currentItem->Item() != this && CanSelect()) _currentItem->SetItem(this);
}

void BuilderPanelItem::UpdateBackground() {
    Background->SetSprite(_currentItem->Item() == this ? ActiveSprite : InactiveSprite);
}

void BuildPanelItemController::Read(Fields& fields) {
    BuilderPanelItem::Read(fields);
    fields.Need("price", _price);
}

void BuildPanelItemController::Init(GameManager& manager, CurrentItem& currentItem,
                                    const GradeDescription& grade) {
    InitItem(manager, currentItem);
    _grade = &grade;
    // Needed before the first ShowView, since UpdateState reads GradeView(), which dereferences
    // this pointer.
    _gradeView = &manager.References().GradesViews()[grade.Id()];
    _subscriptions.Add<&BuildPanelItemController::UpdateState>(
        manager.Player()->Character().Inventories().InventoryChanged, this);
}

StructureType BuildPanelItemController::StructureType() const { return GradeView().StructureType(); }

SceneObject* BuildPanelItemController::CostPanelGo() const { return _price->CostPanel(); }

bool BuildPanelItemController::CanSelect() {
    if (_grade->Price().Check(_manager->Player())) return true;
    TooExpensive.Raise();
    return false;
}

void BuildPanelItemController::UpdateState() {
    // Inventory changes also reach the entries of a closed tab. They are skipped here and caught
    // up by UpdateItems when the tab opens.
    if (!Object()->IsActiveInHierarchy()) return;
    ShowView(GradeView(), GradeView().Sprite());
    _price->Show(*_manager, *_grade, 0, {1, 0, 0, 1});
}

void InventoryPanelItemController::Read(Fields& fields) {
    BuilderPanelItem::Read(fields);
    fields.Need("count", Count);
}

void InventoryPanelItemController::Init(GameManager& manager, CurrentItem& currentItem,
                                        IInventoryCell& cell) {
    InitItem(manager, currentItem);
    _cell = &cell;
    _subscriptions.Add<&InventoryPanelItemController::UpdateItem>(cell.Changed, this);
    UpdateItem();
}

void InventoryPanelItemController::Dispose() {
    BuilderPanelItem::Dispose();
    // The panel adds its listener after every Init, so a reused entry would otherwise notify it
    // several times for one change.
    OnChange.Clear();
    _cell = nullptr;
    // The prompt looks at spare entries too, and one still marked as filled would keep it hidden.
    _isEmpty = true;
}

void InventoryPanelItemController::UpdateItem() {
    const IInventoryStack* stack = _cell->Stack();
    // No stack, an amount below 1 and a stack that is not furniture are treated alike.
    const bool isEmpty = !stack || stack->GetAmount() < 1 || !stack->HasTag("furniture");
    Object()->SetActive(!isEmpty);
    if (!isEmpty) {
        const References& references = _manager->References();
        ShowView(references.FurnitureViews()[stack->Id()],
                 references.InventoryStackViews()[stack->Id()].Sprite());
        Count->SetText(std::to_string(stack->GetAmount()));
        // A single piece shows no number: 1 hides the label, 3 shows "3".
        Count->SetEnabled(stack->GetAmount() > 1);
    }
    // Raised only when the state flips: going from 3 pieces to 2 is silent, from 1 to 0 raises
    // false. The flag is stored first, so listeners that ask IsEmpty get the new answer.
    if (std::exchange(_isEmpty, isEmpty) != isEmpty) OnChange.Raise(!isEmpty);
}

}  // namespace game
