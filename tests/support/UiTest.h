/*
 * Drives a user interface through a real world, input and canvas. Each finger event is put into
 * the input and followed by one whole frame, so a test can check the result as soon as the call
 * returns.
 */
#pragma once

#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"

namespace test {

/// A screen of 1000 x 1000 pixels with one canvas over it, and fingers to touch it.
struct UiTest : testing::Test {
    // Canvases are updated in the Draw stage, so sizes set by a test count from the next Frame().
    UiTest() {
        world.Single<platform::Canvases>().SetScreenSize({1000, 1000});
        world.Single<platform::Pointers>().ReadFrom(input);
        world.AddStep(platform::Stage::Input, [this] { input.BeginFrame(); });
        world.AddStep(platform::Stage::Draw, [this] { world.Single<platform::Canvases>().Update(); });
        canvas = world.Make("canvas")->Add<platform::Canvas>();
    }

    /// An element with its lower left corner at x, y of its parent.
    platform::RectTransform* Make(const char* name, platform::Rect rect,
                                  platform::SceneObject* parent = nullptr) {
        platform::SceneObject* object = world.Make(name, parent ? parent : canvas->Object());
        auto* element = object->Add<platform::RectTransform>();
        // Axis 0 is x and axis 1 is y.
        element->SetSpan(0, rect.x, rect.width);
        element->SetSpan(1, rect.y, rect.height);
        return element;
    }
    // A power of two, so frame times add up without rounding: 32 frames are exactly one second.
    void Frame() { world.Frame(1.0 / 32); }
    void Press(platform::Vector2 point, int finger = 0) {
        input.Press(finger, point);
        Frame();
    }
    void Move(platform::Vector2 point, int finger = 0) {
        input.Move(finger, point);
        Frame();
    }
    void Release(platform::Vector2 point, int finger = 0) {
        input.Release(finger, point);
        Frame();
    }
    // Takes two frames, 1/16 of a second.
    void Tap(platform::Vector2 point) {
        Press(point);
        Release(point);
    }

    // Declared before the world, whose steps and pointers refer to it, so that it is destroyed
    // after them.
    platform::Input input;
    platform::World world;
    platform::Canvas* canvas;
};

}  // namespace test
