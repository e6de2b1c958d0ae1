#include "GameApi.h"

#include "design/RawNodeExtension.h"
#include "platform/base/Log.h"
#include "platform/json/Json.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include <openssl/crypto.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

using namespace platform;

namespace {

constexpr size_t LongestId = 256;

std::string Reply(std::initializer_list<std::pair<const char*, JsonValue>> fields) {
    const NodePtr reply = JsonNode::Make();
    for (const auto& [key, value] : fields) reply->Set(key, value);
    return WriteJson(reply);
}
std::string Result(const char* result) { return Reply({{"result", result}}); }
std::string Error(const char* error) { return Reply({{"error", error}}); }

std::string Field(const GameApi::Form& form, const char* name) {
    const auto field = form.find(name);
    return field == form.end() ? "" : field->second;
}

std::string Hex(std::span<const unsigned char> bytes) {
    std::string text;
    for (const unsigned char byte : bytes)
        text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    return text;
}

std::string RandomHex(size_t byteCount) {
    std::vector<unsigned char> bytes(byteCount);
    if (RAND_bytes(bytes.data(), static_cast<int>(byteCount)) != 1)
        throw std::runtime_error("no random bytes");
    return Hex(bytes);
}

std::string Hash(std::string_view secret) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), digest);
    return Hex(digest);
}

/// In constant time.
bool SameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

bool IsId(std::string_view text) {
    return !text.empty() && text.size() <= LongestId &&
           std::ranges::all_of(text, [](char letter) { return letter > ' ' && letter < 127; });
}

/// The desktop store's proof of purchase is a JSON object that names the product.
bool ProvesPurchase(const std::string& payload, const std::string& item) {
    try {
        return game::RawNodeExtension::GetString(ParseJson(payload).AsNode(), "product", "") == item;
    } catch (const std::exception&) {
        return false;
    }
}

}  // namespace

GameApi::GameApi(std::filesystem::path databaseFile, std::set<std::string> products)
    : _file(std::move(databaseFile)), _products(std::move(products)) {
    try {
        Open(_file);
        return;
    } catch (const std::exception& error) {
        LogWarning(std::string("local server: ") + error.what());
        if (ReplaceCorrupt()) return;
    }
    LogWarning("local server: accounts and uploads are kept for this run only");
    Open({});
}

bool GameApi::ReplaceCorrupt() {
    if (!_database || !_database->IsCorrupt()) return false;
    std::error_code failed;
    std::filesystem::rename(_file, _file.string() + ".corrupt", failed);
    if (failed) return false;
    LogWarning("local server: starts a new database; the corrupt one is kept beside it");
    Open(_file);
    return true;
}

void GameApi::Open(const std::filesystem::path& file) {
    _database = nullptr;
    _database = std::make_unique<Database>(file);
    // The auth is stored as it is, since the "get" of a linked account has to hand it out.
    _database->Query(
        "CREATE TABLE IF NOT EXISTS accounts (uid TEXT PRIMARY KEY, auth TEXT NOT NULL, save TEXT)");
    _database->Query(
        "CREATE TABLE IF NOT EXISTS links (social TEXT, social_uid TEXT, key_hash TEXT NOT NULL, "
        "uid TEXT NOT NULL, PRIMARY KEY (social, social_uid))");
    _database->Query(
        "CREATE TABLE IF NOT EXISTS orders (id TEXT PRIMARY KEY, uid TEXT NOT NULL, item TEXT NOT NULL, "
        "time INTEGER NOT NULL, used INTEGER NOT NULL DEFAULT 0)");
}

std::string GameApi::Handle(std::string_view path, const Form& form, int64_t now) {
    const std::lock_guard lock(_lock);
    try {
        return Route(path, form, now);
    } catch (const std::exception& error) {
        LogWarning(std::string("local server: ") + error.what());  // never the path: it holds the auth
        return ReplaceCorrupt() ? Route(path, form, now) : Error("internal");
    }
}

std::string GameApi::Route(std::string_view path, const Form& form, int64_t now) {
    if (path == "/battle/1/") return CreateAccount();
    std::vector<std::string> segments;
    for (const auto segment : std::views::split(path.substr(1), '/')) {
        segments.emplace_back(segment.begin(), segment.end());
    }
    const bool isLink = segments.size() == 3 && segments[0] == "battle";
    if (!isLink && !(segments.size() == 4 && segments[0] == "main")) return Error("unknown_call");
    const std::string& uid = segments[1];
    if (!Authenticate(uid, segments[2])) return Error("auth");

    if (isLink) return Link(uid, form);
    const std::string& call = segments[3];
    if (call == "set") return SetSave(uid, form);
    if (call == "get") return GetSave(uid);
    if (call == "transaction_pay") return Pay(uid, form, now);
    if (call == "transactions_unused_get") return UnusedOrders(uid);
    if (call != "transactions_use") return Error("unknown_call");
    _database->Query("UPDATE orders SET used = 1 WHERE uid = ? AND used = 0", {uid});
    return Result("ok");
}

