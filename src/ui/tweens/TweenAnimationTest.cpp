/*
 * Runs tweens in a small world with fixed frame steps and compares the positions or alpha values
 * they write. The expected strings show the timing: a pass of one second takes four frames, and
 * its end, turn or restart takes one more in which the value holds.
 */
#include "platform/scene/World.h"
#include "platform/ui/elements/Group.h"
#include "ui/tweens/AlphaAnimation.h"
#include "ui/tweens/SplineAnimation.h"
#include "ui/tweens/TweenVector3Animation.h"

namespace game {
namespace {

/// A frame is 0.25 s; tweens are linear and take one second.
struct TweenTest : testing::Test {
    template <class T>
    T* Make() {
        T* tween = world.Make("object")->Add<T>();
        // The slopes of 1 at both keys make the curve a straight line.
        tween->Curve = Curve({{0, 0, 1, 1}, {1, 1, 1, 1}});
        tween->Duration = 1;
        return tween;
    }
    LineAnimation* MakeLine() {
        auto* line = Make<LineAnimation>();
        line->To = {8, 0, 0};
        return line;
    }
    /// The object's x after each of the next frames.
    std::string Run(const TweenAnimation* tween, int frames) {
        std::string positions;
        while (frames-- > 0) {
            world.Frame(0.25);
            positions += std::to_string(std::lround(tween->Object()->Position().x)) + " ";
        }
        return positions;
    }
    World world;
};

TEST_F(TweenTest, FinishesOneFrameAfterLastValueAndCallsBackOnce) {
    LineAnimation* line = MakeLine();
    int ends = 0;
    line->AddOnFinish([&](TweenAnimation& ended) {
        ++ends;
        EXPECT_FALSE(ended.IsPlaying());
        // Added while the callbacks run, this one must wait for the second finish, which brings
        // the count from 1 to 11.
        ended.AddOnFinish([&](TweenAnimation&) { ends += 10; });
        ended.Play();
    });
    line->Play();
    EXPECT_EQ(Run(line, 4), "2 4 6 8 ");
    EXPECT_EQ(ends, 0);
    world.Frame(0.25);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Run(line, 5), "2 4 6 8 8 ");
    EXPECT_EQ(ends, 11);
}

TEST_F(TweenTest, PingPongReversesAndLoopRestarts) {
    LineAnimation* back = MakeLine();
    back->PinPong = true;
    back->Play();
    // The fifth frame only turns the tween round, hence the second 8; the tenth finishes it.
    EXPECT_EQ(Run(back, 11), "2 4 6 8 8 6 4 2 0 0 0 ");
    EXPECT_FALSE(back->IsPlaying());
    LineAnimation* loop = MakeLine();
    loop->Loop = true;
    loop->PlayInvert();
    // The restart returns to the configured direction, so only the first pass is inverted.
    EXPECT_EQ(Run(loop, 7), "6 4 2 0 0 2 4 ");
}

TEST_F(TweenTest, DelayCountsAsPlayingAndStopCancelsIt) {
    LineAnimation* line = MakeLine();
    line->Delay = 0.5f;
    line->Play();
    EXPECT_TRUE(line->IsPlaying());
    // The delay ends in the second frame, which already animates.
    EXPECT_EQ(Run(line, 3), "0 2 4 ");
    line->Stop();
    EXPECT_EQ(Run(line, 2), "4 4 ");
    line->Play();
    line->StopAndReset();
    // Stopping during the delay cancels it, and the reset takes the object from 4 back to 0.
    EXPECT_EQ(Run(line, 4), "0 0 0 0 ");
    EXPECT_FALSE(line->IsPlaying());
}

TEST_F(TweenTest, ZeroDurationDoesNotPlay) {
    LineAnimation* line = MakeLine();
    line->Duration = 0;
    line->Play();
    EXPECT_FALSE(line->IsPlaying());
}

TEST_F(TweenTest, SplineSwapsControlPointsInReverse) {
    auto* spline = Make<CubicSplineAnimation>();
    spline->To = {8, 0, 0};
    spline->Point = {0, 8, 0};
    spline->Point2 = {8, 8, 0};
    spline->PinPong = true;
    spline->Play();
    Run(spline, 2);
    // Halfway the weights are 1/8, 3/8, 3/8 and 1/8, so x = 3 + 1 and y = 3 + 3.
    EXPECT_EQ(spline->Object()->Position(), Vector3(4, 6, 0));
    Run(spline, 4);
    // Two frames end the pass, one turns and one goes back, to t = 0.75 of the forward curve.
    // Unswapped control points would give another position.
    EXPECT_EQ(spline->Object()->Position(), Vector3(6.75f, 4.5f, 0));
}

TEST_F(TweenTest, DefaultCurveEasesInAndOut) {
    auto* alpha = Make<AlphaAnimation>();
    alpha->Curve = TweenAnimation::Smooth();
    alpha->CanvasGroup = alpha->Object()->Add<Group>();
    alpha->To = 1;
    alpha->Play();
    world.Frame(0.25);
    // Flat ends give 3t² - 2t³, which is 0.1875 - 0.03125 at t = 0.25.
    EXPECT_FLOAT_EQ(alpha->CanvasGroup->Alpha(), 0.15625f);
    world.Frame(0.25);
    EXPECT_FLOAT_EQ(alpha->CanvasGroup->Alpha(), 0.5f);
}

}  // namespace
}  // namespace game
