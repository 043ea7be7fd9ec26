/*
 * Writes files and reads them back, also where that must fail, and then looks at what is left in
 * the folder. The rest is about Folders: where it puts its places and when it refuses one.
 */
#include "tessel/platform/files.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"
#include "tessel/base/errors.h"
#include "tessel/platform/folders.h"

namespace tessel {
namespace {

TEST(Files, areReplacedAsAWholeOrNotAtAll) {
    TemporaryFolder folder;
    // The length is given because the text would otherwise end at the zero byte.
    std::string bytes("a\0\r\n\xFF", 5);
    EXPECT_EQ(readFile(folder / "file"), std::nullopt);
    EXPECT_TRUE(writeFile(folder / "file", "old"));
    EXPECT_TRUE(writeFile(folder / "file", bytes));
    EXPECT_EQ(readFile(folder / "file"), bytes);
    // An empty file reads as an empty text, while a missing one or a directory reads as nullopt.
    EXPECT_TRUE(writeFile(folder / "file", ""));
    EXPECT_EQ(readFile(folder / "file"), "");

    std::filesystem::create_directory(folder / "taken");
    EXPECT_FALSE(writeFile(folder / "taken", "text"));
    EXPECT_FALSE(writeFile(folder / "missing/file", "text"));
    EXPECT_EQ(readFile(folder / "taken"), std::nullopt);
    // Only "file" and "taken" may be there; a temporary file left by a failed write would be a
    // third.
    auto left = std::filesystem::directory_iterator(folder.path());
    EXPECT_EQ(std::distance(begin(left), end(left)), 2) << "nothing may be left of what failed";
}

TEST(Folders, stayWithinTheOneGiven) {
    TemporaryFolder folder;
    Folders folders({"test", folder / "new/data", "content"});
    EXPECT_EQ(folders.data(), folder / "new/data");
    EXPECT_TRUE(std::filesystem::is_directory(folders.cache()));
    EXPECT_TRUE(folders.cache().string().starts_with(folder.path().string()));
    EXPECT_TRUE(folders.content().is_absolute());
}

TEST(Folders, refuseAPlaceWhereNothingCanBeKept) {
    TemporaryFolder folder;
    writeFile(folder / "file", "");
    EXPECT_THROW(Folders({"test", folder / "file"}), ApplicationError);
}

}  // namespace
}  // namespace tessel
