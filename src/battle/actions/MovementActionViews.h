#pragma once

#include "battle/actions/ActionView.h"

namespace game {

class MoveAction;

/// Built once per character and restarted whenever its queue runs empty.
class IdleActionView final : public ActionViewBase {
 public:
    using ActionViewBase::ActionViewBase;
};

/// Movement that the model performs by itself: the view only swaps the tool for the weapon.
class MovePathActionView : public ActionViewBase {
 public:
    using ActionViewBase::ActionViewBase;

 protected:
    void OnStart() override;
};

using FollowActionView = MovePathActionView;
using SimpleFollowActionView = MovePathActionView;

/// A joystick step: moves the character's capsule on every tick and writes the result back into the model.
class MoveActionView final : public CharacterActionViewBase<MoveAction, MovePathActionView> {
 public:
    MoveActionView(GameManager& manager, BattleController& battleController, CharacterController& character,
                   EntityAction& action);

 private:
    void OnUpdate() override {}
    void OnTick(double deltaTime);
};

}  // namespace game
