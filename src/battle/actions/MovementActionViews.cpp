/*
 * Links movement actions to the character on screen. A path movement only changes what the
 * character holds when it starts. A joystick step listens to its action's tick, moves the physics
 * capsule and then copies the resulting position, angle and speed to the model, so that obstacles
 * count.
 */
#include "battle/actions/MovementActionViews.h"

#include "actors/CharacterModel.h"
#include "actors/actions/movement/MoveAction.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "platform/base/math/Heading.h"
#include "platform/physics/CharacterMover.h"

namespace game {

void MovePathActionView::OnStart() {
    Animator().SetTool("");
    _character.UpdateCurrentWeapon(false);
}

MoveActionView::MoveActionView(GameManager& manager, BattleController& battleController,
                               CharacterController& character, EntityAction& action)
    : CharacterActionViewBase(manager, battleController, character, action) {
    _subscriptions.Add<&MoveActionView::OnTick>(Action().OnTick, this);
}

void MoveActionView::OnTick(double deltaTime) {
    if (deltaTime <= 0) return;
    const MoveAction& action = Action();
    const CharacterContainer& container = *_character.CharacterContainer;
    CharacterModel& model = _character.Model();

    const float speed = action.GetSpeed(model);
    container.CharacterMove->SetEnabled(true);
    container.CharacterMove->Move(action.Direction() * speed);

    // Read before SetPosition overwrites it, to measure the real step below. The limit applies to
    // the squared distance: a step of 0.003 gives 0.000009 and counts as standing, 0.004 gives
    // 0.000016 and counts as moving.
    const Vector3 oldPosition = model.Position();
    _character.UpdateSpeed();
    model.SetPosition(container.Transfrom->LocalPosition(), false);
    model.SetRotation({0, action.Angle(), 0});
    // Pushing against a wall counts as standing still.
    model.ChangeSpeed(SqrDistance(oldPosition, model.Position()) >= 1e-5f ? speed : 0);
}

}  // namespace game
