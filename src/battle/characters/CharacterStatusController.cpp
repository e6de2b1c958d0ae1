/*
 * Mirrors two needs into animator switches, each through a checker that holds the resource and a
 * pointer to the animator method. A checker applies the state once when built, then acts only when
 * the need reaches or leaves its maximum.
 */
#include "battle/characters/CharacterStatusController.h"

#include "actors/CharacterModel.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

CharacterStatusCheker::CharacterStatusCheker(CharacterController& character, std::string_view need,
                                             Effect effect)
    : _animator(character.AnimatorController()),
      _resource(dynamic_cast<ConsumableResource*>(character.Model().Stats().Find(need))),
      _effect(effect) {
    // Without a consumable resource of that name nothing is subscribed, so IsFull never meets the
    // null pointer.
    if (!_resource) return;
    _chengeTrigger = IsFull();
    (_animator.*_effect)(_chengeTrigger);
    _subscriptions.Add<&CharacterStatusCheker::OnResourceChange>(_resource->Changed, this);
}

bool CharacterStatusCheker::IsFull() const { return _resource->Amount() == _resource->Maximum(); }

void CharacterStatusCheker::OnResourceChange() {
    const bool full = IsFull();
    // Stores the new state while comparing the old: with a maximum of 100, 99 to 100 switches on,
    // 100 to 99 switches off, 98 to 99 does nothing.
    if (std::exchange(_chengeTrigger, full) != full) (_animator.*_effect)(full);
}

CharacterStatusController::CharacterStatusController(CharacterController& character)
    : _defecateStatus(character, "defecate", &CharacterAnimatorController::SetPissMode),
      _cleanlinessStatus(character, "cleanliness", &CharacterAnimatorController::Stink) {}

void CharacterStatusController::Dispose() {
    _defecateStatus.Dispose();
    _cleanlinessStatus.Dispose();
}

}  // namespace game
