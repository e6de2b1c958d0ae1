/*
 * Tests the inbox from delivery to save: splitting, expiry, taking into a bag, and reading older
 * or unknown entries. The fixture builds a small design with one expiring stack group and one
 * gacha group, and most tests deliver through a reward and compare the counts of the items in
 * order. A last test covers the transaction records of the shop.
 */
#include "actors/CharacterModel.h"
#include "inventory/Inventories.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "rules/IRequirement.h"
#include "shop/model/TransactionModels.h"
#include "tests/support/ModelTest.h"
#include "world/player/Player.h"

namespace game {
namespace {

struct ShopInboxTest : ModelTest {
    ShopInboxTest() {
        // Gifts hold 10 units, leave in portions of 5 and last 100 seconds. Boxes have no expiring
        // time, so they do not expire.
        BuildDesign(R"({"inbox_items": {
            "groups": {"gifts": {"type": "stack", "max_amount": 10, "take_size": 5, "expiring_time": 100,
                                 "take_reward": {"type": "inbox_stack_take"}},
                       "boxes": {"type": "gacha", "max_amount": 5}},
            "items": {"gift": {"group": "gifts", "stack": "berries"}, "box": {"group": "boxes"}}}})");
        profile = &NewPlayer();
    }
    ShopInbox& Inbox() const { return profile->ShopInbox(); }
    // The id is an entry of the inbox items, such as "gift", although the reward calls it "stack";
    // the inventory item behind it is "berries".
    void Deliver(const std::string& id, int amount) {
        Build<IReward>(R"({"type": "shop_inbox", "stack": ")" + id + R"(", "amount": )" +
                       std::to_string(amount) + "}")
            ->Award(profile);
    }
    std::vector<int> Counts() const {
        std::vector<int> counts;
        for (const auto& item : Inbox().Items()) counts.push_back(item->Count());
        return counts;
    }

    Player* profile;
};

TEST_F(ShopInboxTest, DeliveryFillsUpThenSplitsAndRequestsAnImportantSave) {
    Deliver("gift", 8);
    bool saved = false;
    // Added after the first delivery, so only the second one can set the flag.
    profile->OnImportantChangePlayer.Add(profile, [&] { saved = true; });
    Deliver("gift", 15);
    // Of the 15 units, 2 fill the first item from 8 to 10, then 10 and 3 open new ones.
    EXPECT_EQ(Counts(), (std::vector{10, 10, 3}));
    EXPECT_TRUE(saved);
}

TEST_F(ShopInboxTest, MergeRestartsExpiryAndExpiredItemsAreDropped) {
    const auto exists = Build<IRequirement>(R"({"type": "inbox_item_exists", "item": "gift"})");
    Deliver("gift", 1);
    now += 99;
    Deliver("gift", 1);
    now += 99;
    // The merge at second 99 moved the end from 100 to 199, so the item is still valid at 198 and
    // expired one second later.
    EXPECT_TRUE(exists->Check(profile));
    now += 1;
    EXPECT_FALSE(exists->Check(profile));

    Deliver("gift", 3);
    // The expired item is still listed but takes no units, so the 3 new ones open their own item.
    EXPECT_EQ(Counts(), (std::vector{2, 3}));
    // The expired item is already missing from the save before it is cleared from the list.
    EXPECT_EQ(Inbox().Serialize()->Find("items")->AsList()->Size(), 1u);
    Inbox().ClearUnavailableItems();
    EXPECT_EQ(Counts(), std::vector{3});
}

TEST_F(ShopInboxTest, TakeKeepsWhatFindsNoRoom) {
    Inventories& bag = profile->Character().Inventories();
    bag.ClearCells();
    // Leaves room for just two more berries.
    for (const int amount : {10, 10, 8}) bag.Add(*Stack("berries", amount));
    Deliver("gift", 3);
    Inbox().Items()[0]->Take(profile);
    // The portion is min(5, 3) = 3; two berries fit and one stays in the inbox.
    EXPECT_EQ(Counts(), std::vector{1});

    bag.ClearCells();
    Inbox().Items()[0]->Take(profile);
    // Taking the last unit raises Ended, which removes the item without a call to
    // ClearUnavailableItems.
    EXPECT_TRUE(Inbox().Items().empty());
    EXPECT_EQ(bag.StackAmount("berries"), 1);
}

TEST_F(ShopInboxTest, OldSaveFormatIsRewritten) {
    const ShopInbox inbox(Node(R"({"index": 7, "items": [{"type": "gacha", "gacha": "box", "count": 2}]})"),
                          design.ShopInboxItemsDescription());
    // The id moves from "gacha" to "id" and the type is no longer written, since the group
    // supplies it.
    EXPECT_EQ(WriteJson(inbox.Serialize()), R"({"index":7,"items":[{"id":"box","count":2}]})");
}

TEST_F(ShopInboxTest, UnknownSavedItemIsSkippedButKeptInTheSave) {
    const ShopInbox inbox(Node(R"({"items": [{"id": "gone", "count": 2}, {"id": "box", "count": 1}]})"),
                          design.ShopInboxItemsDescription());
    EXPECT_EQ(inbox.Items().size(), 1u);
    // The unknown entry was first in the input and comes last here, because unknown nodes are
    // appended after the known items.
    EXPECT_EQ(WriteJson(inbox.Serialize()),
              R"({"index":0,"items":[{"id":"box","count":1},{"id":"gone","count":2}]})");
}

TEST_F(ShopInboxTest, GroupWithoutRoomIsADesignError) {
    // The group has no "max_amount", which reads as 0 and is refused.
    EXPECT_ANY_THROW(ShopInboxItemsDescription(Node(R"({"groups": {"g": {"type": "gacha"}}, "items": {}})")));
}

TEST(TransactionModelsTest, KeepsOnlyRecordsOfKnownProducts) {
    TransactionModels records(TestWorld::Node(R"({"a": {}, "b": {}})"), TestWorld::Node(R"({
        "a": [{"order_id": "1", "purchaise_time": 5}, {"purchaise_time": ""}], "removed": [{}]})"));
    // Both counted records belong to "a"; the one under "removed" is dropped, as no such product
    // exists.
    EXPECT_EQ(records.GetCount(), 2);
    records.RemoveItem({"a", "1", 5});
    EXPECT_EQ(records["a"], std::vector{TransactionModel("a", "", 0)});
    EXPECT_TRUE(records["b"].empty());
    // Adding is stricter than loading: an unknown product throws here instead of being skipped.
    EXPECT_THROW(records.AddItem({"removed", "2", 0}), std::out_of_range);
}

}  // namespace
}  // namespace game
