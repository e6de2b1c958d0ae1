/*
 * Plays the full-screen item dialogs with taps and drags and checks what lands in the inventories
 * and what the views show. The fixture is itself the played game, so tests call its helpers
 * directly: typically Put fills cells, Show opens a dialog, and At or Text reads the result. Bag,
 * equipment, loot, vehicle and trader slots are model state that the dialogs share, so a test may
 * also change them behind an open dialog. The last tests cover whole sets, with random gestures
 * that must keep the item totals and templates that must hold enough views for the design data.
 */
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmCleanlinessDialog.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "builder/model/furniture/FurnitureBuildingDescription.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "design/views/ContentViews.h"
#include "dialogs/collection/CollectionItemController.h"
#include "dialogs/common/PaintCellContainer.h"
#include "dialogs/craft/ResearchItemController.h"
#include "dialogs/craft/ResourceCosts.h"
#include "dialogs/craft/RewardNotifyDialogContoller.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "dialogs/loot/ChestRecoloringDialogController.h"
#include "dialogs/workbench/ConversionRecipesDialog.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/rules/InventoryPrices.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/animation/Animator.h"
#include "platform/base/random/Random.h"
#include "platform/json/Json.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/TextOverflows.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedDialogs.h"
#include "transport/TransportDescription.h"
#include "transport/TransportViews.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct Window {
    Window() { test::DrawingWindow(); }
};

// The order of the bases matters: Window creates the drawing window before PlayedDialogs builds
// the game. The setup is a fragment with a trailing comma, not a whole JSON object. The
// using-declaration is needed because testing::Test has a private Run of its own, which would make
// the name ambiguous. The bag starts empty, but with the backpack worn.
struct ItemDialogsTest : testing::Test, Window, PlayedDialogs {
    ItemDialogsTest() : PlayedDialogs(R"("equip": ["backpack"],)") { Bag().ClearCells(); }
    using PlayedDialogs::Run;

    void Show(const std::string& id, DialogParams::Arguments param = {}) {
        Open(id, std::move(param));
        Step();
    }
    std::string Text(std::string_view path) { return Visible(path).value().Text(); }
    // Gives id and amount, such as "wood 5", or an empty string for an empty cell. A part or cell
    // out of range throws.
    static std::string At(const Inventories& inventories, int cell, int part = 0) {
        const IInventoryStack* stack = inventories.InventoryParts().at(part)->Cells().at(cell)->Stack();
        return stack ? stack->Id() + " " + std::to_string(stack->GetAmount()) : "";
    }
    OverlayDialogsController& Overlays() { return *Manager().ModelView.DialogsModel.OverlayDialogs(); }
};

TEST_F(ItemDialogsTest, QuickSecondTapMovesTheStackAndASlowOneDeselects) {
    Put(loot, 0, "wood", 5);
    Show("loot");
    const auto& selected = Ui().InventoryViewModel().CurrentSelected;
    Tap("Loot/Cell[0]");
    EXPECT_TRUE(selected.Item());
    // After a quarter of a second the next tap counts as a slow one and deselects. It is also the
    // first half of a new quick pair, so the tap that follows it at once moves the stack.
    Run(0.25);
    Tap("Loot/Cell[0]");
    EXPECT_FALSE(selected.Item());
    EXPECT_EQ(At(loot, 0), "wood 5");
    Tap("Loot/Cell[0]");
    EXPECT_EQ(At(Bag(), 0), "wood 5");
    EXPECT_TRUE(loot.IsEmpty());
}

TEST_F(ItemDialogsTest, SurplusOfAMergeStaysWithinAContainerAndSpillsAcrossContainers) {
    Put(Bag(), 0, "wood", 16);
    Put(Bag(), 1, "wood", 10);
    Put(loot, 0, "wood", 18);
    Show("loot");
    // A wood stack holds 20. Here 16 + 10 leaves a surplus of 6 in the cell it came from. Dragged
    // on to the loot, 18 + 6 fills that stack to 20, and the other 4 go to the next loot cell
    // instead of back to the bag.
    Drag("Bag/Cell[1]", "Bag/Cell[0]");
    EXPECT_EQ(Text("Bag/Cell[0]/Count"), "20");
    EXPECT_EQ(Text("Bag/Cell[1]/Count"), "6");
    Drag("Bag/Cell[1]", "Loot/Cell[0]");
    EXPECT_EQ(At(loot, 1), "wood 4");
    EXPECT_FALSE(Visible("Bag/Cell[1]/Count"));
}

