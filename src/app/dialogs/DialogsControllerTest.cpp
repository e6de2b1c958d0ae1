/*
 * Checks how full-screen dialogs replace one another, using small screens that append their show
 * and hide calls to the shared string calls. The fixture builds a controller from a template,
 * initialises it and hands it to DialogsModel. Most tests then open dialogs through the model's
 * Selection, while the last one drives a second controller directly and counts frames.
 */
#include "app/dialogs/AnimatedDialogController.h"
#include "app/dialogs/DialogTest.h"
#include "app/dialogs/DialogsController.h"
#include "tests/support/ExpectedLog.h"

namespace game {
namespace {

std::string calls;

template <char Id>
struct Screen : DialogController {
    // The braces make a one-character string of the template argument, so Screen<'a'> gets the id
    // "a".
    void OnInit() override { SetDialogId({Id}); }
    void OnShow() override { calls += "show " + DialogId() + " after \"" + PrevDialogName() + "\", "; }
    void OnHide() override { calls += "hide " + DialogId() + ", "; }
    void OnNativeReturn() override { Dialogs().HideDialog(); }
    using DialogController::GetParam;
};

struct ScreenA : Screen<'a'> {};
struct ScreenB : Screen<'b'> {};

struct DialogsControllerTest : test::DialogTest {
    DialogsControllerTest() {
        // The component types must be registered before Template::Make, because the template
        // refers to them by name.
        ComponentTypes::All().Add<ScreenA, ScreenB>();
        content.Write("templates/Screens.json", R"({ "name": "Screens",
            "DialogsController": { "dialogs": ["A", "B"] },
            "children": [ { "name": "A", "ScreenA": {} }, { "name": "B", "ScreenB": {} } ] })");
        dialogs = Template::Make(world, "Screens")->Find<DialogsController>();
        dialogs->Init(*root, nullptr);
        root->ModelView.DialogsModel.SetDialogs(dialogs);
        calls.clear();
    }
    void Request(const std::string& id, DialogParams::Arguments arguments = {}) {
        root->ModelView.DialogsModel.Selection.SetItem(DialogParams{id, std::move(arguments)});
    }
    test::TempContent content;
    DialogsController* dialogs;
};

TEST_F(DialogsControllerTest, RequestReplacesCurrentDialog) {
    Request("a");
    Request("b");
    // Asking for the dialog that is already open hides it and shows it again, with itself as the
    // previous one.
    Request("b");
    EXPECT_EQ(calls, "show a after \"\", hide a, show b after \"a\", hide b, show b after \"b\", ");
    dialogs->CurrentDialog()->NativeReturn();
    EXPECT_EQ(dialogs->CurrentDialog(), nullptr);
}

TEST_F(DialogsControllerTest, HideCallbackRunsOnceAndMayOpenADialog) {
    // "b" opens a different dialog from inside the callback, and "a" reopens the one that is being
    // hidden. In both cases HideDialog must not clear the new current dialog.
    for (const std::string next : {"b", "a"}) {
        dialogs->AddOnHideCurrent([&](DialogController& ended) {
            calls += "end of " + ended.DialogId() + ", ";
            Request(next);
        });
        // With no current dialog HideDialog returns early and leaves the callback queued for the
        // real hide below.
        dialogs->HideDialog();  // none is open yet
        Request("a");
        calls.clear();
        dialogs->HideDialog();
        // Only the start is compared, because the show entry of the next dialog follows it.
        EXPECT_THAT(calls, testing::StartsWith("hide a, end of a, "));
        ASSERT_TRUE(dialogs->CurrentDialog());
        EXPECT_EQ(dialogs->CurrentDialog()->DialogId(), next);
        // The callback was used up by the hide above, so this one opens nothing and the next round
        // starts with no dialog.
        dialogs->HideDialog();
    }
}

TEST_F(DialogsControllerTest, UnknownDialogLeavesNoneOpen) {
    Request("a");
    // The exception from ShowDialog does not reach the test through Request, so its text is
    // expected as a logged error.
    test::ExpectError("there is no dialog \"c\"");
    Request("c");
    EXPECT_EQ(dialogs->CurrentDialog(), nullptr);
}

TEST_F(DialogsControllerTest, ArgumentsAreReadByTypeAndHaveDefaults) {
    // "word" holds a const char* and "name" a std::string, yet both can be read as std::string.
    // "nothing" is present but empty, which reads as a null pointer and not as the default; only
    // an absent key such as "absent" yields the default.
    Request("a", {{"name", std::string("axe")}, {"word", "bow"}, {"count", 3}, {"nothing", std::any()}});
    const auto& dialog = dynamic_cast<const Screen<'a'>&>(*dialogs->CurrentDialog());
    EXPECT_EQ(dialog.GetParam<std::string>("name", ""), "axe");
    EXPECT_EQ(dialog.GetParam<std::string>("word", ""), "bow");
    EXPECT_EQ(dialog.GetParam("count", 0), 3);
    EXPECT_EQ(dialog.GetParam("absent", 7), 7);
    EXPECT_EQ(dialog.GetParam<const char*>("nothing", "default"), nullptr);
    // A value of the wrong type throws and does not fall back to the default 0.
    EXPECT_THROW(dialog.GetParam("name", 0), std::invalid_argument);
}

struct Fading : AnimatedDialogController {
    void OnInit() override {
        AnimatedDialogController::OnInit();
        SetDialogId("fading");
    }
    void OnNativeReturn() override {}
};

TEST_F(DialogsControllerTest, AnimatedDialogWaitsForPreviousOne) {
    ComponentTypes::All().Add<Fading>();
    content.Write("templates/Fading.json",
                  R"({ "name": "Screens", "DialogsController": { "dialogs": ["A", "F"] },
        "children": [ { "name": "A", "ScreenA": {} }, { "name": "F", "Fading": { "root": "Root", "animation": ".", "group": "Root" },
            "ClipPlayer": { "clips": [ { "name": "Dialog_Appear", "tracks": [] }, { "name": "Dialog_Hide", "tracks": [] } ] },
            "children": [ { "name": "Root", "active": false, "Group": {} } ] } ] })");
    auto* screens = Template::Make(world, "Fading")->Find<DialogsController>();
    screens->Init(*root, nullptr);
    const SceneObject* seen = screens->Object()->FindChild("F/Root");
    screens->ShowDialog("a", {});
    screens->ShowDialog("fading", {});
    // For two frames the dialog waits for the previous one and Root stays inactive. In the next
    // two it is visible but takes no input, and after four it is interactable.
    EXPECT_FALSE(seen->IsActive());
    Frames(2);
    EXPECT_TRUE(seen->IsActive());
    EXPECT_FALSE(seen->Find<Group>()->IsInteractable());
    Frames(2);
    EXPECT_TRUE(seen->Find<Group>()->IsInteractable());
    screens->HideDialog();
    // Hiding takes away input at once, while the object stays active until two more frames have
    // passed.
    EXPECT_FALSE(seen->Find<Group>()->IsInteractable());
    Frames(2);
    EXPECT_FALSE(seen->IsActive());
}

}  // namespace
}  // namespace game
