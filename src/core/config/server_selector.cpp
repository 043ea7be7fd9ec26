/*
 * Picks one server from a list by an order that is derived from the device's id. The order is
 * built lazily by selected() or selectNext() and holds places in the list, not addresses.
 */
#include "core/config/server_selector.h"

#include <algorithm>
#include <numeric>
#include <random>

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "tessel/data/digests.h"

namespace wrenholt {
namespace {

std::mt19937 generatorOfDevice() {
    const ApiManager* api = GameContext::apiManager;
    const std::string device = api && api->platform ? api->platform->deviceID() : "";
    // Without a device id the seed is random, so the order then differs between runs.
    return std::mt19937(device.empty() ? std::random_device()() : tessel::crc32(device));
}

}  // namespace

void ServerSelector::update(std::vector<std::string> servers) {
    if (!servers.empty()) serverList_ = std::move(servers);
}

std::string ServerSelector::selected() const {
    // A list of another length needs a new order, or places could lie outside it. One of equal
    // length keeps the order and the progress made by selectNext().
    if (priorityList_.size() != serverList_.size()) buildPriorities();
    return serverList_.empty() ? "" : serverList_[priorityList_.front()];
}

void ServerSelector::selectNext() {
    if (priorityList_.size() != serverList_.size()) buildPriorities();
    // With the order 2, 0, 1 the next one is 0, 1, 2, so the first server follows the third.
    if (!priorityList_.empty()) std::ranges::rotate(priorityList_, priorityList_.begin() + 1);
}

void ServerSelector::buildPriorities() const {
    priorityList_.resize(serverList_.size());
    std::iota(priorityList_.begin(), priorityList_.end(), 0);
    std::mt19937 generator = generatorOfDevice();
    // Not std::shuffle: its order may differ from one build to the next.
    for (size_t count = priorityList_.size(); count > 1; count--)
        std::swap(priorityList_[generator() % count], priorityList_[count - 1]);
}

}  // namespace wrenholt
