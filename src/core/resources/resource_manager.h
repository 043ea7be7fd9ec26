// Every file that the game uses comes from here, by its address: out of the program itself, out of a bundle
// or from a server. Say what it is, who wants it, and what to do with it:
//
//     GameContext::resourceManager->loadText(ResourcePaths::getOtherUrl("terms.txt"), this, &Terms::show);
//     GameContext::resourceManager->loadFont(url, this, [this](Font& font) { title_->setFont(font); });
//
// The handler is called once, in a later frame, and not at all when its owner is gone. To keep the object
// itself, let it take a std::shared_ptr. Each file is loaded once, however many ask for it, and then kept:
// texts for some seconds, nearly everything else for as long as the game runs. Whoever wants to hear of
// errors or of the progress adds handlers to the LoadItem that comes back.
//
// Players' photos lie wherever these have them. Nobody else waits while one comes, and only the last ones are
// kept: an older one stays for as long as somebody shows it.
//
// What failed stays so until the game reloads or somebody asks with Force::yes. But if only no server
// answered, that is soon forgotten, and onTryAgain tells those who still miss something.
#pragma once

#include <deque>
#include <unordered_map>

#include "core/resources/load_item.h"
#include "core/resources/loader.h"
#include "core/resources/resource_batch.h"

namespace tessel {
class Bundle;
class Font;
class Json;
class SoundClip;
}  // namespace tessel

namespace wrenholt {

class IJXObject;
class TesselAnimatedImageJXObject;
class TesselImageJXObject;
class TesselJXObjectParticles;
class TesselObjectBaseModel2D;
class TesselObjectBaseModel3D;
class XmlDocument;

class ResourceManager : public tessel::Trackable {
public:
    ResourceManager();

