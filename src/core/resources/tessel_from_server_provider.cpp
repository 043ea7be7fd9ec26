/*
 * Sends a request to one of two downloaders by its type. A bundle goes to the receiver as it
 * comes; other files are decoded in a job first, and the first asset made from them is delivered.
 * Data that yields no asset is refused, which goes back to the downloader that brought it.
 */
#include "core/resources/tessel_from_server_provider.h"

#include "core/data/url_helper.h"
#include "tessel/assets/decoding.h"
#include "tessel/base/jobs.h"

namespace wrenholt {

using tessel::Json;

namespace {

// What the engine calls the kind of file that such a resource is made from.
const char* kindOf(ResourceType type) {
    switch (type) {
        case ResourceType::IMAGE:
            return "texture";
        case ResourceType::MODEL:
        case ResourceType::MODEL2D:
        case ResourceType::EFFECT:
        case ResourceType::ANIMATED_IMAGE:
            return "model";
        case ResourceType::SOUND:
            return "sound";
        case ResourceType::FONT:
        case ResourceType::FONT_ASSET:
            return "font";
        case ResourceType::TEXT:
        case ResourceType::XML:
        case ResourceType::WINDOW_VIEW:
            return "text";
        // Animations, zipped text, JSON and plain bytes end here. Bundles would too, but load
        // never sends them to be decoded.
        default:
            return "bytes";
    }
}

}  // namespace

// The request is copied into members because decoding, delivery and refusal happen after this call
// and read them.
void TesselFromServerProvider::load(const LoadRequest& request, const Handlers& handlers) {
    url_ = request.url;
    type_ = request.type;
    shownSize_ = request.shownSize;
    handlers_ = handlers;
    const Download download{
        .url = url_, .urlVars = request.urlVars, .type = type_, .rev = request.rev, .retries = 1};
    if (type_ == ResourceType::BUNDLE)
        return bundles_.load(download, handlers.onComplete, handlers.onError, handlers.onProgress);
    files_.load(
        download, [this](std::string& file) { decode(file); }, handlers.onError, handlers.onProgress);
}

void TesselFromServerProvider::refuse(const std::string& message) {
    // The same test as in load, so that the refusal reaches the downloader that did the work.
    if (type_ == ResourceType::BUNDLE)
        bundles_.refuse(message);
    else
        files_.refuse(message);
}

void TesselFromServerProvider::decode(std::string& file) {
    constexpr int mostPixelsOfPhoto = 1024 * 1024;
    constexpr float largestFace = 128;  // only a banner has a larger place
    Json entry = Json::object({{"kind", kindOf(type_)}});
    if (Download{.url = url_, .type = type_}.isPhoto()) {
        entry.set("most_pixels", mostPixelsOfPhoto);
        // A screen may have twice as many pixels as the layout.
        entry.set("longest_side", static_cast<int>(2 * std::max(shownSize_, largestFace)));
    }
    // The job owns the file through this pointer, and the name and entry are copied, so it needs
    // nothing of the provider, which may be destroyed meanwhile. The text is moved out when it is
    // read, so it can be read only once.
    auto kept = std::make_shared<std::string>(std::move(file));
    tessel::Jobs::instance().run(
        [name = UrlHelper::getFileNameWithoutExtension(url_), entry, kept] {
            return tessel::decode(name, entry,
                                  [&](const std::string&) { return std::optional(std::move(*kept)); });
        },
        whileAlive(this, [this](const tessel::FinishAsset& finish) {
            // A missing finish and an empty list both become an empty asset, which deliver
            // refuses.
            const std::vector<tessel::Asset> assets = finish ? finish() : std::vector<tessel::Asset>();
            deliver(assets.empty() ? tessel::Asset() : assets.front());
        }));
}

void TesselFromServerProvider::deliver(const tessel::Asset& asset) {
    if (!isNothing(asset)) return handlers_.onComplete(asset);
    refuse(fmt::format("Resource {} (type={}) was not loaded, but successHandler was called", url_,
                       tessel::enumText(type_)));
}

}  // namespace wrenholt
