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

// Its text is for the player, and says where the file is.
struct DamagedFile : tessel::ApplicationError {
    explicit DamagedFile(const std::filesystem::path& file);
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

    std::filesystem::path file_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
};

}  // namespace wrenholt
