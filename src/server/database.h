// An SQLite file, open for one transaction: what is done here counts at commit(), all of it, or not at all.
// Meanwhile other processes wait for their turn.
//
//     Database database(file);
//     for (const Json& gift : database.run("SELECT item FROM gifts WHERE receiver = ?", {farmID}))
//         take(gift["item"].asInt());
//     database.run("DELETE FROM gifts WHERE receiver = ?", {farmID});
//     database.commit();
//
// A damaged file is never written to. Whatever else goes wrong throws ApplicationError.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <vector>

#include "tessel/base/errors.h"
#include "tessel/data/json.h"

struct sqlite3;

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
    // Makes the file if there is none. Throws DamagedFile, as may everything else here. To look for damage
    // means to read all of the file, so it is left out if nobody has written since it was known to be sound.
    using SoundAt = std::optional<std::filesystem::file_time_type>;
    explicit Database(std::filesystem::path file, SoundAt soundAt = {});

    // One statement, with a whole number or a text for each "?". Gives the rows, as objects.
    std::vector<tessel::Json> run(const char* statement, std::initializer_list<tessel::Json> values = {});
    void commit() { run("COMMIT"); }

    const std::filesystem::path& file() const { return file_; }

private:
    void makeFile();
    void open(const std::filesystem::path& file);
    void check(int result) const;
    // For a file that can't be written.
    FileTrouble troubleWithWriting() const;

    std::filesystem::path file_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
};

}  // namespace wrenholt
