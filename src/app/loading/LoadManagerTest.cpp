/*
 * Runs LoadManager on a small template with a default and a tutorial screen, stepping frames by
 * hand. The fixture registers the components and writes a sprite; Load then builds the template
 * for the wanted kind of default screen and calls Init. The tests follow the bar, the fades, the
 * choice of a screen and the sprite lookup.
 */
#include "app/RegisterApp.h"
#include "app/loading/LoadManager.h"
#include "app/loading/ScreenLoaderBase.h"
#include "app/loading/TutorialScreenController.h"
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/Slider.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/RootTest.h"
#include "ui/RegisterUi.h"

namespace game {
namespace {

/// Minimal loading screens. A frame is 0.25 s.
struct LoadManagerTest : test::RootTest {
    LoadManagerTest() {
        RegisterUiComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
        RegisterApp(ComponentTypes::All());
        // Has to exist before Load, because Init collects the atlas's sprites.
        content.Write("sprites/UI/axe.svg",
                      R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>)");
    }
    /// `kind`: the component class of the default screen.
    void Load(const std::string& kind) {
        // One object, Root, carries the components that the fields refer to. Its inactive child Go
        // serves as the continue button, and `more` appends the fields of a particular class.
        const auto screen = [](const std::string& component, const std::string& name,
                               const std::string& more) {
            return R"({ "name": ")" + name + R"(", ")" + component +
                   R"(": { "root": "Root", "fadeGroup": "Root",
                "progressImage": "Root")" +
                   more + R"( }, "children": [ { "name": "Root", "RectTransform": {},
                "Group": {}, "Image": {}, "Slider": {}, "children": [ { "name": "Go", "active": false } ] } ] })";
        };
        // The uploading screen's Read demands a slider; the other kinds have no such field.
        const bool hasSlider = kind == "UploadingScreenController";
        content.Write("templates/Screens.json",
                      R"({ "name": "Screens",
            "LoadManager": { "defaultScreen": "Usual", "tutorialScreen": "Lesson" }, "children": [ )" +
                          screen(kind, "Usual", hasSlider ? R"(, "slider": "Root")" : "") + ", " +
                          screen("TutorialScreenController", "Lesson", R"(, "continueButton": "Go")") +
                          "] }");
        manager = Template::Make(world, "Screens")->Find<LoadManager>();
        manager->Init(*root);
    }
    // Returns Root rather than the controller's object, as Root is what the screens switch on and
    // off.
    SceneObject* Screen(const std::string& name) const {
        return manager->Object()->FindChild(name + "/Root");
    }
    float Bar() const { return Screen("Usual")->Find<Image>()->FillAmount(); }

    test::TempContent content;
    LoadManager* manager = nullptr;
};

TEST_F(LoadManagerTest, ProgressCreepsAndNeverDecreases) {
    Load("LoadingScreenController");
    Frame();
    // The creep adds 0.25 / 75 to the target, and the bar, which can move 0.75 in a frame, catches
    // up at once.
    EXPECT_NEAR(Bar(), 0.25 / 75, 1e-5) << "it moves before anybody has shown the screen";
    manager->Show();
    manager->SetProgress(0.8f);
    manager->SetProgress(0.5f);
    Frame();
    // The 0.5 is ignored. The bar starts at 0.0033 and moves by its limit of 3 * 0.25, which gives
    // 0.753, short of the target.
    EXPECT_NEAR(Bar(), 0.753, 0.001);
    Frame();
    // Now it reaches the target, which two frames of creep have raised to about 0.807.
    EXPECT_NEAR(Bar(), 0.8, 0.01);
    manager->Hide();
    EXPECT_EQ(Bar(), 1);
    EXPECT_TRUE(Screen("Usual")->IsActive());
    // The fade takes 0.5 off the alpha per frame, so two frames are enough.
    Frames(2);
    EXPECT_FALSE(Screen("Usual")->IsActive());
    manager->Show();
    Frames(2);
    EXPECT_EQ(Screen("Usual")->Find<Group>()->Alpha(), 1);
}

TEST_F(LoadManagerTest, ChosenScreenAppliesToOneShow) {
    Load("LoadingScreenController");
    EXPECT_FALSE(Screen("Lesson")->IsActive());
    manager->SetTutorialScreen();
    manager->Show();
    EXPECT_TRUE(Screen("Lesson")->IsActive());
    manager->Hide();
    // Longer than a fade lasts: had Hide started one, the screen would be gone by now.
    Frames(4);
    EXPECT_TRUE(Screen("Lesson")->IsActive()) << "it stays until the player has read it";
    EXPECT_TRUE(Screen("Lesson")->FindChild("Go")->IsActive());
    manager->Object()->FindBelow<TutorialScreenController>()->OnClick();
    Frames(3);
    EXPECT_FALSE(Screen("Lesson")->IsActive());
    // The default screen has been active since the start, so it is switched off here to prove that
    // Show activates it.
    Screen("Usual")->SetActive(false);
    manager->Show();
    EXPECT_TRUE(Screen("Usual")->IsActive());
}

TEST_F(LoadManagerTest, UploadingScreenAnimatesItsSlider) {
    Load("UploadingScreenController");
    manager->Show();
    Frames(20);
    const float value = Screen("Usual")->Find<Slider>()->Value();
    // The target is random, hence the range. At 0.075 per frame even 0.9 takes 12 frames, which
    // leaves time for the fade.
    EXPECT_TRUE(value >= 0.6f && value <= 0.9f) << value;
    manager->Hide();
    Frames(1);
    // At a speed of 20 the slider can move by 5 in a frame, so one frame fills it.
    EXPECT_EQ(Screen("Usual")->Find<Slider>()->Value(), 1);
    Frames(3);
    EXPECT_FALSE(Screen("Usual")->IsActive());
}

TEST_F(LoadManagerTest, SpritesAreFoundByAtlasAndName) {
    Load("LoadingScreenController");
    EXPECT_TRUE(manager->GetSprite("UI/axe"));
    EXPECT_EQ(manager->GetSprite(""), nullptr);
    manager->UnLoadAtlas("UI");
    test::ExpectError("sprite error load -> UI/axe");
    EXPECT_EQ(manager->GetSprite("UI/axe"), nullptr);
}

}  // namespace
}  // namespace game
