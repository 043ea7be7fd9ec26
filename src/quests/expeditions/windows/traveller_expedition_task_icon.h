// The line of one order in the prepare window. It shows the container of the order's state, and none while
// the slot has no task.
#pragma once

#include "quests/expeditions/windows/order_containers.h"

namespace wrenholt {

class TravellerExpeditionTaskIcon : public GameItemIcon<ExpeditionOrderWindowData> {
public:
    TravellerExpeditionTaskIcon()
        : GameItemIcon("windows/TravellerExpeditionTaskIcon.json", "TravellerExpeditionTaskIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    OrderContainer* chooseContainer();

    std::optional<ActiveTaskContainer> active_;
    std::optional<ReadyTaskContainer> ready_;
    std::optional<CompletedTaskContainer> completed_;
    std::optional<WaitTaskContainer> wait_;
};

}  // namespace wrenholt
