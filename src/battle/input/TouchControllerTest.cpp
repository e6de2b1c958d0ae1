/*
 * Plays touches through the test world and compares the gestures raised, logged as name, finger
 * and horizontal movement. The fixture subscribes before it makes the controller, and leaves
 * finger 7 down from earlier so that a touch without a record can be tested.
 */
#include "battle/input/TouchController.h"
#include "platform/base/text/FillText.h"
#include "platform/ui/Graphic.h"
#include "tests/support/UiTest.h"

namespace game {
namespace {

struct TouchControllerTest : test::UiTest, Tracked {
    TouchControllerTest() {
        Record(TouchController::OnSwipeStart, "start");
        Record(TouchController::OnSwipe, "swipe");
        Record(TouchController::OnSwipeEnd, "end");
        Record(TouchController::OnSimpleTap, "tap");
        Press({900, 900}, 7);  // down before the controller exists
        world.Make("Touches")->Add<TouchController>();
        Frame();
    }
    void Record(Event<const TouchControllerGesture&>& event, const char* name) {
        // The events are static, so the fixture is passed as owner.
        event.Add(this, [this, name](const TouchControllerGesture& it) {
            events += FillText("{0}{1}({2}) ", name, it.FingerId, it.SwipeVector.x);
        });
    }
    std::string events;
};

TEST_F(TouchControllerTest, SwipeStartsStrictlyBeyondTheMinimalDistance) {
    Press({100, 100});
    Move({110, 100});
    Release({110, 100});
    // Exactly 10 pixels is still a tap, and emptying the log separates the two halves of the test.
    EXPECT_EQ(std::exchange(events, ""), "tap0(0) ");
    Press({100, 100});
    Move({111, 100});
    Move({115, 100});
    Frame();
    Release({117, 100});
    // The steps are 100 to 111, 115, 115 again and 117, hence 11, 4, 0 and 2.
    EXPECT_EQ(events, "start0(11) swipe0(4) swipe0(0) end0(2) ");
}

TEST_F(TouchControllerTest, CancelEndsASwipeAndIsNeverATap) {
    Press({100, 100}, 1);
    Press({500, 500}, 2);
    Move({200, 100}, 1);
    input.CancelAll();
    Frame();
    // A second frame shows that the cancelled swipe ends once; finger 2, which never moved, must
    // leave no tap.
    Frame();
    EXPECT_EQ(events, "start1(100) end1(0) ");
}

TEST_F(TouchControllerTest, OverUiIsDecidedPerFingerWhereItWentDown) {
    Make("button", {0, 0, 50, 50})->Object()->Add<Graphic>();
    Press({10, 10}, 1);
    Press({500, 500}, 2);
    // The fingers swap places, so an answer based on the current position would fail.
    Move({500, 500}, 1);
    Move({10, 10}, 2);
    EXPECT_TRUE(TouchController::IsFingerOverUIElement(1));
    EXPECT_FALSE(TouchController::IsFingerOverUIElement(2));
}

TEST_F(TouchControllerTest, UnknownFingerIsSkipped) {
    Move({0, 0}, 7);
    Release({0, 0}, 7);
    EXPECT_EQ(events, "");
}

}  // namespace
}  // namespace game
