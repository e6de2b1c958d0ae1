/*
 * Shows actions that take time: seeing to needs, emotions and unlocking. Need views start an
 * animation and a pooled progress bar, and both normal completion and disposal lead to one
 * Complete. The unlocking view also watches for blows and changes of stealth, which clear the
 * character's action queue. Because several routes end in Complete, its steps have to bear being
 * repeated.
 */
#include "battle/actions/TimedActionViews.h"

#include "actors/CharacterModel.h"
#include "actors/actions/tasks/TimedActions.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LocationViewDescription.h"
#include "location/scene/objects/LootChestProgressBarController.h"
#include "location/scene/rendering/effects/CommandBufferPixelate.h"
#include "platform/ui/Canvas.h"
#include "rules/IState.h"

namespace game {

void NeedActionView::ShowProgressBar() {
    _progressBar =
        _manager.CacheManager->Take<LootChestProgressBarController>(CacheType::Object, "loot_progress_bar");
    // Without a bar from the pool the action simply runs on without one.
    if (!_progressBar) return;
    const BattleUiContainer& ui = _battleController.BattleUiController->Container;
    _progressBar->Init(_manager, *ui.MainCanvas, *ui.MainCamera);
    _progressBar->Show(_character.Object(), Action().Duration(), 1, {0, 160, 0});
}

void NeedActionView::Complete() {
    Animator().StopActionStance();
    // A full bar has returned to its pool by itself.
    const Handle<LootChestProgressBarController> bar = std::exchange(_progressBar, nullptr);
    // The exchange above empties the handle, so a second Complete finds no bar and cannot dispose
    // of it twice.
    if (bar && bar->IsPlaing()) bar->Dispose();
}

void CleanlinessActionView::OnStart() {
    Animator().TakeShower();
    ShowProgressBar();
}

void DefecateActionView::OnStart() {
    _manager.SoundManager->PlaySound("sounds_character_pee");
    Animator().Piss();
    // The effect is optional on a character; where present, it is set up for the current
    // location's view before it is enabled.
    if (CommandBufferPixelate* pixelate = _character.CharacterContainer->UrinePixelate.Get()) {
        pixelate->Init(
            _manager, _manager.References().LocationsView()[_battleController.Location().Description().Id()]);
        pixelate->SetEnabled(true);
    }
    ShowProgressBar();
}

void DefecateActionView::OnUpdate() {
    NeedActionView::OnUpdate();
    Animator().UpdatePiss();
}

void DefecateActionView::Complete() {
    Animator().StopPiss();
    if (CommandBufferPixelate* pixelate = _character.CharacterContainer->UrinePixelate.Get()) {
        pixelate->Dispose();
        pixelate->SetEnabled(false);
    }
    // The base still has to end the stance and put away the bar.
    NeedActionView::Complete();
}

EmotionActionView::EmotionActionView(GameManager& manager, BattleController& battleController,
                                     CharacterController& character, EntityAction& action)
    : CharacterActionViewBase(manager, battleController, character, action) {
    // Action() can be used here because the base constructor has already received the action.
    character.PlayEmotion(Action().EmotionId());
}

void EmotionActionView::OnDispose() { Animator().StopActionStance(); }

void UnlockLootObjectActionView::OnStart() {
    // Subscribed only at the start, so blows taken while the action waits in the queue do not
    // interrupt it.
    _subscriptions.Add<&UnlockLootObjectActionView::OnHit>(_character.Model().OnHit, this);
    // A character may have no stealth state; then only blows interrupt.
    if (IState* stealth = _character.StealthState()) {
        _subscriptions.Add<&UnlockLootObjectActionView::Interrupt>(stealth->Changed, this);
    }
    Animator().UseContainer();
}

// Hunger, thirst and bleeding hurt without a weapon, and so often that nothing could be unlocked meanwhile.
void UnlockLootObjectActionView::OnHit(CharacterModel&, int, Vector3, const WeaponDescription* weapon, int,
                                       const std::string&) {
    if (weapon) Interrupt();
}

void UnlockLootObjectActionView::Interrupt() {
    // Clears the whole queue, not just this action.
    _character.Model().Actions().Clear();
    Complete();
}

void UnlockLootObjectActionView::Complete() {
    // Dropped first, so that a later blow or change of stealth cannot clear actions that have
    // nothing to do with the unlocking.
    _subscriptions.Clear();
    Animator().StopActionStance();
}

}  // namespace game
