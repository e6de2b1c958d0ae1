/*
 * Drives the desktop device services through their public interfaces, with preferences kept in a
 * temporary folder. The fixture holds one Preferences object and can replace the Device built on
 * it, which plays the next start of the game while saved purchases and accounts remain. Requests
 * only queue their answers, so the tests call `Device::Update` before they look at a result.
 */
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "tests/support/TempFolder.h"

#include <fstream>

namespace platform {
namespace {

class DesktopDeviceTest : public testing::Test, public Tracked {
 protected:
    // Members are initialised in their order of declaration, so `preferences` must stay above
    // `device`, which is built from it here.
    Device Start() {
        return MakeDesktopDevice({preferences, [this] { hasQuit = true; }, "1.0"});
    }

    test::TempFolder folder;
    Preferences preferences{folder.Path() / "preferences.json"};
    bool hasQuit = false;
    Device device = Start();
};

TEST_F(DesktopDeviceTest, UrlReachesTheBrowserAsOneArgument) {
    // The script records its argument count and first argument, then renames the finished file, so
    // that the polling loop below cannot read half of it.
    folder.Write("xdg-open",
                 "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" > \"$0.new\"; mv \"$0.new\" \"$0.called\"\n");
    std::filesystem::permissions(folder.Path() / "xdg-open", std::filesystem::perms::owner_all);
    const std::string path = getenv("PATH");
    setenv("PATH", (folder.Path().string() + ":" + path).c_str(), 1);
    // A shell would expand `$(id)` and split the command at `;` and `&`. The expected `1|` shows
    // that a single intact argument arrived.
    const std::string address = "https://example.org/?a=$(id);b='c'&d=\"e\"";
    EXPECT_TRUE(device.system->OpenUrl(address));
    std::optional<std::string> called;
    for (int i = 0; i < 2000 && !called; ++i, usleep(1000))
        called = ReadFile(folder.Path() / "xdg-open.called");
    EXPECT_EQ(called, "1|" + address + "|");

    std::filesystem::remove(folder.Path() / "xdg-open.called");
    EXPECT_FALSE(device.system->OpenUrl("file:///etc/passwd"));
    EXPECT_FALSE(device.system->OpenUrl("--version"));
    // The environment belongs to the whole process, so later tests need the old value back.
    setenv("PATH", path.c_str(), 1);
}

TEST_F(DesktopDeviceTest, PermissionIsGrantedInTheNextFrame) {
    std::vector<bool> answer;
    device.permissions->Answered.Add(this, [&](const std::vector<bool>& granted) { answer = granted; });
    device.permissions->Request({"a", "b"});
    EXPECT_TRUE(answer.empty());
    device.Update();
    EXPECT_EQ(answer, std::vector<bool>({true, true}));
    EXPECT_EQ(device.permissions->Check("a"), Permissions::Status::Granted);
}

TEST_F(DesktopDeviceTest, PurchaseIsRedeliveredUntilConfirmed) {
    std::vector<std::string> orders;
    const NodePtr products = ParseJson(R"({"coins": {"price": 1.99}})").AsNode();
    const auto open = [&] {
        // The new store has no subscribers yet, so the handler is added before Start and Update
        // can deliver anything.
        device = Start();  // the next start of the game
        device.store->Bought.Add(this, [&](const Store::Purchase& purchase) {
            EXPECT_EQ(purchase.product, "coins");
            EXPECT_TRUE(ParseJson(purchase.receipt).AsNode()->Contains("Payload"));
            orders.push_back(purchase.order);
        });
        device.store->Start(products);
        device.Update();
    };
    open();
    EXPECT_EQ(device.store->Find("coins")->priceText, "1.99 EUR");
    EXPECT_EQ(device.store->Find("gold"), nullptr);
    device.store->Buy("coins", "player-7");
    device.Update();
    ASSERT_EQ(orders.size(), 1u);

    open();
    EXPECT_EQ(orders, std::vector<std::string>({orders[0], orders[0]}));
    device.store->Confirm(orders[0]);
    open();
    EXPECT_EQ(orders.size(), 2u);

    // Only `e` has both a product name and a receipt, so it alone is delivered, as the third
    // order.
    preferences.SetString("store_unconfirmed",
                          R"({"a": 5, "b": null, "c": {"product": "coins"}, "d": {"product": 7},
        "e": {"product": "coins", "receipt": "{\"Payload\": \"\"}"}})");
    open();
    EXPECT_EQ(orders.back(), "e") << "damaged entries are skipped";
    preferences.SetString("store_unconfirmed", "}{");
    open();
    EXPECT_EQ(orders.size(), 3u);
}

TEST_F(DesktopDeviceTest, AccountIsRememberedAfterFirstSignIn) {
    std::vector<bool> results;
    const auto signIn = [&](bool isSilent) {
        device.platformAccount->SignIn(isSilent, [&](bool done) { results.push_back(done); });
        device.Update();
    };
    // A silent attempt fails while no account is known. After one open sign-in it succeeds, even
    // after a restart: false, true, true.
    signIn(true);
    signIn(false);
    const std::string id = device.platformAccount->Id();
    device = Start();
    signIn(true);
    EXPECT_EQ(results, std::vector<bool>({false, true, true}));
    EXPECT_EQ(device.platformAccount->Id(), id);
    EXPECT_FALSE(device.socialAccount->IsSignedIn());
}

TEST_F(DesktopDeviceTest, SecretsStayOutOfTheLog) {
    std::string log;
    const int sink = AddLogSink([&](LogLevel, std::string_view text) { log += text; });
    std::string credential;
    device.platformAccount->SignIn(false, [](bool) {});
    device.platformAccount->RequestCredential([&](int, const std::string& secret) { credential = secret; });
    device.analytics->Start(ParseJson(R"({"key": "app-secret"})").AsNode());
    device.analytics->Send("ads", ParseJson(R"({"action": "full"})").AsNode());
    device.Update();
    // The sink refers to a local string, so it is removed before the assertion below can leave the
    // test.
    RemoveLogSink(sink);
    ASSERT_FALSE(credential.empty());
    EXPECT_EQ(log, "analytics: ads {\"action\":\"full\"}");
}

}  // namespace
}  // namespace platform
