#include "battle/characters/CharacterSpeechController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/hud/SpeechController.h"
#include "app/hud/StandingNotice.h"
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

#include <utility>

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

    bool isAlarmSounded = false;
    for (int count = 0; !items.empty() && count < place.SpeechMax();) {
        std::vector<const Speech*> actual = items;
        std::erase_if(actual, [&](const Speech* speech) { return !isDue(speech); });
        co_await Seconds{RetryInterval};
        if (actual.empty()) continue;

        const Speech* speech = PickWeighted(actual, random);
        // The raiders come from the edge of the map, where they are out of hearing for a while.
        if (speech->urgent && !std::exchange(isAlarmSounded, true))
            _manager->SoundManager->PlaySound("sounds_raid_horn");
        co_await Seconds{place.SpeechInterval()};
        while (!speech->urgent && isDue(speech) && IsPlayerBusy(*_manager, *_battleController))
            co_await NextFrame{};
        if (!isDue(speech)) continue;  // done meanwhile, or raiders have come
        const CharacterController& speaker = _battleController->PlayerView();
        if (speaker.IsDead()) co_return;
        BattleUiControllerBase& ui = *_battleController->BattleUiController;
        if (AreBubblesHidden(*_manager, *_battleController)) {
            // Whoever sorts their bag does not look up at once, and nothing else there tells of the raid.
            ui.Container.RaidNotice->Show(Localisation::Instance().Translate(speech->text));
            float shown = 0;
            while (AreBubblesHidden(*_manager, *_battleController) && player.IsDefendingHome()) {
                shown += static_cast<float>(Time().delta);
                co_await NextFrame{};
            }
            ui.Container.RaidNotice->Hide();
            if (shown < speech->duration / 2) continue;  // said again
            std::erase(items, speech);
            ++count;
            continue;
        }
        const bool asNotice = IsFighting(*_battleController);
        if (asNotice) {
            ui.Notify(Localisation::Instance().Translate(speech->text), NotifyHudType::Bad, false);
        } else {
            ui.Speech(*speaker.Object(), NotifyHudType::Neutral, NotifyHudPriority::Low, speech->text,
                      speech->duration);
        }
        const auto isShown = [&] {
            return isDue(speech) && !IsFighting(*_battleController) &&
                   !(speech->urgent && AreBubblesHidden(*_manager, *_battleController));
        };
        float left = speech->duration;
        for (; left > 0 && isShown(); left -= static_cast<float>(Time().delta)) co_await NextFrame{};
        if (left > 0 && !asNotice) ui.Container.SpeechController->HideSpeech(*speaker.Object());
        // Nobody could read a bubble in less than half its time.
        if (!asNotice && left > speech->duration / 2) continue;
        std::erase(items, speech);
        ++count;
    }
}

}  // namespace game
