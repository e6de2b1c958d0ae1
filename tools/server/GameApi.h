#pragma once

#include "Database.h"

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>

/// The account, save and purchase endpoints, without HTTP. Thread-safe. Every reply is a JSON object.
///
///     /battle/1/                               a new account: {"uid", "auth"}
///     /battle/UID/AUTH                         "method" get, bind or unbind of a linked account
///     /main/UID/AUTH/set, /get                 the save, as "data"
///     /main/UID/AUTH/transaction_pay           records an order, once
///     /main/UID/AUTH/transactions_unused_get   the orders not yet delivered
///     /main/UID/AUTH/transactions_use          marks them all as delivered
///
/// A known uid with another auth is refused. An unknown uid is registered with the auth that it brings, so
/// that a lost database does not lock a player out of a good local save.
class GameApi {
 public:
    using Form = std::multimap<std::string, std::string>;

    /// A database that is corrupt is moved aside, now or when a call finds the damage; one that cannot be
    /// written is replaced by one in memory.
    GameApi(std::filesystem::path databaseFile, std::set<std::string> products);

    static bool Handles(std::string_view path) {
        return path.starts_with("/battle/") || path.starts_with("/main/");
    }
    std::string Handle(std::string_view path, const Form& form, int64_t now);

 private:
    void Open(const std::filesystem::path& file);
    /// Starts a new file in place of a corrupt one. False when the file is sound or cannot be moved.
    bool ReplaceCorrupt();
    std::string Route(std::string_view path, const Form& form, int64_t now);
    bool Authenticate(const std::string& uid, const std::string& auth);
    std::string CreateAccount();
    std::string Link(const std::string& uid, const Form& form);
    std::string SetSave(const std::string& uid, const Form& form);
    std::string GetSave(const std::string& uid);
    std::string Pay(const std::string& uid, const Form& form, int64_t now);
    std::string UnusedOrders(const std::string& uid);

    std::filesystem::path _file;
    std::mutex _lock;
    std::unique_ptr<Database> _database;
    std::set<std::string> _products;
};
