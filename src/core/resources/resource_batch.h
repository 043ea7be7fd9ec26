// Resources that are wanted together:
//
//     ResourceBatch batch;
//     batch.add(ResourcePaths::getGuiUrl("frame.png"), ResourceType::IMAGE);
//     GameContext::resourceManager->loadBatch(batch, this, [this](const LoadItemBatch& batch) { build(); });
#pragma once

#include "core/resources/resource_type.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class ResourceBatch {
public:
    ResourceBatch() = default;
    ResourceBatch(const std::vector<std::string>& urls, ResourceType type) { addItems(urls, type); }

    // An address is in it once, with the type that came first.
    void add(const std::string& url, ResourceType type) {
        if (!Contains(url)) paths_.set(url, type);
    }
    void addItems(const std::vector<std::string>& urls, ResourceType type) {
        for (const std::string& url : urls)
            add(url, type);
    }
    bool Contains(std::string_view url) const { return paths_.contains(url); }

    const tessel::OrderedMap<std::string, ResourceType>& paths() const { return paths_; }

private:
    tessel::OrderedMap<std::string, ResourceType> paths_;
};

// How far a batch is.
struct LoadItemBatch {
    size_t loadingItems = 0;  // how many are still on their way
    bool hasErrors = false;
    bool serverIsAway = false;  // for some of those at least, so they may still come
};

}  // namespace wrenholt
