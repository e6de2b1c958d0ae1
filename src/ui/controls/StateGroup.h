#pragma once

#include "ui/controls/StateElementBase.h"

#include <vector>

namespace game {

/// Switches several elements together. One with fewer looks stays at its last one.
class StateGroup final : public StateElementBase {
 public:
    void Read(Fields& fields) override;

    std::vector<Handle<StateElementBase>>& Elements() { return _elements; }

    using StateElementBase::SetState;
    /// Of the element that has most; 0 without any.
    int MaxState() const override;
    /// Those that know the name switch; the index of the group stays.
    void SetState(std::string_view stateName) override;
    /// The elements have names, the group has none.
    int GetStateIndex(std::string_view) const override { return -1; }

    void ApplyStateToTarget(int index) override;
    void ApplyStateToTarget(std::string_view stateName) override;
    void TakeTargetToState(int index) override;
    void TakeTargetToState(std::string_view stateName) override;

 protected:
    void OnStateChange(int state) override;

 private:
    std::vector<Handle<StateElementBase>> _elements;
};

}  // namespace game
