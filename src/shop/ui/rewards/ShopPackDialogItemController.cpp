/*
 * Fills reward cells with an icon, an amount and a frame, and shows a tooltip while a filled cell
 * is pressed. FillRow and FillGrid pair entries with cells by index. Init keeps a copy of the
 * entry in _info, and that copy is what marks a cell as filled for TurnOff and the pointer
 * handlers. The cells are reused, so each fill empties a cell before it sets it again.
 */
#include "shop/ui/rewards/ShopPackDialogItemController.h"

#include "app/dialogs/DialogHelpers.h"
#include "platform/scene/Fields.h"

#include <algorithm>

namespace game {

namespace {
constexpr size_t CellsInRow = 4;
}  // namespace

void ShopPackDialogItemController::FillRow(const Cells& cells, GameManager& manager,
                                           const std::vector<SingleRewardInfo>& entries,
                                           TooltipController* tooltip) {
    // Entries beyond the last cell are dropped: with 4 cells and 6 entries the first 4 are shown.
    for (size_t i = 0; i < cells.size(); ++i) {
        // Comes before Init, which does not touch the frame, so a frame from an earlier fill would
        // stay.
        cells[i]->TurnOff();
        cells[i]->Object()->SetActive(i < entries.size());
        if (i < entries.size()) cells[i]->Init(manager, entries[i], tooltip);
    }
}

void ShopPackDialogItemController::FillGrid(const Cells& cells, GameManager& manager,
                                            const std::vector<SingleRewardInfo>& entries,
                                            TooltipController* tooltip,
                                            const std::vector<std::string>& framedIds) {
    FillRow(cells, manager, entries, tooltip);
    // Rounds up to full rows: 5 entries give (5 + 3) / 4 = 2 rows, so cells 5 to 7 appear empty,
    // and no entries give no rows. The loop stops earlier if there are fewer cells.
    const size_t rows = (entries.size() + CellsInRow - 1) / CellsInRow;
    for (size_t i = 0; i < std::min(cells.size(), rows * CellsInRow); ++i) {
        cells[i]->Object()->SetActive(true);
        // The index is tested first because the cells that complete the row have no entry to read.
        cells[i]->SetFramed(i < entries.size() && std::ranges::count(framedIds, entries[i].Id));
    }
}

void ShopPackDialogItemController::Read(Fields& fields) {
    fields.Need("icon", _container.Icon);
    fields.Need("count", _container.Count);
    fields.Need("frame", _container.FrameControl);
}

void ShopPackDialogItemController::Init(GameManager& manager, const SingleRewardInfo& info,
                                        TooltipController* tooltip) {
    _info = info;
    _tooltip = tooltip;
    _container.Icon->Object()->SetActive(true);
    ShowPicture(manager, *_container.Icon, info.SpriteId, info.Material);
    _container.Count->Object()->SetActive(info.ShowAmount && info.Amount > 1);
    _container.Count->SetText(info.GetFormattedAmount());
}

void ShopPackDialogItemController::Init(GameManager& manager, const SingleRewardResultInfo& result,
                                        TooltipController* tooltip) {
    // A result has no ShowAmount or AmountFormat, so the defaults apply: the amount is shown when
    // it is above 1, in the "simple" format.
    SingleRewardInfo info{result};
    info.Material.clear();
    Init(manager, info, tooltip);
}

void ShopPackDialogItemController::TurnOff() {
    // Takes the entry out and tests it in one step, so a cell that is already empty is left alone.
    if (!std::exchange(_info, std::nullopt)) return;
    _container.Icon->Object()->SetActive(false);
    _container.Count->Object()->SetActive(false);
    SetFramed(false);
    if (_tooltip) _tooltip->Hide();
}

void ShopPackDialogItemController::OnPointerDown(PointerEvent&) {
    if (_info) ShowTooltip(_tooltip.Get(), *Object(), {0.5f, 0}, _info->Name, _info->Description);
}

void ShopPackDialogItemController::OnPointerUp(PointerEvent&) {
    // A cell that was emptied while pressed has hidden its tooltip in TurnOff, so the release has
    // nothing to do.
    if (_info && _tooltip) _tooltip->HideOnceRead();
}

}  // namespace game
