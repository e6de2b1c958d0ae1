/*
 * Shows two dialogs of the map's overlay set in a played game and checks that they enter the
 * shared list of current overlay dialogs in the order of the Show calls, and leave it when the set
 * is disposed.
 */
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "platform/scene/Template.h"
#include "platform/ui/elements/Label.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedGame.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// In the game layer, because the overlay sets hold dialogs of every layer.
TEST(OverlayDialogsTest, MapOverlaySetHoldsItsOwnDialogsAndThoseOfALocation) {
    test::DrawingWindow();
    PlayedGame game;
    // Bound by reference, so the checks below see the live list change after Show and after
    // Dispose.
    const auto& shown = game.Manager().ModelView.DialogsModel.CurrentOverlayDialogs;
    auto* set = Template::Make(game.GetWorld(), "dialogs/GlobalOverlayDialogs")
                    ->Find<GlobalOverlayDialogsController>();
    set->Init(game.Manager(), &game.Battle());
    set->HumanAttackDialog->Show();
    set->TraderNotifyDialog->Show();
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0]->Object()->Name(), "HumanAttack");
    EXPECT_EQ(shown[1]->Object()->FindChild("Root/Panel/Title")->Find<Label>()->Text(), "The Pedlar");
    EXPECT_FALSE(shown[0]->Object()->FindChild("Root/Background")->Find<Button>()->IsInteractable());
    set->Dispose();
    EXPECT_THAT(shown, testing::IsEmpty());
}

}  // namespace
}  // namespace game
