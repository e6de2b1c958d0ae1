/*
 * Loads small controls from JSON, drives them with simulated touches, typing and frames, and
 * checks their values, texts and rectangles. The fixtures build on each other: the base one
 * registers the component types and loads templates, and the scrolling and text ones each add a
 * ready control as a member. An element without a position sits around (500, 500), so that is
 * where most touches land, and the expected numbers follow from the sizes in the templates.
 */
#include "platform/scene/Template.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/elements/Slider.h"
#include "tests/support/TempFolder.h"
#include "tests/support/UiTest.h"

namespace platform {
namespace {

/// Controls loaded from templates and driven by touches.
struct ControlsTest : test::UiTest {
    ControlsTest() {
        RegisterUiComponents(ComponentTypes::All());
        content.Write("fonts/fonts.json", R"({ "text": "truetype/open-sans/OpenSans-Regular.ttf" })");
    }
    template <class T>
    T* Load(std::string_view text) {
        // The counter is static, so the tests of one process keep getting new names (control1,
        // control2 and so on) and no template replaces an earlier one.
        const std::string name = "control" + std::to_string(++number);
        content.Write("templates/" + name + ".json", text);
        return Template::Make(world, name, canvas->Object())->FindBelow<T>();
    }
    test::TempContent content;
    static inline int number = 0;
};

TEST_F(ControlsTest, ButtonClicksUnlessItOrItsGroupIsDisabled) {
    auto* button =
        Load<Button>(R"({ "name": "b", "RectTransform": {}, "Image": {}, "Button": {}, "Group": {} })");
    int clicks = 0;
    button->Clicked.Add(button, [&] { ++clicks; });
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    Tap({500, 500});
    // The button itself is enabled again, so only the group can be what stops the last tap.
    button->SetInteractable(true);
    button->Object()->Find<Group>()->SetInteractable(false);
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, CallsToADestroyedElementAreHarmless) {
    SceneObject* object = canvas->Object();
    const Handle<Label> label = object->Add<Label>();
    const Handle<Image> image = object->Add<Image>();
    const Handle<Button> button = object->Add<Button>();
    const Handle<Slider> slider = object->Add<Slider>();
    const Handle<InputField> field = object->Add<InputField>();
    const Handle<ScrollList> list = object->Add<ScrollList>();
    const Handle<Group> group = object->Add<Group>();
    const Handle<RectTransform> rect = object->Find<RectTransform>();
    const Handle<Canvas> whole = canvas;
    object->Destroy();
    for (int i = 0; i < 2; ++i) {  // still there, then freed
        label->SetText("gone");
        label->SetFontSize(20);
        image->SetColor({1, 0, 0, 1});
        image->SetNativeSize();
        image->SetFillAmount(0.5f);
        button->SetInteractable(false);
        slider->SetValue(0.5f);
        slider->SetRange(0, 7);
        field->SetText("gone");
        field->SetInteractable(false);
        list->SetNormalizedPosition({0, 0});
        group->SetAlpha(0.5f);
        rect->SetSize({10, 20});
        rect->SetAnchoredPosition({1, 2});
        rect->WorldCorners();
        whole->SetOrder(3);
        whole->SetReferenceSize({100, 100}, 0);
        // Running a frame between the passes is what takes the object from destroyed to freed;
        // without it both passes would test the same state.
        Frame();
    }
}

TEST_F(ControlsTest, SliderFollowsThePointerFromThePress) {
    auto* slider = Load<Slider>(R"({ "name": "slider", "RectTransform": { "size": [200, 50] }, "Image": {},
        "Slider": { "max": 10, "integer": true, "handle": "handle", "fill": "fill" },
        "children": [ { "name": "fill", "RectTransform": { "fill": [0, 0, 0, 0] } },
                      { "name": "handle", "RectTransform": { "size": [20, 20] } } ] })");
    // The slider is 200 wide and spans 400 to 600, so this press lies about three tenths along it
    // and the integer setting rounds the value to 3.
    Press({461, 500});
    EXPECT_EQ(slider->Value(), 3);
    // Far below the slider, but the press already holds it and only x counts: halfway gives 5, a
    // centred handle and a fill of 100 out of 200.
    Move({500, 100});
    EXPECT_EQ(slider->Value(), 5);
    EXPECT_EQ(slider->Object()->FindChild("handle")->Position(), Vector3(500, 500, 0));
    EXPECT_EQ(slider->Object()->FindChild("fill")->Find<RectTransform>()->Size(), Vector2(100, 50));
    // Beyond the right end at 600, so the value stops at the maximum.
    Move({900, 500});
    Release({900, 500});
    EXPECT_EQ(slider->Value(), 10);
}

TEST_F(ControlsTest, DraggedControlMayLeaveItsCanvas) {
    auto* slider = Load<Slider>(R"({ "name": "s", "RectTransform": {}, "Image": {}, "Slider": {} })");
    auto* list = Load<ScrollList>(R"({ "name": "l", "RectTransform": { "position": [200, 0] }, "Image": {},
        "ScrollList": { "content": "c" }, "children": [{ "name": "c", "RectTransform": {} }] })");
    // Two fingers hold the two controls at once, and neither is lifted before the controls lose
    // their canvas.
    Press({500, 500}, 0);
    Press({700, 500}, 1);
    Move({700, 520}, 1);
    const float before = slider->Value();
    // Without a parent there is no canvas above the control to convert screen points with, yet the
    // fingers are still down when the next moves arrive. The slider has to keep its last value.
    slider->Object()->SetParent(nullptr);
    list->Object()->SetParent(nullptr);
    input.Move(1, {700, 540});
    Move({540, 500}, 0);
    EXPECT_EQ(slider->Value(), before);
}

