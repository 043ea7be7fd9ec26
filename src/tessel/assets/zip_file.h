// A zip file in memory. Files are found by their names inside; any thread may read.
#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>

struct zip;

namespace tessel {

class ZipFile {
public:
    // Null for what is no zip file; `name` says in the log which one it was.
    static std::shared_ptr<ZipFile> open(std::string name, std::string bytes);
    ~ZipFile();
    ZipFile(const ZipFile&) = delete;

    // Nothing, and a log line, if it is missing, damaged, or absurdly large when unpacked.
    std::optional<std::string> read(const std::string& file);

private:
    ZipFile(std::string name, std::string bytes) : name_(std::move(name)), bytes_(std::move(bytes)) {}

    std::string name_;
    std::string bytes_;
    std::mutex lock_;
    zip* zip_ = nullptr;
};

}  // namespace tessel
