/*
 * Keeps one item for each address and serves those who ask for it frame by frame. load() finds the
 * item in loadItemsByName_ or has a loader queue a job for a new one. In each frame the finished
 * items go through onLoaded() into pendingItems_, and dispatchPending() tells those who wait. An
 * item that was completed long ago takes the same way, so a handler added after load() has
 * returned isn't too late.
 */
#include "core/resources/resource_manager.h"

#include "core/resources/downloader_base.h"
#include "core/resources/processors/display_processors.h"
#include "core/startup/game_context.h"
#include "tessel/assets/resources.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

void note(LoadItemBatch& batch, const LoadItem& item) {
    batch.hasErrors |= item.isError();
    batch.serverIsAway |= item.serverIsAway();
}

}  // namespace

ResourceManager::ResourceManager() {
    // framesListener must be there before the manager is made.
    GameContext::framesListener->add(this, &ResourceManager::onEnterFrame);
}

LoadItem& ResourceManager::load(LoadRequest request) {
    Loader& loader = loaderOf(request);
    if (&loader == &photos_) keepPhoto(request.url);
    if (request.type == ResourceType::MODEL && !hasAsset(request.url))
        Tessel3DModelProcessor::prepare(request, *this);
    std::shared_ptr<LoadItem>& item = loadItemsByName_[request.url];
    // Whoever asks for a file that is still on its way shares the item that is there, and no
    // second job is queued.
    if (!item || item->isExpired() || request.force == Force::yes) {
        item = loader.load(std::move(request));
        return *item;
    }
    item->stopAsyncRelease();
    // This only queues the item. The caller adds its handler after load() returns and would miss a
    // call made here.
    if (item->isCompleted()) onLoaded(item);
    return *item;
}

void ResourceManager::loadBatch(const ResourceBatch& batch, const tessel::Trackable* owner,
                                std::function<void(const LoadItemBatch&)> onComplete,
                                std::function<void(size_t loadingItems)> onProgress) {
    auto state = std::make_shared<LoadItemBatch>();
    for (const auto& [url, type] : batch.paths()) {
        LoadItem& item = load({url, type});
        note(*state, item);
        if (item.isCompleted()) continue;
        state->loadingItems++;
        // The state is shared because the handlers outlive this call. Of five addresses with two
        // completed, three are counted: onProgress gets 2, 1 and 0, and after the 0 onComplete is
        // called.
        item.onEnd.add(owner, [state, onComplete, onProgress](const LoadItem& item) {
            note(*state, item);
            state->loadingItems--;
            if (onProgress) onProgress(state->loadingItems);
            if (state->loadingItems == 0) onComplete(*state);
        });
    }
    // Also true for an empty batch; the callback then runs before this method returns.
    if (state->loadingItems == 0) onComplete(*state);
}

bool ResourceManager::isLoading() const {
    const auto isIdle = [](const Loader* loader) { return loader->jobQueue.empty(); };
    return !pendingItems_.empty() || !std::ranges::all_of(loaders_, isIdle);
}

bool ResourceManager::hasAsset(const std::string& url) const {
    const auto found = loadItemsByName_.find(url);
    return found != loadItemsByName_.end() && found->second->isLoaded();
}

LoadItem& ResourceManager::getAsset(const std::string& url) const {
    if (!hasAsset(url)) throw tessel::ApplicationError("Resource " + url + " is not loaded");
    return *loadItemsByName_.at(url);
}

void ResourceManager::releaseModels() {
    // Items that aren't loaded yet stay, so a job under way keeps its entry. One that is erased
    // while it waits in pendingItems_ is still told, as that list shares it.
    std::erase_if(loadItemsByName_, [](const auto& entry) {
        const ResourceType type = entry.second->request().type;
        return entry.second->isLoaded() && (type == ResourceType::MODEL || type == ResourceType::BUNDLE);
    });
    tessel::Resources::instance().clear();
}

void ResourceManager::cleanAllErrorsLoaders() {
    std::erase_if(loadItemsByName_, [](const auto& entry) { return entry.second->isError(); });
}

std::vector<std::string> ResourceManager::failedUrls() const {
    std::vector<std::string> urls;
    for (const auto& [name, item] : loadItemsByName_)
        if (item->isError()) urls.push_back(item->url());
    return urls;
}

