#include "battle/characters/CharacterSpeechController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/hud/SpeechController.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "location/model/LocationModel.h"
#include "platform/base/random/Random.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "world/player/Player.h"

namespace game {

namespace {

using Speech = GlobalMapLocationViewDescription::Speech;

constexpr double RetryInterval = 0.5;

/// The first one when all weights are 0, which is how the hints at home keep their order.
const Speech* PickWeighted(const std::vector<const Speech*>& speeches, Random& random) {
    int total = 0;
    for (const Speech* speech : speeches) total += speech->weight;
    const double drawn = total * random.Fraction();
    int sum = 0;
    for (const Speech* speech : speeches) {
        if ((sum += speech->weight) >= drawn) return speech;
    }
    return speeches.back();
}

bool IsFighting(const BattleController& scene) {
    return scene.PlayerView().EnemyTargetChecker().CurrentTarget() != nullptr;
}

/// Most hints follow a craft, and would pass unseen behind its dialog or in build mode, which hides bubbles.
bool AreBubblesHidden(const GameManager& manager, const BattleController& scene) {
    return scene.DialogsController->CurrentDialog() ||
           !manager.ModelView.DialogsModel.CurrentOverlayDialogs.empty() ||
           scene.BattleUiModelView.UiSelection.Item() == UiState::Builder;
}

/// In a fight a bubble would hide the enemy. Hints wait, urgent speeches appear as a notice.
bool IsPlayerBusy(const GameManager& manager, const BattleController& scene) {
    return AreBubblesHidden(manager, scene) || IsFighting(scene);
}

}  // namespace

void CharacterSpeechController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    StartRoutine(Speak());
}

Routine CharacterSpeechController::Speak() {
    // A hint that is given behind the loading screen would be lost for the visit.
    while (_manager->GameSceneManager->IsSwitching()) co_await NextFrame{};

    const Player& player = Player::Of(_manager->Player());
    const auto& place = _manager->References()
                            .GlobalMapsView()["0"]
                            .Locations()[player.GlobalMapMovement().GlobalMapLocationDescription().Id()];
    std::vector<const Speech*> items;
    for (const Speech& speech : place.Speeches()) items.push_back(&speech);
    Arguments arguments;
    arguments.AddEntity("location", &_battleController->Location());
    Random random;
    const auto isDue = [&](const Speech* speech) {
        return (speech->urgent || !player.IsDefendingHome()) &&
               speech->requirement->Check(&player, &arguments);
    };

    for (int count = 0; !items.empty() && count < place.SpeechMax();) {
        std::vector<const Speech*> actual = items;
        std::erase_if(actual, [&](const Speech* speech) { return !isDue(speech); });
        co_await Seconds{RetryInterval};
        if (actual.empty()) continue;

        const Speech* speech = PickWeighted(actual, random);
        co_await Seconds{place.SpeechInterval()};
        while (!speech->urgent && isDue(speech) && IsPlayerBusy(*_manager, *_battleController))
            co_await NextFrame{};
        if (!isDue(speech)) continue;  // done meanwhile, or raiders have come
        const CharacterController& speaker = _battleController->PlayerView();
        if (speaker.IsDead()) co_return;
        BattleUiControllerBase& ui = *_battleController->BattleUiController;
        const bool asNotice = IsPlayerBusy(*_manager, *_battleController);
        if (asNotice) {
            ui.Notify(Localisation::Instance().Translate(speech->text), NotifyHudType::Bad, false);
        } else {
            ui.Speech(*speaker.Object(), NotifyHudType::Neutral, NotifyHudPriority::Low, speech->text,
                      speech->duration);
        }
        const auto isShown = [&] {
            return isDue(speech) && !IsFighting(*_battleController) &&
                   (!speech->urgent || AreBubblesHidden(*_manager, *_battleController) == asNotice);
        };
        float left = speech->duration;
        for (; left > 0 && isShown(); left -= static_cast<float>(Time().delta)) co_await NextFrame{};
        if (left > 0 && !asNotice) ui.Container.SpeechController->HideSpeech(*speaker.Object());
        // Nobody could read a bubble in less than half its time, and a notice is short and easily missed: it
        // comes again until the fight begins.
        if (asNotice ? !IsFighting(*_battleController) : left > speech->duration / 2) continue;
        std::erase(items, speech);
        ++count;
    }
}

}  // namespace game
