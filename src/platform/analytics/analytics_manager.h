// Which tasks the player has looked at. The server remembers it, so that the first look at each is reported
// once in his life and not once in each run.
#pragma once

#include <set>
#include <string>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class AnalyticsManager : public Singleton<AnalyticsManager> {
public:
    static constexpr std::string_view INFO_TRACKED_WINDOWS_ATTR = "twa";

    void loadState(const GameAction& action);
    void saveState(XmlElement& analyticsData) const;

    // Each time that the window of a task is shown.
    void trackUniqueTaskOpenWindow(const std::string& taskName) const;
    void processLocalTrackUniqueOpenWindow(GameAction& action);

    const std::set<std::string>& trackedWindows() const { return trackedWindows_; }

private:
    std::set<std::string> trackedWindows_;
};

}  // namespace wrenholt
