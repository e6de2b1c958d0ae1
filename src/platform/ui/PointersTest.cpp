#include "platform/ui/Graphic.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Mask.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

std::string calls;

struct Note {
    static void Down(const Component& it, const char* what) {
        calls += it.Object()->Name() + "." + what + " ";
    }
};

struct Pressed : Component, PressHandler, ClickHandler {
    void OnPointerDown(PointerEvent&) override { Note::Down(*this, "down"); }
    void OnPointerUp(PointerEvent&) override { Note::Down(*this, "up"); }
    void OnPointerClick(PointerEvent&) override { Note::Down(*this, "click"); }
};

struct Dragged : Component, DragHandler {
    void OnPotentialDrag(PointerEvent& event) override { event.useDragThreshold = threshold; }
    void OnBeginDrag(PointerEvent&) override { Note::Down(*this, "begin"); }
    void OnDrag(PointerEvent& event) override {
        Note::Down(*this, "drag");
        moved += event.movement;
    }
    void OnEndDrag(PointerEvent&) override { Note::Down(*this, "end"); }
    bool threshold = true;
    Vector2 moved{0, 0};
};

struct Dropped : Component, DropHandler {
    void OnDrop(PointerEvent& event) override {
        Note::Down(*this, "drop");
        calls += "from-" + event.dragged->Name() + " ";
    }
};

struct Hovered : Component, HoverHandler {
    void OnPointerEnter(PointerEvent&) override { Note::Down(*this, "enter"); }
    void OnPointerExit(PointerEvent&) override { Note::Down(*this, "exit"); }
};

struct Shy : Component, HoverHandler {
    void OnPointerEnter(PointerEvent&) override { Object()->SetParent(nullptr); }
};

struct PointersTest : test::UiTest {
    PointersTest() { calls.clear(); }
    SceneObject* Area(const char* name, Rect rect, SceneObject* parent = nullptr) {
        SceneObject* object = Make(name, rect, parent)->Object();
        object->Add<Graphic>();
        return object;
    }
    std::string Calls() { return std::exchange(calls, ""); }
    Pointers& pointers = world.Single<Pointers>();
};

TEST_F(PointersTest, TapDispatchesDownUpAndClickToTopmostHandler) {
    Area("behind", {0, 0, 200, 200})->Add<Pressed>();
    SceneObject* button = Area("button", {0, 0, 100, 100});
    button->Add<Pressed>();
    Area("icon", {10, 10, 50, 50}, button);
    Tap({20, 20});
    EXPECT_EQ(Calls(), "button.down button.up button.click ");
    Tap({150, 150});
    EXPECT_EQ(Calls(), "behind.down behind.up behind.click ");
    Tap({500, 500});
    EXPECT_EQ(Calls(), "");
}

TEST_F(PointersTest, UpGoesToThePressedElementWithoutClickElsewhere) {
    Area("a", {0, 0, 100, 100})->Add<Pressed>();
    Area("b", {200, 0, 100, 100})->Add<Pressed>();
    Press({50, 50});
    Move({250, 50});
    Release({250, 50});
    EXPECT_EQ(Calls(), "a.down a.up ");
}

TEST_F(PointersTest, DragStartsBeyondThresholdAndCancelsClick) {
    SceneObject* list = Area("list", {0, 0, 500, 500});
    auto* dragged = list->Add<Dragged>();
    Area("button", {0, 0, 100, 100}, list)->Add<Pressed>();
    Press({50, 50});
    Move({50, 55});
    EXPECT_EQ(Calls(), "button.down ");
    Move({50, 70});
    EXPECT_EQ(Calls(), "button.up list.begin list.drag ");
    Move({52, 75});
    Frame();  // a resting finger drags nothing
    EXPECT_EQ(Calls(), "list.drag ");
    EXPECT_EQ(dragged->moved, Vector2(2, 20));
    Release({52, 75});
    EXPECT_EQ(Calls(), "list.end ");
}

TEST_F(PointersTest, DraggedElementIsNotClicked) {
    SceneObject* cell = Area("cell", {0, 0, 100, 100});
    cell->Add<Pressed>();
    cell->Add<Dragged>();
    Press({50, 50});
    Move({70, 50});
    Release({70, 50});
    EXPECT_EQ(Calls(), "cell.down cell.begin cell.drag cell.up cell.end ");
}

TEST_F(PointersTest, OneFrameSwipeIsADrag) {
    SceneObject* cell = Area("cell", {0, 0, 100, 100});
    cell->Add<Pressed>();
    auto* dragged = cell->Add<Dragged>();
    Press({50, 50});
    Release({90, 50});
    EXPECT_EQ(Calls(), "cell.down cell.begin cell.drag cell.up cell.end ");
    EXPECT_EQ(dragged->moved, Vector2(40, 0));
}

