// What only the Android plugin knows.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace wrenholt {

struct AndroidUtils {
    static bool isAndroid8OrGreater();
    static int getStatusBarHeight();  // as on a screen of medium density
    static bool isScreenHasNotch() { return isAndroid8OrGreater() && getStatusBarHeight() > 24; }
    static bool hasDefaultPortraitOrientation();
    // By which link the game was installed. Nothing if the plugin fails.
    static void getInstallReferrer(std::function<void(const std::optional<std::string>&)> callback);
};

}  // namespace wrenholt
