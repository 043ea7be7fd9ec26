#include "core/resources/tessel_from_server_provider.h"

#include "core/data/url_helper.h"
#include "tessel/assets/decoding.h"
#include "tessel/base/jobs.h"

namespace wrenholt {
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
        default:
            return "bytes";
    }
}

}  // namespace

void TesselFromServerProvider::load(const LoadRequest& request, const Handlers& handlers) {
    handlers_ = handlers;
    downloader_.load(
        {.url = request.url,
         .urlVars = request.urlVars,
         .type = request.type,
         .rev = request.rev,
         .retries = 1},
        [this, request](std::string& body) { decode(request, body); }, handlers.onError, handlers.onProgress);
}

void TesselFromServerProvider::decode(const LoadRequest& request, std::string& body) {
    auto file = std::make_shared<std::string>(std::move(body));
    tessel::Jobs::instance().run(
        [name = UrlHelper::getFileNameWithoutExtension(request.url), kind = kindOf(request.type), file] {
            return tessel::decode(name, tessel::Json::object({{"kind", kind}}),
                                  [&](const std::string&) { return std::optional(std::move(*file)); });
        },
        whileAlive(this, [this, request](const tessel::FinishAsset& finish) {
            const std::vector<tessel::Asset> assets = finish ? finish() : std::vector<tessel::Asset>();
            deliver(request, assets.empty() ? tessel::Asset() : assets.front());
        }));
}

void TesselFromServerProvider::deliver(const LoadRequest& request, const tessel::Asset& asset) {
    if (!isNothing(asset)) return handlers_.onComplete(asset);
    refuse(fmt::format("Resource {} (type={}) was not loaded, but successHandler was called", request.url,
                       tessel::enumText(request.type)));
}

}  // namespace wrenholt
