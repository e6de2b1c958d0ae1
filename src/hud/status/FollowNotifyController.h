#pragma once

#include "actors/NotifyHudType.h"
#include "ui/ControllerBase.h"

#include <deque>
#include <string>

namespace platform {
class Label;
}  // namespace platform

namespace game {

class AlphaAnimation;
class LineAnimation;

/// One display slot of the notices over the character: it fades in, rises, stays and fades out in 1.9
/// seconds.
class FollowNotifyItemController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    void Show(const std::string& text, NotifyHudType type);
    /// The slot is busy.
    bool IsAnimated() const { return _isAnimated; }

 private:
    void Fade(float from, float to, float delay, float duration);

    Handle<Label> _label;
    Handle<AlphaAnimation> _alphaAnimation;
    Handle<LineAnimation> _lineAnimation;
    Color _badColor, _goodColor, _neutralColor;
    float _size = 0, _goodSize = 0;  // a new level is the only good notice, and a moment to celebrate
    bool _isAnimated = false;
};

/// Short notices over the player's character. They wait in a queue, and one starts every half second in
/// whichever of two slots is free. Template: "hud/status/Notices".
class FollowNotifyController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init() { StartRoutine(NotyfyListener()); }
    void Dispose() override;

    /// `text` is translated already.
    void Notify(const std::string& text, NotifyHudType type) { _notyfyQueue.push_back({text, type}); }
    /// Dropped within two seconds of the last limited notice.
    void NotifyLimited(const std::string& text, NotifyHudType type);

 private:
    struct Notice {
        std::string Text;
        NotifyHudType HudType;
    };

    Routine NotyfyListener();
    Routine BlockTimer();

    Handle<FollowNotifyItemController> NotifyItem1, NotifyItem2;
    std::deque<Notice> _notyfyQueue;
    bool _bloked = false;  // blocked
};

}  // namespace game