TEST_F(ItemDialogsTest, VerticalDragScrollsALargeLootButMovesItemsInTheBag) {
    Put(Bag(), 0, "wood", 5);
    Put(loot, 0, "stone", 5);
    Show("loot");
    Drag("Loot/Cell[0]", "Loot/Cell[6]");
    EXPECT_EQ(At(loot, 0), "stone 5");
    Drag("Bag/Cell[0]", "Bag/Cell[5]");
    EXPECT_EQ(At(Bag(), 5), "wood 5") << "17 cells, but no list to scroll";
}

TEST_F(ItemDialogsTest, ClosingInMidScrollLeavesTheCellsResponsive) {
    Put(Bag(), 0, "wood", 5);
    Show("loot");
    // The point is looked up while the dialog is open, since the release comes after closing, when
    // the cell can no longer be found. A scroll that never saw its end must not block later drags.
    const Vector2 end = Center("Loot/Cell[6]");
    Press(Center("Loot/Cell[0]"));
    Move(end);
    Close();
    Release(end);
    Show("stats");
    Drag("Bag/Cell[0]", "Bag/Cell[1]");
    EXPECT_EQ(At(Bag(), 1), "wood 5");
}

TEST_F(ItemDialogsTest, OnlyTheFingerThatHoldsAnItemDropsIt) {
    Put(Bag(), 0, "wood", 5);
    Put(Bag(), 1, "stone", 5);
    Show("stats");
    // Dropped on the title, which is no cell, the wood returns to its place. If the drag had left
    // it in hand, the next one, which starts on a blocked cell, would carry it to cell 3.
    Drag("Bag/Cell[0]", "Bag/Title");
    Drag("Bag/Cell[19]", "Bag/Cell[3]");  // from a blocked cell: the wood is not in hand any more
    EXPECT_EQ(At(Bag(), 0), "wood 5");

    // Finger 1 holds the wood while another finger tries to drag the stone. That second drag must
    // neither move the stone nor drop the wood; only the release of finger 1 puts the wood into
    // cell 4.
    Press(Center("Bag/Cell[0]"), 1);
    Move(Center("Bag/Cell[4]"), 1);
    Drag("Bag/Cell[1]", "Bag/Cell[2]");
    Release(Center("Bag/Cell[4]"), 1);
    EXPECT_EQ(At(Bag(), 1), "stone 5");
    EXPECT_EQ(At(Bag(), 4), "wood 5");
}

TEST_F(ItemDialogsTest, FittingCellsLightUpDuringADrag) {
    Put(Bag(), 0, "hood");
    Show("stats");
    const Vector2 point = Center("Bag/Title");
    const auto isLit = [&](const char* cell) {
        return Visible(cell)->object->Find<InventoryCellController>()->Container.Highlight->IsEnabled();
    };
    Press(Center("Bag/Cell[0]"));
    Move(point);
    EXPECT_TRUE(isLit("HeadSlot"));
    EXPECT_FALSE(isLit("BodySlot"));
    // The icon has to follow the finger to within one unit, also over a place that accepts no
    // item.
    EXPECT_LT(glm::distance(Center("DragIcon"), point), 1);
    Release(point);
    EXPECT_FALSE(isLit("HeadSlot"));
    EXPECT_FALSE(Visible("DragIcon"));
}

