#pragma once

#include "battle/actions/AttackActionViews.h"

namespace game {

class ArrowController;
class ArrowLocationAction;
class BowAttackAction;

/// Draws the bow with a pooled arrow in the hand and, at the release, hands that arrow to its flight.
class BowAttackActionView final : public CharacterActionViewBase<BowAttackAction, AttackActionView> {
 public:
    BowAttackActionView(GameManager& manager, BattleController& battleController,
                        CharacterController& character, EntityAction& action);

 private:
    void OnStart() override;
    void OnUpdate() override;
    void OnDispose() override;

    void TakeArrow();
    int PickBodyPart(const ArrowLocationAction& arrow) const;
    void OnOverchargeStarted();
    void OnArrowLaunched(const std::shared_ptr<ArrowLocationAction>& arrow);
    void OnCleared() { _isPlaying = false; }
    void OnCanceled();

    const int _hitState;
    Handle<ArrowController> _arrowController;  // from the draw to the release
};

}  // namespace game
