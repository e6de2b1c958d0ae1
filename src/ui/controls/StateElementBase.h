#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"

#include <string_view>

namespace game {

/// Knows a list of looks for something on the screen and puts it into one of them. Buttons and animations of
/// a template switch it by name, "Price:SetState:sold". Each look can also be taken from what is seen now.
class StateElementBase : public Component {
 public:
    void Read(Fields& fields) override;

    /// The index of the present look. The first one counts as present before anything was applied.
    int State() const { return _state; }
    /// Beyond the ends of the list, the last or the first.
    void SetState(int value);
    virtual int MaxState() const = 0;
    /// A name that is not there changes nothing.
    virtual void SetState(std::string_view stateName) = 0;
    /// -1 when absent.
    virtual int GetStateIndex(std::string_view stateName) const = 0;

    // These need a look that exists, and do not change the present index.
    virtual void ApplyStateToTarget(int index) = 0;
    virtual void ApplyStateToTarget(std::string_view stateName) = 0;
    virtual void TakeTargetToState(int index) = 0;
    virtual void TakeTargetToState(std::string_view stateName) = 0;

    Event<int> StateChanged;

 protected:
    /// The index is another one and within the list.
    virtual void OnStateChange(int state) = 0;

 private:
    int _state = 0;
};

}  // namespace game
