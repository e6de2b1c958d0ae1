/*
 * Keeps the caption in step with the selected cell. A new selection and any change of the bag or
 * the equipment lead to the same Refresh, which reads the cell anew and remembers nothing about
 * the item shown before.
 */
#include "dialogs/frame/ItemDetailsController.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/Inventories.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

/// "\nArmour +2\nSpeed +4" becomes "Armour +2, Speed +4".
std::string JoinLines(std::string text) {
    if (text.starts_with('\n')) text.erase(0, 1);
    // The replacement contains no line break, so each pass removes one and the loop ends. An empty
    // text passes through unchanged.
    for (size_t at; (at = text.find('\n')) != text.npos;) text.replace(at, 1, ", ");
    return text;
}

}  // namespace

void ItemDetailsController::Read(Fields& fields) {
    fields.Need("selected", _selected);
    fields.Need("hint", _hint);
    fields.Need("name", _name);
    fields.Need("stats", _stats);
    fields.Need("description", _description);
}

void ItemDetailsController::Init(GameManager& manager, InventoryViewModel& viewModel) {
    _manager = &manager;
    _viewModel = &viewModel;
    _subscriptions.Add<&ItemDetailsController::Refresh>(viewModel.CurrentSelected.Selected, this);
    // Equipping and drinking replace the item of a cell that stays selected.
    const CharacterModel& character = manager.Player()->Character();
    _subscriptions.Add<&ItemDetailsController::Refresh>(character.Inventories().InventoryChanged, this);
    _subscriptions.Add<&ItemDetailsController::Refresh>(character.Equip().InventoryChanged, this);
    // Shows the right state from the start, before the first event arrives.
    Refresh();
}

void ItemDetailsController::Refresh() {
    const auto& cell = _viewModel->CurrentSelected.Item();
    // Nothing selected and an empty cell selected both give null, and both show the hint.
    const IInventoryStack* stack = cell ? cell->Stack() : nullptr;
    _selected->SetActive(stack != nullptr);
    _hint->SetActive(!stack);
    // The labels keep the text of the last item, which is hidden along with `_selected`.
    if (!stack) return;
    const InventoryStackView& item = ItemView(*_manager, stack->Id());
    _name->SetText(TextHelper::Translate(item.Name()));
    _stats->SetText(JoinLines(FormatItemStats(item, *stack)));
    _description->SetText(TextHelper::Translate(item.Description()));
}

}  // namespace game
