/*
 * Plays the shop and store dialogs of a running game and checks layout, inbox order, reward lists,
 * notices, prize boxes, purchases and pooling. The fixture opens a dialog by setting the selection
 * in the dialogs model and taps visible elements through the input, stepping frames so that the
 * game can respond. Some tests raise events or change resources directly where a tap could not
 * create the situation or would let time pass. The last test taps at random and balances silver
 * spent against goods received.
 */
#include "app/dialogs/DialogController.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/purchases/TransactionManager.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/progress/ActionDescription.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/random/Random.h"
#include "platform/scene/Template.h"
#include "platform/services/Preferences.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "rules/prices/Price.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopView.h"
#include "shop/model/design/ShopViewDescription.h"
#include "shop/model/design/ShopViewTables.h"
#include "shop/ui/gacha/ShopGachaDialogController.h"
#include "shop/ui/inbox/InboxItemController.h"
#include "shop/ui/purchase/ShopNotices.h"
#include "shop/ui/rewards/RewardInfo.h"
#include "shop/ui/screen/ShopDialogController.h"
#include "shop/ui/screen/ShopPackController.h"
#include "shop/ui/screen/ShopSections.h"
#include "shop/ui/store/StoreCathegoryController.h"
#include "shop/ui/store/StoreDialog.h"
#include "tests/support/PlayedGame.h"

namespace game {

namespace {

// Calls to Run are written as PlayedGame::Run because testing::Test has a private method of that
// name, which would make the plain call ambiguous.
struct ShopTest : testing::Test, PlayedGame {
    ShopTest() : PlayedGame(R"({ "setup": { "level": 8, "resources": { "donut": 300 } } })") {
        PlayedGame::Run(1);  // the loading screen takes touches until it has faded
    }
    static auto Reward(std::string_view text) {
        return Description::BuildTypedDescription<IReward>(ParseJson(text).AsNode());
    }
    // Pastes the id into the JSON of a reward and awards it, so goods arrive the way a real reward
    // delivers them. The id must need no escaping.
    static void Deliver(const std::string& id) {
        Reward(R"({"type": "shop_inbox", "amount": 1, "stack": ")" + id + "\"}")->Award(&Player::Current());
    }
    void Open(DialogParams params) {
        Manager().ModelView.DialogsModel.Selection.SetItem(std::move(params));
        Step();
    }
    // Press and release each get a frame of their own; within a single frame the pointers could
    // miss the press.
    void Tap(Vector2 point) {
        Input& input = *GetWorld().Single<Pointers>().GetInput();
        input.Press(0, point);
        Step();
        input.Release(0, point);
        Step();
    }
    // Throws if nothing visible has this name or if it has no point that can be touched, so a test
    // stops here and does not tap elsewhere. The half second lets the response play out.
    void Tap(std::string_view name) {
        Tap(FindVisible(GetWorld(), name).value().FindTouchPoint().value());
        PlayedGame::Run(0.5);
    }
    ShopDialogController& Shop() { return *GetWorld().All<ShopDialogController>().at(0); }
    // Opens the inbox tab and joins the ids of its rows in their order, each followed by a space,
    // as in "stone wood ".
    std::string InboxRows() {
        Open({"shop", {{"category", "inbox"}}});
        std::string ids;
        for (const auto* row : GetWorld().Find("ShopDialog")->FindAllBelow<InboxItemController>())
            ids += row->Id() + " ";
        return ids;
    }
};

TEST_F(ShopTest, CardsAreLaidOutAgainWhenTheWindowTurnsToPortrait) {
    // Ends in landscape again, so the change is checked in both directions. The third card must be
    // further right than the first at 1280 by 720, but not at 720 by 1280.
    for (const Vector2 screen : {Vector2(1280, 720), Vector2(720, 1280), Vector2(1280, 720)}) {
        GetWorld().Single<Canvases>().SetScreenSize(screen);
        Open({"shop", {{"category", "equipment"}}});
        PlayedGame::Run(0.5);
        const Rect first = FindVisible(GetWorld(), "Cards/newcomer_bundle").value().rect;
        const Rect third = FindVisible(GetWorld(), "Cards/leather_kit").value().rect;
        EXPECT_EQ(third.x > first.x, screen.x > screen.y);
    }
}

TEST_F(ShopTest, RewardInfoListsEveryCandidateAndSkipsWhatItCannotShow) {
    const auto reward = Reward(R"({"type": "composite", "rewards": [
        {"type": "full_energy"},
        {"type": "static_resource", "resource": "bike_built", "amount": 1},
        {"type": "probability", "probability": 0.1, "reward": {"type": "static_resource", "resource": "donut", "amount": 50}},
        {"type": "requirement", "requirement": {"type": "false"}, "reward": {"type": "shop_inbox", "stack": "axe"}},
        {"type": "weight", "rewards": [
            {"weight": 1, "requirement": {"type": "false"}, "reward": {"type": "shop_inbox", "stack": "wood", "amount": 2}},
            {"weight": 1, "requirement": {"type": "true"},
             "reward": {"type": "cooldown_static_resource", "resource": "experience_boost_ts", "period": 90}}]}]})");
    std::string listed;
    for (const SingleRewardInfo& entry : IRewardInfo::Of(*reward))
        listed += entry.Id + " " + entry.GetFormattedAmount() + ", ";
    // The donuts are listed although their chance is only 0.1, and so is the wood, whose
    // requirement inside the weighted choice is false. The axe behind a plain false requirement is
    // left out, as are the energy and bike_built. The period of 90 seconds reads "1 min 30 s".
    EXPECT_EQ(listed, "donut 50, wood 2, experience_boost_ts 1 min 30 s, ");

    const auto unshowable =
        Reward(R"({"type": "composite", "rewards": [{"type": "full_energy"}, {"type": "empty"}]})");
    // This looks at the result of an actual award, not at the description, and has to cope with
    // parts that have nothing to show.
    EXPECT_TRUE(IRewardResultInfo::Of(*unshowable->Award(&Player::Current())).empty());
}

