#pragma once

#include "actors/NotifyHudType.h"
#include "platform/ui/elements/Group.h"
#include "ui/ControllerBase.h"

#include <string>

namespace game {

class BattleController;
class FollowNotifyController;
class FollowUi;
class GameManager;
class StatusItemController;
class StealthStatusController;

struct StatusContainer {
    void Read(Fields& fields);

    Handle<game::FollowUi> FollowUi;
    Handle<Group> StatusCanvasGroup;
    Handle<StatusItemController> HungerStatusController;
    Handle<StatusItemController> ThirstStatusController;
    Handle<StatusItemController> DefecateStatusController;
    Handle<StatusItemController> CleanlinessStatusController;
    Handle<game::StealthStatusController> StealthStatusController;
    Handle<game::FollowNotifyController> FollowNotifyController;
};

/// The panel that floats over the player's character: urgent needs, the stealth meter and notices. Template:
/// "hud/status/Status".
class StatusController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;

    /// It keeps working while it is hidden.
    void SetVisible(bool state);
    void Notify(const std::string& text, NotifyHudType type, bool isLimited);

    StatusContainer Container;
};

}  // namespace game
