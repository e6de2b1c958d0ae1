#include "actors/actions/EntityAction.h"

namespace game {

void EntityAction::Cancel() {
    OnCancel();
    OnCanceled.Raise(*this);
    CallCompleted();
}

void EntityAction::Clear() {
    OnClear();
    Completed.Clear();
    Cleared.Raise(*this);
}

}  // namespace game