TEST_F(ShopTest, InboxKeepsItsOrderAndShowsEachItemOnce) {
    for (const char* id : {"gift_club", "wood", "rooks_hoard", "stone"}) Deliver(id);
    // The box comes first although it was delivered third; the others follow with the newest on
    // top.
    EXPECT_EQ(InboxRows(), "rooks_hoard stone wood gift_club ");
    Deliver("wood");
    // A second wood adds no row, but moves the existing one ahead of stone.
    EXPECT_EQ(InboxRows(), "rooks_hoard wood stone gift_club ");

    // Between the scenes the first item becomes invalid, which shifts all positions, and another arrives.
    Manager().ModelView.DialogsModel.Dialogs()->Dispose();
    // The front item is gift_club, the first delivered. Its Ended listeners are cleared before
    // Take, so that nobody is told when it ends.
    IShopInboxItem& gift = *Player::Current().ShopInbox().Items().front();
    gift.Ended.Clear();
    gift.Take(&Player::Current());
    Deliver("flax");
    Reenter();
    // The order of the remaining rows outlasts the new scene although their positions in the inbox
    // have shifted. The flax, which came while no dialog was there to see it, takes the last row.
    EXPECT_EQ(InboxRows(), "rooks_hoard wood stone flax ");
}

TEST_F(ShopTest, PurchaseNoticeOpensForItsOwnCategoryOnly) {
    SceneObject* overlays = Manager().ModelView.DialogsModel.OverlayDialogs()->Object();
    auto* money =
        Template::Make(GetWorld(), "shop/dialogs/MoneyComplete", overlays)->Find<PurchaseCompleteDialog>();
    auto* pack =
        Template::Make(GetWorld(), "shop/dialogs/PackComplete", overlays)->Find<PurchaseCompleteDialog>();
    // Both notices listen to the same event from here on, so each has to decide for itself whether
    // a reward is its own.
    money->Init(Manager());
    pack->Init(Manager());
    Manager().TransactionManager->OnReward.Raise("hoard_gift_one");
    Manager().TransactionManager->OnReward.Raise("silver_purse");
    PlayedGame::Run(0.5);
    EXPECT_EQ(FindVisible(GetWorld(), "MoneyComplete/Text").value().Text(), "You received 25 silver");
    EXPECT_FALSE(pack->IsShow());
    Manager().TransactionManager->OnReward.Raise("sale_rider");
    // Checked without running a frame, as the notice opens inside the event call. The text above
    // needed time to become visible.
    EXPECT_TRUE(pack->IsShow());
}

