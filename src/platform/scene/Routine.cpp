/*
 * Runs the coroutines of components and resumes each when what it awaits has come. An
 * await_transform overload records the wait in the RoutineState, and Step or StepEndOfFrame later
 * compares it with the scheduler's counters and time, so BeginFrame must come before Step. A
 * routine that awaits another is not polled: Resume queues it when the other ends. The scheduler,
 * the handles and the awaited routines share ownership of a state, while its coroutine frame is
 * destroyed as soon as it ends.
 */
#include "platform/scene/Routine.h"

#include "platform/base/Event.h"
#include "platform/scene/Component.h"

#include <algorithm>

namespace platform {

struct RoutineState {
    enum class Waits { Nothing, Frame, End, Time, Condition, Routine };

    RoutineScheduler* scheduler;
    Component* owner;
    Routine::Coroutine coroutine;
    Waits waits = Waits::Nothing;
    long frame = 0;   // frame or frame-end counter when the wait began
    double time = 0;  // the game time that it waits for
    std::function<bool()> condition;
    std::vector<std::shared_ptr<RoutineState>> waiting;  // routines that await this one
    std::shared_ptr<RoutineState> part;                  // the nested routine that this one awaits
    // Set while the coroutine is executing, when its frame must not be destroyed. Stop then only
    // sets the flag below, and Resume finishes the job.
    bool running = false;
    bool stopped = false;
    bool done = false;