// Strangers choose how many there are.
void ResourceManager::keepPhoto(const std::string& url) {
    constexpr size_t most = 200;
    // Taking the address out first keeps it in the list once and makes it the newest. With 200
    // photos kept, a new address drops the front one, while a known one only moves to the end.
    std::erase(photoUrls_, url);
    photoUrls_.push_back(url);
    if (photoUrls_.size() <= most) return;
    loadItemsByName_.erase(photoUrls_.front());
    photoUrls_.pop_front();
}

Loader& ResourceManager::loaderOf(const LoadRequest& request) {
    // This comes before the switch, so a photo gets its own queue whatever its type.
    if (Download{.url = request.url, .type = request.type}.isPhoto()) return photos_;
    switch (request.type) {
        case ResourceType::MODEL:
        case ResourceType::EFFECT:
            return models_;
        case ResourceType::MODEL2D:
            return models2D_;
        case ResourceType::WINDOW_VIEW:
            return windowViews_;
        case ResourceType::TEXT:
        case ResourceType::ZIP_TEXT:
        case ResourceType::BYTE:
        case ResourceType::JSON:
            return texts_;
        case ResourceType::XML:
            return xmls_;
        case ResourceType::SOUND:
        case ResourceType::FONT:
        case ResourceType::FONT_ASSET:
        case ResourceType::IMAGE:
        case ResourceType::ANIMATED_IMAGE:
            return media_;
        case ResourceType::BUNDLE:
            return bundles_;
        case ResourceType::ANIMATION:
            break;
    }
    throw tessel::ArgumentError(fmt::format("Unable to load resource with type '{}': no loaders available.",
                                            tessel::enumText(request.type)));
}

void ResourceManager::onEnterFrame(float frameTime) {
    const auto updateQueues = [this](float time) {
        for (Loader* loader : loaders_)
            for (const std::shared_ptr<LoadItem>& item : loader->jobQueue.update(time))
                onLoaded(item);
    };
    updateQueues(frameTime);
    forgetMisses();
    dispatchPending();
    updateQueues(0);  // what those who were told have asked for is on its way before the next frame
}

void ResourceManager::forgetMisses() {
    constexpr double pause = 10;
    // The pause counts from the first miss: after misses at 100 and 107 seconds, everything is
    // forgotten at 110.
    if (!missedAt_ || tessel::Clock::instance().seconds() - *missedAt_ < pause) return;
    missedAt_.reset();
    // This must come before onTryAgain, or those who ask again would be given the failed items.
    cleanAllErrorsLoaders();  // others may have failed for want of what didn't come
    onTryAgain.tell("What was missing was not asked for again");
}

void ResourceManager::onLoaded(const std::shared_ptr<LoadItem>& item) {
    if (item->serverIsAway()) missedAt_ = missedAt_.value_or(tessel::Clock::instance().seconds());
    // The flag keeps an item from standing in the list twice, however many ask for it before it is
    // told.
    if (!std::exchange(item->inPendingItems_, true)) pendingItems_.push_back(item);
}

// A burst of them must not hold up the frame; but what is seen comes as soon as it can. What is asked for
// meanwhile comes in the next frame.
void ResourceManager::dispatchPending() {
    const size_t pending = pendingItems_.size();
    for (size_t count = 0; count < pending; count++) {
        // A copy of the pointer, because the item leaves the list before dispatch() and a handler
        // may remove it from the map too.
        const std::shared_ptr<LoadItem> item = pendingItems_.front();
        // The order is kept: of LOW, LOW, HIGH, LOW, HIGH the first three are told, then the
        // fourth stops the loop and the last waits behind it.
        if (count >= itemsPerFrame && item->request().priority != LoadPriority::HIGH) return;
        pendingItems_.pop_front();
        // Cleared before dispatch(), so that a handler that asks for the same item puts it in the
        // list again.
        item->inPendingItems_ = false;
        item->dispatch();
    }
}

// An item can stand in more than one part: a completed one that waits to be told is in the map and
// among the pending.
std::string ResourceManager::generateDebugString() const {
    std::string text = "loaded items\n";
    for (const auto& [url, item] : loadItemsByName_)
        text += fmt::format("{} : {}\n", url, tessel::enumText(item->state()));
    text += "pendingItems items\n";
    for (const auto& item : pendingItems_)
        text += fmt::format("{} : {}\n", item->url(), tessel::enumText(item->state()));
    text += "current managers queue\n";
    for (const Loader* loader : loaders_)
        text += loader->jobQueue.generateDebugString();
    return text;
}

}  // namespace wrenholt
