/*
 * Turns the amount of one need into an icon and, at times, a spoken complaint. Init subscribes to
 * the resource, and each change goes through UpdateState, which picks the sprite, shows or hides
 * the icon and may start Speak. Speak runs as a routine on the battle controller, and a handle per
 * state keeps a complaint from overlapping itself. Init must come before UpdateState, which reads
 * the resource; Dispose stops both routines.
 */
#include "hud/status/StatusItemController.h"

#include "actors/CharacterModel.h"
#include "app/hud/NotifyHudType.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/resources/ConsumableResource.h"

#include <cmath>

namespace game {

void StatusItemContainer::Read(Fields& fields) {
    Root = fields.Object();
    fields.Need("icon", Icon);
    fields.Need("normal", Normal);
    fields.Need("damage", Damage);
}

void StatusItemController::Init(BattleController& battleController, ConsumableResource& resource,
                                float criticalAmount) {
    _battleController = &battleController;
    _resource = &resource;
    _criticalAmount = criticalAmount;
    _subscriptions.Add<&StatusItemController::OnResourceChanged>(resource.AmountChanged, this);
    UpdateState();
}

void StatusItemController::Dispose() {
    _subscriptions.Clear();
    _damageCoroutine.Stop();
    _criticalCoroutine.Stop();
}

void StatusItemController::SetSpeech(std::string criticalStr, std::string damageStr) {
    _criticalStr = std::move(criticalStr);
    _damageStr = std::move(damageStr);
}

void StatusItemController::UpdateState() { UpdateState(static_cast<float>(_resource->Amount())); }

void StatusItemController::UpdateState(float value) {
    // The maximum is kept out of critical, so the two states cannot overlap. With a maximum of 100
    // and a critical amount of 70, 69 hides the icon, 70 shows the normal sprite and 100 the
    // damage one.
    const bool atMax = std::abs(value - static_cast<float>(_resource->Maximum())) < 0.001f;
    const bool critical = !atMax && value >= _criticalAmount;
    if (atMax) {
        Container.Icon->SetSprite(Container.Damage);
        // The routine is not done until the delay at the end of Speak is over, so further changes
        // at the maximum start no second complaint before that.
        if (!_damageStr.empty() && _damageCoroutine.IsDone()) {
            _damageCoroutine = _battleController->StartRoutine(Speak(_damageStr, NotifyHudType::Bad));
        }
    } else if (critical) {
        Container.Icon->SetSprite(Container.Normal);
        if (!_criticalStr.empty() && _criticalCoroutine.IsDone()) {
            _damageCoroutine.Stop();
            _criticalCoroutine = _battleController->StartRoutine(Speak(_criticalStr, NotifyHudType::Neutral));
        }
    }
    Container.Root->SetActive(atMax || critical);
}

// The term is taken by value, so a suspended routine keeps its own copy when SetSpeech replaces
// the strings.
Routine StatusItemController::Speak(std::string term, NotifyHudType type) {
    // In a fight the bubble would hide the enemy. Only what already harms the player cannot wait.
    const auto isFighting = [&] {
        return _battleController->PlayerView().EnemyTargetChecker().CurrentTarget();
    };
    if (type != NotifyHudType::Bad && isFighting()) {
        while (isFighting()) co_await NextFrame{};
        if (!Container.Root->IsActive()) co_return;  // eaten, drunk or washed meanwhile
    }
    if (_battleController->Character().IsDead()) co_return;  // needs go on growing behind the death screen
    _battleController->BattleUiController->Speech(*_battleController->PlayerView().Object(), type,
                                                  NotifyHudPriority::Great, term, Duration);
    co_await Seconds{Delay};
}

}  // namespace game
