#pragma once

#include "battle/characters/CharacterController.h"

namespace game {

/// The trader. Each weapon hit raises their aggression level and draws a warning; at level 4 they refuse to
/// trade and fight, until the player has taken three hits.
class TraderCharacterController final : public CharacterController {
 public:
    /// Alive, not hostile, and with an offer.
    bool CheckUse() const override;
    const std::string& AttackTag() const override;

 private:
    void OnInit() override;
    void UpdateBodyparts();
    void InitAggression();
    void ResetAgression();
    void OnHit();
    void OnHitPlayer();

    int _hitCounter = 0;  // hits on the player until the trader calms down
};

}  // namespace game
