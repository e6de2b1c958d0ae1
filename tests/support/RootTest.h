#pragma once

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/input/Input.h"
#include "platform/scene/World.h"
#include "platform/services/Preferences.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestDevice.h"
#include "tests/support/TestHttp.h"

namespace test {

/// What the game needs of the program around it, with the network and the device in the hands of the test.
struct GameTest : testing::Test {
    GameTest() {
        auto& services = world.Single<game::GameServices>();
        services.input = &input;
        services.http = &http;
        services.preferences = &preferences;
        services.device = &device.device;
        services.deviceClock = [this] { return deviceClock; };
        services.dataFolder = folder.Path();
        services.startUrls = {"http://start"};
        world.AddStep(platform::Stage::Input, [this] { input.BeginFrame(); });
    }

    void Frame(double seconds = 0.25) {
        device.device.Update();
        world.Frame(seconds);
    }
    void Frames(int count) {
        while (count-- > 0) Frame();
    }

    TempFolder folder;
    platform::Preferences preferences{folder.Path() / "preferences.json"};
    platform::Input input;
    TestHttp http;
    TestDevice device;
    double deviceClock = 1000;
    platform::World world;
};

/// For tests of one manager: the root without its scene, which does nothing by itself.
struct RootTest : GameTest {
    RootTest() { root->SetEnabled(false); }

    template <class Manager>
    Manager* Make() {
        auto* manager = world.Make("Manager")->Add<Manager>();
        manager->Init(*root);
        return manager;
    }

    game::GameManager* root = world.Make("Root")->Add<game::GameManager>();
};

}  // namespace test
