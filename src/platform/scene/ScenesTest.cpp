/*
 * Drives one scene through loading, unloading and a cache release, and checks how many frames each
 * operation takes. Nothing runs at the call itself: world.Frame carries the work forward, and the
 * operation reports done after the second frame.
 */
#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"
#include "tests/support/TempFolder.h"

namespace platform {
namespace {

TEST(ScenesTest, LoadingTakesAWholeFrame) {
    const test::TempContent content;
    content.Write("scenes/Forest.json", R"({"name": "Forest"})");
    World world;
    auto& scenes = world.Single<Scenes>();

    const auto load = scenes.Load("Forest");
    EXPECT_FALSE(load->IsDone());
    world.Frame(0.1);
    EXPECT_FALSE(load->IsDone());
    // The scene is already there one frame before its operation reports done.
    EXPECT_TRUE(scenes.Find("Forest"));
    world.Frame(0.1);
    EXPECT_TRUE(load->IsDone());

    const auto unload = scenes.Unload("Forest");
    EXPECT_TRUE(scenes.Find("Forest"));
    world.Frame(0.1);
    world.Frame(0.1);
    EXPECT_TRUE(unload->IsDone());
    EXPECT_FALSE(scenes.Find("Forest"));
    EXPECT_FALSE(world.Find("Forest"));

    const auto release = scenes.ReleaseUnused();
    world.Frame(0.1);
    EXPECT_FALSE(release->IsDone());
    world.Frame(0.1);
    EXPECT_TRUE(release->IsDone());
}

}  // namespace
}  // namespace platform
