/*
 * Moves items between the bag and the equipment when a cell is double-tapped or dropped on the
 * character preview. A valid drop is passed on to the double-tap handler, so both gestures share
 * the same rules, click sound and button update.
 */
#include "dialogs/character/InventoryStatsButtonsHandler.h"

#include "actors/CharacterModel.h"
#include "app/ClickSound.h"
#include "app/dialogs/DialogHelpers.h"
#include "dialogs/character/StatsContainer.h"
#include "dialogs/frame/InventoryUiController.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "platform/ui/RectTransform.h"

namespace game {

// The owner of the cell, compared by address, decides the direction. The cell must hold a stack,
// since the handler reads it. A bag item that cannot be used gets an explanation only if some
// equipment cell would suit it.
void InventoryStatsButtonsHandler::OnDoubleClick(InventoryCellController& view) {
    PlayClickSound(_manager);
    if (&view.Inventories() == &_character.Inventories()) {
        if (CheckUseButtonActive(&view)) {
            StackEquipBehaviour(view);
        } else if (const auto* target = FindEquipInventoryCell(*view.Cell().Stack())) {
            ExplainRefusal(view, *target);
        }
    } else if (!view.Cell().Stack()->HasTag("backpack")) {  // it could land in its own cells
        MoveOnDoubleClick(view, _character.Inventories());
    }
    UpdateTakeAllButton();
}

void InventoryStatsButtonsHandler::OnDragEnd(InventoryCellController& view) {
    // Equipment cells are left out because OnDoubleClick would take the item off.
    if (view.Cell().IsEmpty() || &view.Inventories() == &_character.Equip()) return;
    const RectTransform& preview = *_container.StatsContainer->Rotator;
    Vector2 point;
    // ScreenToLocal fills the point, so it must come before Contains.
    if (preview.ScreenToLocal(_viewModel.CurrentDrag.Item().position, point) &&
        preview.LocalRect().Contains(point)) {
        OnDoubleClick(view);
    }
}

}  // namespace game
