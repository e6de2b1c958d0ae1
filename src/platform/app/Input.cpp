/*
 * Collects input events between frames and publishes them in BeginFrame as a state that holds for
 * the whole frame. Touch events pass through a queue, in which some wait for a later frame; the
 * rest is swapped over from the _next fields.
 */
#include "platform/app/Input.h"

#include <algorithm>
#include <utility>

namespace platform {

void Input::Press(int finger, Vector2 position) { _queue.push_back({TouchPhase::Began, finger, position}); }
void Input::Move(int finger, Vector2 position) { _queue.push_back({TouchPhase::Moved, finger, position}); }
void Input::Release(int finger, Vector2 position) { _queue.push_back({TouchPhase::Ended, finger, position}); }

Touch* Input::Find(int finger) {
    const auto it = std::ranges::find(_touches, finger, &Touch::finger);
    return it == _touches.end() ? nullptr : &*it;
}

void Input::BeginFrame() {
    std::erase_if(_touches, [](const Touch& it) {
        return it.phase == TouchPhase::Ended || it.phase == TouchPhase::Cancelled;
    });
    for (Touch& touch : _touches) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {0, 0};
    }
    // A finger that came and left within one frame is shown as begun now and as ended in the next: no tap is
    // lost.
    std::vector<TouchEvent> later;
    for (const TouchEvent& queued : std::exchange(_queue, {})) {
        Touch* touch = Find(queued.finger);
        // Once one event of a finger waits, its later ones wait too, which keeps their order.
        // Press, release, press within one frame becomes Began, Ended and Began in three
        // successive frames.
        const bool waits = std::ranges::find(later, queued.finger, &TouchEvent::finger) != later.end();
        if (waits || (touch && touch->phase == TouchPhase::Ended) ||
            (touch && touch->phase == TouchPhase::Began && queued.phase == TouchPhase::Ended)) {
            later.push_back(queued);
        } else if (queued.phase == TouchPhase::Began) {
            if (!touch) _touches.push_back({queued.finger, queued.position, {0, 0}, TouchPhase::Began});
        } else if (touch) {
            // Adds up over several moves in a frame: from x = 10 to 14 to 20 gives a delta of 10.
            touch->delta += queued.position - touch->position;
            touch->position = queued.position;
            // A new touch stays Began even if it moved in the same frame, so readers do not miss
            // its start.
            if (touch->phase != TouchPhase::Began) touch->phase = queued.phase;
        }
        if (queued.finger == Mouse || (!_touches.empty() && _touches[0].finger == queued.finger))
            _pointer = queued.position;
    }
    _queue = std::move(later);

    _text = std::exchange(_nextText, {});
    _keys = std::exchange(_nextKeys, {});
    _back = std::exchange(_nextBack, false);
    // Compares final states: a pause that is lifted before the next frame raises nothing.
    if (_nextPaused != _paused) {
        _paused = _nextPaused;
        PausedChanged.Raise(_paused);
    }
    if (std::exchange(_nextQuit, false)) QuitRequested.Raise();
}

}  // namespace platform
