/*
 * Runs purchases against a server that can lose replies or fail, and counts the goods that arrive.
 * The tests disturb a purchase by ending the game, restoring a save, handing the purchase over
 * again or filling the disk, and then expect its goods exactly once. The server's orders and the
 * device's store belong to the fixture, so they outlast a restart of the game.
 */
#include "app/purchases/PaymentsManager.h"
#include "app/purchases/TransactionManager.h"
#include "app/save/CryptoManager.h"
#include "app/save/SaveRing.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/FullDisk.h"
#include "tests/support/StartupTest.h"

namespace game {
namespace {

/// Buys 100 silver at a time from a server that keeps the orders.
struct ExactlyOnceTest : StartupTest {
    ExactlyOnceTest() {
        device.store.products = {{"test_silver", 4.99, "$4.99", "USD"}};
        server = [this](const HttpRequest& request) -> std::optional<std::string> {
            const std::string call = request.address.substr(request.address.rfind('/') + 1);
            if (!call.starts_with("transaction")) return {};
            // Returns before Handle is reached, so the server does not record the order and can
            // still accept it as new later.
            if (isFailing && call == "transaction_pay") return R"({"error":"internal"})";
            const std::string reply = Handle(call, request);
            // The exchange clears lostReply when it matches the call. With "transaction_pay" set,
            // the first such call gets an empty reply and the next one a real reply.
            return std::exchange(lostReply, call == lostReply ? "" : lostReply) == call ? "" : reply;
        };
    }
    std::string Handle(const std::string& call, const HttpRequest& request) {
        if (call == "transaction_pay") {
            // The order number is the last field of the form that PaymentsManager sends; a field
            // added after it there would become the key here. A known order is left as it is and
            // gives already_exists.
            const bool isNew = isUsed.emplace(request.form.back().second, false).second;
            return isNew ? R"({"result":"ok"})" : R"({"result":"already_exists"})";
        }
        std::string unused;
        for (auto& [order, used] : isUsed) {
            // An order is listed before it is marked, so transactions_use replies with the orders
            // it redeems, and a repeated call gets an empty list.
            if (!used) unused += (unused.empty() ? "" : ",") + (R"({"order_id":")" + order + "\"}");
            used = used || call == "transactions_use";
        }
        return R"({"result":"ok","unused_transactions":{"test_silver":[)" + unused + "]}}";
    }
    void Buy() {
        game->PaymentsManager->BuyItem("test_silver", [](auto&) {}, [](auto&) {});
    }
    // A pack adds 100, so an amount of 200 means two purchases.
    int Arrived() const { return static_cast<int>(game->Player()->Resources()["donut"].Amount()) / 100; }

    std::map<std::string, bool> isUsed;  // by order
    std::string lostReply;               // of the next such call, which takes effect all the same
    bool isFailing = false;              // verifies nothing
};

TEST_F(ExactlyOnceTest, KilledOrClosedAtAnyMomentAndWithLostReplies) {
    Play();
    int bought = 0;
    for (const char* lost : {"", "transaction_pay", "transactions_use"}) {
        for (double seconds = 0; seconds < 6; seconds += 0.25) {
            SCOPED_TRACE(testing::Message() << "lost reply: " << lost << ", ended after " << seconds << " s");
            lostReply = lost;
            Buy();
            Run(seconds);
            // Every second run ends through OnApplicationQuit, the others just stop. With 24
            // moments for each of the 3 values, this makes 72 purchases.
            if (++bought % 2 == 0) game->OnApplicationQuit();
            Stop();
            // The run may have ended before any reply was lost, and the next one is to meet a
            // server that loses nothing.
            lostReply.clear();
            Play();
            Run(4);
            ASSERT_EQ(Arrived(), bought);
            ASSERT_TRUE(device.store.unconfirmed.empty());
        }
    }
}

TEST_F(ExactlyOnceTest, LostRepliesAreNotWorthARestart) {
    Play();
    for (const char* lost : {"transaction_pay", "transactions_use"}) {
        lostReply = lost;
        Buy();
        Run(10);
    }
    EXPECT_EQ(Arrived(), 2);
}

TEST_F(ExactlyOnceTest, FailingServerHoldsUpOneOrderAndNoUpload) {
    Play();
    const NodePtr save = game->CryptoManager->GetData(game->References());
    isFailing = true;
    const std::function<void()> events[] = {
        [] {},
        [&] { game->ModalDialogsManager->ConnectionLostDialog->Reconnect.Raise(); },
        [&] { game->ReloadProgress(save); },
        [&] {
            Stop();
            Play();
        },
    };
    Buy();
    for (const auto& event : events) {
        event();
        Run(10);
        FinishSwitch();
        Buy();
        // The first order is still unverified, so BuyItem refuses each further one and the store
        // sees a single purchase.
        EXPECT_EQ(device.store.bought.size(), 1u);
    }
    const size_t uploads = Sent("/set").size();
    game->Player()->ImportantSave();
    Run(5);
    EXPECT_GT(Sent("/set").size(), uploads);
    isFailing = false;
    Run(10);
    EXPECT_EQ(Arrived(), 1);
    EXPECT_TRUE(device.store.unconfirmed.empty());
    EXPECT_FALSE(game->PaymentsManager->IsPaying());
}

TEST_F(ExactlyOnceTest, VerifiedWhileARestoreLoads) {
    Play();
    // Taken before the purchase, so goods counted at the end were delivered after the restore and
    // not loaded with it.
    const std::string save = SaveRing::Encode(game->CryptoManager->GetCurrentSave());
    replies["/get"] = "";
    Buy();
    game->CryptoManager->LoadProgress("8", "other");
    Run(8);
    replies["/get"] = R"({"result":"ok","data":")" + save + "\"}";
    Run(30);
    EXPECT_EQ(Arrived(), 1);
    EXPECT_TRUE(device.store.unconfirmed.empty());
}

TEST_F(ExactlyOnceTest, HandedOverTwiceAndFetchedMeanwhile) {
    Play();
    for (double seconds = 0; seconds < 4; seconds += 0.25) {
        const int before = Arrived();
        Buy();
        // A copy, since the entry leaves the store's list once the purchase is confirmed.
        const Store::Purchase purchase = device.store.unconfirmed.back();
        Run(seconds);
        device.store.Bought.Raise(purchase);
        game->TransactionManager->LoadTransaction();  // as a reconnect does
        Run(12);
        EXPECT_EQ(Arrived(), before + 1) << seconds;
    }
}

TEST_F(ExactlyOnceTest, NothingIsConfirmedOrRedeemedBeforeItsGoodsAreSaved) {
    Play();
    test::ExpectError("the save could not be written");
    {
        const test::FullDisk full;
        Buy();
        Run(10);
        EXPECT_EQ(Arrived(), 1);
        EXPECT_TRUE(device.store.confirmed.empty());
        // The lookup throws for an unknown order, so this also shows that the server has verified
        // it.
        EXPECT_FALSE(isUsed.at("order-1"));
        Stop();
    }
    // A stream's error flag stays set after a failed write until it is cleared.
    clearerr(stderr);
    Play();
    Run(4);
    // The goods of the first run were never saved, so the repeated delivery brings the count to 1
    // and not to 2.
    EXPECT_EQ(Arrived(), 1);
    EXPECT_TRUE(isUsed.at("order-1"));
}

}  // namespace
}  // namespace game
