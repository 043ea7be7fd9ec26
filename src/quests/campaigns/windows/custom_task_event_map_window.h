// The same for a campaign that names a map of its own: a layout with the views "task0", "task1" and so on, a
// "RewardPanel" for the last task, and any number of "arrow0", "arrow1" that lead on from each step. A map
// that was loaded is kept; until it is there, the rest of the window works without it.
#pragma once

#include <map>

#include "quests/campaigns/windows/task_event_map_window.h"

namespace wrenholt {

class CustomTaskEventMapWindow : public TaskEventMapWindow {
public:
    CustomTaskEventMapWindow() : TaskEventMapWindow("windows/CustomTaskEventMapWindow.json") {}

private:
    struct LoadedMap : Map {
        Ref<IJXObject> view;
    };

    void initViews() override {}
    void prepareMap() override;
    Map* map() override;
    void showStep(TaskEventMapStepIcon& step, int number, const TaskBase& task) const override;
    const TaskBase* illustratedTask() const override;

    std::string mapPath() const;
    void loadMap();
    void onLoadContainerView(const IJXObject& layout);

    std::map<std::string, LoadedMap> maps_;  // by the names of the campaigns
    std::string eventName_;
};

}  // namespace wrenholt
