/*
 * Checks the progress bar in a small location scene: its fill must follow the model's clock, and
 * Prepare must hide it.
 */
#include "location/scene/objects/LootChestProgressBarController.h"
#include "platform/render/scene/Camera.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/Image.h"
#include "tests/support/Picture.h"
#include "tests/support/fixtures/LocationScene.h"
#include "ui/RegisterUi.h"

namespace game {
namespace {

TEST(LootChestProgressBarTest, FillsByTheServerClock) {
    test::DrawingWindow();
    LocationScene scene;
    RegisterUiComponents(ComponentTypes::All());
    RegisterUi(ComponentTypes::All());
    // Makes the scene's model the time source, so the test moves the bar by changing `now`.
    scene.rootContext.SetTsNow(&scene.model);
    SceneObject* canvas = Template::Make(scene.world, "ui/Canvas");
    SceneObject* object = Template::Make(scene.world, "location/LootProgressBar", canvas);
    auto& bar = *object->Find<LootChestProgressBarController>();
    const SceneObject& root = *object->FindChild("Bar");

    bar.Init(scene.manager, *canvas->Find<Canvas>(), *scene.world.Make("Camera")->Add<Camera>());
    bar.Show(scene.world.Make("Chest"), 10, 1, {0, 110, 0});
    // Five of the ten seconds pass on the model's clock, but the frame lasts only 0.1. A fill of
    // 0.5 therefore shows that the clock is used; summing frame times would give 0.01.
    scene.model.now += 5;
    scene.world.Frame(0.1);
    EXPECT_TRUE(root.IsActive());
    EXPECT_EQ(root.LocalPosition().y, 110);
    EXPECT_EQ(root.FindChild("Fill")->Find<Image>()->FillAmount(), 0.5f);

    bar.Prepare();
    EXPECT_FALSE(bar.IsPlaing());
    EXPECT_FALSE(root.IsActive());
}

}  // namespace
}  // namespace game
