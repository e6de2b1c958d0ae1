#pragma once

#include "platform/scene/Routine.h"
#include "platform/scene/SceneObject.h"

#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The clocks of a world, in seconds. Game time is scaled, and stops at scale 0.
struct FrameTime {
    double delta = 0;  ///< game time since the last frame, or 0.02 inside a fixed step
    double now = 0;    ///< game time
    double unscaledDelta = 0;
    double unscaledNow = 0;
    double realNow = 0;  ///< since the start: not scaled, not clamped, and running while the game is paused
    float scale = 1;
    long frame = 0;
};

/// The points of a frame at which platform systems run, in order.
enum class Stage {
    Input,          ///< touches, keys, pause and resume
    FixedStep,      ///< physics and its triggers, after the fixed-step callbacks
    Interpolation,  ///< rigid bodies are placed between their last two fixed steps
    Pointers,       ///< UI pointer events
    Animation,      ///< after the routines, before the late callbacks
    Draw,           ///< after destroyed objects are freed
};

/// The scene graph and the fixed order of its frame:
///
///  1. Stage::Input                               6. Stage::Animation
///  2. fixed steps of 0.02 s, Stage::FixedStep    7. OnLateFrame
///  3. Stage::Interpolation, Stage::Pointers      8. freeing of what was destroyed or released
///  4. OnStart of new components, then OnFrame    9. Stage::Draw
///  5. routines                                  10. routines that wait for the end of the frame
///
/// Nothing here reads the wall clock: who calls `Frame` decides what time it is.
class World {
 public:
    static constexpr double FixedDelta = 0.02;
    static constexpr double LongestFrame = 1.0 / 3;

    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    void Frame(double elapsed);
    const FrameTime& Time() const { return _time; }
    /// How far the frame's time is past the last fixed step, in steps: 0 to 1.
    float FixedStepFraction() const { return static_cast<float>(_fixedRemainder / FixedDelta); }
    /// Real time that passed without frames.
    void AddRealTime(double seconds) { _time.realNow += seconds; }
    void SetTimeScale(float scale) { _time.scale = scale; }

    /// Runs every frame, after the steps added earlier to the same stage.
    void AddStep(Stage stage, std::function<void()> step);

    /// A new object without parent, or below `parent`.
    SceneObject* Make(std::string name, SceneObject* parent = nullptr);
    const std::vector<SceneObject*>& Roots() const { return _roots; }
    /// The first object of that name that is active in the hierarchy, parents before children.
    SceneObject* Find(std::string_view name, Inactive inactive = Inactive::Skip) const;
    /// All running components of a class, base class or interface, in order of creation.
    template <class T>
    std::vector<T*> All() const {
        std::vector<T*> found;
        for (Component* component : _components) {
            if (!component->IsRunning()) continue;
            if (auto* it = dynamic_cast<T*>(component)) found.push_back(it);
        }
        return found;
    }

    /// A per-world singleton: constructed from the world on first use, destroyed after the last scene object.
    template <class T>
    T& Single() {
        static char type;  // its address stands for T
        for (const auto& [key, made] : _singles) {
            if (key == &type) return *static_cast<T*>(made.get());
        }
        auto made = std::make_shared<T>(*this);
        _singles.emplace_back(&type, made);
        return *made;
    }

    RoutineScheduler& Routines() { return _routines; }

 private:
    friend class Component;
    friend class SceneObject;

    void Register(Component& component);
    void DeferFree(std::unique_ptr<Component> component);
    void DeferFree(SceneObject* object);
    void StartNew();
    void Call(const std::vector<Component*>& list, void (Component::*callback)(), const char* name);
    void RunSteps(Stage stage);
    void FreeDestroyed();

    std::vector<std::pair<const void*, std::shared_ptr<void>>> _singles;
    FrameTime _time;
    double _fixedRemainder = 0;
    std::array<std::deque<std::function<void()>>, 6> _steps;  // deque: a running step may add more
    RoutineScheduler _routines;

    std::vector<SceneObject*> _roots;
    std::vector<Component*> _components;  // in order of creation
    uint32_t _created = 0;                // components so far
    std::vector<Component*> _new;         // not yet started, or not yet in the lists below
    std::vector<Component*> _fixedStep;
    std::vector<Component*> _frame;
    std::vector<Component*> _lateFrame;
    std::vector<SceneObject*> _destroyed;
    std::vector<std::unique_ptr<Component>> _destroyedComponents;
};

}  // namespace platform
