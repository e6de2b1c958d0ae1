#include "GameApi.h"
#include "design/RawNodeExtension.h"
#include "tests/support/TempFolder.h"

#include <fstream>

namespace {

using testing::HasSubstr;

struct GameApiTest : testing::Test {
    void Restart() { api.emplace(file, std::set<std::string>{"silver"}); }
    std::string Call(const std::string& path, const GameApi::Form& form = {}) {
        return api->Handle(path, form, 77);
    }
    std::string Link(const char* account, const char* method, const char* key = "secret") {
        return Call(
            std::string("/battle/") + account,
            {{"social", "google"}, {"social_uid", "ila"}, {"social_auth_key", key}, {"method", method}});
    }
    std::string Pay(const char* account, const char* item, const char* payload = R"({"product":"silver"})") {
        return Call(std::string("/main/") + account + "/transaction_pay",
                    {{"item", item}, {"order", "o1"}, {"payload", payload}});
    }

    test::TempFolder folder;
    std::filesystem::path file = folder.Path() / "server.sqlite";
    std::optional<GameApi> api{std::in_place, file, std::set<std::string>{"silver"}};
};

TEST_F(GameApiTest, SaveSurvivesARestartAndNeedsItsAuth) {
    const auto account = platform::ParseJson(Call("/battle/1/")).AsNode();
    const std::string base = "/main/" + game::RawNodeExtension::GetString(account, "uid", "") + "/";
    const std::string auth = game::RawNodeExtension::GetString(account, "auth", "");
    EXPECT_EQ(Call(base + auth + "/set", {{"data", "it's'); DROP"}}), R"({"result":"ok"})");
    Restart();
    for (const char* call :
         {"set", "get", "transaction_pay", "transactions_unused_get", "transactions_use"}) {
        EXPECT_EQ(Call(base + "wrong/" + call, {{"data", "x"}}), R"({"error":"auth"})") << call;
    }
    EXPECT_EQ(Call(base + auth + "/get"), R"({"result":"ok","data":"it's'); DROP"})");
    using enum std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), owner_read | owner_write);
}

TEST_F(GameApiTest, CorruptDatabaseIsMovedAsideAndPlayersRegisterAgain) {
    api.reset();
    std::ofstream(file) << std::string(4096, 'x');
    Restart();
    EXPECT_EQ(Call("/main/a/key/set", {{"data", "x"}}), R"({"result":"ok"})");
    Restart();
    EXPECT_EQ(Call("/main/a/other/get"), R"({"error":"auth"})");
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".corrupt"));
}

TEST_F(GameApiTest, DamageInsideTheDatabaseIsFoundByACall) {
    const GameApi::Form save = {{"data", std::string(100'000, 'x')}};
    Call("/main/a/key/set", save);
    api.reset();
    std::fstream damage(file, std::ios::in | std::ios::out | std::ios::binary);
    damage.seekp(4096);  // the first page, with the schema, stays sound
    damage << std::string(std::filesystem::file_size(file) - 4096, 'x') << std::flush;
    Restart();
    EXPECT_EQ(Call("/main/a/key/set", save), R"({"result":"ok"})");
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".corrupt"));
}

TEST_F(GameApiTest, LinkHandsOutItsAccountToItsCredentialOnly) {
    EXPECT_EQ(Link("a/key", "get"), R"({"error":"notfound"})");
    Link("a/key", "bind");
    EXPECT_EQ(Link("b/key", "get", "guess"), R"({"error":"denied"})");
    EXPECT_EQ(Link("b/key", "bind", "guess"), R"({"error":"denied"})");
    Link("b/key", "unbind");
    EXPECT_EQ(Link("b/key", "get"), R"({"uid":"a","auth":"key"})");
    Link("a/key", "unbind");
    EXPECT_EQ(Link("b/key", "get"), R"({"error":"notfound"})");
}

TEST_F(GameApiTest, OrderCountsOnceAndIsListedUntilItIsUsed) {
    EXPECT_THAT(Pay("a/key", "gold", R"({"product":"gold"})"), HasSubstr("bad_order"));
    EXPECT_THAT(Pay("a/key", "silver", "null"), HasSubstr("bad_order"));
    EXPECT_THAT(Pay("a/key", "silver"), HasSubstr("ok"));
    EXPECT_THAT(Pay("b/key", "silver"), HasSubstr("already_exists"));
    Call("/main/b/key/transactions_use");
    EXPECT_THAT(Call("/main/a/key/transactions_unused_get"),
                HasSubstr(R"({"silver":[{"order_id":"o1","purchaise_time":77}]})"));
    Call("/main/a/key/transactions_use");
    EXPECT_THAT(Call("/main/a/key/transactions_unused_get"),
                HasSubstr(R"("unused_transactions":{},"used_transactions":{},"used_transactions_count":1)"));
}

TEST_F(GameApiTest, MalformedPathsAreRefused) {
    for (const char* path :
         {"/main/", "/main/a", "/main///get", "/battle/a", "/main/a/key/get/more", "/main/a/key/"}) {
        EXPECT_THAT(Call(path), HasSubstr("error")) << path;
    }
}

}  // namespace
