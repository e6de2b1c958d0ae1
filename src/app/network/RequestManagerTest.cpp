/*
 * Exercises RequestManager with transfers that the tests answer, fail or silence by hand while
 * stepping through frames. The transfers are listed in the order they started, and the callbacks
 * record their texts in the order they ran, so one comparison checks both content and order. An
 * answer takes effect in the next frame, when the manager polls. PingTest builds on the same
 * fixture and adds the ping cycle with its two events.
 */
#include "app/network/RequestManager.h"
#include "tests/support/ExpectedLog.h"
#include "tests/support/RootTest.h"

namespace game {
namespace {

using testing::ElementsAre;

struct RequestManagerTest : test::RootTest {
    /// Sends a request whose callbacks record "name reply" and "name! error".
    void Send(const std::string& name, double delay, bool isQueue = true) {
        manager->SendGetRequest(
            static_cast<float>(delay), "http://game/", name, {},
            [this, name](const std::string& reply) { calls.push_back(name + " " + reply); },
            [this, name](const std::string& error) { calls.push_back(name + "! " + error); }, isQueue);
    }
    std::vector<std::string> Addresses() const {
        std::vector<std::string> addresses;
        for (const auto& transfer : http.transfers) addresses.push_back(transfer->request.address);
        return addresses;
    }

    RequestManager* manager = Make<RequestManager>();
    // A success leaves two entries, such as "a yes" and "a! ", because the error callback also
    // runs, with empty text.
    std::vector<std::string> calls;
};

TEST_F(RequestManagerTest, QueuedRequestsRunSeriallyWithDelay) {
    Send("a", 1);
    Send("b", 1);
    // "a" starts at once despite its delay of 1 second, because the delay clock begins at 1.
    Frame();
    ASSERT_THAT(Addresses(), ElementsAre("http://game/a"));
    Frames(8);
    EXPECT_EQ(http.transfers.size(), 1u) << "the first one has not ended";
    http.transfers[0]->Answer("yes");
    // The first of these frames notices the answer and restarts the delay clock. With frames of
    // 0.25 s it reads 1.0 after the fourth, so "b" starts in the fifth.
    Frames(4);
    EXPECT_THAT(calls, ElementsAre("a yes", "a! "));
    EXPECT_EQ(http.transfers.size(), 1u);
    Frame();
    EXPECT_THAT(Addresses(), ElementsAre("http://game/a", "http://game/b"));
}

TEST_F(RequestManagerTest, ImmediateRequestsRunInParallel) {
    Send("queued", 0);
    Frame();
    // The delay of 5 has no effect on an immediate request.
    Send("a", 5, false);
    Send("b", 5, false);
    Frame();
    ASSERT_EQ(http.transfers.size(), 3u);
    // "b" is answered before "a", yet the callbacks below come in starting order.
    http.transfers[2]->Answer("2");
    http.transfers[1]->Fail("no line");
    Frame();
    EXPECT_THAT(calls, ElementsAre("a ", "a! no line", "b 2", "b! "));
}

TEST_F(RequestManagerTest, ThrowingCallbackRunsOnceAndBlocksNothing) {
    // Covers both paths, since queued and immediate requests are finished by different methods.
    for (const bool isQueue : {true, false}) {
        manager->SendGetRequest(
            0, "http://game/", "bad", {}, [](const std::string&) { throw std::runtime_error("broken"); },
            [this](const std::string&) { calls.push_back("end"); }, isQueue);
        Frame();
        test::ExpectError("broken");
        http.transfers.back()->Answer("yes");
        // The second frame would expose a request that is called back again, as an extra "end".
        Frames(2);
    }
    Send("next", 0);
    Frame();
    http.transfers.back()->Answer("yes");
    Frame();
    EXPECT_THAT(calls, ElementsAre("end", "end", "next yes", "next! "));
}

TEST_F(RequestManagerTest, ClearSaveRequestDropsOnlyQueuedUploads) {
    for (const char* name : {"/set", "/set", "/get", "/set"}) Send(name, 0);
    // Starts the first "/set", which takes it out of the queue and so out of reach of
    // ClearSaveRequest.
    Frame();
    manager->ClearSaveRequest();
    // The rounds finish "/set", start "/get", finish it, and would start a third request. An
    // upload left in the queue would therefore show up in the addresses.
    for (int i = 0; i < 4; ++i) {
        http.transfers.back()->Answer("ok");
        Frame();
    }
    EXPECT_THAT(Addresses(), ElementsAre("http://game//set", "http://game//get"));
}

TEST_F(RequestManagerTest, OnlyDownloadsFailOnHttpErrorStatus) {
    // One function serves as both callbacks, so each request adds a pair to the list: reply, then
    // error.
    const auto reply = [this](const std::string& text) { calls.push_back(text); };
    manager->SendGetRequest(0, "http://game", "", {{"a", "1"}, {"b", "2"}}, reply, reply, false);
    manager->SendPostRequest(0, "http://game", "/set", {{"data", "x"}}, reply, reply, false);
    manager->SendGetDownloadRequest(0, "http://game", "", {{"c", "3"}}, reply, reply, false);
    manager->SendGetDownloadBytesRequest(
        0, "http://game", [this](const std::string* bytes) { calls.push_back(bytes ? *bytes : "none"); },
        reply, false);
    Frame();
    EXPECT_THAT(Addresses(),
                ElementsAre("http://game?a=1&b=2", "http://game/set", "http://game?c=3", "http://game"));
    EXPECT_EQ(http.transfers[1]->request.form, (Request::Parameters{{"data", "x"}}));
    for (const auto& transfer : http.transfers) transfer->Answer("missing", 404);
    Frame();
    const std::string status = "the server answered with status 404";
    // GET and POST deliver the 404 body with no error. The text download gives empty text and the
    // status, the binary one a null pointer and the status.
    EXPECT_THAT(calls, ElementsAre("missing", "", "missing", "", "", status, "none", status));
}

TEST_F(RequestManagerTest, SilentRequestFreesTheQueueAfterThirtySeconds) {
    Send("hung", 0);
    Send("next", 0);
    Frame();
    // 29 seconds stay below the idle limit of 30; the further second below reaches it.
    http.transfers[0]->BeSilent(29);
    Frame();
    EXPECT_TRUE(calls.empty());
    http.transfers[0]->BeSilent(1);
    // The first frame cancels the silent request and calls back, the second starts "next".
    Frames(2);
    EXPECT_THAT(calls, ElementsAre("hung ", "hung! lost_connection"));
    EXPECT_TRUE(http.transfers[0]->IsCancelled());
    EXPECT_THAT(Addresses(), ElementsAre("http://game/hung", "http://game/next"));
}

// The frame in the constructor sends the first ping, so each test begins with a ping in flight to
// the first address.
struct PingTest : RequestManagerTest {
    PingTest() {
        manager->OnUpdateServerTs.Add(this->manager, [this](double ts) { times.push_back(ts); });
        manager->HasConnectionChange.Add(this->manager, [this](bool has) { changes.push_back(has); });
        manager->SetTsUrl({"http://one", "http://two"});
        Frame();
    }
    /// Completes the current ping and runs frames until the next one starts.
    void Answer(const char* text) {
        text ? http.transfers.back()->Answer(text) : http.transfers.back()->Fail("gone");
        const size_t before = http.transfers.size();
        // With frames of 0.25 s the next ping starts in the 13th frame. The bound keeps a ping
        // that never comes from hanging the test.
        for (int frames = 0; http.transfers.size() == before && frames < 14; ++frames) Frame();
    }