TEST_F(ItemDialogsTest, DurabilityBarTurnsRedBelowAQuarter) {
    Put(Bag(), 0, "shirt");
    const IInventoryCell& cell = *Bag().InventoryParts()[0]->Cells()[0];
    auto& shirt = dynamic_cast<DurabilityInventoryStack&>(*cell.Stack());
    const InventoryCellContainer& view = Ui().InventoryViewModel().FindView(&cell)->Container;
    ASSERT_EQ(shirt.MaxDurability() % 4, 0);
    const Color normal = view.DurabilityBar->GetColor();
    // Leaves exactly a quarter: with a maximum of 100 this is -100 / 4 * 3 = -75. The assertion
    // above makes sure that the division has no remainder. The colour changes only below the
    // quarter, and the broken mark waits until nothing is left.
    shirt.ChangeDurability(-shirt.MaxDurability() / 4 * 3);
    EXPECT_EQ(view.DurabilityBar->FillAmount(), 0.25f);
    EXPECT_EQ(view.DurabilityBar->GetColor(), normal);
    shirt.ChangeDurability(-1);
    EXPECT_NE(view.DurabilityBar->GetColor(), normal);
    EXPECT_FALSE(view.Broken->IsEnabled());
    shirt.ChangeDurability(-shirt.Durability());
    EXPECT_TRUE(view.Broken->IsEnabled());
}

TEST_F(ItemDialogsTest, DeleteQuestionClosesWhenItsItemVanishes) {
    Put(Bag(), 0, "wood", 5);
    Show("stats");
    Tap("Bag/Cell[0]");
    Tap("Delete");
    ASSERT_TRUE(Overlays().ConfirmDeleteDialog->IsShow());
    // The stack goes away behind the open question, which must close at once, without a frame in
    // between, so that it cannot be confirmed for an item that is gone.
    Bag().RemoveStackAmount("wood", 5);
    EXPECT_FALSE(Overlays().ConfirmDeleteDialog->IsShow());
}

TEST_F(ItemDialogsTest, TakeAllClosesAnEmptiedBodyOnly) {
    // Both sources are still open right after the tap; 0.3 seconds later the body has closed and
    // the ordinary loot has not. The two rounds put 5 wood each into the bag, which merge to 10.
    for (const std::string source : {"loot", "character"}) {
        Put(loot, 3, "wood", 5);
        Show("loot", {{"loot_source", source}});
        Tap("TakeAll");
        EXPECT_TRUE(IsOpen());
        Run(0.3);
        EXPECT_EQ(IsOpen(), source == "loot");
    }
    EXPECT_EQ(At(Bag(), 0), "wood 10");

    Put(loot, 3, "wood", 5);
    Show("loot", {{"loot_source", std::string("character")}});
    Tap("TakeAll");
    // Opens another dialog before the delay of the body's closing has run out.
    Show("stats");
    Run(0.3);
    EXPECT_TRUE(IsOpen()) << "the delayed close must not hit the next dialog";
}

TEST_F(ItemDialogsTest, PriceCellRefusesASwapWithOtherGoodsAndClosesWithTheTrader) {
    Put(Bag(), 0, "pelt", 3);
    Put(Bag(), 1, "wood", 5);
    Show("trade");
    PlayerTraderItemModel& slot = *Player::Current().PlayerTraderModel().Items()[0];
    Drag("Bag/Cell[0]", "Offer[0]/Cell");
    // A swap would put the wood into the price cell, so the drag is refused and the three pelts
    // stay there.
    Drag("Offer[0]/Cell", "Bag/Cell[1]");
    EXPECT_EQ(At(*slot.Inventories(), 0), "pelt 3");
    slot.Clear();
    EXPECT_FALSE(IsOpen());
}

TEST_F(ItemDialogsTest, CraftOpensOnARecipeAndFollowsALevelUp) {
    Show("craft", {{"recipe_id", std::string("rifle")}});
    EXPECT_EQ(Text("Locked/Message"), "Unlocks at level 11");
    EXPECT_NEAR(Visible("Recipes/List")->object->Find<ScrollList>()->NormalizedPosition().y, 0, 0.001);

    auto& experience = Player::Current().Resources().Get<ExperienceResource>("experience");
    // The amount is set to the threshold stored at index 9, and RecountLevelIndex turns that
    // amount into the index that LevelUp takes. The open dialog has to mark the recipe as new
    // without being reopened.
    experience.SetAmount(experience.Levels().at(9).ExperienceAmount());
    experience.LevelUp(Player::Current(), experience.RecountLevelIndex());
    Step();
    EXPECT_TRUE(Visible("Late/Recipe[0]/New"));
    const Button& make = *Visible("Make").value().object->Find<Button>();
    EXPECT_FALSE(make.IsInteractable());
    // No frame runs between these lines and the check, so the button must react to the change of
    // the bag itself.
    Put(Bag(), 0, "iron", 10);
    Put(Bag(), 1, "gears", 3);
    EXPECT_TRUE(make.IsInteractable());
}

