/*
 * Builds each control from a small JSON template and checks its visible effect or the events it
 * raises. Load writes the text to temporary content, instantiates it under the test canvas and
 * returns the wanted component. The tests then drive that component by direct calls, by simulated
 * taps and moves, or by world frames of a fixed length. Event tests collect what was raised in a
 * string, list or counter, so they check order and number as well.
 */
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "tests/support/TempFolder.h"
#include "tests/support/UiTest.h"
#include "ui/RegisterUi.h"
#include "ui/controls/ButtonControl.h"
#include "ui/controls/EmptyGraphic.h"
#include "ui/controls/InputButtonController.h"
#include "ui/controls/LayoutControls.h"
#include "ui/controls/StateElements.h"
#include "ui/controls/StateGroup.h"
#include "ui/controls/SwipeControl.h"

namespace game {
namespace {

/// Instantiates controls from template text.
struct ControlsTest : test::UiTest {
    // Component types have to be registered before Load, since the templates refer to them by
    // name, as in "StateImage".
    ControlsTest() {
        RegisterUiComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
    }
    template <class T>
    T* Load(std::string_view text) {
        // The counter is static because every test gets a new fixture object; names run kit1, kit2
        // and so on, without repeating across tests in one process.
        const std::string name = "kit" + std::to_string(++number);
        content.Write("templates/" + name + ".json", text);
        return Template::Make(world, name, canvas->Object())->FindBelow<T>();
    }
    test::TempContent content;
    static inline int number = 0;
};

TEST_F(ControlsTest, StateElementAppliesStateToTarget) {
    auto* element = Load<StateImage>(R"({ "name": "a", "RectTransform": {}, "Image": { "color": "#ffffff" },
        "StateImage": { "target": ".", "states": [
            { "name": "plain" }, { "name": "red", "color": "#ff0000", "hits": false },
            { "name": "off", "enable": false } ] } })");
    Image& image = *element->Target();
    element->SetState("red");
    EXPECT_EQ(image.GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_FALSE(image.IsHitTestable());
    element->SetState("blue");
    EXPECT_EQ(element->State(), 1) << "an unknown name changes nothing";
    // Green is set behind the element's back, so applying "red" a second time would show up in the
    // next check.
    image.SetColor({0, 1, 0, 1});
    element->SetState(1);
    EXPECT_EQ(image.GetColor(), (Color{0, 1, 0, 1})) << "the current state is not applied again";
    // With three states, 5 clamps to index 2, "off", and the -1 below clamps to index 0, "plain",
    // which enables the image again.
    element->SetState(5);
    EXPECT_FALSE(image.IsEnabled());
    element->SetState(-1);
    EXPECT_EQ(element->State(), 0);
    EXPECT_TRUE(image.IsEnabled());
    // The image is enabled at this point, so the capture replaces the enable value of false that
    // "off" had in the template.
    element->TakeTargetToState("off");
    EXPECT_TRUE(element->GetState("off")->Enable);
}

TEST_F(ControlsTest, StateGroupSwitchesByIndexOrName) {
    auto* group = Load<StateGroup>(R"({ "name": "g", "RectTransform": {},
        "StateGroup": { "elements": ["A", "B"] }, "ButtonControl": { "clicked": "g:SetState:last" },
        "children": [
            { "name": "A", "RectTransform": {}, "StateSceneObject": { "target": "C", "states": [
                { "name": "first" }, { "name": "second", "active": false } ] } },
            { "name": "B", "RectTransform": {}, "Image": {}, "Label": {},
              "StateBehaviour": { "target": ".", "component": "Label", "states": [
                { "name": "1" }, { "name": "2" }, { "name": "3" }, { "name": "last", "enable": false } ] } },
            { "name": "C", "RectTransform": {} } ] })");
    const SceneObject* b = group->Object()->FindChild("B");
    // B has four states and so a highest index of 3; A's two states would give only 1.
    EXPECT_EQ(group->MaxState(), 3);
    // A clamps 2 to its last state, "second", which deactivates C. B moves to "3", which leaves
    // its label enabled.
    group->SetState(2);
    EXPECT_EQ(group->Elements()[0]->State(), 1) << "it has no more than two";
    EXPECT_FALSE(group->Object()->FindChild("C")->IsActive());
    EXPECT_TRUE(b->Find<Label>()->IsEnabled());
    // Raising the event directly runs the template's "g:SetState:last" without a pointer. Only B
    // knows "last": its label is disabled, its image is untouched because the component is
    // "Label", and the group's own index stays at 2.
    group->Object()->Find<ButtonControl>()->Click().Raise();
    EXPECT_FALSE(b->Find<Label>()->IsEnabled());
    EXPECT_TRUE(b->Find<Image>()->IsEnabled());
    EXPECT_EQ(group->Elements()[0]->State(), 1) << "it has no such state";
    EXPECT_EQ(group->State(), 2);
}

TEST_F(ControlsTest, GraphicStateControlAppliesState) {
    auto* control =
        Load<GraphicStateControl>(R"({ "name": "c", "RectTransform": {}, "Image": { "color": "#00ff00" },
        "Label": {}, "GraphicStateControl": { "background": ".", "label": ".", "state": 1, "states": [
            { "name": "cheap", "extra": "X", "textColor": "#0000ff" },
            { "name": "dear", "spriteColor": "#ff0000", "extra": "Y",
              "useRectTransform": true, "localPosition": [0, 0, 5], "position": [7, 8], "size": [30, 40] } ] },
        "children": [ { "name": "X", "RectTransform": {} }, { "name": "Y", "RectTransform": {}, "active": false } ] })");
    const SceneObject& object = *control->Object();
    // Nothing has called SetState here: index 1 was applied when the control was created.
    EXPECT_EQ(control->GetCurrentStateName(), "dear") << "the template chooses the initial state";
    EXPECT_EQ(control->Background()->GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(object.Find<RectTransform>()->Size(), Vector2(30, 40));
    // The z of 5 comes from localPosition, while x and y come from position, which is applied
    // after it and replaces the two zeros.
    EXPECT_EQ(object.LocalPosition(), Vector3(7, 8, 5));
    EXPECT_TRUE(object.FindChild("Y")->IsActive());
    // Clamps to index 0, "cheap". It gives a text colour but no sprite colour, so the label turns
    // blue while the background stays red, and the extra object changes from Y to X.
    control->SetState(-3);
    EXPECT_EQ(control->Background()->GetColor(), (Color{1, 0, 0, 1})) << "a state without a colour keeps it";
    EXPECT_EQ(control->GetLabel()->GetColor(), (Color{0, 0, 1, 1}));
    EXPECT_FALSE(object.FindChild("Y")->IsActive());
    EXPECT_TRUE(object.FindChild("X")->IsActive());
}

TEST_F(ControlsTest, DisabledButtonControlRaisesOnlySelectionEvents) {
    auto* button =
        Load<ButtonControl>(R"({ "name": "b", "RectTransform": {}, "Image": {}, "ButtonControl": {} })");
    std::string events;
    button->Click().Add(button, [&] { events += "click "; });
    button->Down.Add(button, [&] { events += "down "; });
    button->Up.Add(button, [&] { events += "up "; });
    button->Select.Add(button, [&] { events += "select "; });
    button->Deselect.Add(button, [&] { events += "deselect "; });
    Tap({500, 500});
    // Taking the log with exchange empties it, so the last check sees only what happens after the
    // button is made non-interactable.
    EXPECT_EQ(std::exchange(events, ""), "select down up click ");
    button->SetInteractable(false);
    Tap({500, 500});
    // The first tap selected the button, and losing that selection is reported although it is no
    // longer interactable.
    world.Single<Pointers>().Select(nullptr);
    EXPECT_EQ(events, "deselect ");
}

TEST_F(ControlsTest, EmptyGraphicBlocksTapsOnlyWhileHitTestable) {
    auto* below =
        Load<ButtonControl>(R"({ "name": "b", "RectTransform": {}, "Image": {}, "ButtonControl": {} })");
    int clicks = 0;
    below->Click().Add(below, [&] { ++clicks; });
    // Loaded after the button and so lying above it: the first tap ends here, and only the second
    // one, after hit-testing is turned off, reaches the button. That makes one click in total.
    auto* area = Load<EmptyGraphic>(R"({ "name": "e", "RectTransform": {}, "EmptyGraphic": {} })");
    Tap({500, 500});
    area->SetHitTestable(false);
    EXPECT_FALSE(area->IsEnabled());
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, SwipeRaisesEvent) {
    auto* page =
        Load<SwipeControl>(R"({ "name": "p", "RectTransform": {}, "Image": {}, "SwipeControl": {} })");
    std::vector<Vector2> swipes;
    int ends = 0;
    page->Swiped.Add(page, [&](Vector2 movement) { swipes.push_back(movement); });
    page->SwipeEnded.Add(page, [&] { ++ends; });
    Press({500, 500});
    Move({440, 500});
    Move({400, 500});
    Release({400, 500});
    // The first move, from 500 to 440, is already a swipe and reports -60. The further 40 units to
    // the left raise no second event, and the end is reported once.
    EXPECT_THAT(swipes, testing::ElementsAre(Vector2(-60, 0)));
    EXPECT_EQ(ends, 1);
}

TEST_F(ControlsTest, InputButtonReportsItsLabel) {
    auto* key = Load<InputButtonController>(
        R"({ "name": "k", "RectTransform": {}, "Label": { "text": "7" }, "Button": {},
        "InputButtonContainer": { "text": ".", "button": "." }, "InputButtonController": { "container": "." } })");
    std::string typed;
    key->OnButtonClick.Add(key, [&](const std::string& text) { typed += text; });
    Button& button = *key->Object()->Find<Button>();
    // Init subscribes to the button and Dispose unsubscribes, so the first raise types "7" and the
    // second adds nothing; otherwise the result would be "77".
    key->Init();
    button.Clicked.Raise();
    key->Dispose();
    button.Clicked.Raise();
    EXPECT_EQ(typed, "7");
}

TEST_F(ControlsTest, ScrollbarFadesWhenListStops) {
    auto* bar = Load<ScrollbarFadeout>(R"({ "name": "l", "RectTransform": {}, "Group": {},
        "ScrollList": { "content": "content" }, "ScrollbarFadeout": { "list": ".", "group": "." },
        "children": [ { "name": "content", "RectTransform": { "size": [100, 900] } } ] })");
    const auto* group = bar->Object()->Find<Group>();
    // At the default speed of 1 alpha per second, a quarter of a second lowers the alpha from 1 to
    // 0.75.
    world.Frame(0.25);
    EXPECT_FLOAT_EQ(group->Alpha(), 0.75f);
    // Any velocity other than zero brings the alpha back to 1 in a single frame, with no fade in.
    bar->Object()->Find<ScrollList>()->SetVelocity({0, 500});
    world.Frame(0.25);
    EXPECT_FLOAT_EQ(group->Alpha(), 1);
}

}  // namespace
}  // namespace game
