#include "platform/animation/Animator.h"

#include "platform/animation/Animators.h"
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

/// The same moment in the first round of a clip.
float PartOfRound(double time, bool loops) {
    return loops ? float(time - std::floor(time)) : Clamp01(float(time));
}

/// Begins and ends gently.
float Smooth(float part) { return part * part * (3 - 2 * part); }

}  // namespace

void ReadField(const Fields& fields, const JsonValue& value, std::shared_ptr<const Machine>& member) {
    member = Machine::Load(value.AsText());
    if (!member) fields.Report("names states that do not exist");
}

void Animator::Read(Fields& fields) {
    std::shared_ptr<const Machine> machine;
    fields.Need("states", machine);
    fields.Get("speed", speed);
    if (machine) _machine = std::move(machine);
}

void Animator::OnCreate() {
    if (_machine) SetStates(_machine);
}

void Animator::OnEnable() { GetWorld().Single<Animators>().Add(*this); }
void Animator::OnDisable() { GetWorld().Single<Animators>().Remove(*this); }

void Animator::SetStates(std::shared_ptr<const Machine> machine) {
    _machine = std::move(machine);
    _values.clear();
    for (const Machine::Parameter& it : _machine->parameters) _values.push_back(it.start);
    _state = 0;
    _time = _restTime = _fade = _fadeLength = 0;
    _told = -1;
    _bones.reset();
    _elementClips.clear();
    if (_machine->models.empty()) {
        const auto* player = Object()->Find<ClipPlayer>();
        for (const Machine::Clip& clip : _machine->clips) {
            _elementClips.push_back(player ? player->Find(clip.name) : nullptr);
            if (!_elementClips.back())
                LogError("\"" + Object()->Name() + "\" has no clip \"" + clip.name + "\" for its animator");
        }
    } else if (const auto* figure = Object()->FindBelow<SkinnedMeshRenderer>(Inactive::Include)) {
        const Skeleton& skeleton = _machine->models[0]->skeleton;
        _bones.emplace(skeleton, *figure);
        _pose = _leftPose = Pose(skeleton.bones.size());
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

Animator::Playing Animator::Present() const {
    if (!_machine) return {};
    const Machine::State& state = _machine->states[size_t(_state)];
    return {state.id, state.TagAt(_time), float(_time)};
}

void Animator::Update(float delta) {
    if (!_machine) return;
    if (const Machine::Way* way = FindWay()) Take(*way);
    const Machine::State& state = _machine->states[size_t(_state)];
    const Blend blend = FindBlend();
    const float factor = speed * (state.speed < 0 ? 1 : float(_values[size_t(state.speed)]));
    _time += delta * factor * blend.rate;
    _restTime += delta * factor / LengthOf(state.points[0].clip);
    _fade += delta;

    DriveParameters(blend);
    if (_bones) MoveBones(blend);
    const ClipPlayer::Clip* elements =
        _elementClips.empty() ? nullptr : _elementClips[size_t(blend.low->clip)];
    if (elements) elements->Show(float(_time * elements->Length()));
    TellEvents(blend);
}

const Machine::Way* Animator::FindWay() const {
    const Machine::State& state = _machine->states[size_t(_state)];
    const auto hasTrigger = [&](const Machine::Way& way) {
        return std::ranges::any_of(way.conditions, [&](const Machine::Condition& it) {
            return _machine->parameters[size_t(it.parameter)].kind == Machine::Kind::Trigger;
        });
    };
    for (const Machine::Any& any : _machine->anywhere) {
        if (any.tag != 0 && any.tag != state.TagAt(_time)) continue;
        for (const Machine::Way& way : any.ways) {
            // Already there; only a trigger begins the same state anew.
            if (way.target == _state && !hasTrigger(way)) continue;
            if (IsOpen(way)) return &way;
        }
    }
    for (const Machine::Way& way : state.ways) {
        if (IsOpen(way)) return &way;
    }
    return nullptr;
}

bool Animator::IsOpen(const Machine::Way& way) const {
    if (_time < way.after) return false;
    return std::ranges::all_of(way.conditions, [&](const Machine::Condition& it) {
        const double value = _values[size_t(it.parameter)];
        switch (it.is) {
            case Machine::Condition::Is::Set:
                return value != 0;
            case Machine::Condition::Is::Unset:
                return value == 0;
            case Machine::Condition::Is::Equal:
                return value == it.value;
            case Machine::Condition::Is::Above:
                return value > it.value;
            case Machine::Condition::Is::Below:
                return value < it.value;
        }
        return false;
    });
}

/// The pose that is seen now stays as it is and gives way to the new state, so a way may also be taken in the
/// middle of another.
void Animator::Take(const Machine::Way& way) {
    for (const Machine::Condition& it : way.conditions) {
        if (_machine->parameters[size_t(it.parameter)].kind == Machine::Kind::Trigger)
            _values[size_t(it.parameter)] = 0;
    }
    _left = Present();
    _leftPose = _pose;
    _leftValues.clear();
    for (const int parameter : _machine->driven) _leftValues.push_back(float(_values[size_t(parameter)]));
    _fade = 0;
    _fadeLength = _told < 0 ? 0 : way.seconds;  // nothing was seen that could give way
    if (way.target != Machine::Way::Itself) _state = way.target;
    _time = 0;
    _told = -1;
}

float Animator::LengthOf(int clip) const {
    const AnimationClip* movement = _machine->clips[size_t(clip)].movement;
    const ClipPlayer::Clip* elements = _elementClips.empty() ? nullptr : _elementClips[size_t(clip)];
    const float length = movement ? movement->length : elements ? elements->Length() : 0;
    return std::max(length, 0.001f);
}

Animator::Blend Animator::FindBlend() const {
    const Machine::State& state = _machine->states[size_t(_state)];
    const std::vector<Machine::Point>& points = state.points;
    if (points.size() == 1) return {&points[0], &points[0], 0, 1 / LengthOf(points[0].clip)};
    const auto value = float(_values[size_t(state.blend)]);
    const auto next = std::ranges::upper_bound(points, value, {}, &Machine::Point::at);
    const Machine::Point& high = next == points.end() ? points.back() : *next;
    const Machine::Point& low = next == points.begin() ? high : *(next - 1);
    const float factor = &low == &high ? 0 : (value - low.at) / (high.at - low.at);
    // Feet stay where they touch the ground when the steps come as fast as the figure goes.
    const float stride = Lerp(low.at * LengthOf(low.clip), high.at * LengthOf(high.clip), factor);
    return {&low, &high, factor, stride > 0 ? value / stride : 0};
}

float Animator::PartOf(const Machine::Point& point) const {
    const bool rests = point.at == 0 && _machine->states[size_t(_state)].points.size() > 1;
    return PartOfRound(rests ? _restTime : _time, _machine->clips[size_t(point.clip)].movement->loops);
}

void Animator::MoveBones(const Blend& blend) {
    const auto clip = [&](int index) { return _machine->clips[size_t(index)].movement; };
    clip(blend.low->clip)->Mix(PartOf(*blend.low), 1, _pose);
    if (blend.factor > 0) clip(blend.high->clip)->Mix(PartOf(*blend.high), blend.factor, _pose);
    const int over = _machine->states[size_t(_state)].over;
    if (over >= 0) clip(over)->Cover(PartOfRound(_restTime, clip(over)->loops), _pose);
    if (IsInTransition()) {
        const float share = Smooth(_fade / _fadeLength);
        for (size_t i = 0; i < _pose.turns.size(); ++i) {
            _pose.turns[i] = NormalizedLerp(_leftPose.turns[i], _pose.turns[i], share);
            _pose.moves[i] = Lerp(_leftPose.moves[i], _pose.moves[i], share);
        }
    }
    _bones->Show(_pose);
}

void Animator::DriveParameters(const Blend& blend) {
    const Machine::State& state = _machine->states[size_t(_state)];
    for (size_t i = 0; i < _machine->driven.size(); ++i) {
        const Machine::Parameter& parameter = _machine->parameters[size_t(_machine->driven[i])];
        const auto valueIn = [&](int clip, double time, float otherwise) {
            const AnimationClip& movement = *_machine->clips[size_t(clip)].movement;
            const auto it =
                std::ranges::find(movement.values, parameter.id, &AnimationClip::Value::parameter);
            return it == movement.values.end() ? otherwise
                                               : ValueAt(it->values, PartOfRound(time, movement.loops));
        };
        const auto start = float(parameter.start);
        float value = Lerp(valueIn(blend.low->clip, _time, start), valueIn(blend.high->clip, _time, start),
                           blend.factor);
        if (state.over >= 0) value = valueIn(state.over, _restTime, value);
        if (IsInTransition()) value = Lerp(_leftValues[i], value, Smooth(_fade / _fadeLength));
        _values[size_t(_machine->driven[i])] = value;
    }
}

void Animator::TellEvents(const Blend& blend) {
    std::vector<std::pair<double, const std::string*>> due;  // asks for no memory while it is empty
    const auto collect = [&](int clip) {
        const AnimationClip* movement = _machine->clips[size_t(clip)].movement;
        if (!movement) return;
        for (const AnimationClip::Event& event : movement->events) {
            const double rounds = movement->loops ? std::max(std::floor(_told - event.part) + 1, 0.0) : 0;
            for (double time = event.part + rounds; time > _told && time <= _time; ++time) {
                due.emplace_back(time, &event.name);
                if (!movement->loops) break;
            }
        }
    };
    collect(blend.low->clip);
    if (blend.factor > 0) collect(blend.high->clip);
    _told = _time;
    if (due.empty()) return;
    std::ranges::stable_sort(due, {}, &std::pair<double, const std::string*>::first);
    const std::shared_ptr<const Machine> machine = _machine;  // a handler may give it other states
    for (const auto& [time, name] : due) {
        if (IsRunning()) ClipEvent.Raise(*name);
    }
}

void Animator::ReachFor(Hand hand, Vector3 position, Quaternion rotation, float weight) {
    if (_bones) _bones->Reach(hand, position, rotation, weight);
}

void Animator::LookAt(Vector3 point, float weight) {
    if (_bones) _bones->LookAt(point, weight);
}

}  // namespace platform
