/*
 * Checks that store purchases are delivered once and never lost, whatever the server, the network
 * or a restart does in between. The tests list orders in the reply to "/transactions_unused_get"
 * or add them directly, run the cycle of fetch, delivery, save and redeem, and count the goods in
 * the player's silver. Restarts use the save on disk, so they show whether the goods and the order
 * ids were stored together.
 */
#include "app/purchases/TransactionManager.h"
#include "app/save/SaveRing.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/StartupTest.h"

namespace game {
namespace {

using testing::ElementsAre;

struct TransactionManagerTest : StartupTest {
    /// Purchases of 100 silver each; daily rewards stay below that.
    int Delivered() const { return static_cast<int>(game->Player()->Resources()["donut"].Amount()) / 100; }
};

// The product "unknown" must not stop the orders after it. The time of order "b" does not fit a
// signed 32-bit integer, and the order is delivered all the same.
TEST_F(TransactionManagerTest, WaitingPurchasesAreDeliveredAndSavedAtOnce) {
    replies["/transactions_unused_get"] =
        R"({"result": "ok", "used_transactions_count": 3, "unused_transactions": {
        "unknown": [{"order_id": "c"}],
        "test_silver": [{"order_id": "a"}, {"order_id": "b", "purchaise_time": 4102444800}]}})";
    StartAgain();
    // Looks every 0.25, for 25 at most, so that the goods are checked as soon as that step is
    // reached.
    for (int i = 0; i < 100 && !steps.ends_with("8"); ++i) Run(0.25);
    EXPECT_EQ(Delivered(), 2);
    // Three that the server only counted, plus "a" and "b", which were redeemed.
    EXPECT_EQ(game->Player()->TransactionsCount(), 5);

    Run(0.5);
    Stop();
    // The server no longer lists the orders, so the goods can only come from the save.
    replies.clear();
    Play();
    EXPECT_EQ(Delivered(), 2);
}

// The last two replies are "ok" but cannot be built into records. They use up tries as well,
// because the counter is reset only after a successful build.
TEST_F(TransactionManagerTest, HostileRepliesEndInTheConnectionNoticeAfterThreeRequests) {
    const std::string hostile[] = {"",
                                   "}{",
                                   "null",
                                   std::string(100'000, '['),
                                   R"({"result": "later"})",
                                   R"({"result": "ok", "unused_transactions": {"test_silver": [7]}})",
                                   R"({"result": "ok", "used_transactions_count": 1e99})"};
    for (const std::string& reply : hostile) {
        replies["/transactions_unused_get"] = reply;
        http.transfers.clear();
        StartAgain();
        Run(20);
        EXPECT_EQ(Sent("/transactions_unused_get").size(), 3u) << reply.substr(0, 80);
        EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
        Stop();
    }
}

// At the second start the server lists order "a" again. Its id is already in the save, so it is
// not rewarded twice.
TEST_F(TransactionManagerTest, ServerThatCannotRedeemKeepsNobodyOut) {
    replies = {{"/transactions_unused_get",
                R"({"result": "ok", "unused_transactions": {"test_silver": [{"order_id": "a"}]}})"},
               {"/transactions_use", R"({"error": "internal"})"}};
    for (int start = 0; start < 2; ++start) {
        Play();
        EXPECT_THAT(Shown(), testing::IsEmpty());
        EXPECT_THAT(sceneCalls, testing::HasSubstr("location.Init"));
        EXPECT_EQ(Delivered(), 1);
        Stop();
    }
}

TEST_F(TransactionManagerTest, CycleGoesOnOnceTheNetworkIsBack) {
    Play();
    serverIsDown = true;
    game->TransactionManager->LoadTransaction();
    Run(10);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
    serverIsDown = false;
    Run(10);
    EXPECT_THAT(Shown(), testing::IsEmpty());
    // One at the start, three while the server was down, and one after it came back.
    EXPECT_EQ(Sent("/transactions_unused_get").size(), 5u);
}

// LoadTransaction is called while the redeem is still waiting, and must neither lose the goods nor
// deliver them again.
TEST_F(TransactionManagerTest, RedeemThatIsQueuedAtAReconnectStillDelivers) {
    Play();
    TransactionManager& transactions = *game->TransactionManager;
    transactions.AddTransaction("test_silver", "a", 0);
    transactions.UseAllUnusedTransaction();
    transactions.LoadTransaction();
    Run(10);
    EXPECT_EQ(Delivered(), 1);
}

TEST_F(TransactionManagerTest, SaveWithTheGoodsIsUploadedUntilTheServerHasIt) {
    Play();
    replies = {{"/set", "busy"}, {"/transactions_use", "busy"}};  // each redeem drops the queued upload
    game->TransactionManager->AddTransaction("test_silver", "order-a", 0);
    game->TransactionManager->UseAllUnusedTransaction();
    Run(5);
    replies.erase("/transactions_use");
    Run(10);
    replies.clear();
    Run(5);
    const auto uploads = Sent("/set");
    // The last form field holds the encoded save. It must contain the order id, which is stored
    // along with the goods.
    EXPECT_THAT(SaveRing::DecodeText(uploads.back().form.back().second), testing::HasSubstr("order-a"));
    Run(10);
    // Once the server has accepted the save, it is not sent again.
    EXPECT_EQ(Sent("/set").size(), uploads.size());
}

}  // namespace
}  // namespace game
