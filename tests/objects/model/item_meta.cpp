/*
 * Runs one list text through the three availability keys at once and checks how ItemMeta reads it
 * for two locations and one network.
 */
#include "objects/model/item_meta.h"

#include <gtest/gtest.h>

namespace wrenholt {
namespace {

TEST(ItemMeta, isThereOnItsLocationsAndNetworks) {
    // A missing and an empty list act alike: present at location 0 but not at 2, offered on the
    // network and not disabled. Entries match whole and untrimmed, so "12, 2" holds neither "0"
    // nor "2".
    const struct {
        const char* list;
        bool isOnHome, isOnTwo, isOffered, isDisabled;
    } cases[] = {
        {nullptr, true, false, true, false},   {"", true, false, true, false},
        {"all", true, true, true, true},       {"1,2", false, true, true, true},
        {"12, 2", false, false, false, false},
    };
    for (const auto& [list, isOnHome, isOnTwo, isOffered, isDisabled] : cases) {
        tessel::Json data = tessel::Json::object();
        if (list)
            for (const char* key : {"availableOnLocations", "availableOnNetworks", "disabledOnNetworks"})
                data.set(key, list);
        const ItemMeta meta(data);
        const std::string name = list ? list : "none";
        EXPECT_EQ(meta.isAvailableForCurrentLocation("0"), isOnHome) << name;
        EXPECT_EQ(meta.isAvailableForCurrentLocation("2"), isOnTwo) << name;
        EXPECT_EQ(meta.isAvailableForCurrentNetwork("2"), isOffered) << name;
        EXPECT_EQ(meta.isDisabledForCurrentNetwork("2"), isDisabled) << name;
    }
}

}  // namespace
}  // namespace wrenholt
