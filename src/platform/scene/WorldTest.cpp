/*
 * Tests the order of a frame, the lives of objects and components, error handling, transforms and
 * the clocks. Recorder appends its callbacks to one shared string as "object.callback ", and the
 * tests compare that text with the expected sequence. Calls() hands the text over and empties it,
 * so a comparison covers what happened since the last one. The `then` hook runs a test's code in
 * the middle of OnFrame, while the world is walking its callback lists.
 */
#include "platform/base/Math.h"
#include "platform/scene/World.h"
#include "tests/support/ExpectedLog.h"

namespace platform {
namespace {

// Shared by the tests of this file. A fixture's world still writes "destroy" entries while it is
// torn down, so the fixture's constructor clears the text.
std::string calls;

/// Records its callbacks.
struct Recorder : Component {
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFixedStep() override { Note("fixed"); }
    void OnFrame() override {
        Note("frame");
        if (then) then();
    }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void Note(const char* what) { calls += Object()->Name() + "." + what + " "; }
    std::function<void()> then;
};

struct First : Recorder {
    // Puts First ahead of Recorder in the frame lists, even when it was created later. OnStart is
    // not affected, as it follows the order of the waiting list.
    static constexpr int FrameOrder = -1;
    Routine Watch() {
        co_await NextFrame{};
        calls += "routine ";
        co_await EndOfFrame{};
        calls += "end-of-frame ";
    }
};

struct WorldTest : testing::Test {
    WorldTest() { calls.clear(); }
    World world;
    std::string Calls() { return std::exchange(calls, ""); }
};

TEST_F(WorldTest, AFrameHasAFixedOrder) {
    // Added in the reverse of their order in a frame, so a correct result cannot come from the
    // order of adding.
    for (const auto& [stage, name] :
         {std::pair(Stage::Draw, "Draw"), std::pair(Stage::Animation, "Animation"),
          std::pair(Stage::Pointers, "Pointers"), std::pair(Stage::FixedStep, "Physics"),
          std::pair(Stage::Input, "Input")}) {
        world.AddStep(stage, [name] { calls += std::string(name) + " "; });
    }
    world.Make("a")->Add<Recorder>();
    auto* root = world.Make("root")->Add<First>();
    // Shorter than a fixed step of 0.02 s, so no "fixed" appears. With the 0.03 s of the next
    // frame it adds up to 0.04, which gives two.
    world.Frame(0.01);
    EXPECT_EQ(Calls(),
              "a.create a.enable root.create root.enable "
              "Input Pointers a.start root.start root.frame a.frame Animation root.late a.late Draw ");
    world.Frame(0.03);
    EXPECT_EQ(Calls(),
              "Input root.fixed a.fixed Physics root.fixed a.fixed Physics "
              "Pointers root.frame a.frame Animation root.late a.late Draw ");
    root->StartRoutine(root->Watch());
    // `root` runs first and destroys "a" before its turn, so "a" gets neither OnFrame nor
    // OnLateFrame. OnDisable comes at once, OnDestroy after the late callbacks.
    root->then = [&] { world.Find("a")->Destroy(); };
    world.Frame(0.01);
    EXPECT_EQ(Calls(),
              "Input Pointers root.frame a.disable routine Animation root.late a.destroy Draw end-of-frame ");
}

TEST_F(WorldTest, AStepMayAddOthers) {
    world.AddStep(Stage::Input, [this] {
        // Adds enough steps to make the container grow while one of its own elements is running.
        for (int i = 0; i < 9; ++i) world.AddStep(Stage::Input, [] { calls += "new "; });
        // Reads the captured `this` after the adding, which works only if the running step was not
        // moved.
        calls += world.Time().frame == 1 ? "first " : "";
    });
    world.Frame(0.01);
    // Six characters of "first " and four of "new ": the added steps already run in the frame that
    // added them.
    EXPECT_EQ(Calls().substr(0, 10), "first new ");
}

TEST_F(WorldTest, AComponentMadeInAFrameCallbackStartsInTheNextFrame) {
    auto* maker = world.Make("a")->Add<Recorder>();
    maker->then = [&] {
        // OnFrame comes after the world has started its new components, so "b" is enabled at once
        // but has to wait a frame for OnStart.
        world.Make("b")->Add<Recorder>();
        maker->then = nullptr;
    };
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "a.create a.enable a.start a.frame b.create b.enable a.late ");
    world.Frame(0.001);
    EXPECT_EQ(Calls(), "b.start a.frame b.frame a.late b.late ");
}

TEST_F(WorldTest, CallbacksRunInCreationOrder) {
    SceneObject* late = world.Make("a");
    late->SetActive(false);
    // This component has the lower number but waits while its object is inactive, so "b" enters
    // the lists a frame earlier. Once active, "a" must still be put in front.
    late->Add<Recorder>();
    world.Make("b")->Add<Recorder>();
    world.Frame(0.01);
    late->SetActive(true);
    world.Frame(0.001);
    // Drops the text up to and including the frame in which "a" starts, so that a plain frame is
    // compared.
    Calls();
    world.Frame(0.001);
    EXPECT_EQ(Calls(), "a.frame b.frame a.late b.late ");
}

TEST_F(WorldTest, ADestroyedObjectIsGoneAtOnceAndFreedAtTheEndOfTheFrame) {
    SceneObject* parent = world.Make("a");
    // The child's component is made first, so "b" leads in OnStart and OnFrame, while OnDisable
    // and OnDestroy go from parent to child.
    const Handle<Recorder> child = world.Make("b", parent)->Add<Recorder>();
    const Handle<SceneObject> object = child->Object();
    parent->Add<Recorder>()->then = [&] {
        parent->Destroy();
        // The second call must change nothing: one "a.disable" and one "b.disable" are expected.
        parent->Destroy();
        // Handles turn false at once, although the memory is kept until the end of the frame.
        EXPECT_FALSE(object);
        EXPECT_FALSE(child);
        EXPECT_EQ(world.Find("b"), nullptr);
        calls += "end ";
    };
    Calls();
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "b.start a.start b.frame a.frame a.disable b.disable end a.destroy b.destroy ");
    object->SetActive(true);  // calls through a dangling handle are harmless
    object->Add<Recorder>();
    child->SetEnabled(true);
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "");
}

