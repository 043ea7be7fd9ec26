// Leads the player to where a goal of a task can be reached.
// TODO(quests/help): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class TaskHelpHudPanelData;

class TaskHelpController : public Singleton<TaskHelpController> {
public:
    // Of the first running task that has help on the screen; null if there is none.
    TaskHelpHudPanelData* getTaskHelpHudPanelData() { return nullptr; }
};

}  // namespace wrenholt
