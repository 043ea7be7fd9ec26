/*
 * Checks how missingFileIn and missingKeyIn tell from what is left in a data folder whether an
 * estate or its key has been lost, or whether a new one may begin. The fixture plays once and ends
 * the game, which leaves a real folder; each test copies it, takes parts away or overwrites them,
 * and asks. An empty answer means that nothing is missed, otherwise it names the path.
 */
#include "server/missing_estate.h"

#include "server/players.h"
#include "support/running_game.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

using namespace tessel;
using Path = std::filesystem::path;

struct MissingEstate : testing::Test {
    MissingEstate() {
        game.start();
        game.end();
    }
    // A copy of his data folder without some of it.
    Path folderWithout(const std::vector<const char*>& parts) {
        // Each copy gets a numbered folder of its own, so the original stays complete for the next
        // case.
        const Path folder = copies / std::to_string(++count);
        std::filesystem::copy(game.data(), folder, std::filesystem::copy_options::recursive);
        for (const char* part : parts)
            std::filesystem::remove_all(folder / part);
        return folder;
    }

    RunningGame game;
    TemporaryFolder copies;
    int count = 0;
};

TEST_F(MissingEstate, isNoticedBeforeANewOneBegins) {
    // The file is missed while the key is there, and the key while the file or the preferences
    // are. If both are gone, the preferences decide: with them the key is asked for, without them
    // a new estate may begin, even if the cache is left.
    struct {
        std::vector<const char*> missing;
        bool lacksFile, lacksKey;
    } const folders[] = {
        {{}, false, false},
        {{"preferences", "cache"}, false, false},
        {{Players::fileName}, true, false},
        {{"key"}, false, true},
        {{"key", "preferences", "cache"}, false, true},
        {{"key", Players::fileName}, false, true},
        {{"key", Players::fileName, "preferences"}, false, false},
    };
    for (const auto& [missing, lacksFile, lacksKey] : folders) {
        const Path folder = folderWithout(missing);
        const std::string file = lacksFile ? "missing_file:" + (folder / Players::fileName).native() : "";
        const std::string key = lacksKey ? "missing_key:" + (folder / "key").native() : "";
        EXPECT_EQ(missingFileIn(folder), file) << testing::PrintToString(missing);
        EXPECT_EQ(missingKeyIn(folder, Plays::here), key) << testing::PrintToString(missing);
    }
}

// As when the game was started on the new machine before the estate came there.
TEST_F(MissingEstate, hasAnotherKeyThanItsOwn) {
    for (const std::string& key : {std::string(), std::string(32, 'k')}) {
        const Path folder = folderWithout({"preferences"});
        writeFile(folder / "key", key);
        EXPECT_NE(missingKeyIn(folder, Plays::here), "");
        EXPECT_EQ(missingKeyIn(folder, Plays::elsewhere), "") << "he may have one there";
        // The question must leave the wrong key as it is, be it empty or of 32 bytes.
        EXPECT_EQ(readFile(folder / "key"), key);
    }
}

// His login is there, so he has played, wherever that was and whoever else has.
TEST_F(MissingEstate, isMissedByWhoseLoginAnotherKeyDoesNotOpen) {
    const Path folder = folderWithout({});
    writeFile(folder / "key", std::string(32, 'k'));
    EXPECT_NE(missingKeyIn(folder, Plays::elsewhere), "");
    // A folder that has also served friends gives the same answer, and so does one whose players'
    // file is gone: the login in the preferences is enough.
    writeFile(folder / friendsPortFile, "27127");
    EXPECT_NE(missingKeyIn(folder, Plays::here), "");
    std::filesystem::remove(folder / Players::fileName);
    EXPECT_NE(missingKeyIn(folder, Plays::here), "");
}

TEST_F(MissingEstate, isThereWithItsKeyInThePlaceOfOneBegunBefore) {
    const Path folder = folderWithout({});
    // The login can't be read with this key, but the key fits the estate, and that counts for
    // more.
    writeFile(folder / "preferences/credential_settings.txt", "what the key of before has encrypted");
    EXPECT_EQ(missingKeyIn(folder, Plays::here), "");
    EXPECT_EQ(missingKeyIn(folder, Plays::elsewhere), "");
}

// Nobody brings back a key that he never had. But the estates of his friends are missed.
TEST_F(MissingEstate, isNotTheHostsWhoHasNotPlayedHimself) {
    const Path folder = folderWithout({"key", "preferences", "cache"});
    writeFile(folder / friendsPortFile, "27127");
    EXPECT_EQ(missingKeyIn(folder, Plays::here), "");
    EXPECT_EQ(missingFileIn(folder), "");
    // With the port file there the lost estates are reported. The same folder without it would
    // pass for a new one, as in the last row of the table above.
    std::filesystem::remove(folder / Players::fileName);
    EXPECT_NE(missingFileIn(folder), "");
}

}  // namespace
}  // namespace wrenholt
