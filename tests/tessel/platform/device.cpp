/*
 * Takes Device through its id, the clipboard and the opening of addresses. The fixture gives each
 * test its own data folder and key file, from which Device finds what it needs without being
 * handed either. For addresses, a script placed first in PATH receives what would go to the
 * browser.
 */
#include "tessel/platform/device.h"

#include <gtest/gtest.h>

#include "support/offscreen_screen.h"
#include "support/patience.h"
#include "support/temporary_folder.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/files.h"
#include "tessel/storage/secrets.h"

namespace tessel {
namespace {

struct DeviceTest : testing::Test {
    TemporaryFolder folder;
    Folders folders{{"test", folder / "data"}};
    std::optional<Secrets> secrets{folder / "key"};
};

TEST_F(DeviceTest, hasAnIdOfItsOwnThatNoFileTells) {
    const std::string id = Device("test").id();
    EXPECT_EQ(Device("test").id(), id);
    EXPECT_FALSE(std::filesystem::exists(folders.data() / "device"));
    EXPECT_EQ(readFile(folder / "key")->find(id), std::string::npos);

    // The data folder stays and only the key changes. The id must change with it, so it can't be
    // kept in the data folder alone.
    secrets.reset();
    secrets.emplace(folder / "another key");
    EXPECT_NE(Device("test").id(), id);
}

TEST_F(DeviceTest, hasAClipboardOffscreenToo) {
    OffscreenScreen screen;
    Device device("test");
    device.setClipboard("Ähre 🌾");
    EXPECT_EQ(device.clipboard(), "Ähre 🌾");
}

// The browser is a script that writes down what it is given.
TEST_F(DeviceTest, handsOnlyAddressesOfPagesAndMailsToTheSystem) {
    std::filesystem::path browser = folder / "xdg-open";
    std::filesystem::path opened = folder / "opened";
    // The script writes under another name and then renames, so once the file exists it is
    // complete. It notes the number of arguments and the first one.
    writeFile(browser, "#!/bin/sh\nprintf '%s,%s' $# \"$1\" > " + opened.string() + ".new\nmv " +
                           opened.string() + ".new " + opened.string() + "\n");
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    // Copied into a string, since setenv may invalidate what getenv returned.
    std::string path = std::getenv("PATH");
    setenv("PATH", (folder.path().string() + ":" + path).c_str(), 1);

    Device device("test");
    for (const char* address :
         {"file:///etc/passwd", "javascript:alert(1)", "--help", "httpx://a.b", "", "/bin/ls"})
        EXPECT_FALSE(device.openAddress(address)) << address;
    // One argument with $(id) unchanged shows that no shell has read the address. Space, quote and
    // line break arrive as %20, %22 and %0A.
    EXPECT_TRUE(device.openAddress("mailto:help@a.b?body=$(id) \"two\nlines\""));

    waitUntil([&] { return std::filesystem::exists(opened); });
    EXPECT_EQ(readFile(opened), "1,mailto:help@a.b?body=$(id)%20%22two%0Alines%22");
    setenv("PATH", path.c_str(), 1);
}

}  // namespace
}  // namespace tessel
