// How far the game has come with loading, for whoever shows it.
#pragma once

#include <string>

namespace wrenholt {

struct GameLoadingState {
    std::string message;
    float percent = 0;  // 0 to 100
    // What statistics call this state, if it opens or closes a step of the loading.
    std::string analyticsEventName = {};

    bool isTrackingState() const { return !analyticsEventName.empty(); }
};

}  // namespace wrenholt
