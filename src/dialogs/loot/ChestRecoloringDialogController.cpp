/*
 * Lets the player pick a new colour for a chest, see its cost and buy it. Setup fills the swatches
 * from the chest's price table; a tap writes a swatch into the shared selection, and
 * OnColorSelected then updates the label, the cost and the confirm button. Confirming buys the
 * colour in _colorId, where an empty string means that there is nothing to buy. Hiding the dialog
 * disposes the swatches, so Setup has to run again before the next showing.
 */
#include "dialogs/loot/ChestRecoloringDialogController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "design/References.h"
#include "design/views/ChestPaintViews.h"
#include "design/views/ContentViews.h"
#include "dialogs/common/PaintCellContainer.h"
#include "dialogs/common/Repeater.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "world/player/Player.h"

namespace game {

void ChestColorButton::Read(Fields& fields) {
    fields.Need("button", Button);
    fields.Need("back", ButtonBack);
    fields.Need("highlight", ButtonHighlight);
}

void ChestColorButton::Init(const std::string& id, const ChestPaintViews& colors,
                            Selection<ChestColorButton*>& selection) {
    // Setup reuses the same swatches, so what an earlier Init left is released before a new click
    // subscription is added.
    Dispose();
    _id = id;
    _selection = &selection;
    ButtonBack->SetColor(colors[id].UiColor());
    _subscriptions.Add<&ChestColorButton::OnClick>(Button->Clicked, this);
    Object()->SetActive(true);
    SetSelected(false);
}

void ChestColorButton::SetSelected(bool state) { ButtonHighlight->SetEnabled(state); }

ChestRecoloringDialogController::ChestRecoloringDialogController() = default;
ChestRecoloringDialogController::~ChestRecoloringDialogController() = default;

void ChestRecoloringDialogController::Read(Fields& fields) {
    YesNowNotifyDialog::Read(fields);
    fields.Need("colors", Colors);
    fields.Need("paints", PricePaintList);
    fields.Need("notifyLabel", NotifyLabel);
    fields.Need("costRoot", CostRoot);
}

void ChestRecoloringDialogController::Setup(ContainerFurnitureBuilding& chest) {
    _chest = &chest;
    // A new selection carries no listeners and no item over from the last chest. The swatches keep
    // a raw pointer to it, so it has to live as long as they can be tapped.
    _colorSelection = std::make_unique<ColorSelection>();
    _chestColors =
        std::make_unique<ChestPaintViews>(Manager().References().ContentViews()["chest_colors"].ParamsNode());
    // What a chest shows whose colour is not on offer.
    _colorId.clear();
    NotifyLabel->SetEnabled(false);
    CostRoot->SetActive(false);
    ConfirmButton->SetInteractable(false);

    const Table<const IPrice>& prices = _chest->Description().PaintPrices();
    const auto buttons = ViewsBelow<ChestColorButton>(*Colors);
    const size_t shown = ClampToViews(prices.Size(), buttons.size(), "chest colours");
    ChestColorButton* current = nullptr;
    for (size_t i = 0; i < buttons.size(); ++i) {
        // If shown is 5 and there are 8 views, views 0 to 4 are filled and views 5 to 7 are
        // switched off.
        buttons[i]->Object()->SetActive(i < shown);
        if (i >= shown) continue;
        buttons[i]->Init(prices.begin()[i].id, *_chestColors, *_colorSelection);
        if (buttons[i]->Id() == _chest->ColorId()) current = buttons[i].Get();
    }
    // The listener is added before SetItem so that selecting the chest's present colour also marks
    // its swatch. If no swatch has that colour, current is null and the defaults set above stay.
    _colorSelection->Selected.Add<&ChestRecoloringDialogController::OnColorSelected>(this);
    _colorSelection->SetItem(current);
}

void ChestRecoloringDialogController::OnColorSelected(const ColorSelection&, ChestColorButton* const& old,
                                                      ChestColorButton* const& button) {
    // A repeated tap changes nothing. The check also stops the null item that Setup may select,
    // which must not reach the dereference below.
    if (old == button) return;
    if (old) old->SetSelected(false);
    button->SetSelected(true);

    const bool isOther = button->Id() != _chest->ColorId();
    // For a red chest, tapping blue stores "blue" and shows the cost; tapping red again clears the
    // id and shows the notice, so confirming would buy nothing.
    _colorId = isOther ? button->Id() : "";
    NotifyLabel->SetEnabled(!isOther);
    CostRoot->SetActive(isOther);
    // The short circuit keeps the price table from being asked for an empty id.
    ConfirmButton->SetInteractable(isOther &&
                                   _chest->Description().PaintPrices()[_colorId].Check(Manager().Player()));
    if (isOther)
        PaintCellContainer::ShowPaints(Manager(), *PricePaintList, (*_chestColors)[_colorId].Paints());
}

void ChestRecoloringDialogController::OnConfirmButtonClick() {
    if (_chest && !_colorId.empty()) _chest->BuyColor(Manager().Player(), _colorId);
    YesNowNotifyDialog::OnConfirmButtonClick();
}

void ChestRecoloringDialogController::OnHide() {
    for (const auto& button : ViewsBelow<ChestColorButton>(*Colors)) button->Dispose();
}

void ChestRecoloringDialogController::Dispose() {
    // Releases the swatches even if the dialog was never hidden first.
    OnHide();
    YesNowNotifyDialog::Dispose();
}

}  // namespace game
