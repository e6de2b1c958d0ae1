#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"

namespace game {

class BattleController;
class CharacterController;
class DurabilityInventoryStack;
class GameManager;
class IInventoryCell;
class IInventoryStack;

/// Keeps the weapon that a character holds in step with its weapon cell, and reports when the player's
/// breaks. Owned by the character's view.
class CharacterWeaponView final : public Tracked {
 public:
    CharacterWeaponView(GameManager& manager, BattleController& battleController,
                        CharacterController& character);

    /// Puts the model's current weapon into the hands; `broken`, the old one falls to pieces first.
    void Update(bool broken);
    void Dispose();

 private:
    void OnWeaponAdded(IInventoryCell& cell, IInventoryStack& stack);
    void OnWeaponRemoved();
    void WeaponDurabilityListening(IInventoryStack* stack);
    void DetachWeapon();
    void OnWeaponDurabilityChanged(DurabilityInventoryStack& stack, int oldDurability, int newDurability);

    GameManager& _manager;
    BattleController& _battleController;
    CharacterController& _character;
    Subscriptions _subscriptions;
    bool _disposed = false;
};

}  // namespace game
