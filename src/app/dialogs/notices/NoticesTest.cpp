/*
 * Drives the notice dialogs with button presses, the back button and passing frames, and checks
 * what their callbacks report. Listen gives a callback that appends one word to a string of the
 * fixture, so the string shows both the order and the number of the answers. A callback that ran
 * twice or outlived its showing would leave an extra word.
 */
#include "app/dialogs/DialogTest.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/notices/GoToShopDialog.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/Label.h"

namespace game {
namespace {

struct NoticesTest : test::DialogTest {
    std::function<void(bool)> Listen() {
        return [this](bool yes) { answers += yes ? "yes " : "no "; };
    }
    std::string answers;
};

TEST_F(NoticesTest, OkNoticeCallsEachCallbackOnce) {
    auto* notice = Open<OkNotifyDialog>("OkNotify");
    notice->AddOnConfirm(Listen());
    notice->AddOnConfirm(Listen());
    Click(notice, "Confirm");
    EXPECT_EQ(answers, "yes yes ");
    Frames(2);
    notice->Show();
    Frames(2);
    // The two callbacks of the first showing are spent, so the new one alone must give a single
    // "no".
    notice->AddOnConfirm(Listen());
    Click(notice, "Background");
    EXPECT_EQ(answers, "yes yes no ");
}

TEST_F(NoticesTest, CancelBackgroundAndBackAnswerNo) {
    auto* question = Load<YesNowNotifyDialog>("YesNowNotify");
    const std::function<void()> actions[] = {
        [&] { Click(question, "Confirm"); },
        [&] { Click(question, "Cancel"); },
        [&] { Click(question, "Background"); },
        [&] { question->NativeReturn(); },
    };
    for (const auto& action : actions) {
        // Added anew for each action, because a callback serves one answer; four rounds therefore
        // give exactly four words.
        question->AddOnConfirm(Listen());
        question->Show();
        Frames(2);
        action();
        Frames(2);
    }
    EXPECT_EQ(answers, "yes no no no ");
}

TEST_F(NoticesTest, RestoreProgressRequiresTypedCode) {
    auto* question = Load<RestoreProgressDialog>("RestoreProgress");
    question->Setup("Ila");
    question->AddOnConfirm(Listen());
    question->Show();
    Frames(2);
    EXPECT_THAT(Find<Label>(question, "Text")->Text(), testing::HasSubstr("Ila"));
    const std::string key = Find<Label>(question, "Key")->Text();
    EXPECT_EQ(key.size(), 4u);

    auto* field = Find<InputField>(question, "Input");
    // Two characters cannot match a code of four, so the press must leave the dialog open and
    // empty the field.
    field->SetText("12");
    Click(question, "Confirm");
    EXPECT_TRUE(question->IsShow());
    EXPECT_EQ(field->Text(), "");
    field->SetText(key);
    field->Submitted.Raise();
    EXPECT_EQ(answers, "yes ");
    Frames(2);
    question->Show();
    EXPECT_EQ(field->Text(), "") << "the next time the number has to be typed again";
}

TEST_F(NoticesTest, LoadProgressReportsResultOnce) {
    auto* question = Load<LoadProgressDialogController>("LoadProgress");
    for (const char* button : {"Confirm", "Cancel"}) {
        // If the listener of the first round stayed subscribed, the second round would add "no"
        // twice.
        question->OnHideDialog.Add(root, Listen());
        question->Show();
        Frames(2);
        Click(question, button);
        Frames(2);
    }
    EXPECT_EQ(answers, "yes no ");
    question->OnHideDialog.Add(root, Listen());
    question->Show();
    question->NativeReturn();
    EXPECT_EQ(answers, "yes no no ") << "back works while the dialog is opening";
}

TEST_F(NoticesTest, MessageNoticeKeepsItsTextWhileOpen) {
    auto* notice = Load<ShowMessageNotifyDialog>("ShowMessageNotify");
    notice->SetText("Player", "7f3a");
    notice->Show();
    EXPECT_EQ(Find<Label>(notice, "Title")->Text(), "Player");
    EXPECT_EQ(Find<Label>(notice, "Text")->Text(), "7f3a");
    // A single frame after each step leaves the first close unfinished when the notice is shown
    // again.
    Frame();
    notice->NativeReturn();
    Frame();
    notice->Show();
    Frames(4);
    EXPECT_EQ(Find<Label>(notice, "Text")->Text(), "7f3a")
        << "the end of the earlier close must not blank it";
}

TEST_F(NoticesTest, BusyOverlayClosesAfterAMinute) {
    auto* overlay = Open<ActionInProgressDialog>("ActionInProgress");
    overlay->Hide();
    Frames(100);
    overlay->Show();
    // At least 100 + 200 = 300 frames have now passed since the first opening, while a showing
    // ends within 250. A timer left running by the earlier Hide would have closed the overlay by
    // this point.
    Frames(200);
    EXPECT_TRUE(overlay->IsShow());
    Frames(50);
    EXPECT_FALSE(overlay->IsShow());
}

TEST_F(NoticesTest, GoToShopOpensItsTab) {
    auto* offer = Open<GoToShopDialog>("GoToShop");
    Click(offer, "Confirm");
    const auto& request = root->ModelView.DialogsModel.Selection.Item();
    // Ends the test here if there is no request, since the next lines dereference it.
    ASSERT_TRUE(request);
    EXPECT_EQ(request->IdDialog, "shop");
    EXPECT_EQ(std::any_cast<std::string>(request->Param.at("category")), "equipment");
}

}  // namespace
}  // namespace game
