// Gives the Analytics those services that the build's settings switch on.
#pragma once

#include <memory>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAnalyticsTenjinCore;
class PlatformApiWrapper;

class AnalyticsServices : public Singleton<AnalyticsServices> {
public:
    // Before Analytics::init().
    void addCores(const PlatformApiWrapper& platform);
    void onResume() const;

private:
    std::shared_ptr<GameAnalyticsTenjinCore> tenjin_;
};

}  // namespace wrenholt
