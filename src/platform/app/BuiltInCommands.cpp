/*
 * Registers named script commands that work in two stages. An outer lambda reads the
 * ScriptArguments and returns a ScriptAction, which later receives the ScriptRunner and does the
 * work. Bad numbers and unknown keys therefore surface before the action runs, while object paths
 * are looked up in the world as it is when the action runs. Actions that span frames return a
 * routine or the result of a runner call such as Wait, Hold or Drag; the others finish within the
 * call. Plain actions report a failure by throwing, the two coroutines here through runner.Fail.
 */
#include "platform/app/BuiltInCommands.h"

#include "platform/animation/Animator.h"
#include "platform/app/Monkey.h"
#include "platform/app/ScriptRunner.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/base/SafeFile.h"
#include "platform/input/Input.h"
#include "platform/json/Json.h"
#include "platform/render/Window.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

#include <algorithm>
#include <cctype>
#include <set>
#include <stdexcept>

namespace platform {
namespace {

// Fallback in seconds for "until" and "gone".
constexpr double DefaultTimeout = 30;
constexpr double DefaultDragSeconds = 0.3;

/// An argument that is either an object's path or a screen position.
class Target {
 public:
    // The first argument decides the form: "100 200" becomes the point {100, 200}, and a word that
    // is no number becomes the path. Each target takes its arguments off the front, so targets
    // have to be constructed in the order in which the script writes them.
    explicit Target(ScriptArguments& arguments) {
        if (const std::optional<double> x = arguments.TryNumber()) {
            _point = {*x, arguments.Number("y")};
        } else {
            _path = arguments.Word("the object");
        }
    }
    // Call this from the action, not while arguments are read: the object may not exist until
    // then, or may have moved.
    Vector2 Resolve(const ScriptRunner& runner) const {
        return _path.empty() ? _point : runner.PointOn(_path);
    }

