#include "tessel/platform/folders.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"
#include "tessel/base/errors.h"
#include "tessel/storage/files.h"

namespace tessel {
namespace {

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
