/*
 * Runs whole game starts against a scripted server and device to check how an account is obtained,
 * replaced, repaired, linked to an outside sign-in and restored. Canned replies are chosen by a
 * part of the address, and a server function can answer a request itself or return nothing to
 * leave it to them. Stop followed by Play is a restart on the same save folder, so state that must
 * survive is checked after that pair of calls.
 */
#include "app/accounts/SocialService.h"
#include "app/accounts/SocialServices.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/save/CryptoManager.h"
#include "platform/base/text/FillText.h"
#include "tests/support/StartupTest.h"
#include "world/player/SocialConnect.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr const char* LinkUrl = "http://battle/7/secret";

struct AccountsTest : StartupTest {
    SocialService& Platform() const { return *game->SocialServices->PlatfromService(); }
    /// The "method" of each request to the sign-in server.
    std::vector<std::string> Methods() const {
        std::vector<std::string> methods;
        // Relies on the method being the last field of the form.
        for (const HttpRequest& request : Sent(LinkUrl)) methods.push_back(request.form.back().second);
        return methods;
    }
};

TEST_F(AccountsTest, UnusableAccountRepliesAreRetriedAndTheTokenIsNeverLogged) {
    StartAgain();
    // No reply holds a usable pair: nothing, a list, a missing auth, a uid that would alter the
    // URL path, and a uid that is a node. Each must lead to another request and leave the server
    // URL empty.
    for (const char* reply :
         {"", "[1]", R"({"uid":"7"})", R"({"uid":"../admin","auth":"x"})", R"({"uid":{},"auth":"x"})"}) {
        replies["/battle/1/"] = reply;
        Run(4);
        EXPECT_EQ(game->UrlServer(), "") << reply;
    }
    // The notice comes with the 16th failure. The rounds above stay below that, and the longer run
    // that follows reaches it.
    EXPECT_THAT(Shown(), testing::IsEmpty());
    Run(10);
    EXPECT_THAT(Shown(), ElementsAre("ConnectionNotFound"));
    // A uid sent as a number is accepted as well, and the notice must close once the account
    // works.
    replies["/battle/1/"] = R"({"uid":7,"auth":"secret"})";
    Run(10);
    EXPECT_EQ(game->UrlServer(), "http://main/7/secret");
    EXPECT_THAT(Shown(), testing::IsEmpty());
    EXPECT_THAT(log, Not(HasSubstr("secret")));
    EXPECT_THAT(log, Not(HasSubstr("credential")));

    Stop();
    // Counted between the runs, so that a single new account request in the second one would show.
    const size_t requests = Sent("/battle/1/").size();
    Play();
    EXPECT_EQ(Sent("/battle/1/").size(), requests) << "the saved account is kept";
}

TEST_F(AccountsTest, OnlyANewAccountThatTheServerNeverAcceptedIsReplaced) {
    int accounts = 0;
    // Each account request gets the next number: first uid 1 with auth x1, which the main server
    // refuses throughout, then uid 2 with x2, which is left to the normal replies.
    server = [&](const HttpRequest& request) -> std::optional<std::string> {
        if (request.address == "http://battle/1/")
            return FillText(R"({"uid":{0},"auth":"x{0}"})", ++accounts);
        if (request.address.starts_with("http://main/1/")) return R"({"error":"auth"})";
        return {};
    };
    Play();
    Run(5);
    FinishSwitch();
    EXPECT_EQ(game->Player()->Uid(), "2");
    EXPECT_THAT(steps, testing::EndsWith("8"));
    EXPECT_THAT(Shown(), testing::IsEmpty());
    game->OnApplicationQuit();
    Stop();
    server = nullptr;
    // Account 2 now comes from the save, not from a registration in this run, so a refusal must
    // not replace it.
    replies["/transactions_unused_get"] = R"({"error":"auth"})";
    Play();
    EXPECT_EQ(game->Player()->Uid(), "2") << "it is an older one";

    Stop();
    // An empty folder makes the next start register a new account again.
    std::filesystem::remove_all(folder.Path());
    std::filesystem::create_directory(folder.Path());
    replies.clear();
    StartAgain();
    while (game->UrlServer().empty()) Run(0.25);
    // The server goes away once the account has its URL and comes back with a refusal. The account
    // was registered in this run, yet it must stay, as it no longer counts as untried.
    serverIsDown = true;
    Run(10);
    serverIsDown = false;
    replies["/transactions_unused_get"] = R"({"error":"auth"})";
    Run(20);
    EXPECT_EQ(game->Player()->Uid(), "7") << "a save was accepted";
}

TEST_F(AccountsTest, RefusedAccountOfADamagedSaveIsReadFromAnOlderOne) {
    server = [](const HttpRequest& request) -> std::optional<std::string> {
        // On the main server only the undamaged pair is known; requests to other hosts are left to
        // the normal replies.
        const bool isKnown = !request.address.starts_with("http://main/") ||
                             request.address.starts_with("http://main/7/secret/");
        return isKnown ? std::nullopt : std::optional(R"({"error":"auth"})");
    };
    // Two kinds of damage: one wrong letter in the auth, and a lost uid beside an intact auth.
    // Quitting writes the damaged pair to the newest save, while an older one still has the good
    // pair.
    for (const auto& [uid, auth] : {std::pair("7", "secreu"), std::pair("?", "secret")}) {
        Play();
        game->Player()->SetAuth(uid, auth);
        game->OnApplicationQuit();
        Stop();
        Play();
        EXPECT_EQ(game->UrlServer(), "http://main/7/secret");
        EXPECT_THAT(steps, testing::EndsWith("8"));
        EXPECT_THAT(Shown(), testing::IsEmpty());
        Stop();
    }

    // Now older saves hold the damaged ones. Another error than a refusal must bring none of them back.
    bool hasAsked = false;
    server = [&](const HttpRequest& request) -> std::optional<std::string> {
        // Only the first request to the main server gets the error. Requests to other hosts return
        // before the exchange and so don't use it up.
        if (!request.address.starts_with("http://main/") || std::exchange(hasAsked, true)) return {};
        return R"({"error":"missing"})";
    };
    Play();
    EXPECT_TRUE(hasAsked);
    EXPECT_EQ(game->UrlServer(), "http://main/7/secret");
}