    void End() {
        // The state is marked and its handle cleared before the frame goes, because destructors of
        // the coroutine's locals may call back into the scheduler.
        done = true;
        if (coroutine) std::exchange(coroutine, nullptr).destroy();
    }
};

bool RoutineHandle::IsDone() const { return !_state || _state->done; }

void RoutineHandle::Stop() {
    if (_state) RoutineScheduler::Stop(*_state);
}

// Swallows the exception after logging it, so the coroutine reaches its final suspension and
// Resume treats it as a normal end: its awaiters go on.
void Routine::promise_type::unhandled_exception() const noexcept {
    try {
        throw;
    } catch (const std::exception& error) {
        state->owner->LogCaught("a routine", &error);
    } catch (...) {
        state->owner->LogCaught("a routine", nullptr);
    }
}

Routine::promise_type::Wait Routine::promise_type::await_transform(NextFrame) {
    state->waits = RoutineState::Waits::Frame;
    // Step asks for a later frame than this, so a wait that begins in frame 7 cannot end before
    // frame 8.
    state->frame = state->scheduler->_frame;
    return {false};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(EndOfFrame) {
    state->waits = RoutineState::Waits::End;
    state->frame = state->scheduler->_frameEnds;
    return {false};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(Seconds seconds) {
    state->waits = RoutineState::Waits::Time;
    // Because the frame is checked as well as the time, even Seconds{0} waits for the next frame.
    state->frame = state->scheduler->_frame;
    state->time = state->scheduler->_time + seconds.value;
    return {false};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(Until until) {
    // A condition that is already met continues without suspending. A stopped routine must suspend
    // all the same, so that Resume gets control and can end it.
    if (until.condition()) return {!state->stopped};
    state->waits = RoutineState::Waits::Condition;
    state->condition = std::move(until.condition);
    return {false};
}

Routine::promise_type::Wait Routine::promise_type::await_transform(std::shared_ptr<Operation> operation) {
    return await_transform(Until{[operation = std::move(operation)] { return operation->IsDone(); }});
}

Routine::promise_type::Wait Routine::promise_type::await_transform(Routine child) {
    if (state->stopped) return {false};  // it never begins
    // Start runs the child up to its first wait. If it has ended by then, the parent goes straight
    // on and nothing is queued.
    const RoutineHandle handle = state->scheduler->Start(state->owner, std::move(child));
    state->part = handle._state;
    return await_transform(handle);
}

Routine::promise_type::Wait Routine::promise_type::await_transform(RoutineHandle other) {
    if (other.IsDone()) return {!state->stopped};
    state->waits = RoutineState::Waits::Routine;
    const auto& all = state->scheduler->_routines;
    // The promise has only a raw pointer, so the owning one is looked up. It is still in the list,
    // since only ended routines are erased.
    const auto self = std::ranges::find(all, state, &std::shared_ptr<RoutineState>::get);
    other._state->waiting.push_back(*self);
    return {false};
}

RoutineHandle RoutineScheduler::Start(Component* owner, Routine routine) {
    auto state = std::make_shared<RoutineState>();
    state->scheduler = this;
    state->owner = owner;
    // Takes the frame over from the Routine, whose destructor would otherwise destroy it.
    state->coroutine = std::exchange(routine._coroutine, nullptr);
    // Must be set before the first resume, since each await reads it.
    state->coroutine.promise().state = state.get();
    _routines.push_back(state);
    Resume(state);
    return RoutineHandle(state);
}

void RoutineScheduler::Resume(std::shared_ptr<RoutineState> first) {
    // A work list in place of recursion: if A awaits B and B awaits C, the end of C makes it grow
    // to C, B, A. It also keeps the states alive while they run.
    std::vector<std::shared_ptr<RoutineState>> due{std::move(first)};
    for (size_t i = 0; i < due.size(); ++i) {
        RoutineState& state = *due[i];
        // One that ran earlier in this loop may have stopped it.
        if (state.done) continue;
        state.running = true;
        state.part = nullptr;
        state.waits = RoutineState::Waits::Nothing;
        state.coroutine.resume();
        state.running = false;
        // Checked before the normal end, so a routine that stops itself and then returns still
        // stops its awaiters instead of resuming them.
        if (state.stopped) {
            Stop(state);
        } else if (state.coroutine.done()) {
            state.End();
            due.insert(due.end(), state.waiting.begin(), state.waiting.end());
            state.waiting.clear();
        }
    }
}

void RoutineScheduler::Stop(RoutineState& state) {
    if (state.done) return;
    state.stopped = true;
    if (state.running) return;
    // A nested routine may refer to its parent's frame, so it is stopped first; that stops the parent too.
    if (const auto part = state.part; part && !part->done) return Stop(*part);
    state.End();
    // The list is emptied before the recursion, so that no awaiter is visited twice.
    for (const auto& waiting : std::exchange(state.waiting, {})) Stop(*waiting);
}

void RoutineScheduler::StopAll(const Component* owner) {
    for (size_t i = 0; i < _routines.size(); ++i) {
        const std::shared_ptr<RoutineState> state = _routines[i];  // ending one may start another
        if (state->owner == owner) Stop(*state);
    }
}

template <class Due>
void RoutineScheduler::ResumeDue(Due due) {
    // Routines started during the pass are appended beyond this count. They have already run to
    // their first wait and are not examined until the next pass.
    const size_t present = _routines.size();
    for (size_t i = 0; i < present; ++i) {
        const std::shared_ptr<RoutineState> state = _routines[i];
        if (!state->done && !state->running && due(*state)) Resume(state);
    }
    // Erasing waits until after the loop, which walks the list by index.
    std::erase_if(_routines, [](const auto& state) { return state->done; });
}

void RoutineScheduler::Step() {
    ResumeDue([this](RoutineState& state) {
        switch (state.waits) {
            case RoutineState::Waits::Frame:
                return state.frame < _frame;
            case RoutineState::Waits::Time:
                return state.frame < _frame && state.time <= _time;
            case RoutineState::Waits::Condition: {
                bool met = false;
                // A condition that throws stops only its own routine.
                if (!Guarded("the condition of a routine", [&] { met = state.condition(); })) Stop(state);
                return met;
            }
            default:
                return false;
        }
    });
}

void RoutineScheduler::StepEndOfFrame() {
    // Raised before the pass: waits recorded earlier are now lower and due, while one that begins
    // during the pass records the new value and lasts until the next frame end.
    ++_frameEnds;
    ResumeDue([this](const RoutineState& state) {
        return state.waits == RoutineState::Waits::End && state.frame < _frameEnds;
    });
}

RoutineScheduler::~RoutineScheduler() {
    for (const auto& state : _routines) Stop(*state);
}

}  // namespace platform
