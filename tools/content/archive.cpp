/*
 * Packs bytes in memory with zlib, as a gzip stream or as a zip file of several entries. Both ways
 * share one function that compresses in a single call and throws when zlib fails.
 */
#include "archive.h"

#include <stdexcept>
#include <zlib.h>

namespace wrenholt {
namespace {

// zlib takes the wrapping from the window bits: 16 more asks for a gzip header and trailer, a
// negative number for bare deflate data, as zip entries hold it.
constexpr int gzipFormat = MAX_WBITS + 16;
constexpr int bareFormat = -MAX_WBITS;

std::string deflated(std::string_view text, int format) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, format, 9, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::runtime_error("Can't start to compress");
    }
    // The bound is the largest size the result can have, so one call with Z_FINISH is enough; the
    // string is cut to the real length afterwards.
    std::string result(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(result.data());
    stream.avail_out = static_cast<uInt>(result.size());
    int end = deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    if (end != Z_STREAM_END) throw std::runtime_error("Can't compress");
    return result;
}

// Zip files count in little-endian numbers of 2 and 4 bytes.
struct Bytes {
    std::string text;

    // Low byte first: 0x1234 becomes 34 12. Returning itself lets the fields of a header be
    // chained.
    Bytes& two(uint32_t value) {
        text += static_cast<char>(value & 0xFF);
        text += static_cast<char>(value >> 8 & 0xFF);
        return *this;
    }
    Bytes& four(uint32_t value) { return two(value & 0xFFFF).two(value >> 16); }
};

}  // namespace

std::string gzip(std::string_view text) {
    return deflated(text, gzipFormat);
}

std::string zip(const std::vector<BuiltFile>& files) {
    // A fixed date, 1 << 5 | 1 = 33 for the first of January 1980, keeps the time of the build out
    // of the bytes.
    constexpr uint32_t version = 20, utf8Names = 1 << 11, deflate = 8, firstDay = 1 << 5 | 1;
    Bytes body, directory;
    for (const BuiltFile& file : files) {
        std::string packed = deflated(file.bytes, bareFormat);
        // What doesn't shrink is stored as it is, with method 0; an empty file is such a case.
        bool smaller = packed.size() < file.bytes.size();
        const std::string& stored = smaller ? packed : file.bytes;

        // These fields stand alike in the entry's own header and in the directory.
        Bytes about;
        about.two(version).two(utf8Names).two(smaller ? deflate : 0).two(0).two(firstDay);
        about.four(crc32(0, reinterpret_cast<const Bytef*>(file.bytes.data()), file.bytes.size()));
        about.four(stored.size()).four(file.bytes.size()).two(file.name.size()).two(0);

        directory.four(0x02014B50).two(version).text += about.text;
        // The size of the body is the offset of this entry, so it must be taken before the entry
        // is appended.
        directory.two(0).two(0).two(0).four(0).four(body.text.size()).text += file.name;
        body.four(0x04034B50).text += about.text + file.name + stored;
    }
    uint32_t start = body.text.size();
    body.text += directory.text;
    body.four(0x06054B50).two(0).two(0).two(files.size()).two(files.size());
    body.four(directory.text.size()).four(start).two(0);
    return body.text;
}

}  // namespace wrenholt
