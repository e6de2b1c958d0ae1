#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace platform {

class Component;
class RoutineScheduler;
struct RoutineState;

/// An asynchronous operation, such as a scene load or a download. It never completes in the frame in which it
/// began.
class Operation {
 public:
    virtual ~Operation() = default;
    virtual bool IsDone() const = 0;
    virtual float Progress() const { return IsDone() ? 1.0f : 0.0f; }
};

// What a routine can wait for, besides another routine and an Operation.
struct NextFrame {};
struct EndOfFrame {};
/// Scaled game time.
struct Seconds {
    double value;
};
/// Polled immediately, then once a frame.
struct Until {
    std::function<bool()> condition;
};

/// A running routine, to stop it or to wait for it. Empty handles and ended routines are harmless.
class RoutineHandle {
 public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineState> state) : _state(std::move(state)) {}
    bool IsDone() const;
    /// Takes effect at once, or at the next wait if the routine stops itself. Routines that await it stop
    /// too.
    void Stop();

 private:
    friend class RoutineScheduler;
    friend class Routine;
    std::shared_ptr<RoutineState> _state;
};

/// What a coroutine of a component returns; `Component::StartRoutine` runs it.
///
///     Routine Door::Open() {
///         _animator->Play("open");
///         co_await Seconds{0.5};
///         _collider->SetEnabled(false);
///     }
///
/// A member function or a free function, with parameters by value; never a lambda that captures, since the
/// lambda is gone at the first wait.
class [[nodiscard]] Routine {
 public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    explicit Routine(Coroutine coroutine) : _coroutine(coroutine) {}
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (_coroutine) _coroutine.destroy();
    }

 private:
    friend class RoutineScheduler;
    Coroutine _coroutine;
};

/// The scheduler resumes the awaiting routines, not the one that ended, so long chains do not grow the stack.
struct Routine::promise_type {
    RoutineState* state = nullptr;

    struct Wait {
        bool ready;
        bool await_ready() const noexcept { return ready; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };

    Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() const noexcept;

    Wait await_transform(NextFrame);
    Wait await_transform(EndOfFrame);
    Wait await_transform(Seconds seconds);
    Wait await_transform(Until until);
    Wait await_transform(std::shared_ptr<Operation> operation);
    Wait await_transform(Routine child);
    Wait await_transform(RoutineHandle other);
};

/// Runs the routines of one world, always in the order in which they were started.
class RoutineScheduler {
 public:
    RoutineHandle Start(Component* owner, Routine routine);
    void StopAll(const Component* owner);

    /// At the start of each frame; `time` is scaled game time.
    void BeginFrame(long frame, double time) {
        _frame = frame;
        _time = time;
    }
    /// Resumes those whose next frame, time or condition has come.
    void Step();
    /// Resumes those that wait for the end of the frame.
    void StepEndOfFrame();

    ~RoutineScheduler();

 private:
    friend class RoutineHandle;
    friend struct Routine::promise_type;

    static void Stop(RoutineState& state);
    void Resume(std::shared_ptr<RoutineState> state);
    template <class Due>
    void ResumeDue(Due due);

    std::vector<std::shared_ptr<RoutineState>> _routines;
    long _frame = 0;
    long _frameEnds = 0;
    double _time = 0;
};

}  // namespace platform
