/*
 * Plays short scripts against a small drawn world and checks what they did to controls, time,
 * files and the log. The tests go through Play, which parses the text, steps the world until the
 * script ends and tells whether it passed. World, input and counters belong to the fixture, so
 * several Play calls in one test build on each other. An expected error is announced with
 * ExpectError before the script that logs it.
 */
#include "platform/app/ColliderPointers.h"
#include "platform/app/ScriptRunner.h"
#include "platform/input/Input.h"
#include "platform/json/Json.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/KeyBinding.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/elements/Slider.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/Picture.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

/// A 320 x 200 window with one of each control, and a 3D object behind them.
struct ScriptRunnerTest : testing::Test, Tracked {
    ScriptRunnerTest() {
        RegisterUiComponents(ComponentTypes::All());
        std::filesystem::create_directory_symlink(shaders, content.Path() / "shaders");
        content.Write("fonts/fonts.json", R"({ "text": "truetype/open-sans/OpenSans-Regular.ttf" })");
        content.Write("templates/Screen.json", R"({ "name": "Screen", "Canvas": {}, "children": [
            { "name": "Open", "RectTransform": { "anchor": [0, 0], "pivot": [0, 0], "size": [80, 40] },
              "Image": {}, "Button": {}, "KeyBinding": { "press": ["Space"] }, "children": [ { "name": "Text", "RectTransform": {}, "Label": { "text": "Open it" } } ] },
            { "name": "Level", "RectTransform": { "anchor": [0, 0], "pivot": [0, 0], "position": [100, 0], "size": [100, 40] },
              "Graphic": {}, "Slider": { "max": 100 }, "KeyBinding": { "left": ["A"], "right": ["D"], "radius": 30 } },
            { "name": "List", "RectTransform": { "anchor": [0, 0], "pivot": [0, 0], "position": [220, 0], "size": [100, 100] },
              "Graphic": {}, "Mask": {}, "ScrollList": { "content": "Rows", "scrollbar": "Bar" },
              "children": [ { "name": "Rows", "RectTransform": { "size": [100, 400] } },
                { "name": "Track", "RectTransform": { "fill": [90, 0, 0, 0] }, "Graphic": {}, "Scrollbar": { "handle": "Bar" },
                  "children": [ { "name": "Bar", "RectTransform": { "fill": [0, 0, 0, 0] }, "Graphic": {} } ] } ] },
            { "name": "Field", "RectTransform": { "anchor": [0, 0], "pivot": [0, 0], "position": [0, 60], "size": [100, 40] },
              "Graphic": {}, "InputField": { "label": "Typed" },
              "children": [ { "name": "Typed", "RectTransform": { "size": [100, 40] }, "Label": {} } ] },
            { "name": "Door", "active": false, "RectTransform": { "size": [10, 10] }, "Graphic": {} } ] })");
        world.AddStep(Stage::Input, [this] {
            input.BeginFrame();
            backs += input.Back();
        });
        world.Single<Canvases>();
        world.Single<Pointers>().ReadFrom(input);
        screen = Template::Make(world, "Screen");
        world.Make("Camera")->Add<Camera>();
        SceneObject* body = world.Make("Body", world.Make("Deer"));
        body->Parent()->SetPosition({0, 2, 10});
        MeshData triangle;
        triangle.positions = {{-1, -1, 0}, {1, -1, 0}, {0, 1, 0}};
        triangle.triangles = {{0, 1, 2}};
        body->Add<MeshRenderer>()->SetMesh(std::make_shared<Mesh>(std::move(triangle)));
    }

    /// False when the script failed.
    bool Play(const std::string& script) {
        auto* player = world.Make("Script")->Add<ScriptRunner>();
        bool hasEnded = false;
        player->Ended.Add(this, [&] { hasEnded = true; });
        player->Slept.Add(this, [this](double seconds) { slept += seconds; });
        player->Begin(input, ParseScript(script, commands));
        // 10,000 frames of 1/30 s are about 333 s, enough for the 6,000 frames of `monkey 200`,
        // while a script that hangs still fails the test.
        for (int i = 0; i < 10'000 && !hasEnded; ++i) world.Frame(1.0 / 30);
        EXPECT_TRUE(hasEnded);
        const bool hasFailed = player->HasFailed();
        player->Object()->Destroy();
        // A frame of no length follows the destruction without moving the game time that tests
        // compare.
        world.Frame(0);
        return !hasFailed;
    }
    template <class T>
    T* Find(std::string_view name) {
        return screen->FindChild(name)->Find<T>();
    }

    Window& window = test::DrawingWindow();
    // Members initialise in the order of declaration, so this path is made before `content`
    // exists. For the same reason `world` is destroyed before `input`, which its input step refers
    // to.
    std::filesystem::path shaders = std::filesystem::absolute(Resources::Root() / "shaders");
    test::TempContent content;
    Input input;
    ScriptCommands commands;
    int backs = 0;
    double slept = 0;
    World world;
    SceneObject* screen;
};

