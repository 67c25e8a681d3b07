#pragma once

#include <memory>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// The players on the disk, a row for each. Both ways they travel as the text of a state file.
class Database {
public:
    // Alone: no other program has the file meanwhile. False, with the reason, when it can't be had.
    bool open(const std::string& path, std::string& problem);
    // Everybody; empty when the disk fails.
    std::string read();
    // These players anew, and the others as they were: all of it or nothing, even when the power fails.
    bool write(const std::string& state);

private:
    struct Close {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    Statement prepare(const char* sql);

    std::unique_ptr<sqlite3, Close> _connection;
    Statement _read, _write;
};

}  // namespace server
