// Keeps one speedrun for each entry of "speedrun_config". They are there from the first answer on that tells
// of speedruns; a name that nobody knows is one that doesn't run.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "minigames/speedrun/speedrun_task.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class XmlElement;

class SpeedrunManager : public Singleton<SpeedrunManager> {
public:
    using Speedruns = tessel::OrderedMap<std::string, std::unique_ptr<SpeedrunTask>>;

    static constexpr std::string_view INFO_EVENTS_ATTR = "iea";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    static tessel::Json speedrunsInfo();
    static bool isVideoEnable();

    const Speedruns& speedruns() const { return speedruns_; }
    SpeedrunTask* getByName(std::string_view name) const;
    bool hasWithName(std::string_view name) const { return speedruns_.contains(name); }
    bool isActive(std::string_view name) const;
    // Those of this location.
    std::vector<SpeedrunTask*> activeSpeedruns() const;

    // Nothing without a name. `cause` is for the log, if the name is unknown: "task first_bed".
    void start(std::string_view name, std::string_view cause) const;
    // Shows the player how far he is.
    void checkTaskOnComplete(const TaskBase* task) const;

private:
    void initConfigAndSpeedruns();

    Speedruns speedruns_;
};

}  // namespace wrenholt
