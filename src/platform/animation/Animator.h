#pragma once

#include "platform/animation/AnimatorId.h"
#include "platform/animation/Rig.h"
#include "platform/animation/StateMachine.h"
#include "platform/base/Event.h"
#include "platform/scene/Component.h"
#include "platform/ui/elements/ClipPlayer.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

/// Plays a StateMachine on the bones of the SkinnedMeshRenderer on or below its object. A state machine
/// without models plays the clips of the object's ClipPlayer instead (UI).
///
/// While disabled it leaves the bones alone, so a ragdoll can drive them.
///
///     "SkinnedMeshRenderer": { "model": "people/person", "material": "surface" },
///     "Animator": { "states": "person" }
class Animator final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetStateMachine(std::shared_ptr<const StateMachine> machine);

    // Parameters by AnimatorId. Setting an unknown one only warns: design data may name actions that this
    // character lacks.
    float GetFloat(int id) const { return float(Get(id)); }
    int GetInt(int id) const { return int(Get(id)); }
    bool GetBool(int id) const { return Get(id) != 0; }
    void SetFloat(int id, float value) { Set(id, value); }
    void SetInt(int id, int value) { Set(id, value); }
    void SetBool(int id, bool value) { Set(id, value); }
    void SetTrigger(int id) { Set(id, 1); }
    void ResetTrigger(int id) { Set(id, 0); }

    /// State and tag ids, and the normalised time, which keeps growing past 1.
    struct StateInfo {
        int state = 0;
        int tag = 0;
        float time = 0;
    };
    /// During a transition, Current is the source state and Next the destination; otherwise Next is empty.
    StateInfo Current() const { return IsInTransition() ? _previous : ActiveState(); }
    StateInfo Next() const { return IsInTransition() ? ActiveState() : StateInfo{}; }
    bool IsInTransition() const { return _fade < _fadeLength; }

    float speed = 1;

    /// Animation events of the playing clips, in time order, raised after the pose is applied.
    Event<const std::string&> ClipEvent;

    /// Raised every frame after all animators have updated. Call SetHandIk and LookAt from it; they last one
    /// frame.
    Event<> IkPass;
    /// Two-bone IK: moves the hand's grip (or the hand) to a world position. `weight` is 0 to 1.
    void SetHandIk(Hand hand, Vector3 position, Quaternion rotation, float weight);
    void LookAt(Vector3 point, float weight);

 private:
    friend class AnimationSystem;

    /// The two active nodes of the blend tree and the weight of the upper one.
    struct Blend {
        const StateMachine::BlendNode* low;
        const StateMachine::BlendNode* high;
        float factor;
        float rate;  // cycles per second
    };

    double Get(int id) const;
    void Set(int id, double value);

    void Update(float delta);
    const StateMachine::Transition* FindTransition() const;
    bool CanTake(const StateMachine::Transition& transition) const;
    void StartTransition(const StateMachine::Transition& transition);
    Blend FindBlend() const;
    float LengthOf(int clip) const;
    float PhaseOf(const StateMachine::BlendNode& node) const;
    void ApplyPose(const Blend& blend);
    void DriveParameters(const Blend& blend);
    void RaiseEvents(const Blend& blend);
    StateInfo ActiveState() const;

    std::shared_ptr<const StateMachine> _machine;
    std::vector<double> _values;  // parameter values
    int _state = 0;
    size_t _selected = 0;  // the node that plays in a state without a blend tree
    // Normalised time; double, since a state may last for days.
    double _time = 0;
    double _unsyncedTime = 0;  // for the idle node and the override layer
    double _eventTime = -1;    // events are raised up to here; -1 before the first update

    StateInfo _previous;
    float _fade = 0;
    float _fadeLength = 0;

    std::optional<Rig> _rig;
    Pose _pose;
    Pose _previousPose;
    std::vector<float> _previousValues;  // of driven parameters
    std::vector<const ClipPlayer::Clip*> _elementClips;
    std::vector<int> _unknown;  // parameters that were warned about
};

}  // namespace platform