TEST_F(ScriptRunnerTest, TouchesAndKeysReachTheUi) {
    int taps = 0;
    double held = 0;
    Find<Button>("Open")->Clicked.Add(this, [&] {
        ++taps;
        // When `held` was set to the start time, this makes it the time that passed until the
        // click.
        held = world.Time().now - held;
    });
    const std::string folder = content.Path().string();
    EXPECT_TRUE(Play("tap Open\ntap 20 20"));
    EXPECT_EQ(taps, 2);
    held = world.Time().now;
    EXPECT_TRUE(Play("hold Open 2"));
    EXPECT_GE(held, 2);
    EXPECT_TRUE(Play("drag 110 20 175 20 0.5"));
    // The slider begins at x 100, is 100 wide and has a maximum of 100, so a finger at 175 gives
    // 75.
    EXPECT_FLOAT_EQ(Find<Slider>("Level")->Value(), 75);
    EXPECT_TRUE(Play("swipe List 0 60 0.2"));
    EXPECT_LT(Find<ScrollList>("List")->NormalizedPosition().y, 0.9f);
    EXPECT_TRUE(Play("tap Field\ntype Ила 7\nexpect Typed Ила 7\nback"));
    EXPECT_EQ(Find<InputField>("Field")->Text(), "Ила 7");
    EXPECT_EQ(backs, 1);
}

TEST_F(ScriptRunnerTest, NumberedFingerStaysDownWhileOtherLinesRun) {
    int taps = 0;
    Find<Button>("Open")->Clicked.Add(this, [&] { ++taps; });
    // The moves are relative: from the middle of the slider at x 150, 10 and then 20 more lead to
    // 180, which is the value 80. The tap in between uses another finger and must not disturb
    // finger 0.
    EXPECT_TRUE(Play("down 0 Level\nmove 0 10 0\ntap Open\nmove 0 20 0 0.3\nup 0"));
    EXPECT_EQ(taps, 1);
    EXPECT_FLOAT_EQ(Find<Slider>("Level")->Value(), 80);
    EXPECT_TRUE(Play("drag Level Open"));
    // The drag ends on the button, left of the slider, so the value is held at its minimum.
    EXPECT_EQ(Find<Slider>("Level")->Value(), 0);
    EXPECT_TRUE(Play("down 1 Open\npause\nresume"));
    EXPECT_EQ(taps, 1) << "a cancelled finger does not click";
}

TEST_F(ScriptRunnerTest, BoundKeysActAsFingersUnlessCoveredOrTyping) {
    int taps = 0;
    Find<Button>("Open")->Clicked.Add(this, [&] { ++taps; });
    EXPECT_TRUE(Play("key Space 0\nkey Space 1\nkey A 0.2"));
    EXPECT_EQ(taps, 2);
    // The key acts as a finger that goes from the middle to the left by the binding's radius: 50 -
    // 30 = 20.
    EXPECT_FLOAT_EQ(Find<Slider>("Level")->Value(), 20);
    // While the field has the focus, Space must not click the button. The tap on the empty corner
    // then takes the focus away, so the next case tests the cover alone.
    EXPECT_TRUE(Play("tap Field\nkey Space 0\ntap 5 195"));
    screen->FindChild("Door")->SetActive(true);
    // Scaled to 1000 x 1000, the 10 x 10 door covers the whole window, so the key must not reach
    // the button.
    screen->FindChild("Door")->SetLocalScale(Vector3(100));
    EXPECT_TRUE(Play("key Space 0"));
    EXPECT_EQ(taps, 2);
}

