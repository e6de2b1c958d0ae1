/*
 * Turns the text of a state machine file into a StateMachine. Load serves a path from its cache,
 * or reads the text and passes it through Read to a Reader that serves for one file. The Reader
 * gathers the states first, then takes the lines in order and remembers which state and which
 * transition list the next ones belong to. Names become indices into the machine's vectors on the
 * way, so a parameter must be declared above its first use, while a transition may name a state
 * further down.
 */
#include "platform/animation/StateMachine.h"

#include "platform/animation/AnimatorId.h"
#include "platform/render/models/Model.h"
#include "platform/resources/ResourceCache.h"
#include "platform/resources/TextLines.h"

#include <algorithm>

namespace platform {
namespace {

using Machine = StateMachine;

/// Two-pass parser: states are collected first, since transitions may refer to later ones.
class Reader {
 public:
    Machine Read(std::string_view file, std::string_view text) {
        const std::vector<TextLine> lines = ReadTextLines(file, text);
        for (const TextLine& line : lines) {
            if (line.words[0] != "state") continue;
            const int id = AnimatorId(line.Word(1));
            if (FindState(id) >= 0) line.Fail("there are two states \"" + std::string(line.words[1]) + "\"");
            const int tag = Tag(line, 2);
            // With one tag it also serves as the finished tag, so the state's tag does not change
            // when its clip has played through. With none, both are 0.
            _machine.states.push_back({id, tag, line.words.size() > 3 ? Tag(line, 3) : tag});
        }
        if (_machine.states.empty()) throw std::runtime_error(std::string(file) + ": there is no state");
        // No state is added from here on, so Take can keep pointers into the vector of states.
        for (const TextLine& line : lines) Take(line);
        for (const TextLine& line : lines) {
            if (line.words[0] == "state" && _machine.states[StateOf(line)].nodes.empty())
                line.Fail("plays nothing");
        }
        // Moves the result out, which leaves this Reader fit for a single file.
        return std::move(_machine);
    }

 private:
    static int Tag(const TextLine& line, size_t index) {
        return index < line.words.size() ? AnimatorId(line.words[index]) : 0;
    }

    int FindState(int id) const {
        const auto it = std::ranges::find(_machine.states, id, &Machine::State::id);
        return it == _machine.states.end() ? -1 : int(it - _machine.states.begin());
    }

    size_t StateOf(const TextLine& line) const {
        const int state = FindState(AnimatorId(line.Word(1)));
        // Fail must not return here: -1 would become a huge index.
        if (state < 0) line.Fail("there is no state \"" + std::string(line.words[1]) + "\"");
        return size_t(state);
    }

    void Take(const TextLine& line) {
        const std::string_view command = line.words[0];
        constexpr std::string_view kinds[] = {"float", "int", "bool", "trigger"};
        // The position in this list is cast to Machine::Kind, so both must keep the same order:
        // "trigger" at 3 is Kind::Trigger.
        if (const auto kind = std::ranges::find(kinds, command); kind != std::end(kinds)) {
            const int id = AnimatorId(line.Word(1));
            if (_machine.Find(id) >= 0) line.Fail("there are two \"" + std::string(line.words[1]) + "\"");
            _machine.parameters.push_back(
                {id, Machine::Kind(kind - kinds), line.words.size() > 2 ? line.Number(2) : 0});
        } else if (command == "clips") {
            AddModel(line);
        } else if (command == "state") {
            _state = &_machine.states[StateOf(line)];
            _transitions = &_state->transitions;
        } else if (command == "any") {
            // Without a current state, commands such as play or speed are refused until the next
            // "state" line. The pointer into anyStates stays good because the next "any" line,
            // which may move the elements, replaces it too.
            _state = nullptr;
            _transitions = &_machine.anyStates.emplace_back(Tag(line, 1)).transitions;
        } else if (command == "transition") {
            if (!_transitions) line.Fail("a transition must follow \"state\" or \"any\"");
            AddTransition(line);
        } else if (_state && command == "play") {
            _state->nodes = {{0, Clip(line, 1)}};
        } else if (_state && command == "blend") {
            _state->blend = Parameter(line, 1);
            // Words come in pairs: "blend Speed 0 Idle 1.4 Walk" gives the nodes {0, Idle} and
            // {1.4, Walk}.
            for (size_t i = 2; i < line.words.size(); i += 2)
                _state->nodes.push_back({line.Number(i), Clip(line, i + 1)});
            // Equal neighbours pass this test; only a falling threshold fails.
            if (!std::ranges::is_sorted(_state->nodes, {}, &Machine::BlendNode::threshold))
                line.Fail("blend thresholds must ascend");
        } else if (_state && command == "select") {
            _state->select = Parameter(line, 1);
            for (size_t i = 2; i < line.words.size(); ++i) _state->nodes.push_back({1, Clip(line, i)});
        } else if (_state && command == "layer") {
            _state->layer = Clip(line, 1);
        } else if (_state && command == "speed") {
            _state->speed = Parameter(line, 1);
        } else {
            line.Fail("\"" + std::string(command) + "\" is no command here");
        }
    }

