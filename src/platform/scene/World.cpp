/*
 * Drives a scene frame by frame: Frame advances the clocks, runs platform steps and component
 * callbacks in a fixed order, then frees what was destroyed. A new component waits in _new until
 * StartNew calls its OnStart and sorts it into the callback lists. A destroyed one is marked gone
 * but stays in memory until FreeDestroyed takes it off the lists, calls OnDestroy and deletes it.
 * The raw pointers in the lists therefore stay valid while callbacks run.
 */
#include "platform/scene/World.h"

#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Owned.h"
#include "platform/base/TypeName.h"

#include <algorithm>

namespace platform {

World::World() { ForgetLoggedFailures(); }

World::~World() {
    // The inner loop relies on Destroy taking the object out of _roots.
    do {
        while (!_roots.empty()) _roots.back()->Destroy();
        FreeDestroyed();
    } while (!_roots.empty());  // OnDestroy may create objects
    ForgetLoggedFailures();
}

void World::AddStep(Stage stage, std::function<void()> step) {
    _steps[static_cast<size_t>(stage)].push_back(std::move(step));
}

void World::RunSteps(Stage stage) {
    const auto& steps = _steps[static_cast<size_t>(stage)];
    // The size is read anew each time, so a step added to this stage by a running step still runs
    // in this pass. Adding at the end of a deque leaves references to its elements valid, so
    // `step` survives that.
    for (size_t i = 0; i < steps.size(); ++i) {
        const std::function<void()>& step = steps[i];
        const auto place = [&] { return "a step of the frame by " + TypeName(step.target_type()); };
        try {
            step();
        } catch (const std::exception& error) {
            LogCaught(place().c_str(), &error);
        } catch (...) {
            LogCaught(place().c_str(), nullptr);
        }
    }
}

void World::Frame(double elapsed) {
    // After a hitch of 100 s the game moves on by 1/3 s, and a negative time counts as 0. Only
    // realNow takes `elapsed` as it is.
    _time.unscaledDelta = std::clamp(elapsed, 0.0, LongestFrame);
    _time.unscaledNow += _time.unscaledDelta;
    const double delta = _time.unscaledDelta * _time.scale;
    _time.realNow += elapsed;
    ++_time.frame;
    _time.now += delta;
    _routines.BeginFrame(_time.frame, _time.now);

    RunSteps(Stage::Input);

    // Code in a fixed step reads the step's length from the same field as code in OnFrame, so the
    // frame's delta must be put back after the loop.
    _time.delta = FixedDelta;
    // What is left over carries into the next frame: 0.01 s runs no step, and 0.03 s after it
    // makes 0.04, enough for two. At scale 0 nothing is added, so no step runs.
    for (_fixedRemainder += delta; _fixedRemainder >= FixedDelta; _fixedRemainder -= FixedDelta) {
        Call(_fixedStep, &Component::OnFixedStep, "OnFixedStep");
        RunSteps(Stage::FixedStep);
    }
    _time.delta = delta;

    RunSteps(Stage::Interpolation);
    RunSteps(Stage::Pointers);
    StartNew();
    Call(_frame, &Component::OnFrame, "OnFrame");
    _routines.Step();
    RunSteps(Stage::Animation);
    Call(_lateFrame, &Component::OnLateFrame, "OnLateFrame");
    // Waits until the callbacks are through, as they may still use objects destroyed in this
    // frame, and comes before Draw, which should not meet them.
    FreeDestroyed();
    RunSteps(Stage::Draw);
    _routines.StepEndOfFrame();
    EndLogFrame();
}

/// Components created during this call start next frame, so the callback lists never change during iteration.
void World::StartNew() {
    // Ordered by creation, not by when they were enabled.
    const auto place = [](const Component* it) { return std::pair(it->_frameOrder, it->_number); };
    const auto enter = [&](std::vector<Component*>& list, Component* component) {
        // Sorts by frame order, then by number: a component of order -1 goes before one of order
        // 0, even if it was created later.
        list.insert(std::ranges::upper_bound(list, place(component), {}, place), component);
    };
    std::vector<Component*> waiting;
    // OnStart may register further components. They go into the emptied _new, not into the list
    // that is being walked.
    std::swap(waiting, _new);
    for (Component* component : waiting) {
        if (component->IsGone()) continue;
        // Keeps its place in the queue, so OnStart is held back until the first frame in which the
        // component runs.
        if (!component->IsRunning()) {
            _new.push_back(component);
            continue;
        }
        const uint16_t callbacks = component->_callbacks;
        if (callbacks & CallStart) component->Call(&Component::OnStart, "OnStart");
        if (callbacks & CallFixedStep) enter(_fixedStep, component);
        if (callbacks & CallFrame) enter(_frame, component);
        if (callbacks & CallLateFrame) enter(_lateFrame, component);
    }
}

void World::Call(const std::vector<Component*>& list, void (Component::*callback)(), const char* name) {
    for (Component* component : list) {
        // Checked right before the call, because a callback earlier in this pass may have disabled
        // or destroyed the component.
        if (component->_running) component->Call(callback, name);
    }
}

SceneObject* World::Make(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(this, std::move(name));
    // The caller still gets an object it can use, but it is in no list of children or roots, and
    // the next FreeDestroyed deletes it.
    if (parent && parent->IsGone()) {  // created by code still running in a destroyed object
        object->MarkGone();
        object->_activeInHierarchy = false;
        DeferFree(object);
        return object;
    }
    object->_parent = parent;
    object->Siblings().push_back(object);
    object->_activeInHierarchy = !parent || parent->IsActiveInHierarchy();
    return object;
}

SceneObject* World::Find(std::string_view name, Inactive inactive) const {
    const auto search = [&](const auto& self, const std::vector<SceneObject*>& objects) -> SceneObject* {
        for (SceneObject* object : objects) {
            // Skipping an object skips everything below it too.
            if (inactive == Inactive::Skip && !object->IsActive()) continue;
            if (object->Name() == name) return object;
            if (SceneObject* found = self(self, object->Children())) return found;
        }
        return nullptr;
    };
    return search(search, _roots);
}

void World::Register(Component& component) {
    component._number = ++_created;
    _components.push_back(&component);
    // A component with none of these callbacks has nothing to wait for and stays out of _new.
    if (component._callbacks & (CallStart | CallFixedStep | CallFrame | CallLateFrame))
        _new.push_back(&component);
}

void World::DeferFree(std::unique_ptr<Component> component) {
    _destroyedComponents.push_back(std::move(component));
}
void World::DeferFree(SceneObject* object) { _destroyed.push_back(object); }

void World::FreeDestroyed() {
    // OnDestroy may destroy or create more, so this repeats until a pass leaves nothing behind.
    while (!_destroyed.empty() || !_destroyedComponents.empty()) {
        const auto gone = [](const Component* it) { return it->IsGone(); };
        // Must come before the deletes below, or the lists would keep dangling pointers.
        for (auto* list : {&_components, &_new, &_fixedStep, &_frame, &_lateFrame})
            std::erase_if(*list, gone);

        const auto components = std::exchange(_destroyedComponents, {});
        std::vector<SceneObject*> objects = std::exchange(_destroyed, {});
        // Goes by index because `objects` grows inside the loop, which would invalidate iterators.
        // `children` belongs to the object and is not moved by that.
        for (size_t i = 0; i < objects.size(); ++i) {  // everything below them, parents first
            const std::vector<SceneObject*>& children = objects[i]->_children;
            objects.insert(objects.end(), children.begin(), children.end());
        }
        const auto end = [](Component& it) {
            if (it._created) it.Call(&Component::OnDestroy, "OnDestroy");
        };
        for (const auto& component : components) end(*component);
        for (const SceneObject* object : objects) {
            for (const auto& component : object->_components) end(*component);
        }
        // Deleting waits until each OnDestroy of this pass has run, so these can still reach one
        // another's objects.
        for (SceneObject* object : objects) delete object;
    }
    FreeReleased();
}

}  // namespace platform
