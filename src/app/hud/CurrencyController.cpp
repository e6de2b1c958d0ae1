/*
 * Keeps a label in step with the amount of the player's "donut" resource and turns a tap on the
 * buy button into a request for the shop dialog at its "money" category.
 */
#include "app/hud/CurrencyController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogModelView.h"
#include "app/hud/HudHelpers.h"
#include "platform/base/Math.h"
#include "platform/base/Selection.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"
#include "rules/IResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

namespace game {

void CurrencyController::Read(Fields& fields) {
    fields.Need("text", Text);
    fields.Need("buyButton", BuyButton);
}

void CurrencyController::Init(GameManager& manager) {
    _manager = &manager;
    // The player must exist by now, as its resources are read at once.
    _resource = &manager.Player()->Resources()["donut"];
    _subscriptions.Add<&CurrencyController::UpdateAmount>(_resource->AmountChanged, this);
    _subscriptions.Add<&CurrencyController::OnClickBuy>(BuyButton->Clicked, this);
    // The event reports later changes only, so the first amount is set here.
    UpdateAmount();
}

// Fractions are cut off: 7.9 shows as 7.
void CurrencyController::UpdateAmount() { Text->SetText(std::to_string(TruncateToInt(_resource->Amount()))); }

void CurrencyController::OnClickBuy() {
    PlayClickSound(*_manager);
    _manager->ModelView.DialogsModel.Selection.SetItem(
        DialogParams{"shop", {{"category", std::string("money")}}});
}

}  // namespace game
