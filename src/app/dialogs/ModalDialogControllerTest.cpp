#include "app/dialogs/DialogTest.h"
#include "app/dialogs/ModalDialogController.h"

#include <utility>

namespace game {
namespace {

using testing::ElementsAre;

/// Tells what happens to it.
struct Diary : ModalDialogController {
    void OnNativeReturn() override { Write("back"); }
    void OnShow() override { Write("show"); }
    void OnShown() override { Write("shown"); }
    void OnHide() override { Write("hide"); }
    void OnHidden() override { Write("hidden"); }
    void Localize() override { Write("localize"); }
    void Write(const std::string& line) { text += line + " "; }
    std::string Text() { return std::exchange(text, ""); }
    bool IsSeen() const { return Root->IsActive(); }
    std::string text;
};

struct ModalDialogTest : test::DialogTest {
    ModalDialogTest() { ComponentTypes::All().Add<Diary>("Diary"); }
    Diary* Make(const std::string& name) {
        const std::string file = "templates/" + name + ".json";
        content.Write(file,
                      R"({ "name": ")" + name + R"(", "Diary": { "root": "Root", "confirmButton": "Ok" },
            "children": [ { "name": "Root", "active": false, "children": [ { "name": "Ok", "RectTransform": {}, "Button": {} } ] } ] })");
        auto* dialog = Template::Make(world, name)->Find<Diary>();
        dialog->Init(*root);
        return dialog;
    }
    test::TempContent content;
};

TEST_F(ModalDialogTest, OpeningAndClosingTakeHalfASecondEach) {
    Diary* dialog = Make("A");
    dialog->Show();
    EXPECT_EQ(dialog->Text(), "show localize ");
    EXPECT_TRUE(dialog->IsShow() && dialog->IsSeen());
    Frame();
    Click(dialog, "Ok");
    dialog->Show();
    EXPECT_EQ(dialog->Text(), "") << "it does not listen while it opens";
    Frame();
    EXPECT_EQ(dialog->Text(), "shown ");
    Click(dialog, "Ok");
    EXPECT_EQ(dialog->Text(), "hide ");
    EXPECT_FALSE(dialog->IsShow());
    Frame();
    dialog->Show();
    EXPECT_FALSE(dialog->IsShow()) << "nor while it closes";
    EXPECT_TRUE(dialog->IsSeen());
    Frame();
    EXPECT_EQ(dialog->Text(), "hidden ");
    EXPECT_FALSE(dialog->IsSeen());
}

TEST_F(ModalDialogTest, OneThatWasClosedWhileItOpenedCanBeSeenWhenItIsOpenAgain) {
    Diary* dialog = Make("A");
    dialog->Show();
    Frame();
    dialog->Hide();
    Frame();  // the end of the opening lets it be shown again, a quarter of a second before that of the
              // closing
    dialog->Show();
    EXPECT_TRUE(dialog->IsShow());
    Frames(4);
    EXPECT_EQ(dialog->Text(), "show localize hide shown show localize hidden shown ");
    EXPECT_TRUE(dialog->IsSeen());
}

TEST_F(ModalDialogTest, TheLastOpenedIsTheLastInTheListAndOnTop) {
    Diary* first = Make("A");
    Diary* second = Make("B");
    first->Object()->SetParent(world.Make("canvas"));
    second->Object()->SetParent(first->Object()->Parent());
    second->Show();
    first->Show();
    EXPECT_THAT(Shown(), ElementsAre("B", "A"));
    EXPECT_EQ(first->Object()->ChildIndex(), 1);
    second->Hide();
    EXPECT_THAT(Shown(), ElementsAre("A"));
}

TEST_F(ModalDialogTest, ADisposedDialogStaysAsItIs) {
    Diary* dialog = Make("A");
    dialog->Show();
    dialog->Dispose();
    Frames(4);
    Click(dialog, "Ok");
    EXPECT_EQ(dialog->Text(), "show localize ");
    EXPECT_TRUE(dialog->IsSeen());
    EXPECT_THAT(Shown(), testing::IsEmpty());
}

}  // namespace
}  // namespace game
