#include "hud/use/NeedUseBehaviors.h"

#include "actors/CharacterModel.h"
#include "actors/actions/tasks/TimedActions.h"

namespace game {

void UseNeedBehaviorBase::Run(Owned<EntityAction> action) {
    EntityAction& queued = Enqueue(std::move(action));
    _inProgress = true;
    _subscriptions.Add<&UseNeedBehaviorBase::DetachUnlockAction>(queued.Completed, this);
    _subscriptions.Add<&UseNeedBehaviorBase::DetachUnlockAction>(queued.Cleared, this);
}

void UseNeedBehaviorBase::DetachUnlockAction() {
    _inProgress = false;
    _subscriptions.Clear();
    OnEnded();
    OnComplete.Raise();
}

void UseDefecateBehavior::Action() {
    FaceTarget();
    Run(MakeOwned<DefecateAction>(_characterModel));
}

}  // namespace game
