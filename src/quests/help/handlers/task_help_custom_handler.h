// The helps that a goal asks for by name, whatever its type:
//
//     {"type": "event", "task_helper_handler": "TaskFindObjectHandler", "target_object": "well"}
//
// For a name that it doesn't know the foreman says the goal's tip.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "quests/help/handlers/task_help_handler.h"

namespace wrenholt {

class TaskHelpCustomHandler {
public:
    static constexpr const char* BUY_CROPS_SHOP_HANDLER = "BuyCropsShopHandler";

    void handle(const TaskGoal& goal);
    void stopAllBut(const std::string& handlerName);

private:
    // Of those that remember something, each is made once. Null for all others.
    ITaskHelpHandler* getHandler(const std::string& handlerName);

    std::map<std::string, std::unique_ptr<ITaskHelpHandler>> handlers_;
};

}  // namespace wrenholt
