// Loads one address: a file, or the answer to a form.
//
//     TesselDataDownloader downloader_;                                       // in whoever wants the answer
//     downloader_.load({.url = address, .urlVars = form, .retries = 0},
//                      [this](std::string& body) { read(body); },
//                      [this](const std::string& message) { showError(message); });
//
// One of the two is called, once, in a later frame. A destroyed downloader calls nobody. Features ask the
// ResourceManager for their files; this is for what isn't a resource, as the answers to commands.
#pragma once

#include <memory>

#include "core/resources/downloader_base.h"

namespace tessel {
class WebRequest;
}

namespace wrenholt {

class TesselDataDownloader : public DownloaderBase {
public:
    // May take the body.
    using OnComplete = std::function<void(std::string& body)>;

    // Forgets what it was loading before.
    void load(Download download, OnComplete onComplete, OnError onError = {}, OnProgress onProgress = {});

private:
    void onStartDownload() override;
    void onCleanUp() override { request_.reset(); }
    LoadProgress progress() const override;

    std::string formUrl() const;

    OnComplete onComplete_;
    std::shared_ptr<tessel::WebRequest> request_;
};

}  // namespace wrenholt