struct ScrollTest : ControlsTest {
    // Runs after the base constructor, which has registered the types that the template needs. The
    // content takes its height of 600 from its child, and the view is 200 high, which leaves 400
    // to scroll.
    ScrollList* list =
        Load<ScrollList>(R"({ "name": "list", "RectTransform": { "size": [100, 200] }, "Graphic": {},
        "Mask": {}, "ScrollList": { "content": "content" },
        "children": [ { "name": "content", "VerticalLayout": {}, "FitContent": { "width": false },
                        "RectTransform": { "size": [100, 0] },
                        "children": [ { "name": "tall", "RectTransform": { "size": [100, 600] } } ] } ] })");
};

TEST_F(ScrollTest, NormalizedPositionAppliesToFreshContent) {
    // No frame has run yet, so the call itself has to work with an up-to-date content height.
    // Position 1 is the full 400 and 0.25 is 100, both as negative starts.
    list->SetNormalizedPosition({0, 1});
    EXPECT_EQ(list->Content()->SpanStart(1), -400);
    list->SetNormalizedPosition({0, 0.25f});
    EXPECT_EQ(list->Content()->SpanStart(1), -100);
    EXPECT_EQ(list->NormalizedPosition(), Vector2(0, 0.25f));
}

TEST_F(ScrollTest, ScrollListDragsCoastsAndSpringsBack) {
    list->SetNormalizedPosition({0, 1});
    // The finger travels 100 in two moves, and the content follows one to one from -400 to -300.
    Press({500, 450});
    Move({500, 500});
    Move({500, 550});
    EXPECT_EQ(list->Content()->SpanStart(1), -300);
    Release({500, 550});
    EXPECT_GT(list->Velocity().y, 100);
    // The finger is up, so any further movement comes from the remaining velocity.
    Frame();
    EXPECT_GT(list->Content()->SpanStart(1), -300);
    // Long enough for the coasting to end; the velocity must become exactly zero, not just small.
    for (int i = 0; i < 300; ++i) Frame();
    EXPECT_EQ(list->Velocity(), Vector2(0));

    list->SetNormalizedPosition({0, 0});
    Press({500, 450});
    // The content already starts at 0, so dragging it 140 further pulls it past its end. After the
    // release it must settle at exactly 0.
    Move({500, 590});
    EXPECT_GT(list->Content()->SpanStart(1), 0);  // overscrolled
    Release({500, 590});
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(list->Content()->SpanStart(1), 0);
}

struct InputFieldTest : ControlsTest {
    InputField* field =
        Load<InputField>(R"({ "name": "field", "RectTransform": { "size": [300, 60] }, "Graphic": {},
        "InputField": { "label": "text", "placeholder": "hint", "caret": "caret", "maxLength": 5 },
        "children": [ { "name": "hint", "RectTransform": {} },
                      { "name": "text", "RectTransform": { "fill": [0, 0, 0, 0] }, "Label": { "markup": false },
                        "children": [ { "name": "caret", "RectTransform": { "anchor": [0, 0], "size": [2, 20] } } ] } ] })");
    void Type(std::string_view text) {
        input.Type(text);
        Frame();
    }
    void Strike(Key key) {
        input.PressKey(key);
        Frame();
    }
};

