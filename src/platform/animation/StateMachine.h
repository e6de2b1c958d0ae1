#pragma once

#include "platform/animation/AnimationClip.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Model;

/// What a kind of figure does when: the parameters that the game sets, the states with the clips that show
/// them, and the ways from one to the next. Everybody who loads the same file gets the same one; Animator
/// plays it.
///
/// Each line of content/animators/NAME.states is a command; the first state is where everything begins:
///
///     clips MODEL                       whose clips are played; without it, those of the ClipPlayer
///     float NAME [VALUE]                parameters with their first values; also int, bool
///     trigger NAME                      is set until a way takes it
///
///     state NAME [TAG [LATER]]          what follows belongs to it; the later tag holds once its clip is
///     over play CLIP blend PARAMETER  VALUE CLIP ...   between clips, by how fast the figure goes; all but
///     one at 0 keep step over CLIP                         covers the bones that it moves: arms that carry
///     something speed PARAMETER                   makes it slower or faster to STATE SECONDS [at PART] [when
///     CONDITION ...]
///                                       a way, and how long the change takes: once this part of the clip is
///                                       over, and all conditions hold. "itself" begins again
///     any [TAG]                         ways from all states, or from those with a tag, are tried first
///
/// A condition is a trigger or bool by its name, "not" and a name, or a comparison: MoveMode = 4.
struct StateMachine {
    enum class Kind { Float, Int, Bool, Trigger };
    struct Parameter {
        int id;  // AnimatorId of its name
        Kind kind;
        double start;
    };
    struct Condition {
        enum class Is { Set, Unset, Equal, Above, Below };
        int parameter;
        Is is;
        double value;
    };
    struct Way {
        static constexpr int Itself = -1;
        int target = Itself;
        float seconds = 0;
        float after = 0;  // this part of the clip
        std::vector<Condition> conditions;
    };
    struct Clip {
        std::string name;
        const AnimationClip* movement = nullptr;  // none when a ClipPlayer has it
    };
    struct Point {
        float at;
        int clip;
    };
    struct State {
        int id;
        int tag;
        int laterTag;
        std::vector<Point> points{};  // a single one is played as it is
        int blend = -1;               // parameters and clips by their index; -1 for none
        int speed = -1;
        int over = -1;
        std::vector<Way> ways{};

        int TagAt(double time) const { return time < 1 ? tag : laterTag; }
    };
    struct Any {
        int tag;  // 0: whichever
        std::vector<Way> ways{};
    };

    std::string name;
    std::vector<std::shared_ptr<const Model>> models;  // all with the same bones
    std::vector<Parameter> parameters;
    std::vector<int> driven;  // parameters that clips change along
    std::vector<Clip> clips;
    std::vector<State> states;
    std::vector<Any> anywhere;

    /// "person" is content/animators/person.states. A missing file gives none and a warning; a broken one is
    /// an error that names file and line.
    static std::shared_ptr<const StateMachine> Load(std::string_view path);
    static StateMachine Read(std::string_view file, std::string_view text);

    /// The index of a parameter; -1 when there is none.
    int Find(int id) const;
};

}  // namespace platform
