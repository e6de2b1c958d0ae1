#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

/// A SQLite connection. Values go in as bound parameters and come out as text; errors are thrown.
class Database {
 public:
    using Row = std::vector<std::string>;

    /// Creates the file, readable by its owner only. An empty path keeps the database in memory.
    explicit Database(const std::filesystem::path& file);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    /// Runs one statement.
    std::vector<Row> Query(const char* sql, std::initializer_list<std::string_view> parameters = {});
    /// The last statement failed because the file is damaged, or is not a database.
    bool IsCorrupt() const;

 private:
    sqlite3* _connection = nullptr;
};
