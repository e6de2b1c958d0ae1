#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"

namespace game {

class CharacterController;
class IState;
class References;

/// Sneaking and hiding of one character: switches the sneak animation, keeps the state "in_bush_not_visible"
/// on while the character sneaks inside a bush, and hides its body then. Owned by the character's view.
class CharacterStealthView {
 public:
    CharacterStealthView(const References& references, CharacterController& character);

    /// Null for a character that cannot sneak.
    IState* StealthState() const { return _stealthState; }
    bool CheckStealth() const;
    void SetStealthState(bool value);
    void Update();
    void DrawInBushVisibleState(bool visible);
    void Dispose() { _subscriptions.Clear(); }

 private:
    void MakeAction(std::string_view actionId);
    void OnStealthStateChanged();
    void UpdateInBushState();
    void InBushNotVisibleStateOnChanged(IState& state);

    const References& _references;
    CharacterController& _character;
    IState* _stealthState;
    IState* _inBushNotVisibleState;
    Subscriptions _subscriptions;
};

}  // namespace game
