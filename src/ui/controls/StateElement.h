/*
 * Implements state switching for one type of target and one type of state value. SetState by name
 * looks up the index and hands it to the base class, which clamps it and, if it differs from the
 * current one, calls OnStateChange; that applies the state to the target. The Apply and Take
 * methods reach a state directly, bypassing the stored index and the change event.
 */
#pragma once

#include "platform/scene/Fields.h"
#include "ui/controls/StateElementBase.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

/// A named visual state of a target. Each kind adds its values and
///
///     void Apply(Target& target) const;  // puts the target into this state
///     void Take(const Target& target);   // captures the target's current state
class StateInfo {
 public:
    const std::string& Name() const { return _name; }

 protected:
    void Read(Fields& fields) { fields.Need("name", _name); }

 private:
    std::string _name;
};

/// A target with its states; the template gives "target" and "states".
template <class TTarget, class TStateInfo>
class StateElement : public StateElementBase {
 public:
    void Read(Fields& fields) override {
        StateElementBase::Read(fields);
        fields.Need("target", _target);
        fields.Need("states", _states);
    }

    TTarget* Target() const { return _target.Get(); }
    void SetTarget(TTarget* target) { _target = target; }
    std::vector<TStateInfo>& States() { return _states; }
    // Throws std::out_of_range when there are no states, as the index is then 0.
    TStateInfo& Current() { return _states.at(static_cast<size_t>(State())); }
    /// Null for an unknown name.
    TStateInfo* GetState(std::string_view stateName) {
        const auto it = std::ranges::find(_states, stateName, &TStateInfo::Name);
        return it == _states.end() ? nullptr : &*it;
    }

    using StateElementBase::SetState;
    // Gives 0 rather than -1 for an empty list, so the base class can always clamp to a valid
    // range.
    int MaxState() const override { return _states.empty() ? 0 : static_cast<int>(_states.size()) - 1; }
    void SetState(std::string_view stateName) override {
        // The -1 of an unknown name has to be stopped here, because the integer overload would
        // clamp it to 0 and switch to the first state.
        if (const int index = GetStateIndex(stateName); index >= 0) SetState(index);
    }
    int GetStateIndex(std::string_view stateName) const override {
        // If names repeat, the first match wins.
        const auto it = std::ranges::find(_states, stateName, &TStateInfo::Name);
        return it == _states.end() ? -1 : static_cast<int>(it - _states.begin());
    }

    void ApplyStateToTarget(int index) override {
        if (_target) At(index).Apply(*_target);
    }
    void ApplyStateToTarget(std::string_view stateName) override {
        if (_target) ApplyStateToTarget(stateName, *_target);
    }
    // Works on the given target, even when the element has none of its own. An unknown name gives
    // -1, which becomes a huge unsigned index, and at() throws.
    void ApplyStateToTarget(std::string_view stateName, TTarget& target) {
        At(GetStateIndex(stateName)).Apply(target);
    }
    void TakeTargetToState(int index) override {
        if (_target) At(index).Take(*_target);
    }
    void TakeTargetToState(std::string_view stateName) override {
        if (_target) TakeTargetToState(stateName, *_target);
    }
    void TakeTargetToState(std::string_view stateName, const TTarget& target) {
        At(GetStateIndex(stateName)).Take(target);
    }

 protected:
    void OnStateChange(int state) override { ApplyStateToTarget(state); }

 private:
    TStateInfo& At(int index) { return _states.at(static_cast<size_t>(index)); }

    Handle<TTarget> _target;
    std::vector<TStateInfo> _states;
};

}  // namespace game
