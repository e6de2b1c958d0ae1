/*
 * Plays a state machine: Update takes a due transition, finds the blend of clips for the current
 * state, advances the clocks, then writes driven parameters, poses the bones and raises events.
 * State times count clip cycles, while fades count seconds. Parameter values and clips are
 * addressed by their index in the state machine. Events come last, as a handler may disable the
 * animator or replace its machine.
 */
#include "platform/animation/Animator.h"

#include "platform/animation/AnimationSystem.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

namespace platform {

using Machine = StateMachine;

namespace {

/// However fast a clip is played; a damaged save may hold any speed.
constexpr size_t MaxEventsPerFrame = 64;

/// Normalised time wrapped (looping) or clamped to 0..1.
float WrapPhase(double time, bool loops) {
    return loops ? float(time - std::floor(time)) : Clamp01(float(time));
}

/// Smoothstep.
float Smooth(float phase) { return phase * phase * (3 - 2 * phase); }

}  // namespace

void ReadField(const Fields& fields, const JsonValue& value, std::shared_ptr<const Machine>& member) {
    member = Machine::Load(value.AsText());
    if (!member) fields.Report("names a state machine that does not exist");
}

void Animator::Read(Fields& fields) {
    // A local takes the result, so a name that fails to load leaves the present machine in place.
    std::shared_ptr<const Machine> machine;
    fields.Need("states", machine);
    fields.Get("speed", speed);
    if (machine) _machine = std::move(machine);
}

void Animator::OnCreate() {
    if (_machine) SetStateMachine(_machine);
}

void Animator::OnEnable() { GetWorld().Single<AnimationSystem>().Add(*this); }
void Animator::OnDisable() { GetWorld().Single<AnimationSystem>().Remove(*this); }

// Starts the machine from scratch: parameters at their start values, the first state, no fade. The
// machine must not be null. An event time of -1 lets events at phase 0 be raised and makes a
// transition before the first update instant.
void Animator::SetStateMachine(std::shared_ptr<const Machine> machine) {
    _machine = std::move(machine);
    _values.clear();
    for (const Machine::Parameter& it : _machine->parameters) _values.push_back(it.start);
    _state = 0;
    _selected = 0;
    _time = _unsyncedTime = _fade = _fadeLength = 0;
    _eventTime = -1;
    _rig.reset();
    _elementClips.clear();
    if (_machine->models.empty()) {
        const auto* player = Object()->Find<ClipPlayer>();
        for (const Machine::Clip& clip : _machine->clips) {
            // A missing clip keeps its place as null, because the list is indexed like the
            // machine's clips.
            _elementClips.push_back(player ? player->Find(clip.name) : nullptr);
            if (!_elementClips.back())
                LogError("\"" + Object()->Name() + "\" has no clip \"" + clip.name + "\" for its animator");
        }
    } else if (const auto* renderer = Object()->FindBelow<SkinnedMeshRenderer>(Inactive::Include)) {
        const Skeleton& skeleton = _machine->models[0]->skeleton;
        _rig.emplace(skeleton, *renderer);
        _pose = _previousPose = Pose(skeleton.bones.size());
    } else {
        LogError("\"" + Object()->Name() + "\" has an animator, but no bones");
    }
}

double Animator::Get(int id) const {
    const int parameter = _machine ? _machine->Find(id) : -1;
    return parameter < 0 ? 0 : _values[size_t(parameter)];
}

void Animator::Set(int id, double value) {
    const int parameter = _machine ? _machine->Find(id) : -1;
    if (parameter >= 0) {
        _values[size_t(parameter)] = value;
    } else if (_machine && !std::ranges::count(_unknown, id)) {
        _unknown.push_back(id);
        LogWarning("the animator \"" + _machine->name + "\" of \"" + Object()->Name() +
                   "\" lacks a parameter that is set");
    }
}

Animator::StateInfo Animator::ActiveState() const {
    if (!_machine) return {};
    const Machine::State& state = _machine->states[size_t(_state)];
    return {state.id, state.TagAt(_time), float(_time)};
}

void Animator::Update(float delta) {
    if (!_machine) return;
    // The transition is judged by the time the last frame reached. A state entered here still gets
    // this frame's delta.
    if (const Machine::Transition* transition = FindTransition()) StartTransition(*transition);
    const Machine::State& state = _machine->states[size_t(_state)];
    const Blend blend = FindBlend();
    const float factor = speed * (state.speed < 0 ? 1 : float(_values[size_t(state.speed)]));
    _time += delta * factor * blend.rate;
    // This clock runs at the first node's own pace, so it still goes on when the blend rate drops
    // to 0.
    _unsyncedTime += delta * factor / LengthOf(state.nodes[0].clip);
    _fade += delta;

    DriveParameters(blend);
    if (_rig) ApplyPose(blend);
    const ClipPlayer::Clip* elements =
        _elementClips.empty() ? nullptr : _elementClips[size_t(blend.low->clip)];
    if (elements) elements->Apply(float(_time * elements->Length()));
    RaiseEvents(blend);
}

const Machine::Transition* Animator::FindTransition() const {
    const Machine::State& state = _machine->states[size_t(_state)];
    const auto hasTrigger = [&](const Machine::Transition& transition) {
        return std::ranges::any_of(transition.conditions, [&](const Machine::Condition& it) {
            return _machine->parameters[size_t(it.parameter)].kind == Machine::Kind::Trigger;
        });
    };
    // Transitions from any state go before the state's own, and the first that can be taken wins.
    // A tag of 0 matches whatever tag the state has.
    for (const Machine::AnyState& any : _machine->anyStates) {
        if (any.tag != 0 && any.tag != state.TagAt(_time)) continue;
        for (const Machine::Transition& transition : any.transitions) {
            // Only a trigger restarts the current state.
            if (transition.target == _state && !hasTrigger(transition)) continue;
            if (CanTake(transition)) return &transition;
        }
    }
    for (const Machine::Transition& transition : state.transitions) {
        if (CanTake(transition)) return &transition;
    }
    return nullptr;
}

bool Animator::CanTake(const Machine::Transition& transition) const {
    // Exit times count cycles, so 1.5 waits for one and a half. Without conditions all_of yields
    // true and the exit time alone decides.
    if (_time < transition.exitTime) return false;
    return std::ranges::all_of(transition.conditions, [&](const Machine::Condition& it) {
        const double value = _values[size_t(it.parameter)];
        switch (it.comparison) {
            case Machine::Condition::Comparison::Set:
                return value != 0;
            case Machine::Condition::Comparison::Unset:
                return value == 0;
            case Machine::Condition::Comparison::Equal:
                return value == it.value;
            case Machine::Condition::Comparison::Above:
                return value > it.value;
            case Machine::Condition::Comparison::Below:
                return value < it.value;
        }
        return false;
    });
}

/// Freezes the current pose and cross-fades from it, so a transition can interrupt another.
void Animator::StartTransition(const Machine::Transition& transition) {
    // Triggers of the taken transition are used up; others stay set until a transition asks for
    // them.
    for (const Machine::Condition& it : transition.conditions) {
        if (_machine->parameters[size_t(it.parameter)].kind == Machine::Kind::Trigger)
            _values[size_t(it.parameter)] = 0;
    }
    // The source state has to be recorded before the state and its time change below.
    _previous = ActiveState();
    _previousPose = _pose;
    _previousValues.clear();
    // Saved in the order of the driven list, because DriveParameters reads them by the same index.
    for (const int parameter : _machine->driven) _previousValues.push_back(float(_values[size_t(parameter)]));
    _fade = 0;
    _fadeLength = _eventTime < 0 ? 0 : transition.seconds;  // no pose to fade from yet
    if (transition.target != Machine::Transition::Self) _state = transition.target;
    const Machine::State& state = _machine->states[size_t(_state)];
    const double index = state.select < 0 ? 0 : _values[size_t(state.select)];
    // The choice is made on entry and holds while the state plays. With three nodes, a value of 7
    // picks node 2, -1 picks node 0 and 1.9 picks node 1.
    _selected = size_t(std::clamp(index, 0.0, double(state.nodes.size() - 1)));
    _time = 0;
    _eventTime = -1;
}

float Animator::LengthOf(int clip) const {
    const AnimationClip* skeletal = _machine->clips[size_t(clip)].skeletal;
    const ClipPlayer::Clip* elements = _elementClips.empty() ? nullptr : _elementClips[size_t(clip)];
    const float length = skeletal ? skeletal->length : elements ? elements->Length() : 0;
    // The lower bound keeps the divisions by this length finite, also for a clip that is missing.
    return std::max(length, 0.001f);
}

Animator::Blend Animator::FindBlend() const {
    const Machine::State& state = _machine->states[size_t(_state)];
    const std::vector<Machine::BlendNode>& nodes = state.nodes;
    if (state.blend < 0 || nodes.size() == 1)
        return {&nodes[_selected], &nodes[_selected], 0, 1 / LengthOf(nodes[_selected].clip)};
    const auto value = float(_values[size_t(state.blend)]);
    // The nodes must be sorted by threshold. With thresholds 0 and 2, a value of 1 lies between
    // them with factor 0.5; a value of 4 finds none above, so low and high are both the last node.
    const auto next = std::ranges::upper_bound(nodes, value, {}, &Machine::BlendNode::threshold);
    const Machine::BlendNode& high = next == nodes.end() ? nodes.back() : *next;
    const Machine::BlendNode& low = next == nodes.begin() ? high : *(next - 1);
    // Where the nodes differ, the value is at least the low threshold and below the high one, so
    // the divisor is positive.
    const float factor = &low == &high ? 0 : (value - low.threshold) / (high.threshold - low.threshold);
    // Matching the cycle rate to the speed keeps the feet from sliding.
    const float stride =
        Lerp(low.threshold * LengthOf(low.clip), high.threshold * LengthOf(high.clip), factor);
    // With one-second clips at thresholds 0 and 2, a value of 1 gives stride 1 and rate 1, and 4
    // gives stride 2 and rate 2. A value of 0 gives rate 0, which stops _time.
    return {&low, &high, factor, stride > 0 ? value / stride : 0};
}

float Animator::PhaseOf(const Machine::BlendNode& node) const {
    // The node for standing still would freeze on _time, whose rate falls to 0 there, so it
    // follows the unsynced clock.
    const bool rests = node.threshold == 0 && _machine->states[size_t(_state)].nodes.size() > 1;
    return WrapPhase(rests ? _unsyncedTime : _time, _machine->clips[size_t(node.clip)].skeletal->loops);
}

void Animator::ApplyPose(const Blend& blend) {
    const auto clip = [&](int index) { return _machine->clips[size_t(index)].skeletal; };
    // The low clip is sampled at full weight, the high one over it, then the layer. The cross-fade
    // comes last so that it also softens a layer that starts or ends.
    clip(blend.low->clip)->Sample(PhaseOf(*blend.low), 1, _pose);
    if (blend.factor > 0) clip(blend.high->clip)->Sample(PhaseOf(*blend.high), blend.factor, _pose);
    const int layer = _machine->states[size_t(_state)].layer;
    if (layer >= 0) clip(layer)->SampleLayer(WrapPhase(_unsyncedTime, clip(layer)->loops), _pose);
    if (IsInTransition()) {
        // A transition implies a positive fade length, so the division is defined. A quarter of
        // the way gives about 0.16, half gives 0.5.
        const float weight = Smooth(_fade / _fadeLength);
        for (size_t i = 0; i < _pose.rotations.size(); ++i) {
            _pose.rotations[i] = NormalizedLerp(_previousPose.rotations[i], _pose.rotations[i], weight);
            _pose.translations[i] = Lerp(_previousPose.translations[i], _pose.translations[i], weight);
        }
    }
    _rig->Apply(_pose);
}

// Takes parameter values from the curves of the playing clips, for transitions to test next frame.
// A clip without the curve counts with the start value, but a layer without it leaves the blended
// value alone. This runs without a rig too, so a machine with driven parameters needs skeletal
// clips.
void Animator::DriveParameters(const Blend& blend) {
    const Machine::State& state = _machine->states[size_t(_state)];
    for (size_t i = 0; i < _machine->driven.size(); ++i) {
        const Machine::Parameter& parameter = _machine->parameters[size_t(_machine->driven[i])];
        const auto valueIn = [&](int clip, double time, float otherwise) {
            const AnimationClip& skeletal = *_machine->clips[size_t(clip)].skeletal;
            const auto it =
                std::ranges::find(skeletal.curves, parameter.id, &AnimationClip::ParameterCurve::parameter);
            return it == skeletal.curves.end() ? otherwise
                                               : SampleCurve(it->values, WrapPhase(time, skeletal.loops));
        };
        const auto start = float(parameter.start);
        float value = Lerp(valueIn(blend.low->clip, _time, start), valueIn(blend.high->clip, _time, start),
                           blend.factor);
        if (state.layer >= 0) value = valueIn(state.layer, _unsyncedTime, value);
        if (IsInTransition()) value = Lerp(_previousValues[i], value, Smooth(_fade / _fadeLength));
        _values[size_t(_machine->driven[i])] = value;
    }
}

void Animator::RaiseEvents(const Blend& blend) {
    std::vector<std::pair<double, const std::string*>> due;  // does not allocate while empty
    const auto collect = [&](int clip) {
        const AnimationClip* skeletal = _machine->clips[size_t(clip)].skeletal;
        if (!skeletal) return;
        for (const AnimationClip::Event& event : skeletal->events) {
            // Finds the first repetition after _eventTime: for phase 0.25 and an event time of 1,
            // floor(0.75) + 1 gives cycle 1, so time 1.25. The maximum keeps the initial -1 from
            // giving a negative cycle.
            const double cycles =
                skeletal->loops ? std::max(std::floor(_eventTime - event.phase) + 1, 0.0) : 0;
            for (double time = event.phase + cycles; time > _eventTime && time <= _time; ++time) {
                due.emplace_back(time, &event.name);
                // An event of a clip that plays once has a single moment. The size limit ends the
                // loop at extreme speeds; what it cuts off is dropped, as _eventTime moves on to
                // _time.
                if (!skeletal->loops || due.size() >= MaxEventsPerFrame) break;
            }
        }
    };
    collect(blend.low->clip);
    if (blend.factor > 0) collect(blend.high->clip);
    // Has to precede the handlers: one that calls SetStateMachine resets this to -1, and that must
    // last.
    _eventTime = _time;
    if (due.empty()) return;
    std::ranges::stable_sort(due, {}, &std::pair<double, const std::string*>::first);
    const std::shared_ptr<const Machine> machine = _machine;  // a handler may replace it
    for (const auto& [time, name] : due) {
        // A handler that disables the animator or destroys the character ends the rest of the
        // batch.
        if (IsRunning()) ClipEvent.Raise(*name);
    }
}

void Animator::SetHandIk(Hand hand, Vector3 position, Quaternion rotation, float weight) {
    if (_rig) _rig->SolveHandIk(hand, position, rotation, weight);
}

void Animator::LookAt(Vector3 point, float weight) {
    if (_rig) _rig->LookAt(point, weight);
}

}  // namespace platform
