/*
 * Checks what a view reports about a player's equipment. Its events are written into one log
 * string, so a comparison covers their values as well as their order.
 */
#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/avatars/AvatarDescription.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/InventoryStack.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ModelTest.h"

namespace game {
namespace {

struct CharacterModelViewTest : ModelTest {
    CharacterModelViewTest() : ModelTest(TestDesign::Characters) {
        view->EqipmentDurability.Selected.Add(&player, [&](auto&, auto&, const DurabilityParams& it) {
            log += it.Type + " " + std::to_string(it.OldAmount) + ">" + std::to_string(it.NewAmount) + ", ";
        });
        view->OnEqipmentChanged.Add(&player,
                                    [&](TagInventoryCell& cell) { log += "changed " + cell.Tag() + ", "; });
    }
    // The head cell must hold a stack, since an empty one would be dereferenced here.
    DurabilityInventoryStack& Hat() {
        return dynamic_cast<DurabilityInventoryStack&>(*view->GetEquipCell("head").Stack());
    }

    // Declared before the view, which refers to it and so has to be destroyed first.
    Owned<CharacterModel> character = Create("player");
    std::unique_ptr<CharacterModelView> view = std::make_unique<CharacterModelView>(*character);
    std::string log;
};

TEST_F(CharacterModelViewTest, RaisesDurabilityEventsWhileEquipped) {
    Hat().ChangeDurability(-1);
    DurabilityInventoryStack& old = Hat();
    character->Equip().RemoveStack(old);
    // No longer worn, so this loss must not show in the log. The new hat then starts at 10 again.
    old.ChangeDurability(-1);
    character->Equip().Add(*Stack("hat"));
    Hat().ChangeDurability(-2);
    EXPECT_EQ(log, "head 10>9, changed head, changed head, head 10>8, ");
    view.reset();
    // The cells still change, but the view that listened to them is gone.
    character->Equip().ClearCells();
    EXPECT_EQ(log, "head 10>9, changed head, changed head, head 10>8, ");
}

TEST_F(CharacterModelViewTest, ShowsTheItemOrTheBareSkin) {
    // 7 is the hat's variant. Without the hat the cell's own 4 applies, and a cell that defines
    // none gives -1.
    EXPECT_EQ(view->GetBodypartId("head"), 7);
    character->Equip().ClearCells();
    EXPECT_EQ(view->GetBodypartId("head"), 4);
    EXPECT_EQ(view->GetBodypartId("quick"), -1);
    EXPECT_THROW(view->GetBodypartId("tail"), std::out_of_range);
}

}  // namespace
}  // namespace game
