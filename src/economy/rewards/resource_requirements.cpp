/*
 * Picks entries out of the lists of gains, costs and errors for those who show an offer. The two
 * array getters copy what they keep, while the single getters go through first() and hand out a
 * pointer to the entry itself. Order matters for those, since the earliest match wins.
 */
#include "economy/rewards/resource_requirements.h"

#include "core/startup/resource_names.h"
#include "objects/model/item_meta.h"

namespace wrenholt {
namespace {

// Returns the entry in the list and not a copy, so adding to or clearing that list makes the
// pointer invalid.
template <class Entry, class Test>
const Entry* first(const std::vector<Entry>& entries, Test test) {
    const auto found = std::ranges::find_if(entries, test);
    return found == entries.end() ? nullptr : &*found;
}

// A quantity of 0 is neither a gain nor a cost and is left out of both arrays.
bool isGain(const RewardItem& item) {
    return item.requiredQuantity > 0;
}

bool isCost(const RewardItem& item) {
    return item.requiredQuantity < 0;
}

// The list comes by value, so the erasing touches a copy and `rewards` stays whole. The order is
// kept.
std::vector<RewardItem> only(std::vector<RewardItem> items, bool (*test)(const RewardItem&)) {
    std::erase_if(items, std::not_fn(test));
    return items;
}

}  // namespace

std::vector<RewardItem> ResourceRequirements::getPositiveRewardsArray() const {
    return only(rewards, isGain);
}

std::vector<RewardItem> ResourceRequirements::getNegativeRewardsArray() const {
    return only(rewards, isCost);
}

const ResourceError* ResourceRequirements::firstUnlockerError() const {
    return first(errors, [](const auto& error) { return !error.unlockerName.empty(); });
}

const ResourceError* ResourceRequirements::getLevelError() const {
    return first(errors, [](const auto& error) { return error.meta->itemName == ResourceNames::LEVEL; });
}

// If coins are lacking first and a level second, this gives the level.
const ResourceError* ResourceRequirements::getFirstNotMoneyError() const {
    return first(errors, [](const auto& error) { return !error.meta->currencyForShop(); });
}

const RewardItem* ResourceRequirements::getFirstMoneyCost() const {
    return first(rewards, [](const auto& item) { return isCost(item) && item.meta->currencyForShop(); });
}

const RewardItem* ResourceRequirements::getFirstMoneyReward() const {
    return first(rewards, [](const auto& item) { return isGain(item) && item.meta->currencyForShop(); });
}

const RewardItem* ResourceRequirements::getFirstVipReward() const {
    return first(rewards, [](const auto& item) {
        return isGain(item) && item.meta->itemName == ResourceNames::VIP_EXP;
    });
}

const RewardItem* ResourceRequirements::getFirstProductReward() const {
    return first(rewards, [](const auto& item) { return isGain(item) && item.meta->isProduct(); });
}

// Compares ids, not addresses. If the item is both gained and paid, the entry that stands first is
// returned.
const RewardItem* ResourceRequirements::getResourceByMeta(const ItemMeta& itemMeta) const {
    return first(rewards, [&](const auto& item) { return item.meta->id == itemMeta.id; });
}

}  // namespace wrenholt
