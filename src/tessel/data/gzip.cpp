/*
 * Packs and unpacks whole strings in memory with zlib. gzip() reserves the worst case and packs in
 * one step, while gunzip() can't know the final size and so collects the output chunk by chunk,
 * watching the limit as it goes. Both end their zlib stream before they return a result.
 */
#include "tessel/data/gzip.h"

#include <new>
#include <zlib.h>

namespace tessel {

namespace {

// Asks zlib for the gzip format, with its checks of sum and length.
constexpr int gzipFormat = 15 + 16;

// zlib's input pointer isn't const, though the input is just read. For output, the string passed
// in must itself be changeable.
Bytef* bytesOf(std::string_view data) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
}

bool startsWithGzip(const z_stream& stream) {
    return stream.avail_in >= 2 && stream.next_in[0] == 0x1F && stream.next_in[1] == 0x8B;
}

}  // namespace

std::string gzip(std::string_view data) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // The bound depends on the settings, so it is asked for after deflateInit2. It leaves room for
    // a single Z_FINISH call, and the string is then cut to what was written.
    std::string result(deflateBound(&stream, data.size()), '\0');
    stream.next_in = bytesOf(data);
    stream.avail_in = data.size();
    stream.next_out = bytesOf(result);
    stream.avail_out = result.size();
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

std::optional<std::string> gunzip(std::string_view data, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, gzipFormat) != Z_OK) throw std::bad_alloc();
    stream.next_in = bytesOf(data);
    stream.avail_in = data.size();

    std::string result, chunk(size_t(1) << 16, '\0');
    int state = Z_OK;
    // Checked after each chunk, so the result passes the limit by 64 KiB at most before unpacking
    // stops. Input that is cut off ends the loop too, as inflate then reports Z_BUF_ERROR.
    while (state == Z_OK && result.size() <= limit) {
        stream.next_out = bytesOf(chunk);
        stream.avail_out = chunk.size();
        state = inflate(&stream, Z_NO_FLUSH);
        result.append(chunk, 0, chunk.size() - stream.avail_out);
        // A file may be several packed pieces in a row.
        if (state == Z_STREAM_END && startsWithGzip(stream)) state = inflateReset(&stream);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || result.size() > limit) return std::nullopt;
    return result;
}

}  // namespace tessel