TEST_F(ScriptRunnerTest, WheelAndScrollbarScrollAList) {
    const auto* list = Find<ScrollList>("List");
    EXPECT_TRUE(Play("wheel List 99\nwheel List -1"));
    // Content of 400 in a view of 100 leaves 300 to scroll. The 99 notches run into the 0 end, and
    // one notch back moves 96.
    EXPECT_NEAR(list->NormalizedPosition().y, 96.0f / 300, 0.001f);
    EXPECT_TRUE(Play("swipe Bar 0 15 0.1"));
    // The handle takes a quarter of the 100 high track, which leaves it 75 to travel; 15 of these
    // are a fifth of the list's range.
    EXPECT_NEAR(list->NormalizedPosition().y, 96.0f / 300 + 15.0f / 75, 0.001f);
}

TEST_F(ScriptRunnerTest, PathsAndIndicesSelectAmongEqualNames) {
    // Now two visible objects are called Text. An index counts the matches of the whole path, so
    // `Text[1]` exists but `Field/Text[1]` does not.
    screen->FindChild("Field/Typed")->SetName("Text");
    Find<InputField>("Field")->SetText("second");
    EXPECT_TRUE(
        Play("expect Text Open it\nexpect Text[1] second\nrefuse Text[2]\nexpect Screen/Field/Text second\n"
             "expect Screen[0]/Text[1] second\nrefuse List/Text\nrefuse Field/Text[1]"));
}

TEST_F(ScriptRunnerTest, ConditionsLoopsAndDefinitionsSteerTheRun) {
    int taps = 0;
    Find<Button>("Open")->Clicked.Add(this, [&] { screen->FindChild("Door")->SetActive(++taps >= 6); });
    EXPECT_TRUE(
        Play("define twice\ntap $1\ntap $1\nend\n"
             "if expect Door then tap Open\nunless refuse Door then tap Open\n"
             "if refuse Door then twice Open"));
    // The door is hidden, so the first two conditions skip their tap, and only the two taps of
    // `twice` count.
    EXPECT_EQ(taps, 2);
    test::ExpectError("\"Door\" is not visible");
    // Two taps bring the count to 4, short of the 6 that show the door; the next `repeat` needs
    // only two of its nine.
    EXPECT_FALSE(Play("repeat 2 tap Open until expect Door"));
    EXPECT_TRUE(Play("repeat 9 tap Open until expect Door\nawait 1 expect Door"));
    EXPECT_EQ(taps, 6);
    test::ExpectError("\"shut\", at \"await 1 refuse Door\": it is visible");
    EXPECT_FALSE(Play("define shut\nawait 1 refuse Door\ntap Open\nend\nshut"));
    EXPECT_EQ(taps, 6);
}

TEST_F(ScriptRunnerTest, MonkeyUsesControlsButNotBlockedOnes) {
    int taps = 0;
    Find<Button>("Open")->Clicked.Add(this, [&] { ++taps; });
    // The monkey presses bound keys as well, and Space would click the blocked button without a
    // touch on it.
    Find<KeyBinding>("Open")->SetEnabled(false);
    commands.monkeyBlocklist = {"Screen/Open"};
    EXPECT_TRUE(Play("monkey 200"));
    EXPECT_EQ(taps, 0);
    EXPECT_GT(backs, 0);
    // This takes effect because Play parses anew, and ParseScript copies the list into the script.
    commands.monkeyBlocklist.clear();
    EXPECT_TRUE(Play("monkey 200"));
    EXPECT_GT(taps, 0);
}

TEST_F(ScriptRunnerTest, WaitsForObjectsAndSleepsWhilePaused) {
    struct Porter : Component {
        Routine Open() {
            co_await Seconds{3};
            door->SetActive(true);
            co_await Seconds{3};
            door->SetActive(false);
        }
        Handle<SceneObject> door;
    };
    auto* porter = world.Make("Porter")->Add<Porter>();
    porter->door = screen->FindChild("Door");
    porter->StartRoutine(porter->Open());
    EXPECT_TRUE(Play("refuse Door\nuntil Door\nexpect Door\ngone Door\nrefuse Door"));
    // The door appears after 3 s and disappears after 6 s, which ends `gone`; the tolerance leaves
    // room for the frames between lines.
    EXPECT_NEAR(world.Time().now, 6, 0.3);
    EXPECT_TRUE(Play("wait 2\npause\nwait 3600"));
    // Only the 2 s before the pause pass as game time. The hour goes to Slept instead; played in
    // frames, it would exceed the limit in Play.
    EXPECT_NEAR(world.Time().now, 8, 0.5);
    EXPECT_EQ(slept, 3600);
    EXPECT_TRUE(input.IsSuspended());
    // `quit` ends the script without a failure, so the last line, which could not hold, does not
    // run.
    EXPECT_TRUE(Play("resume\nquit\nexpect Nobody"));
    EXPECT_FALSE(input.IsPaused());
}