TEST_F(AccountsTest, StartBindsAnUnknownOutsideAccountAndUnbindingEndsThePrompt) {
    replies[LinkUrl] = R"({"error":"notfound"})";
    Play();
    // The "notfound" reply to "get" means that no game account is linked yet, which leads to
    // "bind".
    EXPECT_THAT(Methods(), ElementsAre("get", "bind"));
    EXPECT_TRUE(Platform().IsConnected());
    EXPECT_EQ(game->Player()->SocialConnect().Data(TypeSocial::GPGS).Name(), "Ila");

    Platform().UnbindService(nullptr);
    Run(5);
    EXPECT_FALSE(Platform().IsLoggedIn());
    Stop();
    Play();
    // This is still the alert of the first start. The second start neither prompts nor sends
    // anything after "unbind".
    EXPECT_EQ(device.alerts.shown.size(), 1u);
    EXPECT_THAT(Methods(), ElementsAre("get", "bind", "unbind"));
}

TEST_F(AccountsTest, MissingCredentialFailsTheBindingButNotTheNextOne) {
    // A status other than 0 and -1 counts as a failure, so no request may reach the sign-in
    // server.
    device.platformAccount.credentialStatus = 4;
    replies[LinkUrl] = R"({"uid":"7","auth":"secret"})";
    Play();
    EXPECT_THAT(Methods(), testing::IsEmpty());
    device.platformAccount.credentialStatus = -1;
    std::string results;
    // The refused second call completes at once, before the first has its answer, which is why the
    // minus comes first.
    for (int i = 0; i < 2; ++i)
        Platform().BindAndLogin(true, nullptr, [&](bool ok) { results += ok ? '+' : '-'; });
    Run(3);
    EXPECT_EQ(results, "-+") << "the second call is refused while the first is under way";
}

TEST_F(AccountsTest, DecliningAnotherProgressSignsOutAtTheNextStart) {
    // The outside account belongs to uid 8 while the profile has another, so the player is asked
    // which progress to load.
    replies[LinkUrl] = R"({"uid":"8","auth":"other"})";
    Play();
    ASSERT_THAT(Shown(), ElementsAre("LoadProgress"));
    Dialogs().LoadProgressDialog->NativeReturn();
    Run(5);
    EXPECT_FALSE(Platform().IsConnecting());
    Stop();
    Play();
    EXPECT_THAT(Shown(), testing::IsEmpty());
    EXPECT_FALSE(Platform().IsLoggedIn());
}

TEST_F(AccountsTest, RestoreRetriesTheDownloadAndNeverUploadsTheOldGame) {
    Play();
    // The other account's save is the current one with a changed uid, auth and name, which keeps
    // it loadable.
    const NodePtr other = ParseJson(game->CryptoManager->GetCurrentSave()).AsNode();
    for (const auto& [key, value] : {std::pair("uid", "8"), {"auth", "other"}, {"name", "Restored"}}) {
        RawNodeExtension::GetNode(other, "player")->Set(key, value);
    }
    // An unreadable download must be asked for again, hence more than one request.
    replies["/get"] = "garbage";
    game->CryptoManager->LoadProgress("8", "other");
    Run(4);
    EXPECT_GT(Sent("http://main/8/other/get").size(), 1u);

    replies["/get"] = R"({"result":"ok","data":")" + SaveRing::Encode(WriteJson(other)) + "\"}";
    // Asks for a save every quarter second for 15 seconds while the restore is under way. The old
    // game must not reach account 8 through one of them. There may be no player during the reload.
    for (int i = 0; i < 60; ++i) {
        if (Player* player = game->Player()) player->ImportantSave();
        Run(0.25);
    }
    Run(3);
    EXPECT_EQ(game->Player()->Name(), "Restored");

    // A save without an account waits for a new one instead of going to the last.
    const NodePtr foreign = other->Copy();
    RawNodeExtension::GetNode(foreign, "player")->Remove("uid");
    RawNodeExtension::GetNode(foreign, "player")->Set("name", "Foreign");
    // With this empty reply no new account arrives, so the foreign save stays without one during
    // the run.
    replies["/battle/1/"] = "";
    game->ReloadProgress(foreign);
    Run(20);
    EXPECT_EQ(game->Player()->Name(), "Foreign");
    const std::vector<HttpRequest> uploads = Sent("/8/other/set");
    // Without an upload the loop below would prove nothing.
    ASSERT_FALSE(uploads.empty());
    for (const HttpRequest& upload : uploads)
        EXPECT_THAT(SaveRing::DecodeText(upload.form[0].second), HasSubstr("Restored"));
}

}  // namespace
}  // namespace game
