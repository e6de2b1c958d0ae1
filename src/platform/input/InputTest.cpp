/*
 * Feeds events to an Input and compares the touches listed after each BeginFrame, written as short
 * strings. The tests follow a touch through its phases, taps shorter than a frame, the loss of the
 * window and the simulated gyroscope.
 */
#include "platform/input/Input.h"

namespace platform {
namespace {

// Writes each touch as finger, phase letter and whole x: "1b10" is finger 1, Began, at 10. The
// letters follow the order of TouchPhase and must change with it.
std::string Show(const Input& input) {
    std::string text;
    for (const Touch& touch : input.Touches()) {
        text += std::to_string(touch.finger) + "bmsec"[static_cast<int>(touch.phase)] +
                std::to_string(static_cast<int>(touch.position.x)) + " ";
    }
    return text;
}

TEST(InputTest, TouchIsListedAsEndedInItsReleaseFrame) {
    Input input;
    const auto frame = [&] {
        input.BeginFrame();
        return Show(input);
    };
    input.Press(1, {10, 0});
    EXPECT_EQ(frame(), "1b10 ");
    EXPECT_EQ(frame(), "1s10 ");
    input.Press(2, {50, 0});
    input.Move(1, {12, 0});
    input.Move(1, {15, 0});
    EXPECT_EQ(frame(), "1m15 2b50 ");
    // The two moves of the frame, by 2 and by 3, add up.
    EXPECT_EQ(input.Touches()[0].delta, Vector2(5, 0));
    input.Release(1, {15, 0});
    EXPECT_EQ(frame(), "1e15 2s50 ");
    EXPECT_EQ(frame(), "2s50 ");
}

TEST(InputTest, TapWithinOneFrameIsNotLost) {
    Input input;
    // Both taps are queued before the first frame and must spread over four, with an empty fifth.
    for (int i = 0; i < 2; ++i) {
        input.Press(Input::Mouse, {3, 0});
        input.Release(Input::Mouse, {3, 0}, i * 0.1);
    }
    std::string shown;
    std::vector<double> releases;
    for (int i = 0; i < 5; ++i) {
        input.BeginFrame();
        shown += Show(input) + "| ";
        for (const Touch& touch : input.Touches()) {
            if (touch.releaseTime) releases.push_back(*touch.releaseTime);
        }
    }
    EXPECT_EQ(releases, (std::vector<double>{0, 0.1})) << "slow frames would stretch a double tap";
    EXPECT_EQ(shown, "-1b3 | -1e3 | -1b3 | -1e3 | | ");
}

// The window will not see their release.
TEST(InputTest, LeavingTheWindowLiftsFingersAndKeys) {
    // Pausing and losing the focus must cancel in the same way.
    for (const bool minimises : {false, true}) {
        Input input;
        input.Press(1, {10, 0});
        input.SetKeyDown(Scancode(4), true);
        input.BeginFrame();
        EXPECT_TRUE(input.IsKeyDown(Scancode(4)));
        minimises ? input.SetPaused(true) : input.SetFocused(false);
        input.BeginFrame();
        EXPECT_EQ(Show(input), "1c10 ");
        EXPECT_FALSE(input.IsKeyDown(Scancode(4)));
    }
}

TEST(InputTest, GyroFollowsThePointerButNotVirtualFingers) {
    Input input;
    input.SetScreen({100, 100}, 96);
    input.Move(Input::Mouse, {100, 50});
    // Pressed after the mouse moved: if this finger took the pointer to the corner, x would turn
    // negative below.
    input.Press(input.NewVirtualFinger(), {0, 0});
    input.BeginFrame();
    EXPECT_EQ(input.GyroGravity(), Vector3(0));
    input.SetGyroEnabled(true);
    EXPECT_GT(input.GyroGravity().x, 0.2f);
    EXPECT_EQ(input.GyroGravity().y, 0);
}

}  // namespace
}  // namespace platform