TEST_F(ScriptRunnerTest, FindsAndTaps3dObjects) {
    struct Target : Component, ColliderPressHandler {
        void OnColliderDown(const Touch&) override { events += "down "; }
        void OnColliderUp(const Touch& touch) override {
            events += touch.phase == TouchPhase::Ended ? "up " : "cancel ";
        }
        std::string events;
    };
    world.Single<ColliderPointers>();
    world.Find("Body")->Add<BoxCollider>();
    const auto* target = world.Find("Deer")->Add<Target>();
    EXPECT_TRUE(Play("expect Deer/Body\ntap Deer\ntap 5 195\ndown 0 Deer\npause\nresume\nrefuse Camera"));
    // The tap gives `down up`, the one in the corner misses, and the pause cancels finger 0. The
    // handler sits on the parent of the object that has the collider.
    EXPECT_EQ(target->events, "down up down cancel ");
    // Moves the object from in front of the camera to behind it.
    world.Find("Deer")->SetPosition({0, 2, -10});
    EXPECT_TRUE(Play("refuse Deer"));
}

TEST_F(ScriptRunnerTest, WritesScreenshotAndTree) {
    const std::string folder = content.Path().string();
    EXPECT_TRUE(Play("shot " + folder + "/a/b.png\ntree " + folder + "/tree.json\nlog done"));
    EXPECT_EQ(ReadPng(ReadFile(folder + "/a/b.png").value())->width, 320);
    const ListPtr tree = ParseJson(ReadFile(folder + "/tree.json").value()).AsList();
    const auto open = std::ranges::find_if(
        *tree, [](const JsonValue& it) { return it.AsNode()->Find("name")->AsText() == "Open"; });
    // The text belongs to the label in a child, yet it is listed with the button.
    EXPECT_EQ(WriteJson(*open),
              R"({"name":"Open","path":"Screen/Open","rect":[0.0,0.0,80.0,40.0],"text":"Open it"})");
}

TEST_F(ScriptRunnerTest, FailingLineEndsTheRunAndIsReported) {
    // `wait 0` makes the failing line the second one, which proves the number in the message. For
    // the path under /proc, where no folder can be made, only the beginning of the message is
    // given.
    const std::pair<const char*, const char*> cases[] = {
        {"wait 0\nexpect Gate\nlog never", "line 2 of the script, \"expect Gate\": \"Gate\" is not visible"},
        {"expect Open Close it", "\"expect Open Close it\": it shows \"Open it\""},
        {"refuse Open", "\"refuse Open\": it is visible"},
        {"tap Gate", "\"tap Gate\": \"Gate\" is not visible"},
        {"up 1", "\"up 1\": the finger is not down"},
        {"type abc", "\"type abc\": no input field has the focus"},
        {"until Gate 0.1", "\"until Gate 0.1\": it did not appear"},
        {"gone Open 0.1", "\"gone Open 0.1\": it did not disappear"},
        {"shot /proc/none/a.png", "\"shot /proc/none/a.png\": "},
    };
    for (const auto& [script, error] : cases) {
        test::ExpectError(error);
        EXPECT_FALSE(Play(script)) << script;
    }
}

TEST_F(ScriptRunnerTest, LoggedErrorEndsTheRun) {
    test::ExpectError("no such cell");
    test::ExpectError("line 1 of the script, \"tap Open\": an error was logged");
    Find<Button>("Open")->Clicked.Add(this, [] { throw std::runtime_error("no such cell"); });
    // The wait would take 30,000 frames, three times the limit in Play, so the test passes only if
    // the error ends the run early.
    EXPECT_FALSE(Play("tap Open\nwait 1000"));
}

}  // namespace
}  // namespace platform