TEST_F(PointersTest, DragThresholdCanBeDisabled) {
    Area("knob", {0, 0, 100, 100})->Add<Dragged>()->threshold = false;
    Press({50, 50});
    Move({51, 50});
    EXPECT_EQ(Calls(), "knob.begin knob.drag ");
}

TEST_F(PointersTest, DropPrecedesEndDrag) {
    Area("from", {0, 0, 100, 100})->Add<Dragged>();
    SceneObject* cell = Area("cell", {200, 0, 100, 100});
    cell->Add<Dropped>();
    Area("icon", {0, 0, 50, 50}, cell);
    Press({50, 50});
    Move({220, 20});
    Release({220, 20});
    EXPECT_EQ(Calls(), "from.begin from.drag cell.drop from-from from.end ");
}

TEST_F(PointersTest, EnterAndExitFollowAHeldFinger) {
    SceneObject* panel = Area("panel", {0, 0, 300, 100});
    panel->Add<Hovered>();
    Area("a", {0, 0, 100, 100}, panel)->Add<Hovered>();
    Area("b", {100, 0, 100, 100}, panel)->Add<Hovered>();
    Press({50, 50});
    EXPECT_EQ(Calls(), "panel.enter a.enter ");
    Move({150, 50});
    EXPECT_EQ(Calls(), "a.exit b.enter ");
    Release({150, 50});
    EXPECT_EQ(Calls(), "b.exit panel.exit ");
}

TEST_F(PointersTest, ElementMayLeaveItsCanvasOnHover) {
    SceneObject* shy = Make("shy", {0, 0, 100, 100})->Object();
    shy->Add<Graphic>();
    shy->Add<Shy>();
    shy->Add<Pressed>();
    Tap({50, 50});
    EXPECT_EQ(calls, "shy.down shy.up ");
}

TEST_F(PointersTest, EachFingerHasItsOwnPress) {
    Area("a", {0, 0, 100, 100})->Add<Pressed>();
    Area("b", {200, 0, 100, 100})->Add<Pressed>();
    Press({50, 50}, 1);
    Press({250, 50}, 2);
    Release({50, 50}, 1);
    EXPECT_EQ(Calls(), "a.down b.down a.up a.click ");
    EXPECT_FALSE(pointers.IsOver(3));
    EXPECT_TRUE(pointers.IsOver(2));
}

TEST_F(PointersTest, MouseIsOverUiThroughItsReleaseFrame) {
    Area("a", {0, 0, 100, 100});
    Press({50, 50}, Input::Mouse);
    EXPECT_TRUE(pointers.IsOver(Input::Mouse));
    Release({50, 50}, Input::Mouse);
    EXPECT_TRUE(pointers.IsOver(Input::Mouse));
    EXPECT_TRUE(pointers.IsAnyOver());
    Frame();
    EXPECT_FALSE(pointers.IsAnyOver());
    Press({500, 500}, Input::Mouse);
    EXPECT_FALSE(pointers.IsOver(Input::Mouse));
}

TEST_F(PointersTest, HitTestSkipsDisabledAndMaskedElements) {
    SceneObject* behind = Area("behind", {0, 0, 1000, 1000});
    SceneObject* panel = Area("panel", {100, 100, 100, 100});
    SceneObject* inside = Area("inside", {0, 0, 200, 100}, panel);
    EXPECT_EQ(pointers.HitTest({250, 150}), inside);

    panel->Add<Mask>();
    EXPECT_EQ(pointers.HitTest({250, 150}), behind);
    EXPECT_EQ(pointers.HitTest({150, 150}), inside);

    auto* group = panel->Add<Group>();
    group->SetHitTestable(false);
    EXPECT_EQ(pointers.HitTest({150, 150}), behind);
    group->SetHitTestable(true);
    inside->Find<Graphic>()->SetHitTestable(false);
    EXPECT_EQ(pointers.HitTest({150, 150}), panel);
    panel->SetActive(false);
    EXPECT_EQ(pointers.HitTest({150, 150}), behind);
}

TEST_F(PointersTest, VanishedTouchReleasesWithoutClick) {
    Area("a", {0, 0, 100, 100})->Add<Pressed>();
    Press({50, 50});
    Input nothing;
    pointers.ReadFrom(nothing);
    Frame();
    EXPECT_EQ(Calls(), "a.down a.up ");
}

}  // namespace
}  // namespace platform