/// Destroys a neighbour in its OnDisable.
struct Spiteful : Component {
    void OnDisable() override { neighbour->Destroy(); }
    Handle<SceneObject> neighbour;
};

TEST_F(WorldTest, DyingObjectsMayDestroyEachOther) {
    SceneObject* parent = world.Make("parent");
    std::vector<SceneObject*> children;
    for (int i = 0; i < 3; ++i) {
        children.push_back(world.Make("child", parent));
        children.back()->Add<Recorder>();
    }
    // Children 0 and 1 destroy each other from OnDisable, so destroying the parent comes back to
    // objects that are already dying. Three recorders must still report three times, not more.
    children[1]->Add<Spiteful>()->neighbour = children[0];
    children[0]->Add<Spiteful>()->neighbour = children[1];
    Calls();
    parent->Destroy();
    EXPECT_EQ(Calls(), "child.disable child.disable child.disable ");
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "child.destroy child.destroy child.destroy ");
}

TEST_F(WorldTest, ComponentMayBeDestroyedDuringDeactivation) {
    SceneObject* object = world.Make("a");
    auto* first = object->Add<Recorder>();
    object->Add<Recorder>();
    // The component destroys itself and then switches off its object. The second recorder is
    // disabled before its turn, hence a single "a.frame", and it gets no "destroy" because only
    // the first was destroyed.
    first->then = [&] {
        first->Destroy();
        object->SetActive(false);
    };
    world.Frame(0.001);
    EXPECT_EQ(Calls(),
              "a.create a.enable a.create a.enable a.start a.start a.frame a.disable a.disable a.destroy ");
}

TEST_F(WorldTest, ComponentSearchIsDepthFirstByType) {
    SceneObject* top = world.Make("top");
    SceneObject* off = world.Make("off", top);
    SceneObject* last = world.Make("last", top);
    // Added from last to top, so a result in the order of creation would fail the test.
    auto* onLast = last->Add<First>();
    auto* onOff = off->Add<Recorder>();
    auto* onTop = top->Add<First>();
    // Searches below an object still find a disabled component, as they skip inactive objects
    // only. World::All wants running components, which leaves `onLast`.
    onTop->SetEnabled(false);
    off->SetActive(false);
    using All = std::vector<Recorder*>;
    EXPECT_EQ(top->FindAllBelow<Recorder>(), (All{onTop, onLast}));
    EXPECT_EQ(top->FindAllBelow<Recorder>(Inactive::Include).at(1), onOff);
    EXPECT_EQ(top->FindBelow<Recorder>(), onTop);
    EXPECT_EQ(off->FindAbove<First>(), onTop);
    EXPECT_EQ(world.All<Recorder>(), All{onLast});
    EXPECT_EQ(world.Find("off"), nullptr);
    EXPECT_EQ(world.Find("off", Inactive::Include), off);
}

TEST_F(WorldTest, ActivationPropagatesToChildren) {
    SceneObject* parent = world.Make("a");
    SceneObject* child = world.Make("b", parent);
    child->Add<Recorder>();
    child->SetActive(false);
    parent->SetActive(false);
    // Sets the child's own flag, but the parent is still inactive, so OnEnable waits until the
    // parent is active again.
    child->SetActive(true);
    // One "disable" in all: the child was already off when the parent followed.
    EXPECT_EQ(Calls(), "b.create b.enable b.disable ");
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "");
    parent->SetActive(true);
    EXPECT_EQ(Calls(), "b.enable ");
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "b.start b.frame b.late ");
}

