/*
 * Toasts go through one queue, which an endless routine started by Init empties one at a time.
 * Notify only appends; the routine takes the front text, shows it through a pooled object and
 * sleeps for as long as that object's animation lasts, so queued toasts do not overlap.
 */
#include "app/hud/NotificationController.h"

#include "app/GameManager.h"
#include "app/hud/FloatingTexts.h"
#include "app/pools/ObjectsCacheManager.h"
#include "platform/ui/Canvas.h"
#include "ui/tweens/AlphaAnimation.h"

namespace game {
namespace {

constexpr float PollInterval = 0.3f;
constexpr float LimitedInterval = 2;
constexpr float TopMargin = 60;  // canvas units

}  // namespace

void NotificationController::Init(GameManager& manager) {
    _manager = &manager;
    StartRoutine(Listen());
}

void NotificationController::Notify(std::string text, NotifyHudType type, bool isLimited) {
    if (isLimited) {
        if (_bloked) return;
        StartRoutine(Block());
    }
    _notyfyQueue.push_back({std::move(text), type});
}

Routine NotificationController::Block() {
    _bloked = true;
    co_await Seconds{LimitedInterval};
    _bloked = false;
}

Routine NotificationController::Listen() {
    while (true) {
        float wait = PollInterval;
        if (_notyfyQueue.empty()) {
            // Once the queue has run dry, the same text counts as new again: two equal texts
            // queued together show once, but one that arrives after an empty poll shows again.
            _lastStr.clear();
        } else {
            const Notice notice = std::move(_notyfyQueue.front());
            _notyfyQueue.pop_front();
            if (notice.Text != _lastStr) wait = ShowNotify(notice.Text, notice.HudType);
            _lastStr = notice.Text;
        }
        co_await Seconds{wait};
    }
}

float NotificationController::ShowNotify(const std::string& text, NotifyHudType type) {
    auto* hud =
        _manager->CacheManager->Take<NotifyHudController>(CacheType::Object, NotifyHudController::PoolKey);
    if (!hud) return PollInterval;
    hud->Init(*_manager);
    if (const auto* canvas = hud->Object()->FindAbove<Canvas>()) {
        // Half the height in canvas units: 1080 pixels at a scale of 2 give 270, so the toast sits
        // at 210.
        const float top = canvas->PixelSize().y / 2 / canvas->ScaleFactor();
        hud->Object()->SetLocalPosition({0, top - TopMargin, 0});
    }
    hud->Show(text, type);
    return hud->Container.AlphaAnimation->Duration;
}

}  // namespace game
