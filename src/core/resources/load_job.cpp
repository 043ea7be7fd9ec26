#include "core/resources/load_job.h"

namespace wrenholt {

LoadJob::LoadJob(std::shared_ptr<LoadItem> item, std::unique_ptr<IResourceProvider> provider,
                 std::unique_ptr<ProcessorBase> processor)
    : item_(std::move(item)), provider_(std::move(provider)), processor_(std::move(processor)) {}

void LoadJob::start() {
    provider_->load(
        item_->request(),
        {.onComplete = [this](const tessel::Asset& asset) { process(asset); },
         .onError = [this](const std::string& message) { item_->setError(message); },
         .onProgress = [this](const LoadProgress& progress) { item_->onProgress.raise(progress); }});
}

void LoadJob::process(const tessel::Asset& asset) {
    if (!processor_) return item_->setError("Nothing can be made of " + item_->url() + " yet");
    processor_->parse(
        asset, item_->url(), [this](ResourceData data) { item_->setData(std::move(data)); },
        [this](const std::string& message) { provider_->refuse(message); });
}

}  // namespace wrenholt
