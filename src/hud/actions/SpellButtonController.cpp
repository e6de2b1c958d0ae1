/*
 * Keeps a level-locked button in step with the player's level and plays a spoken phrase when the
 * unlocked button is released. SwitchState is the one place that works out the lock; Init calls it
 * once and subscribes it to language and level changes, and the pointer handlers read only the
 * cached flag. The coroutine handle doubles as the busy flag, so one phrase has to end before the
 * next can start.
 */
#include "hud/actions/SpellButtonController.h"

#include "actors/NotifyHudType.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "app/hud/NotifyHudType.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr int PhraseCount = 4;

}  // namespace

void SpellButtonContainer::Read(Fields& fields) {
    RootTransform = fields.Object();
    fields.Need("lock", Icon);
    fields.Need("icon", UnlockIcon);
    fields.Need("label", Label);
    fields.Need("lockTerm", TextBefore);
    fields.Need("unlockLevel", UnlockLevel);
}

void SpellButtonController::Init(GameManager& manager, BattleController& battleController) {
    _battleController = &battleController;
    _experienceResource = &manager.Player()->Resources().Get<ExperienceResource>("experience");
    _subscriptions.Add<&SpellButtonController::SwitchState>(Localisation::Instance().Changed, this);
    _subscriptions.Add<&SpellButtonController::SwitchState>(_experienceResource->LevelChanged, this);
    // The start is random so that the first phrase varies. Its exact upper bound does not matter,
    // because GetNextPhraseIndex applies a modulo before using it.
    _lastPhrase = Random::Shared().Int(0, PhraseCount);
    SwitchState();
}

void SpellButtonController::Dispose() {
    _infoCoroutine.Stop();
    _subscriptions.Clear();
    _unlocked = false;
}

void SpellButtonController::SwitchState() {
    // The index is raised by one to match UnlockLevel, which counts from 1: with index 2 and
    // UnlockLevel 3, 3 >= 3 unlocks the button.
    _unlocked = CheckButtonUnlock(_experienceResource->CurrentLevelIndex() + 1);
    Container.UnlockIcon->SetEnabled(_unlocked);
    Container.Icon->SetEnabled(!_unlocked);
    Container.Label->SetEnabled(!_unlocked);
    // The text is rebuilt on each call because a language change also lands here.
    Container.Label->SetText(FillText(TextHelper::Translate(Container.TextBefore), Container.UnlockLevel));
}

void SpellButtonController::OnPointerDown(PointerEvent&) {
    if (_unlocked) ShowPressed(*Container.RootTransform, true);
}

void SpellButtonController::OnPointerUp(PointerEvent&) {
    if (!_unlocked) return;
    ShowPressed(*Container.RootTransform, false);
    // Checked after the pressed look is removed, so a release during a running phrase still
    // restores the button but starts nothing.
    if (!_infoCoroutine.IsDone()) return;
    _infoCoroutine = StartRoutine(
        InfoSpeech(FillText("ui_main_screen_spell_button_bubble_text_{0}", GetNextPhraseIndex())));
}

int SpellButtonController::GetNextPhraseIndex() {
    // Steps first, then returns a number from 1 to 4: a stored 3 wraps to 0 and gives phrase 1.
    _lastPhrase = (_lastPhrase + 1) % PhraseCount;
    return _lastPhrase + 1;
}

// The term is taken by value, so the coroutine owns its copy after the caller's temporary string
// is gone.
Routine SpellButtonController::InfoSpeech(std::string term) {
    _battleController->BattleUiController->Speech(*_battleController->PlayerView().Object(),
                                                  NotifyHudType::Neutral, NotifyHudPriority::Great, term,
                                                  Duration);
    // Waits as long as the speech was asked to last; until then IsDone is false and OnPointerUp
    // refuses a new phrase.
    co_await Seconds{Duration};
}

}  // namespace game