/// Play scripts check the texts that they happen to show; this shows those of every item and recipe.
struct ItemTextsTest : ItemDialogsTest, testing::WithParamInterface<std::string> {
    // The language belongs to the one Localisation instance, which outlives the test, so the
    // destructor puts English back for the tests that follow. The base has already built the game
    // when the language changes.
    ItemTextsTest() { Localisation::Instance().SetLanguage(GetParam()); }
    ~ItemTextsTest() override { Localisation::Instance().SetLanguage("English"); }
};

TEST_P(ItemTextsTest, FitTheirBoxes) {
    Show("stats");
    for (const auto& [id, view] : Manager().References().InventoryStackViews()) {
        Bag().ClearCells();
        Put(Bag(), 0, id);
        Ui().InventoryViewModel().CurrentSelected.SetItem(&*Bag().InventoryParts()[0]->Cells()[0]);
        Step();
        // Proves that the details really show this item; otherwise the search for overflowing
        // texts could pass on an unchanged panel.
        EXPECT_EQ(Text("ItemDetails/Name"), Localisation::Instance().Translate(view->Name()));
        EXPECT_THAT(FindTextOverflows(GetWorld()), testing::IsEmpty());
    }
    for (const auto& [id, recipe] : Manager().References().Recipes()) {
        Close();
        Show("craft", {{"recipe_id", id}});
        EXPECT_THAT(FindTextOverflows(GetWorld()), testing::IsEmpty());
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, ItemTextsTest, testing::Values("English", "German", "Russian"));

TEST_F(ItemDialogsTest, EveryRecipeIsInViewWhenCraftOpensOnIt) {
    for (const auto& [id, recipe] : Manager().References().Recipes()) {
        Show("craft", {{"recipe_id", id}});
        const Rect list = Visible("Recipes/List").value().rect;
        const RectTransform* entry = nullptr;
        for (const ResearchItemController* it : GetWorld().All<ResearchItemController>()) {
            // The entry that is selected is recognised by its running selector; the assertion
            // below catches a dialog that selected none.
            if (it->ResearchItemContainer.Selector->IsRunning()) entry = it->Object()->Find<RectTransform>();
        }
        ASSERT_TRUE(entry) << id;
        const Rect bounds = entry->LocalRect();
        // Checks both ends of the entry, one unit inside, so that an entry flush with the list's
        // border still counts as in view. An entry from 0 to 40 is tested at 1 and 39.
        for (const float y : {bounds.y + 1, bounds.y + bounds.height - 1}) {
            const Vector2 edge =
                entry->GetCanvas()->ToScreen(entry->Object()->ToWorld({bounds.Center().x, y, 0}));
            EXPECT_TRUE(list.Contains(edge)) << id;
        }
    }
}

TEST_F(ItemDialogsTest, CraftingIntoAFullBagPaysNothing) {
    // Fills the bag with full stacks until one cell is free. The first club takes that cell, so
    // the second has nowhere to go and its wood must not be spent.
    while (Bag().OccupiedCellsCount() < Bag().CellsCount() - 1) {
        const auto stack = InventoryStack::Build("wood");
        stack->ChangeAmount(20);
        Bag().Add(*stack);
    }
    Show("craft", {{"recipe_id", std::string("club")}});
    Tap("Make");
    Run(1.1);
    EXPECT_EQ(Text("Description/Notify"), "Added to your bag: Club");
    const int wood = Bag().StackAmount("wood");
    Tap("Make");
    EXPECT_EQ(Text("Description/Notify"), "Your bag is full") << "the last success still fades";
    EXPECT_EQ(Bag().StackAmount("wood"), wood);
}

TEST_F(ItemDialogsTest, FurnitureIsCraftedUpToItsLimit) {
    Put(Bag(), 0, "wood", 8);
    Put(Bag(), 1, "stone", 8);
    Put(Bag(), 2, "campfire");
    Put(Bag(), 3, "campfire");
    Show("craft", {{"recipe_id", std::string("campfire")}});
    // This makes the third campfire, which is the limit; the next attempt is refused although the
    // first two were put into the bag and not crafted.
    Tap("Make");
    Run(1.1);
    Tap("Make");
    EXPECT_EQ(Text("Description/Notify"), "You need no more of these");
    EXPECT_EQ(Bag().StackAmount("campfire"), 3);

    // With the selection moved to the axe, the campfire's entry is gone from the list while three
    // are owned. Taking one away must bring it back after a frame.
    Tap("Recipes/@axe");
    EXPECT_FALSE(Visible("Recipes/@campfire"));
    Bag().RemoveStackAmount("campfire", 1);
    Step();
    EXPECT_TRUE(Visible("Recipes/@campfire"));
}

TEST_F(ItemDialogsTest, RewardNoticeHidesItselfOrOpensItsRecipe) {
    RewardNotifyDialogContoller& notice = *Overlays().RewardNotifyDialogContoller;
    notice.SetResearchId("level_3");
    notice.Show();
    // The notice must last 2.9 seconds and be gone by 3.9. The second showing is tapped after one
    // second, well before it would hide, and keeps the research id set above.
    Run(2.9);
    EXPECT_TRUE(notice.IsShow());
    Run(1);
    EXPECT_FALSE(notice.IsShow());
    notice.Show();
    Run(1);
    Tap("RewardNotify/Root");
    EXPECT_EQ(Text("Description/Title"), "Bow");
}

TEST_F(ItemDialogsTest, AmountCheckCountsBagAndEquipment) {
    ConfirmCleanlinessDialog& dialog = *Overlays().CompleteCleanliness;
    const ActionDescription& wash = Manager().References().Actions()["use_cleanliness"];
    dialog.Show();
    Step();
    const Button& confirm = *Visible("CompleteCleanliness/Confirm").value().object->Find<Button>();
    dialog.SetAmount(Battle().Character(), wash, "full_bottle");
    EXPECT_FALSE(confirm.IsInteractable());
    // The bag stays empty, so the 1/1 can come only from the equipment. SetAmount is called again
    // to count anew.
    Put(Battle().Character().Equip(), 6, "full_bottle");
    dialog.SetAmount(Battle().Character(), wash, "full_bottle");
    EXPECT_TRUE(confirm.IsInteractable());
    EXPECT_EQ(Text("CompleteCleanliness/Count"), "1/1");
}

TEST_F(ItemDialogsTest, SupplyTerminalShowsItsCostAndLeavesUnnamedTextsEmpty) {
    // No shipped action uses it, so this one borrows the id of a content view that has no texts.
    const JsonValue design = ParseJson(R"({
        "requirement": { "type": "true" }, "reward": { "type": "empty" },
        "price": { "type": "inventory_stacks", "stacks": { "gears": 2 }, "modifier": { "type": "single", "amount": 1 } }
    })");
    const ActionDescription action("chest_colors", design.AsNode());
    Put(Bag(), 0, "gears", 3);
    Overlays().SupplyTerminalDialog->SetAmount(Battle().Character(), action, "gears");
    Overlays().SupplyTerminalDialog->Show();
    Run(0.3);
    // Owned comes before needed: three gears in the bag for a price of two.
    EXPECT_EQ(Text("SupplyTerminal/Count"), "3/2");
    const Sprite* icon = Visible("SupplyTerminal/Cost/Icon").value().object->Find<Image>()->GetSprite();
    EXPECT_EQ(icon->Path(), Manager().References().InventoryStackViews()["gears"].Sprite());
    EXPECT_EQ(Text("SupplyTerminal/Title"), "");
}

