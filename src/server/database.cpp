/*
 * Keeps the players in one SQLite file, inside a write transaction that the constructor begins.
 * The work goes through run(), commit() ends the transaction and remembers how the file looked,
 * and resume() begins the next one only if nobody has touched the file since. Prepared statements
 * are kept for reuse and belong to the connection that is open. Results of SQLite go through
 * check(), which turns failures into exceptions.
 */
#include "server/database.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr int longestWait = 20'000;  // for another process, in milliseconds

// A column that is NULL gets no member in the row. Integers stay numbers, and everything else
// comes as text.
Json rowOf(sqlite3_stmt* statement) {
    Json row = Json::object();
    for (int i = 0; i < sqlite3_column_count(statement); i++) {
        const char* name = sqlite3_column_name(statement, i);
        if (sqlite3_column_type(statement, i) == SQLITE_INTEGER)
            row.set(name, sqlite3_column_int64(statement, i));
        else if (const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i)))
            row.set(name, std::string(text, sqlite3_column_bytes(statement, i)));
    }
    return row;
}

// SQLITE_TRANSIENT makes SQLite copy the text, which is gone when this returns.
int bindValue(sqlite3_stmt* statement, int place, const Json& value) {
    if (value.isNumber()) return sqlite3_bind_int64(statement, place, value.asLong());
    const std::string text = value.asText();
    return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}

}  // namespace

FileTrouble::FileTrouble(std::string_view trouble, const std::filesystem::path& file)
    : ApplicationError(fmt::format("The players can't be kept: {}, {}", trouble, file.native())),
      notice(fmt::format("{}:{}", trouble, std::filesystem::absolute(file).native())) {}

// SQLite's smallest page has 512 bytes, so a shorter file can't be a whole database.
Database::Database(std::filesystem::path file) : file_(std::move(file)), connection_(nullptr, sqlite3_close) {
    if (!std::filesystem::exists(file_)) makeFile();
    // SQLite would take a file that has lost all its content for a new one.
    if (std::filesystem::file_size(file_) < 512) throw DamagedFile(file_);
    open(file_);
    // SQLite ignores this setting inside a transaction, so it comes before BEGIN.
    run("PRAGMA foreign_keys = ON");
    run("PRAGMA secure_delete = ON");
    // IMMEDIATE takes the write lock at once, waiting for another process if need be, so what is
    // read from here on can't be changed by others before the commit.
    run("BEGIN IMMEDIATE");
    if (run("PRAGMA quick_check(1)").at(0)["quick_check"].asText() != "ok") throw DamagedFile(file_);
}

void Database::commit() {
    run("COMMIT");
    // Taken after COMMIT, so that our own writes don't look like someone else's.
    leftAs_ = mark();
}

// It may change while the other process is waited for.
bool Database::resume() {
    // Before the first commit there is no mark, and the answer is no. A changed mark is seen here
    // without waiting for the lock.
    if (!leftAs_ || mark() != leftAs_) return false;
    run("BEGIN IMMEDIATE");
    return mark() == leftAs_;
}

// The inode gives away a file that was replaced under the same name, the time one that was written
// to. There is no mark when the file is gone.
std::optional<Database::Mark> Database::mark() const {
    struct stat found;
    if (stat(file_.c_str(), &found) != 0) return {};
    return Mark{found.st_ino, std::filesystem::last_write_time(file_)};
}

// It is there when it is whole, unless another server was quicker.
void Database::makeFile() {
    open(":memory:");
    // Setting the version gives the empty draft a first page, so there is something to serialize.
    run("PRAGMA user_version = 1");
    sqlite3_int64 size = 0;
    // SQLite allocates this copy, so sqlite3_free has to release it.
    const std::unique_ptr<unsigned char, void (*)(void*)> content(
        sqlite3_serialize(connection_.get(), "main", &size, 0), sqlite3_free);
    if (!content) throw ApplicationError("There is no room for a new file of players");
    if (!readOrMakeFile(file_, {reinterpret_cast<const char*>(content.get()), static_cast<size_t>(size)}))
        throw troubleWithWriting();
    // The next open() closes the draft's connection, and sqlite3_close refuses that while
    // statements are left.
    statements_.clear();  // they belong to the draft
}

// Without SQLITE_OPEN_CREATE a missing file is an error and not a new, empty database.
void Database::open(const std::filesystem::path& file) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &connection, SQLITE_OPEN_READWRITE, nullptr);
    // SQLite may hand out a connection even when opening fails. It is taken over before check(),
    // which reads the message from it, and is closed in any case.
    connection_.reset(connection);
    check(result);
    sqlite3_busy_timeout(connection, longestWait);
}

std::vector<Json> Database::run(const char* statement, std::initializer_list<Json> values) {
    sqlite3_stmt* prepared = prepare(statement);
    // Resets the statement on every way out, exceptions too, so that it can run again and holds no
    // lock. A reset keeps the bound values, so each call has to pass as many as the statement has
    // places.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> use(prepared, sqlite3_reset);
    int place = 0;
    for (const Json& value : values)
        check(bindValue(prepared, ++place, value));
    std::vector<Json> rows;
    int result;
    // Ends with SQLITE_DONE or with a failure; check() lets the first one pass.
    while ((result = sqlite3_step(prepared)) == SQLITE_ROW)
        rows.push_back(rowOf(prepared));
    check(result);
    return rows;
}

// Counts since the connection was opened, deleted rows included, so what one piece of work wrote
// is the difference between two calls.
int64_t Database::countWritten() const {
    return sqlite3_total_changes64(connection_.get());
}

// Statements are kept by their text. Values belong in places to bind, since each different text
// would add another entry.
sqlite3_stmt* Database::prepare(std::string_view statement) {
    const auto known = statements_.find(statement);
    if (known != statements_.end()) return known->second.get();
    sqlite3_stmt* prepared = nullptr;
    check(sqlite3_prepare_v3(connection_.get(), statement.data(), static_cast<int>(statement.size()),
                             SQLITE_PREPARE_PERSISTENT, &prepared, nullptr));
    return statements_.emplace(statement, Statement(prepared, sqlite3_finalize)).first->second.get();
}

// Not every system says so itself when the disk is full.
FileTrouble Database::troubleWithWriting() const {
    constexpr uintmax_t leastRoom = 1 << 20;
    std::error_code error;
    const std::filesystem::space_info disk = std::filesystem::space(file_.parent_path(), error);
    // Less than 1 MiB free counts as a full disk. If the room can't be found out, the trouble is
    // put down to a locked file.
    return {!error && disk.available < leastRoom ? "full_disk" : "locked_file", file_};
}

void Database::check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_DONE) return;
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) throw DamagedFile(file_);
    for (const int failure : {SQLITE_FULL, SQLITE_READONLY, SQLITE_CANTOPEN, SQLITE_PERM, SQLITE_IOERR})
        if (result == failure) throw troubleWithWriting();
    // What is left over ends here with SQLite's own message, such as SQLITE_BUSY once the longest
    // wait is over.
    throw ApplicationError(fmt::format("{}: {}", file_.native(), sqlite3_errmsg(connection_.get())));
}

}  // namespace wrenholt
