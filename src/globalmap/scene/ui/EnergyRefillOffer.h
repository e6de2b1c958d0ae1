#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"

#include <functional>

namespace game {

class ActionDescription;
class GameManager;
class StaticResourcePrice;

/// Offers the action "refill_energy" for silver when a run costs more energy than the player has.
class EnergyRefillOffer {
 public:
    /// Throws unless the action has a static resource price.
    explicit EnergyRefillOffer(GameManager& manager);

    /// Opens the question. The callback runs once, if the player accepts.
    void Show(std::function<void()> onAccepted);
    /// Pays and refills; when the silver is short, opens the shop and returns false.
    bool Buy();
    /// Closes the question if it is open.
    void Cancel();

 private:
    void OnBuyDialogClose(bool confirmed);

    GameManager& _manager;
    const ActionDescription& _action;
    const StaticResourcePrice& _price;
    std::function<void()> _onAccepted;  // set while the question is open
    Subscriptions _subscriptions;
};

}  // namespace game