TEST_F(ItemDialogsTest, PedlarBeckonsNowAndThen) {
    const Animator& animator = *Spawn("trader", {3, 0, 0}).Object()->Find<Animator>();
    const auto isBeckoning = [&] { return animator.Current().state == AnimatorId("Beckon"); };
    EXPECT_TRUE(RunUntil(isBeckoning, 15));
    EXPECT_TRUE(RunUntil(std::not_fn(isBeckoning), 3));
}

TEST_F(ItemDialogsTest, PaymentQuestionFollowsTheSilverAndAnswersOnce) {
    ConfirmResetDialog& dialog = *Overlays().ConfirmResetDialog;
    std::vector<bool> answers;
    dialog.OnClose.Add(&dialog, [&](bool answer) { answers.push_back(answer); });
    dialog.Show();
    Run(0.2);
    // A tap during the opening must not answer. If it did, the list at the end would hold a false
    // before the true. The second tap on Confirm must likewise add nothing.
    Tap("ConfirmReset/Cancel");  // still opening
    Player::Current().Resources()["donut"].SetAmount(42);
    EXPECT_EQ(Text("Owned/Count"), "42");
    Run(0.5);
    Tap("ConfirmReset/Confirm");
    Tap("ConfirmReset/Confirm");
    EXPECT_THAT(answers, testing::ElementsAre(true));
}

