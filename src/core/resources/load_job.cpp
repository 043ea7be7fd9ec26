/*
 * Connects the provider that fetches a resource with the processor that converts it. Raw data goes
 * from the provider to process(), and the outcome ends up in the item.
 */
#include "core/resources/load_job.h"

namespace wrenholt {

void LoadJob::start() {
    // Comes before the provider, so that nothing is fetched that couldn't be used.
    processor_ = makeProcessor(item_->request().type);
    if (!processor_) return item_->setError("Nothing can be made of " + item_->url() + " yet");
    provider_ = findProvider_(item_->url());
    provider_->load(
        item_->request(),
        {.onComplete = [this](const tessel::Asset& asset) { process(asset); },
         .onError =
             [this](const std::string& message) { item_->setError(message, provider_->serverIsAway()); },
         .onProgress = [this](const LoadProgress& progress) { item_->onProgress.raise(progress); }});
}

void LoadJob::process(const tessel::Asset& asset) {
    // A failed conversion goes to the provider and not to the item, which gets its error only
    // through onError when the provider gives up.
    processor_->parse(
        asset, item_->url(), [this](ResourceData data) { item_->setData(std::move(data)); },
        [this](const std::string& message) { provider_->refuse(message); });
}

}  // namespace wrenholt
