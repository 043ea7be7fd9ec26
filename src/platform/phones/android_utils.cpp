/*
 * Answers questions about the Android device by passing them on to PhoneSystem, converting the
 * status bar height and wrapping the referrer callback on the way.
 */
#include "platform/phones/android_utils.h"

#include <cmath>

#include "core/data/log.h"
#include "core/startup/screen_helper.h"
#include "platform/services/phone_system.h"

namespace wrenholt {

bool AndroidUtils::isAndroid8OrGreater() {
    return PhoneSystem::instance().isAndroid8OrGreater();
}

int AndroidUtils::getStatusBarHeight() {
    // Turns physical pixels into density-independent units, rounded to the nearest whole one. With
    // a factor of 3, 73 pixels give 24 and 74 give 25, which is where isScreenHasNotch changes its
    // answer.
    const float pixels = static_cast<float>(PhoneSystem::instance().statusBarHeight());
    return static_cast<int>(std::lrint(pixels / ScreenHelper::dpiFactor()));
}

bool AndroidUtils::hasDefaultPortraitOrientation() {
    return PhoneSystem::instance().hasDefaultPortraitOrientation();
}

void AndroidUtils::getInstallReferrer(std::function<void(const std::optional<std::string>&)> callback) {
    Log::i("invoking AndroidReferrer.getReferrer(...)", LogTag::ANDROID);
    // Both handlers below share this one wrapped callback, so success and failure end in the same
    // place.
    const decltype(callback) answer = firstAnswer(&PhoneSystem::instance(), std::move(callback));
    PhoneSystem::instance().getReferrer(
        [=](const std::string& referrer) {
            Log::i("Android install referrer received: '" + referrer + "'", LogTag::ANDROID);
            answer(referrer);
        },
        [=](const std::string& message) {
            Log::w("Android install referrer error: '" + message + "'", LogTag::ANDROID);
            answer(std::nullopt);
        });
}

}  // namespace wrenholt