    std::vector<double> times;
    std::vector<bool> changes;
};

TEST_F(PingTest, PingsAtOnceAndThenEveryThreeSeconds) {
    ASSERT_EQ(http.transfers.size(), 1u);
    // Far more than one ping interval passes, but the unanswered ping holds back the next.
    Frames(40);
    EXPECT_EQ(http.transfers.size(), 1u) << "never two at a time";
    // The trailing newline checks that whitespace around the number is accepted.
    http.transfers[0]->Answer("1700000000\n");
    Frames(12);
    EXPECT_EQ(http.transfers.size(), 1u);
    Frames(2);
    EXPECT_EQ(http.transfers.size(), 2u);
    EXPECT_THAT(times, ElementsAre(1700000000.0));
    EXPECT_EQ(manager->ServerTs(), 1700000000);
}

TEST_F(PingTest, PingHasShortTimeout) {
    Send("/get", 0);
    Frame();
    EXPECT_LE(http.transfers[0]->request.timeout, 15);
    EXPECT_EQ(http.transfers[1]->request.timeout, 300) << "other requests may take their time";
}

TEST_F(PingTest, NonNumericReplyStillCountsAsContact) {
    // Raises the count to 1 first, so that the reset by the replies below can be seen.
    Answer(nullptr);
    EXPECT_EQ(manager->CountFail(), 1);
    // Zero and negative numbers, trailing letters, markup, a number too large for 64 bits and
    // empty text are all no usable time.
    for (const char* text : {"0", "-5", "12x", "<html>", "99999999999999999999", ""}) Answer(text);
    EXPECT_EQ(manager->CountFail(), 0);
    EXPECT_TRUE(times.empty());
}

TEST_F(PingTest, SeventhFailureGoesOfflineUntilNextContact) {
    for (int i = 0; i < 6; ++i) Answer(nullptr);
    EXPECT_TRUE(manager->HasNetwork());
    EXPECT_EQ(manager->CountFail(), 6);
    Answer(nullptr);
    // An eighth failure must not raise a second offline event.
    Answer(nullptr);
    EXPECT_FALSE(manager->HasNetwork());
    Answer("5");
    EXPECT_THAT(changes, ElementsAre(false, true));
}

TEST_F(PingTest, FailureRotatesPingUrl) {
    Answer(nullptr);
    Answer(nullptr);
    Answer(nullptr);
    Answer("5");
    // Three failures move the index 0, 1, 0, 1; the success then stays on the second address.
    EXPECT_THAT(Addresses(),
                ElementsAre("http://one", "http://two", "http://one", "http://two", "http://two"));
}

}  // namespace
}  // namespace game
