/*
 * Checks the animator through whole world frames, on a small character and state machine that the
 * fixture writes as text files. The playback tests set parameters, run frames of known length and
 * compare states, bone angles or the names of raised events, which the fixture gathers in one
 * string. The last test leaves the fixture aside and loads the state machines in the resource
 * folder.
 */
#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/resources/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "tests/support/TempFolder.h"

#include <filesystem>

namespace platform {
namespace {

constexpr int Go = AnimatorId("Go"), Also = AnimatorId("Also"), Speed = AnimatorId("Speed");
constexpr int Still = AnimatorId("Still"), Hit = AnimatorId("Hit"), Busy = AnimatorId("Busy"),
              Ready = AnimatorId("Ready");

/// A one-bone character: "hit" rotates it 90 degrees in a second, "walk" has two step events per cycle.
struct AnimatorTest : testing::Test {
    // The walk events stand out of time order here, so getting them back in order shows that they
    // are sorted.
    static constexpr const char* Character =
        "bone Hips none 0 1 0\n"
        "mesh body\nbox 0 1 0 1 1 1 #ffffff\n"
        "clip still 1 loop\nclip hit 1\nrotate Hips 0 0 0 0  1 0 90 0\ncurve Grip 0 0 1 1\nevent 1 "
        "End\nevent "
        "0 Start\n"
        "clip walk 1 loop\nevent 0.75 Right\nevent 0.25 Left\n";
    // Hit can be entered from any state but needs both triggers, while Also alone leads back to
    // Still.
    static constexpr const char* States =
        "clips character\ntrigger Go\ntrigger Also\nfloat Speed\nfloat Grip\n"
        "state Still\nblend Speed 0 still 2 walk\n"
        "state Hit Busy Ready\nplay hit\ntransition Still 0 when Also\n"
        "any\ntransition Hit 0.2 when Go Also\n";

    AnimatorTest() {
        content.Write("models/character.model", Character);
        content.Write("animators/character.states", States);
        auto* renderer = character->Add<SkinnedMeshRenderer>();
        renderer->SetModel(*Model::Load("character"));
        hips = character->FindChild("Hips");
        animator = character->Add<Animator>();
        animator->SetStateMachine(StateMachine::Load("character"));
        animator->ClipEvent.Add(character, [this](const std::string& name) { events += name + " "; });
    }
    ~AnimatorTest() override { Resources::ReleaseUnused(); }

    float Yaw() const { return hips->LocalEuler().y; }

