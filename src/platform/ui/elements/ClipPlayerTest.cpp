/*
 * Steps animation clips with fixed frame times and checks the resulting alpha and position, first
 * through the player alone and then through an animator whose states name the clips. Each test
 * registers its component types, writes its templates into temporary content and then makes the
 * object under the fixture's canvas. That order matters, because making the object needs both the
 * types and the file.
 */
#include "platform/animation/Animator.h"
#include "platform/animation/RegisterAnimation.h"
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/Group.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

struct ClipPlayerTest : test::UiTest {
    test::TempContent content;
};

TEST_F(ClipPlayerTest, ClipAnimatesElementsAndHoldsItsLastPose) {
    RegisterUiComponents(ComponentTypes::All());
    // Each key's slopes match the straight line to the next one (1 / 0.5 = 2 and 8 / 1 = 8), so
    // values between keys are plain linear steps.
    content.Write("templates/clip.json", R"({ "name": "box", "RectTransform": {}, "Group": {}, "ClipPlayer": {
        "clips": [ { "name": "rise", "tracks": [
            { "target": "box", "property": "alpha", "curve": [[0, 0, 2, 2], [0.5, 1, 2, 2]] },
            { "target": "box", "property": "y", "curve": [[0, 10, 8, 8], [1, 18, 8, 8]] } ] } ] } })");
    SceneObject* box = Template::Make(world, "clip", canvas->Object());
    auto* player = box->Find<ClipPlayer>();
    const auto* rect = box->Find<RectTransform>();
    player->Play("rise");
    // The first pose is there before any frame has run.
    EXPECT_EQ(box->Find<Group>()->Alpha(), 0);
    EXPECT_EQ(rect->AnchoredPosition().y, 10);
    world.Frame(0.25);
    EXPECT_EQ(box->Find<Group>()->Alpha(), 0.5f);
    EXPECT_EQ(rect->AnchoredPosition().y, 12);
    // Reaches 1 s, the end of the longer track; the alpha track ended at 0.5 s.
    for (int i = 0; i < 3; ++i) world.Frame(0.25);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(rect->AnchoredPosition().y, 18);
    test::ExpectError("\"box\" has no clip \"fall\"");
    player->Play("fall");
}

TEST_F(ClipPlayerTest, AnimatorPlaysClipsAsStates) {
    RegisterUiComponents(ComponentTypes::All());
    RegisterAnimationComponents(ComponentTypes::All());
    content.Write(
        "animators/badge.states",
        "trigger Show\nstate Hidden\nplay hide\nstate Shown\nplay blink\nany\ntransition Shown 0 when Show");
    content.Write("templates/badge.json", R"({ "name": "badge", "RectTransform": {}, "Group": {},
        "ClipPlayer": { "clips": [
            { "name": "hide", "tracks": [ { "target": ".", "property": "alpha", "curve": [[0, 0]] } ] },
            { "name": "blink", "loop": true,
              "tracks": [ { "target": ".", "property": "alpha", "curve": [[0, 0, 1, 1], [1, 1, 1, 1]] } ] } ] },
        "Animator": { "states": "badge" } })");
    SceneObject* badge = Template::Make(world, "badge", canvas->Object());
    world.Frame(0.25);
    EXPECT_EQ(badge->Find<Group>()->Alpha(), 0);
    badge->Find<Animator>()->SetTrigger(AnimatorId("Show"));
    for (int i = 0; i < 5; ++i) world.Frame(0.25);
    // Five frames make 1.25 s, which the one-second loop wraps to 0.25, while the state's own time
    // runs on unwrapped.
    EXPECT_NEAR(badge->Find<Group>()->Alpha(), 0.25f, 1e-5f);
    EXPECT_NEAR(badge->Find<Animator>()->Current().time, 1.25f, 1e-5f);
}

}  // namespace
}  // namespace platform
