/*
 * Queues short notices and plays them in two animated slots. Notify only adds to the queue; the
 * endless NotyfyListener routine, started by Init, takes notices out and hands them to a free
 * slot. Each slot reports itself busy until its closing fade has finished.
 */
#include "hud/status/FollowNotifyController.h"

#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"
#include "ui/tweens/AlphaAnimation.h"
#include "ui/tweens/TweenAnimation.h"
#include "ui/tweens/TweenVector3Animation.h"

#include <utility>

namespace game {

void FollowNotifyItemController::Read(Fields& fields) {
    fields.Need("label", _label);
    fields.Need("alphaAnimation", _alphaAnimation);
    fields.Need("lineAnimation", _lineAnimation);
    fields.Need("badColor", _badColor);
    fields.Need("goodColor", _goodColor);
    fields.Need("neutralColor", _neutralColor);
    fields.Need("goodSize", _goodSize);
    // Remembers the label's designed size, which Show overwrites for good notices and restores for
    // others.
    _size = _label->Style().size;
}

void FollowNotifyItemController::Dispose() {
    _lineAnimation->Stop();
    _alphaAnimation->Stop();
}

void FollowNotifyItemController::Show(const std::string& text, NotifyHudType type) {
    _isAnimated = true;
    _label->SetText(text);
    _label->SetColor(type == NotifyHudType::Bad    ? _badColor
                     : type == NotifyHudType::Good ? _goodColor
                                                   : _neutralColor);
    _label->SetFontSize(type == NotifyHudType::Good ? _goodSize : _size);
    // The fade-in runs alongside the 0.6 second rise. The fade-out then waits 1 second and takes
    // 0.3, which makes 1.9 in all.
    Fade(0, 1, 0, 0.2f);
    _lineAnimation->Duration = 0.6f;
    _lineAnimation->AddOnFinish([this](TweenAnimation&) {
        // Added only now, when the 0.2 second fade-in is over; added earlier, the end of that fade
        // would free the slot too soon.
        _alphaAnimation->AddOnFinish([this](TweenAnimation&) { _isAnimated = false; });
        Fade(1, 0, 1, 0.3f);
    });
    _lineAnimation->Play();
}

void FollowNotifyItemController::Fade(float from, float to, float delay, float duration) {
    _alphaAnimation->From = from;
    _alphaAnimation->To = to;
    _alphaAnimation->Delay = delay;
    _alphaAnimation->Duration = duration;
    _alphaAnimation->Play();
}

void FollowNotifyController::Read(Fields& fields) {
    fields.Need("first", NotifyItem1);
    fields.Need("second", NotifyItem2);
}

void FollowNotifyController::Dispose() {
    NotifyItem1->Dispose();
    NotifyItem2->Dispose();
    StopRoutines();
}

void FollowNotifyController::NotifyLimited(const std::string& text, NotifyHudType type) {
    // Sets the flag and tests its old value in one step. Dropped notices do not restart the timer,
    // so the two seconds run from the last accepted one.
    if (std::exchange(_bloked, true)) return;
    StartRoutine(BlockTimer());
    Notify(text, type);
}

Routine FollowNotifyController::NotyfyListener() {
    while (true) {
        // Prefers the first slot. If the second is busy as well, the test below leaves the notice
        // in the queue.
        FollowNotifyItemController& slot = NotifyItem1->IsAnimated() ? *NotifyItem2 : *NotifyItem1;
        if (!_notyfyQueue.empty() && !slot.IsAnimated()) {
            slot.Show(_notyfyQueue.front().Text, _notyfyQueue.front().HudType);
            // Removed only after Show, which reads the text by reference from the queue.
            _notyfyQueue.pop_front();
        }
        // Four notices queued together start at about 0, 0.5, 2 and 2.5 seconds, as the first slot
        // is busy until 1.9 and the second until 2.4.
        co_await Seconds{0.5};
    }
}

Routine FollowNotifyController::BlockTimer() {
    co_await Seconds{2};
    _bloked = false;
}

}  // namespace game
