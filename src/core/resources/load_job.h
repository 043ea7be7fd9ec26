// One load: a provider fetches the resource, a processor makes of it what the game works with, and the item
// gets the result or the error.
#pragma once

#include <memory>

#include "core/resources/load_item.h"
#include "core/resources/processors/processor_base.h"
#include "core/resources/resource_provider.h"

namespace wrenholt {

class LoadJob {
public:
    // Finds out where a resource comes from.
    using FindProvider = std::function<std::unique_ptr<IResourceProvider>(const std::string& url)>;

    LoadJob(std::shared_ptr<LoadItem> item, FindProvider findProvider)
        : item_(std::move(item)), findProvider_(std::move(findProvider)) {}

    const std::shared_ptr<LoadItem>& item() const { return item_; }
    LoadPriority priority() const { return item_->request().priority; }

    // The item is completed some time after. A job that is destroyed before leaves it as it is.
    void start();

private:
    void process(const tessel::Asset& asset);

    std::shared_ptr<LoadItem> item_;
    FindProvider findProvider_;
    std::unique_ptr<IResourceProvider> provider_;
    std::unique_ptr<ProcessorBase> processor_;
};

}  // namespace wrenholt