TEST_F(ShopTest, BoxRowInTheStoreOpensTheBoxInsteadOfUsingItUp) {
    Deliver("rooks_hoard");
    Open({"store", {{"tab_key", "inbox"}}});
    Tap("rooks_hoard/Take");
    EXPECT_TRUE(dynamic_cast<const ShopGachaDialogController*>(
        Manager().ModelView.DialogsModel.Dialogs()->CurrentDialog()));
    // Opening the dialog must not use up the box; only the opening itself may do that.
    EXPECT_EQ(Player::Current().ShopInbox().Items().at(0)->Count(), 1);
}

TEST_F(ShopTest, StoreOpenedWithAnUnknownTabShowsThePacks) {
    Open({"store", {{"tab_key", "none"}}});
    EXPECT_TRUE(GetWorld().All<StoreDialog>().at(0)->Container.PacksController->IsVisible());
}

TEST_F(ShopTest, BoxWithFewerPrizesClearsTheCellsOfTheLastOne) {
    // The first opening also gives wood; the second has a result that no cell can show.
    AddToDesign(Manager().References().ShopGachasDescriptions(), "test", R"({
        "main_reward": {"type": "shop_inbox", "stack": "axe", "amount": 1},
        "other_reward": {"type": "requirement_else", "requirement": {"type": "inbox_item_exists", "item": "wood"},
            "reward": {"type": "full_energy"}, "else_reward": {"type": "shop_inbox", "stack": "wood", "amount": 1}}})");
    // The view lists stone and axe, and only the axe is among the framed items, so the first cell
    // has no frame and the second has one.
    AddToDesign(Manager().References().ShopGachasViewDescriptions(), "test",
                R"({"prefab": "shop/gacha/RooksHoard", "framed_items": ["axe", "wood"],
            "view_reward": {"type": "composite", "rewards": [
                {"type": "shop_inbox", "stack": "stone"}, {"type": "shop_inbox", "stack": "axe"}]}})");
    for (int i = 0; i < 3; ++i) Deliver("rooks_hoard");
    // A raw pointer to the stack of three. Two openings leave one box, so the item stays in the
    // inbox and the pointer remains valid to the end.
    IShopInboxItem* boxes = Player::Current().ShopInbox().Items().at(0).get();
    Open({"gacha", {{"gacha_id", "test"}, {"inbox_item", boxes}}});
    EXPECT_FALSE(FindVisible(GetWorld(), "Prizes/RewardCell[0]/Frame"));
    EXPECT_TRUE(FindVisible(GetWorld(), "Prizes/RewardCell[1]/Frame"));
    const SceneObject& prizes =
        *FindVisible(GetWorld(), "GachaDialog/Showcase").value().object->FindChild("Rewards");
    // The first opening gives axe and wood, which fill two cells. By the second the inbox holds
    // wood, so the other reward becomes full energy, which fills none, and the wood's cell from
    // before must be gone.
    for (const size_t expected : {2, 1}) {
        Tap("GachaDialog/Open");
        PlayedGame::Run(4);
        EXPECT_EQ(prizes.FindAllBelow<ShopPackDialogItemController>().size(), expected);
        EXPECT_EQ(prizes.FindAllBelow<GraphicStateControl>().size(), 1u) << "the frame of the main prize";
    }
    EXPECT_EQ(boxes->Count(), 1);
}

