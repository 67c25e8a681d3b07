/*
 * Keeps each player as a row of JSON in SQLite and lets SQL itself join the rows into one text and
 * take such a text apart. open prepares the two statements that read and write use again and
 * again, so it must succeed first.
 */
#include "server/Database.h"

#include <sqlite3.h>

#include "engine/base/Log.h"

namespace server {

void Database::Close::operator()(sqlite3* connection) const {
    sqlite3_close_v2(connection);
}

void Database::Close::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

Database::Statement Database::prepare(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    // On an error the statement stays null; stepping it then fails as well, which open notices.
    sqlite3_prepare_v2(_connection.get(), sql, -1, &statement, nullptr);
    return Statement(statement);
}

bool Database::open(const std::string& path, std::string& problem) {
    sqlite3* connection = nullptr;
    sqlite3_open(path.c_str(), &connection);
    _connection.reset(connection);
    for (const char* sql : {"PRAGMA locking_mode = EXCLUSIVE", "PRAGMA journal_mode = WAL", "PRAGMA synchronous = FULL",
                            "CREATE TABLE IF NOT EXISTS players (user_id INTEGER PRIMARY KEY, state TEXT NOT NULL)"})
        if (const int result = sqlite3_step(prepare(sql).get()); result != SQLITE_ROW && result != SQLITE_DONE) {
            const bool isOpen = sqlite3_errcode(connection) == SQLITE_BUSY;
            problem = isOpen ? "another game has this world open. Go on there, or close it first"
                             : sqlite3_errmsg(connection);
            return false;
        }
    // Rows A and B become {"players":[A,B]}. Without ifnull an empty table would make the whole
    // text null.
    _read = prepare("SELECT '{\"players\":[' || ifnull(group_concat(state), '') || ']}' FROM players");
    _write =
        prepare("REPLACE INTO players SELECT json_extract(value, '$.user_id'), value FROM json_each(?, '$.players')");
    return true;
}

std::string Database::read() {
    std::string state;
    if (sqlite3_step(_read.get()) == SQLITE_ROW)
        state = reinterpret_cast<const char*>(sqlite3_column_text(_read.get(), 0));
    sqlite3_reset(_read.get());
    return state;
}

bool Database::write(const std::string& state) {
    const bool written =
        sqlite3_bind_text64(_write.get(), 1, state.data(), state.size(), SQLITE_STATIC, SQLITE_UTF8) == SQLITE_OK &&
        sqlite3_step(_write.get()) == SQLITE_DONE;
    if (!written) engine::log("The world can't be written: %s", sqlite3_errmsg(_connection.get()));
    // After the message is fetched, for the next bind needs a statement that has been reset.
    sqlite3_reset(_write.get());
    return written;
}

}  // namespace server