    // Texts, unpacked and read off the main thread
    template <class Owner, class Handler>
    LoadItem& loadText(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<const std::string>({url, ResourceType::TEXT, LoadPriority::LOW, force}, owner, handler);
    }
    // Packed with gzip.
    template <class Owner, class Handler>
    LoadItem& loadZipText(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<const std::string>({url, ResourceType::ZIP_TEXT, LoadPriority::LOW, force}, owner,
                                       handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadBytes(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<const std::string>({url, ResourceType::BYTE, LoadPriority::LOW, force}, owner, handler);
    }
    // Packed with gzip or not.
    template <class Owner, class Handler>
    LoadItem& loadJson(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<const tessel::Json>({url, ResourceType::JSON, LoadPriority::LOW, force}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadXml(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<const XmlDocument>({url, ResourceType::XML, LoadPriority::NONE, force}, owner, handler);
    }
    // What is seen and heard. Display objects and models are there to be cloned.
    template <class Owner, class Handler>
    LoadItem& loadImage(const std::string& url, Owner* owner, Handler handler, float shownSize = 0) {
        return load<TesselImageJXObject>(
            {.url = url, .type = ResourceType::IMAGE, .priority = LoadPriority::HIGH, .shownSize = shownSize},
            owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadAnimatedImage(const std::string& url, Owner* owner, Handler handler,
                                Force force = Force::no) {
        return load<TesselAnimatedImageJXObject>(
            {url, ResourceType::ANIMATED_IMAGE, LoadPriority::HIGH, force}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadWindowView(const std::string& url, Owner* owner, Handler handler) {
        return load<IJXObject>({url, ResourceType::WINDOW_VIEW, LoadPriority::HIGH}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& load3DModel(const std::string& url, Owner* owner, Handler handler) {
        return load<TesselObjectBaseModel3D>({url, ResourceType::MODEL, LoadPriority::HIGH}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& load2DModel(const std::string& url, Owner* owner, Handler handler) {
        return load<TesselObjectBaseModel2D>({url, ResourceType::MODEL2D, LoadPriority::HIGH}, owner,
                                             handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadEffect(const std::string& url, Owner* owner, Handler handler) {
        return load<TesselJXObjectParticles>({url, ResourceType::EFFECT, LoadPriority::LOW}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadSound(const std::string& url, Owner* owner, Handler handler) {
        return load<const tessel::SoundClip>({url, ResourceType::SOUND, LoadPriority::LOW}, owner, handler);
    }
    template <class Owner, class Handler>
    LoadItem& loadFont(const std::string& url, Owner* owner, Handler handler, Force force = Force::no) {
        return load<tessel::Font>({url, ResourceType::FONT, LoadPriority::LOW, force}, owner, handler);
    }

    // A bundle itself, in the version that the list of bundles names. Its files are asked for by their own
    // addresses.
    template <class Owner, class Handler>
    LoadItem& loadBundle(const std::string& url, const std::string& rev, Owner* owner, Handler handler) {
        return load<tessel::Bundle>(
            {.url = url, .type = ResourceType::BUNDLE, .priority = LoadPriority::HIGH, .rev = rev}, owner,
            handler);
    }

    // Anything, in any way.
    template <class Data, class Owner, class Handler>
    LoadItem& load(LoadRequest request, Owner* owner, Handler handler) {
        if constexpr (std::is_member_pointer_v<Handler>) {
            return load<Data>(std::move(request), owner, std::bind_front(handler, owner));
        } else {
            LoadItem& item = load(std::move(request));
            item.onComplete.add(owner, [handler](const ResourceData& data) mutable {
                if constexpr (std::is_invocable_v<Handler, Data&>)
                    handler(*data.get<Data>());
                else
                    handler(data.get<Data>());
            });
            return item;
        }
    }
    LoadItem& load(LoadRequest request);

    // Calls back when all of them have ended, at once if they all are there. Then getAsset() has them.
    // Meanwhile it may tell how many are still on their way.
    void loadBatch(const ResourceBatch& batch, const tessel::Trackable* owner,
                   std::function<void(const LoadItemBatch&)> onComplete,
                   std::function<void(size_t loadingItems)> onProgress = {});

    // Whether somebody still waits for anything.
    bool isLoading() const;
    bool hasAsset(const std::string& url) const;
    // What has been loaded: getAsset(url).data<TesselImageJXObject>(). Throws ApplicationError if it hasn't.
    LoadItem& getAsset(const std::string& url) const;

    // They are read anew when they are asked for the next time, and may look different then.
    void releaseModels();
    // What failed is tried again when it is asked for the next time.
    void cleanAllErrorsLoaders();
    // Servers that were away may be back: asking again is worth it.
    tessel::Event<> onTryAgain;
    std::vector<std::string> failedUrls() const;

    std::string generateDebugString() const;

private:
    static constexpr size_t itemsPerFrame = 2;

    Loader& loaderOf(const LoadRequest& request);
    void keepPhoto(const std::string& url);
    void onEnterFrame(float frameTime);
    void forgetMisses();
    void dispatchPending();
    void onLoaded(const std::shared_ptr<LoadItem>& item);

    Loader models_{{.canExpandQueue = true}};
    Loader models2D_{{.canExpandQueue = true}};
    Loader windowViews_{{.canExpandQueue = true}};
    Loader texts_{{.lifeTimeExpired = 3, .needSelfClearOnComplete = true}};
    Loader xmls_{{.lifeTimeExpired = 3, .needSelfClearOnComplete = true}};
    Loader media_{{.canExpandQueue = true}};
    Loader photos_{{.canExpandQueue = true}};
    Loader bundles_{{.lifeTimeExpired = 9999}};

    const std::array<Loader*, 8> loaders_{&models_, &models2D_, &windowViews_, &texts_,
                                          &xmls_,   &media_,    &photos_,      &bundles_};

    std::unordered_map<std::string, std::shared_ptr<LoadItem>> loadItemsByName_;
    std::deque<std::string> photoUrls_;  // the one that was asked for last stands last
    // Completed, but those who wait weren't told yet.
    std::deque<std::shared_ptr<LoadItem>> pendingItems_;
    // When a server first gave no answer, unless that is forgotten.
    std::optional<double> missedAt_;
};

}  // namespace wrenholt