TEST_F(ShopTest, PurchaseCompletesOnceHoweverManyAttemptsFailed) {
    IResource& bought = Player::Current().Resources()["tool_roll_bought"];
    // Buys the tool roll after the given number of failed attempts and returns how many more
    // sounds play right after the successful click.
    const auto soundsOfPurchase = [&](int failures) {
        Open({"shop", {{"category", "equipment"}}});
        Tap("tool_roll");
        bought.SetAmount(3);  // sold out without the dialog knowing, so the payment does nothing
        for (int i = 0; i < failures; ++i) Tap("Buy");
        bought.SetAmount(0);
        const auto playing = [&] {
            return std::ranges::count_if(GetWorld().All<AudioSource>(), &AudioSource::IsPlaying);
        };
        const auto before = playing();
        // Raised directly and not tapped, because a tap runs frames in which sounds could start or
        // end between the two counts.
        FindVisible(GetWorld(), "Buy").value().object->Find<Button>()->Clicked.Raise();
        EXPECT_EQ(bought.Amount(), 1);
        const auto sounds = playing() - before;
        PlayedGame::Run(0.5);
        Tap("Confirm");
        return sounds;
    };
    soundsOfPurchase(0);  // loads the clips
    const auto atFirstAttempt = soundsOfPurchase(0);
    EXPECT_GT(atFirstAttempt, 0);
    // If each failed attempt left its handler behind, two failures would make the purchase
    // complete three times and play up to three times the sounds.
    EXPECT_EQ(soundsOfPurchase(2), atFirstAttempt);
}

TEST_F(ShopTest, RewardThatListsNothingGivesNoPictureAndNoMoneyOffer) {
    // A copy, so the pack added below does not get into the design that the running game uses.
    const NodePtr node = RawNodeExtension::GetNode(Manager().References().GetNode("shop_view"), "1")->Copy();
    const NodePtr packs = RawNodeExtension::GetNode(node, "packs");
    // The action only starts a timer, whose resource has no view.
    packs->Set("silver_daily",
               ParseJson(R"({"type": "small", "name": "item_wood", "unlock_requirement": {"type": "true"},
        "payment": {"type": "action", "actions_id": ["sale_wayfarer_start"]}})"));
    const ShopViewDescription layout("1", node);
    const Player& player = Player::Current();
    // The new pack lists no amount, so it must be passed over, and the choice falls on the pack of
    // 25.
    EXPECT_EQ(MoneyPacks::SelectMoneyPacks(layout, player).FindSuitable(-1, player).Amount, 25);

    auto& card = MakeChild<ShopPackController>("shop/cards/Small", *Shop().Object());
    card.Init(Manager(), Shop(), layout.PacksViewDescriptions()["silver_daily"]);
    EXPECT_FALSE(card.Object()->FindChild("Stage/Picture")->Find<Image>()->IsEnabled());
    card.Dispose();
}

TEST_F(ShopTest, MessageRowReportsClicksUntilItIsDisposed) {
    // In the controller's fields "." stands for the row itself, which carries the button and the
    // labels, while "Icon" names its child.
    SceneObject& object = MakeFromText(R"({"name": "Row", "Button": {}, "Label": {}, "LocalizedLabel": {},
        "MessageInboxItemController": {"icon": "Icon", "amount": ".", "time": ".", "name": ".", "button": "."},
        "children": [{"name": "Icon", "Image": {}}]})");
    auto& row = *object.Find<MessageInboxItemController>();
    std::string raised;
    row.Clicked.Add(&row, [&](auto&) { raised += "clicked "; });
    row.Disposed.Add(&row, [&](auto&) { raised += "disposed "; });
    row.SetType(CacheType::Object);
    row.SetKey("inbox_item");
    row.Init(Manager(), ShopInboxMessageViewDescription(ParseJson(R"({"text_id": "item_wood"})").AsNode()));
    EXPECT_EQ(row.Container.NameLocalize->Term(), "item_wood");
    // The second round clicks and disposes a row that is already disposed, which must add nothing
    // to the text.
    for (int i = 0; i < 2; ++i) {
        row.Container.Button->Clicked.Raise();
        row.Dispose();
    }
    EXPECT_EQ(raised, "clicked disposed ");
}