/// Random taps and drags by two fingers, with the dialog reopened under them now and then.
TEST_F(ItemDialogsTest, RandomGesturesNeitherCreateNorDestroyItems) {
    const std::vector<std::pair<std::string, int>> items = {{"iron", 9},    {"iron", 8},   {"pelt", 4},
                                                            {"peat", 7},    {"spirit", 2}, {"axe", 1},
                                                            {"satchel", 1}, {"hood", 1}};
    // The first seven items go into bag cells 0 to 6 and the last one into loot cell 7.
    for (int i = 0; i < std::ssize(items); ++i) Put(i < 7 ? Bag() : loot, i, items[i].first, items[i].second);
    // Lists the places a gesture could carry an item to. A container missing here would make a
    // legal move look like a loss.
    std::vector<const Inventories*> containers = {&Bag(),
                                                  &Battle().Character().Equip(),
                                                  &loot,
                                                  &Vehicle().Slots(),
                                                  &Vehicle().Inventories(),
                                                  &dynamic_cast<FuelWorkbench&>(*campfire).FuelInventories()};
    for (const auto& slot : Player::Current().PlayerTraderModel().Items())
        containers.push_back(slot->Inventories());
    const auto count = [&] {
        std::map<std::string, int> totals = collection.Amounts();
        for (const Inventories* container : containers) {
            for (const auto& part : container->InventoryParts()) {
                for (const auto& cell : part->Cells()) {
                    if (!cell->IsEmpty()) totals[cell->Stack()->Id()] += cell->Stack()->GetAmount();
                }
            }
        }
        return totals;
    };
    const auto before = count();
    Battle().DetachBattleSystems();

    // The fixed seed repeats the same gestures on each run, so the dialog and step in a failure
    // message lead back to the same moment.
    Random random(7);
    for (const std::string id : {"stats", "loot", "trade", "conversion", "transport", "collection"}) {
        Show(id);
        std::vector<Vector2> points = {Center("Split")};
        // Targets are gathered once per dialog: what accepts a drop, the button that takes all,
        // and the one that splits a stack.
        for (const VisibleObject& it : VisibleObjects(GetWorld())) {
            if (it.object->Find<DropHandler>() || it.object->Name() == "TakeAll")
                points.push_back(it.rect.Center());
        }
        std::optional<Vector2> held[2];
        for (int i = 0; i < 500; ++i) {
            // The upper bound is exclusive, as the index into points needs, so finger 1 gets about
            // one gesture in five. The dialog is shown again about once in forty steps, even while
            // an item is held.
            const int finger = random.Int(0, 5) == 0;
            const Vector2 point = points[random.Int(0, int(points.size()))];
            if (random.Int(0, 40) == 0) Show(id);
            // A free finger presses. A held one either moves or lets go, with equal chance, and it
            // lets go at its last position, because the point drawn in this step is then unused.
            // The exchange empties the slot, so the finger's next turn is a press again.
            if (!held[finger]) {
                Press(*(held[finger] = point), finger);
            } else if (random.Int(0, 2) == 0) {
                Move(*(held[finger] = point), finger);
            } else {
                Release(*std::exchange(held[finger], {}), finger);
            }
            ASSERT_EQ(count(), before) << id << ", step " << i;
        }
        // Fingers still down are lifted, so that no drag reaches into the next dialog; after that
        // no icon may remain.
        for (const int finger : {0, 1}) {
            if (held[finger]) Release(*held[finger], finger);
        }
        EXPECT_FALSE(Visible("DragIcon")) << id;
    }
}

