/*
 * Opens a zip archive held in memory with libzip and unpacks single files from it into strings.
 * The object owns the bytes that the libzip handle reads, so they must stay unchanged while it is
 * open. Reads share that handle and take turns under a lock.
 */
#include "tessel/assets/zip_file.h"

#include <zip.h>

#include "tessel/base/log.h"

namespace tessel {
namespace {

constexpr size_t largestFile = size_t(256) << 20;

}  // namespace

std::shared_ptr<ZipFile> ZipFile::open(std::string name, std::string bytes) {
    std::shared_ptr<ZipFile> file(new ZipFile(std::move(name), std::move(bytes)));
    zip_error_t error;
    zip_error_init(&error);
    // The 0 leaves the bytes with the object, so libzip won't free them.
    zip_source_t* source = zip_source_buffer_create(file->bytes_.data(), file->bytes_.size(), 0, &error);
    if (source) file->zip_ = zip_open_from_source(source, ZIP_RDONLY, &error);
    if (!file->zip_) {
        logError("Can't open the bundle {}: {}", file->name_, zip_error_strerror(&error));
        // Only a successful open takes over the source.
        if (source) zip_source_free(source);
        file = nullptr;
    }
    zip_error_fini(&error);
    return file;
}

ZipFile::~ZipFile() {
    if (zip_) zip_discard(zip_);
}

std::optional<std::string> ZipFile::read(const std::string& file) {
    std::lock_guard lock(lock_);
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen(zip_, file.c_str(), 0),
                                                                  zip_fclose);
    std::string content;
    // The size that the file claims is no reason to spend memory: it grows with what really comes.
    char chunk[1 << 16];
    // Stays -1 if there is no such entry. Too large a file leaves it positive and a damaged one
    // negative, so only 0 means that the end was reached.
    zip_int64_t count = -1;
    while (entry && content.size() <= largestFile &&
           (count = zip_fread(entry.get(), chunk, sizeof chunk)) > 0)
        content.append(chunk, static_cast<size_t>(count));
    if (count == 0) return content;
    logError("Can't read {} in the bundle {}", file, name_);
    return std::nullopt;
}

}  // namespace tessel
