/*
 * Renders a person model through a ModelPreview and reads the middle pixel of the window to tell
 * whether the figure is there, as the figure and its stage are moved.
 */
#include "platform/render/RenderTarget.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/ModelPreview.h"
#include "tests/support/Picture.h"

namespace platform {
namespace {

TEST(ModelPreviewTest, DrawsItsStageIntoTheElement) {
    const Window& window = test::DrawingWindow();
    World world;
    SceneObject* canvas = world.Make("Canvas");
    canvas->Add<Canvas>();
    SceneObject* element = world.Make("Element", canvas);
    element->Add<RectTransform>()->SetSizeDelta({80, 100});
    element->Add<Image>();
    auto* view = element->Add<ModelPreview>();
    auto* figure = world.Make("Figure", view->Stage())->Add<MeshRenderer>();
    figure->Object()->SetLocalPosition({0, 0, 0});
    figure->SetMesh(Model::LoadMesh("people/person"));
    figure->SetSharedMaterial(std::make_shared<Material>("Vornk/Surface"));
    // Sums the first three channels, so 0 means that all of them are black.
    const auto middle = [&] {
        const Bitmap picture = window.ReadPixels();
        const uint8_t* pixel = picture.At(picture.width / 2, picture.height / 2);
        return pixel[0] + pixel[1] + pixel[2];
    };
    // The preview allocates its target in a late frame, so the figure need not show in the first
    // one.
    for (int i = 0; i < 3; ++i) world.Frame(0.03);
    EXPECT_GT(middle(), 60);
    figure->Object()->SetLocalPosition({0.75f, 0, 0});
    world.Frame(0.03);
    EXPECT_EQ(middle(), 0);
    // A quarter turn about y carries the figure's offset of 0.75 from the x axis to the z axis, in
    // line with the camera, so it is in the middle again.
    view->Stage()->SetLocalEuler({0, 90, 0});
    world.Frame(0.03);
    EXPECT_GT(middle(), 60) << "the camera does not turn with the stage";
    figure->SetEnabled(false);
    world.Frame(0.03);
    EXPECT_EQ(middle(), 0);
}

}  // namespace
}  // namespace platform
