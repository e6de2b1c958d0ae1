/*
 * Each speaker gets a bubble from the pool and a queue, and a routine per speaker plays the queue
 * line by line. ShowSpeech adds a line and starts that routine, or restarts it when the new line
 * is more urgent. Separately, OnLateFrame works out every frame where the visible bubbles go: it
 * first stacks them against each other, then lets PlaceLabels move the stack clear of the HUD and
 * the player. The speakers live in a list because the routines keep pointers to its elements.
 */
#include "app/hud/SpeechController.h"

#include "app/GameManager.h"
#include "app/hud/FloatingTexts.h"
#include "app/pools/ObjectsCacheManager.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvas.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"
#include "ui/follow/LabelPlacement.h"

#include <algorithm>

namespace game {

void SpeechController::Speech::Add(NotifyHudType type, NotifyHudPriority priority, std::string text,
                                   float duration) {
    _items.push_back({type, priority, std::move(text), duration});
}

// With Low A, Normal B and Great C queued in that order, the calls hand out B, then C, then A,
// because the search stops at the first item above A. An empty queue leaves CurrentSpeechInfo
// unset, so a later line has nothing to interrupt.
bool SpeechController::Speech::Pop(SpeechItemInfo& info) {
    CurrentSpeechInfo.reset();
    if (_items.empty()) return false;
    // A copy, since the oldest item stays in the queue when another one overtakes it.
    CurrentSpeechInfo = _items.front();
    auto next = std::ranges::find_if(
        _items, [&](const SpeechItemInfo& it) { return it.Priority > CurrentSpeechInfo->Priority; });
    if (next == _items.end()) next = _items.begin();
    info = std::move(*next);
    _items.erase(next);
    return true;
}

void SpeechController::Speech::Dispose() {
    if (Hud) Hud->Dispose();
    _items.clear();
}

void SpeechController::Read(Fields& fields) { fields.Get("obstacles", _obstacles); }

void SpeechController::Init(GameManager& manager, Canvas& canvas, Camera& cam) {
    _manager = &manager;
    _canvas = &canvas;
    _camera = &cam;
}

void SpeechController::Dispose() {
    // The routines point into _speechItems, so they have to stop before the list is cleared.
    StopRoutines();
    for (Speaker& speaker : _speechItems) speaker.speech.Dispose();
    _speechItems.clear();
    _manager = nullptr;
}

void SpeechController::OnLateFrame() {
    constexpr float Gap = 20;                 // holds the tail
    constexpr Vector2 BubbleReach{480, 300};  // a bubble is up to 490 wide
    std::vector<SpeechHudController*> bubbles;
    for (const Speaker& speaker : _speechItems) {
        const auto& bubble = speaker.speech.Hud;
        if (bubble && bubble->IsVisible()) bubbles.push_back(bubble.Get());
    }
    if (bubbles.empty()) return;
    // The speaker who is highest on the screen keeps their place; a bubble that collides goes on top.
    std::ranges::stable_sort(bubbles, std::greater(), [](const auto* it) { return it->RestingRect().y; });
    std::vector<Rect> stacked, taken;  // the second is sorted by their lower edge
    for (SpeechHudController* bubble : bubbles) {
        const Rect resting = bubble->RestingRect();
        Rect rect = resting;
        // A rect only ever moves up and the taken ones are sorted from the bottom, so one pass is
        // enough: a lift cannot bring it back into one already checked. For example, a bubble at y
        // 100, 60 high, that meets one at y 120, 50 high, moves to 120 + 50 + 20 = 190.
        for (const Rect& other : taken) {
            const float bottom = other.y - SpeechHudController::NameClearance,
                        top = other.y + other.height + Gap;
            const bool sharesColumn = rect.x < other.x + other.width && other.x < rect.x + rect.width;
            if (sharesColumn && rect.y < top && bottom < rect.y + rect.height) rect.y = top;
        }
        stacked.push_back(rect);
        taken.insert(std::ranges::upper_bound(taken, rect.y, {}, &Rect::y), rect);
    }
    const SceneObject& canvas = *_canvas->Object();
    std::vector<Rect> obstacles = VisibleBounds(_obstacles, canvas);
    if (_body) obstacles.push_back(BodyRect());
    const auto shifts = PlaceLabels(stacked, std::move(obstacles), LabelArea(canvas), BubbleReach);
    for (size_t i = 0; i < bubbles.size(); ++i) {
        // Shifts count from the resting place, so both steps are added: resting at 100, stacked at
        // 190 and moved by (15, -10), the bubble gets (15, 80).
        const Vector2 lift(0, stacked[i].y - bubbles[i]->RestingRect().y);
        if (!shifts[i]) bubbles[i]->Hide();  // the speaker has left the screen
        bubbles[i]->Shift(lift + shifts[i].value_or(Vector2(0)));
    }
}

/// On the canvas.
Rect SpeechController::BodyRect() const {
    constexpr float Height = 1.8f, HalfWidth = 0.5f;  // of a person, with room for a weapon
    const SceneObject& canvas = *_canvas->Object();
    const Vector3 feet = _body->Position();
    const auto onCanvas = [&](Vector3 point) {
        return Vector2(canvas.ToLocal(
            StringExtensionCanvasExtension::PositionFromWorldToCanvas(*_canvas, point, *_camera)));
    };
    const Vector2 low = onCanvas(feet), high = onCanvas(feet + Vector3(0, Height, 0));
    // The width follows the projected height, so it shrinks with distance too: 90 units high gives
    // 90 * 0.5 / 1.8 = 25 to either side.
    const float halfWidth = (high.y - low.y) * HalfWidth / Height;
    return {low.x - halfWidth, low.y, 2 * halfWidth, high.y - low.y};
}

SpeechController::Speaker* SpeechController::FindSpeaker(const SceneObject& target) {
    const auto it =
        std::ranges::find(_speechItems, &target, [](const Speaker& speaker) { return speaker.target.Get(); });
    return it == _speechItems.end() ? nullptr : &*it;
}

void SpeechController::ShowSpeech(SceneObject& target, NotifyHudType type, NotifyHudPriority priority,
                                  std::string text, float duration) {
    if (!_manager) return;
    Speaker* speaker = FindSpeaker(target);
    if (!speaker) {
        auto* hud = _manager->CacheManager->Take<SpeechHudController>(CacheType::Object,
                                                                      SpeechHudController::PoolKey);
        // Without a bubble the line is dropped and no speaker is recorded, so the next line tries
        // the pool again.
        if (!hud) return;
        hud->Init(*_manager, &target, *_canvas, *_camera);
        speaker = &_speechItems.emplace_back();
        speaker->target = &target;
        speaker->speech.Hud = hud;
    }
    Speech& speech = speaker->speech;
    // Added before the routine is restarted, so that its Pop can find the new line. An interrupted
    // line has already left the queue and does not come back.
    speech.Add(type, priority, std::move(text), duration);
    if (speech.CurrentSpeechInfo && speech.CurrentSpeechInfo->Priority < priority) speaker->routine.Stop();
    if (speaker->routine.IsDone()) speaker->routine = StartRoutine(ShowQueue(&speech));
}

bool SpeechController::IsSpeaking(const SceneObject& target) const {
    return std::ranges::any_of(_speechItems, [&](const Speaker& it) {
        return it.target.Get() == &target && it.speech.Hud && it.speech.Hud->IsVisible();
    });
}

void SpeechController::StopSpeech(const SceneObject& target) {
    if (Speaker* speaker = FindSpeaker(target)) speaker->routine.Stop();
}

void SpeechController::HideSpeech(const SceneObject& target) {
    StopSpeech(target);
    if (Speaker* speaker = FindSpeaker(target)) speaker->speech.Hud->Hide();
}

// Each line holds the queue for its duration. After the last one Pop fails and the routine ends,
// which lets the next ShowSpeech start a new one.
Routine SpeechController::ShowQueue(Speech* speech) {
    SpeechItemInfo item{};
    while (speech->Pop(item)) {
        speech->Hud->Show(Localisation::Instance().Translate(item.Text), item.Type, item.Duration);
        co_await Seconds{item.Duration};
    }
}

}  // namespace game
