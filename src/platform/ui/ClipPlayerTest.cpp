/*
 * Plays a clip from a JSON template and samples the element at the start, a quarter second in and
 * after the end, then asks for a clip that doesn't exist.
 */
#include "platform/scene/Template.h"
#include "platform/ui/ClipPlayer.h"
#include "platform/ui/Group.h"
#include "platform/ui/RegisterUi.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

struct ClipPlayerTest : test::UiTest {
    test::TempContent content;
};

TEST_F(ClipPlayerTest, AClipMovesItsElementsAndLeavesThemWhereItEnds) {
    // The template names its components, so they must be registered before it is made.
    RegisterUiComponents(ComponentTypes::All());
    content.Write("templates/clip.json", R"({ "name": "box", "RectTransform": {}, "Group": {}, "ClipPlayer": {
        "clips": [ { "name": "rise", "tracks": [
            { "target": "box", "property": "alpha", "curve": [[0, 0, 2, 2], [0.5, 1, 2, 2]] },
            { "target": "box", "property": "y", "curve": [[0, 10, 8, 8], [1, 18, 8, 8]] } ] } ] } })");
    SceneObject* box = Template::Make(world, "clip", canvas->Object());
    auto* player = box->Find<ClipPlayer>();
    const auto* rect = box->Find<RectTransform>();
    player->Play("rise");
    EXPECT_EQ(box->Find<Group>()->Alpha(), 0);
    EXPECT_EQ(rect->AnchoredPosition().y, 10);
    world.Frame(0.25);
    // Both curves are straight lines: alpha rises by 1 in 0.5 seconds and y by 8 in 1, so 0.25
    // gives 0.5 and 10 + 2.
    EXPECT_EQ(box->Find<Group>()->Alpha(), 0.5f);
    EXPECT_EQ(rect->AnchoredPosition().y, 12);
    for (int i = 0; i < 3; ++i) world.Frame(0.25);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(rect->AnchoredPosition().y, 18);
    // Announced before the call that logs it.
    test::ExpectError("\"box\" has no clip \"fall\"");
    player->Play("fall");
}

}  // namespace
}  // namespace platform
