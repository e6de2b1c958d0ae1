/*
 * Checks purchases from the order to the delivered goods, with a simulated store and server on top
 * of StartupTest. A test sets the server's answers in `replies`, starts a purchase through
 * PaymentsManager or an IPayment, lets time pass with Run, and then compares the recorded
 * outcomes, the orders confirmed to the store, the silver and the open dialogs. Purchases of an
 * earlier start are imitated by raising the store's Bought event directly.
 */
#include "app/purchases/Payment.h"
#include "app/purchases/PaymentsManager.h"
#include "rules/resources/ResourceCollection.h"
#include "shop/model/design/ShopViewDescription.h"
#include "tests/support/StartupTest.h"

namespace game {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

struct PaymentsManagerTest : StartupTest {
    PaymentsManagerTest() {
        device.store.products = {{"test_silver", 4.99, "$4.99", "USD"},
                                 {"silver_purse", 4.99, "$4.99", "USD"}};
    }
    PaymentsManager& Payments() const { return *game->PaymentsManager; }
    void Buy(const std::string& id) {
        // Both callbacks write to the same list, so a test sees order ids and errors in the order
        // they came, and a callback that ran twice would show up as an extra entry.
        const auto record = [this](const std::string& text) { outcomes.push_back(text); };
        Payments().BuyItem(id, record, record);
    }
    // Silver is kept under the resource key "donut".
    int Silver() const { return static_cast<int>(game->Player()->Resources()["donut"].Amount()); }
    Owned<IPayment> PursePayment() const {
        return IPayment::Build(*game, *game->References()
                                           .ShopViews()["1"]
                                           .PacksViewDescriptions()["silver_purse"]
                                           .PaymentDescription());
    }

    std::vector<std::string> outcomes;  // order ids and errors
};

// A refusal by the server is final, too: "bad_order" delivers nothing, yet the purchase is
// confirmed, or the store would hand it over again at every start. "already_exists" counts as
// verified.
TEST_F(PaymentsManagerTest, VerificationReplyDecidesOutcomeAndConfirmation) {
    const struct {
        const char* reply;
        const char* outcome;
        int silver;
    } cases[] = {{R"({"result": "OK"})", "order-1", 100},
                 {R"({"result": "already_exists"})", "order-2", 100},
                 {R"({"result": "bad_order"})", "bad_order", 0}};
    Play();
    for (const auto& it : cases) {
        replies["/transaction_pay"] = it.reply;
        outcomes.clear();
        device.store.confirmed.clear();
        // The silver adds up over the cases, so each one is measured by its difference.
        const int before = Silver();
        Buy("test_silver");
        Run(8);
        EXPECT_THAT(outcomes, ElementsAre(it.outcome));
        EXPECT_EQ(device.store.confirmed.size(), 1u) << it.reply;
        EXPECT_EQ(Silver() - before, it.silver) << it.reply;
        EXPECT_FALSE(Payments().IsPaying());
    }
    // "proof" is the payload of the simulated purchases and must not get into the log.
    EXPECT_THAT(log, Not(HasSubstr("proof")));
}

TEST_F(PaymentsManagerTest, VerificationIsResentUntilAnsweredAndBlocksASecondPurchase) {
    Play();
    Buy("test_silver");
    // None of these replies settles the purchase: empty, malformed, not an object, a server error
    // or an unknown result. The order stays open through all six.
    for (const char* reply :
         {"", "}{", "[]", R"({"error": "missing"})", R"({"error": "internal"})", R"({"result": "later"})"}) {
        replies["/transaction_pay"] = reply;
        Run(4);
    }
    // Refused at once, as the first order is still open; its error therefore comes before
    // "order-1".
    Buy("test_silver");
    replies.clear();
    Run(8);
    EXPECT_THAT(outcomes, ElementsAre("error_already_paying", "order-1"));
    EXPECT_EQ(Silver(), 100);
    using Field = std::pair<std::string, std::string>;
    EXPECT_THAT(
        Sent("/transaction_pay").back().form,
        ElementsAre(Field{"payload", "proof"}, Field{"item", "test_silver"}, Field{"order", "order-1"}));
}

// An unknown product fails without the store, and a sale that the store declines ends as
// "cancel_purchase".
TEST_F(PaymentsManagerTest, StoreFailuresReachTheCallerAndCloseTheOverlay) {
    Play();
    Buy("unknown");
    device.store.sells = false;
    Buy("test_silver");
    Run(1);
    EXPECT_THAT(outcomes, ElementsAre("not_found_player", "cancel_purchase"));

    Payments().Checkout("test_silver", [] { FAIL(); });
    EXPECT_THAT(Shown(), ElementsAre("ActionInProgress"));
    Run(1);
    EXPECT_THAT(Shown(), ElementsAre("ShowMessageNotify"));
}

// The purchases arrive while the game is still starting and have to wait for it. 100 silver for
// the first and 25 for the purse make 125.
TEST_F(PaymentsManagerTest, TwoUnconfirmedPurchasesAtStartAreEachDeliveredOnce) {
    StartAgain();
    device.store.Bought.Raise({"test_silver", "a", "{}"});
    device.store.Bought.Raise({"silver_purse", "b", "{}"});
    Run(30);
    EXPECT_THAT(device.store.confirmed, ElementsAre("a", "b"));
    EXPECT_EQ(Silver(), 125);
}

// The old purchase is delivered and confirmed while the new one is under way, but only the new one
// has callbacks.
TEST_F(PaymentsManagerTest, OlderPurchaseIsNotReportedToTheBuyerOfANewOne) {
    Play();
    Buy("test_silver");
    device.store.Bought.Raise({"silver_purse", "old", "{}"});
    Run(20);
    EXPECT_THAT(device.store.confirmed, ElementsAre("old", "order-1"));
    EXPECT_THAT(outcomes, ElementsAre("order-1"));
}

TEST_F(PaymentsManagerTest, OverlayClosesEvenWhenThePaymentIsGone) {
    Play();
    Owned<IPayment> payment = PursePayment();
    payment->Complete.Add(game, [] { FAIL(); });
    payment->Pay();
    // Disposed before the verification is back: the goods must still arrive and the overlay close,
    // while the Complete listener must not run.
    payment->Dispose();
    Run(8);
    EXPECT_EQ(Silver(), 25);
    EXPECT_THAT(Shown(), IsEmpty());
}

// The last digit shown becomes a nine, so 19.5 gives 19.9 and 758 gives 759, but 10 stays 10.
// Without an amount the store's price is shown as it is.
TEST_F(PaymentsManagerTest, FormerPriceEndsInNine) {
    Play();
    const Owned<IPayment> payment = PursePayment();
    EXPECT_EQ(payment->FormatPrice(), "4.99 USD");
    for (const auto& [amount, text] :
         {std::pair{9.98, "9.99 USD"}, {10, "10 USD"}, {19.5, "19.9 USD"}, {758, "759 USD"}}) {
        EXPECT_EQ(payment->FormatPrice(amount), text);
    }
}

}  // namespace

}  // namespace game
