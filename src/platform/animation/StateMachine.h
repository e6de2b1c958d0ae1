#pragma once

#include "platform/render/models/AnimationClip.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Model;

// clang-format off
/// An animation state machine: parameters, states with their clips, and transitions. Immutable and shared by
/// every Animator that loads the same file.
///
/// content/animators/NAME.states has one command per line; the first state is the entry state.
///
///     clips MODEL                      source of clips; without it, the object's ClipPlayer
///     float|int|bool NAME [DEFAULT]    parameter
///     trigger NAME                     stays set until a transition consumes it
///
///     state NAME [TAG [FINISHED_TAG]]  starts a state; the second tag applies once its clip has played through
///     play CLIP
///     select PARAMETER CLIP ...        plays the clip whose index the parameter has when the state is entered
///     blend PARAMETER  THRESHOLD CLIP ...
///                                      1D blend tree over speed; clips above threshold 0 are phase-synced
///     layer CLIP                       override layer for the bones that the clip animates
///     speed PARAMETER                  playback speed multiplier
///     transition STATE|self SECONDS [exit PHASE] [when CONDITION ...]
///                                      cross-fades once the exit time has passed and all conditions hold
///     any [TAG]                        starts any-state transitions (from states with TAG); tested first
///
/// A condition is a trigger or bool, "not" and a bool, or a comparison with =, < or >: MoveMode = 4.
// clang-format on
struct StateMachine {
    enum class Kind { Float, Int, Bool, Trigger };
    struct Parameter {
        int id;  // AnimatorId of its name
        Kind kind;
        double start;
    };
    struct Condition {
        enum class Comparison { Set, Unset, Equal, Above, Below };
        int parameter;
        Comparison comparison;
        double value;
    };
    struct Transition {
        static constexpr int Self = -1;
        int target = Self;
        float seconds = 0;
        float exitTime = 0;  // normalised; 0 for none
        std::vector<Condition> conditions;
    };
    struct Clip {
        std::string name;
        const AnimationClip* skeletal = nullptr;  // null for a ClipPlayer clip
    };
    struct BlendNode {
        float threshold;
        int clip;
    };
    struct State {
        int id;
        int tag;
        int finishedTag;
        std::vector<BlendNode> nodes{};  // blend tree; one node is a plain clip
        int blend = -1;                  // parameters and clips by their index; -1 for none
        int select = -1;
        int speed = -1;
        int layer = -1;
        std::vector<Transition> transitions{};

        int TagAt(double time) const { return time < 1 ? tag : finishedTag; }
    };
    struct AnyState {
        int tag;  // 0: any tag
        std::vector<Transition> transitions{};
    };

    std::string name;
    std::vector<std::shared_ptr<const Model>> models;  // all share one skeleton
    std::vector<Parameter> parameters;
    std::vector<int> driven;  // parameters driven by clip curves
    std::vector<Clip> clips;
    std::vector<State> states;
    std::vector<AnyState> anyStates;

    /// "person" loads content/animators/person.states, cached. A missing file warns and returns null; a
    /// malformed one throws with file and line.
    static std::shared_ptr<const StateMachine> Load(std::string_view path);
    static StateMachine Read(std::string_view file, std::string_view text);

    /// The index of a parameter; -1 when there is none.
    int Find(int id) const;
};

}  // namespace platform
