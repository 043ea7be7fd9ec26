// An SQLite file, open for a transaction: what is done here counts at commit(), all of it, or not at all.
// Meanwhile other processes wait for their turn.
//
//     Database database(file);
//     for (const Json& gift : database.run("SELECT item FROM gifts WHERE receiver = ?", {farmID}))
//         take(gift["item"].asInt());
//     database.run("DELETE FROM gifts WHERE receiver = ?", {farmID});
//     database.commit();
//
// Whoever has many of them keeps it, and asks resume() for the next one.
//
// A damaged file is never written to. Whatever else goes wrong throws ApplicationError.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "tessel/base/errors.h"
#include "tessel/data/json.h"

struct sqlite3;
struct sqlite3_stmt;

namespace wrenholt {

// What the player himself can put right, if he is told of it.
struct FileTrouble : tessel::ApplicationError {
    FileTrouble(std::string_view trouble, const std::filesystem::path& file);
    // What is wrong, and where: "full_disk:/home/ann/players.sqlite". The client has the words for it, as it
    // knows his language: LocalizationManager::getNoticeString().
    std::string notice;
};
struct DamagedFile : FileTrouble {
    explicit DamagedFile(const std::filesystem::path& file) : FileTrouble("damaged_file", file) {}
};

class Database {
public:
    // Makes the file if there is none, and looks all of it through for damage. Throws DamagedFile, as may
    // everything else here.
    explicit Database(std::filesystem::path file);

    // One statement, with a whole number or a text for each "?". Gives the rows, as objects.
    std::vector<tessel::Json> run(const char* statement, std::initializer_list<tessel::Json> values = {});
    // How many rows all statements so far have written.
    int64_t countWritten() const;
    void commit();
    // Begins the next transaction, after commit(). False if the file isn't as that has left it, as another
    // process has written to it or put another in its place: then this one is of no more use.
    bool resume();

    const std::filesystem::path& file() const { return file_; }

private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;
    // Which file it is, and when it was last written to.
    using Mark = std::pair<uint64_t, std::filesystem::file_time_type>;

    void makeFile();
    void open(const std::filesystem::path& file);
    sqlite3_stmt* prepare(std::string_view statement);
    std::optional<Mark> mark() const;
    void check(int result) const;
    // For a file that can't be written.
    FileTrouble troubleWithWriting() const;

    std::filesystem::path file_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
    std::map<std::string, Statement, std::less<>> statements_;
    std::optional<Mark> leftAs_;
};

}  // namespace wrenholt
