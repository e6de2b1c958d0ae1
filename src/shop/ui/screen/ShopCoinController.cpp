/*
 * Shows the player's "donut" amount as a whole number and redraws it on each AmountChanged.
 */
#include "shop/ui/screen/ShopCoinController.h"

#include "app/GameManager.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

namespace game {

void ShopCoinController::Read(Fields& fields) { fields.Need("amount", _amount); }

void ShopCoinController::Init(GameManager& manager) {
    // Set first, since both the subscription and Draw use it.
    _donut = &manager.Player()->Resources()["donut"];
    _subscriptions.Add<&ShopCoinController::Draw>(_donut->AmountChanged, this);
    // Fills the label at once; the event fires only on later changes.
    Draw();
}

void ShopCoinController::Draw() { _amount->SetText(std::to_string(TruncateToInt(_donut->Amount()))); }

}  // namespace game
