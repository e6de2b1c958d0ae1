/*
 * Drives the start dialogs through the shared dialog fixture. A test opens or loads a dialog by
 * its template name, clicks its buttons or sends the back key, and then checks visibility, label
 * texts, event answers and what the test device recorded, such as a quit or an opened address.
 * Where a dialog is shown a second time, a few frames run between closing it and showing it again.
 */
#include "app/dialogs/DialogTest.h"
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/scenes/GameSceneManager.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

namespace game {
namespace {

using testing::ElementsAre;

struct StartDialogsTest : test::DialogTest {
    // Raises the event itself, so the dialog reacts at once and no request has to fail.
    void SetNetwork(bool isThere) { root->RequestManager->HasConnectionChange.Raise(isThere); }
};

TEST_F(StartDialogsTest, LicenseClosesOnlyOnConfirm) {
    auto* license = Open<LicenseDialogController>("License");
    int agreed = 0;
    license->OnConfirm.Add(root, [&] { ++agreed; });
    license->NativeReturn();
    EXPECT_TRUE(license->IsShow());
    // The language changes while the dialog is open, so this also checks that Localize sets the
    // text again.
    Localisation::Instance().SetLanguage("German");
    EXPECT_THAT(Find<Label>(license, "Text")->Text(), testing::StartsWith("Willkommen"));
    EXPECT_FALSE(Find<Button>(license, "GoTo")->Object()->IsActive()) << "there is no website to go to";
    Click(license, "Confirm");
    EXPECT_EQ(agreed, 1);
    EXPECT_FALSE(license->IsShow());
}

TEST_F(StartDialogsTest, RequirementsDialogReportsItsCheckBox) {
    // One below the 900 MB that the warning names, so the check fails by the smallest whole step.
    // It is set before opening because the text depends on it.
    device.system.memory = 899;
    auto* warning = Open<SystemRequirementsDialogController>("SystemRequirements");
    EXPECT_FALSE(warning->Validate());
    EXPECT_THAT(Find<Label>(warning, "Text")->Text(), testing::HasSubstr("900\u00a0MB"));
    std::string answers;
    // Collects the answers in order: the first confirm comes with the box unticked and adds "again
    // ", the second follows one tap on the box and adds "hide ".
    warning->OnConfirm.Add(root, [&](bool hides) { answers += hides ? "hide " : "again "; });
    Click(warning, "Confirm");
    Frames(2);
    warning->Show();
    Frames(2);
    Click(warning, "CheckBox");
    Click(warning, "Confirm");
    EXPECT_EQ(answers, "again hide ");
}

TEST_F(StartDialogsTest, PatchNoteTitleShowsVersion) {
    auto* note = Open<PatchNoteDialogContoller>("PatchNote");
    note->SetText("Wolves are afraid of fire");
    EXPECT_EQ(Find<Label>(note, "Title")->Text(), "New in version test");
    EXPECT_EQ(Find<Label>(note, "Text")->Text(), "Wolves are afraid of fire");
}

TEST_F(StartDialogsTest, FatalDialogsQuitOnConfirm) {
    Click(Open<UpdateGameDialogController>("UpdateGame"), "Confirm");
    // The exchange resets the flag, so the maintenance check below cannot pass on this quit.
    EXPECT_TRUE(std::exchange(device.system.hasQuit, false));
    EXPECT_THAT(device.system.opened,
                ElementsAre(testing::EndsWith("/store/apps/details?id=morvanic.holdfast.forge.q")));
    auto* maintenance = Open<NotifyAndQuitDialog>("Maintenance");
    maintenance->NativeReturn();
    EXPECT_TRUE(maintenance->IsShow());
    Click(maintenance, "Confirm");
    EXPECT_TRUE(device.system.hasQuit);
}

TEST_F(StartDialogsTest, CloseAppCancelsOnBackAndQuitsOnConfirm) {
    auto* question = Open<CloseAppDialogController>("CloseApp");
    question->NativeReturn();
    EXPECT_FALSE(question->IsShow());
    EXPECT_FALSE(device.system.hasQuit);
    Frames(2);
    question->Show();
    Frames(2);
    Click(question, "Confirm");
    EXPECT_TRUE(device.system.hasQuit);
}

TEST_F(StartDialogsTest, ConnectionLostIsShownUntilNetworkReturns) {
    auto* notice = Load<ConnectionLostDialogController>("ConnectionLost");
    SetNetwork(false);
    EXPECT_TRUE(notice->IsShow());
    Frames(2);
    Click(notice, "Background");
    // SetInitedPlayer() has not been called, so the background tap returns early.
    EXPECT_TRUE(notice->IsShow()) << "there is no scene to reconnect to yet";
    SetNetwork(true);
    EXPECT_FALSE(notice->IsShow());
    Frames(20);
    // With the connection back, OnFrame must not reopen the dialog.
    EXPECT_FALSE(notice->IsShow());
}

TEST_F(StartDialogsTest, ConnectionLostFollowsTheNetworkWhileItWaitsForThePlayer) {
    // Once the player is inited, a returning network makes the dialog ask the scene manager
    // whether it is switching, so one has to exist here.
    root->GameSceneManager = world.Make("Scenes")->Add<GameSceneManager>();
    auto* notice = Load<ConnectionLostDialogController>("ConnectionLost");
    notice->SetInitedPlayer();
    // Lost, restored, lost again: the dialog stays up throughout and only its texts follow the
    // network.
    for (const auto& [isThere, title, text] : {std::tuple(false, "Connection lost", "is not responding"),
                                               {true, "Connection restored", "is responding again"},
                                               {false, "Connection lost", "is not responding"}}) {
        SetNetwork(isThere);
        Frames(3);
        EXPECT_TRUE(notice->IsShow());
        EXPECT_EQ(Find<Label>(notice, "Title")->Text(), title);
        EXPECT_THAT(Find<Label>(notice, "Text")->Text(), testing::HasSubstr(text));
    }
}

}  // namespace
}  // namespace game
