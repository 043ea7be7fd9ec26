// Loads one address, and tries again when that fails: a file, or the answer to a form.
//
//     TesselDataDownloader downloader_;                                       // in whoever wants the answer
//     downloader_.load({.url = address, .urlVars = form, .retries = 0},
//                      [this](std::string& body) { read(body); },
//                      [this](const std::string& message) { showError(message); });
//
// One of the two is called, once, in a later frame. A destroyed downloader calls nobody. Features ask the
// ResourceManager for their files; this is for what isn't a resource, as the answers to commands.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/data/url_variables.h"
#include "core/resources/resource_type.h"
#include "core/time/game_frame_timer.h"
#include "tessel/base/handle.h"

namespace tessel {
struct WebAnswer;
class WebRequest;
}  // namespace tessel

namespace wrenholt {

class FileServers;

struct Download {
    std::string url;
    std::optional<URLVariables> urlVars = {};  // with them it is a form that is posted
    ResourceType type = ResourceType::TEXT;    // decides which copies on the way may answer
    std::string rev = {};                      // of a bundle: its check sum
    int retries = 3;
    bool ownErrorTracker = false;  // the caller reports the failure itself
};

struct LoadProgress {
    float progress = 0;  // 0 to 100; 0 while the size is unknown
    int64_t bytesDownloaded = 0;
};

class TesselDataDownloader : public tessel::Trackable {
public:
    // May take the body.
    using OnComplete = std::function<void(std::string& body)>;
    using OnError = std::function<void(const std::string& message)>;
    using OnProgress = std::function<void(const LoadProgress&)>;

    TesselDataDownloader();

    // Forgets what it was loading before.
    void load(Download download, OnComplete onComplete, OnError onError = {}, OnProgress onProgress = {});
    void abort();

    // For whoever finds that the body makes no sense: goes on as if it hadn't come.
    void refuse(const std::string& message);

    // An address without the keys that the player is known by, for the log.
    static std::string urlForLog(std::string url);

private:
    FileServers* servers() const;
    std::string requestUrl() const;
    std::string makeCdnUrl() const;
    void start();
    void finish(tessel::WebAnswer& answer);
    void watchProgress(float);

    Download download_;
    OnComplete onComplete_;
    OnError onError_;
    OnProgress onProgress_;
    int64_t bytesDownloaded_ = 0;
    int attempt_ = 0;
    size_t server_ = 0;  // on which of those that have the file
    std::shared_ptr<tessel::WebRequest> request_;
    GameFrameTimer retryTimer_{1, 1};
};

}  // namespace wrenholt
