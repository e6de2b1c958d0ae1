/*
 * Keeps a character's sneaking pose and its visibility in bushes in step with two model states.
 * Requests run as actions, and the view reacts to the states' change events rather than to the
 * request. A change of stealth or of bushes re-evaluates hiding, and a change of the hiding state
 * then reaches the renderer, minimap icon, animator and name.
 */
#include "battle/characters/CharacterStealthView.h"

#include "actors/CharacterModel.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/ui/elements/Label.h"
#include "rules/IState.h"
#include "rules/states/States.h"

namespace game {

CharacterStealthView::CharacterStealthView(const References& references, CharacterController& character)
    : _references(references),
      _character(character),
      _stealthState(character.Model().States().Values().Find("player_stealth")),
      _inBushNotVisibleState(character.Model().States().Values().Find("in_bush_not_visible")) {
    // Subscribed before the initial stealth call below, so a change of the hiding state made by
    // that call is already heard.
    if (_inBushNotVisibleState) {
        _subscriptions.Add<&CharacterStealthView::InBushNotVisibleStateOnChanged>(
            _inBushNotVisibleState->Changed, this);
    }
    if (_stealthState) {
        _subscriptions.Add<&CharacterStealthView::OnStealthStateChanged>(_stealthState->Changed, this);
        _subscriptions.Add<&CharacterStealthView::UpdateInBushState>(
            character.Model().BushState().BushChanged, this);
        // The states are saved, so the character may arrive sneaking, but never inside a bush.
        if (CheckStealth()) OnStealthStateChanged();
    }
}

bool CharacterStealthView::CheckStealth() const { return _stealthState && _stealthState->Activated(); }

void CharacterStealthView::SetStealthState(bool value) {
    if (_stealthState) MakeAction(value ? "stealth_switch_on" : "stealth_switch_off");
}

void CharacterStealthView::MakeAction(std::string_view actionId) {
    const ActionDescription& action = _references.Actions()[actionId];
    // An action whose check fails is dropped silently, and the state stays as it was.
    if (action.Check(&_character.Model())) action.Make(&_character.Model());
}

void CharacterStealthView::OnStealthStateChanged() {
    _character.AnimatorController().SetSneakMode(CheckStealth());
    UpdateInBushState();
}

void CharacterStealthView::UpdateInBushState() {
    if (!_inBushNotVisibleState) return;
    // Both conditions are needed: standing upright in a bush does not hide, and leaving one of two
    // overlapping bushes keeps a sneaking character hidden.
    const bool hidden = CheckStealth() && !_character.Model().BushState().Bushes().empty();
    MakeAction(hidden ? "in_bush_not_visible_switch_on" : "in_bush_not_visible_switch_off");
}

void CharacterStealthView::InBushNotVisibleStateOnChanged(IState& state) {
    // The model's flag has to be set first, because Update reads it back.
    _character.Model().BushState().SetInBushVisibleState(state.Activated());
    Update();
}

void CharacterStealthView::Update() {
    // A corpse keeps the visibility it had.
    if (!_inBushNotVisibleState || _character.IsDead()) return;
    const CharacterBushState& bush = _character.Model().BushState();
    // Players always see their own character.
    DrawInBushVisibleState(_character.IsPlayer() || bush.Visible() || !bush.InBushVisibleState());
}

void CharacterStealthView::DrawInBushVisibleState(bool visible) {
    const CharacterContainer& container = *_character.CharacterContainer;
    // The mesh renderer's enabled flag serves as the record of what is shown, so repeated calls
    // with the same value touch nothing.
    if (visible == container.MeshRenderer->IsEnabled()) return;
    container.MeshRenderer->SetEnabled(visible);
    if (container.MiniMapIconLive) container.MiniMapIconLive->SetActive(visible);
    _character.AnimatorController().SetVisible(visible);
    // A label that is switched off stays hidden even when the character reappears.
    if (container.NameTransform)
        container.NameTransform->SetActive(visible && container.TextName->IsEnabled());
}

}  // namespace game
