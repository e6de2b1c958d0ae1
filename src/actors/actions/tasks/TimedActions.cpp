/*
 * Each action here holds the character's queue for a time. An update adds deltaTime to a running
 * total, and CallCompleted follows once the total reaches the limit. NeedAction alone resets its
 * total in Init; the others count from construction, so one object serves one run.
 */
#include "actors/actions/tasks/TimedActions.h"

#include "actors/CharacterModel.h"
#include "design/References.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/UnlockModel.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

UnlockLootObjectAction::UnlockLootObjectAction(CharacterModel& character, IEntity& lootEntity,
                                               UnlockModel& unlockModel)
    : EntityAction("unlock_loot", character), _lootEntity(&lootEntity), _unlockModel(&unlockModel) {}

UnlockLootObjectAction::~UnlockLootObjectAction() = default;

void UnlockLootObjectAction::Update(double deltaTime) {
    // An empty handle ends the action before time is counted or anything is unlocked.
    if (!_lootEntity || !_unlockModel) return Cancel();
    _elapsedTime += deltaTime;
    Character().ChangeSpeed(0);
    if (_elapsedTime < _unlockModel->Description().UnlockDuration()) return;
    _unlockModel->Unlock(_lootEntity.Get());
    CallCompleted();
}

NeedAction::NeedAction(std::string_view need, CharacterModel& character, float duration)
    : EntityAction(need, character), _duration(duration) {
    _unbroken = _blockUi = true;
}

void NeedAction::Init() {
    _used = false;
    _elapsedTime = 0;
}

void NeedAction::Update(double deltaTime) {
    // exchange returns the old flag, so the stat, whose id is the action's type, is zeroed on the
    // first update after Init and not again.
    if (!std::exchange(_used, true)) Character().Stats()[Type()].SetAmount(0);
    _elapsedTime += deltaTime;
    Character().ChangeSpeed(0);
    if (_elapsedTime < _duration) return;
    OnFinished();
    CallCompleted();
}

void DefecateAction::OnFinished() {
    const ActionDescription& action = References::Instance().Actions()["use_defecate"];
    // A failed check skips the design action, but NeedAction::Update still completes.
    if (action.Check(&Character())) action.Make(&Character());
}

void EmotionAction::Update(double deltaTime) {
    // Without a positive delay the timer stands still and the action never completes itself. In
    // DelayAction a delay of 0 completes on the first update.
    if (_delay <= 0) return;
    _timer += deltaTime;
    if (_timer >= _delay) CallCompleted();
}

DelayAction::DelayAction(CharacterModel& character, float delay, bool stopMove, bool blockUi)
    : EntityAction("delay", character), _delay(delay), _stopMove(stopMove) {
    _unbroken = _modelAction = true;
    _blockUi = blockUi;
}

void DelayAction::Update(double deltaTime) {
    if (_stopMove) Character().ChangeSpeed(0);
    _timer += deltaTime;
    if (_timer >= _delay) CallCompleted();
}

}  // namespace game
