/*
 * Shows the player how close the stealth is to failing, by polling once a frame. Init looks up the
 * formula for the current location and starts Process only when there is one. Process takes the
 * highest level among the watchers from CalculateLevel and hands it to ShowLevel, until a level
 * reaches MaxAmount.
 */
#include "hud/status/StealthStatusController.h"

#include "actors/CharacterModel.h"
#include "actors/Characters.h"
#include "ai/AiCombat.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "design/References.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "platform/animation/Animator.h"
#include "platform/animation/AnimatorId.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"
#include "rules/amounts/Amount.h"

#include <algorithm>
#include <utility>

namespace game {

void StealthStatusContainer::LocationInfo::Read(Fields& fields) {
    fields.Need("location", LocationId);
    fields.Need("amount", AmountId);
}

void StealthStatusContainer::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("animator", Animator);
    fields.Need("states", States);
    fields.Need("locations", Locations);
}

void StealthStatusController::Init(GameManager& manager, BattleController& battleController) {
    _battleController = &battleController;
    const auto info = std::ranges::find(Container.Locations, battleController.Location().Description().Id(),
                                        &StealthStatusContainer::LocationInfo::LocationId);
    if (info == Container.Locations.end()) return;
    const AmountContainer& formula = manager.References().Amounts()[info->AmountId];
    _amount = &formula.Amount();
    _findLocationCoroutine = StartRoutine(Process());
}

Routine StealthStatusController::Process() {
    int level = 0;
    while (level < MaxAmount) {
        co_await NextFrame{};
        level = CalculateLevel();
        ShowLevel(level);
    }
    // Keeps the final level on view for half a second before the meter is hidden.
    co_await Seconds{0.5};
    ShowLevel(0);
}

int StealthStatusController::CalculateLevel() const {
    const CharacterModel& player = _battleController->Character();
    Arguments arguments;
    int level = 0;
    for (const Handle<CharacterController>& view : _battleController->Characters()) {
        const CharacterModel* watcher = view->FindModel();
        if (!watcher || watcher == &player || watcher->IsDead()) continue;
        SetWatcherArguments(arguments, *watcher);
        // The fraction is dropped: watchers at 2.9 and 3.4 give level 3. Since the level starts at
        // 0, a negative result counts as 0.
        level = std::max(level, TruncateToInt(_amount->Generate(&player, &arguments)));
    }
    return level;
}

void StealthStatusController::ShowLevel(int level) {
    // The cap keeps level - 1 inside States. With three states, level 5 shows the third one, while
    // Process still sees 5 and ends.
    level = std::min(level, static_cast<int>(Container.States.size()));
    Container.Root->SetActive(level >= 1);
    // The exchange stores the new level and yields the old one, so levels 3, 3, 4 set a trigger
    // only twice.
    if (level < 1 || std::exchange(_shownLevel, level) == level) return;
    Container.Animator->SetTrigger(AnimatorId(Container.States[level - 1]));
}

}  // namespace game
