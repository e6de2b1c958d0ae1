/*
 * Ends an action early: cancelling still raises `Completed`, clearing drops its subscribers first.
 */
#include "actors/actions/EntityAction.h"

namespace game {

void EntityAction::Cancel() {
    OnCancel();
    CallCanceled();
    CallCompleted();
}

void EntityAction::Clear() {
    OnClear();
    Completed.Clear();
    CallCleared();
}

}  // namespace game
