// What the game asks of a phone's system and of its own plugin there. This is the stand-in, which lets the
// desktop do what it can. Its settings may name a "statusBarHeight" and an install "referrer".
#pragma once

#include <cstdint>
#include <optional>

#include "platform/services/service_stand_in.h"

namespace wrenholt {

class PhoneSystem : public Singleton<PhoneSystem>, public ServiceStandIn {
public:
    PhoneSystem() : ServiceStandIn("phone") {}

    void setUpDisplay(int framesPerSecond, int qualityLevel) const;
    bool isAndroid8OrGreater() const { return true; }
    int statusBarHeight() const { return setting("statusBarHeight").asInt(); }  // in pixels
    bool hasDefaultPortraitOrientation() const { return true; }

    // Both throw ApplicationError if the plugin fails.
    void restartApp() const;
    int64_t availableMemory() const;

    void getReferrer(std::function<void(const std::string&)> onSuccess,
                     std::function<void(const std::string& errorMessage)> onError) const;
    // A desktop has no store's pages, so it opens only those of the web.
    void openUrl(const std::string& url) const;

    // For the reminders of the NotificationsWrapper.
    void createNotificationChannel(const tessel::Json& channel) const { call("channel", channel); }
    void dismissAllNotifications() const { call("dismiss"); }
};

}  // namespace wrenholt
