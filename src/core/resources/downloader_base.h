// What all downloads have in common: what the game's servers are told, and what happens after a failure. A
// download is tried again a second later, and then on the next server that has the file.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "core/data/url_variables.h"
#include "core/resources/resource_type.h"
#include "core/time/game_frame_timer.h"

namespace wrenholt {

class FileServers;

struct Download {
    std::string url;
    std::optional<URLVariables> urlVars = {};  // with them it is a form that is posted
    ResourceType type = ResourceType::TEXT;    // decides which copies on the way may answer
    std::string rev = {};                      // of a bundle: its check sum
    int retries = 3;
    bool ownErrorTracker = false;  // the caller reports the failure itself

    // A picture from elsewhere is somebody's photo, at an address that he has chosen.
    bool isPhoto() const;
};

struct LoadProgress {
    float progress = 0;  // 0 to 100; 0 while the size is unknown
    int64_t bytesDownloaded = 0;
};

class DownloaderBase : public tessel::Trackable {
public:
    using OnError = std::function<void(const std::string& message)>;
    using OnProgress = std::function<void(const LoadProgress&)>;

    // For whoever finds that what came makes no sense: goes on as if it hadn't come.
    void refuse(const std::string& message);
    // Nobody is called any more.
    void abort();
    // The last attempt failed because nobody answered. Never said of a photo: its server may be gone for
    // good.
    bool serverIsAway() const { return serverIsAway_ && !download_.isPhoto(); }

    // An address without the keys that the player is known by.
    static std::string urlForLog(std::string url);

protected:
    DownloaderBase();

    void start(Download download, OnError onError, OnProgress onProgress);
    // To be called before whoever waits is.
    void succeed();

    virtual void onStartDownload() = 0;
    virtual void onCleanUp() = 0;
    virtual LoadProgress progress() const = 0;

    void noteServer(bool isAway) { serverIsAway_ = isAway; }

    const Download& download() const { return download_; }
    bool isLastAttempt() const { return attempt_ >= download_.retries; }
    // The address to ask this time.
    std::string makeCdnUrl() const;

private:
    FileServers* servers() const;
    void startAttempt();
    void watchProgress(float);

    Download download_;
    OnError onError_;
    OnProgress onProgress_;
    int64_t bytesDownloaded_ = 0;
    bool serverIsAway_ = false;
    int attempt_ = 0;
    size_t server_ = 0;  // on which of those that have the file
    GameFrameTimer retryTimer_{1, 1};
};

}  // namespace wrenholt
