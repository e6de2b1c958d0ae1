#pragma once

#include "design/Namespace.h"
#include "platform/base/Subscriptions.h"

namespace game {

class CharacterAnimatorController;
class CharacterController;
class ConsumableResource;

/// Switches one effect of the animator on while a need is at its maximum. A character without that need has
/// nothing to check.
class CharacterStatusCheker {
 public:
    using Effect = void (CharacterAnimatorController::*)(bool);

    CharacterStatusCheker(CharacterController& character, std::string_view need, Effect effect);
    void Dispose() { _subscriptions.Clear(); }

 private:
    bool IsFull() const;
    void OnResourceChange();

    CharacterAnimatorController& _animator;
    ConsumableResource* _resource;
    Effect _effect;
    bool _chengeTrigger = false;  // the need was full at the last change
    Subscriptions _subscriptions;
};

/// Shows two needs on a character's body: the urgent stance and the stink. Owned by the character's view.
class CharacterStatusController {
 public:
    explicit CharacterStatusController(CharacterController& character);
    void Dispose();

 private:
    CharacterStatusCheker _defecateStatus, _cleanlinessStatus;
};

}  // namespace game
