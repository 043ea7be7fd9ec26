// The folder of a device, with the estate server that has its data there. Each game of a test program takes
// over the last one's, emptied: a process for each server would cost more than most tests.
#pragma once

#include <memory>
#include <optional>

#include "server/server_process.h"
#include "support/temporary_folder.h"

namespace wrenholt {

class ServedFolder {
public:
    static std::unique_ptr<ServedFolder> takeOver() {
        if (!last()) return std::make_unique<ServedFolder>();
        for (const auto& entry : std::filesystem::directory_iterator(last()->path()))
            std::filesystem::remove_all(entry);
        return std::move(last());
    }
    static void leave(std::unique_ptr<ServedFolder> folder) {
        if (std::exchange(folder->isServing_, false)) folder->server_->rest();
        last() = std::move(folder);
    }

    const std::filesystem::path& path() const { return folder_.path(); }

    const ServerProcess& serve(const std::filesystem::path& program, const ServerOptions& options) {
        if (server_ && options_ == options) {
            server_->startAgain();
            server_->awaitStart();
        } else {
            server_.emplace(path(), program, options_ = options);
        }
        isServing_ = true;
        return *server_;
    }

private:
    static std::unique_ptr<ServedFolder>& last() {
        static std::unique_ptr<ServedFolder> folder;
        return folder;
    }

    tessel::TemporaryFolder folder_;
    ServerOptions options_;
    std::optional<ServerProcess> server_;  // rests unless it is serving
    bool isServing_ = false;
};

}  // namespace wrenholt
