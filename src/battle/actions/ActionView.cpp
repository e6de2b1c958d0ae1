/*
 * Runs the life cycle shared by the action views, keeping the two flags and calling the hooks that
 * subclasses override.
 */
#include "battle/actions/ActionView.h"

#include "actors/CharacterModel.h"
#include "battle/characters/CharacterController.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

ActionViewBase::ActionViewBase(GameManager& manager, BattleController& battleController,
                               CharacterController& character, EntityAction& action)
    : _manager(manager), _battleController(battleController), _character(character), _action(&action) {
    // Not among the subscriptions: it must still run when the completion has just disposed this view.
    action.Completed.Add<&ActionViewBase::ActionOnCompleted>(this);
}

void ActionViewBase::Start() {
    _isPlaying = true;
    OnStart();
}

void ActionViewBase::Dispose() {
    _isPlaying = false;
    // Clear() below does not cover this one, so it is removed by hand; the handle is null if the
    // action is already gone.
    if (_action) _action->Completed.Remove<&ActionViewBase::ActionOnCompleted>(this);
    _subscriptions.Clear();
    OnDispose();
}

void ActionViewBase::ActionOnCompleted(EntityAction&) {
    // The hook runs before the flag is set, so an override still sees IsCompleted() as false.
    OnComplete();
    _isCompleted = true;
    _isPlaying = false;
}

void ActionViewBase::OnUpdate() { _character.UpdateSpeed(); }

CharacterAnimatorController& ActionViewBase::Animator() const { return _character.AnimatorController(); }

float ActionViewBase::Stat(std::string_view id) const {
    return static_cast<float>(_character.Model().Stats()[id].Amount());
}

}  // namespace game