struct LeavesLoot : Component {
    void OnDestroy() override { left = GetWorld().Make("loot"); }
    // Static, because the component is gone by the time the test looks at the handle.
    static inline Handle<SceneObject> left;
};

TEST_F(WorldTest, ObjectsCreatedDuringTeardownAreDestroyed) {
    {
        World ends;
        ends.Make("chest")->Add<LeavesLoot>();
    }
    // The loot is made while the world frees its last objects, and the world's destructor goes
    // round again until no root is left.
    EXPECT_FALSE(LeavesLoot::left);
}

TEST_F(WorldTest, AnErrorInACallbackEndsThatCallOnly) {
    test::ExpectError("OnFrame of Recorder on \"a\" failed: no such item");
    // A step has no name of its own, so the log shows the type of its lambda, which contains the
    // name of the enclosing test.
    test::ExpectError("a step of the frame by WorldTest_AnErrorInACallbackEndsThatCallOnly_Test::TestBody");
    world.AddStep(Stage::Animation, [] { throw std::runtime_error("no such clip"); });
    // The error costs "a" the rest of this call alone: "b" still gets its OnFrame, and "a" its
    // OnLateFrame.
    world.Make("a")->Add<Recorder>()->then = [] { throw std::runtime_error("no such item"); };
    world.Make("b")->Add<Recorder>();
    Calls();
    world.Frame(0.01);
    EXPECT_EQ(Calls(), "a.start b.start a.frame b.frame a.late b.late ");
}

TEST_F(WorldTest, AHitchCountsAsAThirdOfASecondAndScaleZeroStopsGameTime) {
    // Clamped to 1/3 s. The next frame adds 0.1 s to the unscaled clock and, at scale 0, nothing
    // to game time.
    world.Frame(100);
    EXPECT_DOUBLE_EQ(world.Time().delta, 1.0 / 3);
    world.SetTimeScale(0);
    world.Frame(0.1);
    EXPECT_DOUBLE_EQ(world.Time().now, 1.0 / 3);
    EXPECT_DOUBLE_EQ(world.Time().unscaledNow, 1.0 / 3 + 0.1);
}

TEST_F(WorldTest, ReparentingKeepsWorldOrLocalTransform) {
    SceneObject* parent = world.Make("a");
    parent->SetPosition({1, 2, 3});
    parent->SetEuler({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    SceneObject* child = world.Make("b");
    child->SetPosition({5, 2, 3});
    // Keeps the world transform by default. The child is 4 away along the world's x, which is the
    // z axis of a parent turned by 90 degrees about y; at scale 2 that makes a local z of 2 and a
    // local scale of 0.5.
    child->SetParent(parent);
    EXPECT_NEAR(Length(child->Position() - Vector3(5, 2, 3)), 0, 1e-5);
    EXPECT_NEAR(child->LocalPosition().z, 2, 1e-5);
    EXPECT_NEAR(child->LocalScale().x, 0.5, 1e-5);
    // The local values now count as world values, so z becomes 2.
    child->SetParent(nullptr, Keep::LocalTransform);
    EXPECT_NEAR(child->Position().z, 2, 1e-5);
    EXPECT_THROW(parent->SetParent(parent), std::logic_error);
}

TEST_F(WorldTest, ReparentingUnderZeroScaleKeepsLocalScale) {
    SceneObject* parent = world.Make("opens");
    parent->SetLocalScale({0, 0, 1});
    SceneObject* child = world.Make("arrow");
    child->SetLocalScale({-2, 2, 1});  // mirrored
    child->SetParent(parent);
    // With x and y flattened, no local position leads to this point. The local position is
    // expected to become zero as a whole, even in z, where the scale is 1.
    child->SetPosition({5, 2, 3});
    parent->SetLocalScale({1, 1, 1});
    EXPECT_EQ(child->Position(), Vector3(0, 0, 0));
    EXPECT_EQ(child->LocalScale(), Vector3(-2, 2, 1));
    // The scale must come through both changes of parent as it was set, including its sign.
    child->SetParent(nullptr);
    EXPECT_EQ(child->LocalScale(), Vector3(-2, 2, 1));
}

TEST(FrameLogTest, FailureInEveryFrameIsLoggedOncePerStreak) {
    World world;
    bool fails = true;
    world.AddStep(Stage::Draw, [&] {
        if (fails) throw std::runtime_error("broken shader");
    });
    test::ExpectError("broken shader");
    test::ExpectError("broken shader");
    // Three failures in a row are logged once. The good frame ends that streak, so the two
    // failures after it are logged once more, which makes the two expected errors above.
    for (const bool now : {true, true, true, false, true, true}) {
        fails = now;
        world.Frame(0.03);
    }
}

}  // namespace
}  // namespace platform
