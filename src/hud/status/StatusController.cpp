/*
 * Sets up the status display that follows the player's character: four need indicators, the
 * stealth indicator and the queue of notices. Init binds each part to the battle's character and
 * starts the follower, and Dispose shuts the same parts down. Between the two, other code reaches
 * the display through SetVisible and Notify.
 */
#include "hud/status/StatusController.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/characters/CharacterController.h"
#include "hud/status/FollowNotifyController.h"
#include "hud/status/StatusItemController.h"
#include "hud/status/StealthStatusController.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "ui/follow/Followers.h"

namespace game {

void StatusContainer::Read(Fields& fields) {
    fields.Need("follow", FollowUi);
    fields.Need("group", StatusCanvasGroup);
    fields.Need("hunger", HungerStatusController);
    fields.Need("thirst", ThirstStatusController);
    fields.Need("defecate", DefecateStatusController);
    fields.Need("cleanliness", CleanlinessStatusController);
    fields.Need("stealth", StealthStatusController);
    fields.Need("notices", FollowNotifyController);
}

void StatusController::Init(GameManager& manager, BattleController& battleController) {
    const CharacterModel& character = battleController.Character();
    // Gives the four needs the same setup. The one id selects both the resource and its critical
    // value, so StatsCritical() needs an entry for each id used below. UpdateState comes last,
    // once the threshold and both speech terms are in place.
    const auto start = [&](StatusItemController& item, const char* id, const char* critical,
                           const char* maximum) {
        item.Init(battleController, Need(character, id),
                  static_cast<float>(character.StatsCritical().at(id)));
        item.SetSpeech(critical, maximum);
        item.UpdateState();
    };
    // The first term is for the critical level, the second for the maximum.
    start(*Container.DefecateStatusController, "defecate", "player_condition_pee",
          "player_condition_pissing");
    start(*Container.CleanlinessStatusController, "cleanliness", "player_condition_stink",
          "player_condition_stinking");
    start(*Container.HungerStatusController, "hunger", "player_condition_hungry",
          "player_condition_starving");
    start(*Container.ThirstStatusController, "thirst", "player_condition_thirsty",
          "player_condition_dying_of_thirst");

    Container.StealthStatusController->Init(manager, battleController);
    const BattleUiContainer& ui = battleController.BattleUiController->Container;
    // The follower gets its canvas and camera before it is given the player's object as a target.
    Container.FollowUi->Init(*ui.MainCanvas, *ui.MainCamera);
    Container.FollowUi->Follow(battleController.PlayerView().Object());
    // Starts the routine that empties the notice queue. A plain notice sent earlier is not lost,
    // because it just waits in the queue.
    Container.FollowNotifyController->Init();
}

void StatusController::Dispose() {
    // Ends the notice routines and animations; the follower is stopped next, and then each
    // indicator releases its own part.
    Container.FollowNotifyController->Dispose();
    Container.FollowUi->Stop();
    Container.HungerStatusController->Dispose();
    Container.ThirstStatusController->Dispose();
    Container.DefecateStatusController->Dispose();
    Container.CleanlinessStatusController->Dispose();
    Container.StealthStatusController->Dispose();
}

// Changes only the transparency. Nothing is deactivated or stopped, so the indicators and the
// notice queue keep running while hidden.
void StatusController::SetVisible(bool state) { Container.StatusCanvasGroup->SetAlpha(state ? 1 : 0); }

void StatusController::Notify(const std::string& text, NotifyHudType type, bool isLimited) {
    // Limited notices suit messages that may repeat quickly, since extra ones are dropped. The
    // other path queues each notice, so frequent calls there build up a backlog.
    if (isLimited) {
        Container.FollowNotifyController->NotifyLimited(text, type);
    } else {
        Container.FollowNotifyController->Notify(text, type);
    }
}

}  // namespace game
