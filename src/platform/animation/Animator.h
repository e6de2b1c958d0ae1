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

/// Moves a figure as its state machine tells: the game sets parameters, the animator finds the clips. It
/// moves the bones of the SkinnedMeshRenderer on its object or below it; a machine without models of its own
/// plays the clips of the ClipPlayer on its object, such as those of a button.
///
/// Switched off it leaves the bones where they are, so physics can have them; switched on it takes them back.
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

    // Parameters by the AnimatorId of their name. One that the machine lacks is ignored with a warning, since
    // design data may name actions that this kind of figure does not know.
    float GetFloat(int id) const { return float(Get(id)); }
    int GetInt(int id) const { return int(Get(id)); }
    bool GetBool(int id) const { return Get(id) != 0; }
    void SetFloat(int id, float value) { Set(id, value); }
    void SetInt(int id, int value) { Set(id, value); }
    void SetBool(int id, bool value) { Set(id, value); }
    void SetTrigger(int id) { Set(id, 1); }
    void ResetTrigger(int id) { Set(id, 0); }

    /// What is playing: ids, and the time in lengths of the clip, which goes on beyond 1.
    struct StateInfo {
        int state = 0;
        int tag = 0;
        float time = 0;
    };
    /// During a transition the state that is left; Next is the one that it leads to, else empty.
    StateInfo Current() const { return IsInTransition() ? _previous : ActiveState(); }
    StateInfo Next() const { return IsInTransition() ? ActiveState() : StateInfo{}; }
    bool IsInTransition() const { return _fade < _fadeLength; }

    float speed = 1;

    /// Events of the clips that are seen, by name, in the order of their times. They are raised once the
    /// bones have moved.
    Event<const std::string&> ClipEvent;

    /// Raised in each frame once all figures have moved: the time for the two below, which last until the
    /// next.
    Event<> IkPass;
    /// Brings what the hand holds, or the hand itself, to a place of the world; a weight of 1 gets there.
    void SetHandIk(Hand hand, Vector3 position, Quaternion rotation, float weight);
    void LookAt(Vector3 point, float weight);

 private:
    friend class AnimationSystem;

    /// Two neighbouring clips of the present state, and the way between them.
    struct Blend {
        const StateMachine::BlendNode* low;
        const StateMachine::BlendNode* high;
        float factor;
        float rate;  // lengths of the clips in a second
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
    std::vector<double> _values;  // of its parameters
    int _state = 0;
    // In lengths of the clip; a state may last for days.
    double _time = 0;
    double _unsyncedTime = 0;  // of a clip that does not keep step with the others
    double _eventTime = -1;    // until when events were told; before the state was seen, -1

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