TEST_F(InputFieldTest, FocusedFieldInsertsAtTheCaret) {
    // Nothing has the focus yet, so this text must not show up in the result.
    Type("no");
    Tap({500, 500});
    Type("дом");
    // Puts the caret between "о" and "м". The "1" goes in there and Backspace takes it out again,
    // so the "2" lands in the same place and gives "до2м".
    Strike(Key::Left);
    Type("1");
    Strike(Key::Backspace);
    Type("2");
    Strike(Key::End);
    // The "3" is the fifth character and the "4" exceeds maxLength. The limit counts characters,
    // not bytes: this text takes eight bytes in UTF-8.
    Type("34");
    EXPECT_EQ(field->Text(), "до2м3");
    EXPECT_FALSE(field->Object()->FindChild("hint")->IsActive());
    // A tap outside the field takes the focus away, so the typing and the Backspace after it
    // change nothing.
    Tap({10, 10});
    Type("5");
    Strike(Key::Backspace);
    EXPECT_EQ(field->Text(), "до2м3");
}

TEST_F(InputFieldTest, ValidatorFiltersCharactersAndEnterSubmits) {
    // Covers the three outcomes: "a" is replaced, "x" is rejected with 0 and "b" passes unchanged.
    field->ValidateCharacter = [](std::string_view, size_t, char32_t typed) -> char32_t {
        return typed == 'a' ? 'A' : typed == 'x' ? 0 : typed;
    };
    std::string submitted;
    field->Submitted.Add(field, [&] { submitted = field->Text(); });
    Tap({500, 500});
    Type("axb");
    Strike(Key::Enter);
    EXPECT_EQ(submitted, "Ab");
}

TEST_F(ControlsTest, LocalizedLabelFollowsTermAndLanguage) {
    content.Write("texts/answers.json",
                  R"({ "languages": ["English", "Russian"], "yes": ["Yes", "Да"], "no": ["No", "Нет"] })");
    Localisation::Instance().SetLanguage("English");
    auto* label =
        Load<LocalizedLabel>(R"({ "name": "a", "Label": {}, "LocalizedLabel": { "term": "yes" } })");
    const auto* text = label->Object()->Find<Label>();
    EXPECT_EQ(text->Text(), "Yes");
    // The label has to follow the switch by itself, as neither a frame nor a call to it comes
    // before the check.
    Localisation::Instance().SetLanguage("Russian");
    EXPECT_EQ(text->Text(), "Да");
    label->SetTerm("no");
    EXPECT_EQ(text->Text(), "Нет");
}

TEST_F(ControlsTest, VisibleObjectsReportTextAndReachability) {
    Load<Button>(R"({ "name": "Buy", "RectTransform": { "size": [100, 100] }, "Image": {}, "Button": {},
        "children": [ { "name": "Price", "RectTransform": {}, "Label": { "text": "<color=#ff0000>3</color>/5" } } ] })");
    // A name that isn't visible makes value() throw, which fails the test.
    const auto find = [&](std::string_view name) { return FindVisible(world, name).value(); };
    EXPECT_EQ(find("Buy").rect, Rect(450, 450, 100, 100));
    // The button reports the text of its child, with the markup tags left out.
    EXPECT_EQ(find("Buy").Text(), "3/5");
    EXPECT_EQ(find("Price").Text(), "3/5");
    EXPECT_TRUE(find("Buy").FindTouchPoint());
    EXPECT_TRUE(find("Price").FindTouchPoint());
    // Covers the whole canvas but draws nothing, so it isn't reported. Once it has a graphic it
    // takes the touches, and no point of the button can be reached.
    RectTransform* veil = Make("veil", {0, 0, 1000, 1000});
    EXPECT_FALSE(FindVisible(world, "veil")) << "it is empty";
    veil->Object()->Add<Graphic>();
    EXPECT_FALSE(find("Buy").FindTouchPoint());
}

}  // namespace
}  // namespace platform