bool GameApi::Authenticate(const std::string& uid, const std::string& auth) {
    if (!IsId(uid) || !IsId(auth)) return false;
    const auto known = _database->Query("SELECT auth FROM accounts WHERE uid = ?", {uid});
    if (!known.empty()) return SameSecret(known[0][0], auth);
    _database->Query("INSERT INTO accounts (uid, auth) VALUES (?, ?)", {uid, auth});
    return true;
}

std::string GameApi::CreateAccount() {
    const std::string uid = RandomHex(8), auth = RandomHex(24);
    _database->Query("INSERT INTO accounts (uid, auth) VALUES (?, ?)", {uid, auth});
    return Reply({{"uid", uid}, {"auth", auth}});
}

// No sign-in provider can be asked about a credential, so the first one that is bound is trusted from then
// on.
std::string GameApi::Link(const std::string& uid, const Form& form) {
    const std::string social = Field(form, "social"), socialUid = Field(form, "social_uid");
    const std::string key = Field(form, "social_auth_key"), method = Field(form, "method");
    if (!IsId(social) || !IsId(socialUid) || key.empty()) return Error("bad_request");
    const auto link = _database->Query(
        "SELECT key_hash, uid, auth FROM links JOIN accounts USING (uid) WHERE social = ? AND social_uid = ?",
        {social, socialUid});
    if (!link.empty() && !SameSecret(link[0][0], Hash(key))) return Error("denied");

    if (method == "get")
        return link.empty() ? Error("notfound") : Reply({{"uid", link[0][1]}, {"auth", link[0][2]}});
    if (method == "bind") {
        _database->Query("REPLACE INTO links VALUES (?, ?, ?, ?)", {social, socialUid, Hash(key), uid});
    } else if (method == "unbind") {
        _database->Query("DELETE FROM links WHERE social = ? AND social_uid = ? AND uid = ?",
                         {social, socialUid, uid});
    } else {
        return Error("bad_request");
    }
    return Result("ok");
}

std::string GameApi::SetSave(const std::string& uid, const Form& form) {
    const std::string data = Field(form, "data");
    if (data.empty()) return Error("bad_request");
    _database->Query("UPDATE accounts SET save = ? WHERE uid = ?", {data, uid});
    return Result("ok");
}

std::string GameApi::GetSave(const std::string& uid) {
    return Reply({{"result", "ok"},
                  {"data", _database->Query("SELECT save FROM accounts WHERE uid = ?", {uid})[0][0]}});
}

std::string GameApi::Pay(const std::string& uid, const Form& form, int64_t now) {
    const std::string item = Field(form, "item"), order = Field(form, "order");
    if (!IsId(order) || !_products.contains(item) || !ProvesPurchase(Field(form, "payload"), item)) {
        return Result("bad_order");
    }
    if (!_database->Query("SELECT 1 FROM orders WHERE id = ?", {order}).empty())
        return Result("already_exists");
    _database->Query("INSERT INTO orders (id, uid, item, time) VALUES (?, ?, ?, ?)",
                     {order, uid, item, std::to_string(now)});
    return Result("ok");
}

std::string GameApi::UnusedOrders(const std::string& uid) {
    const NodePtr unused = JsonNode::Make();
    for (const auto& row : _database->Query(
             "SELECT item, id, time FROM orders WHERE uid = ? AND used = 0 ORDER BY rowid", {uid})) {
        if (!unused->Contains(row[0])) unused->Set(row[0], JsonList::Make());
        const NodePtr record = JsonNode::Make();
        record->Set("order_id", row[1]);
        record->Set("purchaise_time", int64_t{std::stoll(row[2])});
        unused->Find(row[0])->AsList()->Add(record);
    }
    const auto used = _database->Query(
        "SELECT count(*), ifnull(max(time), 0) FROM orders WHERE uid = ? AND used = 1", {uid})[0];
    return Reply({{"result", "ok"},
                  {"unused_transactions", unused},
                  {"used_transactions", JsonNode::Make()},
                  {"used_transactions_count", std::stoi(used[0])},
                  {"last_transaction_ts", int64_t{std::stoll(used[1])}}});
}