    void AddModel(const TextLine& line) {
        const ModelPtr model = Model::Load(line.Word(1));
        if (!model) line.Fail("there is no model \"" + std::string(line.words[1]) + "\"");
        // Bones must agree in name, order and number, because clips from all these models go into
        // one list and play on one skeleton.
        if (!_machine.models.empty() &&
            !std::ranges::equal(model->skeleton.bones, _machine.models[0]->skeleton.bones, {}, &Bone::name,
                                &Bone::name))
            line.Fail("its skeleton differs from the first model's");
        _machine.models.push_back(model);
    }

    int Parameter(const TextLine& line, size_t index) const {
        const int parameter = _machine.Find(AnimatorId(line.Word(index)));
        if (parameter < 0) line.Fail("there is no parameter \"" + std::string(line.words[index]) + "\"");
        return parameter;
    }

    // Gives the index of a clip and adds it on first use, so states that name the same clip share
    // an entry. Models are searched in file order and the first match wins. Before the first
    // "clips" line there is nothing to search, and the name is kept as a ClipPlayer clip; later
    // uses find that entry again, so "clips" lines belong above the states.
    int Clip(const TextLine& line, size_t index) {
        const std::string_view name = line.Word(index);
        const auto known = std::ranges::find(_machine.clips, name, &Machine::Clip::name);
        if (known != _machine.clips.end()) return int(known - _machine.clips.begin());
        Machine::Clip clip{std::string(name)};
        for (const ModelPtr& model : _machine.models) {
            // A raw pointer into the model; the machine's own list of models keeps it alive.
            if (!clip.skeletal) clip.skeletal = model->FindClip(name);
        }
        if (!clip.skeletal && !_machine.models.empty()) line.Fail("there is no clip \"" + clip.name + "\"");
        if (clip.skeletal) {
            for (const AnimationClip::ParameterCurve& value : clip.skeletal->curves) {
                const int parameter = _machine.Find(value.parameter);
                if (parameter < 0) line.Fail("a curve of the clip drives an undeclared parameter");
                // Several clips may drive the same parameter, which is listed once.
                if (!std::ranges::count(_machine.driven, parameter)) _machine.driven.push_back(parameter);
            }
        }
        _machine.clips.push_back(std::move(clip));
        return int(_machine.clips.size()) - 1;
    }

    // Reads "transition Run 0.2 exit 0.9 when Speed > 3" from left to right: target and seconds
    // are fixed words, "exit" moves the position from 3 to 5, and after "when" the conditions take
    // all the remaining words.
    void AddTransition(const TextLine& line) {
        Machine::Transition transition;
        if (line.Word(1) != "self") transition.target = int(StateOf(line));
        transition.seconds = line.Number(2);
        size_t at = 3;
        if (at < line.words.size() && line.words[at] == "exit") {
            transition.exitTime = line.Number(at + 1);
            at += 2;
        }
        if (at < line.words.size()) {
            if (line.words[at] != "when")
                line.Fail("\"" + std::string(line.words[at]) + "\" is neither exit nor when");
            for (++at; at < line.words.size();) transition.conditions.push_back(TakeCondition(line, at));
        }
        // An exit time of 0 stands for none, so "exit 0" alone is refused as well.
        if (transition.exitTime == 0 && transition.conditions.empty())
            line.Fail("a transition needs an exit time or a condition");
        _transitions->push_back(std::move(transition));
    }

    // Moves the position past what it reads: one word for a bare name, two after "not", three for
    // a comparison. The caller's loop relies on this to reach the next condition.
    Machine::Condition TakeCondition(const TextLine& line, size_t& at) const {
        using Comparison = Machine::Condition::Comparison;
        if (line.words[at] == "not") {
            at += 2;
            return {Parameter(line, at - 1), Comparison::Unset, 0};
        }
        const int parameter = Parameter(line, at++);
        constexpr std::pair<std::string_view, Comparison> signs[] = {
            {"=", Comparison::Equal}, {">", Comparison::Above}, {"<", Comparison::Below}};
        for (const auto& [sign, comparison] : signs) {
            if (at < line.words.size() && line.words[at] == sign) {
                at += 2;
                return {parameter, comparison, line.Number(at - 1)};
            }
        }
        return {parameter, Comparison::Set, 0};
    }

    Machine _machine;
    // The targets of the lines that follow; null until a "state" or "any" line sets them.
    Machine::State* _state = nullptr;
    std::vector<Machine::Transition>* _transitions = nullptr;
};

}  // namespace

std::shared_ptr<const StateMachine> StateMachine::Load(std::string_view path) {
    static ResourceCache<StateMachine> machines;
    if (auto known = machines.Find(path)) return known;
    const std::string file = "animators/" + std::string(path) + ".states";
    const std::optional<std::string> text = Resources::Text(file);
    // A missing file is not cached, so a later call looks for it again.
    if (!text) return nullptr;
    auto machine = std::make_shared<StateMachine>(Read(file, *text));
    machine->name = path;
    return machines.Add(path, std::move(machine));
}

StateMachine StateMachine::Read(std::string_view file, std::string_view text) {
    return Reader().Read(file, text);
}

int StateMachine::Find(int id) const {
    const auto it = std::ranges::find(parameters, id, &Parameter::id);
    return it == parameters.end() ? -1 : int(it - parameters.begin());
}

}  // namespace platform