TEST_F(ShopTest, PooledObjectReturnsToItsPool) {
    auto& item =
        *MakeFromText(R"({"name": "Item", "ShopPoolItemController": {}})").Find<ShopPoolItemController>();
    // Type and key together name the pool. Taking with the same pair must give back this very
    // object, so the addresses are compared.
    item.SetType(CacheType::Object);
    item.SetKey("inbox_item");
    item.Init(Manager());
    item.Dispose();
    EXPECT_EQ(Manager().CacheManager->Take<ShopPoolItemController>(CacheType::Object, "inbox_item"), &item);
}

/// Random taps in both shops, with a ledger of the actions made. SHOP_TAPS makes it longer.
TEST_F(ShopTest, RandomTapsNeverSeparatePriceAndGoods) {
    Player& player = Player::Current();
    IResource& silver = player.Resources()["donut"];
    // The silver that the recorded purchases account for. Only the handler below changes it, so
    // silver that moves without a completed action shows up as a difference.
    double lastSilver = silver.Amount();
    std::map<std::string, int> owed;  // stacks that only packs give
    const std::string watched[] = {"axe", "pickaxe", "bandage", "roast_meat", "stew"};
    int purchases = 0;
    for (const auto& [id, action] : Manager().References().Actions()) {
        // The action's pointer is captured by value, because the loop variable it comes from is
        // gone when the handler runs.
        action->Maked.Add(&player, [&, made = action.get()] {
            ++purchases;
            const auto* price = dynamic_cast<const StaticResourcePrice*>(&made->Price());
            // With 300 silver before and a price of 120, 180 must be left; that becomes the base
            // for the next purchase. Prices of another kind are not compared, but the base moves
            // on all the same.
            if (price) EXPECT_EQ(lastSilver - silver.Amount(), price->Amount()) << made->Id();
            lastSilver = silver.Amount();
            for (const SingleRewardInfo& goods : IRewardInfo::Of(made->Reward()))
                owed[goods.Id] += static_cast<int>(goods.Amount);
        });
    }

    const char* taps = std::getenv("SHOP_TAPS");
    // The fixed seed makes a failing run repeatable.
    Random random(1);
    for (int i = taps ? std::atoi(taps) : 250; i > 0; --i) {
        const DialogController* open = Manager().ModelView.DialogsModel.Dialogs()->CurrentDialog();
        // The upper bound is excluded, so the numbers are 0, 1 and 2, and two openings in three
        // are of the shop.
        if (!open) Open({random.Int(0, 3) ? "shop" : "store"});
        std::vector<Vector2> buttons;
        for (const VisibleObject& visible : VisibleObjects(GetWorld())) {
            if (!visible.isUi || !visible.object->Find<Button>() || visible.object->Name() == "Background")
                continue;
            // Buttons that are covered or outside the screen have no touch point and are not
            // offered for a tap.
            if (const auto point = visible.FindTouchPoint()) buttons.push_back(*point);
        }
        if (!buttons.empty()) Tap(buttons[random.Int(0, static_cast<int>(buttons.size()))]);
        // The wait may be close to nothing, so some taps land while the response to the one before
        // is still running.
        PlayedGame::Run(random.Float(0, 0.4f));
        ASSERT_EQ(silver.Amount(), lastSilver);
        ASSERT_GE(lastSilver, 0);
    }

    // Without a few purchases the comparison below would hold trivially.
    EXPECT_GT(purchases, 3);
    for (const std::string& id : watched) {
        // Goods may already be with the hero or still wait in the inbox, so both are added up. For
        // an id that was never bought, owed[id] creates a 0.
        int held = player.Character().Inventories().StackAmount(id);
        for (const auto& item : player.ShopInbox().Items())
            held += item->Description().Id() == id ? item->Count() : 0;
        EXPECT_EQ(held, owed[id]) << id;
    }
}

}  // namespace

}  // namespace game
