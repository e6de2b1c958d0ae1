/*
 * Connects the markers and triggers around a character to its controller and model. The use and
 * enemy markers pass questions on to the controller given to Init, so their answers follow its
 * present state. The bush marker works through triggers instead: it finds the character behind a
 * collider, sets its visible flag on entry, clears it on exit and remembers whom it revealed for
 * Dispose.
 */
#include "battle/targeting/CharacterMarkers.h"

#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "battle/characters/CharacterController.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/colliders/CapsuleCollider.h"

namespace game {

void UseMarckController::Init(CharacterController& controller) {
    _controller = &controller;
    Inited = true;
}

void UseMarckController::Dispose() {
    MarckController::Dispose();
    OnDestroyObject.Raise(*this);
}

// Null before Init. The radius, transform and tag getters have no such check and need Init first.
CharacterModel* UseMarckController::CharacterModel() const {
    return Inited ? &_controller->Model() : nullptr;
}
bool UseMarckController::CheckUse() const { return Inited && _controller->CheckUse(); }
float UseMarckController::Radius() const { return _controller->CharacterContainer->UseCollider->Radius(); }
SceneObject* UseMarckController::Transform() const { return _controller->GetUseTransform(); }
SceneObject* UseMarckController::MarkerTransform() const { return _controller->GetMarkerTransform(); }
Collider* UseMarckController::Collider() const { return Container.ColliderUse.Get(); }

const std::string& UseMarckController::ControllerTag() const {
    return _controller->AvatarView().UseControllerTag();
}

void EnemyMarckController::Init(CharacterController& controller) {
    _controller = &controller;
    Inited = true;
}

void EnemyMarckController::Dispose() {
    MarckController::Dispose();
    OnDestroyObject.Raise(*this);
}

CharacterModel* EnemyMarckController::CharacterModel() const {
    return Inited ? &_controller->Model() : nullptr;
}
// Taken from the mover, whereas the use marker takes its radius from the use collider.
float EnemyMarckController::Radius() const {
    return _controller->CharacterContainer->CharacterMove->Radius();
}
SceneObject* EnemyMarckController::Transform() const { return _controller->GetUseTransform(); }
SceneObject* EnemyMarckController::MarkerTransform() const { return _controller->GetMarkerTransform(); }

bool EnemyMarckController::CheckUse() const {
    if (!Inited || !_controller->CheckEnemyAttack()) return false;
    const CharacterBushState& bush = _controller->Model().BushState();
    // Refuses only a character whose bush state is on and who is not visible, which is the flag
    // that InBushVisibleMarckController sets.
    return bush.Visible() || !bush.InBushVisibleState();
}

// Asked anew on each call, because the tag can change: a trader's becomes "enemy" at the hostile
// level.
const std::string& EnemyMarckController::ControllerTag() const { return _controller->AttackTag(); }

CharacterModel* DoorTriggerController::CharacterModel() const {
    return _controller ? _controller->FindModel() : nullptr;
}

const std::string& DoorTriggerController::ControllerTag() const {
    return _controller->AvatarView().UseControllerTag();
}

CharacterModel* InBushVisibleMarckController::FindCharacter(const Collider& other) const {
    // The trigger must sit on the same object as the collider; other colliders, the dead and the
    // player are passed over.
    const auto* trigger = _inited ? other.Object()->Find<DoorTriggerController>() : nullptr;
    CharacterModel* character = trigger ? trigger->CharacterModel() : nullptr;
    if (!character || character->IsDead() || trigger->CharacterController()->IsPlayer()) return nullptr;
    return character;
}

void InBushVisibleMarckController::OnTriggerEnter(Collider& other) {
    CharacterModel* character = FindCharacter(other);
    if (!character) return;
    character->BushState().SetVisible(true);
    _visibles.emplace_back(character);
}

void InBushVisibleMarckController::OnTriggerExit(Collider& other) {
    CharacterModel* character = FindCharacter(other);
    if (!character) return;
    character->BushState().SetVisible(false);
    // Removes all entries of this character, should it have entered more than once.
    std::erase(_visibles, character);
}

void InBushVisibleMarckController::Dispose() {
    // Cleared first, so that FindCharacter ignores triggers from now on.
    _inited = false;
    // The list is moved out before the walk, so it is already empty when the flags change. Handles
    // of characters that no longer exist are skipped.
    for (const Handle<CharacterModel>& character : std::exchange(_visibles, {})) {
        if (character) character->BushState().SetVisible(false);
    }
}

}  // namespace game
