#pragma once

#include "ui/controls/StateElementBase.h"

#include <vector>

namespace game {

/// Switches several state elements together. One with fewer states stays at its last.
class StateGroup final : public StateElementBase {
 public:
    void Read(Fields& fields) override;

    std::vector<Handle<StateElementBase>>& Elements() { return _elements; }

    using StateElementBase::SetState;
    /// The maximum over the elements; 0 without any.
    int MaxState() const override;
    /// Switches the elements that have this state; the group's index is unchanged.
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
