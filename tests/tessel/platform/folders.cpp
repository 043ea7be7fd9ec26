/*
 * Asks Folders where it keeps its data, cache and content, with a place given and without one.
 * Without one the answer depends on environment variables and on what earlier starts have left on
 * disk, so the longest test sets variables for a while and builds on the folders of its own
 * previous steps.
 */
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

// Sets a variable for as long as it lives and then puts back what was there. An unset variable and
// an empty one are kept apart, by an empty optional and an empty string.
struct Variable {
    Variable(const char* name, const std::string& value) : name(name) {
        if (const char* known = std::getenv(name)) before = known;
        setenv(name, value.c_str(), 1);
    }
    ~Variable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }

    const char* name;
    std::optional<std::string> before;
};

TEST(Folders, beginWhereTheVariableSaysAndAreFoundAgain) {
    TemporaryFolder folder;
    const std::filesystem::path usual = folder / "home/.local/share/test", chosen = folder / "data/test";
    const Variable home("HOME", folder / "home"), cache("XDG_CACHE_HOME", folder / "cache");
    // Each call is a start of the program that leaves a file behind, which makes the folder count
    // as used later. The variable is put back on return.
    const auto dataWith = [](const std::string& variable) {
        const Variable data("XDG_DATA_HOME", variable);
        const std::filesystem::path found = Folders({"test"}).data();
        writeFile(found / "kept", "");
        return found;
    };
    // The order matters. The first two calls leave data at both places, so the third shows that
    // the variable's place wins if it has some. The editor's place has none, so the usual one is
    // kept; an empty folder there changes nothing.
    EXPECT_EQ(dataWith(folder / "data"), chosen);
    EXPECT_EQ(dataWith(""), usual);
    EXPECT_EQ(dataWith(folder / "data"), chosen) << "though there are some at the usual place now";
    EXPECT_EQ(dataWith(folder / "editor"), usual) << "which some editors say in their terminal";
    std::filesystem::create_directories(folder / "editor/test");
    EXPECT_EQ(dataWith(folder / "editor"), usual) << "where a start that was given up has left a folder";
}

TEST(Folders, refuseAPlaceWhereNothingCanBeKept) {
    TemporaryFolder folder;
    writeFile(folder / "file", "");
    EXPECT_THROW(Folders({"test", folder / "file"}), ApplicationError);
}

}  // namespace
}  // namespace tessel
