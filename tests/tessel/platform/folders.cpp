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

struct Variable {
    Variable(const char* name, const std::string& value) : name(name) {
        if (const char* known = std::getenv(name)) before = known;
        setenv(name, value.c_str(), 1);
    }
    ~Variable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }

    const char* name;
    std::optional<std::string> before;
};

TEST(Folders, areWhereTheVariableSaysUntilThereAreSomeAtTheUsualPlace) {
    TemporaryFolder folder;
    const Variable home("HOME", folder / "home"), data("XDG_DATA_HOME", folder / "data"),
        cache("XDG_CACHE_HOME", folder / "cache");
    EXPECT_EQ(Folders({"test"}).data(), folder / "data/test");
    std::filesystem::create_directories(folder / "home/.local/share/test");
    EXPECT_EQ(Folders({"test"}).data(), folder / "home/.local/share/test");
    EXPECT_EQ(Folders({"test"}).cache(), folder / "cache/test");
}

TEST(Folders, refuseAPlaceWhereNothingCanBeKept) {
    TemporaryFolder folder;
    writeFile(folder / "file", "");
    EXPECT_THROW(Folders({"test", folder / "file"}), ApplicationError);
}

}  // namespace
}  // namespace tessel
