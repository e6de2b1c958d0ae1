#pragma once

#include "app/hud/NotifyHudType.h"
#include "ui/ControllerBase.h"

#include <deque>
#include <string>

namespace game {

class GameManager;

/// Shows queued toasts near the top of the screen, one at a time. A repeat of the last text is dropped. Part
/// of a scene's UI root, which initialises and disposes it.
class NotificationController final : public ControllerBase {
 public:
    void Init(GameManager& manager);

    /// Queues a translated text. At most one limited notice is accepted in two seconds.
    void Notify(std::string text, NotifyHudType type, bool isLimited);
    /// Bypasses the queue. Returns the seconds until the next one may be shown.
    float ShowNotify(const std::string& text, NotifyHudType type);

 private:
    struct Notice {
        std::string Text;
        NotifyHudType HudType;
    };

    Routine Listen();
    Routine Block();

    GameManager* _manager = nullptr;
    bool _bloked = false;             // blocked for limited notices
    std::deque<Notice> _notyfyQueue;  // the notify queue
    std::string _lastStr;
};

}  // namespace game
