// Tells the player what he lacks, and leads him to where he can get it:
//
//     EnoughResourceInfoHelper::showResourceMessage(requirements.errors, &bed);
//
// A command that fails for lack of something comes here by itself. Where nobody sees the game, as on the
// server, nothing happens.
#pragma once

#include <string_view>
#include <vector>

#include "economy/rewards/resource_error.h"

namespace wrenholt {

class ObjectBase;

enum class EnoughResourceInfoHelperType {
    TYPE_PREMIUM,
    TYPE_COINS,
    TYPE_POWER,
    TYPE_RES,
    TYPE_OTHER,
    TYPE_SNOWBALL,
    TYPE_WARM,
    TYPE_SANTA_STAFF,
    TYPE_CHRISTMAS_KEY
};

// What the mini market gets as its "windowData".
struct EnoughResourceInfoHelperDescriptor {
    std::vector<ResourceError> resources;
    EnoughResourceInfoHelperType type = EnoughResourceInfoHelperType::TYPE_RES;
};

struct EnoughResourceInfoHelper {
    // Of several things the weightiest: diamonds, coins, energy, warmth, then all others.
    static void showResourceMessage(const std::vector<ResourceError>& resources,
                                    ObjectBase* target = nullptr);

    // The mini market
    static void showResWindow(std::vector<ResourceError> resources, EnoughResourceInfoHelperType type);
    static void showEnergyWindow();
    // Nothing sells warmth: whoever lives in the cold place sends the player home to thaw.
    static void showWarmWindow();
    static void showShootingRangeWindow();
    // The energy has run out, which may bring an offer; then its window.
    static void onAddEnergyClick();

    // The shop
    static void showShopWindow(std::string_view department = {}, std::string_view subDepartment = {},
                               std::string_view itemName = {});
    static void showGoldWindow();
    static void showCoinsWindow();
    static void showShopFarmCropsWindow();

    static void showVipWindow();
};

}  // namespace wrenholt