/// The dialogs cut off what they have no view for, so the shipped design must fit.
TEST_F(ItemDialogsTest, TemplatesHaveViewsForTheShippedDesign) {
    const References& design = Manager().References();
    // The pointer argument is always null and carries only the type, from which View is deduced.
    // Inactive objects are counted as well, because the templates are searched without opening
    // their dialogs.
    const auto views = [&]<class View>(const char* parent, View*) {
        return GetWorld().Find(parent, Inactive::Include)->FindAllBelow<View>(Inactive::Include).size();
    };
    const auto cells = [](const std::string& id) { return size_t(Inventory::Build(nullptr, id, 0)->Size()); };
    InventoryCellController* const cell = nullptr;
    PaintCellContainer* const paint = nullptr;

    // Pockets and backpack are shown together in the bag, so their sizes add up against the same
    // views.
    EXPECT_LE(cells("pockets") + cells("backpack"), views("Bag", cell));
    EXPECT_LE(cells("character_equip"), views("Equipment", cell));
    for (const JsonEntry& entry : design.GetNode("inventories"))
        EXPECT_LE(cells(std::string(entry.Key())), views("Loot", cell)) << entry.Key();
    EXPECT_LE(design.Recipes().Size(), views("Craft", static_cast<ResearchItemController*>(nullptr)));
    for (const auto& [id, recipe] : design.Recipes()) {
        // The cast to a reference throws if a recipe has another kind of price, so such a recipe
        // fails the test instead of being passed over.
        EXPECT_LE(dynamic_cast<const InventoryStacksPrice&>(recipe->Price()).Stacks().size(),
                  views("Craft", static_cast<DescriptionResourceCostController*>(nullptr)));
    }
    for (const auto& [id, workbench] : design.Workbenches())
        EXPECT_LE(workbench->Recipes().size(),
                  views("ConversionRecipes", static_cast<RecipeItemController*>(nullptr)));
    for (const auto& [id, project] : design.BuilderCollections())
        EXPECT_LE(project->Collections().size(),
                  views("Collection", static_cast<CollectionItemController*>(nullptr)));

    const ChestPaintViews colors(design.ContentViews()["chest_colors"].ParamsNode());
    for (const auto& [id, furniture] : design.BuilderFurnitures()) {
        // Here the cast is to a pointer: furniture that is no container gives null and is skipped,
        // since it has no paint prices to show.
        const auto* chest = dynamic_cast<const ContainerFurnitureBuildingDescription*>(furniture.get());
        if (!chest) continue;
        EXPECT_LE(chest->PaintPrices().Size(),
                  views("ChestRecoloring", static_cast<ChestColorButton*>(nullptr)));
        for (const auto& [color, price] : chest->PaintPrices())
            EXPECT_LE(colors[color].Paints().size(), views("ChestRecoloring", paint));
    }
    // For a vehicle both limits count: the cells of its cargo and, for each of its patterns, the
    // number of paints.
    for (const auto& [id, vehicle] : design.Transport()) {
        EXPECT_LE(cells(vehicle->Inventories()), views("Cargo", cell));
        for (const auto& [pattern, view] : design.TransportViews()[id].PaintPatternViews())
            EXPECT_LE(view->Paints().size(), views("Paintwork", paint));
    }
}

}  // namespace
}  // namespace game
