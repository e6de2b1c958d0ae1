/*
 * Builds HUD templates in a test world, steps it frame by frame and checks what the widgets then
 * show: a bar with two layers, a pair of notice slots and the tooltip. The fixture registers the
 * component types before a test makes its first template.
 */
#include "app/RegisterApp.h"
#include "app/hud/TooltipController.h"
#include "app/hud/bars/BarAnimation.h"
#include "hud/RegisterHud.h"
#include "hud/status/FollowNotifyController.h"
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "tests/support/UiTest.h"
#include "ui/RegisterUi.h"

namespace game {
namespace {

struct HudWidgetsTest : test::UiTest {
    HudWidgetsTest() {
        RegisterUiComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
        RegisterApp(ComponentTypes::All());
        RegisterHud(ComponentTypes::All());
    }
    template <class T>
    T& Show(const char* path) {
        return *Template::Make(world, path, canvas->Object())->Find<T>();
    }
    void Run(double seconds) {
        // A step is 1/32 second, which binary floating point holds exactly, so Run(2) makes 64
        // frames. Other times round up: Run(0.3) makes 10 frames, not 9.6.
        for (; seconds > 0; seconds -= 1.0 / 32) Frame();
    }
    std::string Notice(const char* slot) {
        const std::optional<VisibleObject> notice = FindVisible(world, slot);
        return notice ? notice->Text() : "";
    }
};

TEST_F(HudWidgetsTest, OneBarLayerJumpsAndTheOtherFollows) {
    auto& bar = Show<BarAnimation>("hud/bars/AnimatedBar");
    bar.SetValue(0.8f);
    bar.AnimateValue(0.5f);
    Frame();
    EXPECT_EQ(bar.Bar->FillAmount(), 0.5f);
    // The gap of 0.3 closes at three times its size per second, so one frame leaves the back layer
    // at 0.771875.
    EXPECT_NEAR(bar.BarBack->FillAmount(), 0.8f - 0.3f * 3 / 32, 1e-5);
    Run(2);
    EXPECT_EQ(bar.BarBack->FillAmount(), 0.5f);

    bar.AnimateValue(0.9f);
    Frame();
    // On the way up the layers swap roles: the back one jumps and the front one follows.
    EXPECT_EQ(bar.BarBack->FillAmount(), 0.9f);
    EXPECT_LT(bar.Bar->FillAmount(), 0.6f);
    Run(2);
    EXPECT_EQ(bar.Bar->FillAmount(), 0.9f);
}

TEST_F(HudWidgetsTest, NoticesWaitForAFreeSlotAndLimitedOnesAreDropped) {
    auto& notices = Show<FollowNotifyController>("hud/status/Notices");
    notices.NotifyLimited("one", NotifyHudType::Bad);
    // The first limited notice is still waiting here, so this one is refused, while the two plain
    // ones below queue up behind it.
    notices.NotifyLimited("dropped", NotifyHudType::Bad);
    notices.Notify("two", NotifyHudType::Good);
    notices.Notify("three", NotifyHudType::Neutral);
    notices.Init();

    Run(0.3);
    EXPECT_EQ(Notice("Notice1") + "|" + Notice("Notice2"), "one|");
    Run(1.3);
    EXPECT_EQ(Notice("Notice1") + "|" + Notice("Notice2"), "one|two");
    Run(0.6);
    notices.NotifyLimited("four", NotifyHudType::Bad);
    Run(1.3);
    EXPECT_EQ(Notice("Notice1") + "|" + Notice("Notice2"), "three|four");
    Run(2);
    EXPECT_EQ(Notice("Notice1") + "|" + Notice("Notice2"), "|");
}

TEST_F(HudWidgetsTest, TooltipStandsOnItsPointAndStaysOnTheScreen) {
    auto& tooltip = *Template::Make(world, "hud/Tooltip")->Find<TooltipController>();
    Frame();
    // Ten canvas units, scaled to pixels because the rectangles compared below are in pixels.
    const float margin = 10 * tooltip.Object()->Find<Canvas>()->ScaleFactor();
    const auto showAt = [&](Vector2 pixel) {
        tooltip.Show({pixel, 0}, {0, 0, 0}, "Axe",
                     "Fells trees, and it takes more than one line of text to say so.");
        return FindVisible(world, "Tooltip").value().rect;
    };

    Rect rect = showAt({500, 400});
    EXPECT_NEAR(rect.Center().x, 500, 0.1);
    EXPECT_NEAR(rect.y, 400, 0.1);
    // A point at the left edge and the top, where the tooltip has to move inwards on both axes.
    rect = showAt({0, 1000});
    EXPECT_NEAR(rect.x, margin, 0.1);
    EXPECT_NEAR(rect.y + rect.height, 1000 - margin, 0.1);
    tooltip.Hide();
    EXPECT_FALSE(FindVisible(world, "Tooltip"));
}

}  // namespace
}  // namespace game
