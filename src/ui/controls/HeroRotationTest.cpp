/*
 * Drags a model, lets it settle and then taps, checking the yaw and the click count along the way.
 */
#include "platform/base/Math.h"
#include "platform/ui/Graphic.h"
#include "tests/support/UiTest.h"
#include "ui/controls/HeroRotation.h"

namespace game {
namespace {

using HeroRotationTest = test::UiTest;

TEST_F(HeroRotationTest, DragTurnsTheModelWhichThenSettlesAndOnlyAShortPressClicks) {
    SceneObject* element = Make("Preview", {0, 0, 1000, 1000})->Object();
    element->Add<Graphic>();
    auto* turntable = element->Add<HeroRotation>();
    SceneObject* model = world.Make("Model");
    turntable->Root = model;
    int clicks = 0;
    turntable->OnClickModel.Add(turntable, [&] { ++clicks; });
    const auto yaw = [&] { return DeltaAngle(0, model->LocalEuler().y); };
    Frame();

    Press({100, 500});
    for (int i = 1; i <= 8; ++i) Move({100 + 10 * i, 500});
    // Eight moves of 10 pixels at 0.5 degrees per pixel, with movement to the right turning
    // negative.
    EXPECT_NEAR(yaw(), -40, 0.01);
    Release({180, 500});
    // The last move left a spin of -5 degrees per frame, which fades only gradually.
    EXPECT_LT(yaw(), -44) << "it spins on";
    for (int i = 0; i < 320; ++i) Frame();
    EXPECT_NEAR(yaw(), 0, 1);
    EXPECT_EQ(clicks, 0);
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace game
