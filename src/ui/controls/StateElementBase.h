#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"

#include <string_view>

namespace game {

/// Puts a UI element into one of a list of visual states. A template's buttons and animations switch it by
/// name: "Price:SetState:sold".
class StateElementBase : public Component {
 public:
    void Read(Fields& fields) override;

    /// The current index; 0 before anything was applied.
    int State() const { return _state; }
    /// Clamped to the list of states.
    void SetState(int value);
    virtual int MaxState() const = 0;
    /// An unknown name changes nothing.
    virtual void SetState(std::string_view stateName) = 0;
    /// -1 when absent.
    virtual int GetStateIndex(std::string_view stateName) const = 0;

    // These require an existing state and leave the current index unchanged.
    virtual void ApplyStateToTarget(int index) = 0;
    virtual void ApplyStateToTarget(std::string_view stateName) = 0;
    virtual void TakeTargetToState(int index) = 0;
    virtual void TakeTargetToState(std::string_view stateName) = 0;

    Event<int> StateChanged;

 protected:
    /// The index has changed and is in range.
    virtual void OnStateChange(int state) = 0;

 private:
    int _state = 0;
};

}  // namespace game