    // Declared before the world, so it is destroyed after it.
    test::TempContent content;
    World world;
    SceneObject* character = world.Make("Character");
    SceneObject* hips = nullptr;
    Animator* animator = nullptr;
    std::string events;
};

TEST_F(AnimatorTest, TriggerStaysSetUntilATransitionConsumesIt) {
    animator->SetTrigger(Go);
    world.Frame(0.1);
    EXPECT_EQ(animator->Current().state, Still);  // the transition needs both
    EXPECT_TRUE(animator->GetBool(Go));
    animator->SetTrigger(Also);
    world.Frame(0.1);
    EXPECT_EQ(animator->Next().state, Hit);
    EXPECT_FALSE(animator->GetBool(Go));
    EXPECT_FALSE(animator->GetBool(Also));
    animator->SetTrigger(Also);
    // Also would lead from Hit to Still, so staying in Hit shows that the reset took effect.
    animator->ResetTrigger(Also);
    world.Frame(0.1);
    EXPECT_EQ(animator->Current().state, Hit);  // no transition back
}

TEST_F(AnimatorTest, TransitionCrossFadesFromTheCurrentPose) {
    // An update has to come first, since a transition before it would have no fade.
    world.Frame(0);
    animator->SetBool(Go, true);
    animator->SetBool(Also, true);
    world.Frame(0.1);
    EXPECT_TRUE(animator->IsInTransition());
    EXPECT_EQ(animator->Current().state, Still);
    EXPECT_EQ(animator->Next().tag, Busy);
    EXPECT_NEAR(animator->Next().time, 0.1f, 1e-5f);
    const float half = Yaw();
    world.Frame(0.1);
    EXPECT_FALSE(animator->IsInTransition());
    EXPECT_EQ(animator->Current().tag, Busy);
    EXPECT_EQ(animator->Next().state, 0);
    // Half the fade gives weight 0.5, so twice the first angle is the clip's angle at 0.1 seconds,
    // which must lie below that at 0.2.
    EXPECT_LT(half * 2, Yaw());
    // Brings the state to 1.1 seconds, past the end of a clip that holds its last pose.
    for (int i = 0; i < 9; ++i) world.Frame(0.1);
    EXPECT_EQ(animator->Current().tag, Ready);
    EXPECT_GT(animator->Current().time, 1);  // keeps growing after the clip ends
    EXPECT_NEAR(Yaw(), 90, 0.01f);
    EXPECT_NEAR(animator->GetFloat(AnimatorId("Grip")), 1, 1e-5f);
}

TEST_F(AnimatorTest, EventsAreRaisedOnceInTimeOrder) {
    animator->SetFloat(Speed, 2);
    // At one cycle per second this reaches 1.25, so Left comes due a second time.
    for (int i = 0; i < 5; ++i) world.Frame(0.25);
    EXPECT_EQ(events, "Left Right Left ");
    events.clear();
    // The next frame goes from 1.25 to 3.25, which holds two events of each name.
    animator->speed = 8;
    world.Frame(0.25);  // two cycles at once
    EXPECT_EQ(events, "Right Left Right Left ");
    animator->speed = 1e30f;
    world.Frame(0.25);
    // The limit per frame leaves about 65 names of at most six characters with their space, under
    // 400 in all.
    EXPECT_LT(events.size(), 1000u) << "from a damaged save";
    events.clear();
    animator->speed = 1;
    animator->SetTrigger(Go);
    animator->SetTrigger(Also);
    // Two seconds cover the one-second clip twice, yet each event comes once because the clip does
    // not loop.
    for (int i = 0; i < 8; ++i) world.Frame(0.25);
    EXPECT_EQ(events, "Start End ");
}

TEST_F(AnimatorTest, BlendTreeMatchesCycleRateToSpeed) {
    animator->SetFloat(Speed, 1);  // steps are half as long
    for (int i = 0; i < 4; ++i) world.Frame(0.25);
    EXPECT_EQ(events, "Left Right ");
    // Above the last threshold the rate doubles to two cycles per second, so the same second holds
    // four steps.
    animator->SetFloat(Speed, 4);
    events.clear();
    for (int i = 0; i < 4; ++i) world.Frame(0.25);
    EXPECT_EQ(events, "Left Right Left Right ");
}

TEST_F(AnimatorTest, DisabledAnimatorLeavesBonesAlone) {
    auto* body = hips->Add<RigidBody>();
    body->SetKinematic(true);
    animator->SetTrigger(Go);
    animator->SetTrigger(Also);
    // The Start event is due in the first frame, after which the body falls from height 1.
    animator->ClipEvent.Add(character, [&](const std::string&) {
        animator->SetEnabled(false);
        body->SetKinematic(false);
    });
    for (int i = 0; i < 10; ++i) world.Frame(0.1);
    EXPECT_EQ(events, "Start ");
    EXPECT_LT(hips->Position().y, 0);  // the animator did not reset it
    body->SetKinematic(true);
    animator->SetEnabled(true);
    world.Frame(0.1);
    EXPECT_FLOAT_EQ(hips->Position().y, 1);
}

TEST_F(AnimatorTest, EventHandlerMayDestroyTheCharacter) {
    // One cycle passes per frame, so Left and Right are due together and Right must be dropped
    // once Left has destroyed the character.
    animator->SetFloat(Speed, 2);
    animator->speed = 4;
    animator->ClipEvent.Add(character, [&](const std::string&) { character->Destroy(); });
    world.Frame(0.25);
    world.Frame(0.25);
    EXPECT_EQ(events, "Left ");
}

TEST_F(AnimatorTest, StateMachineSyntaxErrorNamesItsLine) {
    const struct {
        const char* text;
        const char* problem;
    } cases[] = {
        {"play still\nstate A", "test.states:1: \"play\" is no command here"},
        {"clips character\nstate A\nplay jump", "test.states:3: there is no clip \"jump\""},
        {"clips character\nstate A\nplay still\ntransition B 0 exit 1",
         "test.states:4: there is no state \"B\""},
        {"clips character\nstate A\nplay still\ntransition self 0 when Go",
         "test.states:4: there is no parameter \"Go\""},
        {"clips character\nstate A\nplay still\ntransition self 0",
         "test.states:4: a transition needs an exit time or a condition"},
        {"clips character\nstate A", "test.states:2: plays nothing"},
    };
    for (const auto& it : cases) {
        try {
            // Takes the text directly, though the clips command still needs the fixture's model.
            StateMachine::Read("test.states", it.text);
            ADD_FAILURE() << "was taken: " << it.text;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(error.what(), std::string(it.problem));
        }
    }
}

TEST(AnimatorsOfTheGameTest, ShippedStateMachinesLoad) {
    int read = 0;
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / "animators")) {
        // A null result fails as well as an exception.
        EXPECT_NO_THROW(EXPECT_TRUE(StateMachine::Load(file.path().stem().string()))) << file.path();
        ++read;
    }
    // Without this an empty folder would pass.
    EXPECT_GT(read, 0);
}

}  // namespace
}  // namespace platform
