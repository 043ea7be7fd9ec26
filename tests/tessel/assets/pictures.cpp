/*
 * Writes, reads and damages pictures, and compares decoding at once with decoding on demand.
 * readPicture() gives the pixels immediately, while openPicture() may give only the size and leave
 * the pixels to decode(), depending on a setting for the whole program. What can't be read comes
 * back as an empty bitmap, not as an exception.
 */
#include "tessel/assets/pictures.h"

#include <gtest/gtest.h>

#include "support/sample_files.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"

namespace tessel {
namespace {

// A JPEG of 2 x 1 pixels.
const char* const smallJpeg =
    "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAAMCAgMCAgMDAwMEAwMEBQgFBQQEBQoHBwYIDAoMDAsKCwsNDhIQDQ4RDgsLEBYQERMU"
    "FRUVDA8XGBYUGBIUFRT/2wBDAQMEBAUEBQkFBQkUDQsNFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQUFBQU"
    "FBQUFBQUFBT/wAARCAABAAIDAREAAhEBAxEB/8QAFAABAAAAAAAAAAAAAAAAAAAABv/EABQQAQAAAAAAAAAAAAAAAAAAAAD/xAAU"
    "AQEAAAAAAAAAAAAAAAAAAAAI/8QAFBEBAAAAAAAAAAAAAAAAAAAAAP/aAAwDAQACEQMRAD8Aeg4Yr//Z";

TEST(Pictures, haveTheirFirstRowBelow) {
    Bitmap bitmap = Bitmap::filled(3, 2, colorFrom(0xFF0000));
    // One corner that differs from the rest shows if rows or columns come back in another order,
    // and its half opacity shows if alpha is lost.
    bitmap.pixels[0] = packed(colorFrom(0x00FF00, 0.5f));
    TemporaryFolder folder;
    writePng(folder / "a.png", bitmap);
    const Bitmap read = readPicture("a", readFile(folder / "a.png").value());
    EXPECT_EQ(read.width, 3);
    EXPECT_EQ(read.pixels, bitmap.pixels);
}

TEST(Pictures, comeOutOfDamagedFilesOrNotAtAll) {
    setLogHandler([](const LogLine&) {});
    const std::string jpeg = fromBase64(smallJpeg).value();
    EXPECT_EQ(readPicture("jpeg", jpeg).width, 2);
    forEachDamage(jpeg, [](const std::string& file) { readPicture("jpeg", file); });
    forEachDamage(samplePng(40, 30), [](const std::string& file) { readPicture("png", file); });

    // One that says it is 60000 x 60000 pixels large.
    std::string huge = samplePng(4, 4);
    // Width and height follow the 8 bytes of PNG's signature and the length and name of its first
    // chunk, 4 bytes each. Both are stored high byte first, and 0xEA60 is 60000.
    huge.replace(16, 8, std::string("\0\0\xEA\x60\0\0\xEA\x60", 8));
    EXPECT_TRUE(readPicture("huge", huge).empty());
    EXPECT_TRUE(readPicture("text", "GIF89a or something").empty());
    setLogHandler(writeToTerminal);
}

TEST(Pictures, canWaitUntilTheyAreDrawn) {
    const std::string jpeg = fromBase64(smallJpeg).value(), png = samplePng(40, 30);
    setDecoding(Decoding::whenDrawn);
    for (const std::string& file : {jpeg, png}) {
        const Bitmap waiting = openPicture("later", file), read = readPicture("now", file);
        EXPECT_EQ(waiting.width, read.width);
        EXPECT_EQ(waiting.height, read.height);
        EXPECT_TRUE(waiting.pixels.empty());
        EXPECT_EQ(waiting.decode(), read.pixels);
    }
    setLogHandler([](const LogLine&) {});
    EXPECT_TRUE(openPicture("text", "GIF89a or something").empty());
    // Half a file still yields all 1200 pixels, so whoever draws it can rely on the size told
    // before.
    EXPECT_EQ(openPicture("half", png.substr(0, png.size() / 2)).decode().size(), 40u * 30);
    setLogHandler(writeToTerminal);
    // The setting would otherwise stay for the tests that follow.
    setDecoding(Decoding::atOnce);
}

}  // namespace
}  // namespace tessel
