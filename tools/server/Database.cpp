#include "Database.h"

#include <cerrno>
#include <cstring>
#include <memory>
#include <stdexcept>

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

Database::Database(const std::filesystem::path& file) {
    if (!file.empty()) {
        // SQLite would create it readable by all, and it holds every account's token.
        const int descriptor = open(file.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
        if (descriptor < 0)
            throw std::runtime_error("cannot open " + file.string() + ": " + std::strerror(errno));
        close(descriptor);
    }
    if (sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &_connection) != SQLITE_OK) {
        const std::string reason = sqlite3_errmsg(_connection);
        sqlite3_close(_connection);
        throw std::runtime_error("cannot open " + file.string() + ": " + reason);
    }
    sqlite3_busy_timeout(_connection, 2000);
}

Database::~Database() { sqlite3_close(_connection); }

std::vector<Database::Row> Database::Query(const char* sql,
                                           std::initializer_list<std::string_view> parameters) {
    const auto fail = [&] {
        throw std::runtime_error(std::string("SQLite: ") + sqlite3_errmsg(_connection));
    };
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(_connection, sql, -1, &prepared, nullptr) != SQLITE_OK) fail();
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(prepared, sqlite3_finalize);

    int index = 0;
    for (const std::string_view value : parameters) {
        const char* text = value.empty() ? "" : value.data();  // a null pointer would bind NULL
        if (sqlite3_bind_text64(prepared, ++index, text, value.size(), SQLITE_STATIC, SQLITE_UTF8) !=
            SQLITE_OK)
            fail();
    }
    std::vector<Row> rows;
    for (int result; (result = sqlite3_step(prepared)) != SQLITE_DONE;) {
        if (result != SQLITE_ROW) fail();
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, column));
            row.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(prepared, column)));
        }
    }
    return rows;
}

bool Database::IsCorrupt() const {
    const int code = sqlite3_errcode(_connection);
    return code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
}
