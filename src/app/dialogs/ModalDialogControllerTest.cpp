/*
 * Tests the timing and stacking of modal dialogs with a spy that writes each callback as a word
 * into a string. Make writes a template, builds the dialog from it and initialises it with the
 * fixture's root. A frame here lasts 0.25 s, so opening or closing takes two frames.
 */
#include "app/dialogs/DialogTest.h"
#include "app/dialogs/ModalDialogController.h"

#include <utility>

namespace game {
namespace {

using testing::ElementsAre;

/// Records its callbacks.
struct SpyDialog : ModalDialogController {
    void OnNativeReturn() override { Write("back"); }
    void OnShow() override { Write("show"); }
    void OnShown() override { Write("shown"); }
    void OnHide() override { Write("hide"); }
    void OnHidden() override { Write("hidden"); }
    void Localize() override { Write("localize"); }
    void Write(const std::string& line) { text += line + " "; }
    // Reading also empties the text, so each check sees only the callbacks since the one before.
    std::string Text() { return std::exchange(text, ""); }
    bool IsVisible() const { return Root->IsActive(); }
    std::string text;
};

struct ModalDialogTest : test::DialogTest {
    ModalDialogTest() { ComponentTypes::All().Add<SpyDialog>(); }
    SpyDialog* Make(const std::string& name) {
        const std::string file = "templates/" + name + ".json";
        // The template has no background button or animation, which are optional, and Root starts
        // inactive so that Show has something to reveal.
        content.Write(file,
                      R"({ "name": ")" + name + R"(", "SpyDialog": { "root": "Root", "confirmButton": "Ok" },
            "children": [ { "name": "Root", "active": false, "children": [ { "name": "Ok", "RectTransform": {}, "Button": {} } ] } ] })");
        auto* dialog = Template::Make(world, name)->Find<SpyDialog>();
        dialog->Init(*root);
        return dialog;
    }
    test::TempContent content;
};

TEST_F(ModalDialogTest, OpeningAndClosingTakeHalfASecondEach) {
    SpyDialog* dialog = Make("A");
    dialog->Show();
    EXPECT_EQ(dialog->Text(), "show localize ");
    EXPECT_TRUE(dialog->IsShow() && dialog->IsVisible());
    Frame();
    Click(dialog, "Ok");
    dialog->Show();
    EXPECT_EQ(dialog->Text(), "") << "input is ignored while opening";
    Frame();
    EXPECT_EQ(dialog->Text(), "shown ");
    Click(dialog, "Ok");
    EXPECT_EQ(dialog->Text(), "hide ");
    EXPECT_FALSE(dialog->IsShow());
    Frame();
    // Show returns early while the closing runs, so the dialog stays marked as closed though Root
    // is still visible.
    dialog->Show();
    EXPECT_FALSE(dialog->IsShow()) << "nor while it closes";
    EXPECT_TRUE(dialog->IsVisible());
    Frame();
    EXPECT_EQ(dialog->Text(), "hidden ");
    EXPECT_FALSE(dialog->IsVisible());
}

TEST_F(ModalDialogTest, DialogClosedWhileOpeningCanBeReopened) {
    SpyDialog* dialog = Make("A");
    dialog->Show();
    Frame();
    dialog->Hide();
    Frame();  // the opening ends and allows Show again,
              // 0.25 s before the closing ends
    dialog->Show();
    EXPECT_TRUE(dialog->IsShow());
    // Counted from the first Show, the old closing ends at 0.75 s with "hidden" but leaves Root
    // active, because the dialog is open again. The second opening ends at 1 s with "shown".
    Frames(4);
    EXPECT_EQ(dialog->Text(), "show localize hide shown show localize hidden shown ");
    EXPECT_TRUE(dialog->IsVisible());
}

TEST_F(ModalDialogTest, LastOpenedDialogIsInFront) {
    SpyDialog* first = Make("A");
    SpyDialog* second = Make("B");
    // Both need the same parent, since Show orders a dialog among its siblings.
    first->Object()->SetParent(world.Make("canvas"));
    second->Object()->SetParent(first->Object()->Parent());
    second->Show();
    first->Show();
    EXPECT_THAT(Shown(), ElementsAre("B", "A"));
    // A started at index 0 and moved behind B in the child order, to the last place.
    EXPECT_EQ(first->Object()->ChildIndex(), 1);
    // No frame has to pass, because Hide takes the dialog off the list at once.
    second->Hide();
    EXPECT_THAT(Shown(), ElementsAre("A"));
}

TEST_F(ModalDialogTest, DisposeDropsPendingAnimationSteps) {
    SpyDialog* dialog = Make("A");
    dialog->Show();
    dialog->Dispose();
    // Four frames are twice the animation time, yet "shown" must not appear.
    Frames(4);
    Click(dialog, "Ok");
    EXPECT_EQ(dialog->Text(), "show localize ");
    // Dispose leaves Root as it was and only removes the dialog from the open list.
    EXPECT_TRUE(dialog->IsVisible());
    EXPECT_THAT(Shown(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
