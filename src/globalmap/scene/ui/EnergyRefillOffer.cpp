/*
 * Asks the player to confirm an energy refill and carries out the purchase. Show keeps the
 * caller's callback until the dialog closes or Cancel drops it. Accepting only runs that callback:
 * nothing in this class calls Buy, so the caller has to.
 */
#include "globalmap/scene/ui/EnergyRefillOffer.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "app/services/AnalyticsManager.h"
#include "design/References.h"
#include "globalmap/scene/MapHelpers.h"
#include "inventory/progress/ActionDescription.h"
#include "rules/prices/Price.h"
#include "world/player/Player.h"

#include <utility>

namespace game {

// The reference cast throws std::bad_cast if the action has another kind of price.
EnergyRefillOffer::EnergyRefillOffer(GameManager& manager)
    : _manager(manager),
      _action(manager.References().Actions()["refill_energy"]),
      _price(dynamic_cast<const StaticResourcePrice&>(_action.Price())) {}

// The callback must not be empty, since accepting calls it unchecked and Cancel takes an empty one
// for no open offer.
void EnergyRefillOffer::Show(std::function<void()> onAccepted) {
    _onAccepted = std::move(onAccepted);
    ConfirmResetDialog& dialog = *MapOverlayDialogs(_manager).BuyEnergyDialog;
    _subscriptions.Clear();
    _subscriptions.Add<&EnergyRefillOffer::OnBuyDialogClose>(dialog.OnClose, this);
    dialog.SetText("ui_buy_energy_dialog_question", _price.Amount());
    dialog.Show();
}

void EnergyRefillOffer::OnBuyDialogClose(bool confirmed) {
    _subscriptions.Clear();
    // Emptied before the call, so the callback may itself call Show.
    const auto onAccepted = std::exchange(_onAccepted, nullptr);
    if (confirmed) onAccepted();
}

void EnergyRefillOffer::Cancel() {
    // Unsubscribed before hiding, so a close event from Hide cannot reach this offer.
    _subscriptions.Clear();
    if (std::exchange(_onAccepted, nullptr)) MapOverlayDialogs(_manager).BuyEnergyDialog->Hide();
}

bool EnergyRefillOffer::Buy() {
    // If the check fails, nothing is spent and the shop's money category opens instead.
    if (!_action.Check(_manager.Player())) {
        _manager.ModelView.DialogsModel.Selection.SetItem(
            DialogParams{"shop", {{"category", std::string("money")}}});
        return false;
    }
    _manager.SoundManager->PlaySound("sounds_other_coin");
    _action.Make(_manager.Player());
    _manager.AnalyticsManager->ActionRefill(_action.Id(), _price.Amount());
    return true;
}

}  // namespace game