 private:
    // Empty when a point was given; Resolve tells the two forms apart by this.
    std::string _path;
    Vector2 _point{0, 0};
};

// The range is tested after truncation, on the number that is returned. It also keeps script
// fingers apart from Input::Mouse, which is -1.
int ReadFinger(ScriptArguments& arguments) {
    const int finger = TruncateToInt(arguments.Number("the finger"));
    if (finger < 0 || finger > 9) throw std::invalid_argument("fingers are numbered 0 to 9");
    return finger;
}

// The path is taken by value because the coroutine lives on across frames and needs its own copy.
// The runner is held by reference and must outlive the routine.
Routine WaitForVisibility(ScriptRunner& runner, std::string path, bool visible, double timeout) {
    const double end = runner.Time().unscaledNow + timeout;
    // One loop serves both commands: with visible true it runs while nothing is found, with false
    // while something is. The condition is tested before the time, so a state that already holds
    // succeeds without waiting for a frame, even with a timeout of 0.
    while (FindVisible(runner.GetWorld(), path).has_value() != visible) {
        if (runner.Time().unscaledNow > end) {
            runner.Fail(visible ? "it did not appear" : "it did not disappear");
            co_return;
        }
        // Gives the world a frame in which to change; without it the loop would block the very
        // thing it waits for.
        co_await EndOfFrame{};
    }
}

/// Takes one frame with or without --draw, so that both runs stay in step.
Routine TakeScreenshot(ScriptRunner& runner, std::filesystem::path file) {
    // A shot folder replaces the whole directory part: "out/menu.png" with the folder "shots" is
    // written to "shots/menu.png".
    if (const auto& folder = runner.GetScript().shotFolder; !folder.empty()) file = folder / file.filename();
    Renderer& renderer = runner.GetWorld().Single<Renderer>();
    // Remembers the previous state, so that a run that does not draw goes back to not drawing
    // after this one frame.
    const bool wasEnabled = std::exchange(renderer.enabled, true);
    co_await EndOfFrame{};
    renderer.enabled = wasEnabled;
    try {
        // The pixels are read after the awaited frame, so the picture shows that frame and not the
        // one in which the command started.
        WritePng(Window::Current()->ReadPixels(), file);
    } catch (const std::exception& error) {
        runner.Fail(error.what());
    }
}

ListPtr NumberList(std::initializer_list<float> numbers) {
    const ListPtr list = JsonList::Make();
    for (const float number : numbers) list->Add(number);
    return list;
}

// Entries for UI objects carry no position; WriteTree gives them a screen rectangle instead.
// Visible 3D objects get both.
NodePtr TreeEntry(const SceneObject& object, bool isUi) {
    const NodePtr node = JsonNode::Make();
    node->Set("name", object.Name());
    node->Set("path", object.Path());
    const Vector3 position = object.Position();
    if (!isUi) node->Set("position", NumberList({position.x, position.y, position.z}));
    return node;
}

/// The active 3D objects that are not listed yet, without the bones of animated ones.
void ListWorldObjects(const SceneObject& object, const std::set<const SceneObject*>& listed, JsonList& list) {
    // Returning here drops the whole subtree, not just this object.
    if (!object.IsActive() || object.Find<RectTransform>()) return;
    // An object that is already listed is not repeated, but its children are still visited, since
    // they may be missing from the list.
    if (!listed.contains(&object)) list.Add(TreeEntry(object, false));
    // Tested after the object itself was added: an animated figure appears as one entry and the
    // walk stops above its children.
    if (object.Find<Animator>()) return;
    for (const SceneObject* child : object.Children()) ListWorldObjects(*child, listed, list);
}

// Works in two passes. The first writes the visible objects with rectangle and text and remembers
// them; the second walks down from the roots and adds the remaining active 3D objects, which have
// a position but no rectangle.
void WriteTree(World& world, const std::string& file) {
    const ListPtr list = JsonList::Make();
    std::set<const SceneObject*> listed;
    for (const VisibleObject& visible : VisibleObjects(world)) {
        const NodePtr node = TreeEntry(*visible.object, visible.isUi);
        node->Set("rect",
                  NumberList({visible.rect.x, visible.rect.y, visible.rect.width, visible.rect.height}));
        // The key is left out for an object without text, so a reader of the file must not expect
        // it in each entry.
        if (const std::string text = visible.Text(); !text.empty()) node->Set("text", text);
        list->Add(node);
        listed.insert(visible.object.Get());
    }
    for (const SceneObject* root : world.Roots()) ListWorldObjects(*root, listed, *list);
    if (!ReplaceFile(file, WriteJson(list, JsonStyle::Readable)))
        throw std::runtime_error("cannot write the file");
}

void AddFlowCommands(ScriptCommands& commands) {
    commands.Add("wait", [](ScriptArguments& arguments) -> ScriptAction {
        return [seconds = arguments.Seconds()](ScriptRunner& runner) { return runner.Wait(seconds); };
    });
    // Both commands share one body. The flag is captured by value because the loop variable is
    // gone by the time the lambda is called.
    for (const bool visible : {true, false}) {
        commands.Add(visible ? "until" : "gone", [visible](ScriptArguments& arguments) -> ScriptAction {
            const std::string path = arguments.Word("the object");
            const double timeout = arguments.Seconds(DefaultTimeout);
            return [=](ScriptRunner& runner) { return WaitForVisibility(runner, path, visible, timeout); };
        });
    }
    for (const bool paused : {true, false}) {
        commands.Add(paused ? "pause" : "resume", [paused](ScriptArguments&) -> ScriptAction {
            return [=](ScriptRunner& runner) { runner.SetPaused(paused); };
        });
    }
    for (const bool focused : {true, false}) {
        commands.Add(focused ? "focus" : "unfocus", [focused](ScriptArguments&) -> ScriptAction {
            return [=](ScriptRunner& runner) { runner.SetFocused(focused); };
        });
    }
    commands.Add(
        "quit", [](ScriptArguments&) -> ScriptAction { return [](ScriptRunner& runner) { runner.Stop(); }; });
}

void AddTouchCommands(ScriptCommands& commands) {
    // A tap is a hold of 0 seconds.
    commands.Add("tap", [](ScriptArguments& arguments) -> ScriptAction {
        return [target = Target(arguments)](ScriptRunner& runner) {
            return runner.Hold(target.Resolve(runner), 0);
        };
    });
    commands.Add("hold", [](ScriptArguments& arguments) -> ScriptAction {
        // Separate statements fix the reading order, target before seconds. As arguments of one
        // function call, their order would be unspecified in C++.
        const Target target(arguments);
        const double seconds = arguments.Seconds();
        return [=](ScriptRunner& runner) { return runner.Hold(target.Resolve(runner), seconds); };
    });
    // "drag 100 200 Menu/Play" reads a point, then a path, and falls back to 0.3 seconds. Both
    // ends are resolved when the drag starts, so it does not follow a target that moves meanwhile.
    commands.Add("drag", [](ScriptArguments& arguments) -> ScriptAction {
        const Target from(arguments);
        const Target to(arguments);
        const double seconds = arguments.Seconds(DefaultDragSeconds);
        return [=](ScriptRunner& runner) {
            return runner.Drag(from.Resolve(runner), to.Resolve(runner), seconds);
        };
    });
    commands.Add("swipe", [](ScriptArguments& arguments) -> ScriptAction {
        const Target target(arguments);
        const Vector2 offset = arguments.Point();
        const double seconds = arguments.Seconds();
        return [=](ScriptRunner& runner) {
            // Resolved once, so that the end is measured from the same point as the start: {300,
            // 200} with the offset {0, -100} ends at {300, 100}.
            const Vector2 start = target.Resolve(runner);
            return runner.Drag(start, start + offset, seconds);
        };
    });
    commands.Add("down", [](ScriptArguments& arguments) -> ScriptAction {
        // The finger has to be read before the target, which would take a leading number for its x
        // coordinate.
        const int finger = ReadFinger(arguments);
        const Target target(arguments);
        return [=](ScriptRunner& runner) { runner.FingerDown(finger, target.Resolve(runner)); };
    });
    commands.Add("move", [](ScriptArguments& arguments) -> ScriptAction {
        const int finger = ReadFinger(arguments);
        const Vector2 offset = arguments.Point();
        const double seconds = arguments.Seconds(0);
        return [=](ScriptRunner& runner) {
            // The offset counts from where the finger is when the action starts, not from where it
            // went down: at {100, 100}, an offset of {50, 0} leads to {150, 100}.
            return runner.MoveFinger(finger, runner.FingerPosition(finger) + offset, seconds);
        };
    });
    commands.Add("up", [](ScriptArguments& arguments) -> ScriptAction {
        return [finger = ReadFinger(arguments)](ScriptRunner& runner) { runner.FingerUp(finger); };
    });
    commands.Add("monkey", [](ScriptArguments& arguments) -> ScriptAction {
        return [seconds = arguments.Seconds()](ScriptRunner& runner) { return RunMonkey(runner, seconds); };
    });
}

// Shared by "type" and "copy". Throwing without a selection makes the script fail at this command;
// otherwise the text would go nowhere and a later check would fail for no visible reason.
void TypeText(ScriptRunner& runner, const std::string& text) {
    if (!runner.GetWorld().Single<Pointers>().Selected())
        throw std::runtime_error("no input field has the focus");
    runner.GetInput().Type(text);
}

void AddKeyboardAndMouseCommands(ScriptCommands& commands) {
    commands.Add("back", [](ScriptArguments&) -> ScriptAction {
        return [](ScriptRunner& runner) { runner.GetInput().GoBack(); };
    });
    commands.Add("type", [](ScriptArguments& arguments) -> ScriptAction {
        return [text = arguments.Rest()](ScriptRunner& runner) { TypeText(runner, text); };
    });
    commands.Add("copy", [](ScriptArguments& arguments) -> ScriptAction {
        return [path = arguments.Word("the object")](ScriptRunner& runner) {
            // The text is read when the action runs, so it can be something the game has produced
            // during the run, such as a generated code.
            TypeText(runner, runner.Require(path).Text());
        };
    });
    commands.Add("key", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string name = arguments.Word("the key");
        const std::optional<Scancode> key = FindScancode(name);
        // Looked up while the arguments are read, so a misspelt key is reported before any key is
        // held. The action can then dereference the optional without a test.
        if (!key) throw std::invalid_argument("unknown key \"" + name + "\"");
        const double seconds = arguments.Seconds();
        return [=](ScriptRunner& runner) { return runner.HoldKey(*key, seconds); };
    });
    commands.Add("wheel", [](ScriptArguments& arguments) -> ScriptAction {
        const Target target(arguments);
        const auto steps = static_cast<float>(arguments.Number("the number of steps"));
        return [=](ScriptRunner& runner) {
            // The pointer has to be on the target before the wheel turns, so the order of these
            // two calls matters.
            runner.GetInput().Move(Input::Mouse, target.Resolve(runner));
            runner.GetInput().Scroll(steps);
        };
    });
}

// Takes an unsigned char because std::isalpha is undefined for negative values, which a plain char
// can have for bytes beyond ASCII.
bool IsLetter(unsigned char it) { return std::isalpha(it); }

void AddInspectionCommands(ScriptCommands& commands) {
    commands.checks.insert({"expect", "refuse"});
    commands.Add("expect", [](ScriptArguments& arguments) -> ScriptAction {
        const std::string path = arguments.Word("the object");
        const std::string expected = arguments.Rest();
        return [=](ScriptRunner& runner) {
            // Looked up before the test for a translation, so the object is required even where
            // its text is not compared.
            const std::string text = runner.Require(path).Text();
            // Text with letters differs between languages and is skipped in a translated run,
            // while text such as "3/10" is still compared.
            if (runner.GetScript().isTranslated && std::ranges::any_of(expected, IsLetter)) return;
            // Without an expected text, the command checks no more than that the object is there.
            if (!expected.empty() && text != expected) throw std::runtime_error("it shows \"" + text + "\"");
        };
    });
    // Looks once, at this moment; "gone" is the command that waits for an object to disappear.
    commands.Add("refuse", [](ScriptArguments& arguments) -> ScriptAction {
        return [path = arguments.Word("the object")](ScriptRunner& runner) {
            if (FindVisible(runner.GetWorld(), path)) throw std::runtime_error("it is visible");
        };
    });
    commands.Add("shot", [](ScriptArguments& arguments) -> ScriptAction {
        return [file = arguments.Word("the file")](ScriptRunner& runner) {
            return TakeScreenshot(runner, file);
        };
    });
    commands.Add("tree", [](ScriptArguments& arguments) -> ScriptAction {
        return
            [file = arguments.Word("the file")](ScriptRunner& runner) { WriteTree(runner.GetWorld(), file); };
    });
    commands.Add("log", [](ScriptArguments& arguments) -> ScriptAction {
        return [text = arguments.Rest()](ScriptRunner&) { Log(text); };
    });
}

}  // namespace

void AddBuiltInCommands(ScriptCommands& commands) {
    AddFlowCommands(commands);
    AddTouchCommands(commands);
    AddKeyboardAndMouseCommands(commands);
    AddInspectionCommands(commands);
}

}  // namespace platform
